/*
 * Pins down small helpers by worked values: grids, enumerations, colours, rectangles, integer
 * pairs, curves and a pool that goes round. Most checks sit on an edge, such as a tie, a border or
 * a division by zero, where an innocent rewrite would change the result. The helpers that need
 * physics, a hierarchy or a camera are tested in SpareSceneTest, with a world around them.
 */
#include "engine/physics3d/Colliders3D.h"
#include "engine/physics3d/Rigidbody3D.h"
#include "tests/engine/scene/WorldTest.h"
#include "toolkit/spare/Annotations.h"
#include "toolkit/spare/CircularReusePool.h"
#include "toolkit/spare/ColorExtensions.h"
#include "toolkit/spare/CubicBezier.h"
#include "toolkit/spare/DirectionExtensions.h"
#include "toolkit/spare/NeatGrid.h"
#include "toolkit/spare/OnCollisionPlayAnimation.h"
#include "toolkit/spare/RandomValues.h"
#include "toolkit/spare/RectExtensions.h"
#include "toolkit/spare/SetRenderQuque.h"
#include "toolkit/spare/TransformExtensions.h"
#include "toolkit/spare/Vector2i.h"
#include "toolkit/spare/VectorSums.h"

using namespace engine;
using namespace Toolkit;

TEST(Spare, AGridKnowsItsCells) {
  const Ref<NeatGrid> grid = SceneObject::Create("Grid")->Add<NeatGrid>();
  // Three cells share the 10 units of each axis, from -5 to 5. The middle of the first one is -5 +
  // 10/6 = -10/3, and 5.1 is already outside.
  EXPECT_EQ(grid->EvaluateCellPositionFromIndex(0), Vector3(-10 / 3.f, -10 / 3.f, -10 / 3.f));
  EXPECT_EQ(grid->EvaluateCellIndexFromPosition({0, 0, 5.1f}), -1);
  for (int cell = 0; cell < grid->GetTotalCells(); ++cell)
    EXPECT_EQ(grid->EvaluateCellIndexFromPosition(grid->EvaluateCellPositionFromIndex(cell)), cell);
  EXPECT_EQ(grid->gridCells.size(), 27u);
}

TEST(Spare, DrawingOrdersHaveBands) {
  // A band starts at the highest of 0, 1000, 2000, 2450 and 3000 that isn't above the queue.
  for (const auto& [queue, band] :
       {std::pair{3001, 3000}, {2500, 2450}, {2449, 2000}, {1500, 1000}, {999, 0}})
    EXPECT_EQ(SetRenderQuque::StartOfBand(queue), band);
}

TEST(Spare, EnumerationsAreMasks) {
  enum class Side { kLeft, kRight, kTop };
  // The names begin at the given index, so that 1 leaves out the first.
  EXPECT_EQ(EnumMaskAttribute::Of<Side>(1).names, (std::vector<std::string>{"Right", "Top"}));
  EXPECT_EQ(EnumMaskAttribute::GetEnumIndex<Side>("Top"), 2);
  EXPECT_EQ(EnumMaskAttribute::GetEnumIndex<Side>("Bottom"), -1);
  EXPECT_TRUE(EnumMaskAttribute::EnumInMaskedAttribute(33, 2));
}

TEST(Spare, NumbersByAxisAndInRanges) {
  EXPECT_EQ(GetLonguestAxis(Vector3(1, 1, 0)), 1);
  // Signs count: -2 is the largest of the three. In a tie the later axis wins, as with (1, 1, 0)
  // and (2, 1, 2).
  EXPECT_EQ(GetLonguestAxis(Vector3(-5, -2, -9)), 1);
  EXPECT_EQ(GetLonguestAxis(Vector3(2, 1, 2)), 2);
  // Never negative for a positive divisor, unlike the % operator, which gives -1.
  EXPECT_EQ(Mod(-1, 3), 2);
  EXPECT_EQ(GetRangeStatus({0, 1}, 1), 1);
  // Only the way along the line from the first point to the second counts, not the distance of 5
  // to its side. The end itself is no longer between.
  EXPECT_FALSE(IsBetween({}, {1, 0}, {1, 5}));
  EXPECT_TRUE(IsBetween({}, {1, 0}, {0.9f, 5}));
  EXPECT_FALSE(IsNonAlignedRotation({0, 270, 95}));
  EXPECT_TRUE(IsNonAlignedRotation({0, 269, 0}));
  EXPECT_FALSE(IsValid({0, 0, 0, 0}));
}

TEST(Spare, OnlyAPartOfAListIsShuffled) {
  std::vector<int> list{0, 1, 2, 3, 4};
  // The end of 100 lies beyond the list and has to be cut to its size. Twenty rounds make it
  // unlikely that a wrongly moved element is missed.
  for (int i = 0; i < 20; ++i) ShuffleArray(list, 2, 100);
  // Both leading elements are checked at once: 0 * 10 + 1.
  EXPECT_EQ(list[0] * 10 + list[1], 1);
  EXPECT_TRUE(std::is_permutation(list.begin(), list.end(), std::vector{0, 1, 2, 3, 4}.begin()));
}

TEST(Spare, DirectionsHaveAnOpposite) {
  using enum Direction;
  for (const auto& [one, other] :
       {std::pair{Left, Right}, {Up, Down}, {UpLeft, DownRight}, {UpRight, DownLeft}}) {
    EXPECT_EQ(DirectionExtensions::OppositeDirection(one), other);
    EXPECT_EQ(DirectionExtensions::OppositeDirection(other), one);
  }
  EXPECT_EQ(DirectionExtensions::OppositeDirection(AllAxes), None);
  // On a diagonal the horizontal direction wins.
  EXPECT_EQ(DirectionExtensions::DirectionFromVector({-1, 1}), Left);
}

TEST(Spare, ColorsAreNumbersAndTexts) {
  // Red is in the highest byte and alpha in the lowest. The text keeps leading zeros and leaves
  // alpha out.
  const Color32 color = ColorExtensions::ColorFromInt(0x01A23344);
  EXPECT_EQ(color, Color32(0x01, 0xA2, 0x33, 0x44));
  EXPECT_EQ(ColorExtensions::ToInt(color), 0x01A23344u);
  EXPECT_EQ(ColorExtensions::ToHexString(color), "#01A233");
}

TEST(Spare, RectanglesMeet) {
  using R = RectExtensions;
  const Rect unit{0, 0, 1, 1};
  // A Rect holds position and size. Scale adds the factor times the size, half of it on either
  // side: the width becomes 1 + 2 = 3 and x becomes -1.
  EXPECT_EQ(R::Scale(unit, 2), Rect(-1, -1, 3, 3));
  EXPECT_EQ(R::Encapsulate(unit, Vector2(3, -1)), Rect(0, -1, 3, 2));
  EXPECT_FALSE(R::HitTest(unit, Vector2(1, 0.5f)));
  const Rect left{-1.1f, 0, 1, 1}, right{0.9f, 0, 1, 1};
  // The last argument moves both edges of the first rectangle to the left. With 0.2 it reaches
  // from -0.2 to 0.8 and meets left, which ends at -0.1, but not right, which starts at 0.9. With
  // 0.05 it is the other way round.
  EXPECT_TRUE(R::HitTest(unit, left, 0.2f) && R::HitTest(unit, right, 0.05f));
  EXPECT_FALSE(R::HitTest(unit, left, 0.05f) || R::HitTest(unit, right, 0.2f));
  // The point is within the square but 0.64 from its middle, outside the circle of radius 0.5.
  EXPECT_FALSE(R::HitTestCircular(unit, Vector2(0.05f, 0.05f)));
  // How far the first has to move to leave the second, which spans 0.5 to 2.5. Going right, its
  // left edge moves from 0 to 2.5; going left, its right edge moves from 1 to 0.5.
  EXPECT_FLOAT_EQ(R::Displacement(unit, {0.5f, 0, 2, 1}, {1, 0}), 2.5f);
  EXPECT_FLOAT_EQ(R::Displacement(unit, {0.5f, 0, 2, 1}, {-1, 0}), 0.5f);
}

TEST(Spare, PairsOfWholeNumbers) {
  // Dividing by zero gives 0 for that part instead of stopping the program.
  EXPECT_EQ(Vector2i(5, 5) / Vector2i(0, 2), Vector2i(0, 2));
  // x fills the upper half and y is added with its sign: -1 * 4294967296 - 2.
  EXPECT_EQ(Vector2i(-1, -2).ToInt64(), -4294967298);
  // Rounded down, not towards zero, so that -0.1 becomes -1.
  EXPECT_EQ(Vector2i(Vector2(2.9f, -0.1f)).ToString(), "(2,-1)");
}

TEST(Spare, APoolHandsItsThingsOutInTurn) {
  CircularReusePool<int> pool(3);
  int* first = &pool.Get();
  EXPECT_NE(&pool.Get(), first);
  EXPECT_NE(&pool.Get(), first);
  // Nothing was given back. The fourth Get simply starts over, so a holder can count on its thing
  // for only two further calls.
  EXPECT_EQ(&pool.Get(), first);
}

TEST(Spare, CurvesOfPlaces) {
  const CubicBezier2D arch{{0, 0}, {0, 1}, {1, 1}, {1, 0}};
  // The weights at the middle are 1/8, 3/8, 3/8 and 1/8, so y is 6/8 and x is 3/8 + 1/8.
  EXPECT_EQ(arch.Evaluate(0.5f), Vector2(0.5f, 0.75f));
}

class SpareSceneTest : public WorldTest {};

TEST_F(SpareSceneTest, AClipPlaysWhenSomethingBumpsIntoIt) {
  const Ref<SceneObject> bottle = SceneObject::Create("bottle"), seed = SceneObject::Create("seed");
  bottle->Add<BoxCollider3D>();
  auto ringing = bottle->Add<OnCollisionPlayAnimation>();
  ringing->targetAnimation = bottle->Add<Animation>();
  ringing->onCollisionAnimation = "Ring";
  auto ring = MakeAsset<AnimationClip>("Ring", std::vector<ClipTrack>());
  // Long enough for the clip to be still playing when it is looked at, however early the seed
  // lands.
  ring->SetLength(5);
  ringing->targetAnimation->AddClip(ring);
  seed->SetPosition({0, 1.5f});
  seed->Add<SphereCollider3D>();
  seed->Add<Rigidbody3D>();
  Frames(5);
  EXPECT_FALSE(ringing->targetAnimation->IsPlaying());
  Frames(60);
  EXPECT_TRUE(ringing->targetAnimation->IsPlaying("Ring"));
}

TEST_F(SpareSceneTest, ObjectsAreFoundByAPattern) {
  const Ref<SceneObject> hand = SceneObject::Create("Finger Hand"),
                         thumb = SceneObject::Create("Thumb", &*hand),
                         tip = SceneObject::Create("Finger 0", &*thumb),
                         finger = SceneObject::Create("Finger 1", &*hand);
  using T = TransformExtensions;
  // Depth first: the tip below the thumb comes before the finger, though it is deeper. The hand
  // itself matches too but is left out unless the last argument asks for it.
  EXPECT_EQ(T::FindAllMatchingRecursively(*hand, "^Finger"), (std::vector{tip, finger}));
  EXPECT_EQ(T::FindMatchingRecursively(*hand, "^Finger", true), hand);
  // Only direct children are searched. The tip has a digit as well but is a grandchild.
  EXPECT_EQ(T::FindMatchingInChildren(*hand, "[0-9]"), finger);
  EXPECT_EQ(T::FindMatchingRecursively(*hand, ""), nullptr);
}

TEST_F(SpareSceneTest, WhatACameraShowsHasBounds) {
  auto camera = SceneObject::Create("camera")->Add<Camera>();
  camera->SetAspect(2);
  camera->orthographic = false;
  camera->fieldOfView = 90;
  camera->farPlane = 10;
  const Bounds seen = CameraExtensions::GetFrustrumBounds(*camera);
  // At the far plane half the height is 10 * tan(45°) = 10 and half the width twice that. The box
  // starts at the near plane, 0.3.
  EXPECT_LT(Distance(seen.Min(), {-20, -10, 0.3f}), 1e-3f);
  EXPECT_LT(Distance(seen.Max(), {20, 10, 10}), 1e-3f);
  // Five units ahead the view is 10 wide to either side, so 9 is inside and 11 isn't.
  EXPECT_TRUE(CameraExtensions::IsPositionWithinFrustum(*camera, {9, 0, 5}));
  EXPECT_FALSE(CameraExtensions::IsPositionWithinFrustum(*camera, {11, 0, 5}));
}
