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

// Every tap pumps it up, and left alone it shrinks. Too much, and it bursts.
class TopFloorInflateCube : public TopFloorCubePuzzleBase {
 public:
  void Fields(engine::FieldVisitor& f) override {
    TopFloorCubePuzzleBase::Fields(f);
    f("graphicsPivot", graphicsPivot);
  }
  void OnActivated() override;
  void ActiveTick() override;
  bool IsCompleted() const override { return burst_ > 0.35f; }
  void OnTouchStart(STTouch& touch) override;
  void OnTouchEnd(STTouch& touch) override;

 private:
  static constexpr int kLevels = 8;
  engine::Ref<engine::SceneObject> graphicsPivot;
  engine::Curve tap_{"0:0 0.07:-0.12 0.2:0.16 0.35:-0.06 0.5:0"};
  engine::Ref<STTouch> touch_;
  float level_ = 0, size_ = 1, sinceTap_ = 10, atMost_ = 0, burst_ = -1;
  AudioManager::Source squeakSource_, deflateSource_;
};

// Pressed down it jumps, tapped in the air it hops on, and every hard landing cracks it.
class TopFloorJumpCube : public TopFloorCubePuzzleBase {
 public:
  void Fields(engine::FieldVisitor& f) override {
    TopFloorCubePuzzleBase::Fields(f);
    f("body", body), f("cracks", cracks);
  }
  void OnActivated() override;
  void ActiveTick() override;
  bool IsCompleted() const override { return hitPoints_ <= 0 && sinceLanding_ > 0.25f; }
  void OnTouchStart(STTouch& touch) override;
  void OnTouchEnd(STTouch& touch) override;

 private:
  bool IsInAir() const { return height_ > 0.01f; }
  void Jump(float speed);
  void Land();
  engine::Ref<engine::SceneObject> body;
  std::vector<engine::Ref<engine::SceneObject>> cracks;  // shown one after the other
  engine::Curve landing_{"0:-0.35 0.12:0.2 0.26:-0.1 0.4:0"};
  engine::Ref<STTouch> touch_;
  float hitPoints_ = 100, height_ = 0, speed_ = 0, held_ = 0, hang_ = 0, sinceLanding_ = 10, tilt_ = 0;
  AudioManager::Source holdSource_;
};

}  // namespace Creakhall
