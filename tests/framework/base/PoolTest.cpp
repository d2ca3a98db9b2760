// Objects that are used again, and lists that are gone through at random.
#include "engine/core/Random.h"
#include "framework/base/spare/ComponentPool.h"
#include "framework/base/spare/GameObjectPool.h"
#include "framework/base/values/RandomArrayIndex.h"
#include "tests/engine/scene/WorldTest.h"

using namespace engine;
using namespace MirelUtils;

namespace {

// Needed first, since the base of Ball names BallPool and the base of BallPool names Ball.
class BallPool;
class Ball : public AbstractComponentPoolElement<BallPool> {};
class BallPool : public AbstractComponentPool<Ball> {};

using PoolTest = WorldTest;
using Exhaust = GameObjectPool::ExhaustBehaviour;

TEST_F(PoolTest, ComponentsAreCopiedUpToALimitAndUsedAgain) {
  auto pool = SceneObject::Create("Pool", SceneObject::Create("Room").Get())->Add<BallPool>();
  auto model = SceneObject::Create("Ball", &pool->Owner())->Add<Ball>();
  pool->SetMaximum(2);
  Ball* first = pool->Depool();
  EXPECT_EQ(first->OwnerName(), "Ball");
  // What is taken out hangs under the parent of the pool, not under the pool, where the model was
  // made.
  EXPECT_EQ(first->Owner().Parent()->Name(), "Room");
  Ball* second = pool->Depool();
  pool->Depool();
  EXPECT_EQ(pool->Depool(), nullptr);  // the limit allows one more than it says
  pool->Repool(first);
  // The object that went back first is the model itself: the pool hands out its template before
  // any copy. With a maximum of 2 there are therefore three objects, the model and two copies.
  EXPECT_EQ(pool->Depool(), model.Get());
  // The destroyed one no longer counts, so Count falls from 3 to 2 and one more copy may be made.
  DestroyNow(&second->Owner());  // one that is out: there is room for another
  EXPECT_EQ(pool->Count(), 2);
  EXPECT_NE(pool->Depool(), nullptr);
}

TEST_F(PoolTest, AnEmptyObjectPoolDoesAsItWasTold) {
  // The template already bears the suffix of a pool. Copies get a new number in its place, not a
  // second suffix, while the pool's own name keeps the text whole.
  Ref<SceneObject> room = SceneObject::Create("Room"), star = SceneObject::Create("Star (Pooled) #044");
  Ref<GameObjectPool> pool = GameObjectPool::Create(star, 2, room);
  EXPECT_EQ(pool->OwnerName(), "Pool - Star (Pooled) #044");
  Ref<SceneObject> first = pool->Spawn({1, 0}), second = pool->Spawn({2, 0}, {0, 0, 90});
  // Numbers begin at 000, so the two copies are #000 and #001, and the one made last is spawned
  // first. The copy that Grow adds later is #002.
  EXPECT_EQ(first->Name(), "Star (Pooled) #001");
  EXPECT_TRUE(first->IsActive());
  EXPECT_NEAR(second->EulerAngles().z, 90, 0.01f);

  pool->ExhaustionBehaviour = Exhaust::Ignore;
  EXPECT_FALSE(pool->Spawn({}));
  pool->ExhaustionBehaviour = Exhaust::UseOldest;
  // The object used again becomes the youngest, so the second one moves to the front of the active
  // list.
  EXPECT_EQ(pool->Spawn({7, 0}), first);
  EXPECT_EQ(first->Position(), Vector3(7, 0));
  EXPECT_EQ(pool->GetActiveAt(0), second);
  pool->ExhaustionBehaviour = Exhaust::Grow;
  EXPECT_EQ(pool->Spawn({})->Name(), "Star (Pooled) #002");
  EXPECT_EQ(pool->PoolSize(), 3);

  // Surplus objects are taken back from the young end, so the oldest stays. A place beyond the
  // list gives an empty reference.
  pool->SetActiveCount(1);
  EXPECT_EQ(pool->GetActiveAt(0), second);
  EXPECT_FALSE(pool->GetActiveAt(1));
  // The count is limited to the objects the pool has, here 3. It makes no new ones, even though
  // the pool is set to grow.
  pool->SetActiveCount(100);
  EXPECT_EQ(pool->ActivePool().size(), 3u);
  // Objects that somebody destroyed are missed by nobody.
  DestroyNow(second);
  pool->SetActiveCount(100);
  EXPECT_EQ(pool->ActivePool().size(), 2u);
  // The two objects that are left now hang under the inactive pool, and no frame has run since the
  // call.
  pool->DestroyAll();
  EXPECT_EQ(pool->InactivePool()->ChildCount(), 2);
}

TEST_F(PoolTest, PoolsNeedAParentAndATemplate) {
  Ref<SceneObject> room = SceneObject::Create("Room");
  // The two mistakes are told in different ways: a missing parent throws, while a missing template
  // is logged and gives an empty reference.
  EXPECT_THROW(GameObjectPool::Create(room, 1, nullptr), std::invalid_argument);
  EXPECT_FALSE(GameObjectPool::Create(nullptr, 1, room));
  EXPECT_EQ(Logged(), "Failed to create MirelUtils.GameObjectPool: No prefab\n");
}

TEST_F(PoolTest, SimpleObjectsGoBackOneDurationAfterEachSpawn) {
  Ref<SceneObject> spark = SceneObject::Create("Spark");
  spark->Add<SimplePooledObject>();
  Ref<GameObjectPool> pool = GameObjectPool::Create(spark, 1, SceneObject::Create("Room"));
  pool->Spawn({});
  Frames(30);
  pool->Spawn({});  // the oldest one again: its second begins anew
  // This is frame 75, past the end of the first second at 60 but just 45 frames into the new one.
  // With 16 more it makes 61, and the object has gone back.
  Frames(45);
  EXPECT_EQ(pool->ActivePool().size(), 1u);
  Frames(16);
  EXPECT_EQ(pool->ActivePool().size(), 0u);
}

// --- RandomArrayIndex

using Extras = RandomArrayIndex::ResizeExtrasMode;

TEST(RandomArrayIndexTest, EachRoundHasEveryPlaceOnceAndNoneTwiceInARow) {
  Random::Seed(3);
  RandomArrayIndex index(3);
  // Kept across the rounds, so the first place of a round is also compared with the last one of
  // the round before.
  int last = -1;
  for (int round = 0; round < 200; ++round) {
    int seen = 0;
    for (int i = 0; i < 3; ++i) {
      int current = index.Advance();
      EXPECT_NE(current, last);
      last = current;
      seen |= 1 << current;
    }
    // One bit for each place: 1 + 2 + 4 = 7 means that 0, 1 and 2 have all come.
    EXPECT_EQ(seen, 7);
  }
}

TEST(RandomArrayIndexTest, ResizingKeepsTheProgressOfTheRound) {
  using Json = RandomArrayIndex::Json;
  struct Case {
    Json before;
    int count;
    Extras extras;
    std::string after;
  };
  // The entries before "current" are used in this round. In the first case these are 3 and 0;
  // shrinking to 2 drops 3 and 2, one used entry is left, and current falls to 1. New Used entries
  // go in front and push current on, from 1 to 3 for two of them. Unused ones go to the end and
  // leave it.
  const Case cases[] = {
      {{2, {3, 0, 2, 1}}, 2, Extras::Used, R"({"current":1,"indices":[0,1]})"},
      {{1, {3, 0, 2, 1}}, 2, Extras::Used, R"({"current":0,"indices":[0,1]})"},
      {{3, {0, 1, 2, 3}}, 3, Extras::Used, R"({"current":0,"indices":[0,1,2]})"},
      {{1, {1, 0}}, -4, Extras::Used, R"({"current":0,"indices":[]})"},
      {{1, {1, 0}}, 4, Extras::Used, R"({"current":3,"indices":[3,2,1,0]})"},
      {{1, {1, 0}}, 3, Extras::Unused, R"({"current":1,"indices":[1,0,2]})"},
      {{0, {}}, 2, Extras::Used, R"({"current":1,"indices":[1,0]})"},
      {{5, {2, 2, 7}}, 3, Extras::Used, R"({"current":2,"indices":[2,0,1]})"},  // damaged
  };
  for (const Case& c : cases) {
    RandomArrayIndex index = RandomArrayIndex::FromJson(c.before);
    // A negative count empties the list. If all the entries that stay are used, current starts
    // again at 0, as when four places with three used shrink to three.
    index.Resize(c.count, c.extras);
    EXPECT_EQ(index.ToJsonString(), c.after);
    EXPECT_EQ(RandomArrayIndex::FromJson(index.ToJsonString()).ToJsonString(), c.after);
  }
}

}  // namespace
