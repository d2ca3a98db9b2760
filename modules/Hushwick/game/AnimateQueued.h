#pragma once
// Which flip-book somebody shows: one of several at random, one by the way that he goes, one by how fast he
// flies.
#include <string>
#include <vector>

#include "modules/Hushwick/animation/LightAnimationComponent.h"

namespace Hushwick {

using Animations = std::vector<engine::Ref<MeshAnimationAsset>>;

class AnimateQueued : public LightAnimationComponent {
 public:
  AnimateQueued(Animations animations, engine::SceneObject* transform, bool loop = false,
                float speedMultiplier = 1)
      : LightAnimationComponent(transform), animations_(std::move(animations)), loop_(loop) {
    SetSpeedMultiplier(speedMultiplier);
  }
  // With pictures for the light and the face, at the same places of the lists.
  AnimateQueued(Animations animations, Animations light, Animations face, engine::SceneObject* transform,
                bool loop);

  void Animate(int frame) override;
  void AnimateReversed(int frame);  // -1: from the last one
  bool IsPlaying() const;
  bool HasAnimations() const { return !animations_.empty(); }
  int AnimationsCount() const { return static_cast<int>(animations_.size()); }
  float LongestAnimationLength() const;
  bool IsLooping() const { return loop_; }
  int CurrentFrame() const;
  void Hide() { SetVisible(false); }
  void Show() { SetVisible(true); }
  void GetAnims(Animations& animations, Animations& light, Animations& face) const;

 private:
  void SetVisible(bool visible);
  size_t Pick(bool anywhere) const;
  void PlayOverlays(size_t picked, int frame);
  Animations animations_, light_, face_;
  bool loop_;
};

// Up, down, right and left, endlessly.
class AnimateDependingOnDirection : public LightAnimationComponent {
 public:
  AnimateDependingOnDirection(engine::SceneObject* transform, Animations directions, Animations light = {},
                              Animations face = {});
  bool AnimateUp(float speedMultiplier) { return AnimateForIndex(0, speedMultiplier); }
  bool AnimateDown(float speedMultiplier) { return AnimateForIndex(1, speedMultiplier); }
  bool AnimateRight(float speedMultiplier) { return AnimateForIndex(2, speedMultiplier); }
  bool AnimateLeft(float speedMultiplier) { return AnimateForIndex(3, speedMultiplier); }
  bool AnimateForIndex(int index, float speedMultiplier);  // false when there is none for that way
  void Animate(int frame) override;
  void UpdateSpeedMultiplier(float speedMultiplier);
  int AnimationsCount() const;

 private:
  Animations directions_, light_, face_;
  int index_ = -1;
};

// To the side on which somebody is; to the other one when the picture ends there.
class AnimateRelativeToTransform : public LightAnimationComponent {
 public:
  AnimateRelativeToTransform(engine::SceneObject* transform, std::string transformTag, Animations sides,
                             Animations light, Animations face, engine::SceneObject* testPositionLeft,
                             engine::SceneObject* testPositionRight);
  engine::Delegate<void(engine::Ref<engine::SceneObject>, float)>
      StartAnimation;  // (the place at that side, seconds)
  void Animate(int frame) override;

 private:
  std::string tag_;
  Animations sides_, light_, face_;  // left, right
  engine::Ref<engine::SceneObject> other_, places_[2];
};

// Leans by the speed of the flight.
class AnimateMoveSmooth : public LightAnimationComponent {
 public:
  AnimateMoveSmooth(engine::SceneObject* transform, engine::Ref<MeshAnimationAsset> right,
                    engine::Ref<MeshAnimationAsset> left, float minMove, float maxMove);
  engine::Delegate<void(int)> JumpToFrameDelegate;
  engine::Delegate<bool()> IsBusy;  // another pose is shown
  engine::Action OnIdle;
  void AnimateSmooth(engine::Vector3 moveDiff);
  // How long the pose lasts; -1 while it flies, or without one.
  float AnimateIfNotMoving(AnimateQueued& pose);
  void Animate(int) override {}

 private:
  engine::Ref<MeshAnimationAsset> right_, left_;
  float minMove_, maxMove_;
  bool isMoving_ = false;
};

}  // namespace Hushwick
