#include "modules/Wildmere/light/LightController.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/render/Material.h"

using namespace engine;

namespace Wildmere {

void LightSet::Fields(FieldVisitor& f) {
  f("DayTime", Time), f("Duration", Duration), f("AmbientColor", AmbientColor), f("KeyColor", KeyColor),
      f("FillColor", FillColor);
  f("KeyDirection", KeyDirection), f("FillDirection", FillDirection), f("SkyTop", SkyTop),
      f("SkyBottom", SkyBottom), f("Stars", Stars);
}

void LightController::OnStart() {
  current_ = static_cast<size_t>(Random::Range(0, static_cast<int>(m_LightCycle.size())));
  currentTime_ = Random::Range(0.0f, Current().Duration);
}

void LightController::ScrollTime(float seconds) { currentTime_ += seconds; }

void LightController::OnFrame() {
  const float before = NormalizedTime();
  const size_t count = m_LightCycle.size();
  currentTime_ += engine::Time::DeltaTime();
  if (currentTime_ < 0) {
    current_ = (current_ + count - 1) % count;
    currentTime_ += Current().Duration;
  } else if (currentTime_ >= Current().Duration) {
    currentTime_ -= Current().Duration;
    current_ = (current_ + 1) % count;
  }
  const LightSet& next = *m_LightCycle[(current_ + 1) % count];
  if (before < 0.4f && NormalizedTime() >= 0.4f) OnLightChanged(next.Time);
  Show(Current(), next, NormalizedTime());
}

float LightController::SinceMidnight() const {
  float day = 0, midnight = 0, now = currentTime_;
  for (size_t i = 0; i < m_LightCycle.size(); day += m_LightCycle[i++]->Duration) {
    if (i == current_) now += day;
    if (m_LightCycle[i]->Time == DayTime::Night) midnight = day;
  }
  return (now - midnight) / day;
}

// Every shader sees the lights.
void LightController::Show(const LightSet& a, const LightSet& b, float share) const {
  PropertyBlock& all = GlobalProperties();
  const float mixed = SmoothStep(0, 1, share);
  all.SetColor("_AmbientColor", Lerp(a.AmbientColor, b.AmbientColor, mixed));
  all.SetColor("_KeyColor", Lerp(a.KeyColor, b.KeyColor, mixed));
  all.SetColor("_FillColor", Lerp(a.FillColor, b.FillColor, mixed));
  all.SetColor("_SkyTop", Lerp(a.SkyTop, b.SkyTop, mixed));
  all.SetColor("_SkyBottom", Lerp(a.SkyBottom, b.SkyBottom, mixed));
  all.SetVector("_KeyDirection", Slerp(a.KeyDirection, b.KeyDirection, mixed));
  all.SetVector("_FillDirection", Slerp(a.FillDirection, b.FillDirection, mixed));
  all.SetFloat("_Stars", Lerp(a.Stars, b.Stars, mixed));
  const float moon = 2 * kPi * SinceMidnight();
  all.SetVector("_Moon", Vector3(std::sin(moon), 0.08f + 0.05f * std::cos(moon), std::cos(moon)));
}

void LightController::OnDestroy() {
  for (const char* name : {"_AmbientColor", "_KeyColor", "_FillColor", "_SkyTop", "_SkyBottom",
                           "_KeyDirection", "_FillDirection", "_Stars", "_Moon"})
    GlobalProperties().Remove(PropertyOf(name));
}

}  // namespace Wildmere
