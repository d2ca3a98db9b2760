// Clips: what they write, how they mix, queue and end, and when their events are called.
#include "engine/animation/Animation.h"
#include "engine/core/Type.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "tests/engine/scene/WorldTest.h"

using namespace engine;

namespace {

// Plays clips on a small puppet and steps frames of known length to check what is written, how
// clips mix and when events are called. Clip() parses tracks and events from text; track paths
// start at the puppet, with a dot for the object itself. A test adds clips to the Animation,
// starts them and calls Frames(), then reads the transforms, the Puppet's fields or the words
// gathered in said. The expected values follow from the summed length of the frames.
enum class Mood { kCalm, kScared };

struct Picture : Asset {};

// Something to animate, which also hears the clips' events.
struct Puppet : Component {
  struct Hat {
    float tilt = 0;
    void Fields(FieldVisitor& f) { f("tilt", tilt); }
  };
  // Tracks find these fields with or without the m_, so count reaches m_Count, while m_Mood is
  // written in full. Renaming a field here breaks the tracks that name it.
  void Fields(FieldVisitor& f) override {
    f("m_Color", color), f("m_Count", count), f("m_Mood", mood), f("m_Hat", hat), f("m_Sprite", picture);
    // An event such as "0.5 Say half" finds the method by this name and passes it the word half.
    f.Operation("Say", this, &Puppet::Say);
  }
  void Say(std::string word) { said += word + " "; }
  void OnAnimated() override { ++told; }
  Color color{1, 1, 1, 1};
  int count = 0, told = 0;
  Mood mood = Mood::kCalm;
  Hat hat;
  Ref<Picture> picture;
  std::string said;
};

Ref<AnimationClip> Clip(const std::string& name, const std::vector<const char*>& tracks,
                        ClipWrap wrap = ClipWrap::kOnce, const std::vector<const char*>& events = {}) {
  auto clip = MakeAsset<AnimationClip>(name, std::vector<ClipTrack>(), std::vector<ClipEvent>(), wrap);
  for (const char* track : tracks) clip->AddTrack(track);
  for (const char* event : events) clip->AddEvent(event);
  return clip;
}

class AnimationTest : public WorldTest {
 protected:
  void SetUp() override {
    WorldTest::SetUp();
    // Some tests step up to 3 seconds in one frame; a lower limit would cut the step and shift the
    // expected values.
    Time::SetMaximumDeltaTime(10);
    Types::AddFolders();
    object = SceneObject::Create("puppet");
    arm = SceneObject::Create("Arm", object.Get());
    hand = SceneObject::Create("Hand", arm.Get());
    puppet = object->Add<Puppet>();
    animation = object->Add<Animation>();
  }
  // Signed, so that an angle just under zero reads as a small negative number and not as nearly
  // 360.
  float Angle() const { return DeltaAngle(0, arm->LocalEulerAngles().z); }
  std::string Said() { return std::exchange(puppet->said, {}); }
  Ref<SceneObject> object, arm, hand;
  Ref<Puppet> puppet;
  Ref<Animation> animation;
};

TEST_F(AnimationTest, WritesEveryKindOfValue) {
  auto a = MakeAsset<Picture>(), b = MakeAsset<Picture>();
  // Read at 0.5 seconds: the single curve for scale fills all three axes with 2, the two for
  // position set x and y and leave z, the count of 4.5 is rounded to 5, and both steps switch
  // exactly on their key.
  auto clip = Clip(
      "All", {"Arm position linear 0:0 1:2 | linear 0:0 1:4", "Arm rotation.z linear 0:0 1:90",
              "Arm/Hand scale linear 0:1 1:3", "Arm/Hand active step 0:1 0.5:0", ". alpha linear 0:1 1:0",
              ". Puppet.count linear 0:0 1:9", ". m_Mood step 0:0 0.5:1", ". hat.tilt linear 0:0 1:8"});
  // At 4 frames a second, half a second asks for frame 2 of a list that ends at 1, so the last
  // picture, b, is held.
  clip->AddTrack(ClipTrack{".", "sprite", {}, {a, b}, 4});
  puppet->color = {0.5f, 0.5f, 0.5f, 1};
  animation->AddClip(clip);
  animation->Play("All");
  Frames(1, 0.5f);
  EXPECT_EQ(arm->LocalPosition(), Vector3(1, 2, 0));
  EXPECT_NEAR(Angle(), 45, 1e-3f);
  EXPECT_EQ(hand->LocalScale(), Vector3(2, 2, 2));
  EXPECT_FALSE(hand->ActiveSelf());
  EXPECT_EQ(puppet->color, Color(0.5f, 0.5f, 0.5f, 0.5f));
  EXPECT_EQ(puppet->count, 5);
  EXPECT_EQ(puppet->mood, Mood::kScared);
  EXPECT_FLOAT_EQ(puppet->hat.tilt, 4);
  EXPECT_TRUE(puppet->picture == b.Get());
  int told = puppet->told;
  EXPECT_GT(told, 0);
  animation->State("All")->speed = 0;
  Frames(2);
  EXPECT_EQ(puppet->told, told);  // nothing changed
  EXPECT_EQ(Logged(), "");
}

TEST_F(AnimationTest, WritesBlendShapesAndMaterialPropertiesOfOneRenderer) {
  auto renderer = arm->Add<SkinnedMeshRenderer>();
  renderer->SetSharedMesh(Mesh::Quad());
  renderer->OwnMesh().blendShapes = {{"Frown", {}, {}}, {"Smile", {}, {}}};
  auto material = MakeAsset<Material>("Mirel/Transparent Color");
  material->SetMainColor({1, 0, 0, 1});
  renderer->SetSharedMaterial(material);
  animation->AddClip(
      Clip("Fade", {"Arm material._Color.a linear 0:1 1:0", "Arm blend.Smile linear 0:0 1:100"}));
  animation->Play("Fade");
  Frames(1, 0.25f);
  // The alpha goes into this renderer's property block, with the red taken from the material, and
  // the material itself stays as it was.
  EXPECT_EQ(renderer->GetPropertyBlock().GetColor(PropertyOf("_Color")), Color(1, 0, 0, 0.75f));
  EXPECT_EQ(material->MainColor(), Color(1, 0, 0, 1));
  EXPECT_FLOAT_EQ(renderer->BlendShapeWeight(1), 25);
}

TEST_F(AnimationTest, AClipAndItsReverseMeetAtTheSamePose) {
  for (ClipWrap wrap : {ClipWrap::kOnce, ClipWrap::kLoop, ClipWrap::kPingPong, ClipWrap::kClampForever}) {
    animation->AddClip(Clip("Wave", {"Arm rotation.z 0:0 0.3:50 1:10"}, wrap));
    Ref<AnimationState> state = animation->State("Wave");
    animation->Play("Wave");
    std::vector<float> there;
    for (int i = 0; i < 45; ++i) {
      Frames(1);
      there.push_back(Angle());
    }
    state->speed = -1;
    // there[i] is the pose after i + 1 frames. Forty-five frames lead to 0.75 seconds, so the
    // first frame back must show there[43]. The clip's end at 1 second is never reached, so the
    // wrap mode must make no difference.
    for (int i = 44; i-- > 0;) {
      Frames(1);
      EXPECT_NEAR(Angle(), there[i], 0.01f) << NameOf(wrap) << " frame " << i;
    }
  }
}

TEST_F(AnimationTest, WritesItsValuesEachFrameAndLeavesAllOthers) {
  animation->AddClip(Clip("Nod", {"Arm position.y 2"}, ClipWrap::kLoop));
  animation->Play("Nod");
  arm->SetLocalPosition({7, 8, 9});
  Frames(1);
  EXPECT_EQ(arm->LocalPosition(), Vector3(7, 2, 9));
  arm->Translate({1, 1, 1});
  Frames(1);
  EXPECT_EQ(arm->LocalPosition(), Vector3(8, 2, 10));
  animation->Stop();
  arm->Translate({0, 1, 0});
  Frames(1);
  EXPECT_EQ(arm->LocalPosition(), Vector3(8, 3, 10));
}

TEST_F(AnimationTest, AClipPlaysOnceAndKeepsItsLastPose) {
  animation->AddClip(Clip("Wave", {"Arm rotation.z linear 0:0 0.05:40"}));
  animation->Play("Wave");
  // A default frame lasts a sixtieth of a second, so 0.05 seconds are three frames: after two the
  // clip still plays, and the third ends it.
  Frames(2);
  EXPECT_TRUE(animation->IsPlaying("Wave"));
  Frames(1);
  EXPECT_FALSE(animation->IsPlaying());
  EXPECT_NEAR(Angle(), 40, 1e-3f);
  EXPECT_FLOAT_EQ(animation->State("Wave")->NormalizedTime(), 1);
  animation->Play("Wave");
  Frames(1);
  EXPECT_NEAR(Angle(), 40 / 3.0f, 1e-2f);
  animation->Play("Wave");  // goes on
  Frames(1);
  EXPECT_NEAR(Angle(), 80 / 3.0f, 1e-2f);
  EXPECT_FALSE(animation->Play("Dance"));
  EXPECT_FALSE(animation->State("Dance"));
  EXPECT_TRUE(animation->IsPlaying());
}

TEST_F(AnimationTest, MixesByWeightsAndLayers) {
  animation->AddClip(Clip("Low", {"Arm rotation.z 10", "Arm position.x 1"}, ClipWrap::kLoop));
  animation->AddClip(
      Clip("High", {"Arm rotation.z 30", "Arm position.x 2", "Arm/Hand position.x 8"}, ClipWrap::kLoop));
  Ref<AnimationState> low = animation->State("Low"), high = animation->State("High");
  low->enabled = high->enabled = true;
  struct Case {
    float lowWeight, highWeight;
    int highLayer;
    float armX, handX;
  };
  // In one layer the weights are shares: 1 * 0.75 + 2 * 0.25 = 1.25. A higher layer takes its
  // weight first and leaves the rest to what is below: 0.25 over a full Low gives the arm 1.25
  // again, and the hand, which only High writes, 8 * 0.25 = 2.
  for (const Case& c : std::initializer_list<Case>{
           {1, 1, 0, 1.5f, 8},  // the same layer: in equal shares
           {0.75f, 0.25f, 0, 1.25f, 8},
           {1, 0, 1, 1, 0},
           {1, 0.25f, 1, 1.25f, 2},  // where the clip below has no say, the rest shows through
           {0.1f, 1, 1, 2, 8},
           {0, 0.25f, 1, 2, 8},  // alone, a clip is whole
       }) {
    // At partial weight the hand's present position shows through, so the case before must not
    // leave its value there.
    hand->SetLocalPosition({});
    low->weight = c.lowWeight;
    high->weight = c.highWeight;
    high->layer = c.highLayer;
    Frames(1);
    EXPECT_NEAR(arm->LocalPosition().x, c.armX, 1e-4f) << c.lowWeight << " " << c.highWeight;
    EXPECT_NEAR(hand->LocalPosition().x, c.handX, 1e-4f) << c.lowWeight << " " << c.highWeight;
  }
  low->weight = high->weight = 1;
  // High now writes only the hand, so even at full weight on the upper layer it no longer hides
  // Low's arm.
  high->AddMixingTransform(*hand);
  Frames(1);
  EXPECT_NEAR(arm->LocalPosition().x, 1, 1e-4f);
  EXPECT_NEAR(hand->LocalPosition().x, 8, 1e-4f);
}

TEST_F(AnimationTest, FadesFromOneClipToTheNext) {
  animation->AddClip(Clip("A", {"Arm position.x 0"}, ClipWrap::kLoop));
  animation->AddClip(Clip("B", {"Arm position.x 10"}, ClipWrap::kLoop));
  animation->Play("A");
  Frames(1, 0.1f);
  animation->CrossFade("B", 0.4f);
  for (float x : {2.5f, 5.0f, 7.5f, 10.0f}) {
    Frames(1, 0.1f);
    EXPECT_NEAR(arm->LocalPosition().x, x, 1e-3f);
  }
  EXPECT_FALSE(animation->IsPlaying("A"));
  // Unlike CrossFade(), this takes no weight from B: both end at 1, and equal shares of 0 and 10
  // give 5.
  animation->Blend("A", 1, 0.2f);
  Frames(2, 0.1f);
  EXPECT_TRUE(animation->IsPlaying("B"));
  EXPECT_NEAR(arm->LocalPosition().x, 5, 1e-3f);
}

TEST_F(AnimationTest, QueuedClipsComeOneAfterTheOther) {
  animation->AddClip(Clip("A", {"Arm position.x linear 0:0 0.1:1"}));
  animation->AddClip(Clip("B", {"Arm position.x linear 0:10 0.1:11"}));
  animation->AddClip(Clip("C", {"Arm position.x 20"}, ClipWrap::kLoop));
  animation->Play("A");
  animation->PlayQueued("B");
  Ref<AnimationState> last = animation->PlayQueued("C");
  std::string played;
  for (int i = 0; i < 16; ++i) {
    for (const char* name : {"A", "B", "C"})
      if (animation->IsPlaying(name)) played += name;
    Frames(1);
  }
  // A and B last 0.1 seconds, six frames each, and C gets the four that are left. Queued clips
  // play in states of their own: the fourth state below is C's, while B's went away when it ended.
  EXPECT_EQ(played, "AAAAAABBBBBBCCCC");
  EXPECT_EQ(animation->States().size(), 4u);
  last->speed = 2;
  animation->PlayQueued("A");
  Frames(30);
  EXPECT_FALSE(animation->IsPlaying("A"));  // a loop never ends
  animation->Play("B");                     // takes the place of what waited
  Frames(30);
  EXPECT_FALSE(animation->IsPlaying());
  last->speed = 3;  // harmless
  EXPECT_EQ(animation->States().size(), 3u);
}

TEST_F(AnimationTest, AQueuedCrossFadeEndsWithTheClipBefore) {
  animation->AddClip(Clip("A", {"Arm position.x 0:0 1:0"}));
  animation->AddClip(Clip("B", {"Arm position.x 10"}, ClipWrap::kLoop));
  animation->Play("A");
  animation->CrossFadeQueued("B", 0.5f);
  // The fade takes 0.5 of A's 1 second, so it starts at 0.5. Three frames later it is 0.3 / 0.5
  // through, which gives 6, and it is done just as A ends.
  Frames(5, 0.1f);
  EXPECT_NEAR(arm->LocalPosition().x, 0, 1e-3f);
  Frames(3, 0.1f);
  EXPECT_NEAR(arm->LocalPosition().x, 6, 1e-3f);
  Frames(2, 0.1f);
  EXPECT_NEAR(arm->LocalPosition().x, 10, 1e-3f);
}

TEST_F(AnimationTest, EachEventIsCalledOnce) {
  struct Case {
    ClipWrap wrap;
    float speed, start;
    std::vector<float> frames;
    const char* said;
  };
  // A long frame calls all that it passes, in order: 2.75 seconds of a loop are two full turns,
  // then start and half. A frame that lands exactly on a loop's end calls end alone; the next
  // turn's start comes with the next frame.
  for (const Case& c : std::initializer_list<Case>{
           {ClipWrap::kOnce, 1, 0, {0.25f, 0.25f, 0.25f, 0.25f}, "start half end "},
           {ClipWrap::kOnce, 1, 0, {3}, "start half end "},
           {ClipWrap::kOnce, -1, 1, {0.5f, 0.5f}, "end half start "},
           {ClipWrap::kLoop, 1, 0, {0.5f, 0.5f, 0.5f, 0.5f}, "start half end start half end "},
           {ClipWrap::kLoop, 1, 0, {2.75f}, "start half end start half end start half "},
           {ClipWrap::kLoop, -1, 0.25f, {0.25f, 0.5f, 0.5f}, "start end half start "},
           {ClipWrap::kPingPong, 1, 0, {0.75f, 0.5f, 0.5f, 0.5f}, "start half end half start "},
           {ClipWrap::kClampForever, 1, 0, {0.75f, 0.5f, 0.5f}, "start half end "},
       }) {
    animation->AddClip(
        Clip("Talk", {"Arm position.x 0:0 1:0"}, c.wrap, {"0 Say start", "0.5 Say half", "1 Say end"}));
    animation->State("Talk")->speed = c.speed;
    // Play() goes on from the time set here, which lets the backward cases begin at 1 or 0.25.
    animation->State("Talk")->SetTime(c.start);
    animation->Play("Talk");
    for (float seconds : c.frames) Frames(1, seconds);
    EXPECT_EQ(Said(), c.said) << NameOf(c.wrap) << " at speed " << c.speed;
  }
}

TEST_F(AnimationTest, StartsOnItsOwnAndAfreshWhenItsObjectComesBack) {
  animation->SetClip(Clip("Appear", {"Arm position.x linear 0:0 1:10"}));
  object->SetActive(false);
  object->SetActive(true);
  Frames(1, 0.3f);
  EXPECT_NEAR(arm->LocalPosition().x, 3, 1e-3f);
  object->SetActive(false);
  object->SetActive(true);
  // The clip has begun again: 0.1 seconds give 1, where going on from 0.3 would give 4.
  Frames(1, 0.1f);
  EXPECT_NEAR(arm->LocalPosition().x, 1, 1e-3f);
  Ref<Animation> copy = Instantiate(animation);
  Frames(1, 0.1f);
  EXPECT_NEAR(copy->Owner().Child(0).LocalPosition().x, 1, 1e-3f);
}

TEST_F(AnimationTest, AnEventMayDestroyWhatPlays) {
  // Both events are due at once. The first destroys the object while its Animation is still
  // calling events and a second one waits; afterwards the reference reads as false.
  animation->AddClip(Clip("End", {". position.x 1"}, ClipWrap::kLoop, {"0 Destroy", "0 Say late"}));
  struct Destroyer : Component {
    void Fields(FieldVisitor& f) override { f.Operation("Destroy", this, &Destroyer::End); }
    void End() { DestroyNow(&Owner()); }
  };
  object->Add<Destroyer>();
  animation->Play("End");
  Frames(2);
  EXPECT_FALSE(animation);
}

}  // namespace
