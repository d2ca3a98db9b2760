/*
 * Gives a customer a small list of likes and limits and checks how single stacks and whole plates
 * of food are judged. GetReactions looks into a stack, with the fillings of a roll, while
 * GetPlateReaction weighs the pieces on a plate against each other by what is seen of them. The
 * last test does without a list and asks the placeholder, which goes by the food types alone.
 */
#include <gtest/gtest.h>

#include "modules/Rollmira/customers/Taste.h"

using namespace Rollmira;
using engine::MakeAsset;
using Instance = engine::Ref<FoodInstance>;
using Normal = CharacterFoodNormalReaction;
using Plate = CharacterPlateReaction;

struct TasteTest : testing::Test {
  // Every piece gets a blueprint of its own. What is inside is given as remembered types only, as
  // if the pieces had been rolled in before.
  static Instance Piece(FoodType type, std::vector<FoodType> inside = {}) {
    engine::Ref<FoodBlueprint> kind = MakeAsset<FoodBlueprint>();
    kind->type = type;
    Instance piece = MakeAsset<FoodInstance>(kind);
    piece->rememberedFoodTypes = std::move(inside);
    return piece;
  }
  static Instance With(FoodType type, FoodEffect effect, float amount) {
    Instance piece = Piece(type);
    piece->AddFoodEffect(effect, amount);
    return piece;
  }
  // hot and burnt lie just above the limits set below: 1.6 against 1.5 and 1 against 0.95.
  // GoogleTest builds a new fixture for every test, so no test sees a change that another one has
  // made.
  const Instance salmon = Piece(FoodType::SALMON), rice = Piece(FoodType::RICE),
                 plain = Piece(FoodType::AVOCADO), mushroom = Piece(FoodType::MUSHROOM),
                 hot = With(FoodType::RICE, FoodEffect::Spicy, 1.6f),
                 burnt = With(FoodType::MUSHROOM, FoodEffect::Burnt, 1);
  CharacterTastePreference taste;
  void SetUp() override {
    // Avocado is left out on purpose: it stands for food that the customer has no opinion of.
    taste.foodPreferences = {{FoodType::SALMON, FoodPreferenceValue::Love},
                             {FoodType::RICE, FoodPreferenceValue::Like},
                             {FoodType::MUSHROOM, FoodPreferenceValue::WontEat}};
    taste.foodAffectanceLimits = {{FoodEffect::Burnt, 0.95f}, {FoodEffect::Spicy, 1.5f}};
  }
};

TEST_F(TasteTest, WhatIsInAStackDecidesTheReaction) {
  // The pairs show where the borders are: loved food alone is only liked and needs a second good
  // piece for love, and food without an opinion passes as liked. One mushroom is disliked, but a
  // burnt one or two of them are hated, and a salmon beside it makes up for it.
  const std::pair<FoodInstance::List, Normal> cases[] = {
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
  using enum FoodType;
  EXPECT_EQ(taste.GetReactions({Piece(NORI_SHEET, {RICE, SALMON})}).normalReaction, Normal::Love);
  // The mushrooms must still be found when they are wrapped up, and the rice between them doesn't
  // help.
  EXPECT_EQ(taste.GetReactions({Piece(MUSHROOM, {MUSHROOM, RICE})}).normalReaction, Normal::Hate);
  Instance roll = Piece(AVOCADO);
  // One salmon alone would give Like, as above. Love comes only if the same filling is counted
  // each time it is added.
  for (int i = 0; i < 2; ++i) roll->AddFilling(*salmon);
  EXPECT_EQ(taste.GetReactions({roll}).normalReaction, Normal::Love) << "two pieces count as two";
  // The same mushrooms would spoil a stack; on the plate only the salmon around them counts.
  EXPECT_EQ(taste.GetPlateReaction({Piece(SALMON, {MUSHROOM, MUSHROOM})}), Plate::Happy) << "nobody sees it";
}

TEST_F(TasteTest, HeatAddsUpToSmoke) {
  EXPECT_FALSE(taste.GetReactions({rice, salmon}).isSpicy);
  EXPECT_TRUE(taste.GetReactions({rice, hot}).isSpicy);
}

TEST_F(TasteTest, APlateIsJudgedAsAWhole) {
  // Shares of nothing can't be weighed, so the empty plate has an answer of its own.
  EXPECT_EQ(taste.GetPlateReaction({}), Plate::Empty);
  EXPECT_EQ(taste.GetPlateReaction({salmon, rice, plain}), Plate::Happy);
  // One bad piece of three is enough for doubt; below, one of five is too few for that, but still
  // too many for Happy.
  EXPECT_EQ(taste.GetPlateReaction({salmon, rice, hot}), Plate::Unsure) << "a third of it is too hot";
  EXPECT_EQ(taste.GetPlateReaction({salmon, rice, rice, rice, hot}), Plate::Indifferent)
      << "a fifth is neither";
  EXPECT_EQ(taste.GetPlateReaction({salmon, mushroom, mushroom}), Plate::Unsure);
}

TEST_F(TasteTest, WhoHasNoListYetDecidesByAFewFoods) {
  CharacterTastePreferencePlaceholder chance;
  // The salmon beside it doesn't save the chili, and a hated dish brings no super reaction.
  CharacterFoodReactions hated = chance.GetReactions({salmon, Piece(FoodType::RED_CHILI)});
  EXPECT_EQ(hated.normalReaction, Normal::Hate);
  EXPECT_TRUE(hated.isSpicy);
  EXPECT_EQ(hated.superReaction, CharacterFoodSuperReaction::None);
  CharacterFoodReactions sweet = chance.GetReactions({Piece(FoodType::STRAWBERRY)});
  // Love passes too; this relies on the order in which the reactions are declared.
  EXPECT_GE(sweet.normalReaction, Normal::Like);
  EXPECT_EQ(sweet.superReaction, CharacterFoodSuperReaction::Sunset);
}
