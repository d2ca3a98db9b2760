// Flip-books of one layer: passes, sets, sounds, and loading on demand.
#include "engine/audio/AudioClip.h"
#include "engine/render/Renderer.h"
#include "framework/pictures/flipbooks/onelayer/MeshSet.h"
#include "tests/engine/content/ContentTest.h"

using namespace MirelEngine;

namespace {

struct Diary : MeshAnimatorDelegate {
  std::string text;
  void OnMeshAnimatorFrame(MeshAnimator& a) override { text += std::to_string(a.CurrentIndex()) + " "; }
  void OnMeshAnimatorPlay(MeshAnimator&) override { text += "play "; }
  void OnMeshAnimatorStop(MeshAnimator& a) override { text += a.IsComplete ? "end " : "stop "; }
  std::string Read() { return std::exchange(text, {}); }
};

// The duration is that of the whole pass: 4 frames in 0.4 s are 0.1 s each. Frame i is i + 1 wide,
// so the picture shown can be told from the bounds.
Ref<MeshAnimationAsset> NewAnimation(int count, float duration) {
  auto animation = MakeAsset<MeshAnimationAsset>();
  animation->Duration = duration;
  for (int i = 0; i < count; ++i) {
    animation->Meshes.push_back(MakeAsset<MeshAsset>());
    animation->Meshes.back()->Mesh = Mesh::Quad(static_cast<float>(i + 1));
  }
  return animation;
}

Ref<MeshAnimator> NewAnimator(const std::string& name, const Ref<MeshAnimationAsset>& animation,
                              SceneObject* parent = nullptr) {
  auto object = SceneObject::Create(name, parent);
  // The object stays inactive until the animation is set, so the animator already has it when the
  // object goes active.
  object->SetActive(false);
  object->Add<Diary>();
  auto animator = object->Add<MeshAnimator>();
  animator->AnimationAsset = animation;
  object->SetActive(true);
  return animator;
}

using LegacyAnimatorTest = WorldTest;

TEST_F(LegacyAnimatorTest, PlaysAsManyPassesAsAskedFor) {
  Ref<MeshAnimator> animator = NewAnimator("book", NewAnimation(4, 0.4f));
  Ref<Diary> diary = animator->Get<Diary>();
  animator->SetLoop(1);
  // A loop count of 1 means one pass more than the first. The frames are numbered through both
  // passes, 0 to 7, while CurrentIndex starts again at 0 after 3.
  EXPECT_EQ(animator->LastFrame(), 7);
  animator->Play();
  animator->Step(0.25f);
  EXPECT_EQ(diary->Read(), "play 0 1 2 ");
  // Two frames of 0.1 s are used up, and the remaining 0.05 s is kept for the next step.
  EXPECT_NEAR(animator->ElapsedTime, 0.05f, 1e-5f);
  // Far more time than is left: the animator shows each remaining picture, ends at frame 7 and
  // drops the surplus.
  animator->Step(2);
  EXPECT_EQ(diary->Read(), "3 0 1 2 3 end ");
  EXPECT_EQ(animator->Renderer().SharedMesh()->GetBounds().Size().x, 4);
  // A negative count loops without end, so frames wrap instead of stopping: 9 becomes 1 and -1
  // becomes 3 with four pictures.
  animator->SetLoop(-5);
  EXPECT_EQ(animator->ClampFrame(9), 1);
  EXPECT_EQ(animator->ClampFrame(-1), 3);
  animator->Play(2);
  animator->Step(100);
  EXPECT_TRUE(animator->IsPlaying);
}

TEST_F(LegacyAnimatorTest, StandsStillWhenNothingCanMove) {
  // No duration, a negative one, a single picture and none at all. Each must show frame 0 once and
  // then rest, without dividing by zero or stepping for ever.
  for (auto [count, duration] : {std::pair(4, 0.0f), {4, -1.0f}, {1, 1.0f}, {0, 1.0f}}) {
    Ref<MeshAnimator> animator = NewAnimator("book", NewAnimation(count, duration));
    animator->Play();
    animator->Step(5);
    EXPECT_EQ(animator->Get<Diary>()->Read(), "play 0 ") << count << " frames in " << duration << " s";
    EXPECT_EQ(animator->Progress(), 0);
  }
  Ref<MeshAnimator> hidden = NewAnimator("book", NewAnimation(4, 0.4f));
  hidden->Play();
  hidden->Step(0.09f);
  // Hiding the renderer also discards the time already gathered. Had the first 0.09 s been kept,
  // the second would make 0.18 s and move on to frame 1.
  hidden->Renderer().SetEnabled(false);
  hidden->Step(5);
  hidden->Renderer().SetEnabled(true);
  hidden->Step(0.09f);
  EXPECT_EQ(hidden->CurrentFrame(), 0);
}

TEST_F(LegacyAnimatorTest, ItsCropFollowsItThroughTheWorld) {
  Ref<MeshAnimationAsset> animation = NewAnimation(1, 1);
  animation->Meshes[0]->AnchorPoint = {0.5f, 0};
  animation->Meshes[0]->ContentSize = {2, 4};
  animation->RecalculateCrop();
  Ref<MeshAnimator> animator = NewAnimator("book", animation);
  // The anchor is halfway along the width and at the bottom, so a size of 2 by 4 reaches from -1
  // to 1 and from 0 to 4.
  EXPECT_EQ(animator->Crop().Min(), Vector3(-1, 0, 0));
  EXPECT_EQ(animator->Crop().Max(), Vector3(1, 4, 0));
  animator->Owner().SetPosition({10, 0, 3});
  animator->Owner().SetLocalEulerAngles({0, 0, 90});
  // A quarter turn maps (x, y) to (-y, x), so x now runs from -4 to 0 and y from -1 to 1. Adding
  // the position gives the lowest corner at (6, -1, 3).
  EXPECT_EQ(animator->Crop().Min(), Vector3(6, -1, 3));
}

TEST_F(LegacyAnimatorTest, ASetShowsOneAtATime) {
  auto figure = SceneObject::Create("figure"), body = SceneObject::Create("Body", figure.Get());
  Ref<MeshAnimator> idle = NewAnimator("Idle", NewAnimation(3, 1), body.Get());
  Ref<MeshAnimator> walk = NewAnimator("Walk", NewAnimation(3, 1), figure.Get());
  idle->Play();
  walk->Play();
  // Both are playing when the set arrives. It keeps the first one it finds, and stops and hides
  // the other.
  Ref<MeshSet> set = figure->Add<MeshSet>();
  EXPECT_TRUE(idle->IsPlaying && idle->Renderer().Enabled());
  EXPECT_FALSE(walk->IsPlaying || walk->Renderer().Enabled());
  set->Play("Walk", 1);
  EXPECT_FALSE(idle->IsPlaying || idle->Renderer().Enabled());
  EXPECT_TRUE(walk->IsPlaying && walk->Renderer().Enabled());
  EXPECT_EQ(walk->CurrentFrame(), 1);
  set->Jump("Body/Idle", 2);
  EXPECT_EQ(set->ActiveKey(), "Body/Idle");
  // Keys are whole paths below the figure, so the bare name finds nothing. The set then hides
  // everything rather than leave the old animator up.
  set->Play("Idle");
  EXPECT_FALSE(idle->Renderer().Enabled() || walk->Renderer().Enabled()) << "no such key";
}

TEST_F(LegacyAnimatorTest, SoundsAreKeptByFrame) {
  auto sounds = MakeAsset<MeshAudioAsset>();
  auto clip = MakeAsset<AudioClip>(), other = MakeAsset<AudioClip>();
  EXPECT_TRUE(sounds->AddAudioClip(3, clip));
  // The same clip is refused twice on one frame, while a different clip may join it there.
  EXPECT_FALSE(sounds->AddAudioClip(3, clip));
  EXPECT_TRUE(sounds->AddAudioClip(3, other));
  EXPECT_TRUE(sounds->AddAudioClip(1, other));
  // Frames come back in ascending order, although 3 was added first.
  EXPECT_EQ(sounds->GetFrames(), (std::vector{1, 3}));
  EXPECT_EQ(sounds->GetAudioClips(3).size(), 2u);
  EXPECT_TRUE(sounds->RemoveAudioClip(1, other));
  EXPECT_FALSE(sounds->RemoveAudioClip(1, other));
  // Taking away its last clip removes the frame from the list as well.
  EXPECT_EQ(sounds->GetFrames(), std::vector{3});
}

// --- Loading

struct MeshLoaderTest : ContentTest {
  // Writes three animations of two frames each and a map that leads from a guid to its resource
  // path. The guid equals the name, so tests can ask for "a". Packing comes last, since it needs
  // all the sources in place.
  void SetUp() override {
    ContentTest::SetUp();
    std::string map = "class: ResourceMap\nvalues:\n";
    for (std::string name : {"a", "b", "c"}) {
      Source("Resources/" + name + ".asset",
             "class: MeshAnimationAsset\nduration: 1\nmeshes: [Frame.asset, Frame.asset]\n");
      map += "  - {AssetPath: Assets/" + name + ".asset, Guid: " + name + ", ResourcePath: " + name + "}\n";
    }
    Source("Resources/Frame.asset", "class: MeshAsset\n");
    Source("Resources/ResourceMap.asset", map);
    PackAndOpen();
  }
};

TEST_F(MeshLoaderTest, LoadsTheMostUrgentFirst) {
  using Order = MeshLoadOperationSortOrder;
  // Here a has priority 0, while b and c have 5 and c is the later. Ascending priority puts a
  // first and the newer c before b; descending priority puts a last, and the timestamps decide
  // between b and c.
  struct {
    Order priority, timestamp;
    const char* order;
  } cases[] = {{Order::Ascending, Order::Descending, "acb"},
               {Order::Descending, Order::Ascending, "bca"},
               {Order::Descending, Order::Descending, "cba"}};  // as it is when nobody changes it
  Ref<MeshLoader> loader = MeshLoader::Instance();
  for (const auto& c : cases) {
    // These are static and outlast the loader's work, so the order of the cases matters: the last
    // one leaves the defaults behind for other tests.
    MeshLoadOperation::PrioritySortOrder = c.priority;
    MeshLoadOperation::TimestampSortOrder = c.timestamp;
    auto low = loader->Load("a"), urgent = loader->Load("b", 5);
    // Asking again for a guid under way returns the same operation, and a lower priority doesn't
    // pull it down.
    EXPECT_EQ(loader->Load("b", 1), urgent);
    EXPECT_EQ(urgent->Priority, 5);
    // Moves the clock on, so that c gets a later timestamp than b; with equal ones their order
    // would not be settled.
    Time::BeginFrame(0.1f);
    auto late = loader->Load("c", 5);
    std::string order;
    for (int frame = 0; frame < 60; ++frame) {
      Frames(1);
      // Notes a guid the first time its asset is seen. Two that arrived in one frame would be
      // noted in the order of this list.
      for (const auto& operation : {low, urgent, late})
        if (operation->Asset && order.find(operation->AssetGuid) == std::string::npos)
          order += operation->AssetGuid;
    }
    EXPECT_EQ(order, c.order);
  }
}

TEST_F(MeshLoaderTest, KeepsWhatIsHeldAndForgetsTheRest) {
  Ref<MeshLoader> loader = MeshLoader::Instance();
  auto lost = loader->Load("nothing");
  Frames(20);
  // A guid that isn't in the map also ends as Done, so Done alone doesn't mean that there is an
  // asset.
  EXPECT_EQ(lost->State, MeshLoadOperationState::Done);
  EXPECT_FALSE(lost->Asset);
  Ref<MeshAnimator> animator = NewAnimator("book", nullptr);
  animator->IsAsync = true;
  animator->AnimationAssetGuid = "a";
  ASSERT_TRUE(animator->Load());
  Frames(20);
  ASSERT_TRUE(animator->IsLoaded());
  EXPECT_EQ(animator->LastFrame(), 1);
  // The animator holds the loader's own operation, which is what keeps it findable.
  EXPECT_EQ(loader->Find("a"), animator->LoadOperation());
  // With the animator's hold gone nobody needs the operation, and the loader forgets it within the
  // next frames.
  animator->Unload();
  Frames(20);
  EXPECT_FALSE(animator->IsLoaded());
  EXPECT_FALSE(loader->Find("a"));
}

TEST_F(MeshLoaderTest, ACancelledLoadCanBeAskedForAgain) {
  Ref<MeshLoader> loader = MeshLoader::Instance();
  auto operation = loader->Load("a");
  // Cancelled before any frame has run, so nothing has been loaded yet. The test still holds the
  // operation, and a new request takes up that same one and completes it.
  loader->CancelAllLoadOperations();
  Frames(20);
  EXPECT_FALSE(operation->Asset);
  EXPECT_EQ(loader->Load("a"), operation);
  Frames(20);
  EXPECT_TRUE(operation->Asset);
}

}  // namespace
