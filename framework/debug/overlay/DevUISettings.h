#pragma once
// The overlay's own settings, for this run: how large it is, at which edge it lies, how much log it keeps;
// and which lines appear over the game, which outlives the run.
#include <map>
#include <string>

#include "framework/debug/console/Console.h"
#include "framework/debug/overlay/DevUIPage.h"
#include "framework/debug/overlay/Popup.h"

namespace MirelDebug {

enum class WindowLocation { Top, Bottom, Left, Right };

class DevUISettings {
 public:
  explicit DevUISettings(MirelDebug::Console& console) : m_Console(console) {}
  void MakePopups(const PopupStyles& styles);
  float Scale() const;
  WindowLocation WindowDockLocation() const {
    return static_cast<WindowLocation>(m_WindowDockPopup.SelectedIndex());
  }

  void Draw(DevUIPage& page);
  void PostDraw(DevUIPage& page);
  bool HitPopup(engine::Vector2 point) const;

 private:
  void DrawChoice(const std::string& label, Popup& popup, const DevUIPage& page);
  void DrawToastLevels(const DevUIPage& page);
  Popup& ToastGroupPopup(const ConsoleMessageGroup& group);

  MirelDebug::Console& m_Console;
  PopupStyles m_Styles;
  Popup m_ScalePopup, m_WindowDockPopup;
  std::map<std::string, Popup> m_ToastGroupPopups;
};

}  // namespace MirelDebug
