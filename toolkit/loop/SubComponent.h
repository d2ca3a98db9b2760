#pragma once
// A part of a master: an object of its own with the same hooks, usually a member of the master.
#include "engine/core/Object.h"

namespace engine {
class SceneObject;
}

namespace Toolkit {

class MasterBehaviour;

class SubComponent : public engine::Object {
 public:
  virtual void Init() {}
  virtual void Setup() {}
  virtual void LateSetup() {}
  virtual void Tick() {}
  virtual void LateTick() {}
  virtual void FixedTick() {}
  virtual void Unsetup() {}

  MasterBehaviour* master = nullptr;     // set before Init
  engine::SceneObject* trans = nullptr;  // the master's
};

}  // namespace Toolkit
