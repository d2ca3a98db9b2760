#pragma once
// The big monster's two trunks hang through the ceiling. Held by a finger, one sucks in whatever is before
// it, and the other blows, and spits out again what is in the belly.
#include "modules/Creakhall/kitchen/KitchenBelly.h"
#include "toolkit/motion/Spring.h"

namespace Creakhall {

enum class VacuumStates { None, Suck, Blow };

class KitchenVacuum final : public Touchable {
 public:
  KitchenVacuum(KitchenFloor& floor, KitchenBelly& belly, VacuumStates vacuumDirection);

  bool IsOn() const { return isVacuumOn_; }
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
  void Swallow(KitchenThing& thing);
  void SpitOut(KitchenThing& thing);
  void PaintStream(Pictures::FlatPainter& painter) const;
  void PaintNozzle(Pictures::FlatPainter& painter) const;
  Color Skin() const;

  KitchenFloor& floor_;
  KitchenBelly& belly_;
  VacuumStates vacuumDirection_;
  std::vector<HosePoint> points_;
  Toolkit::Spring2D nozzle_;
  Vector2 finger_;
  int holder_ = -1;
  float vacuumSpeed_ = 0, blowOutTimer_ = 0, cloggingTime_ = 0, hum_ = 0, time_ = 0;
  bool isVacuumOn_ = false;
};

}  // namespace Creakhall
