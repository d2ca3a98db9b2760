/*
 * Runs one animation at a time for a screen's content and gives derived classes a move to build it
 * from. RunAnimation stops the routine in m_Routine before it starts another, so two don't pull at
 * one target.
 */
#include "framework/parents/screens/views/ViewAnimation.h"

#include "engine/core/Fields.h"
#include "engine/core/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"
#include "framework/parents/screens/views/View.h"

using namespace engine;

namespace MirelStore {

void AbstractViewAnimation::Fields(FieldVisitor& f) {
  f("m_Duration", m_Duration);
  f("m_View", m_View);
  f("m_AnimationTarget", m_AnimationTarget);
}

void AbstractViewAnimation::RunAnimation(Action onCompleteCallback) {
  StopRoutine(m_Routine);
  m_Routine = StartRoutine(RunAnimationAsync(std::move(onCompleteCallback)));
}

Ref<Canvas> AbstractViewAnimation::Canvas() {
  if (!m_View) m_View = GetAbove<MirelStore::View>(Inactive::kInclude);
  return m_View ? m_View->Canvas() : Ref<engine::Canvas>();
}

// The start is read anew each frame while the share grows: from 0 to 100, a share of 0.2 gives 20,
// then 0.4 gives 52. A duration of 0 gets there at once.
Routine AbstractViewAnimation::MoveTo(float y) {
  for (float elapsed = 0;; elapsed += Time::SmoothDeltaTime()) {
    if (!m_AnimationTarget) co_return;
    SceneObject& target = m_AnimationTarget->Owner();
    float share = m_Duration > 0 ? Clamp01(elapsed / m_Duration) : 1;
    Vector3 place = target.LocalPosition();
    target.SetLocalPosition({place.x, place.y + (y - place.y) * share, 0});
    if (share >= 1) co_return;
    co_await NextFrame();
  }
}

}  // namespace MirelStore
