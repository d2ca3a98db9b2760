#include "app/menu/scene/MenuDevUI.h"

#include "app/menu/library/DateTimeProvider.h"
#include "engine/gui/Gui.h"
#include "framework/mirelutils/DateTimeUtil.h"

using namespace engine;
using MirelUtils::DateTimeUtil;

namespace VornaletBundle {

static const Color kYes{0, 1, 0, 1}, kNo{1, 0, 0, 1}, kCustom{1, 0.92156863f, 0.015686275f, 1};

static GuiStyle LabelStyle() {
  GuiStyle style = Gui::Skin().label;
  style.fixedWidth = 100, style.fontStyle = FontStyle::kBold, style.normal.text = {0.5f, 0.125f, 0.5f, 1};
  return style;
}

static void ColoredLabel(const std::string& text, const Color& color, const GuiSize& size = {}) {
  Color before = std::exchange(Gui::tint, color);
  Gui::Label(text, size);
  Gui::tint = before;
}

void MenuDevUI::OnDrawDevUI() {
  if (!m_MenuController) return;
  DrawDateTime();
  DrawActionButtons();
  DrawLibrary();
}

// How far the clock on the wall is ahead of Greenwich.
static int64_t ZoneOffset() {
  constexpr int64_t kMinute = 60'000;
  return (DateTimeUtil::Now() - DateTimeUtil::UtcNow() + kMinute / 2) / kMinute * kMinute;
}

void MenuDevUI::DrawDateTime() {
  GuiStyle label = LabelStyle();
  std::optional<int64_t> date = DateTimeUtil::TryParse(CustomDateTime);
  std::string now = DateTimeUtil::ToString(DateTimeProvider::UtcNow() + ZoneOffset());
  Gui::BeginVertical(&Gui::Skin().box);
  Gui::BeginHorizontal();
  Gui::Label("Date Time", {}, &label);
  if (date) ColoredLabel("Using custom date time: " + now, kCustom);
  else ColoredLabel("Using system date time: " + now, CustomDateTime.empty() ? Gui::tint : kNo);
  Gui::EndHorizontal();
  Gui::BeginHorizontal();
  Gui::Label("", {}, &label);
  CustomDateTime = Gui::TextField(CustomDateTime);
  if (Gui::Button("X", {.width = 30})) CustomDateTime.clear();
  Gui::EndHorizontal();
  Gui::EndVertical();
  if (date) DateTimeProvider::UseCustom(*date - ZoneOffset());
  else DateTimeProvider::UseSystem();
}

void MenuDevUI::DrawActionButtons() {
  GuiStyle label = LabelStyle(), button = Gui::Skin().button;
  button.fixedHeight = 60, button.alignment = TextAnchor::kMiddleLeft;
  Gui::BeginVertical(&Gui::Skin().box);
  Gui::Label("Actions", {}, &label);
  if (Gui::Button("Rebuild Menu", {}, &button)) m_MenuController->RebuildMenu();
  Gui::EndVertical();
}

void MenuDevUI::DrawLibrary() {
  GuiStyle label = LabelStyle();
  const GuiSize column{.width = 150};
  auto row = [&](const std::string& module, const std::string& rule, const Color& color) {
    Gui::BeginHorizontal();
    Gui::Label(module, column);
    ColoredLabel(rule, color, column);
    Gui::EndHorizontal();
  };
  Gui::BeginVertical(&Gui::Skin().box);
  Gui::Label("Library", {}, &label);
  row("Module", "Visibility", Gui::tint);
  if (!m_MenuController->MenuModuleLibrary()) Gui::Label("Library is missing or not a MenuModuleLibraryInfo");
  else
    for (const MenuModuleConfig& config : m_MenuController->MenuModuleLibrary()->MenuModuleConfigs()) {
      if (!config.m_MenuModule) continue;
      std::string module = config.m_MenuModule->Identifier();
      if (const RuleRef& rule = config.m_VisibilityRule) row(module, rule->Name(), rule->IsEligible(module) ? kYes : kNo);
      else row(module, "<null>", Gui::tint);
    }
  Gui::EndVertical();
}

}  // namespace VornaletBundle
