#pragma once
// A drop-down list: a button that shows what is chosen, and opens the choices below it. One list is open at a
// time.
//
// Where its container cuts it off (an area, a scroll view), the list is drawn twice in each pass: inside, for
// its place and for fingers, and once more after the container has ended, so that it lies on top of
// everything:
//   popup.DrawInsideContainer(Gui::Reserve(100, 32), container, scroller);
//   ...
//   popup.DrawOutsideContainer(container, scroller);
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Fields.h"
#include "engine/gui/Gui.h"

namespace MirelDebug {

struct PopupStyles {
  const engine::GuiStyle *button = nullptr, *box = nullptr, *list = nullptr;  // null: the skin's
};

class Popup {
 public:
  Popup() = default;
  Popup(const engine::Rect& rect, std::vector<std::string> listContent, const PopupStyles& styles = {});
  // With the names of an enumeration.
  template <class E>
  static Popup Create(const engine::Rect& rect, const PopupStyles& styles = {}) {
    std::vector<std::string> names;
    for (const engine::EnumName& name : engine::NamesOf<E>()) names.push_back(name.name);
    return Popup(rect, std::move(names), styles);
  }

  // Each gives what is chosen now.
  int Draw(const engine::Rect& drawRect) { return Draw(drawRect, false, false); }
  int DrawInsideContainer(const engine::Rect& drawRect, const engine::Rect& containerRect,
                          engine::Vector2 scroller = {});
  int DrawOutsideContainer(const engine::Rect& containerRect, engine::Vector2 scroller = {});

  int SelectedIndex() const { return m_SelectedIndex; }
  void SetSelectedIndex(int index);
  const std::vector<std::string>& ListContent() const { return m_ListContent; }
  void SetListContent(std::vector<std::string> content);  // keeps the choice as far as it can
  const std::string& ButtonContent() const;
  // Whether its open list is there.
  bool Hit(engine::Vector2 point) const { return IsOpen && m_OuterRect.Contains(point); }

  engine::Rect DrawRect;  // its size is what the popup asks for
  engine::Rect LastRect;  // where it was drawn last, in its container, with an open list
  bool IsOpen = false;
  engine::Event<int, int> OnSelectionDidChange;  // the old and the new one

 private:
  int Draw(const engine::Rect& rect, bool invisibleButton, bool invisibleList);
  void DrawList(const engine::Rect& rect);
  static inline const Popup* s_LastOpened = nullptr;  // only to compare
  engine::Rect m_OuterRect;
  std::vector<std::string> m_ListContent;
  int m_SelectedIndex = 0;
  PopupStyles m_Styles;
};

}  // namespace MirelDebug
