/*
 * Decides once, at setup, which of two sets of things is shown, and in the evening also gives the
 * view another light.
 */
#include "modules/Rollmira/room/EveningLight.h"

#include "toolkit/values/TimeOfDay.h"

using namespace engine;

namespace Rollmira {

void EveningLight::Fields(FieldVisitor& f) {
  f("view", view), f("evening", evening), f("shownByDay", shownByDay);
  f("shownInTheEvening", shownInTheEvening), f("from", from), f("until", until);
}

void EveningLight::Setup() {
  // The span runs over midnight: from 18 until 6 takes in 23 and 5, but not 6.
  bool isEvening = IsEvening(Toolkit::SecondOfDay() / 3600, from, until);
  for (const Thing& thing : shownByDay) thing->SetActive(!isEvening);
  for (const Thing& thing : shownInTheEvening) thing->SetActive(isEvening);
  if (!isEvening) return;
  view->light = evening;
  view->light.Apply();
}

}  // namespace Rollmira
