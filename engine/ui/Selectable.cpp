/*
 * Keeps three flags, pressed, inside and selected, from pointer and selection events and turns
 * them into one tint on the target graphic. Each handler changes its flag and then calls
 * ShowState, which works the colour out afresh from the flags, the control's own switch and the
 * canvas groups. Disabling clears the flags and gives up the selection.
 */
#include "engine/ui/Selectable.h"

#include "engine/core/Fields.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/EventSystem.h"

namespace engine {

void StateColors::Fields(FieldVisitor& f) {
  f("m_NormalColor", m_NormalColor);
  f("m_HighlightedColor", m_HighlightedColor);
  f("m_PressedColor", m_PressedColor);
  f("m_SelectedColor", m_SelectedColor);
  f("m_DisabledColor", m_DisabledColor);
  f("m_ColorMultiplier", m_ColorMultiplier);
  f("m_FadeDuration", m_FadeDuration);
}

void Selectable::Fields(FieldVisitor& f) {
  f("m_Interactable", m_Interactable);
  f("m_Colors", m_Colors);
  f("m_TargetGraphic", m_TargetGraphic);
}

void Selectable::OnCreate() {
  if (!m_TargetGraphic) m_TargetGraphic = Get<Graphic>();
}

void Selectable::OnEnable() { ShowState(true); }

void Selectable::OnDisable() {
  pressed_ = inside_ = selected_ = false;
  // Done directly, because ShowState does nothing unless the component is active and enabled.
  if (m_TargetGraphic) m_TargetGraphic->FadeColor(Color::White(), 0);
  Ref<EventSystem> events = EventSystem::Current();
  if (events && events->SelectedObject() == &Owner()) events->SetSelectedObject(nullptr);
}

void Selectable::OnGroupChanged() { ShowState(false); }

bool Selectable::IsInteractable() const {
  return m_Interactable && CanvasGroup::StateOf(&Owner()).interactable;
}

void Selectable::SetInteractable(bool interactable) {
  if (m_Interactable == interactable) return;
  m_Interactable = interactable;
  Ref<EventSystem> events = EventSystem::Current();
  // A control that is switched off gives up the selection; switching it on again does not take it
  // back.
  if (!interactable && events && events->SelectedObject() == &Owner()) events->SetSelectedObject(nullptr);
  ShowState(false);
}

void Selectable::SetColors(const StateColors& colors) {
  if (m_Colors == colors) return;
  m_Colors = colors;
  ShowState(true);
}

void Selectable::ShowState(bool atOnce) {
  if (!m_TargetGraphic || !IsActiveAndEnabled()) return;
  // The first match wins. A press counts only while the finger is inside, so sliding off a
  // selected control shows the selected colour until the finger returns.
  const Color& color = !IsInteractable()     ? m_Colors.m_DisabledColor
                       : pressed_ && inside_ ? m_Colors.m_PressedColor
                       : selected_           ? m_Colors.m_SelectedColor
                       : inside_             ? m_Colors.m_HighlightedColor
                                             : m_Colors.m_NormalColor;
  m_TargetGraphic->FadeColor(color * m_Colors.m_ColorMultiplier, atOnce ? 0 : m_Colors.m_FadeDuration);
}

void Selectable::Select() {
  if (Ref<EventSystem> events = EventSystem::Current()) events->SetSelectedObject(&Owner());
}

void Selectable::OnPointerDown(PointerEvent&) {
  if (IsInteractable()) Select();
  // Set even when out of use, where the disabled colour wins anyway; a control that comes into use
  // under a resting finger then shows as pressed.
  pressed_ = true;
  ShowState(false);
}
void Selectable::OnPointerUp(PointerEvent&) {
  pressed_ = false;
  ShowState(false);
}
void Selectable::OnPointerEnter(PointerEvent&) {
  inside_ = true;
  ShowState(false);
}
void Selectable::OnPointerExit(PointerEvent&) {
  inside_ = false;
  ShowState(false);
}
void Selectable::OnSelect() {
  selected_ = true;
  ShowState(false);
}
void Selectable::OnDeselect() {
  selected_ = false;
  ShowState(false);
}

}  // namespace engine
