#include "modules/Jiggum/jellies/CrumbleManager.h"

namespace Jiggum {

static constexpr float kContact = 0.1f, kCrumble = 1, kReturn = 2;

void CrumbleManager::CrumbleAt(Cell cell) {
  if (jellies_.JellyAt(cell).GetFirstBehaviour() == JellyBehaviour::Crumbling)
    activeCrumble_[cell].sinceContact = 0;
}

bool CrumbleManager::TickCase(Cell cell, CrumbleCase& crumble, float seconds) {
  if ((crumble.sinceContact += seconds) >= kContact) return true;
  crumble.crumbleTimer += seconds;
  OnCrack(cell, crumble.crumbleTimer / kCrumble);
  if (crumble.crumbleTimer <= kCrumble) return false;
  orders_.PlaceOrder({kReturn, kReturn, cell, realm_, jellies_.JellyAt(cell)});
  jellies_.RemoveJelly(cell);
  return true;
}

void CrumbleManager::Tick(float seconds) {
  for (auto crumble = activeCrumble_.begin(); crumble != activeCrumble_.end();)
    if (TickCase(crumble->first, crumble->second, seconds))
      crumble = activeCrumble_.erase(crumble);
    else
      ++crumble;
}

}  // namespace Jiggum
