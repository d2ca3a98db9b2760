#include "toolkit/debug/ImGUI.h"

#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/gui/Gui.h"

using namespace engine;

namespace Toolkit {

struct ImGUI::Control : Object {
  float value = 0;  // flags and choices, too
  std::string text;
  int64_t askedIn = 0, changedIn = -1;  // frames

  // Panels are drawn and touched after everybody has asked: a change is told in the next frame.
  float Answer(float wanted) {
    if (changedIn + 1 != askedIn) value = wanted;
    return value;
  }
};
std::map<std::string, std::unique_ptr<ImGUI::Control>> ImGUI::controls_;

ImGUI::Control& ImGUI::Ask(const std::string& label, const std::string& panelID, float initialValue,
                           const Draw& draw) {
  std::unique_ptr<Control>& control = controls_[label];
  if (!control) {
    control = std::make_unique<Control>();
    control->value = initialValue;
    Action show(control.get(), [control = control.get(), draw] {
      float now = draw(*control);
      if (std::exchange(control->value, now) != now) control->changedIn = Time::FrameCount();
    });
    DebugGUI::Instance()->Add(panelID, show, show);
  }
  control->askedIn = Time::FrameCount();
  return *control;
}

void ImGUI::EndOfFrameUpdate() {
  std::erase_if(controls_, [](const auto& entry) { return entry.second->askedIn < Time::FrameCount(); });
}
void ImGUI::Destroy() { controls_.clear(); }

bool ImGUI::Button(const std::string& label, const std::string& panelID) {
  if (!IsShown()) return false;
  auto draw = [label](const Control& button) { return Gui::Button(label) ? 1 : button.value; };
  return Ask(label, panelID, 0, draw).Answer(0) != 0;
}

bool ImGUI::Toggle(const std::string& label, bool value, const std::string& panelID) {
  if (!IsShown()) return value;
  auto draw = [label](const Control& toggle) { return Gui::Toggle(toggle.value != 0, label) ? 1.f : 0.f; };
  return Ask(label, panelID, value, draw).Answer(value) != 0;
}

float ImGUI::Slider(const std::string& label, float initialValue, float min, float max, float value,
                    const std::string& panelID) {
  if (value != kOwnValue && !IsShown()) return value;
  if (!DebugGUI::Instance()) return initialValue;
  auto draw = [label, min, max](const Control& slider) {
    Gui::Label(label + ": " + FormatValue(slider.value).ToText("0.##"));
    return Gui::Slider(slider.value, min, max);
  };
  Control& slider = Ask(label, panelID, initialValue, draw);
  return slider.Answer(value == kOwnValue ? slider.value : value);
}

int ImGUI::Dropdown(const std::string& label, const std::vector<std::string>& options, int selected,
                    const std::string& panelID) {
  if (!IsShown()) return selected;
  auto draw = [label, options](const Control& dropdown) {
    Gui::Label(label);
    return static_cast<float>(Gui::SelectionGrid(static_cast<int>(dropdown.value), options, 2));
  };
  float value = static_cast<float>(selected);
  return static_cast<int>(Ask(label, panelID, value, draw).Answer(value));
}

void ImGUI::Text(const std::string& label, const std::string& text, const std::string& panelID) {
  if (!IsShown()) return;
  auto draw = [label](const Control& line) {
    Gui::Label(label + ": " + line.text);
    return line.value;
  };
  Ask(label, panelID, 0, draw).text = text;
}

}  // namespace Toolkit
