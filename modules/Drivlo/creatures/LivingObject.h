#pragma once
// A creature that reacts to the car. It thinks a few times a second and walks by itself, unless the editor
// has switched it off.
#include "engine/core/Fields.h"
#include "engine/physics3d/Rigidbody3D.h"
#include "engine/scene/Component.h"

namespace Drivlo {

class QVLivingObject : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_Model", m_Model); }
  void OnStart() override;
  void OnStep() override;
  void OnFrame() override;

  virtual void doActivate(bool editMode);
  virtual void doDeactivate(bool editMode);
  virtual bool IsActive() const = 0;  // does anything but rest

 protected:
  virtual void Think() = 0;
  virtual bool Walks() const { return true; }
  void GoTo(const engine::Vector3& place, float speed) {
    agentDestination = place;
    agentSpeed = speed;
  }
  void Stand() { agentSpeed = 0; }
  float FlatDistance(const engine::Vector3& place) const;
  // The car, while it is in the world.
  static engine::Ref<engine::SceneObject> Car();
  // Throws a body away from here, and a little up.
  void Knock(engine::Rigidbody3D& body, float speed, float up) const;

  bool bActive = true;
  engine::Vector3 agentDestination;
  float agentSpeed = 0;
  engine::Ref<engine::SceneObject> m_Model;  // hops as it walks

 private:
  void DoThink();
  float hop_ = 0;
};

}  // namespace Drivlo
