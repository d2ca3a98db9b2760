/*
 * Presses buttons with simulated touches and checks their size, mode, lean and spin after a
 * counted number of frames. Finger() sends one touch event and runs a frame, in which the router
 * passes the touches to Title::OnTouch, and that tells the button what the finger does. A frame
 * lasts 1/60 s, so the frame counts follow from the times in the curves and delays and have to
 * change with them. The rotation and hint tests call the button directly, without touches.
 */
#include "engine/input/Input.h"
#include "engine/physics3d/Colliders3D.h"
#include "engine/render/Display.h"
#include "tests/engine/scene/SetField.h"
#include "tests/engine/scene/WorldTest.h"
#include "toolkit/buttons/UiAnimationCurveRotationButton.h"
#include "toolkit/loop/RootBehaviour.h"
#include "toolkit/touch/RoradeVoriz.h"

using namespace engine;
using namespace Toolkit;

struct PlayButton : UiAnimationCurveButton {
  PlayButton() {
    for (Curve* curve : {&scale.scaleInCurve, &scale.scaleOutCurve, &scale.appearCurve, &scale.removeCurve,
                         &scale.removeByPressCurve})
      *curve = Curve::Linear(0, 1);
    // Idling swells by up to 0.1 and comes back, so a resting button may measure up to 1.1. A
    // check at rest has to allow for that.
    scale.idlingCurve = Curve("linear 0:0 0.5:0.1 1:0");
  }
};

// A screen with one button, and what every module's screen does with touches.
struct Title : RootBehaviour<Title> {
  Ref<PlayButton> button;
  // The touch that pressed the button, kept until it ends even if the finger slides off. While it
  // is set, no other press is looked for.
  Ref<STTouch> held;
  int played = 0;
  void Setup() override { RoradeVoriz::Instance()->AddTouchDelegate({this, &Title::OnTouch}, 0); }
  // A fresh press runs on into the lower half in the same call, so the button hears at once
  // whether the finger is on it. Only the place where the held touch ends decides between a play
  // and nothing.
  void OnTouch(const TouchList& touches) {
    if (!held) {
      STTouch* touch = RoradeVoriz::FilterTouch(touches, STTouchState::Press,
                                                [this](STTouch& t) { return button->InterestedInTouch(t); });
      if (!touch) return;
      touch->Used = true;
      held = touch;
      button->TakeTouch(*touch);
      button->Press();
    }
    bool on = button->InterestedInTouch(*held, false);
    button->UpdateOnButton(on);
    if (!held->Ended()) return;
    held = nullptr;
    if (on) {
      ++played;
      button->Release();
    } else
      button->ReleaseOutside();
  }
};

class ButtonTest : public WorldTest {
 protected:
  void SetUp() override {
    WorldTest::SetUp();
    InputEvents::Reset();
    Display::SetSize(800, 600);
    auto camera = SceneObject::Create("camera")->Add<Camera>();
    // Half the screen's height is 3 units, so 600 pixels show 6 units and one unit is 100 pixels.
    // Finger() counts on this.
    camera->orthographicSize = 3;
    camera->Owner().SetPosition({0, 0, -10});
    camera->Owner().SetTag("MainCamera");
    // The router must exist before the title is added, because Title::Setup() asks for its
    // instance.
    SceneObject::Create("router")->Add<RoradeVoriz>();
    title = SceneObject::Create("title")->Add<Title>();
    Ref<SceneObject> object = SceneObject::Create("play");
    graphics = SceneObject::Create("graphics", &*object);
    object->Add<BoxCollider3D>();
    title->button = button = object->Add<PlayButton>();
    Frames(3);
  }
  // The x is in world units from the middle of the screen: 0 gives pixel 400, on the button, and 2
  // gives pixel 600, beside it.
  static void Finger(TouchPhase phase, float x) {
    InputEvents::Touch(0, phase, {400 + 100 * x, 300});
    Frames(1);
  }
  float Size() const { return graphics->LocalScale().x; }
  Ref<Title> title;
  Ref<PlayButton> button;
  Ref<SceneObject> graphics;
};

TEST_F(ButtonTest, PressedOnceAndGone) {
  Finger(TouchPhase::kBegan, 0);
  EXPECT_TRUE(button->IsPressed());
  Frames(20);
  EXPECT_NEAR(Size(), 1.2f, 1e-3f);
  Finger(TouchPhase::kMoved, 2);
  Frames(14);
  EXPECT_NEAR(Size(), 1, 1e-3f);
  Finger(TouchPhase::kMoved, 0);
  Finger(TouchPhase::kEnded, 0);
  EXPECT_EQ(title->played, 1);
  // It can't be pressed a second time while it shrinks away.
  Finger(TouchPhase::kBegan, 0);
  Finger(TouchPhase::kEnded, 0);
  // The release over the button began its removal, and a new touch doesn't bring it out of that
  // mode.
  EXPECT_EQ(button->GetMode(), UiButtonMode::Remove);
  Frames(26);
  EXPECT_FALSE(graphics->ActiveSelf());
  EXPECT_FALSE(button->IsEnabled());
  Finger(TouchPhase::kBegan, 0);
  EXPECT_FALSE(button->IsPressed());
}

TEST_F(ButtonTest, LiftedBesideItNothingHappens) {
  Finger(TouchPhase::kBegan, 0);
  Finger(TouchPhase::kMoved, 2);
  Finger(TouchPhase::kEnded, 2);
  Frames(15);
  EXPECT_EQ(title->played, 0);
  EXPECT_EQ(button->GetMode(), UiButtonMode::None);
  EXPECT_TRUE(button->IsEnabled());
}

TEST_F(ButtonTest, AppearsLaterUnlessItIsRemoved) {
  button->Hide();
  button->AppearDelayed(0.5f);
  button->AppearDelayed(5);  // it is on its way already
  // 20 frames are 0.33 s, short of the 0.5 s delay, and 12 more make 0.53 s. Had the second call
  // replaced the first, the button would still be hidden then.
  Frames(20);
  EXPECT_FALSE(graphics->ActiveSelf());
  Frames(12);
  EXPECT_TRUE(graphics->ActiveSelf());
  Frames(50);
  EXPECT_NEAR(Size(), 1, 0.11f);
  EXPECT_EQ(button->GetMode(), UiButtonMode::None);
  button->Hide();
  button->AppearDelayed(0.1f);
  button->Remove();
  // The delay of 0.1 s is only 6 frames, so the button would be back long before this if Remove()
  // didn't call off the waiting appearance.
  Frames(40);
  EXPECT_FALSE(graphics->ActiveSelf());
}

// It leans while a finger is on it, first by one curve, then by a loop, and back from where it was. What is
// on it makes half a turn after a press, and stands as before.
TEST_F(ButtonTest, LeansUnderAFingerAndSpinsAfterAPress) {
  Ref<SceneObject> object = SceneObject::Create("turning"), face = SceneObject::Create("face", &*object),
                   sign = SceneObject::Create("sign", &*face);
  auto turning = object->Add<UiAnimationCurveRotationButton>();
  SetField(*turning, "pressRotationTarget", face);
  SetField(*turning, "spinTarget", sign);
  SetField(*turning, "pressRotationCurve", Curve("linear 0:0 0.2:20"));
  SetField(*turning, "pressRotationLoopCurve", Curve("linear 0:0 1:10"));
  SetField(*turning, "releaseOutRotationCurve", Curve("linear 0:1 0.4:0"));
  Frames(2);
  auto leans = [&] { return DeltaAngle(0, face->LocalEulerAngles().z); };
  auto spun = [&] { return Angle(sign->Rotation(), Quaternion()); };

  turning->Press();
  Frames(6);
  EXPECT_NEAR(leans(), 10, 2);
  // Now 0.7 s have passed since the press. The first curve stopped at 20 after 0.2 s, and the loop
  // has run for 0.5 s and stands at 5, which makes 25.
  Frames(36);
  EXPECT_NEAR(leans(), 25, 1) << "the loop is added to the whole lean";
  turning->UpdateOnButton(false);
  // The release curve is a factor on the lean the button had when the finger left: after 0.2 of
  // 0.4 s it is 0.5, and 25 becomes 12.5.
  Frames(12);
  EXPECT_NEAR(leans(), 12.5f, 1.5f);
  Frames(15);
  EXPECT_NEAR(leans(), 0, 1e-3f);
  EXPECT_NEAR(spun(), 0, 1e-3f) << "it wasn't pressed";

  turning->UpdateOnButton(true);
  turning->Release();
  Frames(20);
  EXPECT_NEAR(spun(), 90, 15);
  Frames(17);
  EXPECT_GT(spun(), 150);
  // A finished half turn would measure 180. The sign is put back to its first rotation when the
  // spin ends, so 0 is expected.
  Frames(5);
  EXPECT_NEAR(spun(), 0, 1e-3f);
}

TEST_F(ButtonTest, HintsOnlyWhileItCanBeTouched) {
  button->Remove();
  EXPECT_FALSE(button->DoHint());
  button->Appear();
  const Ref<Animation> animation = button->Owner().Add<Animation>();
  SetField(*button, "ccAnimation", animation);
  for (const char* name : {"ButtonHintAnimation", "ButtonReleaseAnimation"}) {
    auto clip = MakeAsset<AnimationClip>(name, std::vector<ClipTrack>());
    clip->SetLength(0.5f);
    animation->AddClip(clip);
  }
  EXPECT_TRUE(button->DoHint());
  EXPECT_TRUE(animation->IsPlaying("ButtonHintAnimation"));
  EXPECT_FALSE(button->DoHint());
  animation->Play("ButtonReleaseAnimation");
  button->DoHint();
  EXPECT_TRUE(animation->IsPlaying("ButtonReleaseAnimation")) << "it isn't cut short";
}
