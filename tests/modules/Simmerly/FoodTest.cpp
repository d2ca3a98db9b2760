/*
 * Drives the kitchen's food from single slices up to whole gestures: foods are cut, joined, pulled
 * apart, cooked, spiced and tasted, and water, trails and the clock are checked beside them. A
 * FoodInstance holds hull, mesh, taste and cooking state; a FoodGameObject puts a root instance
 * into the world, and joined instances hang on that root and are reached through its Root methods.
 * FoodTest builds foods that start from one shared block mesh, and FingersTest adds camera, router
 * and controllers so that touches can be given in world units.
 */
#include "engine/core/Random.h"
#include "engine/core/Type.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/render/Display.h"
#include "modules/Simmerly/effects/TimeTrailRenderer.h"
#include "modules/Simmerly/food/FoodController.h"
#include "modules/Simmerly/guests/CharacterFoodEvaluation.h"
#include "modules/Simmerly/gui/GUIController.h"
#include "modules/Simmerly/kitchen/ToolRootController.h"
#include "modules/Simmerly/spare/FoodPointsDraw.h"
#include "modules/Simmerly/spare/Snapping.h"
#include "modules/Simmerly/spare/TrailPool.h"
#include "modules/Simmerly/tools/BoilerController.h"
#include "tests/engine/scene/WorldTest.h"
#include "toolkit/physics2d/B2DWorld.h"
#include "toolkit/touch/RoradeVoriz.h"
#include "tools/author/ReadAsset.h"

using namespace engine;
using namespace Simmerly;

struct FoodTest : WorldTest {
  Ref<FoodInstance> food;
  void SetUp() override {
    WorldTest::SetUp();
    SceneObject::Create("world")->Add<Toolkit::SimmerlyB2DWorld>();
    food = Make(FoodType::FISH);
  }
  // Two units long and one high.
  static Ref<Toolkit::FoodMesh> Block() {
    // Lives on the heap and is not deleted, so no destructor runs for it when the program ends.
    // The first caller reads the asset, and the later ones get the same mesh, which is why
    // painting a food must not write to it.
    static Ref<Toolkit::FoodMesh>& block = *new Ref<Toolkit::FoodMesh>;
    if (block) return block;
    Types::AddFolders();
    block = author::ReadAsset("foods", "Block.asset").As<Toolkit::FoodMesh>();
    block->MakeNow();
    return block;
  }
  static Ref<FoodBlueprint> Kind(FoodType type) {
    Ref<FoodBlueprint> kind = MakeAsset<FoodBlueprint>();
    kind->Type = type;
    kind->DisplayMesh = Block();
    return kind;
  }
  static Ref<FoodInstance> Make(FoodType type) { return FoodInstance::Create(Kind(type), 1); }
};

TEST_F(FoodTest, TwoPiecesHaveTheAreaOfTheWhole) {
  const std::pair<Vector2, Vector2> strokes[] = {
      {{5, 8}, {5, 6}}, {{4.6f, 6}, {5.6f, 8}}, {{3, 7.1f}, {7, 6.9f}}};
  for (auto [from, to] : strokes) {
    Ref<FoodGameObject> whole = FoodGameObject::Create(Make(FoodType::FISH), {5, 7});
    whole->Instance->ApplyToolEffect(0.7f, ToolEffect::FRYING);
    float area = whole->HullArea();
    // A stroke ends where it ends: moved by 9, the third runs from (12, 7.1) to (16, 6.9), and its
    // line carried on to x = 5 would pass at y = 7.45, within the food.
    EXPECT_EQ(whole->Cut(from + Vector2(9, 0), to + Vector2(9, 0)), nullptr) << "beside it";
    Ref<FoodGameObject> half = whole->Cut(from, to);
    ASSERT_TRUE(half);
    EXPECT_NEAR(whole->HullArea() + half->HullArea(), area, 1e-3f);
    EXPECT_GT(std::min(whole->HullArea(), half->HullArea()), 0.5f);
    EXPECT_GT(Distance(whole->GetCenterInWorld(), half->GetCenterInWorld()), 0.4f);
    EXPECT_FLOAT_EQ(half->Instance->Fryed, 0.7f) << "both are as fried as the whole was";
    EXPECT_TRUE(half->Instance->Sliced && whole->Instance->Sliced);
    EXPECT_EQ(half->Instance->OriginInstanceID, whole->Instance->OriginInstanceID);
  }
}

TEST_F(FoodTest, TooSmallPiecesStayOnTheWhole) {
  food->SetHull({{0, 0}, {0, 1}, {1, 0}});
  Ref<FoodGameObject> whole = FoodGameObject::Create(food, {});
  // The tip beyond x = 0.9 is a triangle with two sides of 0.1, so an area of 0.005. Cut refuses
  // that and must leave the hull as it was.
  EXPECT_EQ(whole->Cut({0.9f, -1}, {0.9f, 1}), nullptr);
  EXPECT_FLOAT_EQ(whole->HullArea(), 0.5f);
}

TEST_F(FoodTest, LeavesStayOnTheirSideOfACut) {
  Ref<FoodBlueprint> carrot = Kind(FoodType::CARROT), leaves = Kind(FoodType::TRASH);
  leaves->TrashOriginOffset = {-1.5f, 0};
  carrot->TrashBlueprints = {leaves};
  Ref<FoodGameObject> one = FoodGameObject::Create(FoodInstance::Create(carrot, 1), {}),
                      other = one->Cut({0, 1}, {0, -1});
  ASSERT_TRUE(other);
  for (Ref<FoodInstance> piece : {one->Instance, other->Instance}) {
    // Which half stays and which is returned is left open; the centre tells them apart. The leaf
    // sits at -1.5, so it belongs to the left piece, and that piece's CutWay points right, toward
    // the cut.
    bool isLeft = piece->Center().x < 0;
    EXPECT_EQ(piece->AttachmentPoints.size(), isLeft ? 1 : 0);
    EXPECT_EQ(piece->CutWay.x > 0, isLeft) << "its inside shows where it was cut";
    EXPECT_EQ(piece->DisplayMesh->GetBounds().center.x < 0, isLeft);
  }
}

TEST_F(FoodTest, NothingIsLostByManyCuts) {
  std::vector<Ref<FoodInstance>> pieces{food};
  float area = food->HullArea;
  for (int i = 0; i < 300; ++i) {
    Ref<FoodInstance> piece = pieces[static_cast<size_t>(Random::Range(0, static_cast<int>(pieces.size())))];
    Vector2 way = Random::InsideCircle() * 9;
    // The stroke goes through the middle and up to 9 to either side. A null is no failure: a piece
    // too small to divide stays whole, which is why the count below asks for more than 20 and not
    // for 301.
    Ref<FoodInstance> other = piece->Slice(piece->Center() - way, piece->Center() + way);
    if (other) pieces.push_back(other);
  }
  EXPECT_GT(pieces.size(), 20);
  float sum = 0;
  for (const Ref<FoodInstance>& piece : pieces) {
    sum += piece->HullArea;
    Vector3 middle = piece->DisplayMesh->GetBounds().center;
    EXPECT_FALSE(piece->DisplayMesh->triangles[0].empty());
    EXPECT_LT(Distance(middle.XY(), piece->Center()), 0.25f) << "it is seen where it is felt";
  }
  EXPECT_NEAR(sum, area, 0.01f);
}

TEST_F(FoodTest, JoinedFoodStaysWhereItWasAndComesApartAgain) {
  SceneObject::Create("foods")->Add<FoodController>();
  Ref<FoodGameObject> table[] = {FoodGameObject::Create(Make(FoodType::FISH), {0, 0}, 10),
                                 FoodGameObject::Create(Make(FoodType::BREAD), {2, 0.2f}, -60, 0.5f),
                                 FoodGameObject::Create(Make(FoodType::MEAT), {2.3f, 1}, 100)};
  Ref<FoodInstance> pieces[3];
  Vector3 places[3];
  // Follows a marked point of a piece through its place in the root and the root's place in the
  // world, so it still works once the piece has no object of its own.
  auto placeOf = [&](int i) {
    return table[0]->Place().Point(pieces[i]->objectTransform.Point({0.5f, 0.2f}));
  };
  for (int i = 0; i < 3; ++i) {
    pieces[i] = table[i]->Instance;
    places[i] = table[i]->Place().Point({0.5f, 0.2f});
  }
  // The meat is root of the bread at first. When the fish takes the bread, that small tree has to
  // be turned so the fish becomes root of both, without anything moving.
  pieces[2]->AttachFood(*pieces[1], {2.2f, 0.6f}, 1);
  pieces[0]->AttachFood(*pieces[1], {1, 0.1f}, 2);  // the one in the middle: the last one turns over
  for (int i = 0; i < 3; ++i) {
    EXPECT_EQ(pieces[i]->rootFoodInstance, pieces[0].Get());
    EXPECT_LT(Distance(placeOf(i), places[i]), 1e-3f) << i;
  }
  EXPECT_EQ(pieces[0]->RootCountInstances(), 3);
  pieces[0]->RootApplyToolEffect(0.5f, ToolEffect::BAKEING);
  EXPECT_FLOAT_EQ(pieces[2]->Baked, 0.5f);

  // The stroke runs from 0.14 before the marked point of the meat to 0.7 beyond it in x and y, so
  // it meets the meat although Cut is called on the fish.
  Vector2 far = places[2].XY(), way(0.7f, 0.7f);
  Ref<FoodGameObject> half = table[0]->Cut(far - way * 0.2f, far + way);
  ASSERT_TRUE(half);
  EXPECT_EQ(half->Instance->OriginBlueprint->Type, FoodType::MEAT) << "the one below the stroke";
  EXPECT_EQ(pieces[0]->RootCountInstances(), 3) << "the other half goes on hanging there";

  pieces[1]->DetachAll();
  for (const Ref<FoodInstance>& piece : pieces) {
    EXPECT_TRUE(piece->IsRoot() && piece->Object);
    EXPECT_EQ(piece->RootCountInstances(), 1);
  }
  EXPECT_LT(Distance(pieces[1]->Object->Place().Point({0.5f, 0.2f}), places[1]), 1e-3f);
}

// Two foods in one; each has a point to spare.
TEST_F(FoodTest, TheNearestFreePointIsFoundInAllThatIsJoined) {
  SceneObject::Create("foods")->Add<FoodController>();
  Ref<FoodInstance> bread = Make(FoodType::BREAD);
  Ref<FoodGameObject> plate = FoodGameObject::Create(food, {}), other = FoodGameObject::Create(bread, {2, 0});
  food->AttachFood(*bread, {1, 0}, 0);
  EXPECT_FALSE(RootGetSnap(*food, {})) << "both points hold on to each other";
  for (FoodInstance* piece : {food.Get(), bread.Get()}) {
    piece->AttachmentPoints.push_back(std::make_unique<FoodAttachmentPoint>());
    piece->AttachmentPoints.back()->ownerInstance = piece;
  }
  // The foods lie at 0 and 2, so the border is at 1: 0.9 is nearer to the fish and 1.1 to the
  // bread.
  EXPECT_EQ(RootGetSnap(*food, {0.9f, 0})->ownerInstance, food.Get());
  EXPECT_EQ(RootGetSnap(*food, {1.1f, 0})->ownerInstance, bread.Get());
  // This one looks at a single food, so it stays with the fish even at the spot where the bread
  // lies.
  EXPECT_EQ(GetClosestAttachmentPoint(*food, {2, 0})->ownerInstance, food.Get());
  Ref<Mesh> lines = MakeAsset<Mesh>();
  lines->triangles = {{}};
  FoodPointsDraw::DebugGizmo(*food, *lines);
  // What is counted is line ends: 2 free points with 2 lines of 2 ends each make 8. The 2 points
  // used by the join bring another 8 in other colours, hence 16 positions.
  EXPECT_EQ(std::ranges::count(lines->colors, Color32(Color(0, 1, 0))), 8) << "two lines for each free point";
  EXPECT_EQ(lines->positions.size(), 16u);
}

// Two foods on the ground, a screen of 60 pixels a unit, and a tool that lets fingers join them.
struct FingersTest : FoodTest {
  Ref<FoodGameObject> left, right;
  void SetUp() override {
    FoodTest::SetUp();
    InputEvents::Reset();
    Display::SetSize(800, 600);
    auto camera = SceneObject::Create("camera")->Add<Camera>();
    // Half the height in units, so 600 pixels show 10 units, which gives the 60 pixels a unit that
    // Finger counts on.
    camera->orthographicSize = 5;
    camera->Owner().SetPosition({0, 0, -10});
    camera->Owner().SetTag("MainCamera");
    SceneObject::Create("router")->Add<Toolkit::SimmerlyRouter>();
    Ref<ToolRootController> tool = SceneObject::Create("tool")->Add<ToolRootController>();
    tool->Room = {-6, -4, 12, 9};
    tool->AttachingFoodEnabled = true;
    Ref<FoodController> foods = SceneObject::Create("foods")->Add<FoodController>();
    Frames(2);
    left = foods->CreateFood(Make(FoodType::FISH), nullptr, {-2, -3});
    right = foods->CreateFood(FoodInstance::Create(Kind(FoodType::BREAD), 2), nullptr, {2, -3});
    Frames(80);
  }
  static void Finger(int finger, TouchPhase phase, Vector2 at) {
    // World (0, 0) is the middle of the screen, so (-2, -3) becomes pixel (280, 120). The frame
    // afterwards lets the touch be handled before the next one comes.
    InputEvents::Touch(finger, phase, {400 + 60 * at.x, 300 + 60 * at.y});
    Frames(1);
  }
  static void Glide(int finger, Vector2 from, Vector2 to) {
    for (int i = 1; i <= 20; ++i)
      Finger(finger, TouchPhase::kMoved, Lerp(from, to, static_cast<float>(i) / 20));
  }
};

TEST_F(FingersTest, JoinFoodAndPullItApart) {
  Vector2 on = right->GetCenterInWorld(), over = left->GetCenterInWorld() + Vector2(1.2f, 0.3f);
  Finger(0, TouchPhase::kBegan, on);
  Glide(0, on, over);
  Frames(30);
  EXPECT_TRUE(right->IsAttaching());
  // Kept before the finger is lifted: joining does away with the right object, and the bread lives
  // on as an instance below the left one.
  Ref<FoodInstance> bread = right->Instance;
  Finger(0, TouchPhase::kEnded, over);
  Frames(2);
  EXPECT_FALSE(right);
  ASSERT_EQ(left->Instance->RootCountInstances(), 2);
  EXPECT_EQ(bread->rootFoodInstance, left->Instance.Get());

  Finger(0, TouchPhase::kBegan, left->GetCenterInWorld() - Vector2(0.5f, 0));
  Frames(60);
  Vector2 loaf = left->Place().Point(bread->objectTransform.Point(Vector3(bread->Center()))).XY();
  Finger(1, TouchPhase::kBegan, loaf);
  Frames(5);
  EXPECT_EQ(left->Instance->RootCountInstances(), 2) << "two fingers alone do nothing";
  Glide(1, loaf, loaf + Vector2(2, 1));
  EXPECT_EQ(left->Instance->RootCountInstances(), 1);
  ASSERT_TRUE(bread->Object);
  EXPECT_TRUE(bread->Object->Dragging() && left->Dragging()) << "each finger holds its own";
}

TEST_F(FingersTest, TakeWhatLiesBesideThemAndSwingItPastThem) {
  Vector2 end = left->GetCenterInWorld() - Vector2(1, 0);  // it is two long
  FoodController& foods = *FoodController::Instance();
  EXPECT_EQ(foods.HitTestPoint(end - Vector2(0.2f, 0)), left);
  EXPECT_FALSE(foods.HitTestPoint(end - Vector2(0.4f, 0)));
  Vector2 from = left->GetCenterInWorld(), to = from + Vector2(4, 3);
  Finger(0, TouchPhase::kBegan, from);
  Frames(30);
  Glide(0, from, to);
  // The food follows with weight: after 20 frames it still lags, then it must run past the finger
  // by more than 0.1 and settle within 0.2 of it. The finger stays down throughout.
  EXPECT_GT(Distance(left->GetCenterInWorld(), to), 0.5f) << "it is heavy";
  float farthest = 0;
  for (int i = 0; i < 120; ++i) {
    Frames(1);
    farthest = std::max(farthest, left->GetCenterInWorld().x);
  }
  EXPECT_GT(farthest, to.x + 0.1f);
  EXPECT_LT(std::abs(left->GetCenterInWorld().x - to.x), 0.2f) << "it comes to rest there";
}

// What a stroke meets first is cut. When it doesn't divide that, its neighbours are next, one by one.
TEST_F(FoodTest, AStrokeThatOnlyGrazesFoodTearsItsLeavesOff) {
  SceneObject::Create("foods")->Add<FoodController>();
  Ref<FoodBlueprint> carrot = Kind(FoodType::CARROT), top = Kind(FoodType::TRASH),
                     side = Kind(FoodType::TRASH);
  top->TrashOriginOffset = {-1.5f, 0};
  side->TrashOriginOffset = {-1.4f, 0};
  carrot->TrashBlueprints = {top, side};
  Ref<FoodGameObject> whole = FoodGameObject::Create(FoodInstance::Create(carrot, 1), {});
  EXPECT_FALSE(whole->DetachAll({0, 1}, {0, -1})) << "it divides the carrot";
  // The edge is at -1, so the stroke would take off a strip of 0.001, too little for a piece, yet
  // it touches the food and counts as grazing.
  const Vector2 from(-0.999f, 1), to(-0.999f, -1);
  EXPECT_FALSE(whole->Cut(from, to)) << "leaves aren't cut";
  EXPECT_TRUE(whole->DetachAll(from, to));
  ASSERT_EQ(whole->Instance->AttachmentPoints.size(), 1) << "a stroke takes one";
  EXPECT_TRUE(whole->DetachAll(from, to));
  EXPECT_FALSE(whole->Instance->GotAttachments());
  EXPECT_FALSE(whole->DetachAll(from, to));
}

TEST_F(FoodTest, EachShakeOfSpiceColoursItMore) {
  // Adds up the alpha of the vertex colours, which is 0 on bare food, so a growing sum means
  // stronger or wider cover.
  auto covered = [&] {
    int sum = 0;
    for (Color32 color : food->DisplayMesh->colors) sum += color.a;
    return sum;
  };
  int before = covered();
  for (int i = 0; i < 3; ++i) {
    food->RootAddSpiceSplat({1, 0, 0}, {0.5f, 0});
    EXPECT_GT(covered(), before);
    before = covered();
  }
  Ref<FoodGameObject> seen = FoodGameObject::Create(Make(FoodType::FISH), {});
  seen->Instance->RootAddSpiceSplat({1, 0, 0}, {});
  Frames(1);
  std::vector<Ref<MeshRenderer>> shown = seen->GetAllBelow<MeshRenderer>();
  EXPECT_TRUE(std::ranges::any_of(
      shown, [&](const auto& one) { return one->SharedMesh() == seen->Instance->DisplayMesh; }));
  Ref<FoodInstance> another = Make(FoodType::FISH);
  for (Color32 color : another->DisplayMesh->colors) ASSERT_EQ(color.a, 0) << "only this one";
}

TEST_F(FoodTest, TheTasteFollowsWhatWasDoneToIt) {
  CharacterFoodEvaluation taste;
  taste.Tastes = {{FoodType::FISH, 1, -1.5f}};
  EXPECT_EQ(taste.EveluateFood(*food), FoodValue::HATE) << "raw";
  EXPECT_EQ(taste.EveluateFood(*food, false), FoodValue::LIKE) << "as it will be";
  for (ToolEffect effect :
       {ToolEffect::FRYING, ToolEffect::BOILING, ToolEffect::BAKEING, ToolEffect::DEEP_FRYING}) {
    Ref<FoodInstance> cooked = Make(FoodType::FISH);
    // Warmth comes before like and love in the verdict, so the food has to cool down before the
    // effect of the cooking shows, and again after the next use of a tool.
    cooked->Heat = 0.5f;
    cooked->ApplyToolEffect(0.4f, effect);
    EXPECT_EQ(taste.EveluateFood(*cooked), FoodValue::WARM);
    cooked->CoolDown(1);
    EXPECT_EQ(taste.EveluateFood(*cooked), FoodValue::LIKE) << "neither raw nor done";
    cooked->ApplyToolEffect(0.1f, effect);
    cooked->CoolDown(1);
    EXPECT_EQ(taste.EveluateFood(*cooked), FoodValue::LOVE) << "done";
  }
  taste.Tastes = {{FoodType::FISH, -4}};
  EXPECT_EQ(taste.EveluateFood(*food), FoodValue::IGNORE);
}

TEST_F(FoodTest, SpicesMakeItBetterUntilTheyAreTooMuch) {
  CharacterFoodEvaluation taste;
  taste.Tastes = {{FoodType::FISH, 1.5f}};
  taste.SpiceValues = {0.5f, 0.5f, -1, 0.5f, 0.5f, 0.5f, 0.5f};
  const FoodValue tooMuch[] = {FoodValue::SALTY,    FoodValue::PEPPERY,  FoodValue::HOT,     FoodValue::SOUR,
                               FoodValue::CONFUSED, FoodValue::CONFUSED, FoodValue::CONFUSED};
  for (int i = 0; i < 7; ++i) {
    auto spice = static_cast<SpiceTaste>(i);
    // Salt runs on a scale five times as long. One quarter isn't noticed yet, 2.01 quarters are,
    // and 5.01 are too much; in salt that is 25, 50.25 and 125.25.
    float quarter = spice == SpiceTaste::SALT ? 25 : 5;
    Ref<FoodInstance> spiced = Make(FoodType::FISH);
    EXPECT_FALSE(spiced->AddSpiceTaste(spice, quarter));
    EXPECT_EQ(taste.EveluateFood(*spiced), FoodValue::LIKE) << i;
    spiced->AddSpiceTaste(spice, 1.01f * quarter);
    EXPECT_EQ(taste.EveluateFood(*spiced), i == 2 ? FoodValue::NEUTRAL : FoodValue::SUPER_LOVE) << i;
    // True is the news that it has just become full, so a later call gives false again.
    EXPECT_TRUE(spiced->AddSpiceTaste(spice, 3 * quarter)) << "full";
    EXPECT_EQ(taste.EveluateFood(*spiced), tooMuch[i]) << i;
    EXPECT_FALSE(spiced->AddSpiceTaste(spice, quarter)) << "it was full before";
  }
  for (int i = 0; i < 3; ++i) food->AddSpiceTaste(static_cast<SpiceTaste>(i), 100);
  EXPECT_EQ(taste.EveluateFood(*food), FoodValue::CONFUSED);
  for (int i = 3; i < 7; ++i) food->AddSpiceTaste(static_cast<SpiceTaste>(i), 1);
  EXPECT_EQ(taste.EveluateFood(*food), FoodValue::FAINT) << "some of everything";
}

TEST_F(FoodTest, ADrinkTastesOfAllThatIsInIt) {
  CharacterFoodEvaluation taste;
  taste.Tastes = {{FoodType::FISH, 2}, {FoodType::BROCCOLI, -6}};
  Ref<FoodInstance> broccoli = Make(FoodType::BROCCOLI);
  LiquidState juice;
  EXPECT_EQ(taste.EveluateDrink({}, juice), FoodValue::NEUTRAL);
  EXPECT_EQ(taste.EveluateDrink({food}, juice), FoodValue::LOVE);
  // The likings cancel out: 2 + 2 + 2 - 6 = 0.
  EXPECT_EQ(taste.EveluateDrink({food, food, food, broccoli}, juice), FoodValue::NEUTRAL);
  EXPECT_EQ(taste.EveluateDrink({broccoli}, juice), FoodValue::HATE) << "drinks aren't refused";
  juice.waterPercent = 0.5f;
  EXPECT_EQ(taste.EveluateDrink({food}, juice), FoodValue::LIKE) << "thin";
  juice.Tastes[static_cast<size_t>(SpiceTaste::LEMON)] = 1;
  EXPECT_EQ(taste.EveluateDrink({food}, juice), FoodValue::SOUR);
  std::vector<Ref<FoodInstance>> mixed{food, broccoli};
  for (FoodValue value : {FoodValue::CONFUSED, FoodValue::SPIT_OUT, FoodValue::SPIT_OUT, FoodValue::FAINT}) {
    // Each Make brings a blueprint of its own, so the corns add to the mixture one by one, from 3
    // foods to 6, unlike the same fish given three times above.
    mixed.push_back(Make(FoodType::CORN));
    EXPECT_EQ(taste.EveluateDrink(mixed, {}), value) << mixed.size() << " kinds";
  }
}

TEST_F(FoodTest, WhatHangsOnFoodIsCookedAndSpicedWithIt) {
  Ref<FoodBlueprint> carrot = Kind(FoodType::CARROT);
  carrot->TrashBlueprints = {Kind(FoodType::TRASH), Kind(FoodType::TRASH)};
  Ref<FoodInstance> whole = FoodInstance::Create(carrot, 1);
  whole->RootApplyToolEffect(0.6f, ToolEffect::FRYING);
  whole->RootAddSpiceTaste(SpiceTaste::KETCHUP, 3);
  int pieces = 0;
  whole->ForEachPiece([&](const FoodInstance& piece) {
    ++pieces;
    EXPECT_FLOAT_EQ(piece.Fryed, 0.6f);
    EXPECT_GT(piece.Heat, 0);
    EXPECT_GT(piece.Tastes[static_cast<size_t>(SpiceTaste::KETCHUP)], 0);
  });
  EXPECT_EQ(pieces, 3);
  EXPECT_EQ(whole->RootCountInstances(), 1) << "trash isn't eaten";
}

TEST_F(FoodTest, WaterFlowsWhereItWasStirred) {
  WaterCurrents water({1, 1}, 3);
  EXPECT_EQ(water.PosToForceIndex({1, 1}), 0u);
  EXPECT_EQ(water.PosToForceIndex({50, 2}), 2u) << "beyond the rim: the outer ring";
  // A thousand pushes of 100 may not build up: the force is held at a length of 2. The place asked
  // for last lies on the other side of the centre and must stay still.
  for (int i = 0; i < 1000; ++i) water.ApplyForceAt({100, 0}, {3.5f, 1.5f});
  EXPECT_LE(water.GetForce({3.5f, 1.5f}).Length(), 2.001f);
  EXPECT_EQ(water.GetForce({-1.5f, 1}).Length(), 0);
}

TEST_F(FoodTest, ARibbonFollowsForItsTime) {
  Ref<SceneObject> butter = SceneObject::Create("butter");
  Ref<TimeTrailRenderer> trail = butter->Add<TimeTrailRenderer>();
  for (int i = 0; i < 20; ++i) {
    butter->SetPosition({static_cast<float>(i), 0});
    Frames(1);
  }
  EXPECT_GT(trail->PointCount(), 15);
  // One frame with emit off ends the ribbon for good; switching it on again lets the old points
  // run out without adding new ones.
  trail->emit = false;
  Frames(1);
  trail->emit = true;
  Frames(100);
  EXPECT_EQ(trail->PointCount(), 0) << "once off, it never grows again";
}

TEST_F(FoodTest, TrailsAreLentAsLongAsTheyAreMoved) {
  Ref<SceneObject> original = SceneObject::Create("trail");
  original->Add<TrailRenderer>();
  Ref<SceneObject> holder = SceneObject::Create("pool");
  // Inactive while it is filled in, so the pool doesn't start before it has its Original and its
  // NullInstance.
  holder->SetActive(false);
  Ref<TrailPool> pool = holder->Add<TrailPool>();
  pool->Original = original->Add<PoolableTrail>();
  pool->NullInstance = SceneObject::Create("none")->Add<NullTrailPoolable>();
  holder->SetActive(true);
  Frames(1);
  Ref<FoodGameObject> fish = FoodGameObject::Create(food, {}), other = FoodGameObject::Create(food, {});
  Ref<PoolableTrail> trail = pool->GetInstance(fish->Owner()).As<PoolableTrail>();
  EXPECT_FLOAT_EQ(trail->Get<TrailRenderer>()->Style().width, 0.8f * food->Size().x);
  EXPECT_EQ(pool->GetInstance(other->Owner()), pool->NullInstance);
  // A move renews the loan for a frame. After the next frame, without a move, the trail is free
  // again.
  trail->UpdatePosition({1, 2, 0});
  Frames(1);
  EXPECT_EQ(trail->LentTo().Get(), &fish->Owner());
  Frames(1);
  // The NullInstance is asked to move for the other fish and hands back the trail that has become
  // free, now lent to that fish.
  pool->NullInstance->Lend(&other->Owner());
  EXPECT_EQ(pool->NullInstance.As<PoolableTrail>()->UpdatePosition({}), trail);
  EXPECT_EQ(trail->LentTo().Get(), &other->Owner());
}

TEST(KitchenClock, ShowsTheTime) {
  // The short hand goes 30 degrees an hour and half a degree a minute: 15:30 is 3.5 * 30 = 105.
  // Noon gives 360, not 0. The long hand goes 6 degrees a minute and leaves out the seconds, so 59
  // minutes and 59 seconds are 354.
  const struct {
    int hours, minutes, seconds;
    float shortHand, longHand;
  } cases[] = {{15, 30, 0, 105, 180}, {12, 0, 0, 360, 0}, {0, 30, 0, 15, 180}, {9, 59, 59, 299.99f, 354}};
  for (auto [hours, minutes, seconds, shortHand, longHand] : cases) {
    Vector2 angles = Simmerly::Clock::Angles((hours * 60 + minutes) * 60 + seconds);
    EXPECT_NEAR(angles.x, shortHand, 0.01f) << hours;
    EXPECT_FLOAT_EQ(angles.y, longHand) << hours;
  }
}
