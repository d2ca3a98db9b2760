/*
 * Moves one run of a clip through time: its clock, its fade towards a weight, its start, end and
 * stop. Advance marks a run that reached its end but leaves it enabled; Stop tells by that mark
 * whether to rewind the clock or leave it at the end.
 */
#include "engine/animation/AnimationState.h"

#include <algorithm>

#include "engine/animation/ClipTime.h"

namespace engine {

AnimationState::AnimationState(const std::string& name, Ref<AnimationClip> clip) : clip_(std::move(clip)) {
  GetLife()->freeWhenUnused = true;
  SetName(name);
}

float AnimationState::NormalizedTime() const {
  return Length() > 0 ? static_cast<float>(time_ / Length()) : time_ > 0;
}

void AnimationState::AddMixingTransform(SceneObject& object, bool below) {
  mask_.parts.push_back({Watch(object.GetLife()), below});
  slots_.clear();
}

void AnimationState::RemoveMixingTransform(const SceneObject& object) {
  std::erase_if(mask_.parts,
                [&object](const PoseMixer::Mask::Part& part) { return part.object.Target() == &object; });
  slots_.clear();
}

void AnimationState::Fade(float target, float seconds) {
  if (seconds <= 0) {
    weight = target;
    fadeLeft_ = 0;
    if (target <= 0) Stop();
  } else if (fadeLeft_ > 0 && fadeTarget_ == target) {
    fadeLeft_ = std::min(fadeLeft_, seconds);  // asked for again, as some do in every frame
  } else if (weight != target || target <= 0) {
    // A fade to 0 takes its time even at weight 0, because the stop comes only when the fade ends.
    fadeLeft_ = seconds;
  }
  fadeTarget_ = target;
}

void AnimationState::StepFade(float seconds) {
  if (fadeLeft_ <= 0) return;
  // Covers the matching share of what is left, which makes a straight line: from 0 to 1 with 0.3 s
  // left, steps of 0.1 s give 1/3, 2/3 and 1.
  weight += (fadeTarget_ - weight) * std::min(seconds / fadeLeft_, 1.0f);
  fadeLeft_ -= seconds;
  if (fadeLeft_ > 1e-5f) return;
  weight = fadeTarget_;
  fadeLeft_ = 0;
  if (weight <= 0) Stop();
}

void AnimationState::Start() {
  // A run that still stands where it ended starts over; a different time set since then is kept.
  if (time_ == endedAt_) time_ = speed < 0 ? Length() : 0;
  enabled = true;
  ended_ = false;
  endedAt_ = -1;
}

void AnimationState::Stop() {
  if (enabled && !ended_) time_ = 0;
  enabled = ended_ = false;
  weight = 1;
  fadeLeft_ = 0;
}

void AnimationState::Advance(float seconds, ClipWrap wrap, std::vector<const ClipEvent*>& events) {
  const double length = Length(), step = static_cast<double>(seconds) * speed;
  // One that holds its last pose turns back from there, however long it has been holding.
  if (wrap == ClipWrap::kClampForever) time_ = step < 0 ? std::min(time_, length) : std::max(time_, 0.0);
  const double from = time_;
  time_ += step;
  if (weight > 0) FindEvents(*clip_, from, time_, wrap, events);
  if (wrap != ClipWrap::kOnce || step == 0) return;
  // A clip of 2 s at 1.95 with a step of 0.1 passes its end and is put back to exactly 2.
  if (step > 0 ? time_ < length : time_ > 0) return;
  time_ = endedAt_ = step > 0 ? length : 0;
  ended_ = true;
}

}  // namespace engine
