#pragma once
// A pile of other plates. A tap brings the upper one; what lies on the plate hops over.
#include "engine/render/Renderer.h"
#include "modules/Rollmira/stations/ServingStation.h"

namespace Rollmira {

class PlateSwitching : public Touchable {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Tick() override;
  engine::Ref<Touchable> TakeTouch(engine::Vector2 at) override;
  int TouchOrder() const override { return 60; }

 private:
  engine::Ref<ServingStation> station;
  engine::Ref<engine::SpriteRenderer> plate;
  std::vector<engine::Ref<engine::SpriteRenderer>> pile;  // the upper one first
  std::vector<engine::Ref<engine::Sprite>> presentationPlates;
  size_t selected_ = 0;
  float scale_ = 1;
};

}  // namespace Rollmira
