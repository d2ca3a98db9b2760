#pragma once
// A text that is being edited: characters, a caret and a selection.
#include <string>

#include "engine/core/Event.h"

namespace engine {

struct KeyStroke;

class TextEdit {
 public:
  // Gives the character to add, or 0 to drop it. Asked for each one, also of a pasted text: the text so far,
  // the index at which it would stand, the character.
  using Filter = Delegate<char32_t(const std::u32string& text, int index, char32_t character)>;

  std::u32string text;
  int caret = 0, anchor = 0;  // what lies between them is selected
  int limit = 0;              // of characters; 0: none
  bool lines = false;         // whether line breaks are taken
  Filter filter;

  int Size() const { return static_cast<int>(text.size()); }
  int SelectionStart() const { return caret < anchor ? caret : anchor; }
  int SelectionEnd() const { return caret < anchor ? anchor : caret; }
  bool HasSelection() const { return caret != anchor; }
  std::u32string Selected() const { return text.substr(SelectionStart(), SelectionEnd() - SelectionStart()); }

  // What a key does to any text. False when it does nothing here: the field may know better.
  bool Press(const KeyStroke& stroke);
  void MoveTo(int index, bool select);
  void SelectAll() {
    anchor = 0;
    caret = Size();
  }
  // In place of the selection. What doesn't pass the filter or the limit is left out.
  void Insert(const std::u32string& characters);
  // The selection, or the character before or after the caret.
  void DeleteBack();
  void DeleteForward();

 private:
  void DeleteSelection();
};

}  // namespace engine
