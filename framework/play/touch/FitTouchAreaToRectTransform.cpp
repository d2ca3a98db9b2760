/*
 * Copies the middle and half size of a canvas rectangle into a touch area, going through world
 * space because the two may sit on different objects with their own position and scale.
 */
#include "framework/play/touch/FitTouchAreaToRectTransform.h"

#include "engine/core/Log.h"

using namespace engine;

namespace MirelTouch {

void FitTouchAreaToRectTransform::Fields(FieldVisitor& f) {
  f("m_TouchArea", m_TouchArea);
  f("m_RectTransform", m_RectTransform);
}

// References that were set stay; only empty ones are looked up on the same object.
bool FitTouchAreaToRectTransform::FindBoth() {
  if (!m_RectTransform) m_RectTransform = Get<RectTransform>();
  if (!m_RectTransform) Log::Warning("m_RectTransform is not assigned in Inspector.", this);
  if (!m_TouchArea) m_TouchArea = Get<TouchArea>();
  if (!m_TouchArea) Log::Warning("m_TouchArea is not assigned in Inspector.", this);
  return m_RectTransform && m_TouchArea;
}

void FitTouchAreaToRectTransform::CenterTouchArea() {
  if (!FindBoth()) return;
  Vector3 middle = m_RectTransform->Owner().TransformPoint(m_RectTransform->GetRect().Center());
  m_TouchArea->Center = m_TouchArea->Owner().InverseTransformPoint(middle).XY();
}

void FitTouchAreaToRectTransform::UpdateTouchAreaBounds() {
  if (!FindBoth()) return;
  CenterTouchArea();
  // The size is halved because extents reach from the middle to the edge: with equal scales a 200
  // by 100 rectangle gives 100 by 50.
  Vector3 half = m_RectTransform->Owner().TransformVector(m_RectTransform->GetRect().Size() / 2);
  m_TouchArea->Extents = m_TouchArea->Owner().InverseTransformVector(half).XY();
}

}  // namespace MirelTouch
