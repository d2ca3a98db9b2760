// Fields to type into. One of them is edited at a time.
#include <algorithm>
#include <cmath>

#include "engine/core/Text.h"
#include "engine/gui/GuiState.h"

namespace engine {

namespace {

GuiState& Now() { return GuiState::Now(); }

// Lives for a single call. What has to last between passes, the caret, the selection and who is
// focused, is in GuiState, and id_ tells whether that belongs to this field. The style is held by
// reference and must outlive the call.
class Field {
 public:
  Field(const Rect& rect, const std::string& text, const GuiStyle& style, bool lines)
      : rect_(rect), text_(text), style_(style), lines_(lines), id_(Gui::NewControl("text")) {
    const GuiEdges& p = style.padding;
    inside_ = {rect.x + p.left, rect.y + p.top, rect.width - p.Horizontal(), rect.height - p.Vertical()};
  }

  // Focus is given up before it can be taken, so a press elsewhere ends the editing first. The
  // caller has to keep the returned text and pass it in next time; otherwise React takes the old
  // one for a change and undoes what was typed.
  std::string Run() {
    GuiState& s = Now();
    if (s.event == GuiEvent::kMouseDown && s.focus == id_ && !Gui::IsMouseIn(rect_)) s.focus = 0;
    if (s.event == GuiEvent::kMouseDown && s.hot == 0 && Gui::enabled && Gui::IsMouseIn(rect_)) Begin();
    if (s.focus == id_) React();
    if (s.event == GuiEvent::kRepaint) Show();
    return text_;
  }

 private:
  TextSettings Settings() const {
    TextSettings settings = style_.SettingsFor(inside_.Size());
    // Tags stay visible as typed, so that places in the layout match places in the edited text.
    settings.richText = false;
    settings.pixelsPerUnit = Now().scale;
    return settings;
  }
  // The text moves so that its caret stays in view.
  float Shift(const TextLayout& layout) const {
    if (Now().focus != id_ || style_.wordWrap) return 0;
    // In a field 100 wide a caret at 130 moves the text by -32; one at 50 doesn't move it. The 2
    // points leave room for the caret itself.
    return std::min(0.0f, inside_.width - 2 - layout.Caret(Now().edit.caret).x);
  }
  void MoveToMouse(bool select) {
    auto layout = Layout(text_, Settings());
    // The shift is that of the caret before the move, since this is how the text stood when the
    // user pointed at it.
    Vector2 place = Gui::Mouse() - Vector2(inside_.x + Shift(*layout), inside_.y);
    Now().edit.MoveTo(layout->CaretAt({place.x, -place.y}), select);
  }

  void Begin() {
    GuiState& s = Now();
    // Coming from another field, its selection and caret must not carry over. The text has to be
    // in place before the mouse is looked up in it.
    if (s.focus != id_) s.edit = {};
    s.edit.text = Utf32(text_);
    s.edit.lines = lines_;
    s.focus = s.hot = id_;
    MoveToMouse(false);
    Gui::Use();
  }

  void React() {
    GuiState& s = Now();
    // Without this the edit would go on with the old text and overwrite the caller's. The caret is
    // set again because its place was one in the old text.
    if (Utf8(s.edit.text) != text_) {  // the caller has another text now
      s.edit.text = Utf32(text_);
      s.edit.MoveTo(s.edit.caret, false);
    }
    if (s.event == GuiEvent::kMouseDrag && s.hot == id_) {
      MoveToMouse(true);
    } else if (s.event == GuiEvent::kMouseUp && s.hot == id_) {
      s.hot = 0;
    } else if (s.event == GuiEvent::kText) {
      s.edit.Insert(Utf32(s.typed));
    } else if (s.event == GuiEvent::kKey) {
      // Return and escape leave the field only if the edit had no use for the key.
      if (!s.edit.Press(s.stroke) && (s.stroke.key == Key::kReturn || s.stroke.key == Key::kEscape))
        s.focus = 0;
    } else {
      // Layout and repaint end up here, so they neither change the text nor use up the event.
      return;
    }
    text_ = Utf8(s.edit.text);
    Gui::Use();
  }

  void Show() {
    GuiState& s = Now();
    bool focused = s.focus == id_;
    Gui::Draw(rect_, "", style_, focused ? style_.focused : style_.normal);
    auto layout = Layout(text_, Settings());
    float shift = Shift(*layout);
    Gui::BeginClip(inside_);
    Color color = style_.normal.text * Gui::tint;
    // Taken after BeginClip, so it is the inner clip. It refers into the scopes, so none may be
    // pushed before the last use.
    const Rect& clip = s.scopes.back().clip;
    auto fill = [&](const Rect& area, float alpha) {
      // The layout's y runs upwards: an area from -20 to -4 starts 4 below the top. A width of at
      // least 1 keeps the caret visible.
      Rect place{area.x + shift, -area.YMax(), std::max(area.width, 1.0f), area.height};
      s.painter.AddPicture(s.ToPixels(place), nullptr, color.WithAlpha(color.a * alpha), clip);
    };
    // Drawn before the text so that it lies behind the letters; the caret comes last and lies on
    // top.
    if (focused)
      for (const Rect& area : layout->Selection(s.edit.SelectionStart(), s.edit.SelectionEnd()))
        fill(area, 0.3f);
    Rect corner = s.ToPixels({shift, 0, 0, 0});
    // Whole pixels keep the glyphs sharp.
    s.painter.AddText({std::round(corner.x), std::round(corner.y)}, *layout, s.scale, color, clip);
    if (focused) fill(layout->Caret(s.edit.caret), 1);
    Gui::EndClip();
  }

  Rect rect_, inside_;
  std::string text_;
  const GuiStyle& style_;
  bool lines_;
  int id_;
};

}  // namespace

std::string Gui::TextField(const Rect& rect, const std::string& text, const GuiStyle* style) {
  return Field(rect, text, style ? *style : Skin().textField, false).Run();
}
std::string Gui::TextArea(const Rect& rect, const std::string& text, const GuiStyle* style) {
  return Field(rect, text, style ? *style : Skin().textArea, true).Run();
}
std::string Gui::TextField(const std::string& text, const GuiSize& size, const GuiStyle* style) {
  const GuiStyle& own = style ? *style : Skin().textField;
  return TextField(PlaceText("X", own, size), text, &own);  // as high as any text, however long
}
std::string Gui::TextArea(const std::string& text, const GuiSize& size, const GuiStyle* style) {
  const GuiStyle& own = style ? *style : Skin().textArea;
  // Room is asked for the text itself, so the area grows with its lines.
  return TextArea(PlaceText(text, own, size), text, &own);
}

}  // namespace engine
