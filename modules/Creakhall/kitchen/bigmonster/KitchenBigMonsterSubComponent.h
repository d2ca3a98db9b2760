#pragma once
// What each part of the big monster learns.
#include "engine/scene/SceneObject.h"
#include "toolkit/loop/SubComponent.h"
#include "toolkit/touch/STTouch.h"

namespace Creakhall {

class KitchenBigMonster;
class KitchenNodeMonster;

class KitchenBigMonsterSubComponent : public Toolkit::SubComponent {
 public:
  using STTouch = Toolkit::STTouch;
  virtual void OnNodeAdd(KitchenNodeMonster& /*node*/) {}
  virtual void OnNodeRemove(KitchenNodeMonster& /*node*/) {}
  virtual void OnTouchStart(STTouch& /*touch*/) {}
  virtual void OnTouchUpdate(STTouch& /*touch*/) {}
  virtual void OnTouchEnd(STTouch& /*touch*/) {}

  KitchenBigMonster* monster = nullptr;  // set before Init
};

}  // namespace Creakhall
