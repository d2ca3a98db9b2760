#pragma once
// The sounds of the laboratory, by the names of their files.
#include <string>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/scene/Asset.h"
#include "framework/play/sounds/AudioPlayer.h"

namespace engine {
class AudioClip;
}

namespace Greenvat {

class AudioHub : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override;
  struct Sound {
    engine::Ref<MirelAudio::AudioPlayer> player;  // none: nothing is heard
    float seconds = 0;
  };
  Sound Play(const std::string& name, float pitch = 1, float volume = 1) const;

 private:
  std::vector<engine::Ref<engine::AudioClip>> m_Clips;
};

}  // namespace Greenvat
