// The passes of a frame.
#include <algorithm>

#include "engine/gui/GuiState.h"
#include "engine/render/Display.h"
#include "engine/scene/Frame.h"
#include "engine/scene/World.h"

namespace engine {

namespace {

// Looks at all windows, because the map goes by number and not by depth. Of two with the same
// order the first one found stays. 0 means that the mouse is over none.
int WindowUnderMouse() {
  const GuiWindow* top = nullptr;
  int found = 0;
  for (auto& [id, window] : Now().windows)
    if (window.pixels.Contains(Now().mouse) && (!top || window.order > top->order)) {
      top = &window;
      found = id;
    }
  return found;
}

void CallComponent(Component& component) {
  GuiState& s = Now();
  GuiHost& host = s.hosts[component.InstanceId()];
  host.id = component.InstanceId();
  host.called = true;
  // Set anew for each component, so that what one leaves behind in OnGui doesn't reach the next.
  s.skin = nullptr;
  s.scale = 1;
  Gui::tint = Color::White();
  Gui::enabled = true;
  Vector2 size = Display::Size();
  s.BeginHost(host, {0, 0, size.x, size.y});
  try {
    component.OnGui();
  } catch (...) {
    ReportException(&component);
  }
  // Reached after an exception too, so the host's scopes and groups are closed either way. The
  // division uses the scale as OnGui left it: 1200 pixels at scale 2 give 600 points to lay out.
  s.EndHost(size / s.scale, false);
}

void RunPass(GuiEvent event) {
  GuiState& s = Now();
  std::vector<Ref<Component>> components = World::WithHook(kHookGui);
  auto depth = [&](const Ref<Component>& c) { return s.hosts[c->InstanceId()].depth; };
  std::stable_sort(components.begin(), components.end(),
                   [&](const Ref<Component>& a, const Ref<Component>& b) { return depth(a) < depth(b); });
  // What lies on top is drawn last, but hears first of what the user does.
  if (event != GuiEvent::kLayout && event != GuiEvent::kRepaint)
    std::reverse(components.begin(), components.end());

  s.event = event;
  s.windowUnderMouse = WindowUnderMouse();
  for (auto& [id, window] : s.windows) window.called = false;
  // Asked at each turn and not once for the list, as an earlier OnGui of this pass may have
  // destroyed or disabled a later component.
  for (const Ref<Component>& component : components)
    if (component && component->IsActiveAndEnabled()) CallComponent(*component);
  s.RunWindows();
}

// Each event has a layout pass of its own, since the event before it may have changed what is
// shown.
void RunInput(GuiEvent event) {
  RunPass(GuiEvent::kLayout);
  RunPass(event);
}

void RunMouse() {
  GuiState& s = Now();
  Vector2 mouse = Input::MousePosition(), delta = Input::MouseDelta();
  s.mouse = {mouse.x, Display::Size().y - mouse.y};
  s.mouseDelta = {delta.x, -delta.y};
  s.wheel = Input::ScrollDelta();
  if (Input::MouseWentDown(0)) {
    auto window = s.windows.find(WindowUnderMouse());
    // The pressed window ends above all others: orders 2, 5, 3 with the first one pressed become
    // 6, 5, 3.
    if (window != s.windows.end())
      for (auto& [id, other] : s.windows)
        window->second.order = std::max(window->second.order, other.order + 1);
    RunInput(GuiEvent::kMouseDown);
  } else if (!(s.mouseDelta == Vector2()) && (Input::MouseHeld(0) || Input::MouseWentUp(0))) {
    // Comes before a release in the same frame, so that the last movement of a drag still arrives.
    RunInput(GuiEvent::kMouseDrag);
  }
  if (Input::MouseWentUp(0)) {
    const std::vector<Touch>& touches = Input::Touches();
    // A cancelled touch must let go without pressing anything, so the release happens far outside
    // the screen.
    if (!touches.empty() && touches[0].phase == TouchPhase::kCancelled) s.mouse = {-1e6f, -1e6f};
    RunInput(GuiEvent::kMouseUp);
    s.hot = 0;  // also when whoever held it is gone
  }
  if (!(s.wheel == Vector2())) RunInput(GuiEvent::kScroll);
}

void RunGui() {
  GuiState& s = Now();
  if (World::WithHook(kHookGui).empty()) return;
  for (auto& [id, host] : s.hosts) host.called = false;
  RunMouse();
  for (const KeyStroke& stroke : Input::KeyStrokes()) {
    s.stroke = stroke;
    RunInput(GuiEvent::kKey);
  }
  s.typed = s.focus ? Input::TypedText() : "";
  if (!s.typed.empty()) RunInput(GuiEvent::kText);
  RunPass(GuiEvent::kLayout);
  RunPass(GuiEvent::kRepaint);
  s.painter.Draw();
  // This flag is cleared in each pass, so a window lives on only if the repaint pass called it. A
  // host stays if any pass of the frame did.
  std::erase_if(s.windows, [](const auto& entry) { return !entry.second.called; });
  std::erase_if(s.hosts, [](const auto& entry) { return !entry.second.called; });
}

}  // namespace

void StartGui() { Frame::Add(Phase::kGui, &RunGui); }

}  // namespace engine
