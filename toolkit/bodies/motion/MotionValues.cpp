/*
 * Works out a motion's channels for one figure. The constructor runs Soften for each channel: it
 * follows the curve from Written with a damped spring and stores the result in a table of 240
 * values a second. At then only reads between two entries and adds the beats, which no spring
 * softens. Motion and manner are kept by reference and must outlive the object.
 */
#include "toolkit/bodies/motion/MotionValues.h"

#include <algorithm>
#include <cmath>

#include "toolkit/bodies/motion/Smooth.h"

namespace Toolkit {

using namespace engine;

MotionValues::MotionValues(const BodyMotion& motion, const Manner& manner, float seconds, float ownLift)
    : motion_(motion), manner_(manner), seconds_(seconds), ownLift_(ownLift) {
  for (int channel = 0; channel < kChannels; ++channel) Soften(channel);
}

// What the text says at a time, before any spring.
float MotionValues::Written(int channel, float time) const {
  const std::vector<BodyMotion::Key>& keys = motion_.Keys(channel);
  float own = channel == kLift || channel == kLeftLift ? ownLift_ : 0, manner = manner_.Of(channel);
  if (keys.empty()) return own + manner;
  // From the figure's time to the motion's: at a pace of 0.8, second 1 shows what is written at
  // 0.8.
  time *= manner_.pace;
  if (motion_.Loops()) time = Repeat(time, motion_.Seconds());
  auto valueOf = [&](const BodyMotion::Key& key) { return key.value == BodyMotion::kOwn ? own : key.value; };
  // A loop begins where its last key left it, so the laps join.
  float value = motion_.Loops() ? valueOf(keys.back()) : own;
  for (const BodyMotion::Key& key : keys) {
    float start = key.time - key.move;
    if (time < start) break;
    // Each move starts from the value reached so far. A move of 0 jumps and avoids the division.
    value = LerpUnclamped(value, valueOf(key), key.move > 0 ? Smooth((time - start) / key.move) : 1);
  }
  bool whole = channel >= kSmile || channel == kTouch || channel == kLeftTouch || channel == kFloat;
  // Only the distance from the own value is scaled: own 10, written 90 and size 0.5 give 50.
  return own + (value - own) * (whole ? 1 : manner_.size) + manner;
}

void MotionValues::Soften(int channel) {
  std::vector<float>& values = values_[channel];
  // Spare entries at the end let At read index + 1.
  int count = CeilToInt(seconds_ * kRate) + 2;
  values.assign(static_cast<size_t>(count), 0);
  if (motion_.Keys(channel).empty() && manner_.Of(channel) == 0) return;
  ChannelFeel feel = FeelOf(channel);
  float speed = 2 * kPi * feel.speed * manner_.quick * std::sqrt(manner_.pace);
  float damp = Clamp(feel.damp / manner_.loose, 0.2f, 1.2f);
  // The spring obeys value + drag * change + inertia * its acceleration = target + draw * slope.
  // On a steady slope it trails by drag - draw seconds, which `ahead` makes up for, less the
  // lateness wanted.
  float drag = 2 * damp / speed, inertia = 1 / (speed * speed),
        draw = feel.draw * manner_.draw * damp / speed;
  float ahead = drag - draw - feel.late;  // read so much earlier, poses are reached on time
  bool loops = motion_.Loops();
  auto target = [&](float time) {
    return Written(channel, loops ? Repeat(time, seconds_) + ahead : std::max(time + ahead, 0.0f));
  };
  // Of three laps the last one counts: the first ones bring the spring into its swing.
  int laps = loops ? 3 : 1;
  float value = Written(channel, loops ? ahead : 0), change = 0, before = value;
  for (int i = 0; i < count * laps; ++i) {
    float now = target(static_cast<float>(i) / kRate), slope = (now - before) * kRate;
    before = now;
    if (loops && i > 0 && i % count == 0) slope = 0;
    // The value moves first and the new one pulls on the change; this order keeps the spring
    // steadier than using the old value for both.
    value += change / kRate;
    change += (now + draw * slope - value - drag * change) / inertia / kRate;
    if (i / count == laps - 1) values[static_cast<size_t>(i % count)] = value;
  }
  // The spring can swing below 0, which these channels must not.
  if (channel >= kSmile || channel == kFloat)
    for (float& one : values) one = std::max(one, 0.0f);
}

float MotionValues::Swing(const MotionBeat& beat, int channel, float time) const {
  float from = beat.from / manner_.pace, to = std::min(beat.to / manner_.pace, seconds_), strength = 1;
  if (from > 0 || to < seconds_) strength = Smooth((time - from) / 0.12f) * Smooth((to - time) / 0.15f);
  float late = FeelOf(channel).late * 0.6f, lap = (time - late) / seconds_;
  // A beat in a part of the motion counts its times within that part. In a loop, one from 0 counts
  // over the whole clip, so whole times join at the seam.
  if (!motion_.Loops() || from > 0) lap = (time - from - late) / std::max(to - from, 0.01f);
  bool second = IsPair(channel) && (channel - kLift) % 2 == 1;
  // The left side of a pair is half a turn behind when they take turns.
  float place = beat.times * lap - beat.late - (beat.turns && second ? 0.5f : 0);
  // With times 3, "half" makes three bounces that don't go below 0, otherwise three full swings.
  return strength * manner_.size * (beat.half ? std::abs(std::sin(kPi * place)) : std::sin(2 * kPi * place));
}

ChannelValues MotionValues::At(float time) const {
  ChannelValues values;
  float place = Clamp(time, 0.0f, seconds_) * kRate;
  size_t index = std::min(static_cast<size_t>(place), values_[0].size() - 2);
  for (int channel = 0; channel < kChannels; ++channel) {
    const std::vector<float>& all = values_[channel];
    values[channel] = LerpUnclamped(all[index], all[index + 1], place - static_cast<float>(index));
  }
  for (const MotionBeat& beat : motion_.Beats())
    for (const ChannelValue& one : beat.values)
      values[one.channel] += one.value * Swing(beat, one.channel, time);
  return values;
}

}  // namespace Toolkit
