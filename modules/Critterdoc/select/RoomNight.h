#pragma once
// How the strip of waiting rooms grows dark with the clinic: its light turns blue, and in every room a lamp
// goes on.
#include "toolkit/rooms/RoomView.h"

namespace Critterdoc {

class RoomNight : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override {
    night_.Fields(f);
    f("lamp", lamp_);
  }
  void OnLateFrame() override;

 private:
  Toolkit::RoomLight night_;
  Toolkit::RoomLight::Lamp lamp_;  // of each room, from its middle
  bool isNight_ = false;
};

}  // namespace Critterdoc
