#pragma once
// What floats in the tank, and the waves that it makes. Water lifts each body at four points, and turns those
// that should stand upright.
#include <memory>
#include <vector>

#include "engine/physics3d/Colliders3D.h"
#include "engine/physics3d/Rigidbody3D.h"
#include "modules/Greenvat/game/UpdateManager.h"

namespace Greenvat {

class WaterTank;

class WaterAffectedObject {
 public:
  using Vector3 = engine::Vector3;
  explicit WaterAffectedObject(engine::Ref<engine::Rigidbody3D> body);
  // False when nothing of it is in the water.
  void Lift(float surface, float floatHeight, float bounceDamp);
  void TurnUpright(float seconds);
  float Bottom() const { return collider->GetBounds().Min().y; }

  engine::Ref<engine::Rigidbody3D> rigidbody;
  engine::Ref<engine::BoxCollider3D> collider;
  float floatingPointPercentage = 0.5f;  // how high in the box those points lie
  bool clampRotation = false, bellowWater = false, hasAppliedWaterForce = false;

 private:
  bool isCorrectingUpsideDownness_ = false;
  float correctingUpsideDownnessTime = 0;
  engine::Quaternion correctingRotationStart_;
};

class WaterSimulator : public UpdateManagedBehaviour, public ISetuppable, public ITickable {
 public:
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  int GetPriortyLevel() const override { return 1; }
  void Tick() override;
  void Resolve(const WaterTank& tank);  // each physics step
  // A stream of water pushes what is below it.
  void ApplyForceToObjectsInWater(const engine::Ray& ray, float force);
  void AddWaveIntensity(float intensity);
  void MoveWaveRotationPivotTo(const Vector3& position);
  WaterAffectedObject& GetObject() const { return *objects_.front(); }  // swims for the plant
  float WaveIntensity() const { return waveIntensity_; }
  float RotationPivot() const { return pivot_.position; }

 private:
  struct WaterRotationPivot {
    float position = 0, toTarget = 5, damp = 1, velocity = 0;
    void Tick(float seconds);
  };
  void Excite(WaterAffectedObject& object, bool isIn, const WaterTank& tank);
  std::vector<engine::Ref<engine::Rigidbody3D>> objects;
  std::vector<std::unique_ptr<WaterAffectedObject>> objects_;
  WaterRotationPivot pivot_;
  float bounceDamp = 0.6f, floatHeight = 1;
  float waveIntensity_ = 0, waveIntensityTarget_ = 0;
};

}  // namespace Greenvat
