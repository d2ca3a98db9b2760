#pragma once
// The tea machine: a ball of two shells. Its top is pulled up, the sleepers in it are turned to face the same
// way, and then the top is pumped until tea comes.
#include "modules/Creakhall/topfloor/teamachine/Glasses.h"
#include "modules/Creakhall/topfloor/teamachine/MachineBody.h"
#include "modules/Creakhall/topfloor/teamachine/Sections.h"
#include "toolkit/motion/Spring.h"

namespace Creakhall {

// The first step, and then the spring on which the top sits all the time. Heights are above where it is
// closed.
class TopFloorTeaMachineOpen : public TopFloorTeaMachineSequenciableSubComponent {
 public:
  static constexpr float kSection = 0.95f, kMost = 3 * kSection;  // the top is fully open there
  static constexpr float kRim = 0.3f;                             // how far below that the lower shell sits
  static constexpr float kStuckTime = 0.1f;
  // How a step wants it.
  struct Settings {
    engine::Curve openCurve{"linear 0.28:0.03 1.3:1.05"};  // over how high the finger is
    float openToTarget = 100, openDamping = 10, openNonInteractedTarget = 0, openDampingDistance = 0,
          maxNormalizedCompression = 1;  // how far it may go down
  };
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void OnTouchStart(STTouch& touch) override;
  void OnTouchEnd(STTouch& touch) override;
  void OnResetMagicObject() override;
  void Set(Settings settings) { settings_ = std::move(settings); }
  void SetNonInteractedTarget(float height) { settings_.openNonInteractedTarget = height; }
  void SetEnablePoping(bool enabled);  // or all sleepers are out
  void CloseTeaMachineCompletely();
  void AddTouchOffset(float height, float seconds) {
    touchOffset_ = height;
    touchOffsetTimer_ = seconds;
  }
  void ReleaseTouches();
  bool IsPulling() const { return !touches_.empty(); }
  bool IsPopingEnabled() const { return isSectionPopingEnabled_; }
  float Height() const { return distance_.value; }
  float GetOpenAmmount() const { return distance_.value / kMost; }
  float GetStretchAmmount() const { return aboveTop_ ? (GetOpenAmmount() - 1) / (kExtra - 1) : 0; }
  engine::SceneObject& Top() const { return *topSemisphereTransform; }
  engine::SceneObject& Bottom() const { return *bottomSemisphereTransform; }
  float normalizedCompression = 0;  // 0: fully open, 1: as far down as it may go

 private:
  static constexpr float kExtra = 1.0375f;  // it gives way a little
  void OnActivated() override { SetEnablePoping(true); }
  bool IsInterestedInTouch(const STTouch& touch) const;
  float GetTouchHeight(const STTouch& touch) const;
  float Ceiling() const;
  float Target() const;
  float Threshold(int section) const;
  void PopSections(float ceiling, float seconds);
  void PlaceShells(float seconds);
  engine::Ref<engine::SceneObject> topSemisphereTransform, bottomSemisphereTransform;
  Settings settings_;
  Toolkit::Spring distance_;
  std::vector<engine::Ref<STTouch>> touches_;
  float stuckTime_ = 0, touchOffset_ = 0, touchOffsetTimer_ = 0, bottomPlace_ = 0;
  int currentSection_ = 0;  // that pops next
  bool isSectionPopingEnabled_ = true, isCompletelyClosed_ = false, stuck_ = false, aboveTop_ = false;
};

// Down, up, down, up: while the top is held.
class TopFloorTeaMachinePumping : public TopFloorTeaMachineSequenciableSubComponent {
 public:
  void Tick() override;
  float pumpingWeight = 0;

 private:
  static constexpr int kStrokes = 10;
  // Over their order, from the top: above 1 a head gives way early. Then how they tremble at the very bottom,
  // and how they swell while the machine pours.
  engine::Curve perSectionOffsetCompactnessSectionHeadScaleCurve{"linear 0:1.6 0.5:1.05 1:0.6"},
      compactnessSectionHeadScaleAtMaxCompactnessCurve{"0:0 0.03:0.04 0.06:0 0.09:-0.04 0.12:0 loop"},
      headExtraScaleDueToCompressionCurve{"0:0 1:0.14"};
  void OnActivated() override;
  void ActiveTick() override;
  void OnCompleted() override;
  void CountStroke(bool down);
  float Pressure() const { return static_cast<float>(strokes_) / kStrokes; }
  int strokes_ = 0;
  bool waitsForPress_ = false;
  float prevCompression_ = 0;
  AudioManager::Source teaTopSpillingOutLoopSource_;
};

// It throws glasses, puts its head out, and walks around pouring until all are full.
class TopFloorTeaMachinePouringTea : public TopFloorTeaMachineSequenciableSubComponent {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnResetMagicObject() override { ResetStateBools(); }

 private:
  void ResetStateBools() {
    activeTime_ = walkAnimationTime_ = walkTargetTime_ = 0;
    done_ = 0;
  }
  void OnActivated() override;
  void ActiveTick() override;
  void OnCompleted() override;
  void CheckStates(float time, bool triggerAudio = true);  // what is due
  void ThrowGlasses() const;
  void CompactShape() const;
  void ToggleHead() const;
  void Walk();
  void PourTea(bool triggerAudio) const;
  void MoveTarget(float seconds);
  void FollowCompression();
  // Seconds after it began. Each comes once, in this order.
  float throwGlassesTime = 0.5f, compactMachineTime = 1.6f, toggleHeadTime = 2.2f, lookAtGlasstime = 3,
        startWalkingTime = 3.4f, startPouringTime = 4;
  engine::Curve walkStartCurve{"0:0 1:0.6"}, openIdleCurve{"0:0 1:0.1 2:0 loop"};
  float openDefaultLevel = 0.5f, angleStart = 90, activeTime_ = 0, walkAnimationTime_ = 0,
        walkTargetTime_ = 0;
  int done_ = 0;
  Vector3 walkTarget_;
  std::vector<float> originalRelativePositions_;
  AudioManager::Source pouringTeaLoop_;
};

class TopFloorTeaMachineTeaGlassesOnPlates : public TopFloorTeaMachineSequenciableSubComponent {
 public:
  void Tick() override;
  void OnResetMagicObject() override;

 private:
  void OnActivated() override;
  void ActiveTick() override;
  void OnCompleted() override;
  void CloseTeaMachine();
  bool hasClosedMachine_ = false, arePlatesReady_ = false;
};

class TopFloorTeaMachine : public TopFloorMagicObject {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Init() override;
  void OnShowMagicObject() override;
  void OnHideMagicObject() override;
  void OnFinishAllSequences() override;
  bool CanReceiveTouches() const override { return !pouringTeaSequence.IsCompleted(); }
  bool CanOpenTeaMachine() const { return !pouringTeaSequence.IsCompleted(); }

  TopFloorTeaMachineInsideSections insides;
  TopFloorTeaMachineOpen open;
  TopFloorTeaMachineUnlockByDrag unlockByDragSequence;
  TopFloorTeaMachinePumping pumpingSequence;
  TopFloorTeaMachinePouringTea pouringTeaSequence;
  TopFloorTeaMachineTeaGlassesOnPlates puttingGlassesOnPlatesSequence;
  TopFloorEndingSequenciableSubComponent endingSequence;
  TopFloorTeaMachineBouncryBall bouncyBall;
  TopFloorTeaMachineLegs legs;
  TopFloorTeaMachineLocomotion locomotion;
  TopFloorTeaMachineHead head;
};

}  // namespace Creakhall
