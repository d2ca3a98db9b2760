#pragma once
// A text in a rectangle.
#include "engine/text/TextLayout.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/UiLayout.h"

namespace engine {

class Text : public Graphic, public ILayoutElement {
 public:
  void Fields(FieldVisitor& f) override;
  void OnLoaded() override;

  const std::string& GetText() const { return m_Text; }
  void SetText(const std::string& text) { Set(m_Text, text); }
  Ref<Font> GetFont() const { return m_Font; }  // none: the default
  void SetFont(Ref<Font> font) { Set(m_Font, font); }
  int FontSize() const { return m_FontSize; }
  void SetFontSize(int size) { Set(m_FontSize, size); }
  FontStyle Style() const { return m_FontStyle; }
  void SetStyle(FontStyle style) { Set(m_FontStyle, style); }
  void SetLineSpacing(float spacing) { Set(m_LineSpacing, spacing); }
  TextAnchor Alignment() const { return m_Alignment; }
  void SetAlignment(TextAnchor alignment) { Set(m_Alignment, alignment); }
  void SetSupportsRichText(bool rich) { Set(m_RichText, rich); }
  HorizontalWrap HorizontalOverflow() const { return m_HorizontalOverflow; }
  bool BestFit() const { return m_BestFit; }
  void SetBestFit(bool fit) { Set(m_BestFit, fit); }
  int BestFitMinSize() const { return m_MinSize; }
  void SetBestFitMinSize(int size) { Set(m_MinSize, size); }
  int BestFitMaxSize() const { return m_MaxSize; }

  // What this text, or another one in its place, is laid out with in so much room.
  TextSettings SettingsFor(Vector2 extents) const;
  // In its rectangle. Costs nothing again while nothing changes.
  std::shared_ptr<const TextLayout> GetLayout() const;
  // The size that best fit chose, or the font size.
  float ChosenFontSize() const { return GetLayout()->FontSize(); }
  // Pixels a canvas unit.
  float PixelsPerUnit() const;

  float MinWidth() const override { return 0; }
  float MinHeight() const override { return 0; }
  float PreferredWidth() const override;
  float PreferredHeight() const override;
  Ref<Texture> MainTexture() const override { return glyphs_; }

 protected:
  void FillMesh(UiMesh& mesh) override;

 private:
  template <class T>
  void Set(T& field, const T& value) {
    if (field == value) return;
    field = value;
    MarkGeometryDirty();
    MarkLayoutDirty();
  }

  std::string m_Text;
  Ref<Font> m_Font;
  int m_FontSize = 14, m_MinSize = 10, m_MaxSize = 40;
  FontStyle m_FontStyle = FontStyle::kNormal;
  float m_LineSpacing = 1;
  TextAnchor m_Alignment = TextAnchor::kUpperLeft;
  bool m_RichText = true, m_BestFit = false, m_WholeWords = false;
  HorizontalWrap m_HorizontalOverflow = HorizontalWrap::kWrap;
  VerticalWrap m_VerticalOverflow = VerticalWrap::kTruncate;
  Ref<Texture> glyphs_;
};

}  // namespace engine
