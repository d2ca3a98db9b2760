/*
 * Draws the console's lines in three ways: as a scrolling list with a tool bar, as fading toasts
 * over the game, and as the last two lines for the minimized overlay. Toasts and newest lines
 * share one drawing method, and all take their look from one style for each kind of line. Since
 * the GUI calls the drawing code once per event, positions are measured on repaint and used by the
 * events that follow.
 */
#include "framework/debug/console/ConsoleView.h"

#include <algorithm>
#include <fstream>

#include "engine/core/Text.h"
#include "engine/device/Application.h"
#include "engine/device/Screen.h"
#include "framework/debug/overlay/DevUI.h"
#include "framework/debug/reports/BugReporter.h"
#include "framework/debug/reports/SystemInfo.h"

using namespace engine;

namespace MirelDebug {

static constexpr float kFadeSeconds = 1.5f;
static constexpr int kSmallestFont = 6, kLargestFont = 30;

void ConsoleView::MakeStyles(const GuiSkin& skin) {
  for (size_t i = 0; i < m_Styles.size(); ++i) {
    // A skin can bring a style such as "ConsoleWarning"; kinds without one get its label style.
    const GuiStyle* own = skin.Find("Console" + LogTypeName(static_cast<LogKind>(i)));
    m_Styles[i] = own ? *own : skin.label;
  }
}

// --- Lines over the game

// As much of the first line as fits, with dots for the rest.
std::string ConsoleView::Shorten(const ConsoleMessage& line, float maxWidth, const GuiStyle& style) {
  std::string text = line.FirstLine();
  // A message with further lines gets dots even if its first line fits.
  const bool isCut = text.size() < line.Message.size();
  std::u32string letters = Utf32(text);
  float width = style.SizeOf(text).x;
  if (width > maxWidth) {
    // The average letter width tells how many letters fit: 50 letters 400 wide, in a space of 200,
    // give 200 / 8 = 25, so 22 letters and three dots. The minimum of 4 leaves one letter before
    // the dots. Cutting in UTF-32 can't split a code point.
    int count = std::max(4, RoundToInt(maxWidth / (width / static_cast<float>(letters.size()))));
    if (letters.size() > static_cast<size_t>(count))
      return Utf8(letters.substr(0, static_cast<size_t>(count) - 3)) + "...";
  }
  return isCut ? text + "..." : text;
}

void ConsoleView::DrawToastLine(const ConsoleMessage& line, float maxWidth, float seconds) {
  // A copy, so that switching off the wrapping leaves the page's own style alone.
  GuiStyle style = StyleOf(line);
  style.wordWrap = false;
  float left = seconds - static_cast<float>(line.Age());
  Color before = Gui::tint;
  // Full strength until the last 1.5 seconds, then evenly down: with 0.75 seconds left the alpha
  // is halved.
  Gui::tint = before.WithAlpha(before.a * Clamp01(left / kFadeSeconds));
  if (Gui::Button(Shorten(line, maxWidth, style), {.maxWidth = maxWidth}, &style)) {
    ConsoleAutoScroll = true;
    m_DevUI.ShowToGrownUp("Console");
  }
  Gui::tint = before;
}

void ConsoleView::DrawToasts() {
  constexpr size_t kMost = 10;
  const std::vector<ConsoleMessage>& toasts = m_Console.Toasts();
  if (toasts.empty()) return;
  Vector2 screen =
      Vector2(static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())) / Gui::Scale();
  Vector2 size(screen.x * 0.5f, screen.y * 0.25f);
  // Centred at three quarters of the height: on a screen of 800 by 600 the area is 400 by 150 and
  // begins at (200, 375).
  Gui::BeginArea({(screen.x - size.x) / 2, screen.y * 0.75f - size.y / 2, size.x, size.y});
  Gui::BeginVertical(&Gui::Skin().box);
  // Begins at the last ten. The min keeps the unsigned difference from wrapping when there are
  // fewer.
  for (size_t i = toasts.size() - std::min(toasts.size(), kMost); i < toasts.size(); ++i) {
    Gui::BeginHorizontal();
    Gui::FlexibleSpace();
    DrawToastLine(toasts[i], size.x - 20, Console::kToastSeconds);
    Gui::FlexibleSpace();
    Gui::EndHorizontal();
  }
  Gui::EndVertical();
  Gui::FlexibleSpace();
  Gui::EndArea();
}

bool ConsoleView::HasNewest() const {
  const auto& messages = m_Console.Messages();
  return !messages.empty() && messages.back().Age() < kFreshSeconds;
}

void ConsoleView::DrawNewest(float maxWidth) {
  const auto& messages = m_Console.Messages();
  for (size_t i = messages.size() - std::min<size_t>(messages.size(), 2); i < messages.size(); ++i)
    DrawToastLine(messages[i], maxWidth, kFreshSeconds);
}

// --- The page

void ConsoleView::DrawPage(DevUIPage& page) {
  GuiEvent event = Gui::Event();
  // A reader who moves the list wants it to stay there, so following the newest line ends. The
  // mouse is converted to the scaled screen units in which LastRect is kept.
  if ((event == GuiEvent::kMouseDrag || event == GuiEvent::kScroll) &&
      page.LastRect.Contains(Gui::ToScreen(Gui::Mouse()) / Gui::Scale()))
    ConsoleAutoScroll = false;
  DrawTools();
  DrawLines();
}

void ConsoleView::DrawTools() {
  const GuiSize wide{.width = 130}, narrow{.minWidth = 50};
  Ref<BugReporter> reporter = BugReporter::Instance();
  const bool isSending = reporter && reporter->IsSendingBugReport(), enabled = Gui::enabled;
  Gui::BeginHorizontal();
  Gui::FlexibleSpace();
  if (Gui::Button("System Info", wide)) Log::Info(Json::SystemInfo::Default().GetFields());
  // Combined with the earlier value and put back below, so a GUI that was already disabled stays
  // disabled.
  Gui::enabled = enabled && !isSending;
  if (Gui::Button(isSending ? "Exporting..." : "Export", wide) && reporter) reporter->SendBugReport();
  if (Gui::Button("Write to file", wide)) WriteToFile();
  Gui::enabled = enabled;
  // The first style speaks for all, as the loop below gives every style the same setting.
  bool wraps = Gui::Toggle(m_Styles[0].wordWrap, "Wrap", narrow, &Gui::Skin().button);
  int grow = 0;
  Gui::Space(10);
  if (Gui::Button("f-", narrow)) grow = -1;
  if (Gui::Button("F+", narrow)) grow = 1;
  for (GuiStyle& style : m_Styles) {
    style.wordWrap = wraps;
    if (grow != 0) style.fontSize = Clamp(style.fontSize + grow, kSmallestFont, kLargestFont);
  }
  Gui::Space(10);
  ConsoleAutoScroll = Gui::Toggle(ConsoleAutoScroll, "\u02C7", narrow, &Gui::Skin().button);
  Gui::Space(30);
  if (Gui::Button("Clear", wide)) m_Console.Clear();
  Gui::EndHorizontal();
}

void ConsoleView::DrawLines() {
  Gui::BeginVertical(&Gui::Skin().box, {.expandHeight = GuiSize::kYes});
  m_ConsoleScroller = Gui::BeginScroll(m_ConsoleScroller);
  const bool isRepaint = Gui::Event() == GuiEvent::kRepaint;
  for (const ConsoleMessage& line : m_Console.Messages()) {
    bool wasOn = m_DevUI.IsLookingAt(line.Context);
    bool isOn = Gui::Toggle(wasOn, line.Message, {}, &StyleOf(line));
    if (isRepaint) m_Bottom = Gui::LastRect().YMax();
    // If the object is gone, no owner is found and the camera's target is cleared.
    if (isOn != wasOn) m_DevUI.LookAt(isOn ? DevUI::FindOwner(line.Context) : nullptr);
  }
  Gui::EndScroll();
  Gui::EndVertical();
  // By now m_Bottom is that of the last line; the new position is used from the next event on.
  if (isRepaint && ConsoleAutoScroll) m_ConsoleScroller = {0, m_Bottom};
}

void ConsoleView::WriteToFile() const {
  // Opened for appending, so each export adds to the earlier ones.
  std::string path = Application::Where().data + "/exportedConsole.txt";
  std::ofstream file(path, std::ios::app);
  for (const ConsoleMessage& line : m_Console.Messages()) file << line.Message << "\n";
  file.close();
  // Tested after closing, since buffered text may fail only when it is flushed.
  if (!file) throw std::runtime_error("The console can't be written to " + path);
  Log::Info(Format("Wrote console log to file {0}", path));
}

}  // namespace MirelDebug
