/*
 * Looks a sound up by name in the hub's list and hands its effect or loop to the player. Without a
 * hub or a player the calls do nothing.
 */
#include "modules/Wildmere/effects/AudioHub.h"

#include "engine/core/Log.h"

using namespace engine;
using Toolkit::VezaraVeved;

namespace Wildmere {

// The first entry of that name wins. An unknown name is logged and gives null, which callers must
// check.
const HubSound* AudioHub::Find(const std::string& name) const {
  for (const HubSound& sound : m_Sounds)
    if (sound.name == name) return &sound;
  Log::Warning("There is no sound " + name + ".", this);
  return nullptr;
}

void AudioHub::Play(const std::string& name) {
  if (!Instance() || !VezaraVeved::Instance()) return;
  if (const HubSound* sound = Instance()->Find(name)) VezaraVeved::Instance()->PlayEffect(sound->effect);
}

void AudioHub::Play(const std::string& name, const Vector3& at) {
  if (!Instance() || !VezaraVeved::Instance()) return;
  if (const HubSound* sound = Instance()->Find(name)) VezaraVeved::Instance()->PlayEffect(sound->effect, at);
}

void AudioHub::Loop(const std::string& name, Source& source) {
  if (!Instance() || !VezaraVeved::Instance()) return;
  // For an unknown name the caller's source stays as it was.
  if (const HubSound* sound = Instance()->Find(name))
    source = VezaraVeved::Instance()->PlayLoop(sound->loop, source);
}

}  // namespace Wildmere
