// Routines: when they go on, and what ends them.
#include "tests/engine/scene/WorldTest.h"

using namespace engine;

namespace {

// Each Say adds a letter and the number of the current frame, so one string proves both the order
// and the time of the steps. Its text lives in the component and is gone with it.
struct Runner : Component {
  std::string said;
  void Say(const std::string& what) { said += what + std::to_string(Time::FrameCount()) + " "; }

  Routine Waits() {
    Say("a");
    co_await NextFrame();
    Say("b");
    co_await Seconds(0.1f);
    Say("c");
    co_await EndOfFrame();
    Say("d");
  }
  Routine Quick() {
    Say("q");
    co_return;
  }
  Routine Outer() {
    co_await Quick();
    Say("o");
    Routine over = StartRoutine(Quick());
    co_await over;
    Say("p");
    co_await Waits();
    Say("r");
  }
  // Being stopped does not cut the step short: "s" is still said, and the routine ends at its next
  // wait.
  Routine StopsItself() {
    co_await NextFrame();
    StopAllRoutines();
    Say("s");
    co_await NextFrame();
    Say("never");
  }
  Routine DestroysItsHost() {
    co_await NextFrame();
    Destroy(&Owner());
    Say("x");
    co_await NextFrame();
    Say("never");
  }
  // The count is held twice, by the routine's parameter and by the condition's capture.
  Routine CountsTo3(std::shared_ptr<int> count) {
    co_await Until([count] { return ++*count == 3; });
    Say("3");
  }
  Routine Throws() {
    co_await NextFrame();
    throw std::runtime_error("broken");
  }
  Routine WaitsForTheThrower() {
    co_await Throws();
    Say("on");
  }
};

class RoutineTest : public WorldTest {
 protected:
  void SetUp() override {
    WorldTest::SetUp();
    runner = SceneObject::Create("runner")->Add<Runner>();
  }
  Ref<Runner> runner;
};

// The start runs up to the first wait at once, in frame 0. From frame 1 the 0.1 seconds take six
// frames, and the end of the frame is still frame 7.
TEST_F(RoutineTest, GoesOnWhenItsWaitIsOver) {
  runner->StartRoutine(runner->Waits());
  Frames(9);
  EXPECT_EQ(runner->said, "a0 b1 c7 d7 ");
}

// Awaiting Quick directly goes on in frame 0. Awaiting a routine that was started and is already
// over goes on only in frame 1, which moves all of Waits by one frame.
TEST_F(RoutineTest, ARoutineThatIsOverCostsAFrameAndOneThatEndsAtOnceCostsNone) {
  runner->StartRoutine(runner->Outer());
  Frames(9);
  EXPECT_EQ(runner->said, "q0 o0 q0 p1 a1 b2 c8 d8 r8 ");
}

TEST_F(RoutineTest, MayStopItselfOrDestroyItsHostInMidStep) {
  runner->StartRoutine(runner->StopsItself());
  Frames(3);
  EXPECT_EQ(runner->said, "s1 ");
  runner->StartRoutine(runner->DestroysItsHost());
  Frames(3);
  EXPECT_FALSE(runner);
  EXPECT_EQ(Routines::Count(), 0);
}

// Switching the object on again does not revive the routine; otherwise "c" would appear within the
// ten frames.
TEST_F(RoutineTest, EndsWithItsObjectButNotWithItsComponentSwitchedOff) {
  runner->StartRoutine(runner->Waits());
  runner->SetEnabled(false);
  Frames(1);
  EXPECT_EQ(runner->said, "a0 b1 ");
  runner->Owner().SetActive(false);
  runner->Owner().SetActive(true);
  Frames(10);
  EXPECT_EQ(runner->said, "a0 b1 ");
}

TEST_F(RoutineTest, OneThatWasStoppedGoesOnWhereItWas) {
  Routine routine = runner->StartRoutine(runner->Waits(), "Waits");
  runner->StopRoutine("Waits");
  Frames(5);
  EXPECT_EQ(runner->said, "a0 ");
  runner->StartRoutine(routine);
  // Goes on at once in frame 5, behind the wait where it was stopped, and "a" is not said again.
  EXPECT_EQ(runner->said, "a0 b5 ");
}

TEST_F(RoutineTest, WhatAConditionHoldsLivesAsLongAsTheWait) {
  auto count = std::make_shared<int>(0);
  runner->StartRoutine(runner->CountsTo3(count));
  EXPECT_GT(count.use_count(), 1);
  Frames(5);
  // The letter 3 and the frame 2: the third check of the condition falls in frame 2.
  EXPECT_EQ(runner->said, "32 ");
  EXPECT_EQ(count.use_count(), 1);
}

// The waiting routine goes on in the same frame 1 in which the other one threw, and the log has
// the exception just once.
TEST_F(RoutineTest, AnExceptionEndsItAndWhoeverWaitsGoesOn) {
  runner->StartRoutine(runner->WaitsForTheThrower());
  Frames(2);
  EXPECT_EQ(runner->said, "on1 ");
  EXPECT_EQ(Logged(), "runtime_error: broken\n");
}

// The delay and the interval of 0.05 seconds are three frames each, so calls come in frames 3 and
// 6. The next would come in frame 9 and is still pending after 7.
TEST_F(RoutineTest, CallsComeLaterAlsoWhileTheObjectIsInactive) {
  runner->CallAfter(0.05f, Action(runner.Get(), [this] { runner->Say("t"); }), "tick", 0.05f);
  runner->Owner().SetActive(false);
  Frames(7);
  EXPECT_EQ(runner->said, "t3 t6 ");
  EXPECT_TRUE(runner->IsCallPending("tick"));
  runner->CancelCalls("tick");
  Frames(7);
  EXPECT_EQ(runner->said, "t3 t6 ");
}

}  // namespace
