#pragma once
// A toy box with a mouth. A tap on its lid spits out one toy; held open, it spits until it has no more. What
// nobody plays with goes back into it.
#include <memory>

#include "modules/Creakhall/kitchen/KitchenToy.h"
#include "toolkit/motion/Spring.h"

namespace Creakhall {

class KitchenToyDispenser final : public Touchable {
 public:
  explicit KitchenToyDispenser(KitchenFloor& floor);
  const std::vector<std::unique_ptr<KitchenToy>>& Toys() const { return toys_; }
  // Any toy of the stock; none while too many lie about and are played with.
  KitchenToy* TakeToy();
  void ShootToy();

  float DistanceTo(Vector2 point) const override;
  void OnPress(int finger, Vector2 at) override;
  void OnMove(int finger, Vector2 at) override;
  void OnLift(int finger, bool tapped) override;

  void Tick(float seconds);
  Vector2 At() const;  // the middle of the box, beside the screen's edge
  float LidAngle() const { return lid_.value; }

 private:
  bool IsOpen() const { return lid_.value > 40; }

  KitchenFloor& floor_;
  std::vector<std::unique_ptr<KitchenToy>> toys_;
  Vector2 from_, finger_;
  Toolkit::Spring lid_;  // degrees
  float target_ = 0;
  float popped_ = 0, sinceShot_ = 0, time_ = 0;
  bool isTouched_ = false;
};

}  // namespace Creakhall
