#pragma once
// In the evening the lanterns are lit, and the light is warm and dim. Stays as it was when the child came.
#include "toolkit/loop/MasterBehaviour.h"
#include "toolkit/rooms/RoomView.h"

namespace Rollmira {

class EveningLight final : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  static bool IsEvening(int hour, int from, int until) { return hour >= from || hour < until; }

 private:
  using Thing = engine::Ref<engine::SceneObject>;
  engine::Ref<Toolkit::RoomView> view;
  Toolkit::RoomLight evening;
  std::vector<Thing> shownByDay, shownInTheEvening;
  int from = 18, until = 6;  // hours
};

}  // namespace Rollmira
