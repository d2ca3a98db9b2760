#pragma once
// Turns an object about its own upright axis, by the same step in each frame.
#include "engine/scene/SceneObject.h"
#include "toolkit/loop/MasterBehaviour.h"

namespace Creakhall {

class Helix : public Toolkit::SubComponent {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("transform", transform), f("rotationSpeed", rotationSpeed);
  }
  void Tick() override { transform->Rotate({0, rotationSpeed, 0}); }

 private:
  engine::Ref<engine::SceneObject> transform;
  float rotationSpeed = 100;  // degrees
};

class VialRecover : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override { f("helix", helix); }
  void Init() override { AddSubComponent(helix); }

 private:
  Helix helix;
};

}  // namespace Creakhall
