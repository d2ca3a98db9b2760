#pragma once
// Leaps out of the sea now and then, beside the island.
#include "engine/scene/Component.h"

namespace Gizmoro {

class Fish : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;
  void JumpOver();  // it waits for its next one

 private:
  void Leap();
  float repeatInterval = 3, randomizationTime = 1, timer_ = 0, flight_ = 1;
  engine::Vector3 from_;
};

}  // namespace Gizmoro
