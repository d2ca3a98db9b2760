#pragma once
// The oven is on while its door is shut. The door follows the finger; a tap swings it.
#include "engine/animation/Animation.h"
#include "modules/Simmerly/flow/AudioHubs.h"
#include "modules/Simmerly/food/FoodController.h"

namespace Simmerly {

class OvenController : public Toolkit::SingleBehaviour<OvenController> {
 public:
  static constexpr float CLOSED_ROTATION = 0, OPEN_ROTATION = 78.5f;  // degrees
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void OnDestroy() override;

  engine::Event<> OnOvenClose, OnOvenOpen;
  bool IsClosed() const { return OPEN_ROTATION - angle_ > 10; }  // food can't pass
  void OnFoodRelease(FoodGameObject& food);                      // before a shut door it goes to the tray

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  bool Hits(engine::Vector2 at) const;
  void ForceOpen();
  void OnFoodSpawned(FoodGameObject* food);
  void CheckOpenState();
  void Switch(bool on);
  void ShowDoor();
  void Bake();
  engine::Ref<engine::SceneObject> Hatch, LightObject;
  engine::Ref<Toolkit::STTouch> touch_;
  engine::Vector2 touchLastPos, size{9.5f, 5};  // of the door
  float CookingDuration = 5, DragPower = 22, angle_ = 40, targetRotation = OPEN_ROTATION, speed_ = 0;
  double tapTime_ = 0;
  bool isOn_ = false, wasDragged_ = false, opens_ = true;
};

// Winds up when the door shuts, ticks, and rings when the food is done.
class EggClock : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("EggClockTime", EggClockTime), f("top", top), f("animation", animation);
  }
  void OnStart() override;
  void OnFrame() override;

 private:
  enum class Phase { Idle, Winding, CountDown, RunOut } phase_ = Phase::Idle;
  void OnOvenClose();
  void OnOvenOpen();
  void Ring();
  engine::Ref<engine::SceneObject> top;
  engine::Ref<engine::Animation> animation;
  float EggClockTime = 5, wound_ = 0;  // seconds; 0..1
  KeptLoop ticking_;
};

}  // namespace Simmerly
