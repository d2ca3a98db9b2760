#pragma once
// The fridge slides in from the left, and then it can be scrolled. What is taken out grows again once it is
// shut.
#include "modules/Simmerly/food/FoodController.h"
#include "modules/Simmerly/sounds/AudioHubs.h"

namespace Simmerly {

class FridgeFoodSpawner;

// A piece in its slot, or in a finger on its way out.
class FridgeFood : public engine::Component {
 public:
  static engine::Ref<FridgeFood> Create(const engine::Ref<FoodBlueprint>& blueprint, FridgeFoodSpawner& slot);
  void OnStart() override;
  void OnFrame() override;
  void Release();

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  void Press(Toolkit::STTouch& touch);
  void Hold();
  void SetFullDrag();
  bool IsThrown() const;
  void Throw();
  void GoHome(engine::Vector2 middle);
  void FollowFinger(engine::Vector2 middle);
  void Stretch();
  void SpawnFood(Toolkit::STTouch* touch, engine::Vector2 velocity);
  engine::Ref<FridgeFoodSpawner> slot_;
  engine::Ref<FoodInstance> food_;
  engine::Ref<FoodView> view_;
  engine::Ref<Toolkit::STTouch> touch_;
  engine::Vector2 finger_, orgTouchPos_, prevPos_, lastP_, lastVel_, squishyDir_, squishyScale_;
  double tapTime_ = 0;
  float scale_ = 0, squishyStr_ = 0;
  bool longPressing_ = false, full_ = false, wasAway_ = false;  // full: it follows the finger
};

class FridgeFoodSpawner : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("FoodBlueprint", blueprint); }
  void OnStart() override;
  engine::Ref<FridgeFood> activeFood;  // none once it was taken

 private:
  void SpawnFood();
  engine::Ref<FoodBlueprint> blueprint;
};

class FridgeController : public Toolkit::SingleBehaviour<FridgeController> {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;  // the child's food, with or without meat
  void OnStart() override;
  void OnFrame() override;
  void OnDestroy() override;

  engine::Event<> OnFrigdeOpen, OnFrigdeClosed;
  void QuickClose();
  void TakeDrag(Toolkit::STTouch& touch);  // scrolls it
  void LoseScrollTouch() { touch_ = nullptr; }
  bool IsWideOpen() const { return lastProg_ >= 0.9f; }
  float Edge() const { return Owner().Position().x; }  // its right side
  bool IsClosed = true;

 private:
  enum class Drag { Undecided, Slide, Scroll };
  void OnTouch(const Toolkit::TouchList& touches);
  void Take(Toolkit::STTouch& touch, Drag drag);
  void Release(const Toolkit::STTouch& touch);
  bool Hits(const Toolkit::STTouch& touch) const;
  bool MayOpenByItself() const;
  void OpenByItself();
  void Move();
  float Scrolled(float y) const;
  void SwingDoor();
  void OnShelfOpen() { QuickClose(); }

  engine::Ref<engine::SceneObject> DoorTransform, FoodSpawnerRoot, VegFoodSpawnerRoot;
  float SlideOutDist = 4.2f, MaxScrollY = 3.4f, CameraScroll = 0.6f, AutoOpenDelay = 3,
        FirstAutoOpenDelay = 1, StartYOffset = 0;
  engine::Curve RubberCurve = engine::Curve("0:0/1.6 1:1/0");
  engine::Vector2 touchOrgPos_, orgPos_, finger_;
  engine::Ref<Toolkit::STTouch> touch_;
  Drag drag_ = Drag::Undecided;
  float closedX_ = 0, minY_ = 0, fridgeTargetY_ = 0, tapTimer_ = 0, lastProg_ = 0, autoOpenTimer_ = 0,
        doorRot_ = 0, touchDirectionX_ = 1;
  bool wasOpen_ = false;
  KeptLoop hum_;
};

}  // namespace Simmerly
