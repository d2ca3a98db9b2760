#pragma once
// Controls in the panels of DebugGUI without registering them: ask for each by its label in every frame, and
// use the value that comes back. It is the user's in the frame after a change, and else one's own. What isn't
// asked for any more disappears. While the panels are hidden it costs nothing.
//   speed_ = ImGUI::Slider("Speed", 1, 0, 10, speed_, "Train");
//   if (ImGUI::Button("Whistle", "Train")) Whistle();
// A label stands for one control, whatever its panel.
#include <limits>
#include <map>

#include "toolkit/debug/DebugGUI.h"

namespace Toolkit {

class ImGUI {
 public:
  static bool Button(const std::string& label, const std::string& panelID = {});
  static bool Toggle(const std::string& label, bool value, const std::string& panelID = {});
  // Without a value it keeps its own.
  static constexpr float kOwnValue = std::numeric_limits<float>::infinity();
  static float Slider(const std::string& label, float initialValue, float min, float max,
                      float value = kOwnValue, const std::string& panelID = {});
  static int Dropdown(const std::string& label, const std::vector<std::string>& options, int selected,
                      const std::string& panelID = {});
  template <class E>
  static E Dropdown(const std::string& label, E selected, const std::string& panelID = {}) {
    if (!IsShown()) return selected;
    std::vector<std::string> options;
    int index = -1;
    for (const engine::EnumName& name : engine::NamesOf<E>()) {
      if (name.value == static_cast<int64_t>(selected)) index = static_cast<int>(options.size());
      options.push_back(name.name);
    }
    // Beyond them where the label is another control's, too.
    const auto chosen = static_cast<size_t>(Dropdown(label, options, index, panelID));
    return chosen < options.size() ? static_cast<E>(engine::NamesOf<E>()[chosen].value) : selected;
  }
  static void Text(const std::string& label, const std::string& text, const std::string& panelID = {});

  // For DebugGUI.
  static void EndOfFrameUpdate();
  static void Destroy();

 private:
  struct Control;
  using Draw = engine::Delegate<float(const Control&)>;
  static bool IsShown() { return DebugGUI::Instance() && DebugGUI::Instance()->IsShown(); }
  static Control& Ask(const std::string& label, const std::string& panelID, float initialValue,
                      const Draw& draw);
  static std::map<std::string, std::unique_ptr<Control>> controls_;
};

}  // namespace Toolkit
