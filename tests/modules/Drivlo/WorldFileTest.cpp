// The file of a child's world.
#include <gtest/gtest.h>

#include "modules/Drivlo/saves/WorldSaveContainer.h"

using namespace engine;
using namespace Drivlo;

// The house has values that are hard to write: signs that XML must escape, floats that need many
// digits, and one small enough for an exponent. The pin keeps its defaults, so both kinds go
// through the file.
static WorldSaveContainer Village() {
  WorldSaveContainer world;
  QVItemConfig house, pin;
  house.prefabName = {"House", "House <&> Barn"};
  house.prefabIndex = 1;
  house.useCustomScale = true;
  house.customScale = 0.1f;
  house.customScaleArray = {1.23456776f, 1e-5f};
  house.position = {-61.27f, 0, 1.0f / 3};
  house.rotation = Quaternion::Euler(0, 215, 0);
  pin.prefabName = {"Pin"};
  world.itemConfigs = {house, pin};
  world.carPosition = {4, 0.25f, -9};
  world.carRotation = Quaternion::Euler(0, 90, 0);
  return world;
}

// Positions and scales are compared exactly, so the text must hold enough digits to give back the
// same float. Angles get a tolerance because they pass through a quaternion.
TEST(WorldFile, ComesBackExactlyAsItWas) {
  std::string text = Village().ToText();
  WorldSaveContainer back = WorldSaveContainer::FromText(text);
  ASSERT_EQ(back.itemConfigs.size(), 2u);
  const QVItemConfig &house = back.itemConfigs[0], &pin = back.itemConfigs[1];
  // prefabIndex is 1, so the name is the second of the two.
  EXPECT_EQ(house.Name(), "House <&> Barn");
  EXPECT_EQ(house.customScaleArray, (std::vector<float>{1.23456776f, 1e-5f}));
  EXPECT_EQ(house.position.x, -61.27f);
  EXPECT_EQ(house.position.z, 1.0f / 3);
  EXPECT_NEAR(house.rotation.EulerAngles().y, 215, 0.01);
  EXPECT_FALSE(pin.useCustomScale);
  EXPECT_EQ(back.carPosition.z, -9);
  EXPECT_NEAR(back.carRotation.EulerAngles().y, 90, 0.01);
}

TEST(WorldFile, IsWrittenAsOthersReadIt) {
  std::string text = WorldSaveContainer().ToText();
  // Before the root element stand the three bytes of the UTF-8 byte order mark, the XML
  // declaration and a line break, and nothing else.
  EXPECT_EQ(text.substr(0, text.find("<WorldSave")),
            "\xEF\xBB\xBF<?xml version=\"1.0\" encoding=\"utf-8\"?>\n");
  // An empty list is one closed element, and zero is written without a decimal point.
  EXPECT_NE(text.find("\n  <ItemConfigs />\n  <CarPosition>\n    <x>0</x>\n"), std::string::npos) << text;
  EXPECT_TRUE(text.ends_with("</WorldSaveContainer>")) << text;
  EXPECT_NE(Village().ToText().find("<float>1E-05</float>"), std::string::npos);
}

TEST(WorldFile, AnyDamageIsFoundBeforeAnythingIsBuilt) {
  std::string whole = Village().ToText(), number = whole;
  // The number still begins with a readable -6. A reader that stops at the first wrong letter
  // would accept it and move the house, so the whole text of a number has to count.
  number.replace(number.find("-61.27"), 6, "-6nan7");
  for (const std::string& text :
       {std::string(), std::string("<Garden/>"), whole.substr(0, whole.size() / 2), number})
    EXPECT_THROW(WorldSaveContainer::FromText(text), std::runtime_error) << text;
  // Elements that are left out are no damage: the file is read, and customScale keeps its default
  // of 1. The item itself is not valid, as index 7 points past an empty list of names.
  QVItemConfig item = WorldSaveContainer::FromText(
                          "<WorldSaveContainer><ItemConfigs><ItemConfig><PrefabIndex>7</PrefabIndex>"
                          "</ItemConfig></ItemConfigs></WorldSaveContainer>")
                          .itemConfigs.at(0);
  EXPECT_FALSE(item.IsValid());
  EXPECT_EQ(item.customScale, 1);
}
