/*
 * Moves positions and scales towards their targets with a damped spring, one step for each call.
 */
#include "app/menu/controls/Positionable.h"

#include "engine/core/Fields.h"
#include "engine/core/Time.h"

using namespace engine;

namespace VornaletBundle {

Vector2 Spring::Step(Vector2 current, Vector2 target) {
  // At rest, 10 units away with the default values: (0 + 10 * 0.2) * 0.7 = 1.4, so a frame of 1/60
  // second moves it by 1.4.
  Velocity = (Velocity + (target - current) * m_Strength) * Clamp01(1 - m_Damping);
  return current + Velocity * (60 * Time::DeltaTime());
}

void Positionable::Fields(FieldVisitor& f) {
  f("TargetLocalPosition", m_TargetLocalPosition);
  f("m_Strength", m_Spring.m_Strength);
  f("m_Damping", m_Spring.m_Damping);
}

void Scaleable::Fields(FieldVisitor& f) {
  f("TargetLocalScale", m_TargetLocalScale);
  f("m_ScaleTransform", m_ScaleTransform);
  f("m_Strength", m_Spring.m_Strength);
  f("m_Damping", m_Spring.m_Damping);
}

void ScaleableBouncer::Fields(FieldVisitor& f) {
  f("m_Scaleable", m_Scaleable);
  f("m_BounceStrength", m_BounceStrength);
  f.Operation("Bounce", this, &ScaleableBouncer::Bounce);
}

void ScaleableBouncer::Bounce() {
  if (m_Scaleable) m_Scaleable->Bounce(m_BounceStrength);
}

void ScaleableBouncer::OnFrame() {
  // Searches again each frame until one is found.
  if (!m_Scaleable) m_Scaleable = GetBelow<Scaleable>();
  if (m_Scaleable) m_Scaleable->UpdateScale();
}

}  // namespace VornaletBundle
