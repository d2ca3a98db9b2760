/*
 * Cuts, seasons, fries and reshapes a food lying on a board, and checks that area and taste are
 * shared out rightly between the pieces. The fixture builds a blueprint from a text, makes a food
 * of it, lays it on a Station and runs frames, so each test starts from the same food around the
 * origin. Taste is read through Morsel, the type the customers' judgement works on.
 */
#include "modules/RollmiraFlat/customers/Taste.h"
#include "modules/RollmiraFlat/food/Extrusion.h"
#include "modules/RollmiraFlat/food/Food.h"
#include "modules/RollmiraFlat/stations/Station.h"
#include "tests/engine/scene/WorldTest.h"
#include "toolkit/loop/RootBehaviour.h"

using namespace engine;
using namespace RollmiraFlat;

struct Kitchen : Toolkit::RootBehaviour<Kitchen> {};

// Two wide and one high, on a board.
struct FoodTest : WorldTest {
  Ref<Food> food;
  static Ref<FoodBlueprint> MakeBlueprint() {
    Toolkit::FoodText text;
    text.parts.emplace_back().ReadText("box FF0000 size 2,1,1");
    text.inside.emplace_back().ReadText("shell 00FF00");
    text.cell = 0.1f;
    Ref<FoodBlueprint> blueprint = MakeAsset<FoodBlueprint>();
    blueprint->displayMesh = MakeAsset<Toolkit::FoodMesh>(Toolkit::MakeFood(text));
    return blueprint;
  }
  void SetUp() override {
    WorldTest::SetUp();
    SceneObject::Create("Kitchen")->Add<Kitchen>();
    Ref<FoodBlueprint> blueprint = MakeBlueprint();
    Ref<Station> board = SceneObject::Create("Board")->Add<Station>();
    board->size = {6, 4};
    food = Food::Make(blueprint, {});
    food->LieOn(*board, board->Owner(), {});
    Frames(60);
  }
  // Puts the food's effects in a Morsel with no type and no contents, so that Morsel does the
  // adding up.
  static float Amount(const Ref<Food>& food, FoodEffect effect) {
    return Morsel{FoodType::None, food->FoodAffectances(), {}}.Amount(effect);
  }
};

TEST_F(FoodTest, PiecesKeepWhatIsOnThem) {
  food->Fry(0.4f);
  // The cut at x 0.3 runs between the two seasonings, so each must end up on one piece, while the
  // frying has no place and goes to both at full strength.
  food->Season(nullptr, Color::White(), {{FoodEffect::Salt, 1}}, {-0.8f, 0});
  food->Season(nullptr, Color::White(), {{FoodEffect::Spicy, 2}}, {0.8f, 0});
  float area = food->Area();
  Ref<Food> right = food->CutInTwo({0.3f, -2}, {0.3f, 2});
  ASSERT_TRUE(right);
  EXPECT_NEAR(food->Area() + right->Area(), area, 1e-3f);
  EXPECT_GT(food->Area(), right->Area());
  Frames(60);
  EXPECT_LT(food->Owner().Position().x, 0.3f) << "they part";
  EXPECT_GT(right->Owner().Position().x, 0.3f);
  EXPECT_EQ(Amount(food, FoodEffect::Salt), 1);
  EXPECT_EQ(Amount(food, FoodEffect::Spicy), 0);
  EXPECT_EQ(Amount(right, FoodEffect::Spicy), 2);
  for (const Ref<Food>& piece : {food, right}) EXPECT_FLOAT_EQ(Amount(piece, FoodEffect::Burnt), 0.4f);
}

TEST_F(FoodTest, AKnifeBesideItCutsNothing) {
  float area = food->Area();
  EXPECT_FALSE(food->CutInTwo({3, -2}, {3, 2}));
  EXPECT_EQ(food->Area(), area);
}

TEST_F(FoodTest, ABodyIsCutWhereTheKnifeWent) {
  EXPECT_NEAR(food->Area(), 2, 0.1f);
  Ref<Food> right = food->CutInTwo({0.5f, -2}, {0.5f, 2});
  ASSERT_TRUE(right);
  EXPECT_NEAR(food->Area(), 1.5f, 0.1f);
  // The food reaches from -1 to 1, so a cut at 0.5 leaves middles at (-1 + 0.5) / 2 = -0.25 and
  // (0.5 + 1) / 2 = 0.75.
  EXPECT_NEAR(food->Owner().Position().x, -0.25f, 0.1f);
  EXPECT_NEAR(right->Owner().Position().x, 0.75f, 0.1f);
  // The slice is 0.5 wide but 1 high and 1 deep; tipped over, it shows a face of 1 by 1.
  EXPECT_NEAR(right->Area(), 1, 0.15f) << "the slice lies on its side";
}

TEST_F(FoodTest, SqueezedFoodTastesTheSame) {
  food->Fry(0.3f);
  food->Season(nullptr, Color::White(), {{FoodEffect::Salt, 1}}, {});
  Ref<FoodBlueprint> blueprint = MakeBlueprint();
  blueprint->displayMesh = Extrusion{3, 1, 0}.Make(*blueprint->displayMesh, food->Look());
  Ref<Food> shaped = food->Remade(blueprint, {});
  EXPECT_NEAR(shaped->Size().x, 3, 0.1f);
  for (FoodEffect effect : {FoodEffect::Salt, FoodEffect::Burnt, FoodEffect::Warm})
    EXPECT_FLOAT_EQ(Amount(shaped, effect), Amount(food, effect));
}
