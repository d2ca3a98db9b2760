/*
 * Makes the effect that a parameter drives on a bus. Volume, reverb and flange share Gliding,
 * which turns the value into a gain once a block and hands the previous and the new gain to Apply.
 * Filters read their value directly, and pitch only reports a factor, which the bus multiplies in
 * when a block begins.
 */
#include "engine/audio/BusEffect.h"

#include <cmath>

#include "engine/audio/AudioMixer.h"
#include "engine/audio/Filter.h"
#include "engine/audio/Flanger.h"
#include "engine/audio/Reverb.h"

namespace engine {

namespace {

// A parameter becomes a loudness, which moves evenly from block to block.
class Gliding : public BusEffect {
 public:
  // The gain starts at its target, so the first block doesn't fade in from elsewhere.
  Gliding(float value, float (*gainOf)(float)) : BusEffect(value), gainOf_(gainOf), gain_(gainOf(value)) {}
  void Process(MixBuffer& sound, int count) override {
    // Each block begins with the gain the last one ended on, so a sudden change of the value makes
    // no step in the sound.
    float before = gain_;
    gain_ = gainOf_(value);
    Apply(sound, count, before, gain_);
  }

 protected:
  virtual void Apply(MixBuffer& sound, int count, float before, float gain) = 0;

 private:
  float (*gainOf_)(float);
  float gain_;
};

class VolumeEffect : public Gliding {
 public:
  explicit VolumeEffect(float decibels) : Gliding(decibels, &Gain) {}

 private:
  // -20 dB gives 0.1, 0 gives 1 and 20 or more gives 10. From -80 down it is exactly 0, not just
  // very quiet.
  static float Gain(float decibels) {
    return decibels <= -80 ? 0 : std::pow(10.0f, std::min(decibels, 20.0f) / 20);
  }
  void Apply(MixBuffer& sound, int count, float before, float gain) override {
    // Only a gain that was 1 and stays 1 can be skipped; a glide to or from 1 still has to be
    // applied.
    if (before != 1 || gain != 1) sound.Scale(count, before, gain);
  }
};

class ReverbEffect : public Gliding {
 public:
  explicit ReverbEffect(float level) : Gliding(level, &Gain) {}
  void Clear() override { reverb_.Clear(); }

 private:
  // Hundredths of a decibel, -10000 (none) to 2000 (as loud as the sound itself).
  static float Gain(float level) {
    // A level of 2000 gives 1, 0 gives 0.1 and -2000 gives 0.01; higher levels stay at 1.
    return level <= -10000 ? 0 : std::pow(10.0f, (std::min(level, 2000.0f) - 2000) / 2000);
  }
  void Apply(MixBuffer& sound, int count, float before, float gain) override {
    reverb_.Process(sound, count, before, gain);
  }
  Reverb reverb_;
};

class FlangeEffect : public Gliding {
 public:
  explicit FlangeEffect(float depth) : Gliding(depth, &Clamp01) {}
  // Called by the bus when it falls asleep, so that no old sound comes out when it wakes.
  void Clear() override { flanger_.Clear(); }

 private:
  void Apply(MixBuffer& sound, int count, float before, float gain) override {
    flanger_.Process(sound, count, before, gain);
  }
  Flanger flanger_;
};

class FilterEffect : public BusEffect {
 public:
  FilterEffect(Filter::Kind kind, float frequency) : BusEffect(frequency), kind_(kind) {}
  void Process(MixBuffer& sound, int count) override {
    // The value is read anew for each block and doesn't glide here.
    filter_.Process(kind_, value, sound.left, sound.right, count);
  }
  void Clear() override { filter_.Clear(); }

 private:
  Filter::Kind kind_;
  Filter filter_;
};

class PitchEffect : public BusEffect {
 public:
  explicit PitchEffect(float factor) : BusEffect(factor) {}
  // Factors multiply down the tree: 0.5 on a group below another with 0.5 gives 0.25.
  float Pitch() const override { return value; }
};

}  // namespace

std::unique_ptr<BusEffect> BusEffect::Make(AudioEffect kind, float value) {
  switch (kind) {
    case AudioEffect::kPitch:
      return std::make_unique<PitchEffect>(value);
    case AudioEffect::kLowPass:
      return std::make_unique<FilterEffect>(Filter::Kind::kLowPass, value);
    case AudioEffect::kHighPass:
      return std::make_unique<FilterEffect>(Filter::Kind::kHighPass, value);
    case AudioEffect::kReverb:
      return std::make_unique<ReverbEffect>(value);
    case AudioEffect::kFlange:
      return std::make_unique<FlangeEffect>(value);
    // Volume is made here, and so is any kind that isn't listed above.
    default:
      return std::make_unique<VolumeEffect>(value);
  }
}

}  // namespace engine
