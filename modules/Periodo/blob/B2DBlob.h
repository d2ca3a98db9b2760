#pragma once
// A soft body: a ring of small circles that hang on a core by springs, and on each other. Where a sticky one
// touches something, it holds on until it is pulled off.
#include "modules/Periodo/blob/AB2DBlob.h"

namespace Periodo {

struct B2BlobBone {
  BodyHandle Body;
  Toolkit::FixtureHandle Fixture;
  JointHandle CenterJoint;
  Vector2 LastPos, SpawnPos;
  Vector2 SpawnDir;  // towards the core
  float Radius = 0;
  float Angle = 0;  // degrees by which it has turned about the core

  // --- What it sticks to
  JointHandle StickyJoint;
  Vector2 StickyNormal;
  Toolkit::ManifoldType StickyType = Toolkit::ManifoldType::e_circles;
  float StickyTime = 0;  // under load
  BodyHandle StickyOtherBody;
  void UpdateSticky(float strength, float lifeTime);
  void RemoveStickyJoint();
};

class B2DBlob : public AB2DBlob {
 public:
  void BuildBlob(const BlobDescription& element, const std::vector<Vector2>& shapePath, const Vector3& at);
  void OnStep() override;
  Vector3 DestroyBlob() override;
  bool IsWhole() const override;
  void Hop(Vector2 velocity) override;

  void OnStickyHit(const Toolkit::B2DCollisionData& contact);
  void ReleaseAllStickyJoints() { StartRoutine(ReleaseInNextStep()); }
  void RemoveStickConnectedTo(BodyHandle body);

  const std::vector<B2BlobBone>& BlobBones() const { return blobBones_; }
  float StickyLifeTime = 0, StickyStrength = 0;

 private:
  BodyHandle Core() const override { return core_.Body; }
  Toolkit::MouseJointDef MouseJoint() const override;
  void CreateCircleBody(B2BlobBone& bone, Vector2 at, float radius, float density, bool isCore);
  JointHandle CreateJoint(BodyHandle core, BodyHandle bone, Vector2 anchor) const;
  void CreatePairJoint(const B2BlobBone& bone, const B2BlobBone& other) const;
  void FollowBone(B2BlobBone& bone, Vector2 core);
  engine::Routine CreateStickyJoint(size_t bone, BodyHandle other, Vector2 at, Vector2 normal,
                                    Toolkit::ManifoldType type);
  engine::Routine ReleaseInNextStep();
  std::vector<B2BlobBone> blobBones_;
  B2BlobBone core_;
  float reach_ = 1;  // from the core to the farthest bone
};

}  // namespace Periodo
