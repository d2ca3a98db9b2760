/*
 * Draws a debug page that can replace the menu's clock, rebuild the menu and list each configured
 * module with its rule's answer. The typed date is the shared state: on each draw it is parsed and
 * passed to DateTimeProvider before the library is listed, so rules that read that clock answer
 * for the date just set. The list asks the rules directly, while the menu itself follows when it
 * is built again.
 */
#include "app/menu/scene/MenuDevUI.h"

#include "app/menu/library/DateTimeProvider.h"
#include "engine/gui/Gui.h"
#include "framework/base/values/DateTimeUtil.h"
#include "framework/debug/overlay/DevUI.h"

using namespace engine;
using MirelUtils::DateTimeUtil;

namespace VornaletBundle {

static const Color kYes{0, 1, 0, 1}, kNo{1, 0, 0, 1}, kCustom{1, 0.92156863f, 0.015686275f, 1};

// The layout looks at styles again when the page is drawn.
static const GuiStyle* LabelStyle() {
  // Made at the first call rather than at program start, when the skin may not exist yet. It
  // changes a copy, so the shared skin keeps its own label.
  static const GuiStyle style = [] {
    GuiStyle made = Gui::Skin().label;
    made.fontStyle = FontStyle::kBold;
    made.normal.text = {0.5f, 0.125f, 0.5f, 1};
    return made;
  }();
  return &style;
}
static const GuiStyle* ActionButtonStyle() {
  static const GuiStyle style = [] {
    GuiStyle made = Gui::Skin().button;
    made.fixedHeight = 60;
    made.alignment = TextAnchor::kMiddleLeft;
    return made;
  }();
  return &style;
}

static void ColoredLabel(const std::string& text, const Color& color, const GuiSize& size = {}) {
  // The tint is global to the Gui, so the former one is put back for whatever is drawn next.
  Color before = std::exchange(Gui::tint, color);
  Gui::Label(text, size);
  Gui::tint = before;
}

void MenuDevUI::OnStart() {
  MirelDebug::DevUI::AddPage("Menu", this, {this, &MenuDevUI::OnDrawDevUI}, {}, false, true);
}

void MenuDevUI::OnDrawDevUI(MirelDebug::DevUIPage&) {
  if (!m_MenuController) return;
  DrawDateTime();
  DrawActionButtons();
  DrawLibrary();
}

void MenuDevUI::DrawDateTime() {
  // Parsed before the text field below is drawn, so an edit takes effect on the next draw.
  std::optional<int64_t> date = DateTimeUtil::TryParse(CustomDateTime);
  // Read before the clock is switched at the end, so the label can show the former clock for one
  // draw.
  std::string now = DateTimeUtil::ToString(DateTimeProvider::Now());
  Gui::BeginVertical(&Gui::Skin().box);
  Gui::BeginHorizontal();
  Gui::Label("Date Time", {.width = 100}, LabelStyle());
  // Yellow marks a custom date. Text that isn't a date shows the system's time in red, and an
  // empty field shows it in the usual tint.
  if (date)
    ColoredLabel("Using custom date time: " + now, kCustom);
  else
    ColoredLabel("Using system date time: " + now, CustomDateTime.empty() ? Gui::tint : kNo);
  Gui::EndHorizontal();
  Gui::BeginHorizontal();
  Gui::Label("", {.width = 100}, LabelStyle());
  CustomDateTime = Gui::TextField(CustomDateTime);
  if (Gui::Button("X", {.width = 30})) CustomDateTime.clear();
  Gui::EndHorizontal();
  Gui::EndVertical();
  // Clearing the field or typing something unreadable gives the clock back to the system.
  if (!date) return DateTimeProvider::UseSystem();
  DateTimeProvider::UseCustom();
  // Set again on each draw, so the clock keeps returning to the typed date.
  DateTimeProvider::SetNow(*date);
}

void MenuDevUI::DrawActionButtons() {
  Gui::BeginVertical(&Gui::Skin().box);
  Gui::Label("Actions", {.width = 100}, LabelStyle());
  // If the view is hidden, the rebuild waits until the store closes.
  if (Gui::Button("Rebuild Menu", {}, ActionButtonStyle())) m_MenuController->RebuildMenu();
  Gui::EndVertical();
}

void MenuDevUI::DrawLibrary() {
  const GuiSize column{.width = 150};
  auto row = [&](const std::string& module, const std::string& rule, const Color& color) {
    Gui::BeginHorizontal();
    Gui::Label(module, column);
    ColoredLabel(rule, color, column);
    Gui::EndHorizontal();
  };
  Gui::BeginVertical(&Gui::Skin().box);
  Gui::Label("Library", {.width = 100}, LabelStyle());
  row("Module", "Visibility", Gui::tint);
  if (!m_MenuController->MenuModuleLibrary())
    Gui::Label("Library is missing or not a MenuModuleLibraryInfo");
  else
    for (const MenuModuleConfig& config : m_MenuController->MenuModuleLibrary()->MenuModuleConfigs()) {
      // Entries without a module get no row, but modules hidden by their rule do.
      if (!config.m_MenuModule) continue;
      std::string module = config.m_MenuModule->Identifier();
      // No rule means always visible, shown as "<null>". A rule without a name appears under the
      // class name of its actual type, in green when it lets the module through and red when not.
      const EligibilityRule* rule = config.m_VisibilityRule.Get();
      if (!rule)
        row(module, "<null>", Gui::tint);
      else
        row(module, rule->Name().empty() ? ClassName(typeid(*rule)) : rule->Name(),
            rule->IsEligible(module) ? kYes : kNo);
    }
  Gui::EndVertical();
}

}  // namespace VornaletBundle
