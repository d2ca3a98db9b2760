// Somebody is scared out of one room after the other.
#include "modules/Hushwick/animation/MeshAnimator.h"
#include "modules/Hushwick/house/DoorContainer.h"
#include "modules/Hushwick/people/VictimContainer.h"
#include "modules/Hushwick/people/VictimMetaData.h"
#include "modules/Hushwick/rooms/Spawner.h"
#include "tests/engine/scene/SetField.h"
#include "tests/modules/Hushwick/RoomTest.h"

using namespace engine;
using namespace Hushwick;

struct ChasedTest : RoomTest {
  void SetUp() override {
    RoomTest::SetUp();
    RoomsHandler::setupGame = true;
  }
  void TearDown() override {
    RoomTest::TearDown();
    // Who is in which room, the active room and the current victim are static, so they would reach
    // into the next test.
    RoomsHandler::Reset();
    RoomsHandler::activeRoom = nullptr;
    VictimMetaData::currentVictim->clear();
  }
  // With a door to the next one, and a place where people appear.
  void Enter(const std::string& name, const std::string& next) {
    // The people aren't children of the room, so they outlive it, as they have to when somebody is
    // followed through a door.
    Ref<SceneObject> before = std::exchange(room, SceneObject::Create(name));
    if (before) DestroyNow(before);
    Ref<SceneObject> door = SceneObject::Create("Door", room.Get());
    door->SetTag("VictimDoor");
    door->SetPosition({-2, 0, 0});
    SetField(*door->Add<DoorContainer>(), "levelToLoad", next);
    SetField(*SceneObject::Create("Spawner", room.Get())->Add<Spawner>(), "spawnVictims", true);
    // Comes last, when the door and the spawner are already in the room.
    room->Add<CRoom>();
    Frames(3);
  }
  static Ref<VictimContainer> Make(const std::string& name) {
    // Has to be set before the container is added, as that is how the new person gets his name.
    VictimMetaData::currentVictim = name;
    Ref<SceneObject> object = SceneObject::Create(name);
    SceneObject::Create("Animator", object.Get())->Add<Hushwick::MeshAnimator>();
    auto victim = object->Add<VictimContainer>();
    Frames(3);
    return victim;
  }
  Ref<SceneObject> room;
};

TEST_F(ChasedTest, HeGoesOnInTwoRoomsAndLeavesTheHouseFromTheThird) {
  Enter("BedRoom", "Nursery");
  Ref<VictimContainer> boy = Make("boy");
  // One name more than there are rounds, because the last room entered still needs a door to
  // somewhere.
  const char* rooms[] = {"Nursery", "Kitchen", "Toilet", "LivingRoom"};
  for (int i = 0; i < 3; ++i) {
    Bus::Broadcast("HiddenBigGaspo");
    // Looks once a second, for twenty seconds at the most, so a person who never leaves fails the
    // test instead of hanging it.
    for (int second = 0; second < 20 && boy->State() != VictimContainer::OFF_SCREEN; ++second) Frames(60);
    ASSERT_EQ(boy->State(), VictimContainer::OFF_SCREEN) << "out of the room before " << rooms[i];
    Enter(rooms[i], rooms[i + 1]);
    // He is still there in the Nursery and in the Kitchen. When the Toilet is entered he has been
    // scared out of three rooms and is gone.
    ASSERT_EQ(boy.Alive(), i < 2) << rooms[i];
    if (boy) {
      EXPECT_EQ((*RoomsHandler::VictimsInRooms)[rooms[i]], "boy");
    }
  }
}

TEST_F(ChasedTest, WhoIsNotFollowedIsFoundElsewhere) {
  Enter("BedRoom", "Nursery");
  Ref<VictimContainer> boy = Make("boy");
  Bus::Broadcast("HiddenBigGaspo");
  // Nobody enters the next room during these twenty seconds. The person then has to vanish by
  // himself, leave his old room in the list and free the place of the current victim.
  Frames(60 * 20);
  EXPECT_FALSE(boy);
  EXPECT_NE((*RoomsHandler::VictimsInRooms)["BedRoom"], "boy");
  EXPECT_EQ(*VictimMetaData::currentVictim, "") << "somebody else may come";
}
