#pragma once
// What other parts of the app bring to the developers' overlay.
#include <optional>
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Math.h"
#include "engine/scene/SceneObject.h"

namespace MirelDebug {

struct DevUIPage {
  using DrawPage = engine::Delegate<void(DevUIPage&)>;
  using Group = std::vector<engine::Ref<engine::SceneObject>>;
  engine::Ref<engine::Object> ContextObject;
  std::optional<Group> ContextGroup;  // instead of one object
  std::string Name;
  DrawPage OnPageDraw;      // inside the window's scroll view
  DrawPage OnPostPageDraw;  // after the window, for lists that are open
  engine::Vector2 Scroller;
  engine::Rect LastRect;  // where the page is seen, in points of the overlay

  bool IsInvalid() const { return !OnPageDraw || (!ContextObject && !ContextGroup); }
};

// A window of somebody's own, which developers switch on.
class DebugOnGUIClient {
 public:
  std::string Name;
  engine::Action OnDebugGUI;
  engine::Ref<engine::Object> ContextObject;
  engine::Delegate<void(DebugOnGUIClient&)> OnEnabledDidChange;
  engine::Delegate<bool(engine::Vector2)> HitTestGuiPositionImpl;  // in points of the overlay

  bool IsEnabled() const { return m_IsEnabled; }
  void SetIsEnabled(bool enabled) {
    if (std::exchange(m_IsEnabled, enabled) != enabled) OnEnabledDidChange(*this);
  }

 private:
  bool m_IsEnabled = false;
};

}  // namespace MirelDebug
