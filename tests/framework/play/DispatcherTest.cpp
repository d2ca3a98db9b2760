// Who gets a touch, and what a touch knows of itself.
#include "tests/framework/play/TouchTest.h"

using namespace engine;
using namespace MirelTouch;

namespace {

using Touch = MirelTouch::Touch;

// Not a component: always there.
struct Taker : IUnboundSingleTouchObserver {
  // All takers write to the same string, so the order of its entries is the order in which the
  // dispatcher called them, whichever taker it was.
  std::string& diary;
  std::string name;
  bool takes = true;
  Action onBegan;
  Taker(std::string& d, std::string n) : diary(d), name(std::move(n)) {}
  // The comma operator runs left to right: the entry is written first, then the hook runs, then
  // the answer is read. So what the hook sets off is noted after "began", and a hook could still
  // change the answer.
  bool OnTouchBegan(Touch&) override { return diary += name + "began ", onBegan(), takes; }
  void OnTouchMoved(Touch&) override { diary += name + "moved "; }
  void OnTouchEnded(Touch&) override { diary += name + "ended "; }
  void OnTouchCancelled(Touch&) override { diary += name + "cancelled "; }
};

struct DispatcherTest : TouchTest {
  // Reading empties the diary, so each expectation sees just what happened since the last one.
  std::string Read() { return std::exchange(diary, {}); }
  std::string diary;
  Taker a{diary, "a "}, b{diary, "b "}, c{diary, "c "};
};

// The third argument, false, lets a touch that a took go on to the next observer. So a at 9 and b
// at 5 both get the first touch, and c at 0 gets nothing because b swallows it.
TEST_F(DispatcherTest, OffersATouchByPriorityUntilSomebodySwallowsIt) {
  dispatcher->Add(&c, 0);
  dispatcher->Add(&b, 5);
  dispatcher->Add(&a, 9, false);
  Press({100, 100});
  EXPECT_EQ(Read(), "a began b began ");
  // Adding an observer again changes its priority. The touch b holds still reports to it, but the
  // next press meets a (9), then c (0), which swallows it before b (-1) would be asked. At 5, b
  // would have written "b began" even though it now refuses.
  dispatcher->Add(&b, -1);  // what it holds stays its own
  Move({110, 100});
  EXPECT_EQ(Read(), "a moved b moved ");
  Lift({110, 100});
  EXPECT_EQ(Read(), "a ended b ended ");
  b.takes = false;
  Press({100, 100});
  EXPECT_EQ(Read(), "a began c began ");
  Lift({100, 100});
}

// The hook changes the list of observers while that list is being offered a touch. Since a
// refuses, b would be next, but it has just been removed and must not be called. Nor does c, added
// at a higher priority, get the touch that is already on its way; its first is that of the second
// finger.
TEST_F(DispatcherTest, ObserversComeAndGoWhileTouchesAreDispatched) {
  dispatcher->Add(&a, 2);
  dispatcher->Add(&b, 1);
  a.takes = false;
  a.onBegan = [this] {
    dispatcher->Remove(&a);
    dispatcher->Remove(&b);
    dispatcher->Add(&c, 3);
  };
  Press({100, 100});
  EXPECT_EQ(Read(), "a began ");
  Press({200, 100}, 1);
  EXPECT_EQ(Read(), "c began ");
}

TEST_F(DispatcherTest, SwitchingItOffCancelsEverything) {
  dispatcher->Add(&a);
  Press({100, 100});
  Read();
  // No frame passes between this and the next line: the cancel has to arrive within the call
  // itself.
  dispatcher->SetEnabled(false);
  EXPECT_EQ(Read(), "a cancelled ");
  Frames(3);
  EXPECT_EQ(Read(), "");
  dispatcher->SetEnabled(true);
  // Finger 0 was not lifted in the meantime, so once the dispatcher is on again it is offered
  // afresh, as a touch that begins.
  Frames(1);
  EXPECT_EQ(Read(), "a began ") << "the finger is still there";
  // In the middle of a dispatch.
  a.onBegan = [this] { dispatcher->SetEnabled(false); };
  // Finger 0 is reported as moved although it rested. Then finger 1 begins and its hook switches
  // the dispatcher off, which adds one "cancelled", after the "began" that caused it.
  Press({200, 100}, 1);
  EXPECT_EQ(Read(), "a moved a began a cancelled ");
  Frames(3);
  EXPECT_EQ(Read(), "");
}

TEST_F(DispatcherTest, AFingerThatComesBackAtOnceIsANewTouch) {
  dispatcher->Add(&a);
  Press({100, 100});
  Move({400, 100});
  // Both events are sent without Lift and Press, because those let a frame pass after each event.
  // Queued together, they must still come out as an end and a new beginning, not as a move of 100
  // pixels.
  InputEvents::Touch(0, TouchPhase::kEnded, {400, 100});
  InputEvents::Touch(0, TouchPhase::kBegan, {500, 100});
  Frames(2);
  EXPECT_EQ(Read(), "a began a moved a ended a began ");
  EXPECT_EQ(dispatcher->TouchCount(), 1);
}

// The limits lie between the cases: at 160 dots an inch 39 pixels pass and 41 don't, at 320 even
// 79 pass, so it is about a quarter of an inch. With 0 dots an inch, 300 pixels pass too. Ten
// frames are short enough, 21 are too long.
TEST_F(DispatcherTest, ATapIsShortAndNearlyStill) {
  struct Case {
    float dpi, way;
    int frames;
    bool isTap;
  };
  for (const Case& c : {Case{160, 39, 10, true},
                        {160, 41, 10, false},
                        {160, 0, 21, false},
                        {320, 79, 10, true},
                        {0, 300, 10, true}}) {
    Screen::SetDpi(c.dpi);
    Touch touch(0, {100, 100});
    touch.SetPosition({100 + c.way, 100});
    // Back at the start, the touch is 0 pixels from where it began, yet the case with 41 is no
    // tap. A touch therefore has to remember how far it strayed.
    touch.SetPosition({100, 100});
    Frames(c.frames);
    EXPECT_EQ(touch.IsTap(), c.isTap)
        << c.way << " pixels of " << c.dpi << " an inch in " << c.frames << " frames";
  }
  Screen::Reset();
  // Positions are held within the screen of 800 x 600: -50 becomes 0 and 900 becomes 600.
  Touch outside(0, {-50, 900});
  EXPECT_EQ(outside.Position(), Vector2(0, 600));
}

// --- Areas

using TouchAreaTest = TouchTest;

TEST_F(TouchAreaTest, TellsWhatAFingerDoesToIt) {
  // Covers x from 100 to 300 and y from 100 to 200, so 150 is inside, while 50, 350 and 600 are
  // outside.
  Ref<TouchArea> area = Area({100, 100, 200, 100});
  area->DetectTouchExit = true;
  Press({150, 150});
  Lift({150, 150});
  EXPECT_EQ(Read(area), "down tap ");
  Press({150, 150});
  Move({350, 150});
  // Coming back in leaves no "enter", and the lift far outside counts as "up", not as a second
  // exit.
  Move({150, 150});
  Lift({600, 150});
  EXPECT_EQ(Read(area), "down exit up ");
  Press({50, 150});
  Move({150, 150});
  Lift({150, 150});
  EXPECT_EQ(Read(area), "");
  // A touch that began outside was ignored up to here. With this set it may slide in, and it then
  // reports "enter" in place of "down".
  area->UseUnboundTouches = true;
  Press({50, 150});
  Move({150, 150});
  Lift({150, 150});
  EXPECT_EQ(Read(area), "enter up ");
  Press({150, 150});
  InputEvents::CancelTouches();
  Frames(1);
  EXPECT_EQ(Read(area), "down cancelled ");
}

// The areas overlap from x 200 to 300, and 250 lies in both. The front one has priority 1 against
// 0 and is asked first.
TEST_F(TouchAreaTest, TheFrontOneKeepsTouchesFromThoseBehind) {
  Ref<TouchArea> back = Area({100, 100, 200, 100}), front = Area({200, 100, 200, 100}, 1);
  Press({250, 150});
  Lift({250, 150});
  EXPECT_EQ(Read(front) + "| " + Read(back), "down tap | ");
  front->SetPassTouchesThrough(true);
  Press({250, 150});
  Lift({250, 150});
  EXPECT_EQ(Read(front) + "| " + Read(back), "down tap | down tap ");
  front->SetPassTouchesThrough(false);
  front->Owner().SetActive(false);
  Press({250, 150});
  Lift({250, 150});
  EXPECT_EQ(Read(front) + "| " + Read(back), "| down tap ");
}

TEST_F(TouchAreaTest, ItsRegionIsTheBoxAroundItInTheWorld) {
  Ref<TouchArea> area = Area({300, 200, 200, 200});
  area->Owner().SetLocalEulerAngles({0, 0, 45});
  EXPECT_NEAR(area->Bounds().extents.x, 141.42f, 0.01f);
  EXPECT_TRUE(area->HitTest({400 + 140, 300 + 140}));
  // Without a camera even the centre is no hit, whereas TouchAnywhere needs neither camera nor
  // region.
  area->Camera = nullptr;
  EXPECT_FALSE(area->HitTest({400, 300}));
  area->TouchAnywhere = true;
  EXPECT_TRUE(area->HitTest({0, 0}));
}

}  // namespace
