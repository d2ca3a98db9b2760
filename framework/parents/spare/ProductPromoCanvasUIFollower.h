#pragma once
// Ties a thing of the world to a canvas.
#include "engine/ui/RectTransform.h"

namespace MirelProductPromo {

// Keeps its object on a point of a canvas.
class ProductPromoCanvasUIFollower : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("m_CanvasUIPointRectTransform", m_CanvasUIPointRectTransform);
  }
  void OnLateFrame() override;

 private:
  engine::Ref<engine::RectTransform> m_CanvasUIPointRectTransform;
};

}  // namespace MirelProductPromo
