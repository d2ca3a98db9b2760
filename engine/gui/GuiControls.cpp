// What the user presses, drags and reads.
#include <algorithm>

#include "engine/gui/GuiState.h"

namespace engine {

namespace {

const GuiStyle& Or(const GuiStyle* style, const GuiStyle& own) { return style ? *style : own; }

// True when a finger that came down on it has lifted on it. `held`: it is on it now.
bool Press(const Rect& rect, int id, bool& held) {
  GuiState& s = Now();
  bool inside = Gui::IsMouseIn(rect);
  bool pressed = false;
  // `enabled` counts only when the finger comes down; a press that has begun still runs to its
  // end. While another control is hot, nothing new begins.
  if (s.event == GuiEvent::kMouseDown && inside && Gui::enabled && s.hot == 0) {
    s.hot = id;
    Gui::Use();
  } else if (s.event == GuiEvent::kMouseDrag && s.hot == id) {
    // Used even when the finger has slid off, so that nothing else reacts to the same drag.
    Gui::Use();
  } else if (s.event == GuiEvent::kMouseUp && s.hot == id) {
    // Let go wherever the finger lifts, or no other control could be pressed again; only a lift
    // inside counts as a press.
    s.hot = 0;
    Gui::Use();
    pressed = inside;
  }
  // False while the finger is beside it and true again when it returns, since `hot` stays in
  // between.
  held = s.hot == id && inside;
  return pressed;
}

bool DoButton(const Rect& rect, const std::string& text, const GuiStyle& style, bool on, bool& held) {
  // Taken in every pass, whatever the event, so that the count behind the numbers stays the same.
  int id = Gui::NewControl("button");
  bool pressed = Press(rect, id, held);
  if (Gui::Event() == GuiEvent::kRepaint) {
    // While any control is held, no button lights up under the pointer.
    bool hover = Now().hot == 0 && Gui::enabled && Gui::IsMouseIn(rect);
    Gui::Draw(rect, text, style, held ? style.active : on ? style.on : hover ? style.hover : style.normal);
  }
  return pressed;
}

}  // namespace

Rect PlaceText(const std::string& text, const GuiStyle& style, const GuiSize& size) {
  GuiState& s = Now();
  GuiBlock& block = s.NextBlock();
  if (s.event == GuiEvent::kLayout) {
    Vector2 content = style.SizeOf(text);
    // The height of wrapped text depends on a width that is not known yet. So it asks for at most
    // 40 points across and no height, and leaves text and style with the block for measuring
    // later. The style is kept by address and has to outlive the layout.
    if (style.wordWrap && style.fixedHeight <= 0) {
      constexpr float kNarrow = 40;
      block.text = text;
      block.wraps = &style;
      content = {std::min(content.x, kNarrow), 0};
    }
    block.Set(style, size, content);
  }
  return s.lastRect = block.Area();
}

// --- With a rectangle

void Gui::Label(const Rect& rect, const std::string& text, const GuiStyle* style) {
  const GuiStyle& own = Or(style, Skin().label);
  Draw(rect, text, own, own.normal);
}

void Gui::Box(const Rect& rect, const std::string& text, const GuiStyle* style) {
  Label(rect, text, &Or(style, Skin().box));
}

void Gui::Picture(const Rect& rect, const Ref<Texture>& picture) {
  GuiState& s = Now();
  // Takes the tint as it is: unlike Draw, it does not dim when `enabled` is false.
  if (s.event == GuiEvent::kRepaint)
    s.painter.AddPicture(s.ToPixels(rect), picture, tint, s.scopes.back().clip);
}

bool Gui::Button(const Rect& rect, const std::string& text, const GuiStyle* style) {
  bool held;
  return DoButton(rect, text, Or(style, Skin().button), false, held);
}

bool Gui::RepeatButton(const Rect& rect, const std::string& text, const GuiStyle* style) {
  bool held;
  DoButton(rect, text, Or(style, Skin().button), false, held);
  // Can be true in several passes of one frame, so a caller that adds a step each time adds more
  // than one a frame.
  return held && Event() != GuiEvent::kLayout;
}

bool Gui::Toggle(const Rect& rect, bool on, const std::string& text, const GuiStyle* style) {
  bool held;
  return DoButton(rect, text, Or(style, Skin().toggle), on, held) ? !on : on;
}

int Gui::SelectionGrid(const Rect& rect, int selected, const std::vector<std::string>& texts, int columns,
                       const GuiStyle* style) {
  const GuiStyle& own = Or(style, Skin().button);
  int count = static_cast<int>(texts.size());
  // Two texts in five columns become two columns that fill the width. With no texts there is still
  // one column, so the division below holds.
  columns = Clamp(columns, 1, std::max(1, count));
  // Rounded up: 7 texts in 3 columns give (7 + 2) / 3 = 3 rows.
  int rows = (count + columns - 1) / columns, chosen = selected;
  float width = rect.width / static_cast<float>(columns),
        height = rect.height / static_cast<float>(std::max(1, rows));
  for (int i = 0; i < count; ++i) {
    Rect cell{rect.x + width * static_cast<float>(i % columns),
              rect.y + height * static_cast<float>(i / columns), width, height};
    bool held;
    // Each cell is a button with its own number, and the first that takes the event uses it up, so
    // one touch chooses one cell.
    if (DoButton(cell, texts[i], own, i == selected, held)) chosen = i;
  }
  return chosen;
}

static float DragAlong(const Rect& rect, float share, float thumb, bool vertical, const GuiStyle& track,
                       const GuiStyle& knob) {
  GuiState& s = Now();
  int id = Gui::NewControl("slider");
  // The way that the thumb can travel, which is shorter than the track by the thumb itself.
  float length = (vertical ? rect.height : rect.width) - thumb;
  // Both are noted before Press, which turns the event into kUsed.
  bool held, begins = s.event == GuiEvent::kMouseDown;
  bool drags = s.event == GuiEvent::kMouseDrag && s.hot == id;
  Press(rect, id, held);
  if (((begins && s.hot == id) || drags) && length > 0) {
    Vector2 mouse = Gui::Mouse();
    // The middle of the thumb goes to the finger: on a track of 120 with a thumb of 20, a finger
    // at 60 gives (60 - 10) / 100 = 0.5.
    share = Clamp01(((vertical ? mouse.y - rect.y : mouse.x - rect.x) - thumb / 2) / length);
  }
  Gui::Draw(rect, "", track, track.normal);
  // Only the drawing is clamped. The share goes back as it came unless a finger moved it, so the
  // caller can tell the two apart.
  float at = length * Clamp01(share);
  Rect place =
      vertical ? Rect{rect.x, rect.y + at, rect.width, thumb} : Rect{rect.x + at, rect.y, thumb, rect.height};
  Gui::Draw(place, "", knob, s.hot == id ? knob.active : knob.normal);
  return share;
}

float Gui::Slider(const Rect& rect, float value, float from, float to) {
  // A range that runs backwards works too: 7.5 from 10 to 0 is a share of 0.25.
  float share = from == to ? 0 : (value - from) / (to - from);
  float moved =
      DragAlong(rect, share, Skin().sliderThumb.fixedWidth, false, Skin().slider, Skin().sliderThumb);
  // Untouched, the value itself goes back, free of rounding; one outside the range also stays
  // until it is dragged.
  return moved == share ? value : LerpUnclamped(from, to, moved);
}

// --- Placed by the layout

void Gui::Label(const std::string& text, const GuiSize& size, const GuiStyle* style) {
  // Chosen once, so that the text is measured and drawn with the same style.
  const GuiStyle& own = Or(style, Skin().label);
  Label(PlaceText(text, own, size), text, &own);
}
void Gui::Box(const std::string& text, const GuiSize& size, const GuiStyle* style) {
  const GuiStyle& own = Or(style, Skin().box);
  Label(PlaceText(text, own, size), text, &own);
}
bool Gui::Button(const std::string& text, const GuiSize& size, const GuiStyle* style) {
  const GuiStyle& own = Or(style, Skin().button);
  return Button(PlaceText(text, own, size), text, &own);
}
bool Gui::RepeatButton(const std::string& text, const GuiSize& size, const GuiStyle* style) {
  const GuiStyle& own = Or(style, Skin().button);
  return RepeatButton(PlaceText(text, own, size), text, &own);
}
bool Gui::Toggle(bool on, const std::string& text, const GuiSize& size, const GuiStyle* style) {
  const GuiStyle& own = Or(style, Skin().toggle);
  return Toggle(PlaceText(text, own, size), on, text, &own);
}
float Gui::Slider(float value, float from, float to, const GuiSize& size) {
  return Slider(PlaceText("", Skin().slider, size), value, from, to);
}

int Gui::SelectionGrid(int selected, const std::vector<std::string>& texts, int columns, const GuiSize& size,
                       const GuiStyle* style) {
  const GuiStyle& own = Or(style, Skin().button);
  GuiState& s = Now();
  GuiBlock& block = s.NextBlock();
  if (s.event == GuiEvent::kLayout) {
    Vector2 cell;
    for (const std::string& text : texts) {
      Vector2 need = own.SizeOf(text);
      // The widest and the highest text together make the cell, as all cells are equal.
      cell = {std::max(cell.x, need.x), std::max(cell.y, need.y)};
    }
    int rows = (static_cast<int>(texts.size()) + columns - 1) / std::max(1, columns);
    // Seven texts in 3 columns with cells of 80 by 20 ask for 240 by 60.
    block.Set(own, size, {cell.x * static_cast<float>(columns), cell.y * static_cast<float>(rows)});
  }
  return SelectionGrid(s.lastRect = block.Area(), selected, texts, columns, &own);
}

// --- Scroll views

static float DragBar(const Rect& rect, float at, float most, float whole, bool vertical) {
  if (most <= 0) return 0;
  constexpr float kShortest = 20;
  float length = vertical ? rect.height : rect.width;
  // The thumb is to the bar as the visible part is to the whole: 200 of 800 on a bar of 200 gives
  // 50, and never less than 20, so that a finger can catch it.
  float thumb = std::max(kShortest, length * (whole - most) / whole);
  // The clamp also brings back a position that lies too far down after the content has shrunk.
  return most * DragAlong(rect, Clamp01(at / most), thumb, vertical, Gui::Skin().scrollbar,
                          Gui::Skin().scrollbarThumb);
}

Vector2 Gui::BeginScroll(Vector2 scroll, const GuiSize& size) {
  GuiState& s = Now();
  GuiBlock& block = s.NextBlock();
  GuiScroll view;
  view.id = NewControl("scroll");
  if (s.event == GuiEvent::kLayout) {
    block.Set(GuiStyle::None(), size);
    block.scrolls = true;
    // Fills the height that is left over unless the caller gave a height or forbade it.
    block.axes[1].stretches = size.height <= 0 && size.expandHeight != GuiSize::kNo;
  }
  // Where the wheel sent this view in an earlier pass. It is applied once, so the caller has to
  // keep the returned position.
  auto moved = s.scrolled.find(view.id);
  if (moved != s.scrolled.end()) {
    scroll = moved->second;
    s.scrolled.erase(moved);
  }
  // The sizes of view and content are known only once the layout is done.
  if (s.event != GuiEvent::kLayout) {
    constexpr float bar = GuiBlock::kScrollbar;
    Rect area = block.Area();
    Vector2 seen = block.View(), whole(block.axes[0].held, block.axes[1].held);
    view.area = {area.x, area.y, seen.x, seen.y};
    // How far it can go: content of 800 in a view of 200 gives 600, and content that fits gives 0.
    view.most = {std::max(0.0f, whole.x - seen.x), std::max(0.0f, whole.y - seen.y)};
    // The bars come before the push, because they lie beside the view and must neither be clipped
    // nor scroll with the content.
    scroll.x = DragBar({area.x, area.y + seen.y, seen.x, bar}, scroll.x, view.most.x, whole.x, false);
    scroll.y = DragBar({area.x + seen.x, area.y, bar, seen.y}, scroll.y, view.most.y, whole.y, true);
  }
  view.at = scroll;
  Rect pixels = s.ToPixels(view.area);
  // The clip stays in place while the origin moves against the scroll: at a scroll of 300, the
  // content's point 300 is at the view's top edge.
  s.Push(pixels, Vector2(pixels.x, pixels.y) - scroll * s.scale);
  s.groups.push_back(&block);
  s.scrolls.push_back(view);
  return scroll;
}

void Gui::EndScroll() {
  constexpr float kWheelStep = 40;
  GuiState& s = Now();
  GuiScroll view = s.scrolls.back();
  s.lastRect = s.groups.back()->Area();
  s.scrolls.pop_back();
  s.groups.pop_back();
  // Popped before the test below, since the view's area counts in the scope outside.
  s.scopes.pop_back();
  // After what is inside, so that the innermost view under the pointer moves.
  if (s.event != GuiEvent::kScroll || !IsMouseIn(view.area)) return;
  // At 100, a wheel step of 1 leads to 60 and one of -1 to 140.
  Vector2 to = view.at - s.wheel * kWheelStep;
  to = {Clamp(to.x, 0.0f, view.most.x), Clamp(to.y, 0.0f, view.most.y)};
  // At its end the view leaves the event unused, and a view around it can scroll instead.
  if (to == view.at) return;
  // The position was already returned by BeginScroll, so the new one waits here for its next call.
  s.scrolled[view.id] = to;
  Use();
}

}  // namespace engine
