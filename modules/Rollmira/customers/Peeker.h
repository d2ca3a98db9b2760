#pragma once
// The customer looks over the edge of the table, when somebody works there. Touched, it hides for a moment.
#include "modules/Rollmira/stations/Station.h"
#include "toolkit/bodies/LivingBody.h"
#include "toolkit/touch/STTouchProxy.h"

namespace Rollmira {

class Peeker final : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("station", station), f("figures", figures), f("hidden", hidden);
  }
  void Setup() override;
  void Tick() override;

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  engine::Ref<Station> station;
  std::vector<engine::Ref<Toolkit::LivingBody>> figures;  // in the order of the customers' ids
  engine::Vector3 hidden{0, -0.9f, 0}, home_;             // where it goes
  float up_ = 0, untilChange_ = 1.5f;
  bool peeks_ = false;
};

}  // namespace Rollmira
