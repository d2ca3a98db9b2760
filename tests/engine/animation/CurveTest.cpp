// Curves, gradients and easings, as content writes them.
#include <gtest/gtest.h>

#include "engine/animation/Curve.h"
#include "engine/animation/Easing.h"
#include "engine/animation/Gradient.h"

using namespace engine;

namespace {

// Parses short texts into curves and gradients and compares their values at chosen times, then
// checks the easing functions directly. The tables pair a text with a time and the value worked
// out by hand, or with the easing that it should follow. Texts that can't be read must throw from
// the constructor.
TEST(CurveTest, GivesTheValueThatItsTextSays) {
  struct Case {
    const char* text;
    float time, value;
  };
  // Repeats count from the first key: in a loop from 1 to 2, the time 4.25 is 3.25 past it, so a
  // quarter into a turn, and 0.75 is three quarters into the turn before. Easing at 0.25 gives
  // 3/16 - 2/64 = 0.15625.
  for (const Case& c : std::initializer_list<Case>{
           {"", 3, 0},
           {"0.7", -5, 0.7f},
           {"ease 2 4 0.5", 0.25f, 3},
           {"ease 2 4 0.5", 9, 4},
           {"ease 0 1", 0.25f, 0.15625f},
           {"linear 0 10 2", 0.5f, 2.5f},
           {"linear 0:0 1:10 3:0", 2, 5},
           {"step 0:1 1:2", 0.999f, 1},
           {"step 0:1 1:2", 1, 2},
           {"0:0 0.5:1 1:0", 0.5f, 1},
           {"0:0/2 1:0/0/9", 0.5f, 0.25f},  // the slope of 2 lifts it by 2/8
           {"linear 1:0 2:10 loop", 4.25f, 2.5f},
           {"linear 1:0 2:10 loop", 0.75f, 7.5f},
           {"linear 0:0 1:10 pingpong", 1.25f, 7.5f},
           {"back-out 0 10 2", 1, 10 * Ease(Easing::kBack, EaseSide::kOut, 0.5f)},
           {"bounce-out 0 1 1", 0.6f, Ease(Easing::kBounce, EaseSide::kOut, 0.6f)},
       })
    EXPECT_NEAR(Curve(c.text).Evaluate(c.time), c.value, 1e-4f) << c.text << " at " << c.time;
  EXPECT_FLOAT_EQ(Curve("0.2:1 0.6:0").Duration(), 0.6f);
}

TEST(CurveTest, StaysBetweenItsKeysWhenItIsSmooth) {
  // The flat stretch at 1 and the sharp drop to 0 are where a smooth curve would easily swing past
  // its keys.
  Curve curve("0:0 0.1:1 0.5:1 0.55:0 2:0.1");
  for (float t = 0; t <= 2; t += 0.01f) {
    EXPECT_GE(curve(t), -1e-5f) << t;
    EXPECT_LE(curve(t), 1.00001f) << t;
  }
}

TEST(CurveTest, KeepsItsKeysInOrder) {
  Curve curve;
  curve.Add(1, 10);
  EXPECT_EQ(curve.Add(0, 0), 0);
  EXPECT_EQ(curve.Add(2, 0), 2);
  // Moving key 0 from time 0 to 3 sorts it behind 1 and 2, so its index becomes 2. Adding at a
  // time that already has a key makes no new one.
  EXPECT_EQ(curve.Move(0, {3, 5}), 2);
  EXPECT_EQ(curve.Duration(), 3);
  EXPECT_EQ(curve.Add(1, 20), 0);
  EXPECT_EQ(curve.Count(), 3);
  EXPECT_THROW(curve.Remove(3), std::out_of_range);
}

TEST(CurveTest, SaysWhatIsWrongInAText) {
  for (const char* text :
       {"1 2", "0:0 0:1", "1:0 0:1", "ease 0", "ease 0 1 0", "sideways 0 1", "0:x", "0:1/1/1/1", "0:0 5"})
    EXPECT_THROW(Curve{text}, std::invalid_argument) << text;
  for (const char* text : {"red", "#12", "x:#fff", "#fff alpha 0:x", "#ggg"})
    EXPECT_THROW(Gradient{text}, std::invalid_argument) << text;
}

TEST(GradientTest, MixesColoursAndAlphasEachAtTheirTimes) {
  // Colours without times are spread evenly, here at 0, 0.5 and 1, so 0.25 is half red and half
  // green, while the alpha already reaches its own key there.
  Gradient gradient("#f00 #0f0 #00f alpha 0:0 0.25:1 1:1");
  EXPECT_EQ(Color32(gradient(0)), Color32(255, 0, 0, 0));
  EXPECT_EQ(Color32(gradient(0.25f)), Color32(128, 128, 0, 255));
  EXPECT_EQ(Color32(gradient(2)), Color32(0, 0, 255, 255));
  EXPECT_EQ(Color32(Gradient("#ff000080")(0.5f)), Color32(255, 0, 0, 128));
  // In steps, a time says where its colour ends: red lasts until 0.5, then green until 1.
  EXPECT_EQ(Color32(Gradient("steps 0.5:#f00 1:#0f0")(0.6f)), Color32(0, 255, 0));
  EXPECT_EQ(Gradient()(0.5f), Color(1, 1, 1, 1));
}

TEST(EasingTest, AllGoFromZeroToOneAndMeetInTheMiddle) {
  for (const EnumName& e : NamesOf<Easing>())
    for (const EnumName& s : NamesOf<EaseSide>()) {
      Easing easing = static_cast<Easing>(e.value);
      EaseSide side = static_cast<EaseSide>(s.value);
      EXPECT_NEAR(Ease(easing, side, 0), 0, 1e-3f) << e.name << s.name;
      EXPECT_NEAR(Ease(easing, side, 1), 1, 1e-3f) << e.name << s.name;
      // Only the two-sided easings pass the middle at one half.
      if (side < EaseSide::kInOut) continue;
      EXPECT_NEAR(Ease(easing, side, 0.5f), 0.5f, 1e-3f) << e.name << s.name;
    }
}

TEST(EasingTest, SwingsBeyondItsEnds) {
  // 2^-1.5 = 0.35355 is added whole to 1: the 0.5 passed here doesn't halve the swing.
  EXPECT_NEAR(EaseElastic(EaseSide::kOut, 0.15f, 0.5f, 0.3f), 1.35355f, 1e-4f);
  EXPECT_NEAR(EaseOut(Easing::kBack, 0.5f), 1.0877f, 1e-4f);
  EXPECT_NEAR(EaseIn(Easing::kQuadratic, 2), 4, 1e-6f);
}

}  // namespace
