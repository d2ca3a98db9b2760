// Ways through a room.
#include "modules/Hushwick/movement/Move.h"
#include "tests/modules/Hushwick/RoomTest.h"

using namespace engine;
using namespace Hushwick;

struct MoveTest : RoomTest {
  struct Walker : Component {};
};

TEST_F(MoveTest, WalksAlongTheFloorToEachPlace) {
  auto walker = SceneObject::Create("walker")->Add<Walker>();
  walker->Owner().SetPosition({0, 1, -1});
  Move move(&walker->Owner(), 1, 2, 1, 1, true, 0);
  std::string way;
  // A direction is told once for a leg, not once a frame, so the whole walk leaves four words and
  // "there".
  move.MovingRight = [&](float) { way += "right "; };
  move.MovingLeft = [&](float) { way += "left "; };
  move.MovingUp = [&](float) { way += "up "; };
  move.MovingDown = [&](float) { way += "down "; };
  move.ReachedDestination = [&] { way += "there"; };
  // The walker starts at height 1 while the first place is at 0, so it goes down before it goes
  // right. On the second leg it goes left first and then up.
  walker->StartRoutine(move.DoMove({{1, 0}, {-1, 1}}, 1));
  Frames(25);
  EXPECT_EQ(way, "down ") << "to the floor first";
  Frames(240);
  EXPECT_EQ(way, "down right left up there");
  EXPECT_FALSE(move.IsMoving());
  EXPECT_NEAR(walker->Owner().Position().x, -1, 0.02f);
  EXPECT_NEAR(walker->Owner().Position().y, 1, 0.04f);
  walker->StartRoutine(move.DoMove({{3, 0}}, 1));
  Frames(60);
  // The routine itself isn't stopped here; StopMoving alone must end the walk.
  move.StopMoving();
  float x = walker->Owner().Position().x;
  Frames(60);
  EXPECT_EQ(walker->Owner().Position().x, x);
}

TEST_F(MoveTest, StandsAtEachPlaceAndCanBeSentElsewhereFromThere) {
  auto walker = SceneObject::Create("walker")->Add<Walker>();
  Move move(&walker->Owner(), 1, 1, 1, 1);
  Routine going;
  int places = 0;
  move.ReachedDestination = [&] { ++places; };
  move.OnSubGoalReached = [&](Vector2 place) {
    EXPECT_FALSE(move.IsMoving());
    if (place.x < 1) return;
    // The walk is replaced from inside its own callback. The old routine has to be stopped before
    // the new one starts, or both would move the walker.
    going.Stop();
    move.StopMoving();
    going = walker->StartRoutine(move.DoMove({{-1, 0}}, 1));
  };
  // The walker passes 0.5, is sent to -1 from 1, and never gets to 2. The first walk is cut off
  // before its end, so the destination is reported once.
  going = walker->StartRoutine(move.DoMove({{0.5f, 0}, {1, 0}, {2, 0}}, 1));
  Frames(240);
  EXPECT_NEAR(walker->Owner().Position().x, -1, 0.02f);
  EXPECT_EQ(places, 1);
}
