#pragma once
// The block of ice around a frozen blob. Each grab and each landing cracks it a little more, until it breaks.
#include "modules/Periodo/blob/AB2DBlob.h"

namespace Periodo {

class BlobIceBlock;

class B2DIceBlob : public RigidBlob {
 public:
  void Fields(engine::FieldVisitor& f) override { f("CollisionMesh", CollisionMesh); }
  void Reset();
  void BuildMeshBlob(const Vector3& at);
  void OnCollsion(const Toolkit::B2DCollisionData& contact);
  void ApplyForce(Vector2) override {}

 private:
  void OnDragged(Vector2 at) override;
  Ref<engine::Mesh> CollisionMesh;
};

class BlobIceBlock : public Toolkit::SingleBehaviour<BlobIceBlock> {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void Reset();
  void Hit(const Vector3& at, float damage);
  void Burst();

 private:
  engine::Routine UnfrezzNextFrame();
  float MaxHp = 10;
  std::vector<Ref<engine::Mesh>> iceMeshes;  // from whole to cracked
  Ref<engine::SceneObject> HitEffect, DieEffect;
  std::vector<Ref<engine::SceneObject>> hitEffects_;
  Ref<engine::SceneObject> dieEffect_;
  size_t nextHitEffect_ = 0;
  float hp_ = 0;
};

}  // namespace Periodo
