#pragma once
// Panels of switches for developers, one of the windows that the overlay shows when it is asked to. Whoever
// has something to switch registers it, and it goes with him; each name is a panel of its own:
//   DebugGUI::Instance()->Button("Reload", {this, &Game::Reload});
//   DebugGUI::Instance()->Slider("Speed", 0, 10, {this, &Game::SetSpeed}, 1, "Train");
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/Fields.h"
#include "framework/debug/overlay/DevUIPage.h"
#include "toolkit/registry/SingleBehaviour.h"

namespace Toolkit {

class DebugGUI : public SingleBehaviour<DebugGUI> {
 public:
  void OnStart() override;
  void OnDestroy() override;
  void Show(bool show) { client_->SetIsEnabled(show); }
  bool IsShown() const { return client_ && client_->IsEnabled(); }

  void Button(const std::string& label, engine::Action onClick, const std::string& panelID = {});
  // These tell of what the user changes, not of the value that they begin with.
  void Toggle(const std::string& label, engine::Delegate<void(bool)> onToggle, bool value = false,
              const std::string& panelID = {});
  void Slider(const std::string& label, float min, float max, engine::Delegate<void(float)> onValueChanged,
              float value, const std::string& panelID = {});
  void Dropdown(const std::string& label, std::vector<std::string> options,
                engine::Delegate<void(int)> onValueChanged, int value = 0, const std::string& panelID = {});
  template <class E>
  void Dropdown(const std::string& label, engine::Delegate<void(E)> onValueChanged, E selected = {},
                const std::string& panelID = {}) {
    std::vector<std::string> options;
    int index = 0;
    for (const engine::EnumName& name : engine::NamesOf<E>()) {
      if (name.value == static_cast<int64_t>(selected)) index = static_cast<int>(options.size());
      options.push_back(name.name);
    }
    auto choose = [onValueChanged](int i) {
      onValueChanged(static_cast<E>(engine::NamesOf<E>()[static_cast<size_t>(i)].value));
    };
    Dropdown(label, std::move(options), choose, index, panelID);
  }
  void Text(const std::string& label, const std::string& text, const std::string& panelID = {});

 private:
  friend class ImGUI;
  struct Control {
    engine::Action draw;
    std::optional<engine::DelegateBase> receiver;  // none: a text
  };
  struct Panel {
    std::string name;
    engine::Rect place;
    std::vector<Control> controls;
  };
  void Add(const std::string& panelID, engine::Action draw,
           std::optional<engine::DelegateBase> receiver = {});
  static bool IsGone(const Control& c) { return c.receiver && !c.receiver->Callable(); }
  engine::Rect PlaceOfNext() const;
  void RemoveGone();
  void Draw();
  bool HitTest(engine::Vector2 point);
  std::shared_ptr<MirelDebug::DebugOnGUIClient> client_;
  std::vector<Panel> panels_;
};

}  // namespace Toolkit
