/*
 * Sets the opacity of each listed shadow from where the current plant stands; without a plant they
 * stay as they were.
 */
#include "modules/Greenvat/room/LabShelfShadowManager.h"

#include "engine/core/Fields.h"
#include "modules/Greenvat/character/CharacterPlant.h"
#include "modules/Greenvat/game/SceneController.h"

using namespace engine;

namespace Greenvat {

void LabShelfShadowManager::Fields(FieldVisitor& f) {
  f("shadowRenderers", shadowRenderers), f("alphaZFade", alphaZFade);
  f("alphaYStart", alphaYStart), f("alphaYEnd", alphaYEnd);
}

void LabShelfShadowManager::OnFrame() {
  const CharacterPlant* plant = SceneController::CurrentPlantOfScene();
  if (!plant) return;
  const Vector3& stands = plant->Movement().position;
  for (const Ref<MeshRenderer>& shadow : shadowRenderers) {
    const Vector3 place = shadow->Owner().Position();
    // Height costs nothing up to alphaYStart and everything from alphaYEnd on. With the defaults,
    // a plant 2 below and 1.5 in front gets 0.5 * 0.5 = 0.25; one behind the shadow loses nothing
    // by depth.
    const float before = Clamp01((place.z - stands.z) / alphaZFade),
                below = Clamp01((place.y - stands.y - alphaYStart) / (alphaYEnd - alphaYStart));
    const float alpha = (1 - before) * (1 - below);
    shadow->SetEnabled(alpha > 0);
    PropertyBlock block;
    block.SetColor("_Color", {1, 1, 1, alpha});
    shadow->SetPropertyBlock(block);
  }
}

}  // namespace Greenvat
