#include "modules/Creakhall/topfloor/TopFloorMonster.h"

#include "engine/core/Random.h"
#include "modules/Creakhall/topfloor/MagicObjectSelector.h"
#include "modules/Creakhall/topfloor/TopFloorAudioHub.h"

using namespace engine;

namespace Creakhall {

// --- Motion

void TopFloorMonsterAnimator::Setup() { animation_ = trans->GetBelow<Animation>(); }

void TopFloorMonsterAnimator::React(const char* clip) {
  if (isEating_) return;
  animation_->CrossFade(clip, 0.15f);
  animation_->CrossFadeQueued(idle_, 0.3f);
}

void TopFloorMonsterAnimator::SetIdleLow(bool low) {
  idle_ = low ? "IdleLow" : "Idle";
  if (IsIdling()) animation_->CrossFade(idle_, 0.4f);
}

void TopFloorMonsterAnimator::StartEating(TopFloorMonsterEatingOption option) {
  isEating_ = true;
  animation_->CrossFade(option == TopFloorMonsterEatingOption::SendOutHat ? "EatWithHat" : "Eat", 0.3f);
}

void TopFloorMonsterAnimator::StopEating() {
  isEating_ = false;
  animation_->CrossFade(idle_, 0.3f);
}

void TopFloorMonsterAnimator::Tick() {
  if (!IsIdling() || isEating_ || (idleBreakerTime_ -= Time::DeltaTime()) > 0) return;
  idleBreakerTime_ = Random::Range(12.0f, 24.0f);
  React("Breaker");
}

// --- The head

void TopFloorMonsterHead::Setup() {
  SetupTurner();
  targetLookAt = TopFloor::Here().magicObjectSelector->graphicsPivot;
  lookAt_ = Game::Instance()->mainCamera->Owner().Position();  // first at who comes in
}

// On top of what its clips do, and only while it has nothing else to do.
void TopFloorMonsterHead::LateTick() {
  const float seconds = Time::DeltaTime();
  weight_ = Lerp(weight_, monster->animator.IsIdling() ? 1 : 0.4f, 10 * seconds);
  if (targetLookAt && Time::SinceSceneLoad() > 3)
    lookAt_ = Lerp(lookAt_, targetLookAt->Position(), seconds * lookAtSpeed);
  Turn(lookAt_, weight_);
}

// --- The eyes

void TopFloorMonsterEyes::Setup() {
  for (const Ref<SceneObject>& eye : eyes)
    eyes_.push_back({eye->Parent(), eye, {}, {}, eye->LocalPosition(), {}});
}

void TopFloorMonsterEyes::StartEating(SceneObject& food) {
  state_ = State::PopOut;
  time_ = 0;
  food_ = &food;
  for (Eye& eye : eyes_) {
    eye.position = eye.eye->Position();
    eye.rotation = eye.eye->Rotation();
    eye.velocity = Vector3(Random::Range(-2.0f, 2.0f), 4, -7);
    eye.eye->SetParent(nullptr);
    eye.eye->SetLocalScale(1);  // it may have been blinking
  }
  AudioManager::PlayEffect(Sound(&TopFloorAudioHub::traveler_eyesOutEffect), trans->Position());
}

void TopFloorMonsterEyes::StopEating() {
  if (state_ != State::PopOut) return;
  state_ = State::PopIn;
  time_ = 0;
  AudioManager::PlayEffect(Sound(&TopFloorAudioHub::traveler_eyesInEffect), trans->Position());
}

void TopFloorMonsterEyes::LateTick() {
  if (state_ == State::None) return;
  const float seconds = Time::DeltaTime();
  time_ += seconds;
  for (size_t i = 0; i < eyes_.size(); ++i)
    state_ == State::PopOut ? Chase(eyes_[i], i, seconds) : FlyHome(eyes_[i], seconds);
  if (state_ == State::PopOut) {
    const float fast = Clamp(eyes_[0].velocity.SqrLength() / 30, 0.5f, 1.5f);
    eatingSource_ = AudioManager::PlayLoop(Sound(&TopFloorAudioHub::traveler_eatingLoop), eatingSource_,
                                           trans->Position(), 1, fast);
  } else if (time_ > popInCurve.Duration()) {
    state_ = State::None;
    for (Eye& eye : eyes_) {
      eye.eye->SetParent(&*eye.socket);
      eye.eye->SetLocalPosition(eye.home);
      eye.eye->SetLocalScale(1);
      eye.eye->SetLocalRotation({});
    }
  }
}

// A long frame must not fling them away.
void TopFloorMonsterEyes::Chase(Eye& eye, size_t index, float seconds) {
  const float step = std::min(seconds, 1 / 30.0f), angle = time_ * 2.6f + static_cast<float>(index) * kPi;
  const Vector3 goal =
      food_->Position() + Vector3(0.75f * std::cos(angle),
                                  0.35f + 0.2f * std::sin(time_ * 5 + static_cast<float>(index)),
                                  -0.45f + 0.35f * std::sin(angle));
  eye.velocity = eye.velocity * (1 - std::min(step * 7, 1.0f)) +
                 (goal - eye.position) * (step * (1 + 59 * Clamp01((time_ - 0.15f) / 0.25f)));
  eye.position += eye.velocity * step;
  const Vector3 way = food_->Position() - eye.position;
  if (way.Length() > 0.01f)
    eye.rotation = Slerp(eye.rotation, Quaternion::LookRotation(-way), Clamp01(seconds * 10));
  eye.eye->SetPosition(eye.position);
  eye.eye->SetRotation(eye.rotation);
}

void TopFloorMonsterEyes::FlyHome(Eye& eye, float seconds) {
  const Vector3 home = eye.socket->TransformPoint(eye.home);
  const float share = popInCurve(time_);
  eye.velocity = eye.velocity * (1 - std::min(seconds * 3, 1.0f));
  eye.position += eye.velocity * seconds;
  eye.eye->SetPosition(Lerp(eye.position, home, share));
  eye.eye->SetRotation(Slerp(eye.rotation, eye.socket->Rotation(), share));
}

// --- Signs

void TopFloorMonsterPatterns::LateSetup() {
  for (const Pattern& pattern : patterns)
    pattern.sign->SetActive(TopFloorSaveDataController::IsObjectCompleted(pattern.magicObjectType));
}

// One that is there already blinks.
void TopFloorMonsterPatterns::ShowPattern(MagicObjectType type) {
  for (const Pattern& pattern : patterns)
    if (pattern.magicObjectType == type) {
      shown_ = pattern.sign;
      time_ = -startAnimatingDelay;
    }
  monster->animator.React("Pattern");
}

void TopFloorMonsterPatterns::Tick() {
  if (!shown_) return;
  const float before = std::exchange(time_, time_ + Time::DeltaTime());
  if (before < 0 && time_ >= 0) {
    shown_->SetActive(true);
    TopFloorParticlesHub::PlayAt(TopFloor::Here().particlesHub->patternAppearParticles, shown_->Position());
  }
  if (time_ >= 0) shown_->SetLocalScale(patternAppearCurve(time_));
  if (time_ >= patternAppearCurve.Duration()) shown_ = nullptr;
}

// --- A traveller

void TopFloorMonster::Fields(FieldVisitor& f) {
  f("head", head), f("eyes", eyes), f("patterns", patterns), f("plate", plate);
  f("orbitTransform", orbitTransform), f("orbitRadius", orbitRadius);
}

void TopFloorMonster::Init() {
  InitSubComponent(animator);
  InitSubComponent(head);
  InitSubComponent(eyes);
  InitSubComponent(patterns);
}

void TopFloorMonster::Setup() {
  monsterCollider = Get<Collider3D>();
  Toolkit::RoradeVoriz::Instance()->AddTouchDelegate({this, &TopFloorMonster::OnTouch},
                                                     STTouchPriority::TOP_FLOOR_MONSTER);
}

void TopFloorMonster::OnTouch(const Toolkit::TouchList& touches) {
  float distance;
  const Bounds bounds = monsterCollider->GetBounds();
  const Toolkit::STTouch* touch = Toolkit::RoradeVoriz::FilterTouch(
      touches, Toolkit::STTouchState::Press,
      [&](const Toolkit::STTouch& t) { return bounds.Raycast(t.ToRay(), distance); });
  if (!touch || animator.IsEating()) return;
  animator.React("Poke");
  AudioManager::PlayEffect(Sound(&TopFloorAudioHub::traveler_pokeEffect), touch);
}

void TopFloorMonster::OnOrbitStart(TopFloorOrbitObject& object) {
  if (--orbitCounter_ > 0) return;
  orbitCounter_ = Random::Range(3, 7);
  animator.React(object.GetCurrentDir() > 0 ? "OrbitRight" : "OrbitLeft");
}

void TopFloorMonster::StartEating(TopFloorMonsterEatingOption eatingOption) {
  ITopFloorPlateObject* food = plate->GetPlateObject();
  if (!food) return;
  animator.StartEating(eatingOption);
  if (eatingOption == TopFloorMonsterEatingOption::SendOutEyes)
    eyes.StartEating(food->GetEyesPivotTransform());
  head.targetLookAt = &food->GetAnimatedTransform();
}

void TopFloorMonster::StopEating() {
  head.targetLookAt = TopFloor::Here().magicObjectSelector->graphicsPivot;
  eyes.StopEating();
  animator.StopEating();
}

void TopFloorMonster::ShowPattern() {
  if (Ref<TopFloorMagicObject> solved = TopFloor::Here().magicObjectSelector->GetSelectedObject())
    patterns.ShowPattern(solved->magicObjectType);
}

}  // namespace Creakhall
