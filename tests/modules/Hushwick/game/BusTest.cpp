// Who hears what, and areas that meet.
#include "tests/modules/Hushwick/RoomTest.h"

using namespace engine;
using namespace Hushwick;

struct Listener : Container {
  std::string heard;
  void OnEnable() override {
    Listen("Door", this, &Listener::Hear);
    Listen("Steps", this, &Listener::Count);
  }
  void Hear(const std::string& who) { heard += who; }
  void Count(int steps) {
    heard += std::to_string(steps);
    // This runs while "Steps" is still being broadcast. The second listener hears its 7 only if
    // Broadcast goes on with those who were listening at its start.
    Bus::Cleanup();  // the game ends in the middle of it
  }
};

struct BusTest : RoomTest {};

TEST_F(BusTest, TellsThoseWhoAreAwake) {
  auto first = SceneObject::Create("first")->Add<Listener>(),
       second = SceneObject::Create("second")->Add<Listener>();
  Bus::Broadcast("Door", std::string("woman "));
  first->SetEnabled(false);
  Bus::Broadcast("Door", std::string("boy "));
  Bus::Broadcast("nobody hears it", 1.5f);
  EXPECT_EQ(first->heard, "woman ");
  EXPECT_EQ(second->heard, "woman boy ");
  // The listeners of "Door" take a string, so an int passes them by without an error. Adding a
  // listener of another signature to the same name, as below, throws instead.
  Bus::Broadcast("Door", 3);
  EXPECT_EQ(second->heard, "woman boy ") << "they listen for names";
  EXPECT_THROW(Bus::AddListener("Door", Delegate<void()>([] {})), std::logic_error);
  first->SetEnabled(true);
  Bus::Broadcast("Steps", 7);
  EXPECT_EQ(first->heard + second->heard, "woman 7woman boy 7") << "all who listened when it began";
  // Count has cleaned up the bus by now, so this has nobody to reach and merely must not fail.
  Bus::Broadcast("Door", 3);
}

TEST_F(BusTest, AreasMeet) {
  // The box spans 0 to 2 across and 0.5 to 1.5 upwards. Its z of 5 and the scale of 9 must not
  // matter.
  auto box = Area({1, 1, 5}, {2, 1});
  box->Owner().SetLocalScale({9, 9, 9});
  // A radius above 0 makes the other area a circle. At 2.3,1 with radius 0.4 it reaches back to
  // 1.9 and overlaps. At 2.35,1.85 the nearest point of the box is its corner 2,1.5, about 0.49
  // away, so they don't meet.
  const struct {
    Vector2 at, size;
    float radius;
    bool overlaps, covers;  // the box it; the other way round
  } cases[] = {
      {{1, 1}, {1, 0.5f}, 0, true, true},
      {{2.5f, 1}, {2, 1}, 0, true, false},
      {{3.1f, 1}, {2, 1}, 0, false, false},
      {{1, 1}, {0, 0}, 0.4f, true, true},
      {{1, 1}, {0, 0}, 5, true, false},
      {{2.3f, 1}, {0, 0}, 0.4f, true, false},
      {{2.35f, 1.85f}, {0, 0}, 0.4f, false, false},  // beyond the corner
  };
  for (const auto& each : cases) {
    auto other = Area({each.at.x, each.at.y, 0}, each.size, each.radius);
    EXPECT_EQ(box->Overlaps(*other), each.overlaps) << each.at.x << " " << each.radius;
    EXPECT_EQ(other->Overlaps(*box), each.overlaps) << each.at.x << " " << each.radius;
    EXPECT_EQ(box->OverlapsCompletely(*other), each.covers) << each.at.x << " " << each.radius;
  }
  EXPECT_TRUE(box->Contains(1.9f, 1.4f));
  EXPECT_FALSE(box->Contains(1.9f, 1.6f)) << "scale doesn't count";
}
