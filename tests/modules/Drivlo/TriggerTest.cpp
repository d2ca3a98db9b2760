// Who sets things off, and who doesn't.
#include "engine/physics3d/Colliders3D.h"
#include "modules/Drivlo/game/GameSettings.h"
#include "modules/Drivlo/game/SystemSettings.h"
#include "modules/Drivlo/world/Triggers.h"
#include "tests/engine/scene/WorldTest.h"

using namespace engine;
using namespace Drivlo;

namespace {

// Stands in for a thing that is set off, and only counts how often it is begun and ended.
struct Counter : QVTriggeredObjectBehaviour {
  void doActivate(bool) override { ++began; }
  void doDeactivate(bool) override { ++ended; }
  int began = 0, ended = 0;
};

// The car is known as such because it is given to QVGameSettings; the dog is an object like it
// that nobody registered.
struct TriggerTest : WorldTest {
  void SetUp() override {
    WorldTest::SetUp();
    car = SceneObject::Create("Car");
    dog = SceneObject::Create("Dog");
    SceneObject::Create("Settings")->Add<QVGameSettings>()->setCar(car);
  }
  void TearDown() override {
    Toolkit::Visit::End();
    WorldTest::TearDown();
  }
  // The collider sits on a child, never on the car or the dog itself, so the trigger has to find
  // out whose part has touched it.
  static Ref<Collider3D> Part(const Ref<SceneObject>& whole) {
    return SceneObject::Create("Part", &*whole)->Add<SphereCollider3D>();
  }
  Ref<SceneObject> car, dog;
};

TEST_F(TriggerTest, TheFirstThatComesBeginsAndTheLastThatLeavesEnds) {
  Ref<SceneObject> thing = SceneObject::Create("Thing");
  Ref<Counter> counter = thing->Add<Counter>();
  Ref<QVTriggerTrigger> trigger = thing->Add<QVTriggerTrigger>();
  Frames(1);
  Ref<Collider3D> left = Part(car), right = Part(car), paw = Part(dog);
  trigger->OnTriggerEnter(*paw);
  EXPECT_EQ(counter->began, 0) << "only the car counts";
  trigger->OnTriggerExit(*paw);
  trigger->OnTriggerEnter(*left);
  trigger->OnTriggerEnter(*right);
  // One part of the car is still inside here: the parts go 1, 2, 1, and only the exit of the right
  // one brings them to 0 and ends it.
  trigger->OnTriggerExit(*left);
  EXPECT_EQ(counter->began, 1);
  EXPECT_EQ(counter->ended, 0);
  trigger->OnTriggerExit(*right);
  // An exit too many finds nobody inside. It must not end the thing a second time.
  trigger->OnTriggerExit(*right);
  EXPECT_EQ(counter->ended, 1);
}

TEST(DeviceLevel, FollowsFromTheMemory) {
  // The values sit on the edges: 700 is still Medium and 701 is High, 300 is still Low and 299 is
  // Crap. Between Medium and Low only 450 is pinned down, as Low.
  const std::pair<int, Device_Performance> cases[] = {{701, Device_Performance::High},
                                                      {700, Device_Performance::Medium},
                                                      {450, Device_Performance::Low},
                                                      {300, Device_Performance::Low},
                                                      {299, Device_Performance::Crap}};
  for (const auto& [megabytes, level] : cases)
    EXPECT_EQ(QVSystemSettings::LevelOfMemory(megabytes), level) << megabytes;
}

}  // namespace
