/*
 * Gives each pass of an OnGui hook its event, pointer and look, and turns areas, groups, windows
 * and drawing into work on the one state behind Now(). In kLayout the blocks take note of the
 * sizes asked for, and EndArea arranges them; later passes fetch the blocks through the same calls
 * and read their places, so a hook has to make the same layout calls in every pass. Areas and
 * clips push a scope, whose origin and clip decide where the pointer counts and what is drawn, and
 * their ends pop it again.
 */
#include "engine/gui/Gui.h"

#include <algorithm>

#include "engine/gui/GuiState.h"

namespace engine {

// --- What happens now

GuiEvent Gui::Event() { return Now().event; }
void Gui::Use() { Now().event = GuiEvent::kUsed; }
// From screen pixels to points of the innermost scope: a mouse at 230 with the origin at 30 and a
// scale of 2 is at 100.
Vector2 Gui::Mouse() { return (Now().mouse - Now().scopes.back().origin) / Now().scale; }
Vector2 Gui::MouseDelta() { return Now().mouseDelta / Now().scale; }
const KeyStroke& Gui::Stroke() { return Now().stroke; }
bool Gui::IsControlActive() { return Now().hot != 0; }

bool Gui::IsMouseIn(const Rect& rect) {
  const GuiState& s = Now();
  // The clip is in pixels and takes the raw mouse; the rectangle is in points and takes the
  // converted one.
  return s.host->window == s.windowUnderMouse && s.scopes.back().clip.Contains(s.mouse) &&
         rect.Contains(Mouse());
}

GuiSkin& Gui::Skin() { return Now().skin ? *Now().skin : *GuiSkin::Default(); }
void Gui::SetSkin(Ref<GuiSkin> skin) { Now().skin = std::move(skin); }
float Gui::Scale() { return Now().scale; }
// Never zero, because the mouse's place and movement are divided by it.
void Gui::SetScale(float scale) { Now().scale = std::max(0.01f, scale); }
void Gui::SetDepth(int depth) { Now().host->depth = depth; }

// --- Places

Rect Gui::LastRect() { return Now().lastRect; }
Vector2 Gui::ToScreen(Vector2 point) { return Now().scopes.back().origin + point * Now().scale; }

void Gui::Space(float points) {
  GuiState& s = Now();
  GuiBlock& block = s.NextBlock();
  // Room is taken only along the group's direction: axis 0 is across, 1 is down.
  if (s.event == GuiEvent::kLayout && !s.groups.empty()) block.axes[s.groups.back()->vertical].need = points;
}

void Gui::FlexibleSpace() { Now().NextBlock().filler = true; }

Rect Gui::Reserve(float width, float height, const GuiStyle* style) {
  GuiState& s = Now();
  GuiBlock& block = s.NextBlock();
  // Sizes are only gathered here, so the place returned in kLayout is not final yet.
  if (s.event == GuiEvent::kLayout)
    block.Set(style ? *style : GuiStyle::None(), {.width = width, .height = height});
  return s.lastRect = block.Area();
}

// --- Groups

void Gui::BeginArea(const Rect& rect, const GuiStyle* style) {
  GuiState& s = Now();
  // Before the push, since the rectangle counts from the corner of the scope outside.
  if (style && s.event == GuiEvent::kRepaint) Draw(rect, "", *style, style->normal);
  Rect pixels = s.ToPixels(rect);
  s.Push(pixels, {pixels.x, pixels.y});
  GuiHost& host = *s.host;
  // Areas are found again by their order in the hook. Each has its own allocation, so the pointers
  // in `groups` stay valid when a nested area makes the list grow.
  if (host.nextArea >= host.areas.size()) host.areas.push_back(std::make_unique<GuiBlock>());
  GuiBlock& area = *host.areas[host.nextArea++];
  if (s.event == GuiEvent::kLayout)
    area.Set(style ? *style : GuiStyle::None(), {.width = rect.width, .height = rect.height});
  area.Rewind();
  s.groups.push_back(&area);
}

void Gui::EndArea() {
  GuiState& s = Now();
  GuiBlock& area = *s.groups.back();
  // Only now are all the children known, so this is where they get their places.
  if (s.event == GuiEvent::kLayout) area.Arrange({area.axes[0].need, area.axes[1].need}, false);
  s.groups.pop_back();
  s.scopes.pop_back();
}

static void BeginGroup(bool vertical, const GuiStyle* style, const GuiSize& size) {
  GuiState& s = Now();
  GuiBlock& group = s.NextBlock();
  if (s.event == GuiEvent::kLayout) {
    group.Set(style ? *style : GuiStyle::None(), size);
    if (!style) group.axes[0].stretches = size.expandWidth == GuiSize::kYes;
    group.vertical = vertical;
    group.plain = !style;
  } else if (s.event == GuiEvent::kRepaint && style) {
    Gui::Draw(group.Area(), "", *style, style->normal);
  }
  s.groups.push_back(&group);
}

static void EndGroup() {
  GuiState& s = Now();
  // After the end, LastRect means the whole group and no longer its last child.
  s.lastRect = s.groups.back()->Area();
  s.groups.pop_back();
}

void Gui::BeginHorizontal(const GuiStyle* style, const GuiSize& size) { BeginGroup(false, style, size); }
void Gui::EndHorizontal() { EndGroup(); }
void Gui::BeginVertical(const GuiStyle* style, const GuiSize& size) { BeginGroup(true, style, size); }
void Gui::EndVertical() { EndGroup(); }

void Gui::BeginClip(const Rect& rect) {
  GuiState& s = Now();
  Rect pixels = s.ToPixels(rect);
  s.Push(pixels, {pixels.x, pixels.y});
}
void Gui::EndClip() { Now().scopes.pop_back(); }

// --- Windows

Rect Gui::Window(int id, const Rect& rect, const std::string& title, Action content, const GuiStyle* style) {
  GuiState& s = Now();
  GuiWindow& window = s.windows[GuiState::WindowNumber(id)];
  // The lookup has already added the entry, so the first window gets 1 and zero can stand for a
  // new one.
  if (window.order == 0) window.order = static_cast<int>(s.windows.size());
  // What DragWindow gathered is added once and then forgotten: 10 moved by 5 gives 15. The caller
  // has to pass the returned rectangle next time, or the window springs back.
  Vector2 moved = std::exchange(window.moved, {});
  window.rect = {rect.x + moved.x, rect.y + moved.y, std::max(rect.width, window.need.x),
                 std::max(rect.height, window.need.y)};
  window.pixels = s.ToPixels(window.rect);
  window.title = title;
  window.content = std::move(content);
  window.style = style ? style : &Skin().window;
  // The look of this moment is kept with the window, because its content is drawn later, when the
  // hook may have changed it.
  window.skin = s.skin;
  window.tint = tint;
  window.enabled = enabled;
  window.scale = s.scale;
  window.called = true;
  return window.rect;
}

void Gui::DragWindow() {
  GuiState& s = Now();
  int id = NewControl("window");
  auto window = s.windows.find(s.host->window);
  if (window == s.windows.end()) return;
  // Belongs after the window's other controls: one that took the press has set `hot` and used up
  // the event. The rectangle starts at zero because places inside count from the window's corner.
  if (s.event == GuiEvent::kMouseDown && s.hot == 0 &&
      IsMouseIn({0, 0, window->second.rect.width, window->second.rect.height})) {
    s.hot = id;
    Use();
  } else if (s.event == GuiEvent::kMouseDrag && s.hot == id) {
    window->second.moved += MouseDelta();
    Use();
  } else if (s.event == GuiEvent::kMouseUp && s.hot == id) {
    s.hot = 0;
    Use();
  }
}

// --- For controls of one's own

int Gui::NewControl(const char* kind) {
  GuiHost& host = *Now().host;
  // An FNV-1a hash of the host, the kind and how many of that kind came before. A control that is
  // called in some passes only shifts the numbers of later ones of its kind.
  uint32_t number = 2166136261u ^ static_cast<uint32_t>(host.id);
  for (const char* c = kind; *c; ++c) number = (number ^ static_cast<uint8_t>(*c)) * 16777619u;
  number = (number ^ static_cast<uint32_t>(++host.controls[kind])) * 16777619u;
  // The lowest bit keeps it from being zero, which in `hot` means that no control is held.
  return static_cast<int>(number | 1);
}
void Gui::DrawPending() { Now().painter.Draw(); }

void Gui::Draw(const Rect& rect, const std::string& text, const GuiStyle& style, const GuiLook& look) {
  GuiState& s = Now();
  if (s.event != GuiEvent::kRepaint) return;
  Rect place = rect;
  if (style.fixedWidth > 0) place.width = style.fixedWidth;
  if (style.fixedHeight > 0) place.height = style.fixedHeight;
  const Rect pixels = s.ToPixels(place), &clip = s.scopes.back().clip;
  if (!pixels.Overlaps(clip)) return;
  Color dimmed = enabled ? tint : tint.WithAlpha(tint.a * 0.5f);
  // A look without a background of its own borrows that of the normal look; the text colour below
  // does the same when its alpha is zero.
  const Ref<Texture>& background = look.background ? look.background : style.normal.background;
  const GuiEdges &b = style.border, &p = style.padding;
  if (background)
    s.painter.AddPicture(pixels, background, dimmed, clip, {b.left, b.right, b.top, b.bottom}, s.scale);
  if (text.empty()) return;
  TextSettings settings = style.SettingsFor({place.width - p.Horizontal(), place.height - p.Vertical()});
  settings.pixelsPerUnit = s.scale;
  // Text begins on a whole pixel: 10.4 plus a padding of 4 at a scale of 1.5 is 16.4, so 16.
  Vector2 corner(std::round(pixels.x + p.left * s.scale), std::round(pixels.y + p.top * s.scale));
  s.painter.AddText(corner, *Layout(text, settings), s.scale,
                    dimmed * (look.text.a > 0 ? look.text : style.normal.text), clip);
}

}  // namespace engine
