#pragma once
// Tells the monster's animator how things are in the room. What follows from it, its controller says.
#include "engine/animation/Animator.h"
#include "modules/Creakhall/laboratory/LabFluids.h"
#include "modules/Creakhall/monsters/Monster.h"

namespace Creakhall {

class LabMonster;

class LabMonsterAnimator : public MonsterSubComponent<LabMonster> {
 public:
  enum class TableReaction { None = -1, Surprised, Happy };
  // The number of a clip, or a range of them.
  template <class T>
  struct LabMonsterAnimationInfo {
    T reactionType{};
    Toolkit::MutableValue value;
    void Fields(engine::FieldVisitor& f) { f("reactionType", reactionType), f("value", value); }
  };
  using Hit = LabMixAnimationModification::LabMonsterAnimationHitEnum;
  using Reaction = LabMixAnimationModification::LabMonsterAnimationReactionEnum;

  void Fields(engine::FieldVisitor& f) override;
  void Setup() override { animator_ = trans->GetBelow<engine::Animator>(); }
  void Tick() override;
  void LateTick() override;

  // A balloon is on its way.
  void SetAnimationModification(const LabMixAnimationModification& animationModification,
                                engine::RandomSource& rand);
  void DoTableReaction(float chanceOfTriggering);
  void Wave();
  void CancelAppearing() { animator_->SetTrigger("CancelAppearingInMiddleScreen"); }
  void SetGrabbedBalloons(int count) { animator_->SetInteger("GrabbedBalloonCount", count); }
  void SetBalloonsInRailCount(int count) { animator_->SetInteger("BalloonInRailCount", count); }
  bool IsIdling() const { return !isDoingReaction_; }
  bool IsDoingTransformationProcess() const { return isDoingReaction_ || isReactingToBallon_; }

 private:
  enum class State { Normal, Happy, Angry } currentState_ = State::Normal;  // its mood; the layer of that
  // Something that is there only while a bone is far enough ahead.
  struct TransformDisabler {
    engine::Ref<engine::SceneObject> referenceTransform, targetTransform;
    float disableZ = 0;
    bool isEnabled = true;
    void Fields(engine::FieldVisitor& f) {
      f("referenceTransform", referenceTransform), f("targetTransform", targetTransform);
      f("disableZ", disableZ);
    }
  };
  // How long it does nothing else in one of its idle states.
  struct Breaker {
    engine::Vector2 pause;
    float time = 5, timer = 3;
    bool IsDue(bool isIdling);
  };
  void CountPokes(bool isAtTable);
  void ReadStates();
  void BreakIdle();
  void SetMood(int reaction);

  engine::Ref<engine::Animator> animator_;
  engine::Ref<engine::SceneObject> rootTransform;
  std::vector<LabMonsterAnimationInfo<Hit>> hitAnimations;
  std::vector<LabMonsterAnimationInfo<Reaction>> reactionAnimations;
  std::vector<LabMonsterAnimationInfo<TableReaction>> tableReactionAnimations;
  std::vector<TransformDisabler> transformDisablers;
  bool isDoingReaction_ = false, isReactingToBallon_ = false, ballHitIsPending_ = false;
  float ballPendingTimer_ = 0;
  Breaker standing_{{10, 20}}, waitingForBalloons_{{3, 5}};
  int pokeCount_ = 0, pokeOffset_ = 0;
  double lastPokeTime_ = -std::numeric_limits<double>::infinity();
};

// Keeps one of the animator's values true for as long as a state lasts.
class SubStateMonitor : public engine::StateBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override { f("boolName", boolName); }
  void OnStateEnter(engine::Animator& animator, const engine::AnimatorStateInfo&, int) override {
    animator.SetBool(boolName, true);
  }
  void OnStateUpdate(engine::Animator& animator, const engine::AnimatorStateInfo&, int) override {
    animator.SetBool(boolName, true);
  }
  void OnStateExit(engine::Animator& animator, const engine::AnimatorStateInfo&, int) override {
    animator.SetBool(boolName, false);
  }

 private:
  std::string boolName;
};

}  // namespace Creakhall
