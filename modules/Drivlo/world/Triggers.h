#pragma once
// Things answer when the car, or anybody, comes near. A trigger stands beside the behaviours that it drives:
// the first collider that comes in sets all of them off, the last one that leaves ends them.
#include <vector>

#include "engine/core/Fields.h"
#include "engine/physics3d/Contact3D.h"
#include "engine/scene/Component.h"

namespace Drivlo {

class QVObjectBehaviour : public engine::Component {};

class QVTriggeredObjectBehaviour : public QVObjectBehaviour {
 public:
  virtual void doActivate(bool /*editMode*/) {}
  virtual void doDeactivate(bool /*editMode*/) {}
};
class QVCarTriggeredBehaviour : public QVTriggeredObjectBehaviour {};

class QVTrigger : public engine::Component {
 public:
  void OnStart() override;

 protected:
  void ActivateAll();
  void DeactivateAll();

 private:
  std::vector<engine::Ref<QVTriggeredObjectBehaviour>> behaviours_;
};

class QVAnyObjectTrigger : public QVTrigger {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_CarExcusive", carExcusive); }

 protected:
  void Enter(const engine::Collider3D& other);
  void Leave(const engine::Collider3D& other);

 private:
  bool Counts(const engine::Collider3D& other) const;
  bool carExcusive = true;  // only the car counts
  int numColliders_ = 0;
};

// Who comes into its volume.
class QVTriggerTrigger final : public QVAnyObjectTrigger, public engine::ITrigger3DHandler {
 public:
  void OnTriggerEnter(engine::Collider3D& other) override { Enter(other); }
  void OnTriggerExit(engine::Collider3D& other) override { Leave(other); }
};

// Who touches it.
class QVContactTrigger final : public QVAnyObjectTrigger, public engine::IContact3DHandler {
 public:
  void OnContactBegin(const engine::Contact3D& contact) override;
  void OnContactEnd(const engine::Contact3D& contact) override;
};

}  // namespace Drivlo
