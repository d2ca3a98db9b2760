// Ways from door to door.
#include "modules/Hushwick/movement/Move.h"
#include "modules/Hushwick/rooms/RoomsHandler.h"
#include "tests/modules/Hushwick/RoomTest.h"

using namespace engine;
using namespace Hushwick;

struct PathTest : RoomTest {
  void SetUp() override {
    RoomTest::SetUp();
    room = SceneObject::Create("Hall")->Add<CRoom>();
    // The path finder is given no room, just two names, so the active room has to be set before a
    // search.
    RoomsHandler::activeRoom = room;
    // Here a door's name is the level it leads to, which spares the tests real doors.
    PathFinder::LevelOfDoor = [](const SceneObject& door) { return door.Name(); };
  }
  void TearDown() override {
    RoomsHandler::activeRoom = nullptr;
    RoomTest::TearDown();
  }
  Ref<PathPoint> Point(Vector2 at, const std::string& door = {}) const {
    Ref<SceneObject> object = SceneObject::Create("Point" + door);
    // The point has to hang below the room to belong to it.
    object->SetParent(&room->Owner());
    object->SetPosition({at.x, at.y, 0});
    auto point = object->Add<PathPoint>();
    if (!door.empty()) point->myDoor = SceneObject::Create(door);
    return point;
  }
  // A link goes one way, so it is entered on both sides; the way back in the test below depends on
  // that.
  static void Join(const Ref<PathPoint>& a, const Ref<PathPoint>& b) {
    a->points.push_back(b);
    b->points.push_back(a);
  }
  Ref<CRoom> room;
};

TEST_F(PathTest, ManyShortLegsAreBetterThanALongOne) {
  // The direct way is 4 long, and so is the one over near and next with 1, 1 and 2. Plain length
  // can't decide between them, so the legs have to count. The way over far is about 7.2.
  Ref<PathPoint> start = Point({0, 0}, "Kitchen"), end = Point({4, 0}, "Attic");
  Ref<PathPoint> far = Point({2, 3}), near = Point({1, 0}), next = Point({2, 0});
  Join(start, end);
  Join(start, far);
  Join(far, end);
  Join(start, near);
  Join(near, next);
  Join(next, end);
  EXPECT_EQ(PathFinder::GetPathAndSetDistance("Kitchen", "Attic"), (Path{start, near, next, end}));
  EXPECT_EQ(PathFinder::GetPathAndSetDistance("Attic", "Kitchen"), (Path{end, next, near, start}));
}

TEST_F(PathTest, WhereThereIsNoWayHeStaysWhereHeIs) {
  Point({0, 0}, "Kitchen");
  Point({4, 0}, "Attic");
  // "Attic" has a point that is joined to nothing, "Nowhere" has none at all. Both must give an
  // empty path.
  for (const char* to : {"Attic", "Nowhere"}) {
    Path path = PathFinder::GetPathAndSetDistance("Kitchen", to);
    EXPECT_TRUE(path.empty()) << to;
    Move move(&room->Owner(), 1, 1, 1, 1);
    // An empty path is handed on to the mover all the same and must leave it at the origin.
    room->StartRoutine(move.DoPathMove(1, path, 1));
    Frames(30);
    EXPECT_EQ(room->Owner().Position(), Vector3()) << to;
    move.StopMoving();
  }
}
