/*
 * Waits for the given seconds, then moves on through Visit: by GoTo if the next scene has a
 * controller, else by Open.
 */
#include "toolkit/visit/FirstScene.h"

#include "toolkit/visit/Visit.h"

using namespace engine;

namespace Toolkit {

void FirstScene::Fields(FieldVisitor& f) {
  f("nextScene", nextScene), f("hasController", hasController), f("seconds", seconds);
}

Routine FirstScene::Open() {
  if (Visit::IsGoingHome()) co_return;
  co_await Seconds(seconds);
  hasController ? Visit::GoTo(nextScene) : Visit::Open(nextScene);
}

}  // namespace Toolkit
