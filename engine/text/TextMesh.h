#pragma once
// A text in the world. Its anchor is the point of the text that lies at the object's place.
#include "engine/render/Renderer.h"
#include "engine/text/TextLayout.h"

namespace engine {

class TextMesh : public Renderer {
 public:
  void Fields(FieldVisitor& f) override;
  void OnLoaded() override { mesh_ = nullptr; }

  const std::string& Text() const { return m_Text; }
  void SetText(const std::string& text) { Set(m_Text, text); }
  void SetCharacterSize(float size) { Set(m_CharacterSize, size); }  // the font size in world units
  const Color& GetColor() const { return m_Color; }
  void SetColor(const Color& color) { Set(m_Color, color); }
  TextAnchor Anchor() const { return m_Anchor; }
  void SetAnchor(TextAnchor anchor) { Set(m_Anchor, anchor); }
  void SetLineSpacing(float spacing) { Set(m_LineSpacing, spacing); }
  FontStyle Style() const { return m_FontStyle; }
  void SetStyle(FontStyle style) { Set(m_FontStyle, style); }
  const Ref<Font>& GetFont() const { return m_Font; }  // none: the default
  void SetFont(const Ref<Font>& font) { Set(m_Font, font); }

  Bounds WorldBounds() const override;  // of the text as it is set now
  void Submit(DrawList& list, const Camera& camera) override;

 private:
  template <class T>
  void Set(T& field, const T& value) {
    if (field == value) return;
    field = value;
    mesh_ = nullptr;
  }
  Ref<Material> DefaultMaterial() const override;
  std::shared_ptr<const TextLayout> GetLayout() const;
  int PixelsOnScreen(const Camera& camera) const;

  std::string m_Text;
  float m_CharacterSize = 1, m_LineSpacing = 1;
  Color m_Color{1, 1, 1, 1};
  TextAnchor m_Anchor = TextAnchor::kMiddleCenter;
  FontStyle m_FontStyle = FontStyle::kNormal;
  Ref<Font> m_Font;

  Ref<Mesh> mesh_;  // none: to be made
  Ref<Texture> glyphs_;
  int pixels_ = 0;  // the font size at which the glyphs were drawn
};

}  // namespace engine
