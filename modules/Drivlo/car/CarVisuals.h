#pragma once
// What goes on at the car's wheels and body, as values for whoever shows it or lets it be heard. Bumps,
// impacts and drags are those since the last frame.
#include <array>

#include "engine/core/Fields.h"
#include "engine/physics3d/Contact3D.h"
#include "engine/scene/Component.h"

namespace engine {
class ParticleSystem;
}

namespace Drivlo {

class CarController;
class Roads;

struct WheelVisualData {
  engine::Ref<engine::SceneObject> pivot;
  float angularVelocity = 0;   // radians a second
  float skidValue = 0;         // how much the tyre slides; below 0: how fast it rolls over soft ground
  float suspensionStress = 0;  // the force on its spring
  float fallSpeed = 0;         // while it is in the air
};

class CarVisuals final : public engine::Component, public engine::IContact3DHandler {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnStep() override;
  void OnLateFrame() override;
  void OnContactBegin(const engine::Contact3D& contact) override;
  void OnContactStay(const engine::Contact3D& contact) override;

  std::array<WheelVisualData, 4> wheels;  // the front ones first
  engine::Vector3 localImpactPosition, localImpactVelocity;
  engine::Vector3 localDragPosition, localDragVelocity;
  bool localDragSoftSurface = false;

 private:
  void Update(WheelVisualData& wheel);
  bool IsWheel(const engine::Contact3D& contact) const;
  engine::Ref<CarController> car_;
  engine::Ref<Roads> roads_;
  engine::Ref<engine::ParticleSystem> m_Dust;  // raised by sliding tyres
};

}  // namespace Drivlo
