#pragma once
// What wears off with treatment, and the tools that treat it.
#include "modules/Critterdoc/before/Tools.h"

namespace Before {

// Something on the animal that wears off with treatment; or comes with it, as a bandage does.
class DirtSpots : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("power", power), f("radius", radius), f("comes", comes); }
  void OnStart() override { full_ = power; }
  bool IsGone() const { return power <= 0; }
  bool IsNear(engine::Vector2 point) const {
    return engine::Distance(Owner().Position().XY(), point) < radius;
  }
  bool ModPower(float by);  // true when it has just gone

 private:
  float power = 2.5f, radius = 0.75f, full_ = 1;
  bool comes = false;
};

// Rubs its spots away: a swab, a brush, cream.
class Cotton : public Tool {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnTouchMove(const VTouch& touch) override;
  void OnTouchFinish(const VTouch& touch) override;

 private:
  std::vector<engine::Ref<DirtSpots>> spots;
  engine::Vector2 tip;
};

// Drips for as long as it is held.
class FlaskNew : public Tool {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;

 private:
  struct Drop {
    engine::Ref<engine::SceneObject> object;
    float speed = 0;
  };
  bool Falls(Drop& drop);
  std::vector<engine::Ref<DirtSpots>> spots;
  engine::Ref<engine::SceneObject> drop;
  engine::Vector2 tip;
  float liquidDelay = 0.25f, next_ = 0;
  std::vector<Drop> drops_;
};

}  // namespace Before
