/*
 * Puts a movable window into the overlay through a client that Register makes. The client calls
 * OnDebugGUI, which sets skin and scale, has Gui::Window run Draw, and stores the clamped place
 * for the next pass and for HitTest. A subclass has to call Register, or it has no client to draw
 * it.
 */
#include "framework/debug/windows/DebugWindow.h"

#include <algorithm>

#include "engine/device/Screen.h"
#include "framework/debug/overlay/DevUI.h"

using namespace engine;

namespace MirelDebug {

void DebugWindow::Register(const std::string& name, const Rect& place) {
  m_WindowRect = place;
  m_DebugGUIClient = DevUI::AddDebugOnGUI(name, this, {this, &DebugWindow::OnDebugGUI},
                                          {this, &DebugWindow::HitTest}, true, true);
}

static Rect ClampToScreen(Rect rect, float scale) {
  // In points: 1920 pixels at scale 2 are 960, so a window 300 wide stops at 660. One that is too
  // wide stays at 0.
  rect.x = std::max(0.0f, std::min(rect.x, static_cast<float>(Screen::Width()) / scale - rect.width));
  rect.y = std::max(0.0f, std::min(rect.y, static_cast<float>(Screen::Height()) / scale - rect.height));
  return rect;
}

void DebugWindow::OnDebugGUI() {
  const float scale = DevUI::Instance()->Scale();
  if (Ref<GuiSkin> skin = OwnSkin()) Gui::SetSkin(skin);
  Gui::SetScale(scale);
  m_WindowRect =
      ClampToScreen(Gui::Window(InstanceId(), m_WindowRect, Caption(), {this, &DebugWindow::Draw}), scale);
}

void DebugWindow::Draw() {
  constexpr float kSize = 20;
  if (Gui::Button({m_WindowRect.width - kSize, 0, kSize, kSize}, "X", &Gui::Skin().label))
    m_DebugGUIClient->SetIsEnabled(false);
  DrawContent();
  // Last, so that the button and the content get the mouse first.
  Gui::DragWindow();
}

}  // namespace MirelDebug
