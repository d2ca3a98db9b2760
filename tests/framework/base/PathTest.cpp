// Places on paths, smooth and straight.
#include "framework/base/curves/CubicBezierPath.h"
#include "framework/base/spare/PathBody.h"
#include "framework/base/spare/SplinePathFlattener.h"
#include "tests/engine/scene/WorldTest.h"

using namespace engine;
using namespace MirelPaths;

namespace {

// A corner, with a vertex that occurs twice: (0,0) (3,0) (3,0) (3,4), moved by (10, 0).
class PathTest : public WorldTest {
 protected:
  // The points go in first, because the distances and tangents are worked out from them. The
  // distances are 0, 3, 3 and 7. The data isn't read from a file here, so OnLoaded is called by
  // hand once the lists are filled.
  void SetUp() override {
    WorldTest::SetUp();
    path = SceneObject::Create("Path")->Add<Path>();
    auto flattener = path->Owner().Add<SplinePathFlattener>();
    flattener->SetPathPoints({{0, 0}, {3, 0}, {3, 0}, {3, 4}});
    Ref<PathData> data = MakeAsset<PathData>();
    data->Vertices = flattener->PathPoints();
    data->Distances = flattener->SetDistances();
    data->Tangents = flattener->SetTangents();
    data->OnLoaded();
    path->SetData(data);
    path->Owner().SetPosition({10, 0, 5});
  }
  Ref<Path> path;
};

TEST_F(PathTest, PointsLieAtTheirDistances) {
  struct Case {
    float asked, distance;
    Vector2 position, tangent;
  };
  // Distances are limited to the path, from 0 to its length of 3 + 0 + 4 = 7, so -5 and 99 give
  // the two ends. At 3, on the doubled corner, the tangent is still that of the edge that arrives
  // there.
  for (const Case& c : {Case{-5, 0, {10, 0}, {1, 0}},
                        {1.5f, 1.5f, {11.5f, 0}, {1, 0}},
                        {3, 3, {13, 0}, {1, 0}},
                        {5, 5, {13, 2}, {0, 1}},
                        {99, 7, {13, 4}, {0, 1}}}) {
    PathPoint point = path->GetPointAt(c.asked);
    EXPECT_EQ(point.Distance, c.distance);
    EXPECT_EQ(point.Position(), c.position) << c.asked;
    EXPECT_EQ(point.Tangent(), c.tangent) << c.asked;
  }
  // A path without vertices gives the place of its own object instead of failing.
  path->SetData(MakeAsset<PathData>());
  EXPECT_EQ(path->GetPointAt(1).Position(), Vector2(10, 0));
}

TEST_F(PathTest, TheNearestPointIsFoundInThePathsOwnSpace) {
  // The data knows nothing of the object's position, so question and answer are both in local
  // space. The nearest place to (5,2) is (3,2) on the upright edge, 3 + 2 = 5 along the path.
  PathPoint point = path->Data()->GetClosestPointOnPath({5, 2});
  EXPECT_EQ(point.Position(), Vector2(3, 2));
  EXPECT_EQ(point.Distance, 5);
  // Once the point knows its path, Position adds the object's offset of (10, 0).
  point.Path = path;
  EXPECT_EQ(point.Position(), Vector2(13, 2));
  // (12,3) lies (-1,1) away from (13,2). The tangent there is (0,1) and the normal (-1,0), which
  // makes 1 along both.
  EXPECT_EQ(point.InverseTransformPoint({12, 3}), Vector2(1, 1));  // along the tangent, along the normal
}

TEST_F(PathTest, APairOfBodiesStaysOnThePath) {
  auto left = SceneObject::Create("l")->Add<PathBody>(), right = SceneObject::Create("r")->Add<PathBody>();
  auto pair = SceneObject::Create("pair")->Add<PathBodyTangent>();
  pair->SetBodies(left, right);
  left->SetPathPosition(path->GetPointAt(0.5f));
  right->SetPathPosition(path->GetPointAt(1.5f));
  EXPECT_EQ(pair->Midpoint(), Vector2(11, 0));
  EXPECT_EQ(pair->Normal(), Vector2(0, 1));
  pair->SetVelocity(-0.8f);
  // The left body at 0.5 would move to -0.3, so ApplyBounds returns 0.3 and takes it off the
  // speed, leaving -0.5 for both bodies. It must run before ApplyVelocity, or the left one would
  // pass the end.
  EXPECT_NEAR(pair->ApplyBounds(), 0.3f, 1e-6f);
  pair->ApplyVelocity();
  EXPECT_NEAR(left->PathPosition().Distance, 0, 1e-6f);
  EXPECT_NEAR(right->Owner().Position().x, 11, 1e-6f);
  pair->SetVelocity(1);
  EXPECT_EQ(pair->ApplyBounds(), 0);
  // The right body is at 1 and would reach 11, four beyond the end at 7, hence -4. A speed of 1
  // fits and needs no correction.
  pair->SetVelocity(10);
  EXPECT_NEAR(pair->ApplyBounds(), -4, 1e-6f);
}

// --- CubicBezierPath

using Type = CubicBezierPath::Type;

TEST(CubicBezierPathTest, ThePathGoesSmoothlyThroughItsPoints) {
  const std::vector<Vector3> knots{{0, 0}, {4, 0}, {4, 4}};
  for (Type type : {Type::Open, Type::Closed}) {
    CubicBezierPath path(knots, type);
    bool closed = type == Type::Closed;
    // Neighbouring segments share a knot, so each adds three control points to the first one: 2 *
    // 3 + 1 = 7 for the open path, and 3 * 3 + 1 = 10 for the closed one with its way back.
    EXPECT_EQ(path.GetNumControlVerts(), closed ? 10 : 7);
    EXPECT_EQ(path.GetNumCurveSegments(), closed ? 3 : 2);
    for (int i = 0; i < 3; ++i) EXPECT_EQ(path.GetPoint(static_cast<float>(i)), knots[i]);
    // No corner at a knot.
    Vector3 before = path.GetTangent(0.9999f).Normalized(), after = path.GetTangent(1.0001f).Normalized();
    EXPECT_GT(Dot(before, after), 0.9999f);
    // An open path stops at its ends, so 5 gives the same place as 2. A closed one goes round
    // every 3, so 4.5 is 1.5 and -1 is 2.
    EXPECT_EQ(path.GetPoint(closed ? 4.5f : 5), path.GetPoint(closed ? 1.5f : 2));
    EXPECT_EQ(path.GetPoint(-1), path.GetPoint(closed ? 2 : 0));
    EXPECT_NEAR(path.ComputeClosestParam({4.1f, 0}, 0.001f), 1, 0.05f);
  }
  // With two knots the inner control points lie a quarter of the way from each end.
  EXPECT_EQ(CubicBezierPath({{0, 0}, {4, 0}}).GetControlVerts(),
            (std::vector<Vector3>{{0, 0}, {1, 0}, {3, 0}, {4, 0}}));
  // Two knots in one place give no direction there.
  EXPECT_EQ(CubicBezierPath({{0, 0}, {1, 0}, {1, 0}, {2, 0}}).GetControlVerts()[4], Vector3(1, 0));
}

TEST(CubicBezierPathTest, PathsWithoutSegmentsAndSearchesWithoutEndAreHarmless) {
  // A single knot is refused, but a path made without knots is allowed and answers with the origin
  // and a length of 0.
  EXPECT_THROW(CubicBezierPath({{1, 1}}), std::invalid_argument);
  EXPECT_EQ(CubicBezierPath().GetPoint(3), Vector3());
  EXPECT_EQ(CubicBezierPath().ComputeApproxLength(), 0);
  // A tolerance of 0 can't be used to end the search by itself, yet the call must return. With
  // 1.1, wider than the whole range from 0 to 1, the middle is given back at once.
  EXPECT_NEAR(CubicBezierCurveUtil::GetClosestParam({4, 0}, {0, 0}, {1, 0}, {3, 0}, {4, 0}, 0), 1, 1e-5f);
  EXPECT_EQ(CubicBezierCurveUtil::GetClosestParam({4, 0}, {0, 0}, {1, 0}, {3, 0}, {4, 0}, 1.1f), 0.5f);
}

}  // namespace
