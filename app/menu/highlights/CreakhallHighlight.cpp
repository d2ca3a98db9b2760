/*
 * Moves the eyes and the lamp of the preview, frame by frame. The eyes count down a random time to
 * the next blink and bob on a sine of the clock. The lamp runs a cycle from 0 to 1 that turns it
 * and shifts its shadows, then starts over the other way. The bob and the shadows are offsets from
 * positions kept at the start, so they don't add up over the frames.
 */
#include "app/menu/highlights/CreakhallHighlight.h"

#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/scene/SceneObject.h"

using namespace engine;

namespace Menu::MenuHighlights::Creakhall {

// --- Eyes

void Eyes::Fields(FieldVisitor& f) {
  f("m_BlinkRange", m_BlinkRange), f("m_HeadBobStrength", m_HeadBobStrength);
  f("m_HeadBobSpeed", m_HeadBobSpeed), f("m_Animation", m_Animation);
}
void Eyes::OnStart() {
  m_EyeSetPosition = Owner().LocalPosition();
  if (!m_Animation) m_Animation = Get<Animation>();
  SetupRandomBlink();
  RunHeadBob();
}
void Eyes::OnFrame() {
  if (m_ActTime <= 0) {
    SetupRandomBlink();
    m_Animation->Play();
  }
  m_ActTime -= Time::DeltaTime();
  RunHeadBob();
}
void Eyes::SetupRandomBlink() { m_ActTime = Random::Range(m_BlinkRange.x, m_BlinkRange.y); }
void Eyes::RunHeadBob() {
  // One bob takes 2 pi / speed seconds, about 6.3 at a speed of 1.
  auto height = m_HeadBobStrength * static_cast<float>(std::sin(Time::Now() * m_HeadBobSpeed));
  Owner().SetLocalPosition(m_EyeSetPosition + Vector3(0, height, 0));
}

// --- The lamp

void HangingLight::Fields(FieldVisitor& f) {
  f("m_CeilingLight", m_CeilingLight), f("m_TimeToFinishCycle", m_TimeToFinishCycle);
  f("m_LightMinMaxRotation", m_LightMinMaxRotation);
  f("m_Shadows", m_Shadows), f("m_ShadowTranslations", m_ShadowTranslations);
}
void HangingLight::OnStart() {
  for (const auto& shadow : m_Shadows) m_InitialShadowPositions.push_back(shadow->Position());
  SetShadowsBasedOnCyclePosition(m_LightNormalizedCycle);
}
void HangingLight::OnFrame() {
  Vector3 angles = m_CeilingLight->LocalEulerAngles();
  m_CeilingLight->SetLocalEulerAngles({angles.x, angles.y, GetLightRotationBasedOnCycle()});
  SetShadowsBasedOnCyclePosition(m_LightNormalizedCycle);
  // A rate, in spite of the name: 0.5 makes a swing last two seconds.
  m_LightNormalizedCycle += Time::DeltaTime() * m_TimeToFinishCycle;
  if (m_LightNormalizedCycle < 1) return;
  m_LightNormalizedCycle = 0;
  m_IsGoingRight = !m_IsGoingRight;
}
float HangingLight::GetLightRotationBasedOnCycle() const {
  Vector2 range = m_LightMinMaxRotation;
  return m_IsGoingRight ? Lerp(range.x, range.y, m_LightNormalizedCycle)
                        : Lerp(range.y, range.x, m_LightNormalizedCycle);
}
// Needs a pair of translations for each shadow. With (-1, 1) a swing to the right goes from +1 to
// -1 and the next one from -1 back to +1. A pair whose ends aren't opposite numbers makes the
// shadow jump at the turn.
void HangingLight::SetShadowsBasedOnCyclePosition(float position) {
  for (size_t i = 0; i < m_Shadows.size(); ++i) {
    float way = Lerp(m_ShadowTranslations[i].x, m_ShadowTranslations[i].y, Clamp01(position));
    m_Shadows[i]->SetPosition(m_InitialShadowPositions[i] + Vector3(m_IsGoingRight ? -way : way, 0, 0));
  }
}

}  // namespace Menu::MenuHighlights::Creakhall
