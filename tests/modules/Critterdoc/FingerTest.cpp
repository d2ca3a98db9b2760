// Who of several things gets a finger.
#include "engine/physics2d/Rigidbody2D.h"
#include "engine/render/Camera.h"
#include "engine/render/Display.h"
#include "modules/Critterdoc/heal/Heal_Mus.h"
#include "modules/Critterdoc/tools/Bubbles.h"
#include "modules/Critterdoc/tools/Bug.h"
#include "modules/Critterdoc/touch/ViewPlane.h"
#include "tests/engine/scene/WorldTest.h"

using namespace engine;
using namespace Critterdoc;

namespace {

// Puts several things close together, presses one finger on them and looks at who took it. Touched
// wraps a real class of the game and notes the touch in place of its own answer, while the rest of
// the class still decides who is hit. Make builds such a thing and Press sends the finger. A frame
// has to pass between the two, so that the things have started and listen for touches.
template <class T>
struct Touched : T {
  void OnTouchBegin(const VTouch&) override { isTaken = true; }
  bool isTaken = false;
};

struct FingerTest : WorldTest {
  void SetUp() override {
    WorldTest::SetUp();
    Display::SetSize(405, 720);
    Ref<Camera> camera = SceneObject::Create("camera")->Add<Camera>();
    // Half the height is 5 units, so the 720 pixels show 10 units, 72 pixels each, and the width
    // shows 5.625.
    camera->orthographicSize = 5;
    camera->Owner().SetPosition({0, 0, -10});
    camera->Owner().SetTag("MainCamera");
  }
  void TearDown() override {
    // The list of listeners is shared, so it is emptied before the world with its objects goes.
    VirtualTouch::ClearDelegates();
    WorldTest::TearDown();
  }
  template <class T>
  Ref<Touched<T>> Make(Vector2 place) {
    Ref<SceneObject> object = SceneObject::Create("thing");
    // Kinematic, so that gravity doesn't move it from its place during the frame.
    object->Add<Rigidbody2D>()->SetIsKinematic(true);
    object->Add<SpriteAnimsHelper>();
    object->SetPosition({place.x, place.y, 0});
    return object->Add<Touched<T>>();
  }
  static void Press(Vector2 place) {
    VTouch touch;
    touch.phase = TouchPhase::kBegan;
    touch.touchIndex = 0;
    touch.position = ScreenPoint({place.x, place.y, 0});
    // The depth test goes first: it settles who lies in front, which the touch after it relies on.
    VirtualTouch::VTDepthTestCallback(touch);
    VirtualTouch::VirtualTouchCallback(touch);
  }
};

}  // namespace

// A flea's middle lies half a unit above its feet, and a finger reaches two and a half far.
TEST_F(FingerTest, OfAllFleasUnderAFingerTheLowestIsCaught) {
  // The number is the place in the list of the flea that is caught, or -1 for none.
  struct Case {
    std::vector<Vector2> fleas;
    int caught;
  };
  for (const Case& one : std::vector<Case>{{{{0, 0}}, 0},
                                           {{{0, 0}, {0.7f, -0.5f}}, 1},
                                           {{{0.7f, -0.5f}, {0, 0}}, 0},
                                           {{{0, 0}, {2.1f, -1.6f}}, 0},
                                           {{{0, 0.6f}, {0.2f, 0.1f}, {-0.5f, -0.3f}}, 2},
                                           {{{2.6f, 0}}, -1}}) {
    std::vector<Ref<Touched<Bug>>> fleas;
    for (Vector2 place : one.fleas) fleas.push_back(Make<Bug>(place));
    Frames(1);
    for (size_t i = 0; i < fleas.size(); ++i)  // they have begun to hop
      fleas[i]->Owner().SetPosition({one.fleas[i].x, one.fleas[i].y, 0});
    // With feet at {2.1, -1.6} the middle is at {2.1, -1.1}, about 2.64 from the finger, so the
    // lowest flea is out of reach and the other is caught. At {2.6, 0} it is 2.6 away, and nobody
    // is.
    Press({0, 0.5f});
    for (size_t i = 0; i < fleas.size(); ++i) {
      EXPECT_EQ(fleas[i]->isTaken, static_cast<int>(i) == one.caught) << i << " of " << fleas.size();
      // A flea left over would take part in the next case.
      DestroyNow(&fleas[i]->Owner());
    }
  }
}

TEST_F(FingerTest, ABubbleTakesTheFingerFromTheMouseBehindIt) {
  Ref<Touched<Heal_Mus>> mouse = Make<Heal_Mus>({0, 0});
  Ref<Touched<Bubble>> bubble = Make<Bubble>({1.5f, 1});
  Frames(1);
  Press({1.9f, 1.3f});  // in the bubble, but nearer to the mouse's middle than its edge
  EXPECT_TRUE(bubble->isTaken);
  EXPECT_FALSE(mouse->isTaken);
  // With the bubble gone the same press must reach the mouse, which proves that the mouse could
  // have had the first one too.
  DestroyNow(&bubble->Owner());
  Press({1.9f, 1.3f});
  EXPECT_TRUE(mouse->isTaken) << "it missed";
}
