/*
 * Finds shared sounds by name and hands their effect or loop to the VezaraVeved player. A missing
 * hub, player or name leaves the call silent; an unknown name is also logged.
 */
#include "modules/Wildmere/sounds/AudioHub.h"

#include <algorithm>

#include "engine/core/Log.h"

using namespace engine;
using Toolkit::VezaraVeved;

namespace Wildmere {

const HubSound* AudioHub::Find(const std::string& name) {
  if (!Instance() || !VezaraVeved::Instance()) return nullptr;
  const std::vector<HubSound>& sounds = Instance()->m_Sounds;
  // If two sounds have the same name, the first one is taken.
  const auto found = std::ranges::find(sounds, name, &HubSound::name);
  if (found != sounds.end()) return &*found;
  Log::Warning("There is no sound " + name + ".");
  return nullptr;
}

void AudioHub::Play(const std::string& name) {
  if (const HubSound* sound = Find(name)) VezaraVeved::Instance()->PlayEffect(sound->effect);
}
void AudioHub::Play(const std::string& name, const Vector3& at) {
  if (const HubSound* sound = Find(name)) VezaraVeved::Instance()->PlayEffect(sound->effect, at);
}
void AudioHub::PlayLoop(const std::string& name, Source& source, const Vector3& at) {
  // The caller's source is replaced by the returned one, and stays untouched when nothing is
  // found.
  if (const HubSound* sound = Find(name)) source = VezaraVeved::Instance()->PlayLoop(sound->loop, source, at);
}

}  // namespace Wildmere
