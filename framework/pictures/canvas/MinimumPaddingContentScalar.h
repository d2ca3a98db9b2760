#pragma once
// Shrinks its content, in its proportions, until there is room at both of its sides. It never makes it
// larger.
#include "engine/core/Fields.h"
#include "engine/ui/LayoutElement.h"

namespace MirelUI {

class MinimumPaddingContentScalar : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void ScaleContent();
  float CalculateWidth();  // what fits; 0 when nothing does
  float CalculateHeight();
  engine::RectTransform* RectTransform();

 private:
  float m_MinHorizontalPadding = 40;
  engine::Ref<engine::LayoutElement> m_LayoutElement;  // gets the size; none: the content itself
  engine::Ref<engine::RectTransform> m_RectTransform;
  engine::Vector2 m_OriginalSize;
};

}  // namespace MirelUI
