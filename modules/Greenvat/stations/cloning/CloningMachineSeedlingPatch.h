/*
 * Holds one plant and the state it goes through: growing by water, popping out, and leaving or
 * staying. The manager of the row drives it: SetPlant comes first, then Water during play, and
 * last ExitScene for a patch that has popped or TurnAway for one that hasn't. GetPlant and React
 * go through plant_ unchecked, so neither may be called before SetPlant. What the row needs to
 * know comes back through HasPopped, LastInteractionTime and onPop.
 */
#pragma once
// A patch of earth with a seedling in it. Water lets it grow in steps; at the last one it pops out.
#include "engine/animation/Animation.h"
#include "modules/Greenvat/character/CharacterPlant.h"
#include "toolkit/motion/Curves.h"
#include "toolkit/splines/RudizazevaSpline.h"

namespace Greenvat {

class CloningMachineSeedlingPatch : public UpdateManagedBehaviour, public ITickable {
 public:
  using Vector3 = engine::Vector3;
  static constexpr int kGrowLevels = 5;
  void Fields(engine::FieldVisitor& f) override;
  void Tick() override;
  void SetPlant(engine::Ref<CharacterPlant> plant, int lookAtSign, float startTimeOffset);
  CharacterPlant& GetPlant() const { return *plant_; }
  void Water(float strength);  // each frame
  void ExitScene(float lookToTheSideDelay, float delay, float duration);
  void TurnAway(float delay);  // who stays dislikes that
  bool HasPopped() const { return hasPopped_; }
  // On the clock of the machine; or before 0.
  float LastInteractionTime() const { return lastInteractionTime_; }
  void LookAt(const Vector3& position, float lastInteractedTime, float interactionStartTime);
  // Passes on the patch's own offset, which the manager makes different for neighbours, so that
  // one reaction sent to the whole row needn't look like a single plant copied.
  void React(ReactionEnum reaction) const { plant_->Reactor().React(reaction, startTimeOffset_); }
  engine::Delegate<void()> onPop;

 private:
  void Grow();
  void PopOutSeedling();
  void StepGrowth(float seconds);
  void Wobble(float seconds);
  void Greet(float seconds);
  void Exit(float seconds);
  void MoveLegs(float seconds);
  void ShowLegs();

  engine::Ref<engine::SceneObject> legGrowingTransform;
  engine::Ref<engine::Animation> legAnimation;
  engine::Ref<Toolkit::RudizazevaSpline> exitPath;
  float hiddenY = -1.6f, outY = 0.3f, seedlingSize = 1.5f;
  Toolkit::Vector2AnimationCurve scaleStepByStepAppearCurve, wateredScaleLoopCurve;
  engine::Curve translationStepByStepAppearCurve{"0:0 0.18:1.35 0.34:0.9 0.45:1"},
      scaleOverallAppearCurve{"linear 0:0.35 1:1"},
      translationOverallAppearCurve = engine::Curve::Linear(0, 1);

  engine::Ref<CharacterPlant> plant_;
  int growLevel_ = 0, lookAtSign_ = 1;
  // lastInteractionTime_ starts below any time on the machine's clock, so a patch that nobody has
  // touched loses to a touched one when the manager looks for the latest.
  float growTime_ = -1, growDuration_ = 0, wateredLevel_ = 0, wateredTime_ = 100, lastInteractionTime_ = -42,
        poppedOutTime_ = 0, exitingTime_ = -1, exitingStartLookingToTheSideDelay_ = 0, startTimeOffset_ = 0,
        lookAtWeightRand_ = 1, lookAtPosRand_ = 1, legBlendWeight_ = 0, height_ = 0, now_ = 0;
  float growBaseOffset_ = 0, growTargetOffset_ = 0, growBaseScale_ = 0, growTargetScale_ = 0;
  engine::Vector2 scale_{0.01f, 0.01f};
  bool watered_ = false, hasPopped_ = false;
};

}  // namespace Greenvat
