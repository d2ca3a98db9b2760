/*
 * Keeps the state of one piece: its objects, its clips and the parts that the silhouette scales.
 * Its owner sets the clips, then calls Tick each frame with the point to stand on, working
 * upwards, since GetTopPosition depends on the pose that Tick has just set. Clips come from
 * outside through the play functions, at most one runs at a time, and a poke and a reaction can
 * wait beside it.
 */
#pragma once
// A piece of a plant in a pot. It stands on the one below, bears leaves, growths and faces, grows, trembles
// when it is poked, and turns towards who passes by.
#include <memory>
#include <string_view>
#include <vector>

#include "engine/core/Random.h"
#include "engine/scene/SceneObject.h"
#include "modules/Greenvat/accessories/AttachmentPoint.h"
#include "modules/Greenvat/pots/PottedPlantBlueprint.h"

namespace Greenvat {

// A leaf or a side branch, whose size goes with its height.
struct SidewaysTransform {
  engine::Ref<engine::SceneObject> transform;
  bool leftSide = true;
  // The scale as built, the one before the last Apply, and the one that Apply wants.
  engine::Vector3 originalScale{1, 1, 1}, onAnimationStartScale, targetScale{1, 1, 1};
  bool hasScaleChange = false;
  void Animate(float lerp);
};

class PottedPlantSegment {
 public:
  using Vector3 = engine::Vector3;
  PottedPlantSegment(const PottedPlantBlueprint& species, PottedPlantSegmentEnum kind,
                     const engine::SceneObject& look, float size, const Vector3& startRotation,
                     engine::SceneObject& owner);
  ~PottedPlantSegment();
  // The destructor destroys the scene object, so two pieces must not share one.
  PottedPlantSegment(const PottedPlantSegment&) = delete;

  void Tick(const Vector3& parentPivot, float seconds);
  Vector3 GetTopPosition() const;
  Vector3 GetBasePosition() const { return object_->Position(); }
  Vector3 GetCenterPosition() const { return (GetTopPosition() + GetBasePosition()) / 2; }
  float GetMovementRef() const { return movementRef_; }  // how much it has moved lately
  engine::SceneObject& Object() const { return *object_; }
  engine::SceneObject& Look() const { return *look_; }

  // --- What it bears
  const std::vector<std::unique_ptr<AttachmentPoint>>& AttachmentPoints() const { return attachmentPoints_; }
  void AddAttachmentPoints(const Accessory& accessory);  // those on what it bears
  AttachmentPoint* GetRandomAvailableAttachmentPointForAccessory(const AccessoryBlueprint& accessory,
                                                                 engine::RandomSource& random);
  void AnimateHappyReaction() const;

  // --- Clips
  void SetAnimations(const PottedPlantSegmentAnimationOverride& animations) { animations_ = animations; }
  // Runs on in a loop until another clip takes its place.
  void PrepareGrow() { Play(&Clips::prepareGrowStartAnimation, 1); }
  // Breaks that loop with the reaction clip at 1.5 times its speed: 0.6 seconds of it take 0.4.
  void PrepareGrowEnd() { Play(&Clips::growReactionAnimation, 1.5f); }
  void Grow() { Play(&Clips::growAnimation, 1); }
  // Turns false by itself, as Pose clears the clip at its end.
  bool IsGrowing() const { return clip_ == &Clips::growAnimation; }
  void PlayGrowReaction(float wait, float speed);
  void AnimatePoke(float speed, float delay);
  void LookAtPos(const Vector3& position, float weight, float seconds);

  // --- Its shape
  std::vector<SidewaysTransform>& SidewaysTransforms() { return sidewaysTransforms_; }
  void AnimateSillhouete(float lerp);
  void MultiplyScale(float scale);
  // Used when the curve scales whole pieces. Its side stays left, so the left silhouette applies.
  SidewaysTransform originalTransformInfo;  // its own

 private:
  using Clips = PottedPlantSegmentAnimationOverride;
  struct Pending {
    // Null when nothing waits.
    SegmentClip Clips::*clip = nullptr;
    float wait = -1, speed = 1;
  };
  void FindParts(engine::SceneObject& below);
  void HideLegs();
  void Play(SegmentClip Clips::*clip, float speed);
  void PlayPending(Pending& pending, float seconds);
  void Pose(float seconds);

  // Held by reference and read in LookAtPos, so the species must outlive the piece.
  const PottedPlantBlueprint& species_;
  engine::Ref<engine::SceneObject> object_, look_, growingPivot_;
  Clips animations_;
  // Names a member of animations_ and not a clip itself, so new animations take effect even in the
  // middle of a clip. Null is the pose at rest.
  SegmentClip Clips::*clip_ = nullptr;
  Pending poke_, reaction_;
  std::vector<std::unique_ptr<AttachmentPoint>> attachmentPoints_;
  std::vector<SidewaysTransform> sidewaysTransforms_;
  Vector3 idleLocalPosition_;
  float size_, time_ = 0, speed_ = 1, movementRef_ = 0, uniqueRandToTarget_, uniqueRandRotSpeed_;
};

}  // namespace Greenvat
