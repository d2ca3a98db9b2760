/*
 * Edits a text by way of a caret and an anchor, which stand at the same index when nothing is
 * selected. Every removal goes through DeleteSelection: typing replaces the selection, and
 * deleting one character first selects it. Both indices must stay between 0 and Size().
 */
#include "engine/text/TextEdit.h"

#include <algorithm>

#include "engine/input/Input.h"

namespace engine {

bool TextEdit::Press(const KeyStroke& stroke) {
  // Without shift, an arrow leaves the selection at its edge: from 2 to 5, left gives 2 and right
  // 5.
  bool select = stroke.shift, jump = HasSelection() && !select;
  switch (stroke.key) {
    case Key::kBackspace:
      DeleteBack();
      return true;
    case Key::kDelete:
      DeleteForward();
      return true;
    case Key::kLeft:
      MoveTo(jump ? SelectionStart() : caret - 1, select);
      return true;
    case Key::kRight:
      MoveTo(jump ? SelectionEnd() : caret + 1, select);
      return true;
    case Key::kHome:
      MoveTo(0, select);
      return true;
    case Key::kEnd:
      MoveTo(Size(), select);
      return true;
    case Key::kReturn:
    case Key::kKeypadEnter:
      if (lines) Insert(U"\n");
      return lines;
    default:
      return false;
  }
}

void TextEdit::MoveTo(int index, bool select) {
  caret = std::clamp(index, 0, Size());
  if (!select) anchor = caret;
}

void TextEdit::DeleteSelection() {
  int start = SelectionStart();
  text.erase(start, SelectionEnd() - start);
  caret = anchor = start;
}

void TextEdit::Insert(const std::u32string& characters) {
  DeleteSelection();
  for (char32_t character : characters) {
    // Makes one line break of "\r\n".
    if (character == '\r') continue;
    if ((character < ' ' && !(lines && character == '\n')) || character == 127) continue;
    // The selection is already gone and its room free: with a limit of 5, "abcd" over the "ell" of
    // "hello" gives "habco".
    if (limit > 0 && Size() >= limit) break;
    if (filter) character = filter(text, caret, character);
    if (character == 0) continue;
    text.insert(caret, 1, character);
    anchor = ++caret;
  }
}

void TextEdit::DeleteBack() {
  if (!HasSelection()) anchor = std::max(0, caret - 1);
  DeleteSelection();
}

void TextEdit::DeleteForward() {
  if (!HasSelection()) anchor = std::min(Size(), caret + 1);
  DeleteSelection();
}

}  // namespace engine
