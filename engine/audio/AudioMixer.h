#pragma once
// Voices go into groups, groups through their filters into their parent, and at last into the master. Groups of one
// mixer have named parameters that play reads and writes live.
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/scene/Asset.h"

namespace engine {

class AudioMixer;

enum class AudioEffect : uint8_t { kVolume, kPitch, kLowPass, kHighPass, kReverb, kFlange };
inline std::span<const EnumName> EnumNames(AudioEffect) {
  static constexpr EnumName names[] = {{"Volume", 0},   {"Pitch", 1},  {"LowPass", 2},
                                       {"HighPass", 3}, {"Reverb", 4}, {"Flange", 5}};
  return names;
}

// "lowpassfreq" drives the low-pass filter's frequency (Hz) of the group "Music".
struct AudioParameter {
  std::string name;
  std::string group;
  AudioEffect effect = AudioEffect::kVolume;  // volume in dB, -80..20; pitch as a factor
  float value = 0;
  void Fields(FieldVisitor& f);
};

class AudioGroup : public Asset {
 public:
  std::string parent;                          // empty: the master
};

class AudioMixer : public Asset {
 public:
  void Fields(FieldVisitor& f) override;
  Ref<AudioGroup> FindGroup(std::string_view name) const;
  bool SetFloat(std::string_view parameter, float value);  // false when there is no such parameter
  bool GetFloat(std::string_view parameter, float& value) const;

 private:
  std::vector<Ref<AudioGroup>> m_Groups;
  std::vector<AudioParameter> m_Parameters;
};

// Seconds of sound that were mixed since start.
class AudioClock {
 public:
  static double Now();
};

}  // namespace engine
