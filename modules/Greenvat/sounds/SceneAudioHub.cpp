/*
 * Turns the slots of the asset into playable sounds once it is loaded, then plays them by name.
 * Effects and loops go through the same two templates but stay in lists of their own. A name that
 * isn't found is logged, and the call does nothing more.
 */
#include "modules/Greenvat/sounds/SceneAudioHub.h"

#include <algorithm>

#include "engine/audio/AudioClip.h"
#include "engine/core/Log.h"

using namespace engine;
using Toolkit::AudioManager;

namespace Greenvat {

void SceneAudioHub::Slot::Fields(FieldVisitor& f) {
  f("name", name), f("clips", clips), f("volume", volume), f("pitch", pitch), f("pitchRange", pitchRange);
}

template <class T>
void SceneAudioHub::Make(const std::vector<Slot>& slots, std::vector<Named<T>>& made) {
  for (const Slot& slot : slots) {
    Ref<T> sound = MakeAsset<T>();
    sound->Clips = slot.clips;
    sound->BaseVolume = slot.volume;
    sound->RandomPitch = true;
    // Pitch 1 with a range of 0.1 gives 0.9 to 1.1; a range of 0 leaves a single pitch, though
    // RandomPitch is on.
    sound->PitchRange = {slot.pitch - slot.pitchRange, slot.pitch + slot.pitchRange};
    made.push_back({slot.name, sound, slot.pitch});
  }
}

void SceneAudioHub::OnLoaded() {
  Make(effects, effects_);
  Make(loops, loops_);
}

// The result points into the list, so it holds only as long as the list isn't changed.
template <class T>
const SceneAudioHub::Named<T>* SceneAudioHub::Find(const std::vector<Named<T>>& list, std::string_view name) {
  const auto found = std::ranges::find(list, name, &Named<T>::name);
  if (found != list.end()) return &*found;
  Log::Error("[Greenvat] There is no sound " + std::string(name));
  return nullptr;
}

void SceneAudioHub::PlayEffect(std::string_view name, float pan, float volume, float pitch) const {
  if (const auto* effect = Find(effects_, name)) AudioManager::PlayEffect(effect->sound, pan, volume, pitch);
}

void SceneAudioHub::PlayEffect(std::string_view name, const Vector3& position, float volume,
                               float pitch) const {
  if (const auto* effect = Find(effects_, name))
    AudioManager::PlayEffect(effect->sound, position, volume, pitch);
}

void SceneAudioHub::PlayLoop(std::string_view name, Source& source, const Vector3& position,
                             float volumeMultiplier, float pitch) const {
  // The pitch passed in is a factor on the slot's own: 0.8 in the slot and 1.5 here give 1.2. An
  // unknown name leaves the source as it was.
  if (const auto* loop = Find(loops_, name))
    source = AudioManager::PlayLoop(loop->sound, source, position, volumeMultiplier, loop->pitch * pitch);
}

}  // namespace Greenvat
