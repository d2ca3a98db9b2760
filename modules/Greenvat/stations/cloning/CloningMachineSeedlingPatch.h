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
  CharacterPlant& GetPlant() const { return *_plant; }
  void Water(float strength);  // each frame
  void ExitScene(float lookToTheSideDelay, float delay, float duration);
  void TurnAway(float delay);  // who stays dislikes that
  bool HasPopped() const { return _hasPopped; }
  float LastInteractionTime() const {
    return _lastInteractionTime;
  }  // on the clock of the machine; or before 0
  void LookAt(const Vector3& position, float lastInteractedTime, float interactionStartTime);
  void React(ReactionEnum reaction) const { _plant->Reactor().React(reaction, _startTimeOffset); }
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
  engine::Ref<engine::Animation> _legAnimation;
  engine::Ref<Toolkit::RudizazevaSpline> exitPath;
  float hiddenY = -1.6f, outY = 0.3f, seedlingSize = 1.5f;
  Toolkit::Vector2AnimationCurve scaleStepByStepAppearCurve, wateredScaleLoopCurve;
  engine::Curve translationStepByStepAppearCurve{"0:0 0.18:1.35 0.34:0.9 0.45:1"},
      scaleOverallAppearCurve{"linear 0:0.35 1:1"},
      translationOverallAppearCurve = engine::Curve::Linear(0, 1);

  engine::Ref<CharacterPlant> _plant;
  int _growLevel = 0, _lookAtSign = 1;
  float _growTime = -1, _growDuration = 0, _wateredLevel = 0, _wateredTime = 100, _lastInteractionTime = -42,
        _poppedOutTime = 0, _exitingTime = -1, _exitingStartLookingToTheSideDelay = 0, _startTimeOffset = 0,
        _lookAtWeightRand = 1, _lookAtPosRand = 1, _legBlendWeight = 0, height_ = 0, now_ = 0;
  float _growBaseOffset = 0, _growTargetOffset = 0, _growBaseScale = 0, _growTargetScale = 0;
  engine::Vector2 scale_{0.01f, 0.01f};
  bool _watered = false, _hasPopped = false;
};

}  // namespace Greenvat
