/*
 * Moves an object between two points by the clock. The animator's routine puts its positionable at
 * the start, waits out the delay and then sets the target, while its frame step calls
 * UpdatePosition to do the moving. CurvePositionable has no flag for a running move: its start
 * time and duration alone tell how far it is.
 */
#include "app/menu/effects/PositionableAnimator.h"

#include <algorithm>

#include "engine/core/Fields.h"
#include "engine/core/Time.h"

using namespace engine;

namespace VornaletBundle {

// --- CurvePositionable

void CurvePositionable::Fields(FieldVisitor& f) {
  f("m_Duration", m_Duration);
  f("m_EaseCurve", m_EaseCurve);
}

void CurvePositionable::OnCreate() {
  m_TargetLocalPosition = m_StartLocalPosition = LocalPosition();
  if (!m_EaseCurve) m_EaseCurve = GetBelow<IParameterizedCurve>();
}

void CurvePositionable::Place(Vector2 p) { Owner().SetLocalPosition({p.x, p.y, Owner().LocalPosition().z}); }

// Holds only until the next UpdatePosition, which goes to the target. For it to stay there, the
// target must be set as well, as Run does.
void CurvePositionable::SetLocalPosition(Vector2 position) {
  Place(position);
  StopAnimation();
}

void CurvePositionable::StartAnimation() {
  m_StartTime = Time::Now();
  m_StartLocalPosition = LocalPosition();
}
// Dates the start back by a whole duration: at 10 seconds with a duration of 2 it becomes 8, and
// (10 - 8) / 2 is a progress of 1.
void CurvePositionable::StopAnimation() { m_StartTime = Time::Now() - m_Duration; }

void CurvePositionable::SetTargetLocalPosition(Vector2 target) {
  // Within 0.01 of the last target it is no new move, so setting the same one each frame doesn't
  // restart the clock.
  if ((target - m_TargetLocalPosition).SqrLength() <= 0.0001f) return;
  m_TargetLocalPosition = target;
  StartAnimation();
}

void CurvePositionable::UpdatePosition() {
  float progress = Clamp01(static_cast<float>(Time::Now() - m_StartTime) / std::max(m_Duration, 0.0001f));
  // Clamped again, since a curve that leaves 0 to 1 would carry it past an end.
  if (m_EaseCurve) progress = Clamp01(m_EaseCurve->Evaluate(progress));
  Place(Lerp(m_StartLocalPosition, m_TargetLocalPosition, progress));
}

void CurvePositionable::ForceStop() { Owner().SetLocalPosition(Vector3(m_StartLocalPosition)); }

// --- PositionableAnimator

void PositionableAnimator::Fields(FieldVisitor& f) {
  f("m_Positionable", m_Positionable);
  f("m_StartDelay", m_StartDelay);
  f("m_Offset", m_Offset);
  f("m_IsInitialPositionTarget", m_IsInitialPositionTarget);
}

void PositionableAnimator::OnCreate() {
  if (!m_Positionable) m_Positionable = GetBelow<IPositionable>();
}
void PositionableAnimator::OnFrame() {
  if (m_Positionable) m_Positionable->UpdatePosition();
}
void PositionableAnimator::OnDisable() { StopAnimation(); }
void PositionableAnimator::ForceStop() {
  if (m_Positionable) m_Positionable->ForceStop();
}

void PositionableAnimator::StartAnimation() {
  // Else an older run, still in its delay, would set its target in the middle of the new one.
  StopAnimation();
  m_Routine = StartRoutine(Run());
}

Routine PositionableAnimator::Run() {
  co_await NextFrame();
  if (!m_Positionable) co_return;
  if (!m_KnowsEnds) {
    m_KnowsEnds = true;
    // With an offset of (100, 0) and the object at (0, 0), it goes from (-100, 0) to (0, 0) when
    // the flag is set, else from (0, 0) to (100, 0).
    m_StartLocalPosition =
        m_Positionable->LocalPosition() - (m_IsInitialPositionTarget ? m_Offset : Vector2());
    m_TargetLocalPosition = m_StartLocalPosition + m_Offset;
  }
  m_Positionable->SetTargetLocalPosition(m_StartLocalPosition);
  m_Positionable->SetLocalPosition(m_StartLocalPosition);
  co_await Seconds(m_StartDelay);
  m_Positionable->SetTargetLocalPosition(m_TargetLocalPosition);
}

}  // namespace VornaletBundle
