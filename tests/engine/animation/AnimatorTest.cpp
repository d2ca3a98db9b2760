// The state machine: how it goes from state to state, what it shows on the way, and who is told.
#include "engine/animation/Animator.h"
#include "engine/core/Type.h"
#include "tests/engine/scene/WorldTest.h"

using namespace engine;

namespace {

// Runs a state machine, parsed from the text kGraph, on a figure with an arm and a hand, and
// checks its states, poses and calls. A test writes parameters or names a state, steps time with
// Frames(), then reads State() for the names and X() for the mix of clips. Calls from state
// behaviours and clip events are gathered in this one string, which outlives a test, so SetUp()
// has to empty it.
std::string said;

struct Reporter : StateBehaviour {
  void Fields(FieldVisitor& f) override { f("m_Name", name); }
  void Say(const char* what) { said += name + what + " "; }
  void OnStateEnter(Animator&, const AnimatorStateInfo&, int) override { Say("+"); }
  void OnStateUpdate(Animator&, const AnimatorStateInfo&, int) override { ++updates; }
  void OnStateExit(Animator&, const AnimatorStateInfo&, int) override { Say("-"); }
  std::string name;
  int updates = 0;
};

Ref<AnimationClip> Clip(const char* name, const char* track, ClipWrap wrap = ClipWrap::kLoop) {
  auto clip = MakeAsset<AnimationClip>(name, std::vector<ClipTrack>(), std::vector<ClipEvent>(), wrap);
  clip->AddTrack(track);
  return clip;
}

// Where Arm stands tells which clips are shown.
constexpr const char* kGraph = R"(
bool Moving
int Count
float Speed 1
trigger Poke
trigger Stop
layer Base Layer
state Idle = Idle tag Calm
state Walk = blend Speed: Walk 1, Run 3
state Poked = Once times Speed       # a second at speed 1
Idle -> Walk when Moving
Walk -> Idle when not Moving over 0.5
any -> Poked when Poke and Count < 3
Poked -> Idle at 1 over 50%
Walk -> Poked when Stop at 0.5
layer Hands weight 0 mask Arm/Hand
state Wave = Wave
)";

// Idle holds the arm at 0, Walk at 10 and Run at 20, while Once goes from 100 to 200 in a second,
// so x also tells how far Poked has come. Wave moves only the hand, so the layer Hands leaves x
// alone.
class AnimatorTest : public WorldTest {
 protected:
  void SetUp() override {
    WorldTest::SetUp();
    Types::AddFolders();
    Types::Add<Reporter>("Reporter");
    Time::SetMaximumDeltaTime(10);
    said.clear();
    object = SceneObject::Create("figure");
    arm = SceneObject::Create("Arm", object.Get());
    hand = SceneObject::Create("Hand", arm.Get());
    controller = MakeAsset<AnimatorController>(
        kGraph,
        std::vector<Ref<AnimationClip>>{Clip("Idle", "Arm position.x linear 0:0 1:0"),
                                        Clip("Walk", "Arm position.x linear 0:10 1:10"),
                                        Clip("Run", "Arm position.x linear 0:20 1:20"),
                                        Clip("Once", "Arm position.x linear 0:100 1:200", ClipWrap::kOnce),
                                        Clip("Wave", "Arm/Hand position.y 5")});
    animator = object->Add<Animator>();
    animator->SetController(controller);
  }
  // Gives one name, or two such as "Walk>Idle" during a transition. At other times Next() answers
  // to none of these names and adds nothing.
  std::string State() const {
    std::string text;
    for (const AnimatorStateInfo& info : {animator->Current(), animator->Next()})
      for (const char* name : {"Idle", "Walk", "Poked"})
        if (info.IsName(name)) text += text.empty() ? name : std::string(">") + name;
    return text;
  }
  float X() const { return arm->LocalPosition().x; }
  Ref<SceneObject> object, arm, hand;
  Ref<AnimatorController> controller;
  Ref<Animator> animator;
};

TEST_F(AnimatorTest, FollowsItsParameters) {
  struct Step {
    const char* write;
    float value, seconds;
    const char* state;
    float x;
  };
  // The steps build on each other. Speed 2 lies halfway between Walk at 1 and Run at 3, hence 15,
  // and 9 is held at Run's 20. A transition shows its start in the frame that takes it: Walk>Idle
  // is at 20 first, and 0.25 of its 0.5 seconds later at 10. The 50% after Poked is half of that
  // state's one second.
  for (const Step& s : std::initializer_list<Step>{
           {"", 0, 0.25f, "Idle", 0},
           {"Moving", 1, 0.25f, "Walk", 10},
           {"Speed", 2, 0.25f, "Walk", 15},
           {"Speed", 9, 0.25f, "Walk", 20},
           {"Moving", 0, 0.25f, "Walk>Idle", 20},
           {"", 0, 0.25f, "Walk>Idle", 10},
           {"", 0, 0.25f, "Idle", 0},
           {"Speed", 1, 0.25f, "Idle", 0},
           {"Count", 3, 0.25f, "Idle", 0},
           {"Poke", 1, 0.25f, "Idle", 0},  // not while Count is 3, but it stays set
           {"Count", 0, 0.25f, "Poked", 100},
           {"", 0, 0.5f, "Poked", 150},
           {"Poke", 1, 0.25f, "Poked", 100},  // poked again: from the start
           {"", 0, 1, "Poked>Idle", 200},
           {"", 0, 0.25f, "Poked>Idle", 100},
           {"Unknown", 1, 0.25f, "Idle", 0},
       }) {
    // Serves for each kind of parameter here: 1 sets a bool or a trigger, and names that the graph
    // doesn't have, such as the empty one, change nothing.
    animator->SetFloat(s.write, s.value);
    Frames(1, s.seconds);
    EXPECT_EQ(State(), s.state) << s.write << " " << s.value;
    EXPECT_NEAR(X(), s.x, 1e-3f) << s.write << " " << s.value;
  }
  // The transition that used the trigger has also cleared it.
  EXPECT_FALSE(animator->GetBool("Poke"));
  EXPECT_EQ(animator->GetFloat("Unknown"), 0);
}

TEST_F(AnimatorTest, LeavesALoopWhenItPassesTheExit) {
  animator->Play("Walk");
  animator->SetBool("Moving", true);
  Frames(1, 0.6f);
  animator->SetTrigger("Stop");
  // Stop is set at 0.6, after this turn's exit at 0.5, so it waits for the next one: 1.4 falls
  // short of 1.5, and 1.6 passes it.
  Frames(1, 0.8f);
  EXPECT_EQ(State(), "Walk");
  Frames(1, 0.2f);
  EXPECT_EQ(State(), "Poked");
}

TEST_F(AnimatorTest, GoesWhereItIsTold) {
  EXPECT_TRUE(animator->HasState("Base Layer.Walk"));
  EXPECT_FALSE(animator->HasState("Swim"));
  EXPECT_FALSE(animator->CrossFade("Swim", 0.1f));
  EXPECT_TRUE(animator->Current().IsTag("Calm"));
  // Without this, Walk would leave for Idle by itself once the fade below has led there.
  animator->SetBool("Moving", true);
  animator->Play("Poked", 0, 0.5f);
  Frames(1, 0.25f);
  EXPECT_NEAR(X(), 175, 1e-3f);
  animator->Play("Poked");  // goes on
  Frames(1, 0.125f);
  EXPECT_NEAR(X(), 187.5f, 1e-3f);
  animator->CrossFade("Walk", 1);
  Frames(1, 0.25f);
  EXPECT_EQ(State(), "Poked>Walk");
  EXPECT_NEAR(X(), 200 * 0.75f + 10 * 0.25f, 1e-3f);
  animator->CrossFadeNormalized("Idle", 0.5f);  // in the middle of the other fade
  Frames(1, 0.25f);
  EXPECT_EQ(State(), "Walk>Idle");
  // The broken-off fade goes on inside the new one: Poked and Walk are now at half each, which
  // makes 105, and Idle has half of its 0.5 seconds behind it, which leaves 52.5.
  EXPECT_NEAR(X(), (200 * 0.5f + 10 * 0.5f) * 0.5f, 1e-3f);
}

TEST_F(AnimatorTest, LayersLieOverEachOtherAndTheRestIsKept) {
  hand->SetLocalPosition({1, 1, 1});
  Frames(1);
  hand->Translate({0, 7, 0});  // a correction that must not add up
  // Even with the layer's weight at 0, the animator puts back the hand's own y before the layers
  // are laid over it. Otherwise code that shifts a bone each frame would move it further and
  // further.
  Frames(1);
  EXPECT_EQ(hand->LocalPosition(), Vector3(1, 1, 1));
  int hands = animator->LayerIndex("Hands");
  animator->SetLayerWeight(hands, 0.5f);
  Frames(1);
  // The hand's own y of 1 and Wave's 5 have equal shares at weight 0.5, hence 3.
  EXPECT_EQ(hand->LocalPosition(), Vector3(1, 3, 1));
  animator->SetEnabled(false);
  hand->SetLocalPosition({});
  Frames(1);
  EXPECT_EQ(hand->LocalPosition(), Vector3());
}

TEST_F(AnimatorTest, TellsStateBehavioursAndOverridesClips) {
  struct Told : AnimatorController {
    using AnimatorController::AnimatorController;
    const std::vector<Behaviour>& Behaviours() const override { return list; }
    std::vector<Behaviour> list;
  };
  auto told = MakeAsset<Told>(kGraph, controller->Clips());
  for (const char* name : {"Idle", "Walk"}) {
    auto reporter = MakeAsset<Reporter>();
    reporter->name = name;
    told->list.push_back({name, reporter});
  }
  animator->SetController(MakeAsset<AnimatorOverrideController>(
      told, std::vector<AnimatorOverrideController::Override>{{"Walk", Clip("Limp", "Arm position.x 77")}}));
  Frames(2);
  animator->SetBool("Moving", true);
  Frames(2);
  EXPECT_NEAR(X(), 77, 1e-3f);
  animator->SetBool("Moving", false);
  Frames(2);
  // Idle is left at once, but the way back fades over 0.5 seconds: Idle is entered when the fade
  // starts, and Walk is left only when it is over. Two frames are too few for that, forty are
  // enough.
  EXPECT_EQ(said, "Idle+ Idle- Walk+ Idle+ ");
  Frames(40);
  EXPECT_EQ(said, "Idle+ Idle- Walk+ Idle+ Walk- ");
}

TEST_F(AnimatorTest, CallsTheEventsOfWhatIsSeen) {
  struct Ear : Component {
    void Fields(FieldVisitor& f) override { f.Operation("Step", this, &Ear::Step); }
    void Step(std::string what) { said += what + " "; }
  };
  object->Add<Ear>();
  for (const char* name : {"Walk", "Run"})
    controller->FindClip(name)->AddEvent(std::string("0.5 Step ") + name);
  animator->Play("Walk");
  animator->SetBool("Moving", true);
  // Four frames of 0.25 seconds are one turn, which passes the event at 0.5 once. Speed 1 shows
  // Walk alone and 3 shows Run alone, so each pass of the loop adds one word.
  for (float speed : {1, 3}) {  // of blended clips, the strongest speaks
    animator->SetFloat("Speed", speed);
    Frames(4, 0.25f);
  }
  EXPECT_EQ(said, "Walk Run ");
  said.clear();
  controller->FindClip("Wave")->AddEvent("0.5 Step Wave");
  animator->SetBool("Moving", false);
  Frames(8, 0.25f);
  EXPECT_EQ(said.find("Wave"), std::string::npos) << "a layer without weight isn't seen";
  animator->SetLayerWeight(animator->LayerIndex("Hands"), 1);
  Frames(4, 0.25f);
  EXPECT_NE(said.find("Wave"), std::string::npos);
}

TEST_F(AnimatorTest, NamesWithSpacesStandInQuotes) {
  animator->SetController(MakeAsset<AnimatorController>(
      "trigger \"Pop up\"\nlayer Base Layer\nstate Idle = Idle\nstate \"Going up\" = \"A walk\"\n"
      "Idle -> \"Going up\" when \"Pop up\"",
      std::vector<Ref<AnimationClip>>{Clip("Idle", "Arm position.x 1"), Clip("A walk", "Arm position.x 2")}));
  Frames(1);
  animator->SetTrigger("Pop up");
  Frames(2);
  EXPECT_TRUE(animator->Current().IsName("Going up"));
  EXPECT_EQ(X(), 2);
}

TEST_F(AnimatorTest, GoesOnWhileTheGameStandsStill) {
  Time::SetTimeScale(0);
  animator->Play("Poked");
  // With a time scale of 0 the state is entered but doesn't advance; the unscaled half second
  // below takes it from 100 to 150.
  Frames(1, 0.5f);
  EXPECT_NEAR(X(), 100, 1e-3f);
  animator->SetUnscaledTime(true);
  Frames(1, 0.5f);
  EXPECT_NEAR(X(), 150, 1e-3f);
}

TEST_F(AnimatorTest, SaysWhatIsWrongInItsText) {
  struct Case {
    const char* text;
    const char* problem;
  };
  // The texts are compared whole, so rewording a message breaks this test. Names that are used but
  // not declared are reported without a line number.
  for (const Case& c :
       {Case{"state Idle = Idle", "line 1: a layer must come first"}, Case{"layer A", "layer A has no state"},
        Case{"layer A\nstate B\nB -> C when D", "layer A has no state C"},
        Case{"layer A\nstate B\nB -> B when D", "there is no parameter D"},
        Case{"layer A\nstate B\nB -> B", "line 3: a transition needs \"when\" or \"at\""},
        Case{"float", "line 1: the parameter's name is missing"},
        Case{"layer A\nstate B = C fast", "line 2: 'fast' isn't understood"}}) {
    try {
      AnimatorGraph().ReadText(c.text);
      ADD_FAILURE() << c.text;
    } catch (const std::invalid_argument& error) {
      EXPECT_STREQ(error.what(), c.problem);
    }
  }
}

}  // namespace
