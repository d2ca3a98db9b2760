// The house's flip-books: steps both ways, overlays, sounds with their frames.
#include "engine/audio/AudioClip.h"
#include "modules/Hushwick/animation/LightAnimationComponent.h"
#include "modules/Hushwick/animation/MirelEvents.h"
#include "modules/Hushwick/animation/RendererHelpers.h"
#include "tests/engine/scene/WorldTest.h"

using namespace engine;
using namespace Hushwick;

namespace {

// Writes down what the animator reports, in order. Frames are noted as CurrentFrame gives them,
// which with loops can go beyond the number of pictures.
struct Diary : MeshAnimatorDelegate {
  std::string text;
  void OnMeshAnimatorFrame(MirelEngine::MeshAnimator& a) override {
    text += std::to_string(a.CurrentFrame()) + " ";
  }
  void OnMeshAnimatorPlay(MirelEngine::MeshAnimator&) override { text += "play "; }
  void OnMeshAnimatorStop(MirelEngine::MeshAnimator&) override { text += "stop "; }
  // Empties the text as well, so each Read covers only what happened since the one before.
  std::string Read() { return std::exchange(text, {}); }
};

Ref<Hushwick::MeshAnimationAsset> NewBook(int frames, float seconds) {
  auto book = MakeAsset<Hushwick::MeshAnimationAsset>();
  book->UseObjMeshes = true;
  book->Duration = seconds;
  // Each picture has its own width, one more than its index, so the bounds of the mesh tell which
  // one is shown.
  for (int i = 0; i < frames; ++i) book->MeshMeshes.push_back(Mesh::Quad(static_cast<float>(i + 1)));
  return book;
}

struct HouseAnimatorTest : WorldTest {
  Ref<Hushwick::MeshAnimator> Animator(int frames = 10, float seconds = 1) {
    auto object = SceneObject::Create("Animator");
    // Nobody hands the diary to the animator, which finds it on its own object.
    diary = object->Add<Diary>();
    auto animator = object->Add<Hushwick::MeshAnimator>();
    animator->Animation = NewBook(frames, seconds);
    return animator;
  }
  Ref<Diary> diary;
};

TEST_F(HouseAnimatorTest, StepsAndStopsAtItsEnd) {
  Ref<Hushwick::MeshAnimator> animator = Animator();
  animator->Play(0, 1);
  // Ten frames in one second last 0.1 seconds each. After 0.25 seconds frame 2 is reached, and the
  // 0.05 left over is kept for the next step.
  animator->Step(0.25f);
  EXPECT_EQ(diary->Read(), "play 0 1 2 ");
  EXPECT_NEAR(animator->ElapsedTime, 0.05f, 1e-5f);
  // Far more time than is left: the frames in between are still reported one by one, and the play
  // ends on the last.
  animator->Step(2);
  EXPECT_TRUE(animator->IsComplete);
  EXPECT_EQ(diary->Read(), "3 4 5 6 7 8 9 stop ");
  EXPECT_EQ(animator->Renderer().SharedMesh()->GetBounds().Size().x, 10);
  // Two repetitions after the first pass make 30 frames, numbered 0 to 29. Frame 23 shows picture
  // 23 % 10 = 3.
  animator->SetLoop(2);
  animator->Jump(23);
  EXPECT_EQ(animator->CurrentIndex(), 3);
  EXPECT_EQ(animator->LastFrame(), 29);
}

TEST_F(HouseAnimatorTest, PlaysBackwardsForEverAndAtAnySpeed) {
  Ref<Hushwick::MeshAnimator> animator = Animator();
  animator->SetLoop(-1);
  // When looping for ever, the start is moved up by one round, from 3 to 13, so that there is room
  // to count down. After 10 it goes on at 19, and 18 shows picture 8.
  animator->PlayReversed(3, 1);
  animator->Step(0.55f);
  EXPECT_EQ(diary->Read(), "play 13 12 11 10 19 18 ");
  EXPECT_EQ(animator->CurrentIndex(), 8);
  animator->Play(2);  // while it plays: another way and another speed, and nobody is told
  // At double speed a frame lasts 0.05 seconds. Together with what was left of the last step, 0.08
  // is enough for two frames: from picture 8 to 9 and round to 0.
  animator->Step(0.08f);
  EXPECT_EQ(diary->Read(), "9 0 ");
  // A speed of 0 halts the frames but does not end the play, so no stop is noted.
  animator->SetSpeedMultiplier(0);
  animator->Step(5);
  EXPECT_EQ(diary->Read(), "");
  animator->SetLoop(0);
  // It still counts as playing, so neither a play nor the new starting frame 1 is noted.
  animator->PlayReversed(1, 1);
  animator->Step(1);
  EXPECT_EQ(diary->Read(), "0 stop ");
}

TEST_F(HouseAnimatorTest, SoundsComeWithTheirFrames) {
  Ref<Hushwick::MeshAnimator> animator = Animator(4, 0.4f);
  // Let go of before the diary is destroyed, so that the animator does not report to an object
  // that is gone. RunDestructions then carries out the removal at once.
  animator->Delegate = nullptr;
  Destroy(diary.Get());
  World::RunDestructions();
  Ref<AudioClip> one = MakeAsset<AudioClip>(), other = MakeAsset<AudioClip>();
  animator->Animation->Audio = MakeAsset<Hushwick::MeshAudioAsset>();
  animator->Animation->Audio->AddAudioClip(2, one);
  // A second clip on the same frame is an alternative to the first.
  animator->Animation->Audio->AddAudioClip(2, other);
  animator->SetLoop(-1);
  animator->Play(0, 1);
  // Nobody added this component here; the animator provides it when its book has sounds.
  Ref<MirelEvents> events = animator->Get<MirelEvents>();
  ASSERT_TRUE(events);
  EXPECT_FALSE(events->MyAudio) << "no sound yet";
  Ref<AudioClip> before;
  for (int pass = 0; pass < 6; ++pass) {
    // One step is exactly one pass of four frames, so frame 2 comes by once each time. With two
    // clips they have to take turns.
    animator->Step(0.4f);
    ASSERT_TRUE(events->MyAudio);
    EXPECT_NE(events->MyAudio->Clip(), before) << "never the same twice in a row";
    before = events->MyAudio->Clip();
  }
}

TEST_F(HouseAnimatorTest, ActorsPlayTheirOverlaysToo) {
  // The least that makes the base class usable: Animate does nothing, and Choose gives the test
  // access to the protected choice.
  struct Player : LightAnimationComponent {
    using LightAnimationComponent::LightAnimationComponent;
    void Animate(int) override {}
    void Choose(const Animation& animation) { animationToPlay = animation; }
  };
  auto actor = SceneObject::Create("actor"), main = SceneObject::Create("Animator", actor.Get());
  main->Add<Hushwick::MeshAnimator>()->Animation = NewBook(4, 1);
  auto face = SceneObject::Create("MatchingAnimatorFace", actor.Get());
  face->Add<Hushwick::MeshAnimator>();
  face->Add<MatchingMeshAnimator>();
  Player player(actor.Get());
  EXPECT_EQ(player.AnimationToPlayDuration(), -1);
  player.Choose(NewBook(4, 3));
  player.SetSpeedMultiplier(2);
  // Three seconds at double speed. Without a chosen animation the answer was -1.
  EXPECT_EQ(player.AnimationToPlayDuration(), 1.5f);
  // The overlay starts at frame 2 and repeats for ever, which Loop shows as -1. Stop on the player
  // ends it too.
  player.PlayMatchingAnimation(true, nullptr, NewBook(4, 1), 1, 2);
  Ref<Hushwick::MeshAnimator> overlay = face->Get<Hushwick::MeshAnimator>();
  EXPECT_TRUE(overlay->IsPlaying);
  EXPECT_EQ(overlay->CurrentFrame(), 2);
  EXPECT_EQ(overlay->Loop(), -1);
  player.Stop();
  EXPECT_FALSE(overlay->IsPlaying);
  EXPECT_EQ(Logged(), "");
  // The face has an animator of its own, yet it does not count: the main one is looked for below
  // the given object.
  Player lost(face.Get());
  EXPECT_EQ(Logged(), "MyMeshAnimator may not be null\n");
}

TEST_F(HouseAnimatorTest, OutlinesAreKeptInWholeNumbers) {
  Ref<Hushwick::MeshAnimationAsset> book = NewBook(2, 1);
  EXPECT_TRUE(book->GetPolyColliderPoints(0).empty());
  book->SetPolyColliderPointsSize(2);
  // A step of 2 takes the first and third point, and 5 / 2 = 2 leaves the last one out. Halves go
  // to the even neighbour: 2.5 becomes 2, 3.5 becomes 4 and -2.5 becomes -2.
  book->SetPolyColliderPoints(1, {{2.5f, 3.5f}, {9, 9}, {-2.5f, 0.4f}, {9, 9}, {7, 7}}, 2);
  EXPECT_EQ(book->GetPolyColliderPoints(1), (std::vector<Vector2>{{2, 4}, {-2, 0}}));
  EXPECT_TRUE(book->GetPolyColliderPoints(0).empty());
  // Beyond the set size the answer is empty too, not an error.
  EXPECT_TRUE(book->GetPolyColliderPoints(2).empty());
}

TEST_F(HouseAnimatorTest, AColourFadesEvenWithinOneFrame) {
  auto door = SceneObject::Create("door");
  door->Add<MeshRenderer>()->SetSharedMaterial(MakeAsset<Material>("Flat"));
  auto host = door->Add<Diary>();
  Color off(0, 0, 0, 1), on(1, 1, 1, 1);
  LerpMaterialColor fade(door.Get(), false, off, on);
  host->StartRoutine(fade.DoTheFading(0.5f));
  // About half of the 0.5 seconds, so the colour is near the middle. The 20 frames after it carry
  // the fade past its end.
  Frames(14);
  EXPECT_NEAR(fade.GetCurrentColor().r, 0.5f, 0.05f);
  Frames(20);
  EXPECT_EQ(fade.GetCurrentColor(), on);
  // Backwards and without any time: the final colour must be there when StartRoutine returns,
  // before another frame has run.
  host->StartRoutine(fade.DoTheFading(0, true));
  EXPECT_EQ(fade.GetCurrentColor(), off);
}

}  // namespace
