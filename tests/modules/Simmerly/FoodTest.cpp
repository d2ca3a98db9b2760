#include "engine/render/Mesh.h"
#include "modules/Simmerly/character/CharacterFoodEvaluation.h"
#include "modules/Simmerly/food/FoodGameObject.h"
#include "tests/engine/scene/WorldTest.h"
#include "toolkit/physics2d/B2DWorld.h"

using namespace engine;
using namespace Simmerly;

struct FoodTest : WorldTest {
  FoodInstance food;
  void SetUp() override {
    WorldTest::SetUp();
    SceneObject::Create("world")->Add<Toolkit::SimmerlyB2DWorld>();
    food.OriginBlueprint = MakeAsset<FoodBlueprint>();
    food.OriginBlueprint->Type = FoodType::FISH;
    food.OriginBlueprint->Texture =
        MakeAsset<Sprite>(MakeAsset<Texture>(200, 100, Color32(255, 255, 255, 255)));
  }
};

TEST_F(FoodTest, TwoPiecesHaveTheAreaOfTheWhole) {
  const Triangles triangles{{-1, -0.5f}, {-1, 0.5f}, {1, 0.5f}, {-1, -0.5f}, {1, 0.5f}, {1, -0.5f}};
  const std::pair<Vector2, Vector2> strokes[] = {
      {{5, 8}, {5, 6}}, {{4.6f, 6}, {5.6f, 8}}, {{3, 7.1f}, {7, 6.9f}}};
  for (auto [from, to] : strokes) {
    Ref<FoodGameObject> whole = FoodGameObject::Create(food, triangles, {5, 7});
    whole->Instance.ApplyToolEffect(0.7f, ToolEffect::FRYING);
    EXPECT_EQ(whole->Cut(from + Vector2(9, 0), to + Vector2(9, 0)), nullptr) << "beside it";
    Ref<FoodGameObject> half = whole->Cut(from, to);
    ASSERT_TRUE(half);
    EXPECT_NEAR(whole->HullArea() + half->HullArea(), 2, 1e-4f);
    EXPECT_GT(std::min(whole->HullArea(), half->HullArea()), 0.5f);
    EXPECT_GT(Distance(whole->GetCenterInWorld(), half->GetCenterInWorld()), 0.4f);
    EXPECT_FLOAT_EQ(half->Instance.Fryed, 0.7f) << "both are as fried as the whole was";
    EXPECT_TRUE(half->Instance.Sliced && whole->Instance.Sliced);
  }
}

TEST_F(FoodTest, TooSmallPiecesStayOnTheWhole) {
  Ref<FoodGameObject> whole = FoodGameObject::Create(food, {{0, 0}, {0, 1}, {1, 0}}, {});
  EXPECT_EQ(whole->Cut({0.9f, -1}, {0.9f, 1}), nullptr);
  EXPECT_FLOAT_EQ(whole->HullArea(), 0.5f);
}

TEST_F(FoodTest, TheTasteFollowsWhatWasDoneToIt) {
  CharacterFoodEvaluation taste;
  taste.Tastes = {{FoodType::FISH, 1, -1.5f}};
  EXPECT_EQ(taste.Evaluate(food), FoodValue::HATE) << "raw";
  for (ToolEffect effect :
       {ToolEffect::FRYING, ToolEffect::BOILING, ToolEffect::BAKEING, ToolEffect::DEEP_FRYING}) {
    FoodInstance cooked = food;
    cooked.Heat = 0.5f;
    cooked.ApplyToolEffect(0.4f, effect);
    EXPECT_EQ(taste.Evaluate(cooked), FoodValue::WARM);
    cooked.CoolDown(1);
    EXPECT_EQ(taste.Evaluate(cooked), FoodValue::LIKE) << "neither raw nor done";
    cooked.ApplyToolEffect(0.1f, effect), cooked.CoolDown(1);
    EXPECT_EQ(taste.Evaluate(cooked), FoodValue::LOVE) << "done";
  }
  taste.Tastes = {{FoodType::FISH, -4}};
  EXPECT_EQ(taste.Evaluate(food), FoodValue::IGNORE);
}

TEST_F(FoodTest, SpicesMakeItBetterUntilTheyAreTooMuch) {
  CharacterFoodEvaluation taste;
  taste.Tastes = {{FoodType::FISH, 1.5f}};
  taste.Spices = {0.5f, 0.5f, -1, 0.5f};
  const FoodValue tooMuch[] = {FoodValue::SALTY, FoodValue::PEPPERY, FoodValue::HOT, FoodValue::SOUR};
  for (int i = 0; i < 4; ++i) {
    FoodInstance spiced = food;
    spiced.AddSpiceTaste(static_cast<SpiceTaste>(i), 0.25f);
    EXPECT_EQ(taste.Evaluate(spiced), FoodValue::LIKE) << i;
    spiced.AddSpiceTaste(static_cast<SpiceTaste>(i), 0.25f);
    EXPECT_EQ(taste.Evaluate(spiced), i == 2 ? FoodValue::NEUTRAL : FoodValue::SUPER_LOVE) << i;
    spiced.AddSpiceTaste(static_cast<SpiceTaste>(i), 0.6f);
    EXPECT_EQ(taste.Evaluate(spiced), tooMuch[i]) << i;
  }
  for (int i = 0; i < 3; ++i) food.AddSpiceTaste(static_cast<SpiceTaste>(i), 1);
  EXPECT_EQ(taste.Evaluate(food), FoodValue::CONFUSED);
}

TEST_F(FoodTest, ADrinkTastesOfAllThatIsInIt) {
  CharacterFoodEvaluation taste;
  taste.Tastes = {{FoodType::FISH, 2}, {FoodType::BROCCOLI, -6}};
  FoodInstance broccoli;
  broccoli.OriginBlueprint = MakeAsset<FoodBlueprint>();
  broccoli.OriginBlueprint->Type = FoodType::BROCCOLI;
  EXPECT_EQ(taste.EvaluateDrink({}), FoodValue::NEUTRAL);
  EXPECT_EQ(taste.EvaluateDrink({food}), FoodValue::LOVE);
  EXPECT_EQ(taste.EvaluateDrink({food, food, food, broccoli}), FoodValue::NEUTRAL);
  EXPECT_EQ(taste.EvaluateDrink({broccoli}), FoodValue::HATE) << "drinks aren't refused";
  broccoli.AddSpiceTaste(SpiceTaste::LEMON, 1);
  EXPECT_EQ(taste.EvaluateDrink({food, broccoli}), FoodValue::SOUR);
}
