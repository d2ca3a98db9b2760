/*
 * Shows one icon at a time and holds at most one waiting request. The state goes from Hidden
 * through Appearing, Visible and Disappearing back to Hidden. A request made during a fade is just
 * stored; IconDidAppear and IconDidDisappear pick it up when the fade ends. Without animation, or
 * on an inactive object, the same steps run straight through in one call.
 */
#include "app/menu/widget/MenuModuleWidgetTransition.h"

#include "engine/core/Fields.h"
#include "engine/core/Time.h"

using namespace engine;

namespace VornaletBundle {

void MenuModuleWidgetTransition::Fields(FieldVisitor& f) {
  f("m_AppearingDurationInSeconds", m_AppearingDurationInSeconds);
  f("m_DisappearingDurationInSeconds", m_DisappearingDurationInSeconds);
  f("m_VisibleLoopDurationInSeconds", m_VisibleLoopDurationInSeconds);
}

// Routines end with their object: what was under way is then over.
void MenuModuleWidgetTransition::OnDisable() {
  // The end state is set by hand, or the machine would stay in a fade that no routine finishes,
  // and later requests would only be stored.
  m_Coroutines.StopAllCoroutines();
  if (m_State == DisplayState::Appearing) IconDidAppear();
  if (m_State == DisplayState::Disappearing) IconDidDisappear();
}

void MenuModuleWidgetTransition::TransitionToIcon(MenuModuleWidgetIcon* icon, bool animated) {
  if ((m_HasNextIcon && m_NextIcon == icon) || (m_State == DisplayState::Visible && m_CurrentIcon == icon))
    return;
  m_AnimateNextTransition = animated;
  m_NextIcon = icon;
  // The flag is separate from the pointer because a null icon is a real request: hide what is
  // shown and show nothing after it. A newer request replaces the waiting one.
  m_HasNextIcon = true;
  if (!m_CurrentIcon)
    StartNextTransition();
  else if (m_State == DisplayState::Visible)
    Hide();
}

void MenuModuleWidgetTransition::StartNextTransition() {
  // Cleared before Show, as an unanimated Show reaches IconDidAppear at once, and that would hide
  // the new icon if the flag were still up.
  m_HasNextIcon = false;
  if (!m_NextIcon) return;
  m_CurrentIcon = std::exchange(m_NextIcon, {});
  m_CurrentIcon->Owner().SetActive(true);
  m_CurrentIcon->ResetIcon();
  Show();
}

void MenuModuleWidgetTransition::Show() {
  m_State = DisplayState::Appearing;
  m_CurrentIcon->OnIconWillAppear();
  if (!m_AnimateNextTransition || !Owner().IsActive()) return IconDidAppear();
  m_Coroutines.StopCoroutine("Appearing");
  m_Coroutines.StartCoroutine(
      "Appearing", Animate(m_AppearingDurationInSeconds, &MenuModuleWidgetIcon::OnIconAppearingUpdate,
                           &MenuModuleWidgetTransition::IconDidAppear));
}

void MenuModuleWidgetTransition::Hide() {
  m_State = DisplayState::Disappearing;
  m_CurrentIcon->OnIconWillDisappear();
  m_Coroutines.StopCoroutine("VisibleLoop");
  if (!m_AnimateNextTransition || !Owner().IsActive()) return IconDidDisappear();
  m_Coroutines.StopCoroutine("Disappearing");
  m_Coroutines.StartCoroutine("Disappearing", Animate(m_DisappearingDurationInSeconds,
                                                      &MenuModuleWidgetIcon::OnIconDisappearingUpdate,
                                                      &MenuModuleWidgetTransition::IconDidDisappear));
}

Routine MenuModuleWidgetTransition::Animate(float duration, Update update,
                                            void (MenuModuleWidgetTransition::*finish)()) {
  // Progress starts at 0 and need not reach 1, so finish sets the final values. A duration of 0
  // skips the loop and goes straight to finish.
  for (float elapsed = 0; elapsed < duration; elapsed += Time::DeltaTime()) {
    if (m_CurrentIcon) ((*m_CurrentIcon).*update)(Clamp01(elapsed / duration));
    co_await NextFrame();
  }
  (this->*finish)();
}

Routine MenuModuleWidgetTransition::VisibleLoop() {
  for (float elapsed = 0; m_CurrentIcon; elapsed += Time::DeltaTime()) {
    float duration = m_VisibleLoopDurationInSeconds;
    // With a loop of 4 seconds, 5 seconds elapsed give 0.25. A duration of 0 holds the phase at 0
    // and avoids a division by zero.
    m_CurrentIcon->OnIconVisibleUpdate(duration > 0 ? Repeat(elapsed, duration) / duration : 0);
    co_await NextFrame();
  }
}

void MenuModuleWidgetTransition::IconDidAppear() {
  m_State = DisplayState::Visible;
  if (m_CurrentIcon) m_CurrentIcon->OnIconDidAppear();
  if (m_HasNextIcon) return Hide();
  m_Coroutines.StopCoroutine("VisibleLoop");
  if (Owner().IsActive()) m_Coroutines.StartCoroutine("VisibleLoop", VisibleLoop());
}

void MenuModuleWidgetTransition::IconDidDisappear() {
  m_State = DisplayState::Hidden;
  if (m_CurrentIcon) m_CurrentIcon->OnIconDidDisappear();
  // The old icon is switched off before the next one starts, because StartNextTransition
  // overwrites m_CurrentIcon.
  FinishTransition();
  if (m_HasNextIcon) StartNextTransition();
}

void MenuModuleWidgetTransition::FinishTransition() {
  if (!m_CurrentIcon) return;
  m_CurrentIcon->ResetIcon();
  m_CurrentIcon->Owner().SetActive(false);
  m_CurrentIcon = nullptr;
}

void MenuModuleWidgetTransition::ResetTransition() {
  m_Coroutines.StopAllCoroutines();
  FinishTransition();
  m_NextIcon = nullptr;
  m_HasNextIcon = false;
  m_State = DisplayState::Hidden;
}

}  // namespace VornaletBundle
