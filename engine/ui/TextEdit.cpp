/*
 * Edits a string by a caret and an anchor, with the selection between them. Typing and both ways
 * of deleting end in DeleteSelection, which leaves caret and anchor at the same place.
 */
#include "engine/ui/TextEdit.h"

#include <algorithm>

namespace engine {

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
    if (character == '\r') continue;
    if ((character < ' ' && !(lines && character == '\n')) || character == 127) continue;
    if (limit > 0 && Size() >= limit) break;
    // The filter sees the characters inserted so far, and drops this one by returning 0.
    if (filter) character = filter(text, caret, character);
    if (character == 0) continue;
    text.insert(caret, 1, character);
    anchor = ++caret;
  }
}

void TextEdit::DeleteBack() {
  // At the start of the text the anchor stays at 0 with the caret, so nothing is erased.
  if (!HasSelection()) anchor = std::max(0, caret - 1);
  DeleteSelection();
}

void TextEdit::DeleteForward() {
  if (!HasSelection()) anchor = std::min(Size(), caret + 1);
  DeleteSelection();
}

}  // namespace engine
