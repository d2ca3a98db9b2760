/*
 * Moves or turns its owner, its picture or its particles a little in each frame, driven by a timer
 * or by another object. Those that swing, follow or scale note a start value in OnStart and
 * compute from it anew, so errors don't pile up; OnStart therefore has to run before the first
 * OnFrame.
 */
#include "modules/Periodo/effects/Animators.h"

#include "engine/core/Time.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/render/Renderer.h"

using namespace engine;

namespace Periodo {

void RotationAnimator::OnFrame() { Owner().Rotate(speed * Time::DeltaTime()); }

void WaveAnimator::OnFrame() {
  timer_ += Time::DeltaTime();
  Owner().SetLocalPosition(start_ + waveAmount * std::sin(timer_ * speed));
}

void MoveIntervalAnimator::Fields(FieldVisitor& f) {
  f("moveDuration", moveDuration), f("timeBeforeMove", timeBeforeMove), f("timeAfterMove", timeAfterMove);
  f("moveOffset", moveOffset);
}
void MoveIntervalAnimator::OnFrame() {
  timer_ = Repeat(timer_ + Time::DeltaTime(), timeBeforeMove + moveDuration + timeAfterMove);
  // moveDuration divides, so it must be above zero. With the defaults the cycle lasts 3 seconds:
  // at 1.25 share is 0.25 and half the offset is reached, at 1.5 the whole of it, at 2 none.
  const float share = Clamp01((timer_ - timeBeforeMove) / moveDuration);
  Owner().SetLocalPosition(start_ + moveOffset * (1 - std::abs(2 * share - 1)));
}

void DisplayIntervalAnimator::Fields(FieldVisitor& f) {
  f("displayDuration", displayDuration), f("timeBefore", timeBefore), f("timeAfter", timeAfter);
}

void DisplayIntervalAnimator::OnFrame() {
  timer_ = Repeat(timer_ + Time::DeltaTime(), timeBefore + displayDuration + timeAfter);
  const bool isShown = timer_ >= timeBefore && timer_ < timeBefore + displayDuration;
  Owner().SetLocalEulerAngles({0, isShown ? 0.0f : 180.0f, 0});
}

void UVAnimator::OnFrame() {
  offset_ += speed * Time::DeltaTime();
  Get<Renderer>()->OwnMaterial().SetFloat("_Offset_Y", offset_.y);
}

void UVFrameAnimator::OnStart() {
  if (!frameOffsets.empty()) Get<Renderer>()->OwnMaterial().SetFloat("_Offset_Y", frameOffsets.front().y);
}

void UVFrameAnimator::OnFrame() {
  timer_ += Time::DeltaTime() * speed;
  if (timer_ <= 1 || frameOffsets.empty()) return;
  // Taking off 1 instead of clearing the timer keeps the rest, so 1.3 goes on from 0.3.
  timer_ -= 1;
  frame_ = (frame_ + 1) % frameOffsets.size();
  Material& picture = Get<Renderer>()->OwnMaterial();
  picture.SetFloat("_Offset_X", frameOffsets[frame_].x);
  picture.SetFloat("_Offset_Y", frameOffsets[frame_].y);
}

void Follow::OnStart() {
  offset_ = Owner().Position() - Target->Position();
  turn_ = Owner().EulerAngles() - Target->EulerAngles();
}

void Follow::OnFrame() {
  if (!Target) return;
  // The offset is in world axes and doesn't turn with the target.
  Owner().SetPosition(Target->Position() + offset_);
  if (Rotation) Owner().SetEulerAngles(Target->EulerAngles() + turn_);
}

void ScaleParticles::OnStart() { size_ = Get<ParticleSystem>()->main.startSize.Constant(); }

void ScaleParticles::OnFrame() {
  Ref<ParticleSystem> particles = Get<ParticleSystem>();
  const float scale = Owner().LocalScale().x;
  // Scales the size noted at the start, or it would grow again with each frame.
  particles->main.startSize = size_ * scale;
  particles->emission.rateOverTime = scale;
}

}  // namespace Periodo
