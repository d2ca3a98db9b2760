#pragma once
// A corridor has more lamps than a room can show at once: only those near the camera shine, and they come and
// go unnoticed.
#include "toolkit/rooms/RoomView.h"

namespace Creakhall {

class CorridorLights : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("view", view), f("lamps", lamps); }
  void OnLateFrame() override;

 private:
  engine::Ref<Toolkit::RoomView> view;
  std::vector<Toolkit::RoomLight::Lamp> lamps;
};

}  // namespace Creakhall
