#pragma once
// The cube. Five puzzles sit in each other: each is over when the next one comes out of it.
#include "modules/Creakhall/topfloor/Food.h"
#include "modules/Creakhall/topfloor/MagicObject.h"

namespace Creakhall {

class TopFloorCube;

// One of them: an object of its own that is hidden until its step comes.
class TopFloorCubePuzzleBase : public Toolkit::MasterBehaviour {
 public:
  using STTouch = Toolkit::STTouch;
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;
  void LateSetup() override { Owner().SetActive(false); }
  void _Tick() override;
  void LateTick() override;

  // What the step calls; each ends with the puzzle's own.
  void _OnActivated();
  void _OnCompleted();
  void _OnReset();
  virtual void ActiveTick() = 0;
  virtual bool IsCompleted() const = 0;
  virtual void OnTouchStart(STTouch& /*touch*/) {}
  virtual void OnTouchUpdate(STTouch& /*touch*/) {}
  virtual void OnTouchEnd(STTouch& /*touch*/) {}

 protected:
  virtual void OnActivated() {}
  virtual void OnCompleted() {}  // it decides itself what is still seen of it
  virtual void ResetPuzzle() {}
  Toolkit::Shadow* DoShadowFor(engine::SceneObject& pivot) const;  // may give none
  void RefitShadow();                                              // to what is below the pivot now
  void DestroyShadow(bool animate);
  void PlayConfettiAt(const Vector3& place);
  static bool IsNear(const STTouch& touch, const Vector3& place, float radius);
  bool destroyShadowOnCompletion = true;

 private:
  engine::Ref<engine::SceneObject> shadowPivot;  // none: no shadow
  float shadowScale = 1;
  Vector3 shadowBoundsScaleCorrection{1, 1, 1};
  Toolkit::Shadow* shadow_ = nullptr;
  float confettiTimer_ = -1;
  AudioManager::Source confettiLoopSource_;
};

class TopFloorCubePuzzle : public TopFloorMagicObjectSequenciableSubComponent<TopFloorCube> {
 public:
  void Fields(engine::FieldVisitor& f) override { f("puzzleBase", puzzleBase); }
  void OnTouchStart(STTouch& touch) override {
    if (IsActive()) puzzleBase->OnTouchStart(touch);
  }
  void OnTouchUpdate(STTouch& touch) override {
    if (IsActive()) puzzleBase->OnTouchUpdate(touch);
  }
  void OnTouchEnd(STTouch& touch) override { puzzleBase->OnTouchEnd(touch); }
  void OnResetMagicObject() override { puzzleBase->_OnReset(); }
  engine::Ref<TopFloorCubePuzzleBase> puzzleBase;

 private:
  void OnActivated() override;
  void ActiveTick() override;
  void OnCompleted() override { puzzleBase->_OnCompleted(); }
};

class TopFloorCubeEndingSequence : public TopFloorEndingSequenciableSubComponent {
 public:
  void OnResetMagicObject() override;

 private:
  void OnActivated() override;
};

class TopFloorCube : public TopFloorMagicObject {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Init() override;
  void OnShowMagicObject() override;
  void OnHideMagicObject() override;
  engine::Ref<engine::SceneObject> graphicsPivot;  // the closed cube, before the first puzzle
  TopFloorCubePuzzle inflateCube, jumpCube, unfoldCube, rythmCube, knockCube;

 private:
  TopFloorCubeEndingSequence endingSequence;
};

}  // namespace Creakhall
