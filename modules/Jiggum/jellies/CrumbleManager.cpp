/*
 * Times each crumbling cell that is stood on. CrumbleAt opens a case or renews its contact, and
 * Tick advances the cases until contact is lost or the jelly breaks and its return is ordered.
 */
#include "modules/Jiggum/jellies/CrumbleManager.h"

#include "engine/core/Time.h"
#include "modules/Jiggum/effects/JelliesParticleHub.h"
#include "modules/Jiggum/sounds/JelliesAudioHubGame.h"

namespace Jiggum {

using Hub = JelliesAudioHubGame;

static constexpr float kContact = 0.1f, kCrumble = 1, kReturn = 2;
static constexpr int kBurstFrames = 6, kCrackFrames = 10;

void CrumbleManager::CrumbleAt(Cell cell) {
  if (jellies_.JellyAtPosition(cell).GetFirstBehaviour() == JellyBehaviour::Crumbling)
    activeCrumble_[cell].sinceContact = 0;
}

bool CrumbleManager::TickCase(Cell cell, CrumbleCase& crumble, float seconds) {
  // Without contact for 0.1 seconds the case is dropped, and the next step on the cell starts from
  // zero.
  if ((crumble.sinceContact += seconds) >= kContact) return true;
  crumble.crumbleTimer += seconds;
  const int64_t frame = engine::Time::FrameCount();
  if (frame % kBurstFrames == 0) JelliesParticleHub::FireBurst("CrumbleJelly", MiddleOf(cell));
  if (frame % kCrackFrames == 0) Hub::Play(&Hub::CrumblingJellyCracks);
  if (crumble.crumbleTimer <= kCrumble) return false;
  Hub::Play(&Hub::CrumblingJellyDissolves);
  // Copies the jelly into the order, so it must come before the removal.
  SpawnOrder order{kReturn, kReturn, cell, realm_, jellies_.JellyAtPosition(cell)};
  order.animation = JellyAnimationFlag::APPEAR_AS_REAPPER;
  order.sfxOnSpawnId = Hub::GetSoundIdFromName("CrumblingJellyReappears");
  orders_.PlaceOrder(order);
  jellies_.RemoveJellyAtPosition(cell);
  return true;
}

void CrumbleManager::Tick(float seconds) {
  // Erasing gives the next case, so the loop steps on only when nothing was erased.
  for (auto crumble = activeCrumble_.begin(); crumble != activeCrumble_.end();)
    if (TickCase(crumble->first, crumble->second, seconds))
      crumble = activeCrumble_.erase(crumble);
    else
      ++crumble;
}

}  // namespace Jiggum
