#pragma once
// Shoots out toys when it is tapped, and takes them back.
#include "engine/animation/Animation.h"
#include "modules/Periodo/toys/ToyDrag.h"
#include "toolkit/touch/STColliderButton.h"

namespace Periodo {

class ToyBox : public Toolkit::SingleBehaviour<ToyBox> {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void RemoveToy(ToyDrag& toy);  // it is back in the box
  Ref<engine::SceneObject> Opening;

 private:
  void ShotRandomToy(Toolkit::STColliderButton*, Toolkit::STTouch*);
  void PlaceMagneticToy();
  Ref<ToyDrag> TakeOut(size_t freeTemplate, const Vector3& at);
  bool IsNearOpening(const Vector3& at) const;
  int MaxToyAmmo = 3, ammo_ = 0;
  float DELETE_RANGE = 4;
  std::vector<Ref<engine::SceneObject>> ToyTemplates, PlacementsForMagneticToys, free_;
  std::vector<int> MagneticToys;  // which of the templates
  std::vector<Ref<ToyDrag>> activeToys_;
};

}  // namespace Periodo
