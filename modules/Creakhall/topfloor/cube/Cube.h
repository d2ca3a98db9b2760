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
  void Fields(engine::FieldVisitor& f) override {
    f("shadowPivot", shadowPivot), f("shadowScale", shadowScale);
  }
  void LateSetup() override { Owner().SetActive(false); }
  void LateTick() override {
    if (shadowPivot) shadow_.Tick(*shadowPivot, {shadowScale, 0.01f, shadowScale}, TopFloor::ShadowPlane());
  }
  virtual void OnActivated() {}
  virtual void ActiveTick() = 0;
  virtual bool IsCompleted() const = 0;
  virtual void OnCompleted() {}
  virtual void ResetPuzzle() {}
  virtual void OnTouchStart(STTouch& /*touch*/) {}
  virtual void OnTouchEnd(STTouch& /*touch*/) {}

 protected:
  static void PlayConfettiAt(const Vector3& place);
  static bool IsNear(const STTouch& touch, const Vector3& place, float radius);

 private:
  engine::Ref<engine::SceneObject> shadowPivot;  // may be none
  float shadowScale = 2.4f;
  Toolkit::OwnShadow shadow_;
};

class TopFloorCubePuzzle : public TopFloorMagicObjectSequenciableSubComponent<TopFloorCube> {
 public:
  void Fields(engine::FieldVisitor& f) override { f("puzzleBase", puzzleBase); }
  void OnTouchStart(STTouch& touch) override {
    if (IsActive()) puzzleBase->OnTouchStart(touch);
  }
  void OnTouchEnd(STTouch& touch) override { puzzleBase->OnTouchEnd(touch); }
  void OnResetMagicObject() override;
  engine::Ref<TopFloorCubePuzzleBase> puzzleBase;

 private:
  void OnActivated() override;
  void ActiveTick() override;
  void OnCompleted() override;
};

class TopFloorCubeEndingSequence : public TopFloorEndingSequenciableSubComponent {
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
