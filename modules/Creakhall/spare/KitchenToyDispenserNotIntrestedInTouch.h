#pragma once
// For what belongs to the toy box: neither fingers nor trunks can move it.
#include "engine/scene/Component.h"
#include "modules/Creakhall/kitchen/vacuum/ISuctionable.h"
#include "toolkit/dragging/ObjectDragger.h"

namespace Creakhall {

class KitchenToyDispenserNotIntrestedInTouch : public engine::Component,
                                               public Toolkit::IInterestedInTouch,
                                               public IKitchenVacuumable {
 public:
  bool IsInterestedInTouch(const Toolkit::STTouch& /*touch*/) override { return false; }
  bool Vacuumable() const override { return false; }
};

}  // namespace Creakhall
