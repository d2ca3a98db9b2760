#pragma once
// Texts of any length in the room that a screen has for them.
#include <set>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/scene/Component.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/Text.h"
#include "framework/parents/screens/texts/LocalizedTextComponent.h"
#include "framework/parents/screens/texts/TextUnderline.h"

namespace MirelStore {

class View;

// One size for several texts: the largest at which all of them fit.
class TextSizeFitter : public engine::Component {
 public:
  void Add(engine::Ref<engine::Text> value);
  void Add(const std::vector<engine::Ref<engine::Text>>& values);
  void Remove(engine::Ref<engine::Text> value);
  void Clear();
  void Invalidate();  // fits in the next frame
  void Apply();
  const std::vector<engine::Ref<engine::Text>>& Values() const { return m_Values; }

 private:
  engine::Routine ApplyAsync();
  std::vector<engine::Ref<engine::Text>> m_Values;
  engine::Routine m_Pending;
};

// One text of a screen, which may be drawn by several components.
struct TextElementData {
  engine::Ref<engine::Text> m_Text;
  int m_FontSizeOffset = 0;                    // from the common size
  engine::Ref<TextUnderline> m_StrikeoutLine;  // goes through the middle
  void Fields(engine::FieldVisitor& f) {
    f("m_Text", m_Text), f("m_FontSizeOffset", m_FontSizeOffset), f("m_StrikeoutLine", m_StrikeoutLine);
  }
};
struct TextElement {
  std::vector<TextElementData> m_TextElementData;
  void Fields(engine::FieldVisitor& f) { f("m_TextElementData", m_TextElementData); }
};

// The same for the texts of a screen, with each repaint.
class ViewEqualTextResizerComponent : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnStart() override { RunResizeTextFields(); }
  void RunResizeTextFields();

 private:
  engine::Routine Resize();
  void LimitWidth();
  std::vector<TextElementData*> AllData();
  int m_MinimumFontSize = 12, m_MaximumFontSize = 26;
  bool m_HasMaxWidth = false;
  float m_MaxWidth = 0;
  std::vector<TextElement> m_TextElements;
  engine::Routine m_Resizing;
  bool HasInitialized = false;
  float StartPreferredWidth = -1, StartFlexibleWidth = -1;
};

// What doesn't fit ends with "...".
class TruncateTextWithEllipsis : public engine::Component {
 public:
  void OnCreate() override;
  void OnStart() override { Run(); }
  void OnDisable() override { StopRoutine(m_Running); }
  // The longest beginning of the text that fits with the dots; all of it when it fits as it is.
  static std::string Truncate(const engine::Text& text);

 private:
  void Run();
  engine::Routine Impl();
  engine::Routine m_Running;
};

// As wide as its text, within limits.
class TextMinMaxConstraint : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnEnable() override;

 private:
  float m_MinWidth = 0, m_MaxWidth = 0;
  engine::Ref<engine::Text> m_TextField;
};

// Wants to be as wide as a text elsewhere.
class MatchLayoutElementWidthToTextWidthComponent : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_Text", m_Text); }
  void OnCreate() override;

 private:
  engine::Routine Match();
  engine::Ref<engine::Text> m_Text;
  engine::Routine m_Matching;
};

class SetMinWidthToPreferredWidth : public engine::Component {
 public:
  void OnFrame() override;
};

// Line spacing and room above and below, by font size.
class FigmaToHostTextfieldComponent : public engine::Component {
 public:
  struct FontSizeToPadding {
    int fontSize = 0, textboxPadding = 0;
    float lineSpacing = 1;
    void Fields(engine::FieldVisitor& f) {
      f("fontSize", fontSize), f("textboxPadding", textboxPadding), f("lineSpacing", lineSpacing);
    }
    bool operator==(const FontSizeToPadding&) const = default;
  };
  void Fields(engine::FieldVisitor& f) override;
  void OnEnable() override;
  void OnDisable() override;
  void OnDirtyLayout();
  const std::vector<FontSizeToPadding>& FontSizeToPaddings() const { return m_FontSizeToPaddingList; }

 private:
  engine::Routine AdjustTextboxPadding();
  engine::Ref<engine::Text> m_Text;
  engine::Ref<engine::LayoutElement> m_LayoutElement;
  std::vector<FontSizeToPadding> m_FontSizeToPaddingList{{46, 5, 1.0f}, {42, 4, 1.0f}, {36, 6, 1.1f},
                                                         {30, 5, 1.1f}, {26, 4, 1.1f}, {22, 3, 1.1f},
                                                         {20, 3, 1.1f}};
  engine::Routine m_Adjustment;
  engine::Listening heard_;
};

// One size a language for several texts.
class LocalizedFontSize : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnEnable() override;
  void OnDisable() override;
  void OnStart() override { UpdateFontSizes(); }
  int GetFontSize() const;
  void UpdateFontSizes();

 private:
  struct LanguageOverride {
    MirelLocalization::LanguageKey m_LanguageKey = MirelLocalization::LanguageKey::English;
    int m_FontSize = 0;
    void Fields(engine::FieldVisitor& f) { f("m_LanguageKey", m_LanguageKey), f("m_FontSize", m_FontSize); }
  };
  void OnLocaleDidChange(const MirelLocalization::Locale&, const MirelLocalization::Locale&) {
    UpdateFontSizes();
  }
  int m_DefaultSize = 30;
  std::vector<engine::Ref<engine::Text>> m_TextFields;
  std::vector<LanguageOverride> m_LanguageOverrides;
  engine::Listening heard_;
};

}  // namespace MirelStore
