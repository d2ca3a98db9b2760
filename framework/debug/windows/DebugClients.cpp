/*
 * Holds a list of clients and gives each enabled one its turn to draw. Draw also drops clients
 * that have no object or callback, DrawPage lists the clients as toggles, and HitTest tells
 * whether an enabled one covers a point. MakeStyles has to run before DrawPage, which uses its
 * name style.
 */
#include "framework/debug/windows/DebugClients.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/gui/Gui.h"

using namespace engine;

namespace MirelDebug {

void DebugClients::MakeStyles(const GuiStyle& button) {
  m_NameStyle = button;
  m_NameStyle.normal.background = nullptr;
}

// Those who have lost their object go. Each sets its own scale.
void DebugClients::Draw(const Ref<GuiSkin>& skin) {
  // Backwards, so that erasing one does not shift those still to come. The copied pointer keeps
  // the client alive for the log.
  for (size_t i = m_Clients.size(); i-- > 0;) {
    std::shared_ptr<DebugOnGUIClient> client = m_Clients[i];
    if (!client->ContextObject || !client->OnDebugGUI) {
      m_Clients.erase(m_Clients.begin() + static_cast<ptrdiff_t>(i));
      Log::Warning(Format("DevUI: Removed Client: {0}", client->Name), client->ContextObject.Get());
    } else if (client->IsEnabled()) {
      Gui::SetSkin(skin);
      client->OnDebugGUI();
    }
  }
}

void DebugClients::DrawPage(DevUIPage&) {
  if (m_Clients.empty()) return Gui::Label("There are no debug OnGUI clients added");
  const Color tint = Gui::tint;
  // Loops over a copy, which stays valid if a toggle leads to a change of the list.
  for (const auto& client : std::vector(m_Clients)) {
    Gui::tint = client->IsEnabled() ? Color(0, 1, 0) : Color(1, 0, 0);
    client->SetIsEnabled(Gui::Toggle(client->IsEnabled(), "", {.height = 30}, &Gui::Skin().button));
    Gui::tint = tint;
    Gui::Label(Gui::LastRect(), client->Name, &m_NameStyle);
  }
}

bool DebugClients::HitTest(Vector2 point) const {
  return std::any_of(m_Clients.begin(), m_Clients.end(), [&](const auto& client) {
    return client->IsEnabled() && client->HitTestGuiPositionImpl(point);
  });
}

}  // namespace MirelDebug
