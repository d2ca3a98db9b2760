/*
 * Describes the steps of a cutscene and the controller that goes through them once, from front to
 * back. The list must hold at least one step, as Tick starts with the first. Until the last step
 * ends, the controller owns the one that follows it.
 */
#pragma once
// Walks a plant along splines, one step after the other, and hands it over to another controller at the end.
#include <vector>

#include "engine/animation/Curve.h"
#include "engine/core/Event.h"
#include "modules/Greenvat/character/Locomotion.h"
#include "modules/Greenvat/character/Reaction.h"
#include "toolkit/splines/RudizazevaSpline.h"

namespace Greenvat {

struct CutsceneSubSet {
  float delay = 0, walkingTime = 0;
  engine::Ref<Toolkit::RudizazevaSpline> spline;  // none: it only waits and reacts
  // Without timeToSplineCurve the walk eases in and out; splineToScaleCurve sets the plant's
  // growth by its share of the way, and when empty leaves it alone.
  engine::Curve timeToSplineCurve, splineToScaleCurve;
  bool reachEndBeforeNext = false;
  engine::Ref<engine::SceneObject> lookAt;
  float lookAtWeight = 0;
  engine::Vector3 lookAtOffset;
  ReactionEnum reaction = ReactionEnum::None;
  float reactionTime = 0;
};

class CutSceneLocomotion final : public CharacterLocomotionController {
 public:
  CutSceneLocomotion(std::unique_ptr<CharacterLocomotionController> nextLocomotion,
                     std::vector<CutsceneSubSet> actions)
      : nextLocomotion_(std::move(nextLocomotion)), actions_(std::move(actions)) {}
  void Tick() override;
  bool IsControllingPlant() const override { return true; }
  bool IgnoreCollisions() const override { return !shouldCollide; }
  bool IsCutScene() const override { return true; }
  void UpdateShouldStartFlying(FlyingState& flyingState) override;
  // While canFly is false, UpdateShouldStartFlying leaves the flying state untouched.
  bool canFly = false, shouldCollide = true;
  engine::Action OnComplete;

 private:
  bool Walk(const CutsceneSubSet& step);
  void NextAction();
  std::unique_ptr<CharacterLocomotionController> nextLocomotion_;
  std::vector<CutsceneSubSet> actions_;
  size_t curActionIndex_ = 0;
  float curTimer_ = 0;
};

}  // namespace Greenvat
