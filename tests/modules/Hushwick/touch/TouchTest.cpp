// Which thing gets the finger, and what it hears of it.
#include "modules/Hushwick/touch/TouchInputParser.h"
#include "tests/modules/Hushwick/RoomTest.h"

using namespace engine;
using namespace Hushwick;

struct TouchTest : RoomTest {
  struct Thing {
    Ref<TouchInputParser> parser;
    std::string heard;
  };
  // The parser goes onto the owner of the area, and `change` sets its flags before the first frame
  // runs. What the callbacks report is added to `heard` in the order in which it comes.
  std::unique_ptr<Thing> Make(const Ref<CBArea>& area, void (*change)(TouchInputParser&) = nullptr) {
    auto thing = std::make_unique<Thing>();
    // The callbacks keep this plain pointer. It stays good when the unique_ptr is handed on, but
    // the Thing has to live as long as its parser may call.
    Thing* me = thing.get();
    me->parser = area->Owner().Add<TouchInputParser>();
    if (change) change(*me->parser);
    me->parser->OnPick = [me](VTouch*, bool) { me->heard += "pick "; };
    me->parser->OnRelease = [me](VTouch*, bool inside) {
      me->heard += inside ? "release " : "release outside ";
    };
    me->parser->OnForceRelease = [me](VTouch*, bool) { me->heard += "lost "; };
    Frames(1);
    return thing;
  }
  static void Finger(TouchPhase phase, float x, float y = 0, int finger = 0) {
    // Places are given in units from the point (400, 200), at 100 pixels each: -2.6 becomes 140.
    InputEvents::Touch(finger, phase, {400 + x * 100, 200 + y * 100});
    Frames(1);
  }
  static void Tap(float x, float y = 0, int frames = 1) {
    Finger(TouchPhase::kBegan, x, y);
    Frames(frames);
    Finger(TouchPhase::kEnded, x, y);
  }
};

TEST_F(TouchTest, TheNearestThingWins) {
  auto far = Make(Area({0, 0, -1}, {2, 2})), near = Make(Area({0.5f, 0, -2}, {2, 2}));
  // At 0.2 both are hit, as `far` reaches from -1 to 1 and `near` from -0.5 to 1.5. At -0.8 there
  // is `far` alone.
  Tap(0.2f);
  EXPECT_EQ(far->heard + "|" + near->heard, "|pick release ");
  Tap(-0.8f);
  EXPECT_EQ(far->heard, "pick release ");
  auto left = Make(Area({-3, 0, -1}, {}, 1)), right = Make(Area({-2, 0, -1}, {}, 1));
  // It is 0.4 from the left middle and 0.6 from the right one, inside both circles and at the same
  // depth.
  Tap(-2.6f);
  EXPECT_EQ(left->heard + "|" + right->heard, "pick release |") << "the circle whose middle is nearer";
}

TEST_F(TouchTest, SomeGoFirstAndSomeGiveWay) {
  auto ghost = Make(Area({0, 0, -1}, {2, 2}), [](TouchInputParser& p) { p.overrideOtherTouches = true; });
  auto chair = Make(Area({0, 0, -2}, {2, 2}), [](TouchInputParser& p) { p.overrideable = true; });
  Tap(0);
  // The chair is nearer, yet hears nothing until the ghost's flag is taken away.
  EXPECT_EQ(chair->heard, "");
  ghost->parser->overrideOtherTouches = false;
  Tap(0);
  EXPECT_EQ(chair->heard, "pick release ");
}

TEST_F(TouchTest, AFingerIsHeldUntilItLiftsOrIsLost) {
  auto thing = Make(Area({0, 0, -1}, {2, 2}), [](TouchInputParser& p) { p.pressDisableIfTimer = true; });
  Finger(TouchPhase::kBegan, 0);
  Finger(TouchPhase::kMoved, 3);
  VirtualTouch::inputBusy = true;  // a close-up begins
  Finger(TouchPhase::kEnded, 3);
  // The finger was down before the input became busy, so its release still arrives. Emptying the
  // record keeps the next checks apart.
  EXPECT_EQ(std::exchange(thing->heard, {}), "pick release outside ");
  Tap(0);
  EXPECT_EQ(thing->heard, "") << "new fingers do nothing";
  VirtualTouch::inputBusy = false;
  Tap(0, 0, 20);
  EXPECT_EQ(std::exchange(thing->heard, {}), "pick ") << "too long";
  thing->parser->touchBusy = true;
  Tap(0);
  EXPECT_EQ(thing->heard, "");
  thing->parser->touchBusy = false;
  Finger(TouchPhase::kBegan, 0);
  thing->parser->ForceRelease();
  Finger(TouchPhase::kEnded, 0);
  EXPECT_EQ(thing->heard, "pick lost ");
}
