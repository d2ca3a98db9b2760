#pragma once
// One tree: it is planted small, grows while somebody tends it, and stands until it is cut or drowns. Birds
// sit on it.
#include "modules/Wildmere/plants/TreeBrush.h"

namespace Wildmere {

// Who sits on trees.
class Percher {
 public:
  virtual ~Percher() = default;
  virtual void FlyOffTree() = 0;  // it is gone
  virtual void ForgetTree() {}    // it goes with all the land
};

class TreeObjectInstance final : public NatureObjectInstance {
 public:
  // With the circles of its crown and its stem.
  TreeObjectInstance(const engine::Ref<NatureObject>& masterObject, CollisionRef crown, CollisionRef stem,
                     const Vector3& positions, const Quaternion& rotation);
  ~TreeObjectInstance() override {
    for (Percher* bird : birds_) bird->ForgetTree();
    Leave(StemCollsionRefPtr);
  }

  bool Update() override;
  void UpdateTransform() override;
  void Destroy() override;
  void GrowTo(float growth);
  bool Grow();                          // while somebody tends it; true when that makes it full grown
  bool CutDown(const Vector3& normal);  // false when it falls already
  void SetGround(float y);

  const engine::Ref<NatureObject> MasterObject;
  engine::Ref<TreeBrush> OriginTreeBrush;
  float MaxGrowth = 1, Growth;
  static constexpr float DeathLimit = 0.13f, DegrowStrength = 1, DegrowLimit = 0.65f, DegrowDelay = 0.72f;
  int Density = 0;  // trees around it
  float Fade = 1;   // 0: the camera sees through
  const engine::Ref<engine::Mesh>& GetMesh(bool useLOD) const {
    return useLOD && MasterObject->SharedLODMesh ? MasterObject->SharedLODMesh : MasterObject->SharedMesh;
  }
  // Shadows lie on the slope.
  engine::Matrix4 ShadowPlace() const;

  // A free perch; null when there is none, but the bird is told of the tree's end all the same.
  const BirdPlacement* SubscribeBirdInterest(Percher& bird);
  void UnsubscribeBirdInterest(Percher& bird);
  bool HasAvailableBirdPlacements() const { return birds_.size() < usedPlacements_.size(); }
  // From the tree's own space.
  Vector3 InverseTransformPoint(const Vector3& pos) const {
    return Positions + engine::Scale(Scale, Rotation * pos);
  }
  Quaternion InverseTransformRotation(const Quaternion& rotation) const { return Rotation * rotation; }
  float GetBirdPlacementAltitude(const Vector3& pos) const { return Scale.y * (Rotation * pos).y; }

 private:
  bool Fall();
  bool Degrow();
  void TellSegment();
  CollisionRef StemCollsionRefPtr;
  std::vector<Percher*> birds_, usedPlacements_;  // all who are interested; who has which perch
  Vector3 OrgRot, Offset;
  float targetGrowth_, waterLevel_, growPower_ = 0, degrowTimer_ = 0, prevFade_ = 1;
  bool growFlag_ = false, destroyed_ = false;

  bool cutDown_ = false;
  float cutTimer_ = 0, cutDuration_ = 0;
  Quaternion targetRot_, orgRot_;
  Vector3 orgScale_, orgPos_, toPos_;
};

}  // namespace Wildmere
