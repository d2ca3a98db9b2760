/*
 * Deals out plants, water, glances and the way out along a row of patches. Setup has to run first,
 * as it gives each patch its plant and hooks up the count of popped seedlings. After that, water
 * comes in by index, and the queries read state that the patches keep themselves. At the end
 * MakePoppedOutSeedlingsExit walks the row backwards and parts it by HasPopped.
 */
#include "modules/Greenvat/stations/cloning/CloningMachineSeedlingPatchManager.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "modules/Greenvat/game/GameManager.h"

using namespace engine;

namespace Greenvat {

void CloningMachineSeedlingPatchManager::Setup(CharacterPlant& parentPlant) {
  const float step = 1 / static_cast<float>(patches.size() + 1);
  for (size_t i = 0; i < patches.size(); ++i) {
    CloningMachineSeedlingPatch& patch = *patches[i];
    // The ends have fixed signs; between them it is 1 about three times in four. A lone patch
    // counts as the first and gets -1.
    const int sign = i == 0 ? -1 : i + 1 == patches.size() ? 1 : Random::Value() > 0.75f ? -1 : 1;
    // Even places get two steps extra, so neighbours don't move in time: with four patches the
    // step is 0.2 and the offsets are 0.4, 0.1, 0.6 and 0.3.
    patch.SetPlant(CharacterPlant::Make(parentPlant.Data(), patch.Owner().Position(), &parentPlant), sign,
                   step * static_cast<float>(i) * 0.5f + (i % 2 ? 0 : 2 * step));
    patch.onPop = &CloningMachineSeedlingPatchManager::OnSeedlingPop;
  }
}

void CloningMachineSeedlingPatchManager::OnSeedlingPop() {
  Game().numberOfSeedlings = std::min(Game().numberOfSeedlings + 1, GameManager::kMostSeedlings);
}

void CloningMachineSeedlingPatchManager::WaterSeedling(size_t i, float strength) const {
  // An index past the row is dropped, so the hose may have more nozzles than there are patches.
  if (i < patches.size()) patches[i]->Water(strength);
}

CloningMachineSeedlingPatch* CloningMachineSeedlingPatchManager::GetLastInteractedSeedling() const {
  // Null only for an empty row. Before any interaction it still gives a patch, the first of
  // equals, so check its time for being below 0.
  const auto latest =
      std::ranges::max_element(patches, {}, [](const auto& patch) { return patch->LastInteractionTime(); });
  return latest == patches.end() ? nullptr : latest->Get();
}

CharacterPlant* CloningMachineSeedlingPatchManager::TouchRayToPlant(const Ray& ray) const {
  float distance = 0;
  // The first hit in row order wins; the distances aren't compared.
  for (const auto& patch : patches)
    if (!patch->GetPlant().isHidden && patch->GetPlant().GetBounds().Raycast(ray, distance))
      return &patch->GetPlant();
  return nullptr;
}

bool CloningMachineSeedlingPatchManager::AllSeedlingsPopped() const {
  // True for an empty row as well.
  return std::ranges::all_of(patches, [](const auto& patch) { return patch->HasPopped(); });
}

void CloningMachineSeedlingPatchManager::LookAt(const Vector3& position, float lastInteractedTime,
                                                float interactionStartTime) const {
  for (const auto& patch : patches) patch->LookAt(position, lastInteractedTime, interactionStartTime);
}

// The last one is nearest to the way out, and goes first.
float CloningMachineSeedlingPatchManager::MakePoppedOutSeedlingsExit() const {
  // The upper bound is kept at 2 or more, so that a short row doesn't turn the range around.
  const int pause = Random::Range(1, std::max(2, static_cast<int>(patches.size()) - 1));
  float delay = 1, duration = 2, side = 0.1f;
  int count = 0;
  for (size_t i = patches.size(); i-- > 0;) {
    CloningMachineSeedlingPatch& patch = *patches[i];
    if (patch.HasPopped()) {
      patch.ExitScene(side, delay, duration);
      // Taken before delay grows: the next one looks aside 0.55 seconds before this one's delay is
      // over. After a delay of 1 that is 0.45.
      side = delay - 0.55f;
      delay += Random::Range(0.3f, 0.5f);
      duration = std::max(1.0f, duration - Random::Range(0.1f, 0.5f));
      ++count;
    } else {
      patch.TurnAway(0.2f * delay);
    }
    // Patches with a lower index start from a cut delay: 1.4 becomes 0.42.
    if (static_cast<int>(i) == pause) delay *= 0.3f;
  }
  // Three popped give 1.8. The max keeps it at 1 when none has popped, where the count term would
  // be negative.
  return 1 + std::max(0.0f, 0.4f * static_cast<float>(count - 1));
}

}  // namespace Greenvat
