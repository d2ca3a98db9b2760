/*
 * Lets a finger pull the tap's nozzle about, and draws the water that runs from it into the glass.
 * The Hose holds the finger, moves the nozzle and fills the liquid; without a finger a spring
 * takes over. Its two events tell the WaterEndPoint to thicken or thin the jet and to start or
 * stop the particles. Pipe and jet are lines whose inner joints ease towards their places each
 * late frame, so they lag behind while their ends sit exactly.
 */
#include "modules/Simmerly/tools/Hose.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Simmerly/cameras/GameCamera.h"
#include "modules/Simmerly/food/FoodController.h"

using namespace engine;
using namespace Toolkit;

namespace Simmerly {

void Hose::Fields(FieldVisitor& f) {
  f("root", root), f("NozzleTip", NozzleTip), f("SprayParticlesTransform", SprayParticlesTransform),
      f("pipe", pipe), f("Liquid", liquid), f("HighestY", HighestY), f("LowestY", LowestY),
      f("MovementXBounds", MovementXBounds), f("ConeWidth", ConeWidth), f("TouchOffsetY", TouchOffsetY);
}

void Hose::OnStart() {
  constexpr size_t kJoints = 5;
  // The rest position, which the range, the spring and the tilt are all measured from.
  originalPosition_ = Owner().Position().XY();
  tipOriginalPositionY_ = NozzleTip->LocalPosition().y;
  joints_.assign(kJoints, originalPosition_);
  RoradeVoriz::Instance()->AddTouchDelegate({this, &Hose::OnTouch}, TouchPriority::SHELVES);
}

void Hose::OnTouch(const TouchList& touches) {
  // A finger that vanished from the list is released just like one that ended, so spray and jet
  // can't stay on.
  if (touch_ && std::ranges::find(touches, touch_.Target()) == touches.end()) Release();
  for (STTouch* one : touches) {
    Vector2 at = FoodController::FingerOf(*one), away = at - Owner().Position().XY();
    if (!touch_ && FoodController::IsFresh(*one) && std::abs(away.x) < 0.8f && std::abs(away.y) < 1.1f) {
      OnHoseTouched();
      SprayParticlesTransform->SetActive(true);
      one->Used = true;
      touch_ = one;
      prevPos_ = at;
      // Lets Follow leave the nozzle's target at rest for one frame before it goes after the
      // finger.
      isFirst_ = true;
    }
    if (touch_.Target() != one) continue;
    finger_ = at;
    if (one->Ended()) Release();
  }
}

void Hose::Release() {
  constexpr float kFar = 1.5f;
  touch_ = nullptr;
  OnHoseReleaseed();
  SprayParticlesTransform->SetActive(false);
  float away = Distance(Owner().Position().XY(), originalPosition_);
  // The last value rises with the distance from the rest: 0.9 at home, 1.0 at 0.75 away, 1.1 from
  // 1.5 on.
  Play(&GameAudioHub::WaterTapRelease, 1, Lerp(0.9f, 1.1f, Clamp01(away / kFar)));
}

// The farther down, the narrower is its range.
void Hose::Follow() {
  // HighestY is counted downwards from the rest and LowestY upwards: 0.9 and 0.6 let the nozzle go
  // 0.9 down and 0.6 up.
  float dt = Time::DeltaTime(), lowest = originalPosition_.y - HighestY;
  Vector2 at = Owner().Position().XY(), target = originalPosition_;
  if (!std::exchange(isFirst_, false)) {
    target.y = Clamp(finger_.y + TouchOffsetY, lowest, originalPosition_.y + LowestY);
    // 0 at the rest or above it, 1 at the lowest point. With bounds of 0.8 and a cone of 0.7, x
    // may go 1.5 left and 1.36 right at the top, and 0.8 either way at the bottom.
    float down = Clamp01((originalPosition_.y - at.y) / (originalPosition_.y - lowest)),
          left = originalPosition_.x - MovementXBounds, right = originalPosition_.x + MovementXBounds;
    target.x =
        Clamp(finger_.x, Lerp(left - ConeWidth, left, down), Lerp(right + 0.8f * ConeWidth, right, down));
  }
  Vector2 place = Lerp(at, target, Clamp01(30 * dt));
  // Kept for SpringBack, which carries on with the speed the nozzle had when it was let go. The
  // smallest divisor guards against a frame of no length.
  speed_ = (place - at) / std::max(dt, 0.001f);
  Owner().SetPosition(place);
  float moved = Distance(finger_, std::exchange(prevPos_, finger_)) / std::max(dt, 0.001f);
  // Follows how fast the finger moves; the full volume is aimed at from 7/4 units a second.
  waterVolume_ = Lerp(waterVolume_, Clamp01(moved * 4 / 7), Clamp01(10 * dt));
  float lag = std::abs(finger_.y - place.y) * 4 / std::max(dt, 0.001f) / 0.02f / 1.5f;
  waterTapDragLoopSource_.Play(&GameAudioHub::WaterTapDragLoop, waterVolume_, Lerp(1, 1.2f, Clamp01(lag)));
  liquid->FillWater();
}

void Hose::SpringBack() {
  constexpr float kSpring = 160, kDamper = 9;
  // A long frame is cut short, since so stiff a spring would fly apart in big steps.
  float dt = std::min(Time::DeltaTime(), 0.03f);
  Vector2 at = Owner().Position().XY();
  // The speed is changed first and then moves the nozzle. The damping is too weak to stop the
  // swing at once, so it overshoots the rest a few times.
  speed_ = speed_ + ((originalPosition_ - at) * kSpring - speed_ * kDamper) * dt;
  Owner().SetPosition(at + speed_ * dt);
}

// Each link follows the one before, a little above it.
void Hose::TrailHose() {
  Vector2 top = Owner().TransformPoint({0, 1.2f}).XY(), end = root->Position().XY(), before = top;
  std::vector<Vector3> line{Vector3(top)};
  for (size_t i = 0; i < joints_.size(); ++i) {
    float share = static_cast<float>(i + 1) / static_cast<float>(joints_.size() + 1);
    Vector2 rest = Lerp(before + Vector2(0, 0.35f), Lerp(top, end, share) + Vector2(0.3f, -0.2f), 0.7f);
    // The rates fall from 18 to 10 over five joints, so the far ones lag more. The index is
    // unsigned: a tenth joint would get rate 0 and an eleventh would wrap to a huge one.
    joints_[i] = Lerp(joints_[i], rest, Clamp01(static_cast<float>(18 - 2 * i) * Time::DeltaTime()));
    line.emplace_back(before = joints_[i]);
  }
  line.emplace_back(end);
  pipe->SetPositions(line);
}

void Hose::OnLateFrame() {
  constexpr float kSpray = -0.13f;  // how far the tip comes out
  touch_ ? Follow() : SpringBack();
  Vector2 away = Owner().Position().XY() - originalPosition_;
  // 14 degrees for each unit sideways, so the limit of 22 is met at about 1.57.
  Owner().SetLocalEulerAngles({0, 0, Clamp(14 * away.x, -22.f, 22.f)});
  Vector3 tip = NozzleTip->LocalPosition();
  tip.y = Lerp(tip.y, tipOriginalPositionY_ + (touch_ ? kSpray : 0), Clamp01(30 * Time::DeltaTime()));
  NozzleTip->SetLocalPosition(tip);
  // Comes last because the pipe starts from the nozzle's transform, which has just been moved and
  // tilted.
  TrailHose();
}

// --- The jet

void WaterEndPoint::Fields(FieldVisitor& f) {
  f("Nozzle", Nozzle), f("jet", jet), f("liquid", liquid), f("TextureScrollSpeed", TextureScrollSpeed),
      f("ParticleEffect", ParticleEffect),
      f("ParticleBubblesInsideGlassEffect", ParticleBubblesInsideGlassEffect);
}

void WaterEndPoint::OnStart() {
  constexpr size_t kJoints = 4;
  joints_.assign(kJoints, Nozzle->Owner().Position().XY());
  // The full width has to be remembered here, as OnLateFrame overwrites the line's own each frame.
  width_ = jet->Style().width;
  Nozzle->OnHoseTouched.Add(this, &WaterEndPoint::OnHoseTouched);
  Nozzle->OnHoseReleaseed.Add(this, &WaterEndPoint::OnHoseReleased);
}

void WaterEndPoint::OnHoseTouched() {
  targetScale_ = 1;
  for (const Ref<ParticleSystem>& effect : {ParticleEffect, ParticleBubblesInsideGlassEffect}) effect->Play();
}

void WaterEndPoint::OnHoseReleased() {
  targetScale_ = 0;
  for (const Ref<ParticleSystem>& effect : {ParticleEffect, ParticleBubblesInsideGlassEffect}) effect->Stop();
}

void WaterEndPoint::ScrollTexture() {
  textureScrollValue_ -= TextureScrollSpeed * Time::DeltaTime();
  // Keeps the offset from growing without end. A shift by a whole texture length isn't seen if the
  // texture repeats.
  if (textureScrollValue_ < -1) textureScrollValue_ += 1;
  PropertyBlock block;
  block.SetVector("_TilingAndOffset", {1, 1, textureScrollValue_, 0});
  jet->SetPropertyBlock(block);
}

// The nearer to the nozzle, the faster.
void WaterEndPoint::FollowNozzle(Vector2 to) {
  const Vector2 from = Nozzle->Owner().TransformPoint({0, -0.35f}).XY();
  const size_t n = joints_.size();
  std::vector<Vector3> line{Vector3(from)};
  for (size_t i = 0; i < n; ++i) {
    const Vector2 target = Lerp(from, to, static_cast<float>(i + 1) / static_cast<float>(n + 1));
    // With four joints the rates are 60, 45, 30 and 15: at sixty frames a second the first sits
    // right on its target, while the last covers a quarter of the way.
    joints_[i] = Lerp(joints_[i], target, Clamp01(static_cast<float>(n - i) * 15 * Time::DeltaTime()));
    line.emplace_back(joints_[i]);
  }
  line.emplace_back(to);
  jet->SetPositions(line);
}

void WaterEndPoint::OnLateFrame() {
  const float dt = Time::DeltaTime();
  // The jet ends over the glass's own x at the height of the liquid, however far the nozzle is
  // pulled aside.
  const Vector2 to(liquid->Owner().Position().x, liquid->Surface().y);
  ScrollTexture();
  FollowNozzle(to);
  scale_ = Lerp(scale_, targetScale_, Clamp01(15 * dt));
  // Easing only creeps towards 0, so a thin rest is cut off here.
  jet->SetEnabled(scale_ > 0.02f);
  jet->Style().width = width_ * scale_;
  ParticleEffect->Owner().SetPosition(to);
  ParticleBubblesInsideGlassEffect->Owner().SetPosition(to - Vector2(0, 0.12f));
}

}  // namespace Simmerly
