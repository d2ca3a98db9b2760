/*
 * Keeps a switch, its check graphic and the other switches of its group in step. Clicks and
 * SetIsOn go through Set, which may refuse, then turns the rest of the group off, fades the
 * graphic and raises the event. A toggle is in its group's list from OnEnable or SetGroup until
 * OnDisable or a change of group.
 */
#include "engine/ui/Toggle.h"

namespace engine {

void Toggle::Fields(FieldVisitor& f) {
  Selectable::Fields(f);
  f("m_IsOn", m_IsOn);
  f("m_Graphic", m_Graphic);
  f("m_Group", m_Group);
  f("m_OnValueChanged", OnValueChanged);
  f.Operation("SetIsOn", this, &Toggle::SetIsOn);
}

void Toggle::OnEnable() {
  Selectable::OnEnable();
  // Setting the same group again removes this toggle before adding it, so it is listed once.
  if (m_Group) SetGroup(m_Group);
  ShowCheck(true);
}

void Toggle::OnDisable() {
  if (m_Group) std::erase(m_Group->toggles_, this);
  Selectable::OnDisable();
}

void Toggle::OnLoaded() {
  Selectable::OnLoaded();
  ShowCheck(true);
}

void Toggle::SetCheckGraphic(Ref<Graphic> graphic) {
  m_Graphic = std::move(graphic);
  ShowCheck(true);
}

void Toggle::SetGroup(Ref<ToggleGroup> group) {
  if (m_Group) std::erase(m_Group->toggles_, this);
  m_Group = std::move(group);
  if (!m_Group || !IsActiveAndEnabled()) return;
  m_Group->toggles_.emplace_back(this);
  if (m_IsOn) m_Group->SwitchOthersOff(*this, true);
}

void Toggle::Set(bool on, bool tell) {
  if (m_IsOn == on) return;
  bool grouped = m_Group && IsActiveAndEnabled();
  if (grouped && !on && !m_Group->AllowSwitchOff() && !m_Group->AnyOnBut(*this)) return;
  // Must come before the others are switched off: their own Set(false) asks AnyOnBut, and would
  // refuse if this one were not on yet.
  m_IsOn = on;
  if (grouped && on) m_Group->SwitchOthersOff(*this, tell);
  ShowCheck(false);
  if (tell) OnValueChanged(m_IsOn);
}

void Toggle::ShowCheck(bool atOnce) {
  if (m_Graphic) m_Graphic->FadeAlpha(m_IsOn ? 1 : 0, atOnce ? 0 : 0.1f);
}

void Toggle::OnPointerClick(PointerEvent&) {
  if (IsActiveAndEnabled() && IsInteractable()) SetIsOn(!m_IsOn);
}

void ToggleGroup::Fields(FieldVisitor& f) { f("m_AllowSwitchOff", m_AllowSwitchOff); }

bool ToggleGroup::AnyOnBut(const Toggle& one) const {
  for (const Ref<Toggle>& toggle : toggles_)
    if (toggle && toggle->IsOn() && toggle != &one) return true;
  return false;
}

void ToggleGroup::SwitchOthersOff(const Toggle& on, bool tell) {
  // Works on a copy, since an OnValueChanged handler may enable, disable or regroup toggles and so
  // change the list.
  std::vector<Ref<Toggle>> all = toggles_;
  for (const Ref<Toggle>& toggle : all)
    if (toggle && toggle != &on) toggle->Set(false, tell);
}

}  // namespace engine
