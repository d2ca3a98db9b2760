/*
 * Turns a finger or a place in the world into a pan and hands the sound to VezaraVeved. Without a
 * sound or a player the result is a null source, which callers have to expect.
 */
#include "toolkit/sound/AudioManager.h"

#include "engine/device/Screen.h"
#include "engine/render/Camera.h"

using namespace engine;

namespace Toolkit {

float AudioManager::PanOf(const Vector3& position) {
  Ref<Camera> camera = Camera::Main();
  return camera ? VezaraVeved::GetPan(position, *camera) : 0;
}

float AudioManager::GetVolume(const Vector3& position, const Camera& camera) {
  const float across = camera.WorldToScreen(position).x / static_cast<float>(Screen::Width());
  // Full volume anywhere in the picture, then falling with distance: across = 0.9 gives 1, 1.25
  // gives 0.75, and 2 or -1 gives 0.
  return 1 - Clamp01(std::abs(across - 0.5f) - 0.5f);
}

AudioManager::Source AudioManager::PlayEffect(const Effect& effect, float pan, float volume, float pitch) {
  if (!effect || !VezaraVeved::Instance() || (*isLoadingScene)()) return nullptr;
  return VezaraVeved::Instance()->PlayEffectSetPan(effect, volume <= 0 ? effect->BaseVolume : volume, pan,
                                                   pitch);
}

AudioManager::Source AudioManager::PlayLoop(const Loop& loop, const Source& source, float pan,
                                            float volumeMultiplier, float pitch) {
  if (!loop || !VezaraVeved::Instance()) return nullptr;
  // Only the fixed offset counts here, not the random range: an offset of 0.25 gives 1.25.
  if (pitch == kOwnPitch) pitch = 1 + loop->PitchOffset;
  Source playing =
      VezaraVeved::Instance()->PlayLoop(loop, source, *levelLoadingVolume * volumeMultiplier, pitch);
  if (playing) playing->Source->SetPan(pan);
  return playing;
}

}  // namespace Toolkit
