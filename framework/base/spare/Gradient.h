#pragma once
// Makes its object a square that runs from one colour to another.
#include "engine/core/Fields.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

namespace engine {
class Mesh;
}

namespace MirelUtils {

class Gradient : public engine::Component {
 public:
  enum class GradientOrientation { Horizontal, Vertical };
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;
  void OnDestroy() override;

  GradientOrientation Orientation = GradientOrientation::Vertical;
  engine::Color From{0, 0, 0, 1}, To{1, 1, 1, 1};  // from the left, or from the top

 private:
  engine::Ref<engine::Mesh> m_Mesh;
};

}  // namespace MirelUtils
