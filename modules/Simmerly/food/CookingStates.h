#pragma once
// How food behaves in a tool. The tool puts one of these on each food that lands there; it stays as long as
// the food is seen.
#include "modules/Simmerly/food/FoodController.h"
#include "modules/Simmerly/sounds/AudioHubs.h"

namespace Simmerly {

class AttachableComponent : public engine::Component {
 public:
  void OnStart() override;
  // What lay where it landed. That goes to the tray when it hasn't made room soon.
  void SetInitialOverlaps(std::vector<engine::Ref<FoodGameObject>> list) {
    initialOverlaps_ = std::move(list);
  }

 protected:
  // Leans the way it moves.
  void Tilt(engine::Vector2 speed, float degrees);
  void HandBackOverlaps(float after);  // seconds
  bool HasLanded();                    // in this frame
  // How much a finger that holds it stirs, 0..1; remembers where it is.
  float Stirring();
  engine::Ref<FoodGameObject> fgo;
  float baseZ = 0, initialDropZ = -2.5f;

 private:
  std::vector<engine::Ref<FoodGameObject>> initialOverlaps_;
  double startTime_ = 0;
  float prevPhysicsFactor_ = 0;
  engine::Vector2 prevPos_;
};

// Swims at a depth of its own, bobs, and goes along with the water.
class BoilingFood : public AttachableComponent {
 public:
  void OnStart() override;
  void OnFrame() override;
  void OnStep() override;

 private:
  void Sink();
  void Bubble(engine::Vector2 speed);
  int waterLevel_ = 0;
  float faseShifter_ = 0, t_ = 0, boilerPressTime_ = 1, movementInWaterVolume_ = 0, age_ = 0,
        untilBubbles_ = 0;
  KeptLoop foodMovementInWaterSource_;
};

// Slides when the pan is knocked, the farther the browner the butter is.
class FryingFood : public AttachableComponent {
 public:
  void OnStart() override;
  void OnFrame() override;
  void OnStep() override;

 private:
  void ReactToMovement(engine::Vector2 force);
  float friction_ = 1, speedMultiplier_ = 2, fryingVolume_ = 0;
  engine::Vector2 punctualPanForce_, extraSpeed_;
  KeptLoop fryingFoodLoopSource_;
};

// Rides with the basket, bubbles in the oil, and drips after that.
class DeepFryingFood : public AttachableComponent {
 public:
  void OnFrame() override;

 private:
  float posZ_ = 0, dryTime_ = 0;
  double lastFryedTime_ = -100;
  int frameNum_ = 0;
};

// In a finger before the shut door it floats.
class OvenFood : public engine::Component {
 public:
  void OnStart() override;
  void OnFrame() override;

 private:
  void HandleOnFoodDroped();
  engine::Ref<FoodGameObject> fgo_;
  bool floating_ = false;
};

}  // namespace Simmerly
