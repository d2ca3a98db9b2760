#pragma once
// Fills the text of its object from the string tables, again with each repaint of its screen.
#include "engine/scene/Component.h"
#include "engine/ui/Text.h"
#include "framework/texts/LocalizedStringReference.h"

namespace MirelStore {

class View;
class ViewListener;

class LocalizedTextComponent : public engine::Component {
 public:
  enum class ExecutionMode { Auto, Manual };  // Manual: code sets the text
  using Definition = MirelLocalization::LocalizedStringDefinition;
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnStart() override { Initialize(); }

  const engine::Ref<Definition>& LocalizedStringDefinition() const { return m_LocalizedStringDefinition; }
  engine::Ref<engine::Text> HostText();
  float PreferredTextWidth() { return HostText() ? m_HostText->PreferredWidth() : 0; }
  float PreferredTextHeight() { return HostText() ? m_HostText->PreferredHeight() : 0; }
  std::string Text() { return HostText() ? GetText() : std::string(); }
  void SetTextByCode(const std::string& text);
  engine::Color Color();
  void SetColor(const engine::Color& color);
  void SetHighlightColor(const engine::Color& highlightColor);
  void Repaint();

 protected:
  virtual std::string GetText() const { return m_HostText->GetText(); }
  virtual void SetText(const std::string& text);

 private:
  void Initialize();
  void OnViewRepaint(View&) { Repaint(); }

  ExecutionMode m_ExecutionMode = ExecutionMode::Auto;
  engine::Ref<Definition> m_LocalizedStringDefinition;
  engine::Ref<engine::Text> m_HostText;  // none: the one on its object
  bool m_UseHighlightColor = false, m_InsertProductLineAppName = false, m_IsInitialized = false;
  bool m_OneLine = false;  // with wholeWords, a long text is smaller instead of broken
  engine::Color m_HighlightColor;
  engine::Ref<ViewListener> m_ViewListener;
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
