/*
 * Holds what a bird's flight and its rest on a perch share: the flying state, the tree whose perch
 * it has and the point it comes in from. The move and idle steps read these and call back here to
 * choose a tree, stop in it or fly on. The tree can be dropped between two frames, so they ask
 * TargetTree() before they use the perch.
 */
#pragma once
// Birds: they fly about, land on a free perch of a tree, peck there, and fly on.
#include "modules/Wildmere/animals/AnimalBehaviour.h"
#include "modules/Wildmere/plants/TreeController.h"

namespace Wildmere {

enum class FlyingState { NONE, PECKING, FLYING_OFF, FLYING, FLYING_IN };

class FlyerBehaviour final : public AnimalBehaviour, public Percher {
 public:
  using Quaternion = engine::Quaternion;
  FlyerBehaviour();
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void OnLateFrame() override;
  void OnDestroy() override { SetTargetTree(nullptr); }
  void SwitchState(AnimationState next) override;
  Vector3 GetPositionInRange(float range, float minDist, bool fromBiosphere) override;

  void FlyToNearestTree();
  void FlyAround();
  void StopInTree(TreeObjectInstance& tree);
  void FlyOffTree() override;
  // Clears only the tree; birdPlacement_ keeps its old value, so a null TargetTree() is the sign
  // that Perch() must not be called.
  void ForgetTree() override { targetTree_ = nullptr; }

  FlyingState flyingState = FlyingState::NONE;
  Vector3 originalTarget;  // behind the perch: from there it comes in
  TreeObjectInstance* TargetTree() const { return targetTree_; }
  Vector3 Perch() const { return targetTree_->InverseTransformPoint(birdPlacement_->position); }
  Quaternion PerchRotation() const;
  void StandAsHighAsPerch();
  std::vector<std::string> PeckAnimations{"Peck"};
  std::string GlideAnimation = "Glide", FlyOffAnimation = "Fly";
  Vector2 PeckInterval{0.6f, 2.5f}, GlideInterval{2, 5};
  float FlyToTreeProbability = 0.6f;

 protected:
  void SetBehaviours() override;

 private:
  void SetTargetTree(TreeObjectInstance* tree);
  Vector2 FlyingHeightInterval{1, 1};
  float flyingHeight_ = 4;
  TreeObjectInstance* targetTree_ = nullptr;  // whose perch it has
  const BirdPlacement* birdPlacement_ = nullptr;
  Vector3 treePosition_;
};

}  // namespace Wildmere
