#pragma once
// A compartment of the fridge: a few pieces of one food, which jiggle when one is taken or comes back.
#include "engine/physics3d/Colliders3D.h"
#include "engine/render/Renderer.h"
#include "modules/Rollmira/food/FoodInstance.h"
#include "toolkit/loop/MasterBehaviour.h"
#include "toolkit/touch/STTouch.h"

namespace Rollmira {

// One piece. Real food is made of it when it is taken.
class FoodLoader final : public engine::Component {
 public:
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;

  void Show(const engine::Ref<FoodBlueprint>& blueprint);
  void Reset();                        // at its place again
  void LerpToOriginalConfiguration();  // from where it is now
  void AnimateDisappear();
  void ReactToRowMovement(float direction);
  void ReactToFoodGrab(const FoodLoader& food, float strength, float delay);

  engine::Ref<FoodBlueprint> foodBlueprint;  // outside of the fridge: becomes this food at the start
  float startingScaleFactor = 1, pickUpScaleFactor = 1;
  bool disableOnTransitionEnd = false;
  engine::Ref<FoodLoader> resetOnTransitionEnd;

 private:
  bool StepFlight();
  bool StepReactions();
  void FetchStartConfiguration();
  bool isPlaced_ = false;
  Vector3 homePosition_, homeScale_, startPosition_, startScale_, reactionOffset_;
  engine::Quaternion homeRotation_, startRotation_;
  float lerpTime_ = -1, disappearTime_ = -1, rowTime_ = -1, grabTime_ = -1, grabDelay_ = -1;
  float rowSign_ = 1, strength_ = 0, speed_ = 1;
};

class FoodBox final : public Toolkit::MasterBehaviour {
 public:
  using Vector3 = engine::Vector3;
  using STTouch = Toolkit::STTouch;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;

  bool IntersectsRay(const engine::Ray& ray) const;
  bool IsInterestedInTouch() const { return isInteractable && ingredientCount_ > 0; }
  void OnTouchStart(STTouch& touch);      // the finger gets a piece
  void DropTrayFood(TrayFood& trayFood);  // it comes back
  bool IsOriginalTrayFood(const FoodInstance& food) const;
  bool HasFood(const FoodBlueprint& type) const { return foodBlueprint == &type; }
  void ReactToRotation(float rotation);
  void HighlightFood(float delay) { highlightDelay_ = delay; }
  void Refill();

  engine::Ref<FoodBlueprint> foodBlueprint;
  bool isInteractable = false;

 private:
  enum class Reaction { Grab, Drop };
  void ReactTo(const FoodLoader& food, Reaction reaction);
  engine::Ref<FoodLoader> Nearest(const Vector3& place) const;
  engine::Ref<engine::Collider3D> boxCollider;
  std::vector<engine::Ref<FoodLoader>> foods_;
  engine::Ref<FoodLoader> lerpingFood_;  // shows what comes back into a full box
  int ingredientCount_ = 0;
  float highlightDelay_ = -1;
};

}  // namespace Rollmira
