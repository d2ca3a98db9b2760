#pragma once
// Shows the console: the page with all lines, the lines that appear over the game, and the newest ones while
// the overlay is small.
#include <array>
#include <string>

#include "engine/gui/Gui.h"
#include "framework/debug/console/Console.h"

namespace MirelDebug {

class DevUI;
struct DevUIPage;

class ConsoleView {
 public:
  ConsoleView(DevUI& devUI, MirelDebug::Console& console) : m_DevUI(devUI), m_Console(console) {}
  void MakeStyles(const engine::GuiSkin& skin);
  const engine::GuiStyle& LineStyle() const { return m_Styles[0]; }

  void DrawPage(DevUIPage& page);
  void DrawToasts();
  void DrawNewest(float maxWidth);  // the last two, as long as they are fresh
  bool HasNewest() const;
  bool ConsoleAutoScroll = true;

 private:
  static constexpr float kFreshSeconds = 15;
  void DrawTools();
  void DrawLines();
  void DrawToastLine(const ConsoleMessage& line, float maxWidth, float seconds);
  static std::string Shorten(const ConsoleMessage& line, float maxWidth, const engine::GuiStyle& style);
  void WriteToFile() const;
  engine::GuiStyle& StyleOf(const ConsoleMessage& line) {
    return m_Styles[static_cast<size_t>(line.LogType)];
  }

  DevUI& m_DevUI;
  MirelDebug::Console& m_Console;
  std::array<engine::GuiStyle, 5> m_Styles;  // by the kind of the line
  engine::Vector2 m_ConsoleScroller;
  float m_Bottom = 0;  // of the last line
};

}  // namespace MirelDebug
