#pragma once
// Rocks to the left and the right: so fast, and by so many degrees.
#include "engine/core/Fields.h"
#include "engine/scene/Component.h"

namespace Toolkit {

class BopAnimation : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("speed", speed), f("bopAmount", bopAmount); }
  void OnStart() override;
  void OnFrame() override;

 private:
  float speed = 5, bopAmount = 10, timer_ = 0;
};

}  // namespace Toolkit
