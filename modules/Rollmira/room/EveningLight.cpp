#include "modules/Rollmira/room/EveningLight.h"

#include "engine/core/Time.h"

using namespace engine;

namespace Rollmira {

void EveningLight::Fields(FieldVisitor& f) {
  f("view", view), f("evening", evening), f("shownByDay", shownByDay);
  f("shownInTheEvening", shownInTheEvening), f("from", from), f("until", until);
}

void EveningLight::Setup() {
  int64_t now = engine::Clock::UtcMilliseconds() / 1000;
  int64_t seconds = now + engine::Clock::UtcOffsetMinutes(now * 1000) * 60;
  bool isEvening = IsEvening(static_cast<int>(seconds / 3600 % 24), from, until);
  for (const Thing& thing : shownByDay) thing->SetActive(!isEvening);
  for (const Thing& thing : shownInTheEvening) thing->SetActive(isEvening);
  if (!isEvening) return;
  view->light = evening;
  view->light.Apply();
}

}  // namespace Rollmira
