/*
 * Runs the life of the fat in the frying pan: its browning, its warmth, its movement and its
 * noise. ButterColor counts time into LerpTime, and the sizzle and the glow read that number to
 * set their rate, colour and size. PanBubbles owns a physics body that drifts with the pan; Butter
 * borrows that body and switches the drift off while a finger drags it by a joint. Melting goes on
 * in either case and ends with the butter destroying itself.
 */
#include "modules/Simmerly/tools/PanLife.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "modules/Simmerly/cameras/GameCamera.h"
#include "modules/Simmerly/effects/ParticleHub.h"
#include "modules/Simmerly/food/FoodLimits.h"
#include "toolkit/physics2d/B2DWorld.h"

using namespace engine;
using namespace Toolkit;

namespace Simmerly {

// How much moving that far in a frame stirs, 0..1.
static float Stirs(float way) {
  // Ways under 0.0025 count as rest. In a frame of 0.02 s a way of 0.1875 gives 4 * 0.1875 / 1.5 =
  // 0.5, and from 0.375 on the result stays at 1.
  return way < 0.0025f ? 0 : Clamp01(4 * way * Time::DeltaTime() / 0.02f / 1.5f);
}

// --- Colour and heat

void ButterColor::Fields(FieldVisitor& f) {
  f("ButterStartColor", ButterStartColor), f("ButterEndColor", ButterEndColor),
      f("ButterColorCurve", ButterColorCurve), f("TimeToBurn", TimeToBurn);
}

void ButterColor::OnFrame() {
  if (LerpTime >= 1) return;
  LerpTime += Time::DeltaTime() / TimeToBurn;
  Color = Lerp(ButterStartColor, ButterEndColor, Clamp01(ButterColorCurve(LerpTime)));
}

void AnimateButterColor::OnStart() {
  sizzle_ = Get<ParticleSystem>();
  rate_ = sizzle_->emission.rateOverTime.constantMax;
  sizzle_->emission.rateOverTime = 0;
}

void AnimateButterColor::OnFrame() {
  const Ref<ButterColor>& butter = ButterColor::Instance();
  // The rate is full when LerpTime reaches 0.5, 8 of the 16 default seconds, and from there
  // neither rate nor colour is touched again. Without butter the share is 1, so nothing changes.
  float share = butter ? 2 * butter->LerpTime : 1;
  if (share >= 1) return;
  sizzle_->main.startColor = butter->Color;
  sizzle_->emission.rateOverTime = Clamp01(share) * rate_;
}

void AnimateHeat::OnFrame() {
  const Ref<ButterColor>& butter = ButterColor::Instance();
  age_ += Time::DeltaTime();
  // Size follows the butter and is full at LerpTime 0.125, 2 seconds by default, while
  // transparency follows the glow's own age. Without butter the size is full at once.
  float grown = butter ? std::min(1.f, 8 * butter->LerpTime) : 1;
  Owner().SetLocalScale(initialScale_ * (grown >= 1 ? 1 : Clamp01(ScaleCurve(grown))));
  Ref<SpriteRenderer> glow = Get<SpriteRenderer>();
  glow->SetColor(glow->GetColor().WithAlpha(WarmupCurve(Clamp01(age_ / WarmupDuration))));
}

// --- Bubbles

void PanBubbles::OnStart() {
  if (LimitParticles && VeziraZizizur::Current().LimitParticles) return Owner().SetActive(false);
  BodyDef def(BodyType::DYNAMIC_BODY);
  def.position = Owner().Position().XY();
  def.gravityScale = 0;
  def.angularDamping = 2;
  body_ = B2D::CreateBody(B2DModule::Simmerly().Instance->World(), def);
  ShapeDef shape(1);
  shape.catogoryBits = FoodBody::kBubble;
  shape.maskBits = FoodBody::kVessel;
  B2D::AddCircleShape(body_, radius, shape);
  if (FryingPanController::Instance())
    FryingPanController::Instance()->OnCollision.Add(this, &PanBubbles::OnCollision);
}

void PanBubbles::OnDestroy() { B2D::DestroyBody(body_); }

void PanBubbles::OnStep() {
  constexpr float kFastest = 1.25f;
  const Ref<FryingPanController>& pan = FryingPanController::Instance();
  if (!body_ || !pan) return;
  float step = Time::FixedDeltaTime();
  Vector2 speed = B2D::GetLinearVelocity(body_);
  // Friction takes a fixed amount of speed per step and stops at zero, so it can't turn the bubble
  // round.
  speed = speed.Normalized() * std::max(0.f, speed.Length() - friction * step);
  extraSpeed_ = Lerp(extraSpeed_, pan->CollisionReactionMovement + punctualForce_, std::min(1.f, 10 * step));
  speed += extraSpeed_ * (step * speedMultiplier);
  B2D::SetAwake(body_, true);
  B2D::SetLinearVelocity(body_, speed.Normalized() * std::min(speed.Length(), kFastest));
  // A knock dies off quickly: a step of 0.02 s keeps 1 - 0.6 = 0.4 of it, while extraSpeed_ above
  // covers a fifth of the distance to its goal.
  punctualForce_ = punctualForce_ * (1 - Clamp01(30 * step));
}

void PanBubbles::OnFrame() {
  if (!body_) return;
  Owner().SetPosition(B2D::GetPosition(body_));
  Owner().SetEulerAngles({0, 0, B2D::GetAngle(body_) * kRadToDeg});
}

// --- Butter

void Butter::OnStart() {
  // On weak devices this returns before BubbleMovement is set, and that is what OnFrame checks.
  if (VeziraZizizur::Current().LimitParticles) return Destroy(&Owner());
  BubbleMovement = Get<PanBubbles>();
  initialScale_ = Owner().LocalScale();
  trailWidths_ = trail->widths;
  trailColor_ = trail->colors[0];
  RoradeVoriz::Instance()->AddTouchDelegate({this, &Butter::OnTouch}, TouchPriority::FOOD);
}

void Butter::OnDestroy() {
  if (trail) Destroy(&trail->Owner());
}

void Butter::OnTouch(const TouchList& touches) {
  constexpr float kNear = 0.6f;
  // Letting go comes first, so that another finger can take the butter in the same call. A touch
  // that has vanished from the list counts as ended.
  if (touch_ &&
      (touch_->Ended() || std::find(touches.begin(), touches.end(), touch_.Target()) == touches.end())) {
    touch_ = nullptr;
    B2D::DestroyJoint(std::exchange(joint_, {}));
    BubbleMovement->SetEnabled(true);
  }
  for (STTouch* one : touches) {
    if (touch_ || one->Used || one->Ended() || FoodController::IsOnButton(*one) ||
        Distance(FoodController::FingerOf(*one), Owner().Position().XY()) > kNear)
      continue;
    one->Used = true;
    touch_ = one;
    prevPos_ = FoodController::FingerOf(*one);
    BubbleMovement->SetEnabled(false);
  }
}

void Butter::Follow() {
  const BodyHandle& body = BubbleMovement->Body();
  Vector2 finger = FoodController::FingerOf(*touch_);
  if (!joint_) {
    MouseJointDef def(B2DModule::Simmerly().Instance->MouseBody(), body);
    // The joint grips the body where its target lies at creation. Starting at the body's own
    // position makes it hold that point; the finger becomes the target afterwards.
    def.target = B2D::GetPosition(body);
    def.maxForce = 4000 * B2D::GetMass(body);
    def.frequencyHz = 30;
    def.dampingRatio = 1;
    joint_ = B2D::CreateMouseJoint(def);
  }
  B2D::SetAwake(body, true);
  B2D::SetAngularVelocity(body, B2D::GetAngularVelocity(body) * (1 - Clamp01(20 * Time::DeltaTime())));
  B2D::MouseJointSetTarget(joint_, finger);
  float stirs = Stirs(Distance(finger, std::exchange(prevPos_, finger)));
  stirringVolume_ = MoveTowards(stirringVolume_, 2 * stirs, 10 * Time::DeltaTime());
  stirring_.Play(&GameAudioHub::MovementInPan, stirringVolume_, 1 + 0.2f * stirs);
  Owner().SetPosition(B2D::GetPosition(body));
}

// Its trail thins and pales along with it.
void Butter::Melt() {
  constexpr float kHitch = 0.8f;  // seconds: such a frame doesn't count
  float dt = Time::DeltaTime();
  if (dt < kHitch) meltTime_ += dt / ButterMeltDuration;
  float left = 1 - Clamp01(meltTime_);
  Owner().SetLocalScale(initialScale_ * MeltingCurve(meltTime_));
  // Widths are taken from the copies made at the start; scaling the current ones would shrink them
  // anew each frame.
  for (size_t i = 0; i < std::min<size_t>(2, trail->widths.size()); ++i)
    trail->widths[i] = trailWidths_[i] * left;
  trail->colors[0] = trailColor_ * left;
  trail->Owner().SetPosition(Owner().Position());
  untilBubble_ -= dt;
  if (untilBubble_ <= 0) {
    // Fresh butter fizzles 25 times a second, butter that is nearly gone 5 times.
    untilBubble_ = 1 / (5 + 20 * left);
    FireEffect(&ParticleHub::FryingFizzling, Owner().Position().XY(), 1);
  }
  if (meltTime_ > 1) Destroy(&Owner());
}

void Butter::OnFrame() {
  if (!BubbleMovement) return;
  if (touch_) Follow();
  // The way has to be measured before Melt puts the trail on the butter, or it would be zero. Tiny
  // ways leave the angle as it was.
  Vector3 before = trail->Owner().Position(), way = Owner().Position() - before;
  if (way.Length() > 0.005f) trail->Owner().SetEulerAngles({0, 0, std::atan2(way.y, way.x) * kRadToDeg});
  Melt();
}

// --- Sounds

void FryinPanSoundFX::OnFrame() {
  const Ref<FryingPanController>& pan = FryingPanController::Instance();
  if (!pan || !RoradeVoriz::Instance()->IsRunning()) return;
  float dt = Time::DeltaTime();
  age_ += dt;
  sizzle_.Play(&GameAudioHub::FryingLoop,
               Clamp01(FryingLoopCrescendoCurve(age_ / introLoopCrescendoDuration)));
  auto count = static_cast<float>(FoodController::Instance()->GetActiveFood().size());
  // Five foods give full volume, and going from silence to full takes 0.2 s.
  foodVolume_ = MoveTowards(foodVolume_, Clamp01(count / 5), 5 * dt);
  food_.Play(&GameAudioHub::MovementInPan, foodVolume_);
  float way = Distance(pan->TouchPos(), std::exchange(prevPos_, pan->TouchPos()));
  if (way <= 0) return;
  float stirs = Stirs(way);
  touchVolume_ = Lerp(touchVolume_, 2 * stirs, Clamp01(10 * dt));
  touch_.Play(&GameAudioHub::MovementInPan, touchVolume_, 1 + 0.2f * stirs);
}

}  // namespace Simmerly
