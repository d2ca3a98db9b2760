#include "engine/gui/GuiState.h"

#include <algorithm>

namespace engine {

static Rect Common(const Rect& a, const Rect& b) {
  float x = std::max(a.x, b.x), y = std::max(a.y, b.y);
  return {x, y, std::max(0.0f, std::min(a.XMax(), b.XMax()) - x),
          std::max(0.0f, std::min(a.YMax(), b.YMax()) - y)};
}

GuiState& GuiState::Now() {
  static GuiState& state = *new GuiState;  // holds assets, which must not go after the statics that they use
  return state;
}

Rect GuiState::ToPixels(const Rect& rect) const {
  Vector2 origin = scopes.empty() ? Vector2() : scopes.back().origin;
  return {origin.x + rect.x * scale, origin.y + rect.y * scale, rect.width * scale, rect.height * scale};
}

void GuiState::Push(const Rect& pixels, Vector2 origin) {
  scopes.push_back({origin, scopes.empty() ? pixels : Common(pixels, scopes.back().clip)});
}

// In a layout pass a new one; later the one that was made for the same call. A call that wasn't there then
// (the user's input has just changed what is shown) gets no room until the next pass.
GuiBlock& GuiState::NextBlock() {
  static GuiBlock& nothing = *new GuiBlock;
  GuiBlock* group = groups.empty() ? nullptr : groups.back();
  if (event == GuiEvent::kLayout && group) return *group->children.emplace_back(std::make_unique<GuiBlock>());
  if (group && group->next < group->children.size()) return *group->children[group->next++];
  nothing = GuiBlock();
  return nothing;
}

void GuiState::BeginHost(GuiHost& newHost, const Rect& pixels) {
  host = &newHost;
  host->controls.clear();
  host->nextArea = 0;
  scopes.clear();
  groups.clear();
  scrolls.clear();
  Push(pixels, {pixels.x, pixels.y});
  if (event == GuiEvent::kLayout) host->areas.clear();
  if (host->areas.empty()) host->areas.push_back(std::make_unique<GuiBlock>());
  groups.push_back(host->areas[host->nextArea++].get());
  groups.back()->Rewind();
}

void GuiState::EndHost(Vector2 size, bool grows) {
  if (event == GuiEvent::kLayout) host->areas[0]->Arrange(size, grows);
  scopes.clear();
  groups.clear();
  host = nullptr;
}

// Those that were called in this pass, from the back to the front.
void GuiState::RunWindows() {
  std::vector<std::pair<int, int>> order;
  for (auto& [id, window] : windows)
    if (window.called) order.emplace_back(window.order, id);
  std::sort(order.begin(), order.end());
  for (auto [unused, id] : order) RunWindow(id, windows[id]);
}

void GuiState::RunWindow(int id, GuiWindow& window) {
  GuiHost& own = hosts[id];
  own.id = own.window = id;
  own.called = true;
  skin = window.skin;
  scale = window.scale;
  Gui::tint = window.tint;
  Gui::enabled = window.enabled;
  BeginHost(own, window.pixels);
  Rect whole{0, 0, window.rect.width, window.rect.height};
  if (event == GuiEvent::kLayout) groups.back()->Set(*window.style, {});
  Gui::Draw(whole, "", *window.style, window.style->normal);
  GuiStyle title = *window.style;
  title.normal.background = nullptr;
  title.padding = {};
  Gui::Draw({0, 0, whole.width, window.style->padding.top}, window.title, title, title.normal);
  try {
    window.content();
  } catch (...) {
    ReportException(window.content.BoundObject());
  }
  EndHost(whole.Size(), true);
  window.need = {own.areas[0]->axes[0].size, own.areas[0]->axes[1].size};
}

}  // namespace engine
