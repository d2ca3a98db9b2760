/*
 * Draws the settings page and answers with what was chosen there. MakePopups comes first, as the
 * styles and the size that it stores also serve the popups of the message groups, which are made
 * on first use. Draw puts the popups into the page's scroll view, and PostDraw draws the same ones
 * again on top, from the places that Draw left in them. Scale and docking live only in the popups'
 * indices, while the message limit and the toast levels go to the console.
 */
#include "framework/debug/overlay/DevUISettings.h"

#include <algorithm>

#include "engine/core/Text.h"
#include "framework/pictures/artboard/ScreenUtility.h"

using namespace engine;

namespace MirelDebug {

static constexpr float kLabelWidth = 200, kPopupWidth = 100;
static constexpr float kScalePresets[] = {1, 0.5f, 0.75f, 1, 1.5f, 2, 3, 4};  // the first one is never asked

void DevUISettings::MakePopups(const PopupStyles& styles) {
  m_Styles = styles;
  const Rect size{0, 0, kPopupWidth, styles.button->fixedHeight};
  std::vector<std::string> scales{"Default"};
  for (size_t i = 1; i < std::size(kScalePresets); ++i) scales.push_back(Format("{0:F1}x", kScalePresets[i]));
  m_ScalePopup = Popup(size, std::move(scales), styles);
  // WindowDockLocation casts the index back, so the names must stand in the order of the
  // enumeration's values, from 0.
  m_WindowDockPopup = Popup::Create<WindowLocation>(size, styles);
}

float DevUISettings::Scale() const {
  int preset = m_ScalePopup.SelectedIndex();
  // Index 4 reads "1.5x" and gives 1.5; index 0 takes the screen's own ratio.
  return preset == 0 ? MirelLayout::ScreenUtility::PointsToPixelsRatio() : kScalePresets[preset];
}

// Groups may come at any time.
Popup& DevUISettings::ToastGroupPopup(const ConsoleMessageGroup& group) {
  // A std::map keeps its elements in place, so references given out earlier stay good when more
  // groups come.
  auto [found, isNew] = m_ToastGroupPopups.try_emplace(group.Name());
  Popup& popup = found->second;
  if (!isNew) return popup;
  popup = Popup::Create<ConsoleMessageLevel>(m_ScalePopup.DrawRect, m_Styles);
  // Set before the handler is added, so that the level just read isn't written back to the
  // console.
  popup.SetSelectedIndex(static_cast<int>(group.ToastLevel()));
  popup.OnSelectionDidChange.Add([&console = m_Console, name = group.Name()](int, int level) {
    console.Groups.SetToastLevel(name, static_cast<ConsoleMessageLevel>(level));
  });
  return popup;
}

// --- The page

void DevUISettings::DrawChoice(const std::string& label, Popup& popup, const DevUIPage& page) {
  Gui::BeginHorizontal();
  Gui::Label(label, {.width = kLabelWidth});
  Rect place = Gui::Reserve(popup.DrawRect.width, popup.DrawRect.height, m_Styles.button);
  popup.DrawInsideContainer(place, page.LastRect, page.Scroller);
  Gui::FlexibleSpace();
  Gui::EndHorizontal();
}

void DevUISettings::Draw(DevUIPage& page) {
  DrawChoice("GUI Scale:", m_ScalePopup, page);
  Gui::BeginHorizontal();
  int most = m_Console.MaxMessages();
  Gui::Label(Format("Max Console Messages ({0}):", most), {.width = kLabelWidth});
  float chosen = Gui::Slider(static_cast<float>(most), Console::kFewestMessages, Console::kMostMessages);
  // Compared after rounding, so the console is told only when the whole number changes.
  if (RoundToInt(chosen) != most) m_Console.SetMaxMessages(RoundToInt(chosen));
  Gui::EndHorizontal();
  DrawChoice("Window Docking:", m_WindowDockPopup, page);
  DrawToastLevels(page);
}

void DevUISettings::DrawToastLevels(const DevUIPage& page) {
  Gui::BeginVertical(&Gui::Skin().box);
  Gui::Label("Show Toast Message Groups:");
  Gui::BeginHorizontal();
  Gui::Space(50);
  Gui::BeginVertical();
  for (const ConsoleMessageGroup& group : m_Console.Groups.All())
    DrawChoice(group.Name(), ToastGroupPopup(group), page);
  Gui::EndVertical();
  if (Gui::Button("Erase\nSaved\nSettings", {.expandWidth = GuiSize::kNo}))
    ConsoleMessageGroups::EraseSaved();
  Gui::EndHorizontal();
  Gui::EndVertical();
}

void DevUISettings::PostDraw(DevUIPage& page) {
  m_ScalePopup.DrawOutsideContainer(page.LastRect, page.Scroller);
  m_WindowDockPopup.DrawOutsideContainer(page.LastRect, page.Scroller);
  for (const ConsoleMessageGroup& group : m_Console.Groups.All())
    ToastGroupPopup(group).DrawOutsideContainer(page.LastRect, page.Scroller);
}

// An open list can reach beyond the page; after PostDraw its rectangle is in points of the
// overlay, as the point must be.
bool DevUISettings::HitPopup(Vector2 point) const {
  return m_ScalePopup.Hit(point) || m_WindowDockPopup.Hit(point) ||
         std::any_of(m_ToastGroupPopups.begin(), m_ToastGroupPopups.end(),
                     [&](const auto& popup) { return popup.second.Hit(point); });
}

}  // namespace MirelDebug
