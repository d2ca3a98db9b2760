#pragma once
// The tea machine: a ball of two shells. Three sleepers sit in it, one above the other. Who turns them to
// face the same way wakes them; then the top is pumped until tea comes.
#include "modules/Creakhall/topfloor/MagicObject.h"
#include "modules/Creakhall/topfloor/teamachine/Glasses.h"
#include "modules/Creakhall/topfloor/teamachine/MachineBody.h"
#include "toolkit/motion/Spring.h"

namespace Creakhall {

using TopFloorTeaMachineSequenciableSubComponent =
    TopFloorMagicObjectSequenciableSubComponent<TopFloorTeaMachine>;

// The first step, and then the spring on which the top sits all the time.
class TopFloorTeaMachineOpen : public TopFloorTeaMachineSequenciableSubComponent {
 public:
  static constexpr float kSection = 0.88f, kMost = 3 * kSection;  // heights
  void Fields(engine::FieldVisitor& f) override {
    f("topSemisphereTransform", topSemisphereTransform);
    f("bottomSemisphereTransform", bottomSemisphereTransform);
  }
  void Tick() override;
  void OnTouchStart(STTouch& touch) override;
  void OnTouchEnd(STTouch& touch) override;
  void OnResetMagicObject() override;
  void SetSpring(float rest, float lowest, float stiffness, float damping) {
    rest_ = rest;
    lowest_ = lowest;
    stiffness_ = stiffness;
    damping_ = damping;
  }
  void SetPopping(bool pops) { pops_ = pops; }
  void CloseCompletely();
  void ReleaseTouches() { touch_ = nullptr; }
  bool IsPulling() const { return static_cast<bool>(touch_); }
  float Height() const { return height_.value; }
  float Compression() const {
    return engine::Clamp01((kMost - height_.value) / (kMost - lowest_));
  }  // 1: as far down as it may go
  int PoppedSections() const { return pops_ ? popped_ : 3; }
  engine::SceneObject& Top() const { return *topSemisphereTransform; }
  const engine::SceneObject& Bottom() const { return *bottomSemisphereTransform; }

 private:
  void PopSections(float ceiling);
  float HeightOf(const STTouch& touch) const;  // in the machine's own measure
  engine::Ref<engine::SceneObject> topSemisphereTransform, bottomSemisphereTransform;
  float rest_ = 0, lowest_ = 0, stiffness_ = 100, damping_ = 10;
  Toolkit::Spring height_;
  float grabbed_ = 0, stuck_ = 0;
  int popped_ = 0;
  bool pops_ = true, closed_ = false;
  engine::Ref<STTouch> touch_;
};

// The sleepers. They turn like coupled wheels.
class TopFloorTeaMachineInsideSections : public TeaMachinePart {
 public:
  void Fields(engine::FieldVisitor& f) override { f("sections", sections); }
  void Setup() override;
  void Tick() override;
  void LateTick() override;
  void OnTouchStart(STTouch& touch) override;
  void OnTouchEnd(STTouch& touch) override;
  void OnResetMagicObject() override;
  int AwakeSections() const;

 private:
  struct Section {
    void Fields(engine::FieldVisitor& f) { f("mainPivot", mainPivot), f("skin", skin), f("eyes", eyes); }
    engine::Ref<engine::SceneObject> mainPivot;
    engine::Ref<engine::SkinnedMeshRenderer> skin;  // with the shapes Sleep, Snore and Smile
    std::vector<engine::Ref<engine::SceneObject>> eyes;
    engine::Ref<STTouch> touch;
    float angle = 0, speed = 0, shown = 0, awake = 0, alignedTime = 0, lastX = 0, crack = 0;
    int taps = 0;
    bool aligned = false;
    // Its eyes
    float blinkTime = 10, wanderTime = 0, wanderAngle = 0;
    Vector3 look, wantedLook;
  };
  bool IsHit(const Section& section, const STTouch& touch) const;
  void Turn(size_t index, float degrees);
  void Spin(size_t index, float seconds);
  void FindAligned(float seconds);
  void Place(size_t index, float seconds);
  void OpenEyes(Section& section, size_t index, float seconds);
  void ShowEyes(Section& section, size_t index, float seconds);
  void Wander(Section& section, float seconds) const;
  engine::Curve rotationCurve{
      "0:0 25:6 60:64 90:90 120:116 155:174 180:180 205:186 240:244 270:270 300:296 335:354 360:360"};
  std::vector<Section> sections;
  std::vector<size_t> affectanceList_;  // who turns those before it
  AudioManager::Source sleepingSource_;
};

class TopFloorTeaMachineUnlockByDrag : public TopFloorTeaMachineSequenciableSubComponent {
 public:
  void OnResetMagicObject() override { solvedTime_ = 0; }
  float GetNormalizedSolvingTime() const { return solvedTime_ / kSolveTime; }

 private:
  static constexpr float kSolveTime = 1.5f;
  void OnActivated() override;
  void ActiveTick() override;
  float solvedTime_ = 0;
  AudioManager::Source source_;
};

// Down, up, down, up.
class TopFloorTeaMachinePumping : public TopFloorTeaMachineSequenciableSubComponent {
 public:
  void OnResetMagicObject() override {
    strokes_ = 0;
    down_ = true;
  }
  float Pressure() const { return static_cast<float>(strokes_) / kStrokes; }

 private:
  static constexpr int kStrokes = 10;
  void OnActivated() override;
  void ActiveTick() override;
  void OnCompleted() override;
  int strokes_ = 0;
  bool down_ = true;  // what it waits for
  AudioManager::Source source_;
};

// It throws glasses, puts its head out, and walks around pouring until all are full.
class TopFloorTeaMachinePouringTea : public TopFloorTeaMachineSequenciableSubComponent {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnResetMagicObject() override { Forget(); }

 private:
  void Forget() {
    _activeTime = _walkTime = 0;
    _done = 0;
  }
  void OnActivated() override { Forget(); }
  void ActiveTick() override;
  void OnCompleted() override;
  void DoUntil(float time);  // what is due
  void ThrowGlasses() const;
  void CompactShape() const;
  void ToggleHead() const;
  void PourTea() const;
  void Walk(float seconds);
  // Seconds after it began. Each comes once, in this order.
  float throwGlassesTime = 0.5f, compactMachineTime = 1.6f, toggleHeadTime = 2.2f, lookAtGlasstime = 3,
        startWalkingTime = 3.4f, startPouringTime = 4;
  engine::Curve walkStartCurve{"0:0 1:0.6"}, openIdleCurve{"0:0 1:0.1 2:0 loop"};
  float openDefaultLevel = 0.9f, _activeTime = 0, _walkTime = 0;
  int _done = 0;
  AudioManager::Source source_;
};

class TopFloorTeaMachineTeaGlassesOnPlates : public TopFloorTeaMachineSequenciableSubComponent {
 public:
  void OnResetMagicObject() override;

 private:
  void OnActivated() override;
  void ActiveTick() override;
  void OnCompleted() override;
  bool closed_ = false;
};

class TopFloorTeaMachine : public TopFloorMagicObject {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Init() override;
  void OnShowMagicObject() override;
  void OnHideMagicObject() override;
  bool CanReceiveTouches() const override { return !pouringTeaSequence.IsCompleted(); }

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
