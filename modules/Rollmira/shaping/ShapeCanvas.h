#pragma once
// A blackboard on which a child draws a hole for the machine, with one stroke.
#include "engine/render/LineRenderer.h"
#include "modules/Rollmira/shaping/Shape.h"
#include "modules/Rollmira/shaping/ShapePanelControls.h"

namespace Rollmira {

class ShapeCanvas final : public ShapeToolGUI {
 public:
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;
  void OnTouchStart(STTouch& touch) override;
  void OnTouchUpdate(STTouch& touch) override;
  void OnTouchEnd(STTouch& touch) override;
  void SetShape(const Shape& shape);  // shows it

 private:
  static constexpr size_t BUFFER_SIZE = 300;
  Vector3 TouchToWorld(const STTouch& touch) const;
  void AddPoint();
  void ShowLine(bool isClosed) const;
  engine::Ref<engine::LineRenderer> lineRenderer;
  std::vector<Vector3> points_, prevPoints_;  // as the line has them; what stood there before
  Vector3 pen_, lastAddedPoint_;
};

}  // namespace Rollmira
