// Fingers, the mouse and keys, as play sees them frame by frame.
#include "engine/input/Input.h"
#include "tests/engine/scene/WorldTest.h"

using namespace engine;

namespace {

// Input state is static, so SetUp resets it; otherwise a finger or key left down by one test would
// show up in the next.
class InputTest : public WorldTest {
 protected:
  void SetUp() override {
    WorldTest::SetUp();
    InputEvents::Reset();
  }

  // What the fingers do in the next frame: "0:Began(10,20) 1:Moved(3,4)".
  static std::string Frame() {
    // Indexed by the value of TouchPhase, so the names have to keep the order of the enum.
    static const char* const phases[] = {"Began", "Moved", "Stationary", "Ended", "Cancelled"};
    Frames(1);
    std::string said;
    for (const Touch& touch : Input::Touches()) {
      said += said.empty() ? "" : " ";
      said += std::to_string(touch.finger) + ":" + phases[static_cast<int>(touch.phase)] + "(" +
              std::to_string(static_cast<int>(touch.position.x)) + "," +
              std::to_string(static_cast<int>(touch.position.y)) + ")";
    }
    return said;
  }
};

TEST_F(InputTest, AFingerComesDownMovesRestsAndLifts) {
  InputEvents::Touch(0, TouchPhase::kBegan, {10, 20});
  EXPECT_EQ(Frame(), "0:Began(10,20)");
  EXPECT_EQ(Frame(), "0:Stationary(10,20)");
  InputEvents::Touch(0, TouchPhase::kMoved, {12, 20});
  // Both moves fall into one frame and become one: the last place counts, and the delta runs from
  // (10, 20) to (15, 21).
  InputEvents::Touch(0, TouchPhase::kMoved, {15, 21});
  EXPECT_EQ(Frame(), "0:Moved(15,21)");
  EXPECT_EQ(Input::Touches()[0].delta, Vector2(5, 1));
  InputEvents::Touch(0, TouchPhase::kEnded, {15, 21});
  EXPECT_EQ(Frame(), "0:Ended(15,21)");
  EXPECT_EQ(Frame(), "");
}

TEST_F(InputTest, QuickTapsLoseNothing) {
  // Both taps are queued before any frame runs. A finger shows one phase a frame, so the four
  // events need four frames.
  for (int x : {1, 2}) {
    InputEvents::Touch(0, TouchPhase::kBegan, Vector2(x, 0));
    InputEvents::Touch(0, TouchPhase::kEnded, Vector2(x, 0));
  }
  EXPECT_EQ(Frame(), "0:Began(1,0)");
  EXPECT_EQ(Frame(), "0:Ended(1,0)");
  EXPECT_EQ(Frame(), "0:Began(2,0)");
  EXPECT_EQ(Frame(), "0:Ended(2,0)");
  EXPECT_EQ(Frame(), "");
}

TEST_F(InputTest, WhatDoesNotFitAFingersStateIsIgnored) {
  InputEvents::Touch(0, TouchPhase::kMoved, {1, 1});
  InputEvents::Touch(1, TouchPhase::kEnded, {1, 1});
  EXPECT_EQ(Frame(), "");
  InputEvents::Touch(0, TouchPhase::kBegan, {1, 1});
  // The finger is already down, so a second start is dropped and its place is not taken over.
  InputEvents::Touch(0, TouchPhase::kBegan, {2, 2});
  EXPECT_EQ(Frame(), "0:Began(1,1)");
  EXPECT_EQ(Frame(), "0:Stationary(1,1)");
}

TEST_F(InputTest, LeavingTheAppCancelsEveryFinger) {
  InputEvents::Touch(0, TouchPhase::kBegan, {1, 1});
  InputEvents::Touch(3, TouchPhase::kBegan, {2, 2});
  Frame();
  InputEvents::Touch(0, TouchPhase::kMoved, {5, 5});
  // The waiting move is dropped too: finger 0 is cancelled at (1, 1), where play last saw it, not
  // at (5, 5).
  InputEvents::CancelTouches();
  EXPECT_EQ(Frame(), "0:Cancelled(1,1) 3:Cancelled(2,2)");
  EXPECT_EQ(Frame(), "");
}

TEST_F(InputTest, TheFirstFingerIsTheLeftMouseButton) {
  InputEvents::MouseMoved({7, 7});
  Frame();
  EXPECT_EQ(Input::MousePosition(), Vector2(7, 7));
  InputEvents::Touch(0, TouchPhase::kBegan, {10, 20});
  Frame();
  EXPECT_TRUE(Input::MouseWentDown(0) && Input::MouseHeld(0));
  EXPECT_EQ(Input::MousePosition(), Vector2(10, 20));
  InputEvents::Touch(0, TouchPhase::kEnded, {10, 20});
  Frame();
  EXPECT_TRUE(Input::MouseWentUp(0) && !Input::MouseHeld(0));
  // One more frame shows that the position stays where the finger lifted and doesn't go back to
  // the mouse's (7, 7).
  Frame();
  EXPECT_EQ(Input::MousePosition(), Vector2(10, 20));
}

TEST_F(InputTest, AKeyIsSeenOnceAPressHoweverLongItIsHeld) {
  int seen = 0, strokes = 0;
  InputEvents::KeyDown(Key::kEscape);
  for (int frame = 0; frame < 5; ++frame) {
    Frames(1);
    seen += Input::KeyWentDown(Key::kEscape);
    strokes += static_cast<int>(Input::KeyStrokes().size());
    // Queued after the frame has run, so the next one sees it. The press and four repeats make
    // five strokes; the fifth repeat is still waiting when the loop ends.
    InputEvents::KeyDown(Key::kEscape, true);
  }
  EXPECT_EQ(seen, 1);
  EXPECT_EQ(strokes, 5);
  InputEvents::KeyUp(Key::kEscape);
  // Up and down of one key arrive together, yet play has to see both, so they are spread over two
  // frames.
  InputEvents::KeyDown(Key::kEscape);
  Frames(1);
  EXPECT_TRUE(Input::KeyWentUp(Key::kEscape));
  Frames(1);
  EXPECT_TRUE(Input::KeyWentDown(Key::kEscape));
}

}  // namespace
