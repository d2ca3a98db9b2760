#pragma once
// Gates that celebrate, clouds that make way, and shapes that change.
#include <string>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/input/Input.h"
#include "engine/physics3d/Contact3D.h"
#include "engine/render/Mesh.h"
#include "engine/scene/Component.h"

namespace engine {
class Animation;
class AudioClip;
class AudioSource;
}  // namespace engine

namespace Drivlo {

// What the car drives through, unless it has fallen over.
class Gate : public engine::Component, public engine::ITrigger3DHandler {
 public:
  void OnStart() override;
  void OnTriggerEnter(engine::Collider3D& other) final;

 protected:
  explicit Gate(float pause) : pause_(pause), lastEnterTime_(-pause) {}
  virtual void Celebrate() = 0;
  engine::Ref<engine::Animation> anim;

 private:
  float pause_;  // seconds until it counts again
  double lastEnterTime_;
};

class QVDriveThroughGoal final : public Gate {
 public:
  QVDriveThroughGoal() : Gate(4) {}

 private:
  void Celebrate() override;
};

// Beep, beep, go.
class QVDriveNearStartGate final : public Gate {
 public:
  QVDriveNearStartGate() : Gate(6) {}
  void Fields(engine::FieldVisitor& f) override;

 private:
  void Celebrate() override;
  engine::Routine DelayedPlay();
  engine::Ref<engine::AudioClip> delayedClip;
  float delayTime1 = 0, delayTime2 = 0.7f, delayTime3 = 0.7f;
};

// A cloud that makes way while the world is built.
class QVCloudLift final : public engine::Component {
 public:
  void OnStart() override;
  void Lift() { Go("_Lift", basePosition, raisedPosition); }
  void Lower() { Go("_Lower", raisedPosition, basePosition); }

 private:
  void Go(const char* name, const engine::Vector3& from, const engine::Vector3& to);
  engine::Routine Move(engine::Vector3 from, engine::Vector3 to);
  engine::Vector3 basePosition, raisedPosition;
};

// A mesh between several shapes, each with a weight of its own.
class MorphTargets final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnAnimated() override { SetMorph(); }
  void SetMorph();
  std::vector<float> attributeProgress;

 private:
  struct BlendShapeVertex {
    size_t originalIndex;
    engine::Vector3 position, normal;  // from the neutral mesh
  };
  std::vector<std::string> attributes;
  engine::Ref<engine::Mesh> sourceMesh;
  std::vector<engine::Ref<engine::Mesh>> attributeMeshes;
  std::vector<std::vector<BlendShapeVertex>> blendShapes_;
};

class QVExplosion final : public engine::Component {};
class QVParking final : public engine::Component {};

}  // namespace Drivlo
