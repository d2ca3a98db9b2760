/*
 * Declares the draggable food and the event that tells what was eaten. The foods share one static
 * list of those in the hand, while each has its own mover, scaler and body.
 */
#pragma once
// A chili, a plum or a soda: dragged into the ghost's mouth it gives the next big shout a taste of its own.
#include <memory>
#include <vector>

#include "modules/Hushwick/game/Container.h"

namespace engine {
class Rigidbody2D;
}

namespace Hushwick {

class GhostContainer;
class MoveSmooth;
class ScaleOnTouch;
class TouchInputParser;

class FoodContainer : public Container {
 public:
  // The numbers follow the order, CHILI 0 to NONE 3. A new kind put in the middle shifts those
  // after it.
  enum FoodType : int { CHILI, PLUM, SODA, NONE };
  static inline std::vector<FoodContainer*> touchingFoods;  // those in the hand

  // Defined in the .cpp with the destructor, since unique_ptr needs MoveSmooth and ScaleOnTouch
  // complete there and they are only declared here.
  FoodContainer();
  ~FoodContainer() override;
  void Fields(engine::FieldVisitor& f) override;
  void OnEnable() override;
  void OnDisable() override;
  void OnStart() override;
  void OnFrame() override;
  void OnStep() override;
  FoodType Type() const { return foodType; }

 private:
  void SetMaxScale(VTouch* touch, bool inside);
  engine::Routine SetHoldScaleDelayed();
  void TryMove(VTouch* touch, bool inside);
  void OnNormalRelease(VTouch*, bool) { OnRelease(false); }
  void OnForceRelease(VTouch*, bool) { OnRelease(true); }
  void ForceRelease();
  void ForceReleaseWhenSpotted(engine::Ref<engine::SceneObject> spot, float seconds);
  void OnRelease(bool forced);
  bool FlyTo(const engine::SceneObject& eater, void (FoodContainer::*eaten)());
  void GetEaten();
  void GetEatenByDog();
  void AddRigidBody();

  FoodType foodType = CHILI;
  float moveSpeed = 8, destinationReachedOffset = 0.25f, onHoldOffsetMax = 0.5f, onHoldOffsetMin = 0.2f;
  float gravityScale = 1, mass = 1, scaleOnTouchSpeed = 12, scaleBounceTime = 0.2f;
  // With the defaults a pick aims at 1.3 by 0.8 and, 0.2 seconds later, at 1.15 both ways. OnStart
  // overwrites defaultScale with the owner's own scale.
  engine::Vector3 touchScale{1.3f, 0.8f, 1}, holdScale{1.15f, 1.15f, 1}, defaultScale{1, 1, 1};
  std::unique_ptr<MoveSmooth> movement_;
  std::unique_ptr<ScaleOnTouch> scaling_;
  engine::Ref<TouchInputParser> touch_;
  engine::Ref<CBArea> feedingArea_;
  engine::Ref<engine::Rigidbody2D> body_;
};

namespace Events {
// Stands here because a nested enum can't be declared ahead of its class.
inline constexpr Message<FoodContainer::FoodType> EatIt{"EatIt"};
}
}  // namespace Hushwick
