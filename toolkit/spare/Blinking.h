#pragma once
// For figures with eyes that are objects of their own.
#include "engine/core/Fields.h"
#include "engine/scene/Component.h"

namespace Toolkit {

// Closes its eyes now and then, all at once.
class Blinking : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("eyes", eyes), f("interval", interval); }
  void OnFrame() override;

 private:
  std::vector<engine::Ref<engine::SceneObject>> eyes;
  engine::Vector2 interval{1.5f, 5};  // seconds
  float left_ = 2;                    // until the next time
};

}  // namespace Toolkit
