/*
 * Switches a target on or off by projecting two opposite corners of its rectangle into the
 * camera's view. The header's start, enable and frame hooks all lead to UpdateTarget.
 */
#include "app/menu/effects/EnableOnScreen.h"

using namespace engine;

namespace VornaletBundle {

void EnableOnScreen::Fields(FieldVisitor& f) {
  f("m_Camera", m_Camera);
  f("m_Target", m_Target);
  f("m_TargetRect", m_TargetRect);
  f("m_CheckOnStart", m_CheckOnStart);
  f("m_CheckOnEnable", m_CheckOnEnable);
  f("m_CheckOnUpdate", m_CheckOnUpdate);
}

void EnableOnScreen::UpdateTarget() {
  if (!m_Camera) m_Camera = Camera::Main();
  // With no camera or target, the active state stays as it was.
  if (!m_Camera || !m_Target) return;
  auto isSeen = [&](float x, float y) {
    Vector3 place = m_Camera->WorldToViewport(m_Target->TransformPoint({x, y}));
    return place.x >= 0 && place.x <= 1 && place.y >= 0 && place.y <= 1;
  };
  m_Target->SetActive(isSeen(m_TargetRect.x, m_TargetRect.y) &&
                      isSeen(m_TargetRect.XMax(), m_TargetRect.YMax()));
}

}  // namespace VornaletBundle
