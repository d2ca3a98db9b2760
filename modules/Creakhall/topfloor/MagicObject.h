#pragma once
// The attic's puzzles. Each is a row of steps that wait for the child one after the other; the last one is
// the meal.
#include "modules/Creakhall/topfloor/MusicSequencer.h"
#include "modules/Creakhall/topfloor/TopFloor.h"
#include "toolkit/effects/MaterialCache.h"
#include "toolkit/effects/ShadowManager.h"
#include "toolkit/touch/STTouchProxy.h"

namespace Creakhall {

// A part of a puzzle. It hears of every touch while the puzzle is played.
class TopFloorMagicObjectBaseSubComponent : public Toolkit::SubComponent {
 public:
  using STTouch = Toolkit::STTouch;
  using Vector3 = engine::Vector3;
  virtual void OnTouchStart(STTouch& /*touch*/) {}
  virtual void OnTouchUpdate(STTouch& /*touch*/) {}
  virtual void OnTouchEnd(STTouch& /*touch*/) {}
  virtual void OnResetMagicObject() {}  // it is over, and hidden
};

template <class T>
class TopFloorMagicObjectSubComponent : public TopFloorMagicObjectBaseSubComponent {
 public:
  void Init() override { magicObject = trans->Get<T>(); }
  engine::Ref<T> magicObject;
};

enum class TopFloorSequenceState { None, Active, Completed };

// A step. It ends itself with SetState(Completed).
class TopFloorMagicObjectStep : public TopFloorMagicObjectBaseSubComponent {
 public:
  void SetState(TopFloorSequenceState state);
  void ResetState() { state_ = TopFloorSequenceState::None; }
  void SequenceTick() {
    if (IsActive()) ActiveTick();
  }
  bool IsActive() const { return state_ == TopFloorSequenceState::Active; }
  bool IsCompleted() const { return state_ == TopFloorSequenceState::Completed; }
  bool HasBegun() const { return state_ != TopFloorSequenceState::None; }

 protected:
  virtual void OnActivated() {}
  virtual void ActiveTick() {}
  virtual void OnCompleted() {}
  void Complete() { SetState(TopFloorSequenceState::Completed); }

 private:
  TopFloorSequenceState state_ = TopFloorSequenceState::None;
};

template <class T>
class TopFloorMagicObjectSequenciableSubComponent : public TopFloorMagicObjectStep {
 public:
  void Init() override { magicObject = trans->Get<T>(); }
  engine::Ref<T> magicObject;
};

enum class TopFloorMonsterEatingOption { SendOutEyes, SendOutHat };
enum class TopFloorSequenceType { None, Spacial, Phase, Fl3x };

// The meal.
class TopFloorEndingSequenciableSubComponent : public TopFloorMagicObjectStep {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("sequenceType", sequenceType), f("eatingOption", eatingOption), f("duration", duration);
  }

 protected:
  void OnActivated() override;
  void ActiveTick() override;
  void OnCompleted() override;

 private:
  TopFloorSequenceType sequenceType = TopFloorSequenceType::Spacial;
  TopFloorMonsterEatingOption eatingOption = TopFloorMonsterEatingOption::SendOutEyes;
  float duration = 8, activeTime_ = 0;
};

class TopFloorMagicObject : public Toolkit::MasterBehaviour {
 public:
  using STTouch = Toolkit::STTouch;
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;
  void _Setup() override;
  void _Tick() override;
  virtual void OnFinishAllSequences();
  virtual void OnShowMagicObject() { shadow_.Tick(Owner(), shadowSize, TopFloor::ShadowPlane()); }
  virtual void OnHideMagicObject();
  virtual bool CanReceiveTouches() const { return true; }

  // So that the mask of the ending ritual hides it, and back.
  void SetMainMaterialsForDisappearance();
  void ResetMainMaterials();
  engine::SceneObject& GetTransformToLookAt() { return transformToLookAt ? *transformToLookAt : Owner(); }

  void StartSequence();
  void NextSequence();  // whether the one that runs is done or not
  bool IsActive() const {
    return currentSequenceIndex_ >= 0 && currentSequenceIndex_ < static_cast<int>(sequence_.size()) &&
           Owner().IsActive();
  }

  MagicObjectType magicObjectType = MagicObjectType::None;
  engine::Ref<engine::SceneObject> selectorTargetPivot;  // where the selector goes when it becomes this

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  template <class F>
  void EachPart(const F& call);
  float TimeOfDay() const;
  void MoveTheDayOn();
  engine::Ref<engine::SceneObject> transformToLookAt;  // by the travellers; none: the object itself
  Vector3 shadowSize{2, 2, 2};
  TopFloorWindow::WindowType windowType = TopFloorWindow::WindowType::Square,
                             closeWindowType = TopFloorWindow::WindowType::Small;
  engine::Curve timeOfDayProgressionCurve = engine::Curve::Linear(0, 1);
  int timeOfDayColorSet = 0;
  TopFloorPuzzleMusicTrack puzzleMusic;

  std::vector<TopFloorMagicObjectStep*> sequence_;
  int currentSequenceIndex_ = -1;  // none runs
  float timeOfDay_ = 0;
  Toolkit::OwnShadow shadow_;
  std::vector<engine::Ref<STTouch>> touches_;
  Toolkit::MaterialCache disappearMaterials_;
  bool disappears_ = false;
};

}  // namespace Creakhall
