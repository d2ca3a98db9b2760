#pragma once
// Things that move when they are used, or as their switch says.
#include "modules/Jiggum/objects/JObjectView.h"

namespace Jiggum {

// Is pressed down by whoever jumps on it.
class BedObject : public JObjectView {
 public:
  void BounceTrigger() override { bounceTime_ = age; }
  engine::Vector2 Scale() const override;
  engine::Vector2 Offset() const override;  // it stays on its foot
  bool IsStillBouncing() const { return age - bounceTime_ < BOUNCE_DURATION; }
  float Sinks() const;  // what lies on it, in cells

 private:
  static constexpr float BOUNCE_DURATION = 0.1f;
  float bounceTime_ = -1;
};

// All of it, or only its lid, rattles for a second.
class ShakingObject : public JObjectView {
 public:
  void Tick(float seconds) override;
  float shakenBy = 0, liftedBy = 0;  // degrees, and cells

 protected:
  ShakingObject(engine::Vector2 turn, engine::Vector2 lift) : turn_(turn), lift_(lift) {}
  void Trigger() override;

 private:
  const engine::Vector2 turn_, lift_;  // from and to
  float animationEndTime_ = -1, animationSpeed_ = 0;
};

// Its hands show what time it was when it was touched last.
class ClockObject : public ShakingObject {
 public:
  ClockObject() : ShakingObject({-5, 5}, {-0.025f, 0.05f}) {}
  float hours = 304, minutes = 60;  // degrees of the hands

 protected:
  void Trigger() override;

 private:
  void UpdateAngles();
};

class CoffeePotObject : public ShakingObject {
 public:
  CoffeePotObject() : ShakingObject({-5, 5}, {-0.025f, 0.05f}) {}
};

class ToiletObject : public ShakingObject {
 public:
  ToiletObject() : ShakingObject({-15, 5}, {}) {}
};

class SteeringWheelObject : public JObjectView {
 public:
  float TargetRotation() const;

 protected:
  void Trigger() override;

 private:
  static constexpr float duration = 3;
  float animationEndTime_ = -1;
};

class FlagObject : public JObjectView {
 public:
  FlagObject() { on = 1; }
  float Raised() const;  // 0 to 1
};

// Opens its door as far as DoorOpenCurve says: fridge, stove, chest.
class DoorOpenObject : public JObjectView {
 public:
  float Opened() const;  // 0 to 1
};
class FridgeObject : public DoorOpenObject {
 public:
  void Tick(float seconds) override;
  float light = 0;  // it flickers
};
class StoveObject : public DoorOpenObject {};
class TreasureChestObject : public DoorOpenObject {};

class LampObject : public JObjectView {
 public:
  void Tick(float seconds) override;
  engine::Vector2 field;  // how wide and high its light is
};

class TVObject : public JObjectView {
 public:
  void Tick(float seconds) override;
  float light = 0, angle = 0;  // of the picture, in degrees

 private:
  float spinSpeed_ = 0;
};

// Turns, up to three times a second.
class SpinningObject : public JObjectView {
 public:
  void Tick(float seconds) override;
  float angle = 0;

 private:
  static constexpr float REVOLUTIONS_PER_SECOND = 3;
  float spinSpeed_ = 0;
};

// Blows meanwhile.
class PropellerObject : public SpinningObject {
 public:
  void Tick(float seconds) override;
};

// Half a turn around its post.
class SignPostObject : public JObjectView {};

// Looks the other way.
class ToggleFlipObject : public JObjectView {
 public:
  void Tick(float seconds) override;
  engine::Vector2 Scale() const override { return JObjectView::Scale() * engine::Vector2(flipState_, 1); }

 private:
  float flipState_ = 0;
};

}  // namespace Jiggum
