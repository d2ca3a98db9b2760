// The mouse on the way to collider buttons, through each module's router.
#include "engine/device/Screen.h"
#include "engine/input/Input.h"
#include "engine/physics3d/Colliders3D.h"
#include "engine/render/Display.h"
#include "engine/ui/EventSystem.h"
#include "tests/engine/scene/WorldTest.h"
#include "toolkit/touch/STColliderButton.h"

using namespace engine;
using namespace Toolkit;

// Notes what the buttons report in the order it arrives, as one string such as "left press, right
// press, ", so that a single comparison checks sender, kind, order and number of the events.
struct Diary : Component {
  std::string text;
  void Watch(STColliderButton& button) {
    button.OnSTColliderButtonPress.Add(this, &Diary::Press);
    button.OnSTColliderButtonRelease.Add(this, &Diary::Release);
    button.OnSTColliderButtonCancel.Add(this, &Diary::Cancel);
    button.OnSTColliderButtonMouseout.Add(this, &Diary::Out);
    button.OnSTColliderButtonMousein.Add(this, &Diary::In);
  }
  void Press(STColliderButton* b, STTouch* t) { Write(*b, "press"); }
  void Release(STColliderButton* b, STTouch* t) { Write(*b, "release"); }
  void Cancel(STColliderButton* b, STTouch* t) { Write(*b, "cancel"); }
  void Out(STColliderButton* b, STTouch* t) { Write(*b, "out"); }
  void In(STColliderButton* b, STTouch* t) { Write(*b, "in"); }
  void Write(const STColliderButton& b, const char* what) { text += b.OwnerName() + " " + what + ", "; }
  // Reading empties the diary, so each check sees only what was written since the one before.
  std::string Read() { return std::exchange(text, {}); }
};

// A screen of 800 x 600 pixels, one unit each, and two buttons beside each other.
class RouterTest : public WorldTest {
 protected:
  void SetUp() override {
    WorldTest::SetUp();
    InputEvents::Reset();
    Display::SetSize(800, 600);
    auto camera = SceneObject::Create("camera")->Add<Camera>();
    // The orthographic size is half the height: 300 makes 600 units for 600 pixels. With the
    // camera at 400, 300, pixel and world coordinates are the same numbers, so the tests can use
    // one x for both.
    camera->orthographicSize = 300;
    camera->Owner().SetPosition({400, 300, -10});
    camera->Owner().SetTag("MainCamera");
    diary = SceneObject::Create("diary")->Add<Diary>();
  }
  // T only supplies the default, so Open() takes the plain router while the parameterised tests
  // pass a type found at run time. That type must be RoradeVoriz or derive from it, as the
  // static_cast doesn't check.
  template <class T = RoradeVoriz>
  void Open(const Type& type = TypeOf<T>()) {
    router = static_cast<RoradeVoriz*>(&SceneObject::Create("router")->Add(type));
    left = Button("left", 100);
    right = Button("right", 300);
    Frames(3);
  }
  // The box is 100 wide around x: the left button covers 50 to 150 and the right one 250 to 350. A
  // finger at 200 or 500 therefore touches neither.
  Ref<STColliderButton> Button(const char* name, float x) {
    Ref<SceneObject> object = SceneObject::Create(name);
    object->SetPosition({x, 300, 0});
    object->Add<BoxCollider3D>()->SetSize({100, 100, 10});
    auto button = object->Add<STColliderButton>();
    button->Enable();
    diary->Watch(*button);
    return button;
  }
  // Each event gets a frame of its own, so the router meets every phase separately. The height is
  // fixed at 300, the middle of the buttons.
  static void Finger(TouchPhase phase, float x, int finger = 0) {
    InputEvents::Touch(finger, phase, {x, 300});
    Frames(1);
  }
  static void Press(float x, int finger = 0) { Finger(TouchPhase::kBegan, x, finger); }
  static void Move(float x, int finger = 0) { Finger(TouchPhase::kMoved, x, finger); }
  static void Lift(float x, int finger = 0) { Finger(TouchPhase::kEnded, x, finger); }

  Ref<Diary> diary;
  Ref<RoradeVoriz> router;
  Ref<STColliderButton> left, right;
};

// Each TEST_P on this fixture runs once for each of the four router types below, which must agree
// on everything except where a test asks for the type.
class EveryRouterTest : public RouterTest, public testing::WithParamInterface<const Type*> {};
INSTANTIATE_TEST_SUITE_P(Modules, EveryRouterTest,
                         testing::Values(&TypeOf<RoradeVoriz>(), &TypeOf<GreenvatRouter>(),
                                         &TypeOf<SimmerlyRouter>(), &TypeOf<WildmereRouter>()),
                         [](const auto& info) { return ClassName(*info.param->info); });

TEST_P(EveryRouterTest, PressSlideAndLiftReachTheButtons) {
  Open(*GetParam());
  Press(100);
  EXPECT_EQ(diary->Read(), "left press, ");
  Lift(100);
  EXPECT_EQ(diary->Read(), "left release, ");

  Press(100);
  Move(300);
  // The left button hears nothing yet when the finger leaves it. Its cancel comes only with the
  // lift, just before the release of the button that took over.
  EXPECT_EQ(diary->Read(), "left press, right press, ") << "buttons of one layer hand a finger on";
  Lift(300);
  EXPECT_EQ(diary->Read(), "left cancel, right release, ");

  // Only a finger that came down on a button is handed on, whatever was pressed with its record before.
  Press(500);
  Move(300);
  Lift(300);
  EXPECT_EQ(diary->Read(), "");

  // Two fingers, and one that comes down beside the buttons.
  Press(500, 1);
  Press(300, 2);
  Lift(300, 2);
  Lift(500, 1);
  EXPECT_EQ(diary->Read(), "right press, right release, ");
}

// Who follows a finger in physics steps may look again only when the next one is down.
TEST_P(EveryRouterTest, ALiftedFingerIsStillSeenWhenTheNextOneIsDown) {
  Open(*GetParam());
  Press(500, 1);
  // Holding the record itself shows whether it is kept: if the second finger were given the same
  // record, Ended() would be false again below.
  Ref<STTouch> touch = router->GetLastActiveTouch().front();
  Lift(500, 1);
  Press(500, 2);
  EXPECT_TRUE(touch->Ended());
}

TEST_P(EveryRouterTest, DeactivationLetsGoOfTheFinger) {
  Open(*GetParam());
  Press(100);
  router->Deactivate();
  Frames(1);
  // A button that is held when its router stops gets a release, not a cancel, and is up
  // afterwards.
  EXPECT_EQ(diary->Read(), "left press, left release, ");
  EXPECT_FALSE(left->IsDown());
  Press(300, 1);
  EXPECT_EQ(diary->Read(), "");
  router->Reactivate();
  Move(100);
  EXPECT_EQ(diary->Read(), "") << "the withdrawn finger must come down again";
  Lift(100);
  Press(100);
  EXPECT_EQ(diary->Read(), "left press, ");
}

TEST_P(EveryRouterTest, TheRightButtonIsASecondFingerForSome) {
  Open(*GetParam());
  InputEvents::MouseMoved({100, 300});
  InputEvents::MouseButton(1, true);
  Frames(2);
  InputEvents::MouseButton(1, false);
  Frames(1);
  // Mouse button 1 counts as a finger for these two types only; the others must ignore it
  // entirely.
  const bool isFinger = GetParam() == &TypeOf<SimmerlyRouter>() || GetParam() == &TypeOf<WildmereRouter>();
  EXPECT_EQ(diary->Read(), isFinger ? "left press, left release, " : "");
}

TEST_F(RouterTest, LeavingAndComingBack) {
  Open();
  left->AllowMouseout = left->AllowRollout = true;
  right->Disable();
  // The finger comes down at 100, leaves at 200, returns at 110 and leaves again at 250. The lift
  // out there still ends in a release, because the button allows the finger to roll out.
  for (float x : {100.f, 200.f, 110.f, 250.f}) x == 100 ? Press(x) : Move(x);
  Lift(250);
  EXPECT_EQ(diary->Read(), "left press, left out, left in, left out, left release, ");
}

TEST_F(RouterTest, AButtonCanRefuseFingersFromOthers) {
  Open();
  // Refusing concerns only fingers that slide in. The left button then gets a cancel on the lift,
  // and a finger that comes down directly on the right one still presses it.
  right->AllowHandover = false;
  Press(100);
  Move(300);
  Lift(300);
  EXPECT_EQ(diary->Read(), "left press, left cancel, ");
  Press(300);
  Lift(300);
  EXPECT_EQ(diary->Read(), "right press, right release, ");
}

// Whoever withdraws all touches in the middle of a round: those behind him see no touch that is gone.
struct Grabber : Component {
  RoradeVoriz* router;
  std::string seen;
  void Withdraw(const TouchList& touches) {
    // ReleaseAll calls the delegates again from within this call. The check of IsReleasingTouches
    // keeps that inner round from withdrawing once more.
    if (!router->IsReleasingTouches() && touches[0]->State == STTouchState::Press) router->ReleaseAll(true);
    seen += std::to_string(touches.size());  // its own list is still there
  }
  void After(const TouchList& touches) { seen += touches.empty() ? "-" : touches[0]->Ended() ? "e" : "h"; }
};

TEST_F(RouterTest, ReleaseFromWithinARound) {
  Open();
  auto grabber = SceneObject::Create("grabber")->Add<Grabber>();
  grabber->router = router.Get();
  router->AddTouchDelegate({grabber.Get(), &Grabber::After}, 5);
  router->AddTouchDelegate({grabber.Get(), &Grabber::Withdraw}, 10);
  router->AddTouchDelegate({grabber.Get(), &Grabber::Withdraw}, 1);  // known already
  Press(500);
  // Withdraw runs first, as 10 goes before 5, and its second registration with 1 changes nothing.
  // The inner round writes "1" and "e"; back in the outer one Withdraw still counts its "1", and
  // After finds the list empty and writes "-".
  EXPECT_EQ(grabber->seen, "1e1-");
  // The delegates are not taken back first, so the rounds that follow must cope with a receiver
  // that is gone.
  Destroy(grabber);
  Move(510);
  Lift(510);
  Press(100);
  EXPECT_EQ(diary->Read(), "left press, ");
}

TEST_F(RouterTest, ASelectedCanvasElementTakesAllTouches) {
  auto events = SceneObject::Create("events")->Add<EventSystem>();
  Open();
  Press(100);
  // From here on the move and the lift no longer reach the button. Its release follows one frame
  // after the lift, which is why the diary is still without it until then.
  events->SetSelectedObject(&diary->Owner());
  Move(105);
  Lift(105);
  EXPECT_EQ(diary->Read(), "left press, ");
  Frames(1);
  EXPECT_EQ(diary->Read(), "left release, ");
}

TEST_F(RouterTest, TapsAreShortAndNearlyStill) {
  Open();
  Screen::SetDpi(320);
  struct Case {
    float way;
    int frames;
    bool tap, slide;
  };
  // At this density the limit for a tap lies between 58 and 60 pixels, and a slide needs more than
  // 60. Press and Move take a frame each, so the last case is held for 22 frames and is too long
  // for a tap despite its 10 pixels.
  for (const Case& c :
       {Case{58, 2, true, false}, {60, 2, false, false}, {122, 2, false, true}, {10, 20, false, false}}) {
    Press(500);
    Move(500 + c.way);
    Frames(c.frames);
    ASSERT_EQ(router->GetLastActiveTouch().size(), 1u);
    const STTouch& touch = *router->GetLastActiveTouch()[0];
    EXPECT_EQ(touch.Tapped(), c.tap) << c.way;
    EXPECT_EQ(touch.HorizontallySlided(), c.slide) << c.way;
    Lift(500 + c.way);
  }
  Screen::SetDpi(160);
}
