/*
 * Keeps named panels of controls and draws each as a draggable window in the developer overlay.
 * Button, Toggle, Slider, Dropdown and Text wrap their widget in a closure and hand it to Add,
 * which finds or creates the panel. The callback is stored a second time as the control's
 * receiver, so that controls whose receiver can no longer be called are dropped, and with them
 * panels left empty. Draw does that clearing in the layout pass and then shows the windows.
 */
#include "toolkit/debug/DebugGUI.h"

#include <algorithm>

#include "engine/core/Text.h"
#include "engine/device/Screen.h"
#include "engine/gui/Gui.h"
#include "framework/debug/overlay/DevUI.h"
#include "toolkit/debug/ImGUI.h"

using namespace engine;

namespace Toolkit {

static float ScreenWidth() {
  // In the units of the scaled GUI: 1920 pixels at scale 2 are 960 wide.
  return static_cast<float>(Screen::Width()) / MirelDebug::DevUI::Instance()->Scale();
}

// Beside the others, or on upright screens below them.
Rect DebugGUI::PlaceOfNext() const {
  // A width of 1120 gives (1120 - 200) / 230 = 4 columns, so the fifth panel (next = 4) goes to
  // column 0 of row 1, at 210, 180. At least one column is kept, or the division below would fail
  // on narrow screens.
  const int next = static_cast<int>(panels_.size()),
            columns = std::max(1, static_cast<int>((ScreenWidth() - 200) / 230));
  return {210 + 230 * static_cast<float>(next % columns), 10 + 170 * static_cast<float>(next / columns), 220,
          60};
}

void DebugGUI::Add(const std::string& panelID, Action draw, std::optional<DelegateBase> receiver) {
  // Controls registered without a panel name share the panel "Debug".
  std::string name = panelID.empty() ? "Debug" : panelID;
  auto panel = std::find_if(panels_.begin(), panels_.end(), [&](const Panel& p) { return p.name == name; });
  if (panel == panels_.end()) panel = panels_.insert(panels_.end(), {name, PlaceOfNext(), {}});
  // Without this, an owner that registers again before the next layout pass would leave its dead
  // controls beside the new ones.
  std::erase_if(panel->controls, &DebugGUI::IsGone);  // those of the visit before
  panel->controls.push_back({std::move(draw), std::move(receiver)});
}

void DebugGUI::OnStart() {
  client_ = MirelDebug::DevUI::AddDebugOnGUI("Debug GUI", this, {this, &DebugGUI::Draw},
                                             {this, &DebugGUI::HitTest}, true, true);
}

void DebugGUI::OnDestroy() { ImGUI::Destroy(); }

bool DebugGUI::HitTest(Vector2 point) {
  return std::any_of(panels_.begin(), panels_.end(),
                     [&](const Panel& panel) { return panel.place.Contains(point); });
}

void DebugGUI::RemoveGone() {
  for (Panel& panel : panels_) std::erase_if(panel.controls, &DebugGUI::IsGone);
  // Has to follow the loop above, which is what empties a panel.
  std::erase_if(panels_, [](const Panel& panel) { return panel.controls.empty(); });
}

void DebugGUI::Draw() {
  if (Gui::Event() == GuiEvent::kLayout) {  // all passes of a frame show the same
    ImGUI::EndOfFrameUpdate();
    RemoveGone();
  }
  Gui::SetScale(MirelDebug::DevUI::Instance()->Scale());
  // Counted by index, since a control may register a new panel while it is drawn, and growing
  // panels_ would invalidate iterators and references.
  for (size_t i = 0; i < panels_.size(); ++i) {
    auto content = [this, i] {
      std::vector<Control> controls = panels_[i].controls;  // they may register more
      for (const Control& control : controls) control.draw();
      Gui::DragWindow();
    };
    Rect place = panels_[i].place;
    // Pulls a window back from beyond the right edge: at a width of 800, one that is 220 wide
    // starts at 580 at most.
    place.x = std::min(place.x, ScreenWidth() - place.width);  // the screen may have been turned
    panels_[i].place = Gui::Window(static_cast<int>(i) + 7300, place, panels_[i].name, content);
  }
}

void DebugGUI::Button(const std::string& label, Action onClick, const std::string& panelID) {
  Add(
      panelID,
      [label, onClick] {
        if (Gui::Button(label)) onClick();
      },
      onClick);
}

void DebugGUI::Toggle(const std::string& label, Delegate<void(bool)> onToggle, bool value,
                      const std::string& panelID) {
  Add(
      panelID,
      [label, onToggle, value]() mutable {
        bool now = Gui::Toggle(value, label);
        // The exchange stores the new value and compares the old one with it, so the callback runs
        // just in the pass where the user changed something.
        if (std::exchange(value, now) != now) onToggle(now);
      },
      onToggle);
}

void DebugGUI::Slider(const std::string& label, float min, float max, Delegate<void(float)> onValueChanged,
                      float value, const std::string& panelID) {
  Add(
      panelID,
      [label, min, max, onValueChanged, value]() mutable {
        Gui::Label(label + ": " + FormatValue(value).ToText("0.##"));
        float now = Gui::Slider(value, min, max);
        if (std::exchange(value, now) != now) onValueChanged(now);
      },
      onValueChanged);
}

void DebugGUI::Dropdown(const std::string& label, std::vector<std::string> options,
                        Delegate<void(int)> onValueChanged, int value, const std::string& panelID) {
  Add(
      panelID,
      [label, options, onValueChanged, value]() mutable {
        Gui::Label(label);
        int now = Gui::SelectionGrid(value, options, 2);
        if (std::exchange(value, now) != now) onValueChanged(now);
      },
      onValueChanged);
}

void DebugGUI::Text(const std::string& label, const std::string& text, const std::string& panelID) {
  // A text passes no receiver, so IsGone doesn't drop it.
  Add(panelID, [line = label + ": " + text] { Gui::Label(line); });
}

}  // namespace Toolkit
