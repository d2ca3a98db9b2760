/*
 * Settles once between a vegan and a usual look. OnStart chooses and then disables the component;
 * a getter called earlier makes the same choice and stores it, so later changes of the mode have
 * no effect.
 */
#include "modules/Rollmira/room/VeganModeFilter.h"

#include "engine/core/Fields.h"
#include "engine/scene/World.h"
#include "modules/Rollmira/game/Game.h"

using namespace engine;

namespace Rollmira {

void VeganModeFilter::OnStart() {
  Choose();
  SetEnabled(false);
}

void VeganModeMeshFilter::Fields(FieldVisitor& f) {
  f("veganMesh", veganMesh), f("targetMeshFilter", targetMeshFilter);
}

const Ref<Mesh>& VeganModeMeshFilter::SelectedMesh() {
  if (selectedMesh_ || !targetMeshFilter) return selectedMesh_;
  if (veganMesh && Game::IsVeganModeEnabled()) targetMeshFilter->SetSharedMesh(veganMesh);
  return selectedMesh_ = targetMeshFilter->SharedMesh();
}

void VeganModeTransformFilter::Fields(FieldVisitor& f) {
  f("veganMode", veganMode), f("nonVeganMode", nonVeganMode);
}

const VeganModeTransformFilter::Place& VeganModeTransformFilter::SelectedTransform() {
  if (selectedTransform_) return selectedTransform_;
  // With only one object given it serves both modes, and its active state is left alone.
  if (!veganMode || !nonVeganMode) return selectedTransform_ = veganMode ? veganMode : nonVeganMode;
  bool isVegan = Game::IsVeganModeEnabled();
  selectedTransform_ = isVegan ? veganMode : nonVeganMode;
  const Place& other = isVegan ? nonVeganMode : veganMode;
  selectedTransform_->SetActive(true);
  other->SetActive(false);
  // The choice is final: there is no other object to go back to.
  Destroy(other);
  return selectedTransform_;
}

}  // namespace Rollmira
