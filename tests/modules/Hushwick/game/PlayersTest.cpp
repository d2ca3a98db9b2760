// Which flip-book is shown.
#include "engine/render/Mesh.h"
#include "modules/Hushwick/game/PosePlayer.h"
#include "tests/modules/Hushwick/RoomTest.h"

using namespace engine;
using namespace Hushwick;

struct PlayersTest : RoomTest {
  struct Actor : Component {};
  void SetUp() override {
    RoomTest::SetUp();
    actor = SceneObject::Create("actor")->Add<Actor>();
    // The players below are given the actor's object, while the animator they drive sits on this
    // child.
    animator = SceneObject::Create("Animator", &actor->Owner())->Add<Hushwick::MeshAnimator>();
  }
  static Ref<Hushwick::MeshAnimationAsset> Book(const char* name, float seconds = 1) {
    auto book = MakeAsset<Hushwick::MeshAnimationAsset>();
    book->SetName(name);
    book->UseObjMeshes = true;
    book->Duration = seconds;
    // Four pictures make the book playable; they look the same, as the tests ask for names and
    // times.
    for (int i = 0; i < 4; ++i) book->MeshMeshes.push_back(Mesh::Quad(1));
    return book;
  }
  Ref<Actor> actor;
  Ref<Hushwick::MeshAnimator> animator;
};

TEST_F(PlayersTest, TeethAreBrushedInTheBathroomOnly) {
  AnimateQueued idle({Book("idleTeeth"), Book("idleYawn")}, &actor->Owner());
  // If both books were equally likely, twenty draws would miss "idleTeeth" about once in a million
  // runs, so a pass means that it was left out.
  for (int i = 0; i < 20; ++i) {
    idle.Animate(0);
    EXPECT_EQ(animator->Animation->Name(), "idleYawn");
  }
  EXPECT_TRUE(idle.IsPlaying());
  AnimateQueued none({}, &actor->Owner());
  none.Animate(0);
  EXPECT_EQ(animator->Animation->Name(), "idleYawn");
}

TEST_F(PlayersTest, AWayWithoutItsOwnFlipBookKeepsTheLast) {
  // The order is up, down, right, left. The null entry keeps its place in the list but isn't
  // counted, hence 3.
  AnimateDependingOnDirection walk(&actor->Owner(), {nullptr, Book("down"), Book("right"), Book("left")});
  EXPECT_EQ(walk.AnimationsCount(), 3);
  EXPECT_TRUE(walk.AnimateRight(2));
  EXPECT_FALSE(walk.AnimateUp(1));
  EXPECT_EQ(animator->Animation->Name(), "right");
}

TEST_F(PlayersTest, ANewPoseReplacesWhatWasToCome) {
  AnimateQueued wave({Book("wave")}, &actor->Owner()), hop({Book("hop", 0.5f)}, &actor->Owner()),
      nothing({}, &actor->Owner());
  PosePlayer poses(*actor);
  std::string ended;
  poses.Play(&wave, [&] { ended += "wave "; });
  // Ten frames are a sixth of a second, so "wave", which lasts one second, is cut off before its
  // end.
  Frames(10);
  poses.Play(&hop, [&] { ended += "hop "; });
  EXPECT_TRUE(poses.IsBusy());
  // One and a half seconds are enough for both poses, so a callback of "wave" that had survived
  // would show up in the text.
  Frames(90);
  EXPECT_EQ(ended, "hop ");
  EXPECT_FALSE(poses.IsBusy());
  // An empty list has no flip-book whose end could be waited for, yet its callback must still
  // come.
  poses.Play(&nothing, [&] { ended += "nothing"; });
  Frames(2);
  EXPECT_EQ(ended, "hop nothing") << "it must not hang there";
}
