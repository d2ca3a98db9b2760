// What a plant has from its parents, and what is kept of it.
#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>

#include "modules/Greenvat/plants/ApplicationDataManager.h"
#include "tests/engine/scene/SetField.h"

using namespace Greenvat;

namespace {

TEST(Breed, TheFirstCrossHasThePartnersWaysOnly) {
  engine::RandomSource random(3);
  BreedAttributes::Parent base, partner;
  base.species = 32;
  partner.species = 9;
  base.attributes.size = 0.9f;
  partner.attributes.size = -0.3f;
  partner.attributes.eyeSize = 1;
  for (int i = 0; i < 50; ++i) {
    BreedAttributes bred = BreedAttributes::Combine(base, partner, random);
    EXPECT_GE(bred.size, -0.6f);
    EXPECT_LE(bred.size, -0.15f);
    EXPECT_LE(bred.eyeSize, 1);
    EXPECT_EQ(bred.plantIdCurves, 9);
    EXPECT_FLOAT_EQ(bred.curveCombineValue, 0.6f);
  }
  base.isCrossBred = true;
  EXPECT_GE(BreedAttributes::Combine(base, partner, random).size, 0.3f) << "later ones keep their own, too";
}

TEST(Breed, ColoursLieBetweenThoseOfTheParents) {
  struct Case {
    int base, partner, mixed;
  };
  for (const Case& c : {Case{3, 3, 3}, {2, 6, 4}, {0, 10, 11}, {10, 0, 11}})
    EXPECT_EQ(ApplicationDataManager::NewColorSetIndex(c.base, c.partner, 12), c.mixed)
        << c.base << " " << c.partner;
}

TEST(Pot, GrowsByTheClockUpToItsHeight) {
  struct Case {
    int32_t level;
    int64_t waited;
    int32_t grown;
    int64_t left;  // seconds towards the next level
  };
  for (const Case& c : {Case{0, 30, 0, 30},
                        {0, 31, 1, 1},
                        {0, 100, 2, 10},
                        {11, 61440, 11, 61440},
                        {12, 86401, 13, 1},
                        {0, -50, 0, 0},
                        {5, 100000000, 20, 0}}) {
    PotSaveData pot;
    pot.PlantNew(7, c.level, 1000000);
    pot.UpdateGrowthProgressBasedOnTime(1000000 + c.waited, 20);
    EXPECT_EQ(pot.growthProgress, c.grown) << c.level << " " << c.waited;
    const int64_t now = 1000000 + c.waited;
    EXPECT_TRUE(c.grown == 20 || now - pot.lastGrownTimestamp == c.left) << c.level << " " << c.waited;
  }
}

struct Garden : testing::Test {
  Garden() {
    std::string name = (std::filesystem::temp_directory_path() / "garden-XXXXXX").string();
    folder = mkdtemp(name.data());
    std::vector<PlantBlueprint> plants(3);
    for (size_t i = 0; i < 3; ++i) {
      plants[i].type = i == 0 ? 32 : i == 1 ? 9 : 34;
      plants[i].colorSetIndex = static_cast<int32_t>(i);
    }
    plants[1].blobAccessory = 13;
    plants[2].crossBreedA = 32;
    plants[2].crossBreedB = 9;
    SetField(hub, "m_Plants", plants);
    SetField(hub, "m_ColorSets", std::vector<ColorSet>(12));
  }
  ~Garden() override { std::filesystem::remove_all(folder); }
  std::string file() const { return folder + "/a/application.data"; }
  std::string folder;
  PlantHub hub;
};

TEST_F(Garden, KeepsThoseInPotsHoweverManyAreBred) {
  ApplicationDataManager data(hub, file());
  auto breed = [&] {
    return data.CreateNewCrossBreed(data.GetCurrentPlantId(), data.GetOrCreatePlantIDForType(9));
  };
  const int32_t potted = breed(), other = breed();
  data.Pots().at(1).PlantNew(potted, 3, Timestamp::Now());
  for (int i = 0; i < 9; ++i) breed();
  EXPECT_NE(data.GetDataForPlantId(potted), nullptr);
  EXPECT_EQ(data.GetDataForPlantId(other), nullptr);
  EXPECT_EQ(data.LatestCrossBreeds().size(), 4u) << "the latest three, too";
  data.SaveData();
  ApplicationDataManager again(hub, file());
  EXPECT_EQ(again.Pots().at(1).plantID, potted);
  EXPECT_NE(again.GetDataForPlantId(potted), nullptr);
}

TEST_F(Garden, KeepsWhatWasBred) {
  int32_t bred = 0;
  {
    ApplicationDataManager data(hub, file());
    EXPECT_TRUE(data.IsPlantTypeUnlocked(32) && data.IsPlantTypeUnlocked(9) && !data.IsPlantTypeUnlocked(34));
    EXPECT_EQ(hub.EvolutionOf(9, 32)->type, 34);
    data.UnlockPlant(34);
    for (int i = 0; i < 6; ++i) {
      bred = data.CreateNewCrossBreed(data.GetCurrentPlantId(), data.GetOrCreatePlantIDForType(9));
      data.SetCurrentPlantId(bred);
    }
    data.SaveData();
  }
  ApplicationDataManager again(hub, file());
  EXPECT_TRUE(again.IsPlantTypeUnlocked(34));
  ASSERT_NE(again.GetDataForPlantId(bred), nullptr);
  EXPECT_EQ(again.GetCurrentPlantId(), bred);
  EXPECT_EQ(again.GetDataForPlantId(bred)->blobAccessories.size(), 5u);
  EXPECT_LE(again.LatestCrossBreeds().size(), 4u);

  again.SaveData();
  std::ofstream(file()) << "no plants";
  EXPECT_EQ(ApplicationDataManager(hub, file()).GetCurrentPlantId(), bred) << "the copy from before is read";
  std::ofstream(file() + ".bak") << "no plants";
  EXPECT_EQ(ApplicationDataManager(hub, file()).GetDataForPlantId(1)->baseType, 32) << "it begins anew";
}

}  // namespace
