#pragma once
// The big monster on the wall and its two trunks. Held by a finger, one sucks in whatever is before it, and
// the other blows, and spits out again what is in the belly.
#include "modules/Creakhall/kitchen/KitchenThing.h"
#include "toolkit/motion/Spring.h"

namespace Creakhall {

class KitchenBigMonster final : public Touchable {
 public:
  explicit KitchenBigMonster(KitchenFloor& floor) : floor_(floor) {}
  Vector2 At() const;  // beside the screen's edge
  void Add(KitchenThing& thing);
  KitchenThing* Get();  // whoever has been in there longest; none when it is empty
  size_t Count() const { return belly_.size(); }

  float DistanceTo(Vector2 point) const override;
  void OnPress(int finger, Vector2 at) override;  // in the eye
  void OnLift(int, bool) override {}

  void Tick(float seconds, Vector2 lookAt);
  void Paint(Pictures::FlatPainter& painter) const;
  void PaintGlass(Pictures::FlatPainter& painter) const;  // over what swims in it

 private:
  static constexpr size_t kEyes = 3;
  Vector2 Belly() const;
  Vector2 Eye(size_t index) const;
  float BellyRadius() const;
  KitchenFloor& floor_;
  std::vector<KitchenThing*> belly_;
  float shut_[kEyes] = {};  // seconds that an eye still hurts
  Vector2 look_;
  float time_ = 0, gulp_ = 0;
};

enum class VacuumStates { None, Suck, Blow };

class KitchenVacuum final : public Touchable {
 public:
  KitchenVacuum(KitchenFloor& floor, KitchenBigMonster& bigMonster, VacuumStates vacuumDirection);

  float DistanceTo(Vector2 point) const override;
  void OnPress(int finger, Vector2 at) override;
  void OnMove(int finger, Vector2 at) override;
  void OnLift(int finger, bool tapped) override;

  void Tick(float seconds);
  void Paint(Pictures::FlatPainter& painter) const;

 private:
  struct HosePoint {  // somebody on the way through
    KitchenThing* thing;
    Vector2 from;
    float way;  // 0 at the nozzle, 1 at the belly; below 0 it is just being swallowed
  };
  Vector2 Anchor() const;
  Vector2 Rest() const;
  Vector2 Forward() const;
  Vector2 PointAt(float way) const;
  void Swing(float seconds);
  void Suck(float seconds);
  void Blow(float seconds);
  void MovePoints(float seconds);
  void SpitOut(KitchenThing& thing);
  void PaintStream(Pictures::FlatPainter& painter) const;
  void PaintNozzle(Pictures::FlatPainter& painter) const;
  Color Skin() const;

  KitchenFloor& floor_;
  KitchenBigMonster& bigMonster_;
  VacuumStates vacuumDirection_;
  std::vector<HosePoint> points_;
  Toolkit::Spring2D nozzle_;
  Vector2 finger_;
  int holder_ = -1;
  float vacuumSpeed_ = 0, blowOutTimer_ = 0, cloggingTime_ = 0, hum_ = 0, time_ = 0;
  bool isVacuumOn_ = false;
};

}  // namespace Creakhall
