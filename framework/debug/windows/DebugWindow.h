#pragma once
// A small window of the developers' overlay that can be dragged. It is switched on by the overlay's list, and
// off by its own "X".
#include <memory>
#include <string>

#include "engine/gui/Gui.h"
#include "engine/scene/Component.h"
#include "framework/debug/overlay/DevUIPage.h"

namespace MirelDebug {

class DebugWindow : public engine::Component {
 public:
  bool IsEnabled() const { return m_DebugGUIClient && m_DebugGUIClient->IsEnabled(); }
  const engine::Rect& WindowRect() const { return m_WindowRect; }  // points of the overlay

 protected:
  void Register(const std::string& name, const engine::Rect& place);
  virtual std::string Caption() const = 0;
  virtual void DrawContent() = 0;
  virtual engine::Ref<engine::GuiSkin> OwnSkin() const { return nullptr; }  // none: the overlay's

 private:
  void OnDebugGUI();
  void Draw();
  bool HitTest(engine::Vector2 point) { return m_WindowRect.Contains(point); }
  engine::Rect m_WindowRect;
  std::shared_ptr<DebugOnGUIClient> m_DebugGUIClient;
};

}  // namespace MirelDebug
