/*
 * Checks how a customer's tastes turn a stack of Morsels into a reaction and a whole plate into
 * another. GetReactions weighs what is bitten into, including the contents of rolls, while
 * GetPlateReaction goes by what shows from outside. Both read the preferences and effect limits
 * that SetUp fills in.
 */
#include <gtest/gtest.h>

#include "modules/RollmiraFlat/customers/Taste.h"

using namespace RollmiraFlat;
using Normal = CharacterFoodNormalReaction;
using Plate = CharacterPlateReaction;

struct TasteTest : testing::Test {
  CharacterTastePreference taste;
  const Morsel salmon{FoodType::SALMON, {}, {}}, rice{FoodType::RICE, {}, {}},
      plain{FoodType::AVOCADO, {}, {}}, mushroom{FoodType::MUSHROOM, {}, {}};
  // The spice adds up to 1 + 0.6 = 1.6, over the limit of 1.5, though neither part reaches it
  // alone.
  const Morsel hot{FoodType::RICE, {{FoodEffect::Spicy, 1}, {FoodEffect::Spicy, 0.6f}}, {}},
      burnt{FoodType::MUSHROOM, {{FoodEffect::Burnt, 1}}, {}};
  void SetUp() override {
    taste.foodPreferences = {{FoodType::SALMON, FoodPreferenceValue::Love},
                             {FoodType::RICE, FoodPreferenceValue::Like},
                             {FoodType::MUSHROOM, FoodPreferenceValue::WontEat}};
    taste.foodAffectanceLimits = {{FoodEffect::Burnt, 0.95f}, {FoodEffect::Spicy, 1.5f}};
  }
};

TEST_F(TasteTest, WhatIsInAStackDecidesTheReaction) {
  // One loved morsel by itself gives Like; with a liked one beside it the stack gives Love. Salmon
  // also makes up for one mushroom, and AVOCADO, which has no preference, is liked.
  const std::pair<std::vector<Morsel>, Normal> cases[] = {
      {{salmon}, Normal::Like},
      {{salmon, rice}, Normal::Love},
      {{rice, rice}, Normal::Like},
      {{plain}, Normal::Like},
      {{mushroom}, Normal::Dislike},
      {{burnt}, Normal::Hate},
      {{mushroom, mushroom}, Normal::Hate},
      {{mushroom, salmon}, Normal::Like},
  };
  for (size_t i = 0; i < std::size(cases); ++i)
    EXPECT_EQ(taste.GetReactions(cases[i].first).normalReaction, cases[i].second) << i;
}

TEST_F(TasteTest, ARollTastesOfWhatIsInside) {
  EXPECT_EQ(
      taste.GetReactions({{FoodType::NORI_SHEET, {}, {FoodType::RICE, FoodType::SALMON}}}).normalReaction,
      Normal::Love);
  EXPECT_EQ(
      taste.GetReactions({{FoodType::MUSHROOM, {}, {FoodType::MUSHROOM, FoodType::RICE}}}).normalReaction,
      Normal::Hate);
  EXPECT_EQ(taste.GetPlateReaction({{FoodType::SALMON, {}, {FoodType::MUSHROOM, FoodType::MUSHROOM}}}),
            Plate::Happy)
      << "nobody sees it";
}

TEST_F(TasteTest, HeatAddsUpToFire) {
  EXPECT_FALSE(taste.GetReactions({rice, salmon}).isSpicy);
  EXPECT_TRUE(taste.GetReactions({rice, hot}).isSpicy);
}

TEST_F(TasteTest, APlateIsJudgedAsAWhole) {
  EXPECT_EQ(taste.GetPlateReaction({}), Plate::Empty);
  EXPECT_EQ(taste.GetPlateReaction({salmon, rice, plain}), Plate::Happy);
  EXPECT_EQ(taste.GetPlateReaction({salmon, rice, hot}), Plate::Unsure) << "a third of it is too hot";
  EXPECT_EQ(taste.GetPlateReaction({salmon, rice, rice, rice, hot}), Plate::Indifferent)
      << "a fifth is neither";
  // Two of three are unwanted here, which gives the same answer as one of three above.
  EXPECT_EQ(taste.GetPlateReaction({salmon, mushroom, mushroom}), Plate::Unsure);
}
