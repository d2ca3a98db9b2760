#pragma once
// A part that trails behind what it sits on, and swings on when that stops.
#include "engine/core/Fields.h"
#include "engine/scene/Component.h"

namespace Creakhall {

class JiggleBone : public engine::Component {
 public:
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnLateFrame() override;
  void SetJiggling(bool jiggling, const Vector3& originalScale);  // without, it goes back to how it was
  void ResetJiggleValues();

 private:
  void Jiggle();
  void Rest();
  Vector3 Target() const;
  Vector3 boneAxis{0, 1, 0}, boneLookAxis{0, 0, -1}, boneFixRotation{90, 0, 0},
      axisStiffness{0.2f, 0.2f, 0.2f};
  float targetDistance = 2, bMass = 0.9f, bDamping = 0.75f, sideStretch = 0.15f, frontStretch = 0.2f;
  bool SquashAndStretch = false, jiggles_ = true;
  Vector3 dynamicPos, vel, _originalScale{1, 1, 1};
  engine::Quaternion _originalRotation, _rotation;
};

// Turns for ever, about its own axes.
class Rotate : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("rotation", rotation); }
  void OnFrame() override;

 private:
  engine::Vector3 rotation;  // degrees a second
};

// Closes its eyes now and then, all at once.
class Blinking : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("eyes", eyes), f("interval", interval); }
  void OnFrame() override;

 private:
  std::vector<engine::Ref<engine::SceneObject>> eyes;
  engine::Vector2 interval{1.5f, 5};  // seconds
  float left_ = 2;                    // until the next time
};

}  // namespace Creakhall
