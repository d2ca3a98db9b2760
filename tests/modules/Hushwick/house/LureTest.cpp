// What furniture tells the person in the room, and when it switches itself off.
#include "modules/Hushwick/house/BedContainer.h"
#include "modules/Hushwick/house/LureContainer.h"
#include "tests/engine/scene/WorldTest.h"

using namespace engine;
using namespace Hushwick;
using Kind = LureContainer::Interaction;
using Level = InteractiveObjectContainer::ScareLevel;

namespace {

// Furniture with one spot, at 3,0.
struct Lure : LureContainer {
  void OnEnable() override {
    Ref<SceneObject> spot = SceneObject::Create("Spot");
    spot->SetPosition({3, 0, 0});
    // The spot has to be in the list before LureContainer::OnEnable runs below.
    interactSpots = {spot};
    LureContainer::OnEnable();
  }
  // Takes the place of a finger by calling what the touch parser calls on a release. One tap
  // switches the thing on and the next one off.
  void Tap() { touchInputParser->OnRelease(nullptr, true); }
};

struct Bed : BedContainer {
  void OnEnable() override {
    // This spot stays at 0,0, so the bed test broadcasts that place itself instead of calling
    // Arrive.
    interactSpots = {SceneObject::Create("Spot")};
    BedContainer::OnEnable();
  }
};

struct LureTest : WorldTest {
  void SetUp() override {
    WorldTest::SetUp();
    // The types must be those of the broadcast. The bus passes over listeners with other types,
    // and a wrong one here would look like silence.
    Hear<InteractiveObjectContainer*>("Lure");
    Hear<InteractiveObjectContainer*>("SlowLure");
    Hear<LureContainer*>("DoTheDANCE");
    Hear<std::vector<Ref<SceneObject>>>("StopLure"), Hear<Ref<SceneObject>, Level>("GetNervous"),
        Hear<>("StopDance");
    Hear<bool, bool>("StartSimpleInteract"), Hear<bool, float>("StartLoopingInteract"),
        Hear<bool>("StartSitInteract");
    Hear<bool>("Rise");
    Hear<>("StartSleepInteract");
    Hear<>("SitUp");
  }
  void TearDown() override {
    WorldTest::TearDown();
    // The listeners hold a pointer to this fixture, so they must not outlive it into the next
    // test.
    Bus::Cleanup();
  }
  template <class... A>
  void Hear(const std::string& name) {
    Bus::AddListener(name, Delegate<void(A...)>([this, name](A...) { heard += name + " "; }));
  }
  // Hands over what was said since the last call and forgets it, so an expectation sees its own
  // step alone. A bare call throws away what doesn't matter.
  std::string Heard() { return std::exchange(heard, {}); }

  static Ref<Lure> Make(Kind kind, const std::string& name = "Thing") {
    auto object = SceneObject::Create(name);
    object->Add<TouchInputParser>();
    // It is switched off while being put together, so that OnEnable runs when the kind is already
    // set.
    object->SetActive(false);
    auto lure = object->Add<Lure>();
    lure->interaction = kind;
    object->SetActive(true);
    Frames(2);
    return lure;
  }
  static void Arrive() { Bus::Broadcast("Reached", Vector2(3, 0)); }
  std::string heard;
};

TEST_F(LureTest, TellsWhatCanBeDoneWithIt) {
  struct Case {
    Kind kind;
    const char *on, *arrived, *later;  // later: six seconds
  };
  for (const Case& c : {Case{Kind::SIMPLE_LURE, "Lure ", "StartSimpleInteract ", "StopLure "},
                        {Kind::LOW, "Lure ", "StartSimpleInteract ", "StopLure "},
                        {Kind::LOOPING, "Lure ", "StartLoopingInteract ", ""},  // until hands are clean
                        {Kind::DANCE, "DoTheDANCE ", "StartSimpleInteract ", "StopLure StopDance "},
                        {Kind::SIT, "Lure ", "StartSitInteract StopLure ", ""},
                        {Kind::NERVOSITY, "GetNervous ", "", ""},
                        {Kind::COSMETIC, "", "", ""}}) {
    SCOPED_TRACE(static_cast<int>(c.kind));
    Ref<Lure> lure = Make(c.kind);
    lure->Tap();
    EXPECT_EQ(Heard(), c.on);
    // One unit beside the spot at 3,0, so whoever arrives there has come for something else.
    Bus::Broadcast("Reached", Vector2(2, 0));
    EXPECT_EQ(Heard(), "") << "somewhere else";
    Arrive();
    EXPECT_EQ(Heard(), c.arrived);
    Frames(6 * 60);
    EXPECT_EQ(Heard(), c.later);
    // An empty text for later also means that it is still on. A seat has said StopLure on arrival
    // and yet stays on while somebody sits there.
    EXPECT_EQ(lure->IsTurnedOn(), c.later[0] == 0);
    // Otherwise it would still be there to answer the next kind's "Reached".
    DestroyNow(&lure->Owner());
  }
}

TEST_F(LureTest, HandsAreWashedAsLongAsTheWasherSays) {
  Ref<Lure> basin = Make(Kind::LOOPING);
  basin->Tap();
  Arrive();
  // The washer asks for two seconds, which are 120 frames. After 110 the basin is still on, after
  // 130 it is off.
  Bus::Broadcast("StartInteractLoop", 2.0f);
  Frames(110);
  EXPECT_TRUE(basin->IsTurnedOn());
  Frames(20);
  EXPECT_FALSE(basin->IsTurnedOn());
}

TEST_F(LureTest, ASeatLetsGoOfAFrightenedSitterAndAsksACalmOneToRise) {
  Ref<Lure> seat = Make(Kind::SIT);
  seat->Tap();
  Arrive();
  Heard();
  seat->Tap();
  EXPECT_EQ(Heard(), "StopLure Rise ");
  seat->Tap();
  Arrive();
  Heard();
  // The seat lets go as it does on a tap, but without "Rise", which would ask somebody already on
  // his feet to get up.
  Bus::Broadcast("VisibleBigGaspo");
  EXPECT_EQ(Heard(), "StopLure ") << "he has jumped up already";
  EXPECT_FALSE(seat->IsTurnedOn());
}

TEST_F(LureTest, InABedSomebodySitsInTheLightAndSleepsInTheDark) {
  // Both lamps are of the cosmetic kind, which says nothing when tapped, so whatever is heard from
  // here on comes from the bed.
  Ref<Lure> bedLamp = Make(Kind::COSMETIC, "BedLamp"), ceiling = Make(Kind::COSMETIC, "Ceiling");
  auto object = SceneObject::Create("Bed");
  object->SetActive(false);
  auto bed = object->Add<Bed>();
  // The bed must know both lamps before it becomes active, as it takes its cues from them.
  bed->bedLampsTransform = &bedLamp->Owner();
  bed->ceilingLightTransform = &ceiling->Owner();
  object->SetActive(true);
  Frames(2);
  ceiling->Tap();
  EXPECT_EQ(Heard(), "StopLure Rise ") << "nobody goes to bed without its lamp";
  ceiling->Tap();
  Heard();
  bedLamp->Tap();
  EXPECT_EQ(Heard(), "Lure ");
  Bus::Broadcast("Reached", Vector2(0, 0));
  EXPECT_EQ(Heard(), "StartSitInteract StopLure ");
  // With somebody in the bed, taps on the ceiling light change between sleeping and sitting up.
  // The bed lamp, tapped last, sends him out.
  ceiling->Tap();
  EXPECT_EQ(Heard(), "StartSleepInteract ");
  ceiling->Tap();
  EXPECT_EQ(Heard(), "SitUp ");
  bedLamp->Tap();
  EXPECT_EQ(Heard(), "StopLure Rise ");
}

}  // namespace
