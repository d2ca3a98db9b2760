// Bursts of motion end where they began.
#include "framework/base/scenes/ScaleBehaviours.h"
#include "tests/engine/scene/WorldTest.h"

using namespace engine;
using namespace MirelUtils;

namespace {

using MotionTest = WorldTest;

TEST_F(MotionTest, ABounceSquashesOvershootsAndRests) {
  auto bounce = SceneObject::Create("ball")->Add<BounceScaleBehaviour>();
  SceneObject& ball = bounce->Owner();
  // Trigger sets the squashed scale at once, so 0.7 can be read before a frame has run.
  bounce->Trigger();
  EXPECT_FLOAT_EQ(ball.LocalScale().x, 0.7f);
  float largest = 0;
  // The loop runs frames 1 to 59, so the behaviour must still be enabled after it. The 60th frame
  // puts the scale back to exactly 1 and the behaviour switches itself off.
  for (int frame = 1; frame < 60; ++frame) {
    Frames(1);
    largest = std::max(largest, ball.LocalScale().y);
  }
  EXPECT_GT(largest, 1.05f);
  EXPECT_TRUE(bounce->Enabled());
  Frames(1);
  EXPECT_EQ(ball.LocalScale().x, 1);
  EXPECT_FALSE(bounce->Enabled());
}

TEST_F(MotionTest, APulseBreathesOnceASecond) {
  auto pulse = SceneObject::Create("heart")->Add<PulseScaleBehaviour>();
  pulse->Owner().SetLocalScale(2);
  pulse->Trigger();
  // Fifteen frames are a quarter of a breath: peak, middle, trough, middle and the next peak. The
  // swing is a tenth of the scale the object had before, so 0.2 around 2.
  for (float scale : {2.2f, 2.0f, 1.8f, 2.0f, 2.2f}) {
    Frames(15);
    EXPECT_NEAR(pulse->Owner().LocalScale().x, scale, 1e-5f);
  }
}

TEST_F(MotionTest, AJiggleReturnsAlsoWhenItIsCutShort) {
  auto jiggle = SceneObject::Create("sign")->Add<JiggleRotationBehaviour>();
  SceneObject& sign = jiggle->Owner();
  // A swing of 5 degrees from 178 crosses 180, where angles may wrap, so the test compares with
  // DeltaAngle.
  sign.SetLocalEulerAngles({0, 0, 178});
  float largest = 0;
  jiggle->Trigger();
  for (int frame = 0; frame < 47; ++frame) {
    if (frame == 20) jiggle->Trigger();  // one is enough
    Frames(1);
    largest = std::max(largest, std::fabs(DeltaAngle(178, sign.LocalEulerAngles().z)));
  }
  EXPECT_NEAR(largest, 5, 0.3f);
  EXPECT_FALSE(jiggle->IsJiggling());
  EXPECT_NEAR(sign.LocalEulerAngles().z, 178, 0.01f);
  jiggle->Trigger();
  Frames(4);
  EXPECT_GT(std::fabs(DeltaAngle(178, sign.LocalEulerAngles().z)), 1);
  // Switching the object off in mid-swing must restore the angle at once, as no frame follows.
  sign.SetActive(false);
  EXPECT_NEAR(sign.LocalEulerAngles().z, 178, 0.01f);
}

}  // namespace
