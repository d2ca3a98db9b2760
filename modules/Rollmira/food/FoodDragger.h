#pragma once
// A finger that holds a food. Each dragger holds one; a drag can go on from one kind to the other, when the
// food leaves the tray or comes onto it.
#include "engine/physics2d/Joints2D.h"
#include "modules/Rollmira/food/FoodInstance.h"
#include "toolkit/loop/MasterBehaviour.h"
#include "toolkit/touch/RoradeVoriz.h"

namespace Rollmira {

class FoodDragger : public engine::Component {
 public:
  template <class T>
  using Ref = engine::Ref<T>;
  using Vector3 = engine::Vector3;
  using STTouch = Toolkit::STTouch;
  using Instance = Ref<FoodInstance>;
  void OnFrame() override;
  void OnStep() override;

  void SetFood(const Instance& food, STTouch& touch, bool startTouch, FoodDragger* dragger);
  void PassDragger(FoodDragger& dragger) {
    SetFood(dragger.food_, *dragger.touches_.front(), false, &dragger);
  }
  void CancelTouch();
  void OnTouch();  // looks whether it was lifted
  void ReleaseFood(bool isIntentionalReleaseByPlayer);

  bool IsAvailable() const { return isAvailable_; }
  const Instance& GetFoodInstance() const { return food_; }
  STTouch* GetTouch() const { return touches_.empty() ? nullptr : touches_.back().Get(); }
  bool HasValidTouch() const { return !touches_.empty() && !touches_.front()->Ended(); }
  float GetLastInteractionTime() const { return touches_.empty() ? -3.4e38f : touches_.back()->StartTime; }
  bool HasTouch(const STTouch& touch) const;
  // Where the finger is on the station's plane. Food rises above it within a second.
  virtual Vector3 TouchToPos(const STTouch& touch) const;
  virtual bool IsForTray() const { return false; }

 protected:
  virtual void GrabFood(const Instance&, STTouch&, FoodDragger* /*dragger*/) {}
  virtual void LetGoOf(const Instance&, bool /*isIntentionalReleaseByPlayer*/) {}
  virtual void OnTouchStart(STTouch&) {}
  virtual void OnTouchUpdate(STTouch&) {}
  virtual void OnTouchFixedUpdate(STTouch&) {}
  virtual void OnTouchEnd(STTouch&, bool /*canceled*/) {}
  virtual void PassToTray(const Instance& food);

 private:
  void HoverOverBorder(const STTouch& touch);
  bool IsHoveringTray(const STTouch& touch) const;
  Instance food_;
  std::vector<Ref<STTouch>> touches_;
  bool isAvailable_ = true;
  float overTrayTime_ = 0, overBorderTime_ = 0;
};

// Of food at a station.
class SceneFoodDragger : public FoodDragger {};

// Pulls its body.
class Physics2DFoodDragger : public SceneFoodDragger {
 protected:
  void GrabFood(const Instance& food, STTouch& touch, FoodDragger* dragger) override;
  void LetGoOf(const Instance& food, bool isIntentionalReleaseByPlayer) override;
  void OnTouchUpdate(STTouch& touch) override;
  void OnTouchFixedUpdate(STTouch& touch) override;
  void OnTouchEnd(STTouch& touch, bool canceled) override;
  const Ref<Food>& DraggedFood() const { return draggedFood_; }
  // Where the food's grip is drawn to.
  virtual Vector3 TargetOf(const STTouch& touch) const { return TouchToPos(touch); }
  void HoldAt(const Vector3& place);  // in the food; its middle moves there

 private:
  bool CheckIfIsCutDrag(STTouch& touch);
  Ref<engine::TargetJoint2D> targetJoint_;
  Ref<Food> draggedFood_;
  bool isLerping_ = false;  // the finger's grip goes to the middle of the food
};

// Holds it a little above the finger, on a spring.
class TrayFoodDragger final : public FoodDragger {
 public:
  bool IsForTray() const override { return true; }
  Vector3 TrayTouchToPos(const STTouch& touch) const;
  void SetDepth(float depth) { depth_ = depth; }
  void TeleportTo(const Vector3& position) { position_ = position; }

 protected:
  void GrabFood(const Instance& food, STTouch& touch, FoodDragger* dragger) override;
  void LetGoOf(const Instance& food, bool isIntentionalReleaseByPlayer) override;
  void OnTouchUpdate(STTouch& touch) override;
  void OnTouchEnd(STTouch& touch, bool canceled) override;

 private:
  void FollowFinger(const Vector3& target);
  Ref<TrayFood> trayFood_;
  float grabTime_ = 0, depth_ = 0;
  Vector3 velocity_, position_, touchOffset_;
  engine::Quaternion rotation_;
};

class FoodDraggerController : public Toolkit::MasterBehaviour {
 public:
  template <class T>
  using Ref = engine::Ref<T>;
  using STTouch = Toolkit::STTouch;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;

  // None when nobody may hold that food now.
  Ref<FoodDragger> StartFoodDragging(const Ref<FoodInstance>& food, STTouch& touch);
  Ref<FoodDragger> GetSceneDragger();  // a free one of the station's kind
  Ref<TrayFoodDragger> GetTrayDragger();
  // The finger goes on with the food in the other place; none when it was lifted.
  Ref<FoodDragger> ConvertIntoSceneFoodDragger(FoodDragger& dragger);
  Ref<TrayFoodDragger> ConvertIntoTrayFoodDragger(FoodDragger& dragger);
  void Free(FoodDragger& dragger);
  Ref<FoodDragger> GetLastInteractedFoodDragger() const;
  bool TouchHasFoodDragger(const STTouch& touch) const;

  std::vector<Ref<TrayFoodDragger>> trayDraggers;  // those in use

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  Ref<FoodDragger> Make(const Ref<engine::SceneObject>& prefab);
  struct Made {
    Ref<engine::SceneObject> prefab;
    Ref<FoodDragger> dragger;
  };
  Ref<engine::SceneObject> trayFoodDraggerPrefab, defaultSceneFoodDraggerPrefab;
  std::vector<Made> foodDraggers_;
};

}  // namespace Rollmira
