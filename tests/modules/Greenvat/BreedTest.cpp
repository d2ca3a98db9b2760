// What a plant has from its parents, and what is kept of it.
#include <gtest/gtest.h>

#include <array>
#include <cstdlib>
#include <filesystem>
#include <fstream>

#include "modules/Greenvat/saves/ApplicationDataManager.h"
#include "tests/engine/scene/SetField.h"

using namespace Greenvat;

namespace {

TEST(Breed, TheFirstCrossHasThePartnersWaysOnly) {
  // A fixed seed, so that a failure can be repeated.
  engine::RandomSource random(3);
  BreedAttributes::Parent base, partner;
  base.species = 32;
  partner.species = 9;
  base.attributes.size = 0.9f;
  partner.attributes.size = -0.3f;
  partner.attributes.eyeSize = 1;
  for (int i = 0; i < 50; ++i) {
    BreedAttributes bred = BreedAttributes::Combine(base, partner, random);
    // The bounds are twice and half the partner's -0.3. The base's 0.9 would show at once as a
    // size above them.
    EXPECT_GE(bred.size, -0.6f);
    EXPECT_LE(bred.size, -0.15f);
    EXPECT_LE(bred.eyeSize, 1);
    EXPECT_EQ(bred.plantIdCurves, 9);
    EXPECT_FLOAT_EQ(bred.curveCombineValue, 0.6f);
  }
  base.isCrossBred = true;
  // By the partner's ways alone the size could be -0.15 at most, so 0.3 or more shows that a base
  // which is itself bred has its share.
  EXPECT_GE(BreedAttributes::Combine(base, partner, random).size, 0.3f) << "later ones keep their own, too";
}

TEST(Breed, ColoursLieBetweenThoseOfTheParents) {
  struct Case {
    int base, partner, mixed;
  };
  // The twelve sets form a ring and the mix lies midway on the shorter arc. Between 2 and 6 that
  // is 4; from 10 over 11 to 0 it is 11, where a plain mean would give 5. The order of the parents
  // doesn't matter.
  for (const Case& c : {Case{3, 3, 3}, {2, 6, 4}, {0, 10, 11}, {10, 0, 11}})
    EXPECT_EQ(ApplicationDataManager::NewColorSetIndex(c.base, c.partner, 12), c.mixed)
        << c.base << " " << c.partner;
}

TEST(Seedlings, AreThoseOfTheFigureUnlessTheSpeciesNamesOthers) {
  std::vector<SeedlingBlueprint> kinds(2);
  kinds[0].type = 42, kinds[0].group = "Tree";
  kinds[1].type = 44, kinds[1].group = "Fern";
  const engine::Ref<PlantHub> hub = engine::MakeAsset<PlantHub>();
  SetField(*hub, "m_Seedlings", kinds);
  PlantBlueprint species;
  species.name = "FernAutumn";
  // No seedling is named, so the group found in the species' name decides: Fern gives 44. A
  // seedlingType goes before that, and a special cross goes by the name of its original.
  EXPECT_EQ(hub->SeedlingOf(species).type, 44);
  species.seedlingType = 42;
  EXPECT_EQ(hub->SeedlingOf(species).type, 42);
  // Clears the seedlingType as well, which would otherwise decide the last case.
  species = {};
  species.name = "SpecialJapaneseAutumn";
  species.isSpecialCrossBreed = true;
  species.originalBlueprint = "FernAutumn";
  EXPECT_EQ(hub->SeedlingOf(species).type, 44);
}

TEST(Pot, GrowsByTheClockUpToItsHeight) {
  struct Case {
    int32_t level;
    int64_t waited;
    int32_t grown;
    int64_t left;  // seconds towards the next level
  };
  // Level 0 takes 30 seconds and each further level twice as long, but no more than a day. So 100
  // seconds are 30 + 60 with 10 left over. Level 11 takes 61440, and level 12 would take 122880
  // but is held to 86400. A level is reached when its time is exceeded, not when it is just met. A
  // clock that was set back by 50 seconds starts the count again from now.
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
    // At the full height of 20 the time left over has no meaning and isn't compared.
    EXPECT_TRUE(c.grown == 20 || now - pot.lastGrownTimestamp == c.left) << c.level << " " << c.waited;
  }
}

struct Garden : testing::Test {
  Garden() {
    // mkdtemp writes the folder's name over the six X in place, so it needs a string of its own
    // that can be changed.
    std::string name = (std::filesystem::temp_directory_path() / "garden-XXXXXX").string();
    folder = mkdtemp(name.data());
    std::vector<PlantBlueprint> plants(4);
    for (size_t i = 0; i < 4; ++i) {
      plants[i].type = std::array{32, 9, 34, 48}[i];
      plants[i].colorSetIndex = static_cast<int32_t>(i);
    }
    plants[1].blobAccessory = 13;
    // Type 34 is what 32 and 9 make together, and 48 is a special cross with its looks laid down
    // beforehand. The tests rely on these four types and on the order of the list.
    plants[2].crossBreedA = 32;
    plants[2].crossBreedB = 9;
    plants[0].name = "FlowerLily";
    plants[0].body = engine::SceneObject::Create("Lily");
    plants[3].isSpecialCrossBreed = true;
    plants[3].originalBlueprint = "FlowerLily";
    plants[3].crossBreedData.colorSetIndex = 7;
    plants[3].crossBreedData.breedAttributes.headSize = -0.7f;
    plants[3].crossBreedData.blobAccessories = {69, 69};
    plants[3].crossBreedData.eyeID = 71;
    SetField(hub, "m_Plants", plants);
    SetField(hub, "m_ColorSets", std::vector<ColorSet>(12));
  }
  ~Garden() override { std::filesystem::remove_all(folder); }
  // The folder "a" doesn't exist yet, so the first save has to make it.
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
  // Has to come before the nine further crosses, which push out whatever is neither in a pot nor
  // among the latest three. So potted stays and other goes.
  data.Pots().at(1).PlantNew(potted, 3, Timestamp::Now());
  for (int i = 0; i < 9; ++i) breed();
  EXPECT_NE(data.GetDataForPlantId(potted), nullptr);
  EXPECT_EQ(data.GetDataForPlantId(other), nullptr);
  EXPECT_EQ(data.LatestCrossBreeds().size(), 4u) << "the latest three, too";
  data.SaveData();
  ApplicationDataManager again(hub, file());
  EXPECT_EQ(again.Pots().at(1).plantID, potted);
  EXPECT_NE(again.GetDataForPlantId(potted), nullptr);
  // Even a file saved without pots must load with three.
  again.Pots().clear();
  again.SaveData();
  EXPECT_EQ(ApplicationDataManager(hub, file()).Pots().size(), 3u) << "whatever the file says";
}

TEST_F(Garden, KeepsWhatWasBred) {
  int32_t bred = 0;
  {
    ApplicationDataManager data(hub, file());
    EXPECT_TRUE(data.IsPlantTypeUnlocked(32) && data.IsPlantTypeUnlocked(9) && !data.IsPlantTypeUnlocked(34));
    // The parents are asked for the other way round than the species names them.
    EXPECT_EQ(hub.EvolutionOf(9, 32)->type, 34);
    data.UnlockPlant(34);
    // Each child is the base of the next cross, so the line is six generations deep, each with a
    // partner whose species has a blob accessory. The last plant is expected to carry five of
    // them.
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

  // This second save leaves a good copy in the .bak file. It must step in when the main file is
  // spoiled; with both spoiled, plant 1 is again of the first species, 32.
  again.SaveData();
  std::ofstream(file()) << "no plants";
  EXPECT_EQ(ApplicationDataManager(hub, file()).GetCurrentPlantId(), bred) << "the copy from before is read";
  std::ofstream(file() + ".bak") << "no plants";
  EXPECT_EQ(ApplicationDataManager(hub, file()).GetDataForPlantId(1)->baseType, 32) << "it begins anew";
}

TEST_F(Garden, WhoWasAtHandWhenTheAppEndedIsOneOfTheFound) {
  ApplicationDataManager data(hub, file());
  // The plant is made current without its species being unlocked. Loading has to make up for that.
  data.SetCurrentPlantId(data.GetOrCreatePlantIDForType(34));
  data.SaveData();
  EXPECT_TRUE(ApplicationDataManager(hub, file()).IsPlantTypeUnlocked(34));
}

// It counts as a species, and yet each of its plants is bred, all in the same way.
TEST_F(Garden, SpecialCrossBreedsAllComeOutAlike) {
  const PlantBlueprint& special = hub.BlueprintOf(48);
  // Type 48 has no body of its own, so it borrows that of the species named as its original.
  EXPECT_EQ(hub.BodyOf(special), hub.BlueprintOf(32).body);
  int32_t id = 0;
  {
    ApplicationDataManager data(hub, file());
    data.UnlockPlant(48);
    id = data.GetOrCreatePlantIDForType(48);
    data.SaveData();
  }
  const ApplicationDataManager again(hub, file());
  const PlantSaveData* plant = again.GetDataForPlantId(id);
  ASSERT_NE(plant, nullptr);
  EXPECT_TRUE(plant->isCrossBred && again.IsPlantTypeUnlocked(48));
  // Though marked as bred, it must not take one of the places among the latest crosses.
  EXPECT_FALSE(again.IsOneOfLatestCrossBreeds(id));
  // The 7 comes from the crossBreedData; the species' own colorSetIndex is 3.
  EXPECT_EQ(plant->colorSetIndex, 7);
  EXPECT_EQ(plant->breedAttributes.headSize, -0.7f);
  EXPECT_EQ(plant->blobAccessories, (std::vector<int32_t>{69, 69}));
  EXPECT_EQ(plant->eyeID, 71);
}

}  // namespace
