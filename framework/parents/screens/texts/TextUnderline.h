#pragma once
// Lines under texts, or through them, and text boxes as high as the designs have them.
#include <vector>

#include "engine/core/Fields.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/Text.h"

namespace engine {
class Graphic;
class RectTransform;
}  // namespace engine

namespace MirelStore {

// Under the last line of the text, as long as that one. A padding below 0 moves it up into the text.
class TextUnderline : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnLateFrame() override;
  void SetPadding(float padding) { m_Padding = padding; }
  engine::Ref<engine::RectTransform> Line() const { return m_UnderlineTransform; }
  void RebuildUnderline();
  // Keeps the pivot where it is.
  static void SetRectTransformSize(engine::RectTransform& rectTransform, engine::Vector2 size);

 private:
  struct TextUnderlineState {
    std::string text;
    float previousFontValue = 0, lineHeight = 0, padding = 0, width = 0;
    engine::TextAnchor previousTextAnchor{};
    engine::Color previousTextColor;
    engine::Vector3 position;
    bool operator==(const TextUnderlineState& other) const;
  };
  void CreateUnderlineObject();
  float m_LineHeight = 3, m_Padding = 0;
  engine::Ref<engine::Text> m_Text;
  engine::Ref<engine::Graphic> m_UnderlineImage;
  engine::Ref<engine::RectTransform> m_UnderlineTransform;
  TextUnderlineState m_PreviousState;
};

}  // namespace MirelStore
