#pragma once
// The tea machine: a ball of two shells. Three sleepers sit in it, one above the other. Who turns them to
// face the same way wakes them; then the top is pumped until tea comes.
#include "modules/Creakhall/topfloor/MagicObject.h"
#include "modules/Creakhall/topfloor/teamachine/Glasses.h"
#include "toolkit/motion/Spring.h"

namespace Creakhall {

class TopFloorTeaMachine;
using TeaMachinePart = TopFloorMagicObjectSubComponent<TopFloorTeaMachine>;
using TopFloorTeaMachineSequenciableSubComponent =
    TopFloorMagicObjectSequenciableSubComponent<TopFloorTeaMachine>;

// The first step, and then the spring on which the top sits all the time.
class TopFloorTeaMachineOpen : public TopFloorTeaMachineSequenciableSubComponent {
 public:
  static constexpr float kSection = 0.72f, kMost = 3 * kSection;  // heights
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

 private:
  void PopSections(float ceiling);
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
    engine::Ref<engine::SceneObject> pivot, eyesOpen, eyesClosed;
    void Fields(engine::FieldVisitor& f) {
      f("pivot", pivot), f("eyesOpen", eyesOpen), f("eyesClosed", eyesClosed);
    }
    engine::Ref<STTouch> touch;
    float angle = 0, speed = 0, shown = 0, awake = 0, alignedTime = 0, lastX = 0, crack = 0, blink = 1;
    bool aligned = false;
  };
  bool IsHit(const Section& section, const STTouch& touch) const;
  void Turn(size_t index, float degrees);
  void Spin(size_t index, float seconds);
  void FindAligned(float seconds);
  void Place(size_t index, float seconds);
  void ShowEyes(Section& section, size_t index, float seconds);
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
  void OnResetMagicObject() override { Forget(); }

 private:
  void Forget() {
    time_ = walked_ = 0;
    thrown_ = poured_ = false;
  }
  void OnActivated() override;
  void ActiveTick() override;
  void OnCompleted() override;
  void ThrowGlasses();
  float time_ = 0, walked_ = 0;
  bool thrown_ = false, poured_ = false;
  AudioManager::Source source_;
};

class TopFloorTeaMachineTeaGlassesOnPlates : public TopFloorTeaMachineSequenciableSubComponent {
 public:
  void OnResetMagicObject() override;

 private:
  void OnActivated() override;
  void ActiveTick() override;
  void OnCompleted() override;
  float time_ = 0;
  bool closed_ = false;
};

// Head, legs and the ball on top.
class TopFloorTeaMachineBody : public TeaMachinePart {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void OnResetMagicObject() override;
  void Bounce() { bounce_ = 0; }
  void SetLegs(bool unfolded) { legsOut_ = unfolded; }
  void SetHead(bool out) { headOut_ = out; }
  void WalkTo(const Vector3& target) { target_ = target; }
  void GoHome() { target_ = home_; }
  void SetPouring(bool pours);
  void SetPouringSpeed(float degrees) { pouringSpeed_ = degrees; }  // a second
  void Celebrate() { celebrate_ = 0; }
  bool IsWalking() const { return speed_ > 0.1f; }
  Vector3 StreamPlace() const;  // on the table
  engine::SceneObject& Top() const { return *topShell; }

 private:
  void Walk(float seconds);
  void MoveLegs(float seconds);
  void MoveHead(float seconds);
  void MoveBall();
  engine::Ref<engine::SceneObject> floorPivot, topShell, ball, head, spout;
  std::vector<engine::Ref<engine::SceneObject>> legs;
  engine::Curve bounceCurve_{"0:0 0.1:0.5 0.25:-0.15 0.4:0.25 0.55:-0.05 0.7:0"},
      celebrateCurve_{"0:0 0.2:0.5 0.4:0 0.6:0.5 0.8:0 1:0.5 1.2:0"};
  Vector3 home_, target_;
  bool legsOut_ = false, headOut_ = false, pours_ = false;
  float unfold_ = 0, appear_ = 0, speed_ = 0, walkTime_ = 0, turn_ = 0, pouringSpeed_ = 26, bounce_ = 10,
        celebrate_ = 10;
  int lastStep_ = 0;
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
  TopFloorTeaMachineBody body;
};

}  // namespace Creakhall
