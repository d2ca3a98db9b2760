#pragma once
// Sources play into groups, groups into their parents, and those without a parent into the mixer's own sum.
// Effects sit on groups, in the order of the parameters that drive them; play reads and writes those by name.
// In content:
//   House.asset:  class: AudioMixer
//                 groups: {name: Bass, parent: Music}
//                 parameters: {name: lowpassfreq, group: Music, effect: LowPass, value: 22000}
//   Bass.asset:   class: AudioGroup
//                 mixer: House.asset
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/scene/Asset.h"

namespace engine {

class AudioMixer;
class Bus;
class BusEffect;

enum class AudioEffect : uint8_t { kVolume, kPitch, kLowPass, kHighPass, kReverb, kFlange };

// "lowpassfreq" drives a low-pass filter on the group "Music".
struct AudioParameter {
  std::string name;
  std::string group;  // empty: everything that goes through the mixer
  AudioEffect effect = AudioEffect::kVolume;
  // Volume: dB, -80 (silent) to 20. Pitch: a factor for all sounds. Filters: Hz. Reverb: -10000 (none) to
  // 2000. Flange: 0 to 1.
  float value = 0;
  void Fields(FieldVisitor& f);
};

// What a source refers to.
class AudioGroup : public Asset {
 public:
  AudioGroup() = default;
  AudioGroup(AudioMixer* mixer, std::string_view name);
  void Fields(FieldVisitor& f) override;
  const Ref<AudioMixer>& Mixer() const { return m_Mixer; }
  std::shared_ptr<Bus> GetBus() const;  // for voices

 private:
  Ref<AudioMixer> m_Mixer;
  std::string m_Group;  // empty: named like the asset
};

class AudioMixer : public Asset {
 public:
  struct Group {
    std::string name, parent;
    void Fields(FieldVisitor& f);
  };
  AudioMixer() = default;
  AudioMixer(std::vector<Group> groups, std::vector<AudioParameter> parameters);
  ~AudioMixer() override;
  void Fields(FieldVisitor& f) override;

  Ref<AudioGroup> FindGroup(std::string_view name);        // none when nothing speaks of it
  bool SetFloat(std::string_view parameter, float value);  // false when there is no such parameter
  bool GetFloat(std::string_view parameter, float& value) const;

  std::shared_ptr<Bus> GetBus(const std::string& group);

 private:
  std::vector<Group> m_Groups;
  std::vector<AudioParameter> m_Parameters;
  std::map<std::string, std::shared_ptr<Bus>> buses_;  // made when they are first played into
  std::vector<BusEffect*> effects_;                    // of each parameter, once its group has a bus
};

// Seconds of sound that were mixed since start.
class AudioClock {
 public:
  static double Now();
};

}  // namespace engine
