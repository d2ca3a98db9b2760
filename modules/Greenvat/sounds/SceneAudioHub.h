/*
 * Keeps two forms of each sound: the slot as it is set in the asset, and the sound object made
 * from it, which the Play methods find by name. OnLoaded has to run before the first Play, as the
 * made lists are empty until then and any name would be reported as missing. A loop's name means
 * nothing to PlayEffect, nor an effect's to PlayLoop.
 */
#pragma once
// The sounds of the laboratory by what they are heard for, from where they are on the screen.
//
//   Sounds().PlayEffect("lightOn", lamp.Position());
//   Sounds().PlayLoop("lightRayLow", ray_, lamp.Position());     // every frame, as long as it lasts
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Asset.h"
#include "toolkit/sound/AudioManager.h"

namespace Greenvat {

class SceneAudioHub : public engine::Asset {
 public:
  using Source = Toolkit::AudioManager::Source;
  using Vector3 = engine::Vector3;
  static constexpr float kOwnVolume = Toolkit::AudioManager::kOwnVolume, kOwnPitch = Toolkit::kOwnPitch;
  void Fields(engine::FieldVisitor& f) override { f("effects", effects), f("loops", loops); }
  void OnLoaded() override;
  void PlayEffect(std::string_view name, float pan = 0, float volume = kOwnVolume,
                  float pitch = kOwnPitch) const;
  void PlayEffect(std::string_view name, const Vector3& position, float volume = kOwnVolume,
                  float pitch = kOwnPitch) const;
  // The caller owns the source and must pass the same one again in each frame, since the manager's
  // answer is written back into it.
  void PlayLoop(std::string_view name, Source& source, const Vector3& position, float volumeMultiplier = 1,
                float pitch = 1) const;

 private:
  struct Slot {
    std::string name;
    std::vector<engine::Ref<engine::AudioClip>> clips;
    float volume = 1, pitch = 1, pitchRange = 0;
    void Fields(engine::FieldVisitor& f);
  };
  // The pitch is kept beside the sound because PlayLoop scales it, while the sound itself is given
  // only the two ends of the range.
  template <class T>
  struct Named {
    std::string name;
    engine::Ref<T> sound;
    float pitch;
  };
  template <class T>
  static void Make(const std::vector<Slot>& slots, std::vector<Named<T>>& made);
  template <class T>
  static const Named<T>* Find(const std::vector<Named<T>>& list, std::string_view name);

  std::vector<Slot> effects, loops;
  std::vector<Named<Toolkit::SAEffect>> effects_;
  std::vector<Named<Toolkit::SALoop>> loops_;
};

}  // namespace Greenvat
