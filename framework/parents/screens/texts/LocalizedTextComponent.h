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

}  // namespace MirelStore
