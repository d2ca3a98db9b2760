/*
 * Checks 3D raycasts, sphere casts and overlap queries against distances, normals and counts
 * worked out by hand. The tests change transforms, layers, sizes and meshes and ask again at once,
 * with no frame in between, so a query has to take in pending changes itself. Objects of one test
 * share one world, which is why the shapes under test stand far apart.
 */
#include <array>

#include "tests/engine/physics3d/Physics3DTest.h"

using namespace engine;

TEST_F(Physics3DTest, QueriesSeeWhatChangedALineEarlier) {
  // The direction has length 2, yet distances are expected in world units: from -5 to the box's
  // face at -0.5 is 4.5.
  Ray ray{{-5, 0, 0}, {2, 0, 0}};
  auto box = Box({0, 0, 0});
  EXPECT_EQ(Physics3D::Raycast(ray).collider, box.Get());
  box->Owner().SetPosition({0, 3, 0});
  EXPECT_FALSE(Physics3D::Raycast(ray));
  // Centred on y = 3 and 8 high, the box now reaches from -1 to 7 and is back in the ray's way.
  box->Owner().SetLocalScale({1, 8, 1});
  EXPECT_NEAR(Physics3D::Raycast(ray).distance, 4.5f, 1e-4f);
  // A quarter turn about z lays the long side along x, which leaves 2.5 to 3.5 in y: above the
  // ray.
  box->Owner().SetEulerAngles({0, 0, 90});
  EXPECT_FALSE(Physics3D::Raycast(ray));
  // Upright again, but with an edge towards the ray. Half the diagonal of a unit square is
  // sqrt(0.5), so the hit comes at about 4.293.
  box->Owner().SetEulerAngles({0, 45, 0});
  EXPECT_NEAR(Physics3D::Raycast(ray).distance, 5 - std::sqrt(0.5f), 1e-4f);
  box->Owner().SetLayer(7);
  EXPECT_TRUE(Physics3D::Raycast(ray, 100, {.layers = 1u << 7}));
  box->Owner().SetLayer(2);  // rays pass by
  EXPECT_FALSE(Physics3D::Raycast(ray));
  box->Owner().SetLayer(0);
  // The scale of 8 still counts: 0.1 * 8 is 0.8 high, from 2.6 to 3.4, and the ray at 0 misses.
  box->SetSize({1, 0.1f, 1});
  EXPECT_FALSE(Physics3D::Raycast(ray));
  box->SetSize({1, 1, 1});
  box->SetEnabled(false);
  EXPECT_FALSE(Physics3D::Raycast(ray));
  RaycastHit3D hit;
  EXPECT_TRUE(box->Raycast(ray, 100, hit));  // asked itself, a collider answers all the same
}

// Each shape against rays of which the answer is known.
TEST_F(Physics3DTest, RaysAndBallsMeetEachShapeWhereItIs) {
  struct Case {
    const char* name;
    Ref<Collider3D> collider;
    Ray ray;
    float radius, distance;  // below 0: no hit
    Vector3 normal;
  };
  auto capsule = At({40, 0, 0})->Add<CapsuleCollider3D>();
  capsule->SetDirection(CapsuleCollider3D::Axis::kX);
  capsule->SetHeight(4);
  auto wall = At({60, 0, 0})->Add<MeshCollider3D>();
  wall->SetSharedMesh(Wall(4));
  auto box = Box({0, 0, 0}, {2, 2, 2});
  auto ball = Ball({20, 0, 0}, 2);
  // A ball of radius 1 whose centre passes this far above the box's top touches the edge when it
  // is as far in front of it, at x = -1 - root. From -5 that is a way of 4 - root, and the normal
  // leans evenly to both sides.
  const float root = std::sqrt(0.5f);
  const Case cases[] = {
      {"box from far", box, {{0.3f, 0.2f, -1000}, {0, 0, 1}}, 0, 999, {0, 0, -1}},
      {"box slantwise", box, {{-3, 2, 0}, {1, -1, 0}}, 0, 2 * std::sqrt(2.0f), {-1, 0, 0}},
      {"past the box", box, {{0, 1.01f, -3}, {0, 0, 1}}, 0, -1, {}},
      {"away from the box", box, {{-3, 0, 0}, {-1, 0, 0}}, 0, -1, {}},
      {"out of the box", box, {{0, 0, 0}, {0, 0, 1}}, 0, -1, {}},
      {"a ball at the box's edge", box, {{-5, 1 + root, 0}, {1, 0, 0}}, 1, 4 - root, {-root, root, 0}},
      {"ball", ball, {{20, 9, 0}, {0, -1, 0}}, 0, 7, {0, 1, 0}},
      {"ball at ball", ball, {{20, 9, 0}, {0, -1, 0}}, 3, 4, {0, 1, 0}},
      {"capsule's side", capsule, {{41, 5, 0}, {0, -1, 0}}, 0, 4.5f, {0, 1, 0}},
      {"capsule's end", capsule, {{50, 0, 0}, {-1, 0, 0}}, 0, 8, {1, 0, 0}},
      {"mesh", wall, {{60.3f, 0.2f, -9}, {0, 0, 1}}, 0, 9, {0, 0, -1}},
      {"back of the mesh", wall, {{60.3f, 0.2f, 9}, {0, 0, -1}}, 0, -1, {}},
      {"ball at mesh", wall, {{60.3f, 0.2f, -9}, {0, 0, 1}}, 1, 8, {0, 0, -1}},
      {"ball past the mesh", wall, {{63.1f, 0.2f, -9}, {0, 0, 1}}, 1, -1, {}},
  };
  for (const Case& c : cases) {
    // With radius 0 the sphere cast stands in for a ray, so one call serves both kinds of case.
    RaycastHit3D hit = Physics3D::SphereCast(c.ray, c.radius);
    if (c.distance < 0) {
      EXPECT_FALSE(hit) << c.name;
      continue;
    }
    EXPECT_EQ(hit.collider, c.collider) << c.name;
    EXPECT_NEAR(hit.distance, c.distance, 2e-4f) << c.name;
    EXPECT_GT(Dot(hit.normal, c.normal), 0.999f) << c.name;
    // A range that ends just short of the known distance must find nothing; this also shows that
    // no other shape lies nearer on the way.
    EXPECT_FALSE(Physics3D::SphereCast(c.ray, c.radius, c.distance - 0.01f)) << c.name;
  }
}

TEST_F(Physics3DTest, MeshHitsTellTheTextureAndFollowTheMesh) {
  auto mesh = Wall(4);
  auto collider = At({0, 0, 5})->Add<MeshCollider3D>();
  collider->SetSharedMesh(mesh);
  // The wall is now 8 wide and 4 high, and depths in the mesh count three times.
  collider->Owner().SetLocalScale({2, 1, 3});
  for (int i = 0; i < 400; ++i) {  // corners and edges of triangles among them: no ray slips through
    // A grid of 20 by 20 points from 0.001 to 0.999, so the outermost rays still fall just inside
    // the rim.
    Vector2 uv((i % 20) / 19.0f * 0.998f + 0.001f, (i / 20) / 19.0f * 0.998f + 0.001f);
    RaycastHit3D hit = Physics3D::Raycast({{(uv.x - 0.5f) * 8, (uv.y - 0.5f) * 4, 0}, {0, 0, 1}}, 100);
    ASSERT_TRUE(hit) << i;
    EXPECT_NEAR(hit.distance, 5, 1e-4f);
    EXPECT_NEAR(Distance(hit.uv, uv), 0, 1e-4f);
    EXPECT_NEAR(hit.uv2.x, 1 - uv.x, 1e-4f);
  }
  collider->SetSharedMesh(Wall(4, 1));  // another mesh
  // The hump of 1 is stretched to 3 by the scale in z, so it stands at 5 - 3 = 2.
  EXPECT_NEAR(Physics3D::Raycast({{0, 0, 0}, {0, 0, 1}}).distance, 2, 1e-4f);
  // Moves each point 1.5 nearer in the world, from 2 to 0.5. The positions are written directly,
  // so Changed has to follow before the collider can be asked about them.
  for (Vector3& p : collider->SharedMesh()->positions) p.z -= 0.5f;
  collider->SharedMesh()->Changed();  // the same one, written anew
  EXPECT_NEAR(Physics3D::Raycast({{0, 0, 0}, {0, 0, 1}}).distance, 0.5f, 1e-4f);
  // A negative scale on one axis reverses the winding of the triangles, which would turn front
  // into back if the query didn't allow for it.
  collider->Owner().SetLocalScale({-1, 1, 1});
  EXPECT_TRUE(Physics3D::Raycast({{0, 0, 0}, {0, 0, 1}}));  // mirrored, it still faces this way
  collider->SharedMesh()->Clear();
  EXPECT_FALSE(Physics3D::Raycast({{0, 0, 0}, {0, 0, 1}}));
  PhysicsSettings3D::Current().queriesHitBackfaces = true;
  // This is the flat wall from the start, untouched by the edits above. Seen from behind, its
  // normal is expected to point back at the ray's origin.
  collider->SetSharedMesh(mesh);
  EXPECT_EQ(Physics3D::Raycast({{0, 0, 9}, {0, 0, -1}}).normal, Vector3(0, 0, 1));
}

TEST_F(Physics3DTest, EverythingOnTheWayAndAround) {
  // Added from the farthest to the nearest, so hits in the order of creation would fail the check
  // below. Ten balls meet room for four hits, and the nearest four must be kept.
  for (int i = 9; i >= 0; --i) Ball({2.0f * i, 0, 0});
  std::array<RaycastHit3D, 4> hits;
  Ray ray{{-5, 0, 0}, {1, 0, 0}};
  EXPECT_EQ(Physics3D::Raycast(ray, 100, hits), 4);
  for (int i = 0; i < 4; ++i) EXPECT_NEAR(hits[i].distance, 4.5f + 2 * i, 1e-3f);
  // The second ball is touched after 2 - 0.5 - 0.3 = 1.2; the third would need 3.2, beyond the
  // range of 1.5.
  EXPECT_EQ(Physics3D::SphereCast({{0, 0, 0}, {1, 0, 0}}, 0.3f, 1.5f, hits),
            2);  // in the first one from the start
  EXPECT_EQ(hits[0].distance, 0);
  EXPECT_NEAR(hits[1].distance, 1.2f, 1e-3f);
  std::array<Ref<Collider3D>, 32> found;
  // The centres of two balls are 1 away. Radii of 0.5 and 0.6 reach across that, 0.5 and 0.4
  // don't.
  EXPECT_EQ(Physics3D::OverlapSphere({1, 0, 0}, 0.6f, found), 2);
  EXPECT_EQ(Physics3D::OverlapSphere({1, 0, 0}, 0.4f, found), 0);
  // The sphere takes in all ten balls, but the count returned stops at the room given.
  EXPECT_EQ(Physics3D::OverlapSphere({9, 0, 0}, 50, std::span(found).first(3)), 3);
}
