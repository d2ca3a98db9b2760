// What is mixed, and what it does to the monster.
#include "modules/Creakhall/laboratory/LabFluids.h"
#include "tests/modules/ToyTest.h"

using namespace Creakhall;
using engine::Ref;

// Checks the laboratory from the inside out: first how a mix is stored, then which look a hub of
// fluids and recipes gives it, then how changes of shape add up, and at last the whole room as a
// child plays it. The first tests build their data by hand and need no scene. The played ones walk
// through the house with HousePlay's script and make a second visit, because what was mixed has to
// outlast the first.
TEST(LabMix, KeepsTheLastFiveInTheirOrder) {
  LabMix mix;
  EXPECT_EQ(mix.Id(), 0);
  for (LabFluidComponentType component : kComponents) mix.Add(component);
  EXPECT_EQ(mix.ToString(), "Yellow, Cyan, Salt, Flower, Eye");
  EXPECT_EQ(mix.Id(), 1 + 2 * 7 + 3 * 49 + 4 * 343 + 5 * 2401);
  EXPECT_EQ(mix.BitMask(), 62);
  EXPECT_FLOAT_EQ(mix.AmountOf(Eye), 0.2f);
  EXPECT_EQ(LabMix::FromString(mix.ToString()).Id(), mix.Id());
  EXPECT_TRUE(LabMix::FromString("Poison, , Pinkish").IsEmpty()) << "what nobody mixed is left out";
}

// Gives the hub three plain fluids with the colours 1 to 3 and two special mixes with 4 and 5, so
// the colour of a result tells which entry was chosen.
struct Fluids : testing::Test {
  // Each is known by its number of the colours.
  template <class T = LabFluidData>
  static Ref<T> Fluid(std::vector<LabFluidComponentType> components, float color) {
    auto fluid = engine::MakeAsset<T>();
    fluid->labFluidComponents = std::move(components);
    fluid->labMixResult.renderingModification.applyColorSet = true;
    fluid->labMixResult.renderingModification.colorSetChange = Toolkit::MutableValue(color);
    return fluid;
  }
  Fluids() {
    hub.fluids = {Fluid({Pink}, 1), Fluid({Yellow}, 2), Fluid({Pink, Yellow}, 3)};
    auto recipe = Fluid<LabFluidSpecialMixData>({}, 4);
    // Without matchOrder the order doesn't matter, so "Yellow, Pink, Pink" finds this recipe too.
    recipe->recipe = {Pink, Pink, Yellow};
    auto inOrder = Fluid<LabFluidSpecialMixData>({}, 5);
    inOrder->recipe = {Salt, Eye};
    // With this set, "Salt, Eye" is a recipe and "Eye, Salt" is nothing, as no plain fluid has
    // either of them.
    inOrder->matchOrder = true;
    hub.specialMixes = {recipe, inOrder};
  }
  LabFluidDataHub hub;
};

// A plain fluid is as strong as its share of five portions, and what has no fluid adds nothing:
// "Pink, Salt, Pink" gives 2 / 5 = 0.4. "Yellow, Yellow, Pink" has other amounts than the recipe,
// so it falls back to the fluid of both colours with 3 / 5 = 0.6. A recipe works at full strength,
// 1.
TEST_F(Fluids, AMixDoesWhatItsFluidsDoUnlessItIsARecipe) {
  struct {
    const char* mix;
    bool colours;
    float color, strength;
  } cases[] = {{"", false, 0, 0},
               {"Salt", false, 0, 0},
               {"Pink", true, 1, 0.2f},
               {"Pink, Salt, Pink", true, 1, 0.4f},
               {"Pink, Yellow", true, 3, 0.4f},
               {"Yellow, Pink, Pink", true, 4, 1},
               {"Yellow, Yellow, Pink", true, 3, 0.6f},
               {"Salt, Eye", true, 5, 1},
               {"Eye, Salt", false, 0, 0}};
  for (const auto& one : cases) {
    const LabMixRenderModification look =
        hub.GetLabMixResult(LabMix::FromString(one.mix)).renderingModification;
    EXPECT_EQ(look.applyColorSet, one.colours) << one.mix;
    // Where no colour is set there is none to compare.
    if (!one.colours) continue;
    EXPECT_FLOAT_EQ(look.colorSetChange.value(), one.color) << one.mix;
    EXPECT_FLOAT_EQ(look.colorSetChangeStrength, one.strength) << one.mix;
  }
}

// Three changes to the same "Head" stay three entries instead of being merged. The plain one
// multiplies: 4 * 2 = 8. The inverted one scales by 0.25 but moves by the rest, 4 * (1 - 0.25) =
// 3. An amount of zero leaves the scale at 1 and doesn't shrink the head to nothing.
TEST(LabMixTransformModification, EachKeepsItsOwnStrength) {
  auto modification = [](float much, bool invert) {
    LabMixTransformModification made;
    made.overallValueModifier = Toolkit::MutableValue(much);
    made.transformModifications = {{"Head", {0, 4, 0}, {}, {1, 1, 1}, invert}};
    return made;
  };
  LabMixTransformModification all;
  all.MixFrom(modification(2, false), 1);
  all.MixFrom(modification(0.25f, true), 1);
  all.MixFrom(modification(0, false), 1);
  ASSERT_EQ(all.transformModifications.size(), 3u);
  EXPECT_FLOAT_EQ(all.transformModifications[0].scaleModifier.x, 2);
  EXPECT_FLOAT_EQ(all.transformModifications[0].translationModifier.y, 8);
  EXPECT_FLOAT_EQ(all.transformModifications[1].scaleModifier.x, 0.25f);
  EXPECT_FLOAT_EQ(all.transformModifications[1].translationModifier.y, 3);
  EXPECT_FLOAT_EQ(all.transformModifications[2].scaleModifier.x, 1) << "none is as it is";
}

struct HousePlay : ToyTest {
  HousePlay() : ToyTest("Creakhall") {}
  // From the entrance through the jungle.
  static inline const std::string kStep =
      "press 0.9,0.2\nmove 0.1,0.2 0.5\nwait 0.1\nlift\nwait 0.5\n";  // some twelve units
  static inline const std::string kThroughDoor =
      "tap Laboratory Door/Hinge/Leaf\nwait 1.5\ntap Laboratory Door/Way\nwait 1.5\n";
  // The way goes through two doors of the same name, with two steps before the first and three
  // before the second.
  static inline const std::string kToLaboratory = "wait 4.5\n" + kStep + kStep + kThroughDoor + "wait 0.5\n" +
                                                  kStep + kStep + kStep + kThroughDoor + "wait 4\n";
};

TEST_F(HousePlay, ABalloonWaitsForTheNextVisitAndChangesTheMonsterForGood) {
  // The Jar brings Eye, as the test below shows, and the Skull dropped into the Opening brings
  // Salt. The script goes back room by room until the menu shows, so the balloon has to be found
  // again by a new visit.
  Visit(kToLaboratory +
        "tap Jar\nwait 1.5\npress Skull\nwait 0.2\nmove Opening 0.3\nwait 0.2\nlift\nwait 1.5\n" +
        "tap Mix Button\nwait 6\n" +
        "key back\nwait 1.5\nkey back\nwait 1.5\nkey back\nwait 3\nkey back\nexpect 6 selected icon");
  std::string log =
      Visit(kToLaboratory + "press 0.9,0.5\nmove 0.3,0.5 0.3\nlift\nwait 2\n" +
            "tap 0.653,0.12\nexpect 4 hit with Eye, Salt\nwait 1\nkey back\nwait 2\n" + kThroughDoor);
  // The line break belongs to the search, so a longer mix that begins with Eye, Salt wouldn't do.
  EXPECT_NE(log.find("The monster looks like Eye, Salt\n"), log.npos) << log;
}

TEST_F(HousePlay, APotionInTheHandIsKeptWhenSomebodyCalls) {
  // The pause comes while the finger still holds the potion, and no lift follows it.
  const std::string log = Visit(kToLaboratory + "tap Jar\nwait 2.5\ntap Mix Button\nwait 6\n" +
                                "press 0.645,0.17\nmove 0.5,0.85 0.4\nwait 0.3\npause 20\nwait 3\n");
  EXPECT_EQ(log.find("was hit with"), log.npos) << log;
  // The potion must be back in its place, where the same tap as in the test above throws it.
  Visit(kToLaboratory +
        "press 0.9,0.5\nmove 0.3,0.5 0.3\nlift\nwait 2\ntap 0.653,0.12\nexpect 4 hit with Eye");
}
