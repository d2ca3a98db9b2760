/*
 * Turns typed text, key strokes and pointer input into edits of edit_, which holds the text, caret
 * and selection. Changes to these mostly end in Changed, which restarts the blinking, refreshes
 * the view and reports new text. Show picks the characters that fit and hands only those to the
 * text component, so viewStart_ links positions on screen to positions in the full text. The caret
 * and the selection are drawn by a separate graphic that asks the field for its mesh.
 */
#include "engine/ui/InputField.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "engine/device/Application.h"
#include "engine/input/Input.h"
#include "engine/ui/LayoutElement.h"

namespace engine {

// Draws the caret and the selection, behind the text.
class CaretGraphic : public Graphic {
 protected:
  void FillMesh(UiMesh& mesh) override {
    // The graphic keeps no state of its own; it looks up its field each time it is drawn.
    if (Ref<InputField> field = GetAbove<InputField>(Inactive::kInclude)) field->FillCaret(mesh);
  }
};

void InputField::Fields(FieldVisitor& f) {
  Selectable::Fields(f);
  // The current text lives in edit_, so m_Text is refreshed before it is visited. OnLoaded carries
  // it the other way.
  m_Text = GetText();
  f("m_TextComponent", m_TextComponent);
  f("m_Placeholder", m_Placeholder);
  f("m_Text", m_Text);
  f("m_CharacterLimit", m_CharacterLimit);
  f("m_ContentType", m_ContentType);
  f("m_LineType", m_LineType);
  f("m_KeyboardType", m_KeyboardType);
  f("m_MaskCharacter", m_MaskCharacter);
  f("m_CaretColor", m_CaretColor);
  f("m_SelectionColor", m_SelectionColor);
  f("m_OnValueChanged", OnValueChanged);
  f("m_OnEndEdit", OnEndEdit);
}

void InputField::OnLoaded() {
  edit_.text = Utf32(m_Text);
  edit_.limit = m_CharacterLimit;
  edit_.lines = m_LineType == LineType::kMultiLine;
}

void InputField::OnEnable() {
  Selectable::OnEnable();
  Show();
}

void InputField::OnDisable() {
  Deactivate();
  Selectable::OnDisable();
}

// --- What it holds

void InputField::SetText(const std::string& text) {
  std::u32string before = edit_.text;
  edit_.text = Utf32(text);
  // A shorter text would leave the caret or anchor past its end, and the layouts are indexed by
  // them.
  edit_.caret = std::min(edit_.caret, edit_.Size());
  edit_.anchor = std::min(edit_.anchor, edit_.Size());
  Changed(before);
}

// Callers that only moved the caret pass edit_.text itself, so nothing is reported. The view is
// refreshed first, so listeners find the new text already shown.
void InputField::Changed(const std::u32string& before) {
  touchedAt_ = Time::UnscaledNow();
  Show();
  if (edit_.text != before) OnValueChanged(GetText());
}

void InputField::SetTextComponent(Ref<Text> text) {
  m_TextComponent = std::move(text);
  Show();
}
void InputField::SetPlaceholder(Ref<Graphic> placeholder) {
  m_Placeholder = std::move(placeholder);
  Show();
}
void InputField::SetContent(ContentType type) {
  m_ContentType = type;
  Show();
}
void InputField::SetLines(LineType type) {
  m_LineType = type;
  edit_.lines = type == LineType::kMultiLine;
  Show();
}
void InputField::SetMaskCharacter(const std::string& character) {
  m_MaskCharacter = character;
  Show();
}
void InputField::SetCaretColor(const Color& color) {
  m_CaretColor = color;
  if (caret_) caret_->MarkGeometryDirty();
}
void InputField::SetSelectionColor(const Color& color) {
  m_SelectionColor = color;
  if (caret_) caret_->MarkGeometryDirty();
}
void InputField::SetCaretPosition(int index) {
  edit_.MoveTo(index, false);
  Changed(edit_.text);
}

// --- Whether it takes typed text

void InputField::Activate() {
  if (focused_ || !IsActiveAndEnabled() || !IsInteractable()) return;
  // Set before Select, so that a call coming back through OnSelect returns at once.
  focused_ = true;
  Select();
  edit_.MoveTo(edit_.Size(), false);
  // The caret must exist before Changed, whose Show marks it for drawing.
  MakeCaret();
  Changed(edit_.text);
}

void InputField::Deactivate() {
  if (!focused_) return;
  // Cleared before the listeners run, so a nested call cannot report the end of the editing twice.
  focused_ = false;
  edit_.anchor = edit_.caret;
  Show();
  OnEndEdit(GetText());
}

void InputField::OnSelect() {
  Selectable::OnSelect();
  Activate();
}
void InputField::OnDeselect() {
  Deactivate();
  Selectable::OnDeselect();
}

int InputField::CharacterAt(const PointerEvent& event) const {
  Vector2 local;
  if (!m_TextComponent) return 0;
  const RectTransform& rect = m_TextComponent->GetRectTransform();
  if (!rect.ScreenToLocal(event.position, event.PressCamera(), local)) return 0;
  // The component's layout starts at the first visible character and measures from its upper left
  // corner. A hit at 2 with viewStart_ at 5 means character 7.
  return viewStart_ +
         m_TextComponent->GetLayout()->CaretAt(local - Vector2(rect.GetRect().x, rect.GetRect().YMax()));
}

void InputField::OnPointerDown(PointerEvent& event) {
  Selectable::OnPointerDown(event);
  if (focused_) SetCaretPosition(CharacterAt(event));
}

void InputField::OnPointerClick(PointerEvent&) { Activate(); }

void InputField::OnDrag(PointerEvent& event) {
  if (!focused_) return;
  edit_.MoveTo(CharacterAt(event), true);
  Changed(edit_.text);
}

// --- Keys

void InputField::OnFrame() {
  if (!focused_) return;
  std::u32string before = edit_.text;
  if (!Input::TypedText().empty()) {
    edit_.Insert(Utf32(Input::TypedText()));
    Changed(before);
  }
  // Works on a copy, so the list stays the same whatever the listeners called from Changed do.
  std::vector<KeyStroke> strokes = Input::KeyStrokes();
  for (const KeyStroke& stroke : strokes) {
    // An earlier stroke may have ended the editing; the rest are then dropped.
    if (!focused_) return;
    before = edit_.text;
    int caret = edit_.caret, anchor = edit_.anchor;
    stroke.control ? PressWithControl(stroke) : Press(stroke);
    if (edit_.text != before || edit_.caret != caret || edit_.anchor != anchor) Changed(before);
  }
  // Redraws only when the blink state differs from the one last drawn, not every frame.
  if (caret_ && blinkedOn_ != BlinksOn()) caret_->MarkGeometryDirty();
}

void InputField::Press(const KeyStroke& stroke) {
  // The editor gets each key first; the cases below apply only to keys it did not take.
  if (edit_.Press(stroke)) return;
  switch (stroke.key) {
    case Key::kUp:
      MoveLine(-1, stroke.shift);
      break;
    case Key::kDown:
      MoveLine(1, stroke.shift);
      break;
    case Key::kReturn:
    case Key::kKeypadEnter:
    case Key::kEscape:
      Deactivate();
      break;
    default:
      break;
  }
}

void InputField::PressWithControl(const KeyStroke& stroke) {
  // Passwords are neither copied nor cut, and a refused cut deletes nothing either.
  bool readable = m_ContentType != ContentType::kPassword;
  switch (stroke.key) {
    case Key::kA:
      edit_.SelectAll();
      break;
    case Key::kC:
    case Key::kX:
      if (!edit_.HasSelection() || !readable) break;
      Application::SetClipboard(Utf8(edit_.Selected()));
      if (stroke.key == Key::kX) edit_.DeleteBack();
      break;
    case Key::kV:
      edit_.Insert(Utf32(Application::Clipboard()));
      break;
    default:
      break;
  }
}

void InputField::MoveLine(int lines, bool select) {
  if (!m_TextComponent) return;
  std::shared_ptr<const TextLayout> layout = WholeLayout();
  Rect caret = layout->Caret(edit_.caret);
  // Aims at the caret's middle, moved by one caret height. As y grows upwards, going down from -30
  // with a height of 20 looks at -50. The whole layout is used so that lines out of view can be
  // reached.
  edit_.MoveTo(layout->CaretAt({caret.x, caret.Center().y - static_cast<float>(lines) * caret.height}),
               select);
}

// --- How it looks

std::u32string InputField::ShownText() const {
  if (m_ContentType != ContentType::kPassword) return edit_.text;
  std::u32string mask = Utf32(m_MaskCharacter);
  // One mask character for each real one keeps every index valid in both texts.
  return std::u32string(edit_.text.size(), mask.empty() ? U'*' : mask[0]);
}

std::shared_ptr<const TextLayout> InputField::WholeLayout() const {
  TextSettings settings = m_TextComponent->SettingsFor(m_TextComponent->GetRectTransform().GetRect().Size());
  // A single line must not wrap, since KeepCaretInView compares positions along x alone.
  settings.horizontal = edit_.lines ? HorizontalWrap::kWrap : HorizontalWrap::kOverflow;
  settings.vertical = VerticalWrap::kOverflow;
  settings.anchor = TextAnchor::kUpperLeft;
  return Layout(Utf8(ShownText()), settings);
}

// Of a line that is too long, the part around the caret is shown.
void InputField::KeepCaretInView() {
  std::shared_ptr<const TextLayout> layout = WholeLayout();
  float room = m_TextComponent->GetRectTransform().Width();
  auto fits = [&](int from, int to) {
    return std::fabs(layout->Caret(to).x - layout->Caret(from).x) <= room;
  };
  int size = edit_.Size();
  // The start moves right until the caret fits, then back left while all the rest still fits,
  // which fills the room again after deletions. With characters 10 wide, a room of 50 and the
  // caret at 8 of 10, the view becomes 3 to 8.
  viewStart_ = std::clamp(viewStart_, 0, edit_.caret);
  while (viewStart_ < edit_.caret && !fits(viewStart_, edit_.caret)) ++viewStart_;
  while (viewStart_ > 0 && fits(viewStart_ - 1, size)) --viewStart_;
  viewEnd_ = std::max(edit_.caret, viewStart_);
  while (viewEnd_ < size && fits(viewStart_, viewEnd_ + 1)) ++viewEnd_;
}

// Of too many lines, those around the caret are shown.
void InputField::KeepLineInView() {
  std::shared_ptr<const TextLayout> layout = WholeLayout();
  const std::vector<TextLine>& lines = layout->Lines();
  float room = m_TextComponent->GetRectTransform().Height();
  // Resumes from the line shown first before, so the view scrolls no more than it must. The caret
  // can stand after the last character, so the layout needs an entry there too.
  int count = static_cast<int>(lines.size()), at = layout->Characters()[edit_.caret].line, first = 0;
  while (first + 1 < count && lines[first].first < viewStart_) ++first;
  auto fits = [&](int from, int to) {
    return lines[from].top - (lines[to].top - lines[to].height) <= room + 0.01f;
  };
  first = std::min(first, at);
  while (first < at && !fits(first, at)) ++first;
  while (first > 0 && fits(first - 1, count - 1)) --first;
  int last = at;
  while (last + 1 < count && fits(first, last + 1)) ++last;
  viewStart_ = lines[first].first;
  viewEnd_ = last + 1 < count ? lines[last].end : edit_.Size();
}

void InputField::Show() {
  if (m_Placeholder) m_Placeholder->SetEnabled(edit_.text.empty());
  if (!m_TextComponent) return;
  m_TextComponent->SetSupportsRichText(false);
  // Has to come before SetText, which cuts the text by the range found here.
  edit_.lines ? KeepLineInView() : KeepCaretInView();
  m_TextComponent->SetText(Utf8(ShownText().substr(viewStart_, viewEnd_ - viewStart_)));
  if (caret_) caret_->MarkGeometryDirty();
}

void InputField::MakeCaret() {
  if (!m_TextComponent) return;
  if (!caret_) caret_ = GetBelow<CaretGraphic>(Inactive::kInclude);  // a copy of a field has one
  RectTransform& text = m_TextComponent->GetRectTransform();
  if (!caret_) {
    Ref<RectTransform> made = RectTransform::Create("Caret", text.Owner().Parent());
    // Takes the text's place among its siblings, so the caret comes before the text and is drawn
    // first.
    made->Owner().SetSiblingIndex(text.Owner().SiblingIndex());
    made->Owner().Add<LayoutElement>()->SetIgnoreLayout(true);
    caret_ = made->Owner().Add<CaretGraphic>();
    caret_->SetRaycastTarget(false);
  }
  RectTransform& rect = caret_->GetRectTransform();
  // Copied on every activation, because FillCaret places its quads by the text's rectangle.
  rect.SetAnchors(text.AnchorMin(), text.AnchorMax());
  rect.SetPivot(text.Pivot());
  rect.SetOffsets(text.OffsetMin(), text.OffsetMax());
}

bool InputField::BlinksOn() const {
  // On for the first half of each second since the last change: at 2.3 seconds it shows, at 2.7 it
  // does not.
  return focused_ && std::fmod(Time::UnscaledNow() - touchedAt_, 1.0) < 0.5;
}

void InputField::FillCaret(UiMesh& mesh) const {
  blinkedOn_ = BlinksOn();
  if (!focused_ || !m_TextComponent) return;
  const Rect& rect = m_TextComponent->GetRectTransform().GetRect();
  std::shared_ptr<const TextLayout> layout = m_TextComponent->GetLayout();
  // Limits an index to the view and counts it from there: in a view of 3 to 8, a selection from 1
  // to 6 becomes 0 to 3.
  auto shown = [&](int index) { return std::clamp(index, viewStart_, viewEnd_) - viewStart_; };
  auto add = [&](const Rect& r, const Color& color) {
    mesh.AddQuad({rect.x + r.x, rect.YMax() + r.y, r.width, r.height}, {0, 0, 1, 1}, color);
  };
  if (edit_.HasSelection()) {
    for (const Rect& part : layout->Selection(shown(edit_.SelectionStart()), shown(edit_.SelectionEnd())))
      add(part, m_SelectionColor);
  } else if (blinkedOn_) {
    Rect caret = layout->Caret(shown(edit_.caret));
    // Grows with the text but stays at least 1 wide: a height of 30 gives 1.8.
    caret.width = std::max(1.0f, caret.height * 0.06f);
    add(caret, m_CaretColor);
  }
}

}  // namespace engine
