/*
 * Drives an alpha over time: a routine turns elapsed time into progress, and SetAlpha sends that
 * through the curve and the alpha range to the fadeable.
 */
#include "app/menu/effects/Fader.h"

#include "engine/core/Fields.h"
#include "engine/core/Time.h"
#include "engine/ui/Image.h"

using namespace engine;

namespace VornaletBundle {

void ImageFadeable::Fields(FieldVisitor& f) { f("m_Image", m_Image); }
void ImageFadeable::SetAlpha(float alpha) {
  if (!m_Image) m_Image = GetBelow<Image>();
  if (m_Image) m_Image->SetColor(m_Image->GetColor().WithAlpha(Clamp01(alpha)));
}

void Fader::Fields(FieldVisitor& f) {
  f("m_Fadeable", m_Fadeable);
  f("m_Curve", m_Curve);
  f("m_StartDelay", m_StartDelay);
  f("m_Duration", m_Duration);
  f("m_AlphaRange", m_AlphaRange);
}

void Fader::OnCreate() {
  if (!m_Fadeable) m_Fadeable = GetBelow<IFadeable>();
  if (!m_Curve) m_Curve = GetBelow<IParameterizedCurve>();
}

void Fader::SetAlpha(float t) {
  if (m_Fadeable)
    m_Fadeable->SetAlpha(
        LerpUnclamped(m_AlphaRange.x, m_AlphaRange.y, Clamp01(m_Curve ? m_Curve->Evaluate(t) : t)));
}

void Fader::StartAnimation() {
  // Two routines at once would both write the alpha.
  StopAnimation();
  m_Routine = StartRoutine(Run());
}

Routine Fader::Run() {
  co_await NextFrame();
  for (double start = Time::Now(); Time::Now() < start + m_StartDelay;) {
    SetAlpha(0);
    co_await NextFrame();
  }
  for (double start = Time::Now(); Time::Now() < start + m_Duration;) {
    SetAlpha(static_cast<float>(Time::Now() - start) / m_Duration);
    co_await NextFrame();
  }
  // The loop ends without reaching exactly 1. A duration of 0 skips it, and with it the division.
  SetAlpha(1);
}

}  // namespace VornaletBundle
