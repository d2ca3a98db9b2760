// Which pieces and growths a plant has in its pot.
#include <gtest/gtest.h>

#include "engine/scene/World.h"
#include "modules/Greenvat/pots/PlantDNA.h"
#include "modules/Greenvat/pots/PottedPlantSegment.h"
#include "modules/Greenvat/saves/ApplicationDataManager.h"

using namespace engine;
using namespace Greenvat;

TEST(PottedPlantBlueprint, ItsPatternChoosesTheMiddlePiecesAgainAndAgain) {
  PottedPlantBlueprint species;
  species.pattern = "2,0,x";
  std::vector<int> chosen;
  // The first two pieces are left to chance, and the pattern starts with the third. Count 6 is
  // four places after that start, and 4 % 3 = 1 gives the second entry, 0. The x is no number and
  // yields -1.
  for (size_t count = 0; count < 7; ++count) chosen.push_back(species.TemplateByPattern(count));
  EXPECT_EQ(chosen, (std::vector<int>{-1, -1, 2, 0, -1, 2, 0})) << "-1: by chance";
}

TEST(PlantDNA, WantsWhatItsCreatureBearsAndItHasTooLittleOf) {
  PlantSaveData plant;
  PlantBlueprint species;
  species.branchAccessory = 60;
  species.blobAccessory = 59;
  PlantDNA wanted, grown;
  wanted.UpdateDNA(plant, species);
  EXPECT_FLOAT_EQ(wanted.GetAccessoryUsage(), 0.5f) << "its creature has never been seen";
  EXPECT_EQ(wanted.accessoriesDNA.size(), 2u);
  // Now the creature is known: 3 + 1 accessories on 8 attachment points are 0.5 again, this time
  // counted and not assumed.
  plant.accessoriesInfo = {{36, 3}, {59, 1}};
  plant.totalAttachmentPointsCount = 8;
  wanted.UpdateDNA(plant, species);
  EXPECT_FLOAT_EQ(wanted.GetAccessoryUsage(), 0.5f);
  grown.AddAccessory(36);
  // A negative result means that there is more than enough of a kind, a positive one that some is
  // missing. The single accessory 36 is already too much for the first kind, while the second has
  // none yet.
  EXPECT_LT(grown.Lacks(wanted.accessoriesDNA[0], wanted.accessoriesCount), 0);
  EXPECT_GT(grown.Lacks(wanted.accessoriesDNA[1], wanted.accessoriesCount), 0);
}

// A piece with a leaf to one side, one unit high.
struct Stem : testing::Test {
  Stem() : owner(SceneObject::Create("Pot")), look(SceneObject::Create("Look")) {
    SceneObject::Create("leaf_jnt_phys", &*look)->SetLocalPosition({0.3f, 0.5f, 0});
    // The next piece stands on this locator, so each piece adds one unit of height.
    SceneObject::Create("locator_top", &*look)->SetLocalPosition({0, 1, 0});
    // Twice the size at the foot of the whole plant, falling evenly to the normal size at its top.
    species.silhouetteModifier.leftSilhouette.bottomToTopSilhouette = Curve("linear 0:2 1:1");
    for (int i = 0; i < 3; ++i) Add();
    Stack();
  }
  ~Stem() override {
    // The segments were made from look and owner, so they have to go before these two are
    // destroyed.
    segments.clear();
    DestroyNow(&*owner);
    DestroyNow(&*look);
  }
  void Add() {
    segments.push_back(std::make_unique<PottedPlantSegment>(species, PottedPlantSegmentEnum::Middle, *look, 1,
                                                            Vector3(), *owner));
  }
  // Hands the top of each piece to the next one as its base. A top is valid only after that
  // piece's own Tick, so the order from bottom to top matters. Each call also moves the animations
  // on by 0.02 seconds.
  void Stack() {
    Vector3 pivot;
    for (const auto& segment : segments) {
      segment->Tick(pivot, 0.02f);
      pivot = segment->GetTopPosition();
    }
  }
  float LeafOf(size_t segment) {
    return segments[segment]->SidewaysTransforms().front().transform->LocalScale().x;
  }
  Ref<SceneObject> owner, look;
  PottedPlantBlueprint species;
  PottedPlantSilhouetteModifier::Segments segments;
};

TEST_F(Stem, StandsOnItselfAndItsLeavesGetSmallerWithTheirHeight) {
  EXPECT_NEAR(segments[2]->GetBasePosition().y, 2, 0.01f);
  species.silhouetteModifier.Apply(segments, 10);
  // The lowest leaf is at 0.5 of a total height of 3, so the curve has fallen by 0.5 / 3 and gives
  // about 1.83.
  EXPECT_NEAR(LeafOf(0), 2 - 0.5f / 3, 0.01f);
  EXPECT_GT(LeafOf(1), LeafOf(2));
  segments[0]->AnimateSillhouete(0);
  EXPECT_FLOAT_EQ(LeafOf(0), 1) << "from where the leaf was";
}

TEST_F(Stem, APokeDoesNotCutOffGrowing) {
  PottedPlantSegmentAnimationOverride clips;
  clips.growAnimation.high = Curve("linear 0:0.1 1:1");
  clips.pokeAnimation.tilt = Curve("0:0 0.1:9 0.5:0");
  segments[0]->SetAnimations(clips);
  segments[0]->Grow();
  segments[0]->AnimatePoke(1, 0);
  EXPECT_TRUE(segments[0]->IsGrowing());
  EXPECT_EQ(segments[0]->GetMovementRef(), 1) << "it is heard all the same";
  // 60 steps of 0.02 seconds make 1.2 seconds, a little more than the growth curve's one second.
  for (int i = 0; i < 60; ++i) Stack();
  EXPECT_FALSE(segments[0]->IsGrowing());
}
