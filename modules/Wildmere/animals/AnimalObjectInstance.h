#pragma once
// One living animal, as the land knows it: its circle, its home and its population.
#include "modules/Wildmere/animals/AnimalCategory.h"
#include "modules/Wildmere/habitat/BioSphere.h"

namespace Wildmere {

class AnimalGameObject;

class AnimalObjectInstance final : public CollisionRefObject {
 public:
  using Vector3 = engine::Vector3;
  AnimalObjectInstance(AnimalGameObject& go, AnimalPopulationInstance& popInst, Wildmere::BioSphere& home,
                       CollisionRef ref, Vector2 position);
  ~AnimalObjectInstance() override;
  void UpdateCollision();  // it has moved
  void ShowOverViewVersion();
  void ShowZoomViewVersion();
  void ToolInteractionAt(const Vector3& worldPos);
  void OnBioSphereAdded(Wildmere::BioSphere& cell);
  void OnBioSphereRemoved(Wildmere::BioSphere& cell);
  void RemoveMe();
  void MakePolar();
  void MakeVariant();
  void Destroy() override;

  Wildmere::BioSphere* BioSphere;  // its home; null: it has none
  const engine::Ref<AnimalGameObject> animalGameObject;
  const engine::Ref<engine::SceneObject> trans;
  AnimalPopulationInstance* PopulationInstance;

 private:
  void EmigrateHome();
  Vector2 lastPos_;
};

}  // namespace Wildmere
