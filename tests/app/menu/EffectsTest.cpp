// Sounds with the frames of flip-books, and parts that load by themselves.
#include "app/menu/effects/MeshAudioAnimator.h"
#include "app/menu/view/AsyncLoader.h"
#include "framework/play/sounds/AudioManager.h"
#include "tests/engine/audio/AudioTest.h"
#include "tests/engine/content/ContentTest.h"
#include "tests/engine/scene/SetField.h"
#include "tests/framework/pictures/FlipBook.h"

using namespace VornaletBundle;
using namespace MirelMesh;

namespace {

// --- Sounds

struct FrameSoundTest : AudioTest {
  Ref<MirelAudio::AudioAnimation> NewSounds(float volume) {
    auto sounds = MakeAsset<MirelAudio::AudioAnimation>();
    sounds->SetFrameCount(10);
    // Frame 0 has one sound and frame 2 has two. Frame 12 lies beyond the ten frames, so its sound
    // must not be heard.
    for (int frame : {0, 2, 2, 12}) sounds->Elements.push_back({Clip(Tone(440, 2)), frame, false, 1, volume});
    // An element without a clip, on a frame that is reached, must be passed over.
    sounds->Elements.push_back({nullptr, 2});
    return sounds;
  }
  // The volumes of what plays.
  static std::string Playing(const Ref<MeshAnimator>& animator) {
    std::string volumes;
    // Volumes are told in rounded tenths, so 0.5 becomes "5 " and three such sounds "5 5 5 ".
    for (const Ref<MirelAudio::AudioPlayer>& player : animator->GetAllBelow<MirelAudio::AudioPlayer>())
      if (player->IsPlaying()) volumes += std::to_string(std::lround(player->Volume() * 10)) + " ";
    return volumes;
  }
};

TEST_F(FrameSoundTest, PlayWithTheirFramesAndStopWithTheAnimation) {
  Ref<MeshAnimator> animator = NewAnimator("bell", NewAnimation(10, 10));
  auto sounds = animator->Owner().Add<MeshAudioAnimator>();
  animator->Play();
  EXPECT_EQ(Playing(animator), "") << "it has none";
  animator->Stop(0);
  SetField(*sounds, "m_AudioAnimations", std::vector{NewSounds(0.5f)});
  SetField(*sounds, "m_StopAudioWithAnimation", true);
  animator->Play();
  EXPECT_EQ(Playing(animator), "5 ");
  // A quarter of a second takes the animation past frame 2 but not to its end, so the two sounds
  // of that frame join the first.
  Frames(1, 0.25f);
  EXPECT_EQ(Playing(animator), "5 5 5 ");
  animator->Stop();
  EXPECT_EQ(Playing(animator), "");
  // Both frames have sounds, so silence here comes from the animation being stopped.
  animator->Jump(0);
  animator->Jump(2);
  EXPECT_EQ(Playing(animator), "") << "only while it plays";
}

TEST_F(FrameSoundTest, EachRunTakesOtherSounds) {
  Ref<MeshAnimator> animator = NewAnimator("bell", NewAnimation(10, 10));
  auto sounds = animator->Owner().Add<MeshAudioAnimator>();
  SetField(*sounds, "m_AudioAnimations", std::vector{NewSounds(0.1f), NewSounds(0.2f), NewSounds(0.3f)});
  Ref<MirelAudio::AudioAnimation> last;
  for (int round = 0; round < 5; ++round) {
    // Begun anew each round: three runs without a repeat out of three sets means that each set had
    // its turn.
    std::vector<const void*> taken;
    for (int i = 0; i < 3; ++i) {
      animator->Play(0);
      animator->Stop();
      // last is kept from round to round, so the first set of a round must also differ from the
      // final one of the round before.
      EXPECT_NE(sounds->Animation(), last);
      EXPECT_EQ(std::count(taken.begin(), taken.end(), sounds->Animation().Get()), 0);
      taken.push_back((last = sounds->Animation()).Get());
    }
  }
}

// --- Parts that load

struct Part : Component, IAsyncLoaderItem {
  static inline int told = 0;
  void OnAsyncSpawn() override {
    // Counted before the throw, so the tests can see whether the others are still told after one
    // part has failed.
    ++told;
    throw std::runtime_error("a part complains");
  }
};

struct AsyncLoaderTest : ContentTest {
  void SetUp() override {
    ContentTest::SetUp();
    // The templates name this type, so it has to be registered before they are loaded.
    Types::Add<Part>("Test.Part");
    Part::told = 0;
    std::string map = "class: ResourceMap\nvalues:\n";
    for (std::string name : {"One", "Two", "Rule"})
      map += "  - {AssetPath: Assets/" + name + ", Guid: " + name + ", ResourcePath: " + name + "}\n";
    // Its position differs from that of the place it will go to, and its part sits on an inactive
    // child; the test checks how both are treated.
    Source("Resources/One.template",
           "position: [5, 5]\nchildren:\n  Hidden:\n    active: false\n    Part: {}\n");
    Source("Resources/Two.template", "Everything: {}\n");
    Source("Resources/Rule.asset", "class: HourRule\n");
    Source("Resources/ResourceMap.asset", map);
    PackAndOpen();
    auto object = SceneObject::Create("loader");
    // Switched off before the loader is added, so that a test can fill in the fields before
    // loading begins.
    object->SetActive(false);
    loader = object->Add<AsyncLoader>();
  }
  std::string Spawned(const Ref<SceneObject>& object) {
    std::string names;
    for (const SceneObject* child : object->Children()) names += child->Name() + " ";
    return names;
  }
  Ref<AsyncLoader> loader;
};

TEST_F(AsyncLoaderTest, ShowsEverythingAtOnceAndOnlyOnce) {
  auto place = SceneObject::Create("place"), placeholder = SceneObject::Create("placeholder"),
       kept = SceneObject::Create("kept");
  place->SetPosition({1, 1});
  auto audience = SceneObject::Create("audience");
  audience->Add<Part>();
  SceneObject::Create("asleep", audience.Get())->Add<Part>()->Owner().SetActive(false);
  using Entry = AsyncLoader::ResourceTemplateEntry;
  // One has a place and a placeholder. Two has neither, so its copies go below the loader, one for
  // each entry. Rule is an asset that can't be spawned, so its placeholder stays, and the empty
  // path is skipped.
  SetField(
      *loader, "m_ResourceTemplateEntries",
      std::vector{Entry{"One", place, placeholder}, Entry{"Two", nullptr, nullptr},
                  Entry{"Rule", nullptr, kept}, Entry{"", nullptr, nullptr}, Entry{"Two", nullptr, nullptr}});
  SetField(*loader, "m_AdditionalResources", std::vector<std::string>{"", "Rule"});
  SetField(*loader, "m_NotificationRoot", audience);
  // Switched off again and again while it loads.
  int frames = 0;
  for (; !loader->IsSpawningComplete() && frames < 100; ++frames) {
    // Nothing may appear below either parent until loading is complete, even when some templates
    // are ready earlier.
    EXPECT_EQ(Spawned(place) + Spawned(Ref<SceneObject>(&loader->Owner())), "");
    // Off for one frame in eight, first after frame 7. Loading has to survive the interruptions
    // without starting twice.
    loader->Owner().SetActive(frames % 8 != 7);
    Frames(1);
  }
  EXPECT_GT(frames, 2);
  ASSERT_TRUE(loader->IsSpawningComplete());
  EXPECT_EQ(Spawned(place), "One(Clone) ");
  // The copy stands where its place is, at (1, 1), and not at the (5, 5) of its template.
  EXPECT_EQ(place->Child(0).Position(), Vector3(1, 1, 0));
  EXPECT_EQ(Spawned(Ref<SceneObject>(&loader->Owner())), "Two(Clone) Two(Clone) ");
  EXPECT_FALSE(placeholder->ActiveSelf());
  EXPECT_TRUE(kept->ActiveSelf()) << "nothing took its place";
  // One call from the part inside One, though its object is inactive, and one from the audience;
  // the part named asleep isn't told. Both parts throw, so the first failure didn't stop the
  // second call.
  EXPECT_EQ(Part::told, 2) << "a sleeping one of a new part, and those of the audience that are awake";
  loader->Owner().SetActive(false);
  loader->Owner().SetActive(true);
  Frames(20);
  EXPECT_EQ(Spawned(place), "One(Clone) ");
}

}  // namespace
