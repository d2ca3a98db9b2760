#pragma once
// What is loose while the world is built, and firm while the car drives.
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Fields.h"
#include "engine/core/Math.h"
#include "engine/physics3d/Contact3D.h"
#include "engine/scene/Component.h"

namespace engine {
class MeshCollider3D;
class Rigidbody3D;
}  // namespace engine

namespace Drivlo {

// Watches its object after the editor, and holds it fast once it rests on the ground, upright or on its back.
// In a world that nobody builds it never moves.
class QVPhysicsDisabling final : public engine::Component {
 public:
  void OnStart() override { SetUp(); }
  void OnEnable() override { SetUp(); }
  void OnDisable() override;
  void MaybeStartWatchingPosition();

 private:
  void SetUp();
  void OnEditorModeChanged(bool active);
  engine::Routine _WatchPosition();
  void SetFree(bool isFree);
  bool IsAtRest(const engine::Rigidbody3D& body) const;
  engine::Ref<engine::MeshCollider3D> MeshCollider();

  engine::Listening heard_;
  bool setupDone_ = false;
  engine::Ref<engine::MeshCollider3D> meshCollider_;
};

// Several bodies that fall as one, until they meet anything.
class QVTemporaryRigidbodyParent final : public engine::Component, public engine::IContact3DHandler {
 public:
  void OnCreate() override;
  void OnContactBegin(const engine::Contact3D& contact) override;

 private:
  std::vector<engine::Ref<engine::Rigidbody3D>> innerRigidbodies_;
};

class TrashcanShake final : public engine::Component {
 public:
  void OnStart() override;
  void OnFrame() override;

 private:
  engine::Vector3 savePos_, shakePos_, prevShakePos_;
  engine::Quaternion saveRot_, shakeRot_, prevShakeRot_;
  float lerpShake_ = 0;
};

}  // namespace Drivlo
