/*
 * Writes a localized string into a text and dresses it on the way with highlight colours, the
 * app's name and unbreakable spaces. In Auto mode the start and each repaint of the view lead to
 * Repaint, which looks the string up anew; in Manual mode they write nothing and SetTextByCode
 * supplies it. Both ways end in SetText.
 */
#include "framework/parents/screens/texts/LocalizedTextComponent.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "framework/parents/screens/texts/TextUtil.h"
#include "framework/parents/screens/views/ViewListener.h"
#include "framework/texts/LocalizationUtil.h"

using namespace engine;
using MirelLocalization::Locale;

namespace MirelStore {

void LocalizedTextComponent::Fields(FieldVisitor& f) {
  f("m_ExecutionMode", m_ExecutionMode);
  f("m_LocalizedStringDefinition", m_LocalizedStringDefinition);
  f("m_HostText", m_HostText);
  f("m_UseHighlightColor", m_UseHighlightColor);
  f("m_HighlightColor", m_HighlightColor);
  f("m_InsertProductLineAppName", m_InsertProductLineAppName);
  f("m_ViewListener", m_ViewListener);
  f("m_OneLine", m_OneLine);
}

void LocalizedTextComponent::OnCreate() {
  if (m_ExecutionMode == ExecutionMode::Manual) return;
  if (!m_ViewListener) m_ViewListener = &ViewListener::Of(*this);
  m_ViewListener->ViewRepaintImpl = {this, &LocalizedTextComponent::OnViewRepaint};
}

void LocalizedTextComponent::Initialize() {
  // The flag is set before the repaint, so this work is done once, whoever comes first: the start,
  // a getter or a setter.
  if (std::exchange(m_IsInitialized, true)) return;
  if (!m_HostText) m_HostText = Get<engine::Text>();
  Repaint();
}

Ref<Text> LocalizedTextComponent::HostText() {
  Initialize();
  return m_HostText;
}

void LocalizedTextComponent::Repaint() {
  if (m_ExecutionMode == ExecutionMode::Manual) return;
  if (!m_LocalizedStringDefinition)
    return Log::Warning(
        "[LocalizedTextComponent] No LocalizedStringDefinition has been set, text could not be updated after "
        "repaint " +
        OwnerName());
  m_IsInitialized = true;  // a start after this changes nothing
  if (!m_HostText) m_HostText = Get<engine::Text>();
  SetText(MirelLocalization::LocalizationUtil::GetString(m_LocalizedStringDefinition->Key(),
                                                         m_LocalizedStringDefinition->DefaultValue()));
}

void LocalizedTextComponent::SetTextByCode(const std::string& text) {
  // Starts first, since a later start would paint the definition over this text.
  Initialize();
  if (m_ExecutionMode != ExecutionMode::Manual)
    Log::Warning(
        "[LocalizedTextComponent] Setting text on a LocalizedTextComponent not set to manual, the text will "
        "likely be overriden. (" +
        OwnerName() + ")");
  SetText(text);
}

void LocalizedTextComponent::SetText(const std::string& text) {
  if (!m_HostText) return;
  std::string shown = m_UseHighlightColor ? TextUtil::ReplaceBoldInString(text, m_HighlightColor, true)
                                          : TextUtil::RemoveBoldInString(text, true);
  // The name goes in before the next step, so that its own spaces and hyphens are bound too.
  if (m_InsertProductLineAppName) shown = TextUtil::InsertProductLineAppNameInString(shown);
  // No-break spaces, and a word joiner after each hyphen, leave no place to wrap: "a b-c" stays
  // whole.
  if (m_OneLine) shown = Replace(Replace(shown, " ", "\u00a0"), "-", "-\u2060");
  m_HostText->SetText(shown);
}

// --- Colours

Color LocalizedTextComponent::Color() {
  if (HostText()) return m_HostText->GetColor();
  Log::Warning("[LocalizedTextComponent] Could not get text color. Could not find text.");
  return {0, 0, 0, 1};
}
void LocalizedTextComponent::SetColor(const engine::Color& color) {
  if (HostText()) m_HostText->SetColor(color);
}
void LocalizedTextComponent::SetHighlightColor(const engine::Color& highlightColor) {
  m_HighlightColor = highlightColor;
  m_UseHighlightColor = true;
  // The first Initialize repaints by itself, so either branch paints once. In Manual mode neither
  // does, and the colour waits for the next SetTextByCode.
  m_IsInitialized ? Repaint() : Initialize();
}

}  // namespace MirelStore
