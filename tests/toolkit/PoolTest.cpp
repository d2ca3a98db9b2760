/*
 * Watches pools by address, where the same reference coming back means that a thing is used again.
 * The registry tests switch behaviours off or replace them and then ask the class itself who is
 * left. WorldTest supplies the frames after which temporary things and destroyed objects are gone.
 */
#include <atomic>

#include "tests/engine/scene/WorldTest.h"
#include "toolkit/pools/ReusePool.h"
#include "toolkit/registry/MultiBehaviour.h"
#include "toolkit/registry/SingleBehaviour.h"
#include "toolkit/threads/CustomThreadPool.h"

using namespace engine;
using namespace Toolkit;

class PoolTest : public WorldTest {};

struct Drop : Reusable {
  int recycled = 0;
  void PrepareForRecycle() { ++recycled; }
};

TEST_F(PoolTest, WhatNobodyRetainsIsUsedAgain) {
  ReusePool<Drop> drops(2);
  Drop& a = drops.GetRetainedReusable();
  Drop& b = drops.GetRetainedReusable();
  EXPECT_NE(&a, &b);
  EXPECT_NE(&drops.GetRetainedReusable(), &a) << "more than it began with";
  a.Unretain();
  // Letting go doesn't prepare a thing yet. That happens when it is handed out again, so the count
  // is 0 here and 1 after the next Get.
  EXPECT_EQ(a.recycled, 0);
  EXPECT_EQ(&drops.GetRetainedReusable(), &a);
  EXPECT_EQ(a.recycled, 1);

  drops.ForceRecycle(b);
  drops.ForceRecycle(b);  // it is back already
  EXPECT_EQ(&drops.GetRetainedReusable(), &b);
  // Had the second ForceRecycle stored b twice, two holders would share it now.
  EXPECT_NE(&drops.GetRetainedReusable(), &b);
}

TEST_F(PoolTest, TemporaryOnesAreGoneInTheNextFrame) {
  ReusePool<Drop> drops(0);
  Drop& a = drops.GetTemporaryReusable();
  Drop& b = drops.GetTemporaryReusable();
  EXPECT_NE(&a, &b);
  Frames(1);
  EXPECT_EQ(&drops.GetTemporaryReusable(), &b);
  EXPECT_EQ(drops.GetActiveCount(), 1);
}

TEST_F(PoolTest, ThreadsDoEverythingBeforeTheyEnd) {
  std::atomic<int> done = 0;
  for (int round = 0; round < 3; ++round) {
    for (int i = 0; i < 100; ++i) {
      CustomThreadPool::RunAsync([] { throw std::runtime_error("nobody hears it"); });
      CustomThreadPool::RunAsync([&done] { ++done; });
    }
    // Dispose has to wait for the queued tasks, which hold a reference to done, and the pool has
    // to take new ones in the next round.
    CustomThreadPool::Dispose();
    EXPECT_EQ(done, 100 * (round + 1));
  }
}

template <SinglePolicy kPolicy>
struct Only : SingleBehaviour<Only<kPolicy>, kPolicy> {};

template <class T>
static std::string WhoIsLeft() {
  Ref<T> a = SceneObject::Create("a")->template Add<T>(), b = SceneObject::Create("b")->template Add<T>();
  // Under kAnyClears, a empties the place although b is still enabled. Under kHolderClears the
  // going of a leaves b as the Instance.
  a->SetEnabled(false);
  return T::Instance() ? T::Instance()->OwnerName() : "nobody";
}

TEST_F(PoolTest, TheOneOfAClass) {
  EXPECT_EQ(WhoIsLeft<Only<SinglePolicy::kAnyClears>>(), "nobody");
  EXPECT_EQ(WhoIsLeft<Only<SinglePolicy::kHolderClears>>(), "b");
  Ref<Only<SinglePolicy::kReplace>> a = SceneObject::Create("a")->Add<Only<SinglePolicy::kReplace>>();
  Ref<Only<SinglePolicy::kReplace>> b = SceneObject::Create("b")->Add<Only<SinglePolicy::kReplace>>();
  Frames(1);
  EXPECT_FALSE(a);
  EXPECT_EQ(b, Only<SinglePolicy::kReplace>::Instance());
}

struct Bird : MultiBehaviour<Bird> {};

TEST_F(PoolTest, AllOfAClassInOrderOfEnabling) {
  Ref<Bird> a = SceneObject::Create("a")->Add<Bird>(), b = SceneObject::Create("b")->Add<Bird>();
  a->SetEnabled(false);
  EXPECT_EQ(Bird::Instances(), (std::vector<Bird*>{b.Get()}));
  a->SetEnabled(true);
  // Enabling again puts a behind b, not back in its old place.
  EXPECT_EQ(Bird::Instances(), (std::vector<Bird*>{b.Get(), a.Get()}));
  Destroy(&b->Owner());
  Frames(1);
  EXPECT_EQ(Bird::Instances(), (std::vector<Bird*>{a.Get()}));
}
