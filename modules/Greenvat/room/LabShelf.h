#pragma once
// A board that plants can stand on. It gives way under them and when its station is pressed, and trembles
// under heavy steps.
#include "engine/animation/Curve.h"
#include "modules/Greenvat/game/UpdateManager.h"

namespace Greenvat {

class CharacterPlant;

class LabShelf : public UpdateManagedBehaviour, public ITickable {
 public:
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void Tick() override;

  engine::Bounds Surface() const { return {Middle(), extents}; }
  float TopAt(float x) const;  // in the world, as it lies now
  bool Covers(const Vector3& place) const;
  void OnPlantFootstep(const CharacterPlant& plant);
  void Shake(float strength);
  void OnPress() { isPressed_ = true; }
  void OnRelease() { isPressed_ = false; }

  bool pushes = false;    // who walks below it is moved aside
  bool isBottom = false;  // the lowest one of its wall
  bool isFull = false;    // who gets onto it hops down again

 private:
  Vector3 Middle() const { return Owner().Position() + center; }
  void UpdateWeight(bool hasWeight);
  engine::Ref<engine::SceneObject> rotationPivot;  // none: it is fixed
  Vector3 center, extents{1, 0, 1};                // of its surface, from its object
  float landRotation = 5, shakeRotation = 1, pressRotation = 2;
  engine::Curve onShelfShake{"0:0 0.06:1 0.16:-0.8 0.27:0.5 0.4:-0.25 0.55:0"},
      onShelfWeightEnter{"0:0 0.16:1.5 0.34:0.8 0.5:1.1 0.66:1"},
      onShelfWeightExit{"0:0 0.14:1.4 0.3:0.8 0.46:1.08 0.6:1"};

  float shakeAnimationTime_ = 100, shakeStrength_ = 0, sinceShake_ = 100;
  float weightAnimationTime_ = 100, weightRotationLerp_ = 0, weightStartLerp_ = 0, weightRotation_ = 0;
  bool hasWeight_ = false, isPressed_ = false;
  float tilt_ = 0;  // degrees
  Vector3 originalLocalRotation_;
};

}  // namespace Greenvat
