#pragma once
// Windows that other parts of the app show in the developers' overlay, and the page that switches them on.
#include <memory>
#include <vector>

#include "engine/gui/GuiStyle.h"
#include "framework/debug/overlay/DevUIPage.h"

namespace MirelDebug {

class DebugClients {
 public:
  void MakeStyles(const engine::GuiStyle& button);
  void Add(std::shared_ptr<DebugOnGUIClient> client) { m_Clients.push_back(std::move(client)); }
  void Draw(const engine::Ref<engine::GuiSkin>& skin);
  void DrawPage(DevUIPage& page);
  bool HitTest(engine::Vector2 point) const;

 private:
  std::vector<std::shared_ptr<DebugOnGUIClient>> m_Clients;
  engine::GuiStyle m_NameStyle;
};

}  // namespace MirelDebug
