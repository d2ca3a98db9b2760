/*
 * Shows a button with a grid of texts below it, and keeps the index chosen. The public ways to
 * draw all go through one Draw, which handles the button, the open list and its closing, and can
 * make either part clear. The popups share s_LastOpened, so opening one closes another when that
 * is next drawn.
 */
#include "framework/debug/overlay/Popup.h"

#include <algorithm>

using namespace engine;

namespace MirelDebug {

Popup::Popup(const Rect& rect, std::vector<std::string> listContent, const PopupStyles& styles)
    : DrawRect(rect), m_ListContent(std::move(listContent)), m_Styles(styles) {}

const std::string& Popup::ButtonContent() const {
  static const std::string none;
  return m_ListContent.empty() ? none : m_ListContent[static_cast<size_t>(m_SelectedIndex)];
}

// The index is stored before the listeners run; its range is up to the caller.
void Popup::SetSelectedIndex(int index) {
  if (index == m_SelectedIndex) return;
  int before = std::exchange(m_SelectedIndex, index);
  OnSelectionDidChange(before, index);
}

void Popup::SetListContent(std::vector<std::string> content) {
  m_ListContent = std::move(content);
  int last = static_cast<int>(m_ListContent.size()) - 1;
  // Index 4 becomes 2 when three texts remain, and 0 when none do.
  SetSelectedIndex(Clamp(m_SelectedIndex, 0, std::max(0, last)));
}

static bool IsMouseInContainer() { return Gui::IsMouseIn({-1e6f, -1e6f, 2e6f, 2e6f}); }

int Popup::Draw(const Rect& rect, bool invisibleButton, bool invisibleList) {
  if (!m_Styles.button) m_Styles.button = &Gui::Skin().button;
  if (!m_Styles.box) m_Styles.box = &Gui::Skin().box;
  if (!m_Styles.list) m_Styles.list = &Gui::Skin().box;
  if (s_LastOpened != this) IsOpen = false;
  // Taken before the button is drawn, so the release that opens the list doesn't close it, and the
  // one that closes it can still choose a row.
  bool closes = IsOpen && Gui::Event() == GuiEvent::kMouseUp && IsMouseInContainer();
  const Color tint = Gui::tint;
  if (invisibleButton) Gui::tint = Color::Clear();
  if (Gui::Button(rect, ButtonContent(), m_Styles.button)) {
    IsOpen = true;
    s_LastOpened = this;
  }
  LastRect = rect;
  Gui::tint = invisibleList ? Color::Clear() : tint;
  if (IsOpen) DrawList(rect);
  m_OuterRect = LastRect;
  Gui::tint = tint;
  if (closes) IsOpen = false;
  return m_SelectedIndex;
}

void Popup::DrawList(const Rect& rect) {
  if (m_ListContent.empty()) return;
  // With rows of 32 and 4 texts, the list starts 32 below the button's top and is 128 high;
  // LastRect grows from 32 to 160.
  float row = m_Styles.list->HeightOf(m_ListContent.front(), 1);
  Rect list{rect.x, rect.y + row, rect.width, row * static_cast<float>(m_ListContent.size())};
  Gui::Box(list, "", m_Styles.box);
  SetSelectedIndex(Gui::SelectionGrid(list, m_SelectedIndex, m_ListContent, 1, m_Styles.list));
  LastRect.height += list.height;
}

// A popup that was scrolled out of view closes.
int Popup::DrawInsideContainer(const Rect& drawRect, const Rect& containerRect, Vector2 scroller) {
  Draw(drawRect, false, true);
  Rect view{0, 0, containerRect.width, containerRect.height};
  if (Gui::Event() == GuiEvent::kRepaint && !view.Contains(drawRect.Center() - scroller)) IsOpen = false;
  return m_SelectedIndex;
}

int Popup::DrawOutsideContainer(const Rect& containerRect, Vector2 scroller) {
  const Rect inside = LastRect;
  // A button at 500, scrolled by 300 in a container at 40, lands at 240. The height comes from
  // DrawRect, as that of LastRect may include the open list.
  Vector2 corner = Vector2(containerRect.x + inside.x, containerRect.y + inside.y) - scroller;
  Draw({corner.x, corner.y, inside.width, DrawRect.height}, true, false);
  LastRect = inside;
  return m_SelectedIndex;
}

}  // namespace MirelDebug
