#pragma once
// Soft parts: what trails behind and swings on, what grows long when it is fast.
#include "engine/animation/Curve.h"
#include "engine/core/Fields.h"
#include "engine/core/Time.h"
#include "engine/scene/Component.h"

namespace Toolkit {

// A bone that trails behind what it sits on, and swings on when that stops.
class JiggleBone : public engine::Component {
 public:
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnStart() override { Restart(); }
  void OnLateFrame() override;

  void ManualUpdate() { Jiggle(engine::Time::DeltaTime()); }  // for owners that say `updateManually`
  void Restart();                                             // at rest where it is now: after a leap
  void Stop(bool restoresScale);                              // back to how it was made
  // Without jiggling it goes back to how it was, and to this scale.
  void SetJiggling(bool jiggling, const Vector3& originalScale);
  // Points that way in the world, as it lies now.
  void ConfigureToJiggleAlongDirection(const Vector3& direction);

  bool updateManually = false;
  // Each way in the space of its parent: where it points, and what is up.
  Vector3 boneAxis{0, 1, 0}, boneUpAxis{0, 0, -1};
  Vector3 boneFixRotation{90, 0, 0};        // degrees: from looking there to its own pose
  Vector3 axisStiffness{0.2f, 0.2f, 0.2f};  // 1 on all axes: it doesn't jiggle
  float targetDistance = 2;                 // of the point that it looks at
  float clampAngle = 45;                    // never bends further
  float bMass = 0.9f, bDamping = 0.75f;
  bool SquashAndStretch = false;
  float sideStretch = 0.15f, frontStretch = 0.2f;
  engine::Ref<engine::SceneObject> transformToJiggleLocalTo;  // moving with this one doesn't count

 private:
  void Jiggle(float seconds);
  void Step(const Vector3& target, const engine::Quaternion& rest);
  void Rest();
  void Stretch(const Vector3& lag);
  engine::Quaternion ParentRotation() const;
  Vector3 Target() const;
  Vector3 dynamicPos_, vel_, originalScale_{1, 1, 1};
  engine::Quaternion originalLocalRotation_, rot_;
  float owed_ = 0;  // seconds that make no whole step yet
  bool jiggles_ = true;
};

// Longer when it moves along its up axis, thicker when it moves against it.
class SquashAndStretch : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnDisable() override { Owner().SetLocalScale(1); }
  void OnLateFrame() override;
  void SetWarmup() { warmup_ = 0; }  // after a leap: it begins softly

 private:
  float squashMaxSpeed = 6, stiffness = 20;
  engine::Curve lengthWobble = engine::Curve::Linear(-0.3f, 0.3f),
                thicknessWobble = engine::Curve::Linear(0.2f, -0.2f);  // over 0..1; 0.5 is at rest
  engine::Vector3 previousPosition_;
  float warmup_ = 1;
};

// Turns for ever, about its own axes.
class Rotate : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("rotation", rotation); }
  void OnFrame() override { Owner().Rotate(rotation * engine::Time::DeltaTime()); }

 private:
  engine::Vector3 rotation;  // degrees a second
};

}  // namespace Toolkit
