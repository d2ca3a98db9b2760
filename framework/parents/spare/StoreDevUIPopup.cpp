/*
 * Draws rows with a label and a popup of options, and hands the chosen index on only when it is
 * applied. A single popup is built at its first use and then kept. A group passes drawing and
 * applying to its popups in the order they were added. Changes and applied values are reported
 * through separate actions, so a choice can be seen before it takes effect.
 */
#include "framework/parents/spare/StoreDevUIPopup.h"

#include "framework/parents/dev/StoreDevUIHelpers.h"

using namespace engine;

namespace MirelStore {

// --- One choice

StoreDevUIPopup::StoreDevUIPopup(std::string displayName, std::vector<std::string> optionNames, int width,
                                 Delegate<void(int)> onApplySelectionAction,
                                 Delegate<int()> getDefaultValueFunc)
    : m_DisplayName(std::move(displayName)),
      m_OptionNames(std::move(optionNames)),
      m_PopupWidth(width),
      m_OnApplySelectionAction(std::move(onApplySelectionAction)),
      m_GetDefaultValueFunc(std::move(getDefaultValueFunc)) {}

MirelDebug::Popup& StoreDevUIPopup::Popup() {
  if (m_Popup) return *m_Popup;
  const GuiStyle& row = StoreDevUIHelpers::PopupListStyle();
  Rect size{0, 0, static_cast<float>(m_PopupWidth), StoreDevUIHelpers::ButtonStyle().fixedHeight};
  m_Popup = std::make_unique<MirelDebug::Popup>(size, m_OptionNames,
                                                MirelDebug::PopupStyles{&row, &Gui::Skin().box, &row});
  // The handler holds a plain pointer to this object, which must therefore stay where it is as
  // long as the popup can call it.
  m_Popup->OnSelectionDidChange.Add([this](int, int) { OnValueUpdatedAction(); });
  if (m_GetDefaultValueFunc) {
    // Remembered before it is selected, so a handler that runs during the selection already finds
    // the default here. m_Popup is set by then too, so a call back into Popup() builds no second
    // one.
    m_LastSelectedIndex = m_GetDefaultValueFunc();
    m_Popup->SetSelectedIndex(m_LastSelectedIndex);
  }
  return *m_Popup;
}

// Both ways of drawing share this frame and differ only in the callable, which gets the place
// reserved for the popup. Each Begin needs its End in reverse order, or the rows after it would be
// laid out inside this one.
template <class F>
void StoreDevUIPopup::DrawRow(const F& drawPopup) {
  const Rect& size = Popup().DrawRect;
  Gui::BeginVertical(ValueWasUpdated() ? &StoreDevUIHelpers::UpdatedBoxStyle() : &Gui::Skin().box);
  Gui::BeginHorizontal();
  Gui::Label(m_DisplayName, {}, &StoreDevUIHelpers::LabelStyle());
  drawPopup(Gui::Reserve(size.width, size.height, &StoreDevUIHelpers::PopupListStyle()));
  Gui::FlexibleSpace();
  Gui::EndHorizontal();
  Gui::EndVertical();
}

void StoreDevUIPopup::Draw() {
  DrawRow([&](const Rect& place) { Popup().Draw(place); });
}
void StoreDevUIPopup::DrawInsideContainer(const Rect& container, Vector2 scroller) {
  DrawRow([&](const Rect& place) { Popup().DrawInsideContainer(place, container, scroller); });
}
void StoreDevUIPopup::DrawOutsideContainer(const Rect& container, Vector2 scroller) {
  Popup().DrawOutsideContainer(container, scroller);
}

void StoreDevUIPopup::ApplyValue() {
  // Stored before the two actions run, so both find the new index as the last one.
  m_LastSelectedIndex = Popup().SelectedIndex();
  OnValueAppliedAction();
  m_OnApplySelectionAction(m_LastSelectedIndex);
}

// --- Several

void StoreDevUIPopupGroup::Add(std::shared_ptr<IStoreDevUIPopup> popup) {
  // Has to come before the move, which leaves popup empty.
  popup->OnValueUpdatedAction.Add(this, &StoreDevUIPopupGroup::OnPopupValueUpdated);
  m_Popups.push_back(std::move(popup));
}

void StoreDevUIPopupGroup::Draw() {
  for (const auto& popup : m_Popups) popup->Draw();
}

void StoreDevUIPopupGroup::DrawInsideContainer(const Rect& container, Vector2 scroller) {
  Gui::BeginVertical(&Gui::Skin().box);
  if (!m_Label.empty()) {
    Gui::BeginHorizontal();
    Gui::Label(m_Label, {}, &StoreDevUIHelpers::TitleStyle());
    Gui::EndHorizontal();
    Gui::Space(10);
  }
  for (const auto& popup : m_Popups) {
    popup->DrawInsideContainer(container, scroller);
    Gui::Space(5);
  }
  // The button is drawn only if it is wanted, as the test before it ends the condition early.
  if (m_ShowApplyButton && Gui::Button("Apply", {}, &StoreDevUIHelpers::ButtonStyle())) ApplyValue();
  Gui::EndVertical();
}

void StoreDevUIPopupGroup::DrawOutsideContainer(const Rect& container, Vector2 scroller) {
  for (const auto& popup : m_Popups) popup->DrawOutsideContainer(container, scroller);
}

void StoreDevUIPopupGroup::ApplyValue() {
  for (const auto& popup : m_Popups) popup->ApplyValue();
  // Comes last, so a listener of the group runs once every popup has handed on its value.
  OnValueAppliedAction();
}

}  // namespace MirelStore
