#pragma once
// How the strip of waiting rooms grows dark with the clinic: its light turns blue, and in every room a lamp
// goes on.
#include "engine/render/Material.h"
#include "toolkit/rooms/RoomView.h"

namespace Critterdoc {

class RoomNight : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override {
    night_.Fields(f);
    f("lamp", lamp_), f("figures", figures_);
  }
  void OnLateFrame() override;

 private:
  void LightSleepers();
  Toolkit::RoomLight night_;
  Toolkit::RoomLight::Lamp lamp_;          // seen from that of each room
  engine::Ref<engine::Material> figures_;  // by day they have an even light of their own
  bool isNight_ = false;
};

}  // namespace Critterdoc
