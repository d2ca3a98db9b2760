/*
 * Plays short generated tones through the sound players and looks at the sources a number of
 * frames later. Loops live on being asked for: the caller hands back the source it got, and once
 * it stops doing so the loop fades out and its source is free again. Effects run by themselves and
 * are known by a PlayID, which belongs to one playing and not to the source. Frame counts matter
 * here, since fades, delays and clip lengths are all measured against them.
 */
#include "engine/render/Display.h"
#include "tests/engine/audio/AudioTest.h"
#include "toolkit/debug/SAEditorTestEffect.h"
#include "toolkit/sound/AudioMarkerData.h"
#include "toolkit/sound/VezaraVeved.h"

using namespace engine;
using namespace Toolkit;

// Asks for a loop in every frame.
struct Machine : Component {
  Ref<SALoop> hum;
  Ref<SASource> source;
  // Handing back the last source is what continues the same loop instead of starting another one.
  void OnFrame() override { source = VezaraVeved::Instance()->PlayLoop(hum, source); }
};

class SoundPlayerTest : public AudioTest {
 protected:
  void SetUp() override {
    AudioTest::SetUp();
    Open<VezaraVeved>();
  }
  // Apart from SetUp, so that a test can put another class of player in place of the usual one.
  template <class T>
  void Open() {
    player = SceneObject::Create("player")->Add<T>();
    Frames(1);
  }
  static Ref<AudioClip> Clip(float seconds) { return AudioClip::FromSamples(Tone(440, seconds), 1, 48000); }
  template <class T>
  static Ref<T> Sound(std::vector<float> lengths) {
    Ref<T> sound = MakeAsset<T>();
    for (float seconds : lengths) sound->Clips.push_back(Clip(seconds));
    return sound;
  }
  Ref<VezaraVeved> player;
};

TEST_F(SoundPlayerTest, ALoopLastsAsLongAsItIsAskedFor) {
  auto machine = SceneObject::Create("machine")->Add<Machine>();
  machine->hum = Sound<SALoop>({1});
  machine->hum->BaseVolume = 0.5f;
  Frames(7);
  Ref<SASource> source = machine->source;
  EXPECT_NEAR(source->Source->Volume(), 0.25f, 1e-3f) << "half of its way in";
  Frames(60);
  EXPECT_EQ(machine->source, source);
  EXPECT_FLOAT_EQ(source->Source->Volume(), 0.5f);
  EXPECT_EQ(player->FreeLoopSources(), 4);
  // A disabled component gets no OnFrame, so from now on nobody asks for the loop.
  machine->SetEnabled(false);
  Frames(6);
  // Six frames without a request bring it to half of 0.5; seven more end it and free the source.
  EXPECT_NEAR(source->Source->Volume(), 0.25f, 1e-3f);
  Frames(7);
  EXPECT_FALSE(source->Source->IsPlaying());
  EXPECT_EQ(player->FreeLoopSources(), 5);
}

TEST_F(SoundPlayerTest, ASoundThatIsTriedGoesWithItsObject) {
  for (bool loops : {false, true}) {
    Ref<SAEditorTestEffect> trial = SceneObject::Create("trial")->Add<SAEditorTestEffect>();
    trial->PlayEffect(Sound<SAEffect>({0.2f}), loops);
    Frames(6);
    // The reference turns false with its object, so it is tested before it is used.
    EXPECT_TRUE(trial && trial->Get<AudioSource>()->IsPlaying());
    Frames(10);
    // An effect that plays once takes its object along when it ends; a looping one stays.
    EXPECT_EQ(static_cast<bool>(trial), loops);
  }
}

TEST_F(SoundPlayerTest, AThousandLoopsLeaveNoSourceBehind) {
  Ref<SALoop> first = Sound<SALoop>({0.1f}), second = Sound<SALoop>({0.1f});
  // Short enough for the loops of one round to be gone before the next. With five sources,
  // leftovers would soon make PlayLoop return nothing.
  first->LoopFallOff = second->LoopFallOff = 0.05f;
  int objects = LiveObjectCount();
  for (int i = 0; i < 500; ++i) {
    Ref<SASource> a = player->PlayLoop(first, nullptr),
                  b = player->PlayLoop(second, nullptr, Vector3(1, 2, 3));
    ASSERT_TRUE(a && b) << i;
    // The source in a still plays the first sound, and the request for another one has to succeed
    // all the same.
    a = player->PlayLoop(second, a);  // somebody who wants another sound now
    ASSERT_TRUE(a) << i;
    Frames(5);
  }
  EXPECT_EQ(player->FreeLoopSources(), 5);
  EXPECT_EQ(LiveObjectCount(), objects);
  for (const auto& source : player->GetAllBelow<AudioSource>()) EXPECT_FALSE(source->IsPlaying());
}

TEST_F(SoundPlayerTest, LoopsOfSomeModulesAreExactlyAsLoudAsTold) {
  Destroy(&player->Owner());
  // Lets the old player go before the new one is created.
  Frames(1);
  Open<SimmerlySoundPlayer>();
  Ref<SALoop> hum = Sound<SALoop>({1});
  Ref<SASource> source = player->PlayLoop(hum, nullptr, 0.3f, 1.5f);
  Frames(1);
  // Full volume after a single frame: this player doesn't fade its loops in.
  EXPECT_FLOAT_EQ(source->Source->Volume(), 0.3f);
  EXPECT_FLOAT_EQ(source->Source->Pitch(), 1.5f);
  Frames(15);
  EXPECT_EQ(player->FreeLoopSources(), 10);
}

TEST_F(SoundPlayerTest, EffectsTakeTurnsButSparePrecious) {
  Ref<SAEffect> pop = Sound<SAEffect>({0.5f}), speech = Sound<SAEffect>({0.5f});
  speech->DontOverride = true;
  Ref<SASource> spoken = player->PlayEffect(speech);
  // Kept as a number, because the source gets another PlayID as soon as it plays something else.
  int id = spoken->PlayID;
  // Enough effects to go round the sources, passing over the one with DontOverride.
  for (int i = 0; i < 20; ++i) player->PlayEffect(pop);
  Frames(2);
  EXPECT_EQ(spoken->PlayID, id);
  EXPECT_TRUE(player->IsEffectPlaying(id));
  Frames(35);
  EXPECT_FALSE(player->IsEffectPlaying(id));
  for (int i = 0; i < 10; ++i) player->PlayEffect(pop);
  EXPECT_NE(spoken->PlayID, id) << "over, so that others may have its source";
}

TEST_F(SoundPlayerTest, StoppingADelayedEffectCancelsIt) {
  Ref<SAEffect> pop = Sound<SAEffect>({0.5f});
  pop->Delay = 0.1f;
  Ref<SASource> stopped = player->PlayEffect(pop), played = player->PlayEffect(pop);
  player->StopEffectByPlayId(stopped->PlayID);
  // The delay isn't over yet, so not even the effect that nobody stopped is playing.
  Frames(3);
  EXPECT_FALSE(player->IsEffectPlaying(played->PlayID));
  Frames(7);
  EXPECT_TRUE(player->IsEffectPlaying(played->PlayID));
  EXPECT_FALSE(player->IsEffectPlaying(stopped->PlayID));
  player->FadeOutEffectByPlayId(played->PlayID, 0.1f);
  Frames(3);
  // About half of the fade is over. The tolerance is wide because the frames don't have to meet
  // the middle exactly.
  EXPECT_NEAR(played->Source->Volume(), 0.5f, 0.2f);
  Frames(5);
  EXPECT_TRUE(played->IsDone());
}

TEST_F(SoundPlayerTest, ASequencePlaysAllClipsInOrder) {
  Ref<SAEffect> words = Sound<SAEffect>({0.1f, 0.2f, 0.1f});
  Ref<SASource> source = player->PlaySequence(words);
  std::vector<Ref<AudioClip>> heard;
  for (int i = 0; i < 30; ++i) {
    // Noted only when it changes, so that a clip lasting many frames appears once.
    if (heard.empty() || heard.back() != source->Source->Clip()) heard.push_back(source->Source->Clip());
    Frames(1);
  }
  EXPECT_EQ(heard, words->Clips);
  EXPECT_TRUE(source->IsDone());
}

TEST_F(SoundPlayerTest, NoClipComesTwiceBeforeAllWerePlayed) {
  Ref<SAEffect> pops = Sound<SAEffect>({0.1f, 0.2f, 0.3f});
  for (int round = 0; round < 5; ++round) {
    std::vector<float> lengths;
    // The lengths differ and so tell the clips apart. Sorting removes the order, which is free
    // within a round.
    for (int i = 0; i < 3; ++i) lengths.push_back(pops->GetRandomClip()->Length());
    std::sort(lengths.begin(), lengths.end());
    EXPECT_EQ(lengths, (std::vector<float>{0.1f, 0.2f, 0.3f}));
  }
}

TEST_F(SoundPlayerTest, SoundsFollowAThingOnTheScreen) {
  Display::SetSize(800, 600);
  player->mainCamera = SceneObject::Create("camera")->Add<Camera>();
  player->mainCamera->orthographicSize = 3;
  Ref<SceneObject> bird = SceneObject::Create("bird");
  // The view is 4 / 3 * 3 = 4 units wide to either side, so the bird is at its left edge, where
  // the pan is -0.4. It is set by the call itself, before a frame passes.
  bird->SetPosition({-4, 0, 5});
  Ref<SASource> source = player->PlayEffectSetTrackingTransform(Sound<SAEffect>({0.1f}), bird);
  EXPECT_NEAR(source->Source->Pan(), -0.4f, 1e-3f);
  bird->SetPosition({4, 0, 5});
  Frames(1);
  EXPECT_NEAR(source->Source->Pan(), 0.4f, 1e-3f);
  Frames(10);
  EXPECT_FALSE(source->panTrackingTransform);
  EXPECT_FLOAT_EQ(VezaraVeved::GetVolume({4, 0, 5}, *player->mainCamera), 1);
  // The volume stays at 1 up to the edge at x = 4 and is down to half at twice that distance from
  // the middle.
  EXPECT_NEAR(VezaraVeved::GetVolume({8, 0, 5}, *player->mainCamera), 0.5f, 1e-3f);
}

TEST_F(SoundPlayerTest, MarkersTellOnceAFrameAndAgainAfterALoop) {
  AudioMarkerData beats;
  for (int sample : {100, 200, 900}) beats.AddMarker(sample, 1);
  int told = 0;
  beats.OnMarkerTrigger.Add([&told] { ++told; });
  std::vector<int> counts;
  // At 100 nothing is told yet. The step to 300 passes the markers at 100 and 200 but tells once,
  // the one to 800 passes none, and the one to 1000 passes 900. Going back to 150 counts as a new
  // round, in which 100 is passed again.
  for (int at : {100, 300, 800, 1000, 150}) {
    beats.AudioMarkerUpdate(at);
    counts.push_back(told);
  }
  EXPECT_EQ(counts, (std::vector<int>{0, 1, 1, 2, 3}));
}
