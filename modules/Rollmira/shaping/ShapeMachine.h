#pragma once
// The body of the machine that squeezes food: a bowl on its head, and a hole in which a piece disappears as
// much as was used of it. What is left of it can be taken back.
#include "engine/particles/ParticleSystem.h"
#include "modules/Rollmira/food/FoodInstance.h"
#include "modules/Rollmira/shaping/ShapePanelControls.h"

namespace Rollmira {

class ShapeMachineControlPanel;

class ShapeMachine final : public ShapeToolGUI {
 public:
  using Vector3 = engine::Vector3;
  using Quaternion = engine::Quaternion;
  using Instance = engine::Ref<FoodInstance>;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void LateTick() override;
  void OnTouchStart(STTouch& touch) override;
  void OnTouchUpdate(STTouch& touch) override;
  void OnTouchEnd(STTouch& touch) override;

  // Uses up so much more of its food, or of the next one. None when there is nothing to work with.
  Instance Shape(float strength);
  // Takes the nearest piece in the bowl; with a preference only one that goes well with it. False when the
  // food stays.
  bool FindFood(const Instance& foodPreference);
  // Hands it out when it is used up, or by force. Otherwise it tells how much is left.
  float ReleaseFood(Instance& releasedFood, bool forceRelease);
  // What is left of it falls back into the bowl.
  Instance ReleaseSuctionedFood(bool forceRelease);
  void OnCreateSmallShape(float length);
  // When the table gets full, the piece that lay there longest goes to the tray.
  void CheckPiecesToReturnToTray();

  bool HasFood() const { return foodInstance_ || !GetBoxFoods(true).empty(); }
  bool HasFood(const FoodInstance& food) const { return foodInstance_ == &food; }
  int GetFoodCount() const;
  float GetFoodMaxLength() const { return foodMaxLength_ - foodExtrudedLength_; }
  bool IsShaping() const { return isShaping_; }  // asked to, in this frame
  float GetLastInteractionTime() const { return lastInteractionTime_; }
  bool RaycastFood(const STTouch& touch) const;

  engine::Ref<engine::SceneObject> spawnFullFoodPivot;

 private:
  void Shred(const FoodInstance& food, int bits) const;
  using Foods = std::vector<engine::Ref<Food>>;
  const Foods& GetBoxFoods(bool limitCalls) const;
  bool CanBeTaken(const Food& food) const;
  static bool CanMixShape(const FoodInstance& food, const FoodInstance& baseFood);
  void OnFoodShape(const Instance& food);
  void SinkFood();
  void LetGo(Food& food) const;
  void Smoke();
  void Vibrate();
  engine::Ref<engine::Collider3D> suctionCollider;
  engine::Ref<engine::SceneObject> suctionPivot, vibrationPivot;
  engine::Ref<ShapeMachineControlPanel> controlPanel;
  mutable Foods foodsInBox_;
  mutable float lastFoodListTime_ = -1;
  Instance foodInstance_;
  float foodMaxLength_ = 0, foodExtrudedLength_ = 0, foodExtrudedExtra_ = 0;
  Quaternion foodStartRotation_, foodTargetRotation_, vibrationStartRotation_;
  Vector3 foodStartPosition_, upAxis_, vibrationStartPosition_;
  float extrudeStartAnimationTime_ = -1, vibrationTime_ = 0, vibrationWeight_ = 0, extrudingWeight_ = 0,
        lastInteractionTime_ = -100, releaseFoodTime_ = -1, untilSmoke_ = 0, startingGirth_ = 0,
        startingTwist_ = 0;
  bool isShaping_ = false, isExtruding_ = false, smokes_ = false;
};

}  // namespace Rollmira
