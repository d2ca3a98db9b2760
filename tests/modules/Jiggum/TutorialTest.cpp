// How the jelly world leads its first visitor on.
#include <gtest/gtest.h>

#include "modules/Jiggum/tutorial/TutorialManager.h"

using namespace Jiggum;
using enum TutorialState;

// Counts from the state the tutorial is in now, so calls in a row measure one stretch each, and 0
// means it is already there. The limit of 200 seconds turns a state that never comes into a failed
// comparison instead of an endless loop.
static float TimeUntil(TutorialManager& tutorial, TutorialState state) {
  float time = 0;
  for (; tutorial.State() != state && time < 200; time += 0.1f) tutorial.Tick(0.1f);
  return time;
}

TEST(Tutorial, WaitsLongForThoseWhoOnlyWatch) {
  TutorialManager tutorial;
  // Time that passes before Begin doesn't count.
  tutorial.Tick(10);
  EXPECT_EQ(tutorial.State(), None);
  tutorial.Begin();
  EXPECT_NEAR(TimeUntil(tutorial, Jelly), 2 + TutorialManager::kJellyAuto, 0.3f);
  EXPECT_NEAR(TimeUntil(tutorial, CharacterStart), 20, 0.3f);
  EXPECT_NEAR(TimeUntil(tutorial, Final), 20 + 10 + 2, 0.5f);
  EXPECT_FALSE(tutorial.IsInTutorial());
}

TEST(Tutorial, GoesOnSoonAfterOneHasDoneIt) {
  TutorialManager tutorial;
  tutorial.Begin();
  tutorial.SetInteractedWithCharacter();  // too early to count
  // Leads to Jelly at once, without a tick, where a mere watcher waits 2 + kJellyAuto seconds.
  tutorial.SetInteractedWithJelly();
  EXPECT_EQ(tutorial.State(), Jelly);
  EXPECT_NEAR(TimeUntil(tutorial, CharacterStart), 3, 0.2f);
  tutorial.SetInteractedWithCharacter();
  EXPECT_NEAR(TimeUntil(tutorial, CharacterPostInteract), 3, 0.2f);
  tutorial.SetInteractedWithScroll();
  EXPECT_NEAR(TimeUntil(tutorial, Final), 2, 0.2f);
}
