/*
 * Runs a fade as a routine: Fade stops the one before, starts Run and returns the duration at
 * once.
 */
#include "modules/Jiggum/shell/FadeQuad.h"

#include "engine/core/Time.h"

using namespace engine;

namespace Jiggum {

void FadeQuad::Fields(FieldVisitor& f) {
  f("FadeCurve", FadeCurve), f("LoadingColor", LoadingColor), f("m_Quad", m_Quad);
}

void FadeQuad::OnCreate() { instance_ = Ref<FadeQuad>(this); }

float FadeQuad::Fade(const Color& from, const Color& to, bool stopDrawAfterFade) {
  StopAllRoutines();
  StartRoutine(Run(from, to, stopDrawAfterFade));
  return kDuration;
}

Routine FadeQuad::Run(Color from, Color to, bool stopDrawAfterFade) {
  m_Quad->SetColor(from);
  m_Quad->SetEnabled(true);
  // The start colour is set before these waits, and the fade's time counts only after them.
  co_await EndOfFrame();
  co_await EndOfFrame();
  for (float time = 0; time < kDuration; time += Time::DeltaTime()) {
    m_Quad->SetColor(Lerp(from, to, Clamp01(FadeCurve(time / kDuration))));
    co_await NextFrame();
  }
  // The loop leaves before its share reaches 1, so the exact end colour is set here.
  m_Quad->SetColor(to);
  m_Quad->SetEnabled(!stopDrawAfterFade);
}

}  // namespace Jiggum
