/*
 * Times the extras on a preview with delayed calls. The activator hides its object at creation and
 * shows it after a wait, and the animator helper calls itself again after each clip. Both cancel
 * their pending calls when disabled, so nothing fires on a preview that is gone.
 */
#include "app/menu/view/MenuHighlightHelpers.h"

#include "engine/animation/Animation.h"
#include "engine/core/Fields.h"
#include "engine/core/Random.h"

using namespace engine;

namespace VornaletBundle {

void HighlightDelay::Fields(FieldVisitor& f) {
  f("m_Delay", m_Delay);
  f("m_RandomizeDelay", m_RandomizeDelay);
  f("m_DelayRange", m_DelayRange);
}
float HighlightDelay::Next() const {
  // With a delay of 1 and a range of 0.5 the wait lies between 1 and 1.5 seconds.
  return m_Delay + (m_RandomizeDelay ? Random::Range(0.0f, m_DelayRange) : 0);
}

// --- MenuHighlightDelayedActivator

void MenuHighlightDelayedActivator::Fields(FieldVisitor& f) {
  f("m_AnotherObject", m_AnotherObject);
  f("m_MenuViewHighlight", m_MenuViewHighlight);
  // Goes to the same visitor, so the wait's fields lie beside the component's own.
  m_Wait.Fields(f);
}

void MenuHighlightDelayedActivator::OnCreate() {
  if (m_MenuViewHighlight)
    m_MenuViewHighlight->OnShutdown.Add(this, &MenuHighlightDelayedActivator::Deactivate);
  Deactivate();
}

void MenuHighlightDelayedActivator::ForceTriggerHostOnEnableDisable(bool isEnable) {
  // Also cancels a call still waiting, so quick repeats leave a single activation.
  Deactivate();
  if (isEnable) CallAfter(m_Wait.Next(), Action(this, &MenuHighlightDelayedActivator::Activate));
}

void MenuHighlightDelayedActivator::Activate() {
  if (m_AnotherObject) m_AnotherObject->SetActive(true);
}
void MenuHighlightDelayedActivator::Deactivate() {
  CancelCalls();
  if (m_AnotherObject) m_AnotherObject->SetActive(false);
}

// --- MenuHighlightAnimatorHelper

void MenuHighlightAnimatorHelper::Fields(FieldVisitor& f) {
  f("m_Animator", m_Animator);
  f("m_AnimationClips", m_AnimationClips);
  f("m_Mode", m_Mode);
  m_Wait.Fields(f);
}

// Of several clips the second one comes first.
void MenuHighlightAnimatorHelper::PlayAnimations() {
  if (!m_Animator) m_Animator = Get<Animation>();
  if (!m_Animator || m_AnimationClips.empty() || (m_Mode != ClipWrap::kLoop && m_Mode != ClipWrap::kPingPong))
    return;
  m_CurrentAnimationClipIndex = (m_CurrentAnimationClipIndex + 1) % m_AnimationClips.size();
  float length = 0;
  if (const Ref<AnimationClip>& clip = m_AnimationClips[m_CurrentAnimationClipIndex]) {
    m_Animator->SetClip(clip);
    m_Animator->Rewind();
    m_Animator->Play();
    length = clip->Length();
  }
  // A clip of 2 seconds with a wait of 1 gives the next call after 3. A missing clip counts as 0,
  // so its turn passes after the wait alone.
  CallAfter(m_Wait.Next() + length, Action(this, &MenuHighlightAnimatorHelper::PlayAnimations));
}

}  // namespace VornaletBundle
