/*
 * Chooses which plant a new finger belongs to, and turns the view to a plant being touched.
 * ShouldReceiveTouch stores its choice, and ReceiveTouch hands the touch to that same plant, so
 * the first must have returned true before the second is called. The plant list belongs to
 * somebody else and is only read here.
 */
#include "modules/Greenvat/lab/PlantsTouchProxy.h"

#include "modules/Greenvat/lab/LabController.h"

using namespace engine;

namespace Greenvat {

static TouchLocomotion* LocomotionOf(const CharacterPlant& plant) {
  return dynamic_cast<TouchLocomotion*>(&plant.Movement().Locomotion());
}

// A direct hit beats a touch on the floor. Among hits the main plant wins at once, otherwise the
// one with the smallest z; floor control goes to the first plant in the list that accepts it.
TouchLocomotion* PlantsTouchProxy::LocomotorToReceiveTouch(const Toolkit::STTouch& touch) const {
  const CharacterPlant* nearest = nullptr;
  for (const Ref<CharacterPlant>& plant : plants_) {
    const TouchLocomotion* locomotion = LocomotionOf(*plant);
    if (!locomotion || !locomotion->CanReceiveTouch() || !locomotion->IsTouchHittingCharacter(touch))
      continue;
    if (plant->IsMainPlant()) return LocomotionOf(*plant);
    if (!nearest || plant->Movement().position.z < nearest->Movement().position.z) nearest = plant.Get();
  }
  if (nearest) return LocomotionOf(*nearest);
  for (const Ref<CharacterPlant>& plant : plants_)
    if (TouchLocomotion* locomotion = LocomotionOf(*plant);
        locomotion && locomotion->CanReceiveTouch() && locomotion->IsTouchFloorControl(touch))
      return locomotion;
  return nullptr;
}

bool PlantsTouchProxy::ShouldReceiveTouch(const Toolkit::STTouch& touch) {
  nextLocomotorToReceiveTouch_ = LocomotorToReceiveTouch(touch);
  return nextLocomotorToReceiveTouch_ && nextLocomotorToReceiveTouch_->ShouldReceiveTouch(touch);
}

// If the plant already followed is still touched, the view stays, so a second finger can't pull it
// away. Otherwise the last touched plant in list order gets it.
void PlantsTouchProxy::Tick() const {
  LabCameraController& eye = LabController::Instance()->Eye();
  const SceneObject* followed = eye.GetFixedCameraFollow().Get();
  const CharacterPlant* touched = nullptr;
  for (const Ref<CharacterPlant>& plant : plants_) {
    if (!plant->HasTouch()) continue;
    if (&plant->Owner() == followed) return;
    touched = plant.Get();
  }
  if (!touched) return;
  eye.SetFixedCameraFollow(&touched->Owner());
  eye.ForceFollow();
}

}  // namespace Greenvat
