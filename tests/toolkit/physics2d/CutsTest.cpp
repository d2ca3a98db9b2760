/*
 * Cuts flat lists of triangles and solid meshes in two and checks that nothing gets lost. A cut is
 * given by the start and end of a way across the shape, and the pieces go back in as the input of
 * further cuts. Flat pieces are measured by the mass of bodies made from them with a density of 1,
 * meshes by their volume. Both begin from the same 2 by 2 square, the mesh being 1 deep, so an
 * area of the one is a volume of the other.
 */
#include "engine/render/Mesh.h"
#include "tests/toolkit/physics2d/B2DTest.h"

// Two triangles with their corners written out, three points each, without indices. Together they
// have an area of 4.
static const std::vector<Vector2> kSquare = {{-1, -1}, {1, -1}, {1, 1}, {-1, -1}, {1, 1}, {-1, 1}};

TEST_F(B2DTest, ACutLeavesTwoPiecesThatAddUp) {
  auto cut = B2D::SliceBody({0, 2}, {0.5f, -2}, kSquare);
  ASSERT_EQ(cut.result, 2);
  // The way crosses y = 0 at x = 0.25, so the left piece is 1.25 wide on average and 2 high: 2.5.
  // The other one has 1.5.
  EXPECT_NEAR(cut.areaA, 2.5f, 1e-4f);  // the right hand side of a way down is the left one
  EXPECT_NEAR(cut.areaA + cut.areaB, 4, 1e-4f);
  for (auto& [piece, area] : {std::pair(cut.verticesA, cut.areaA), std::pair(cut.verticesB, cut.areaB)}) {
    BodyHandle body = Body({});
    // Each triangle must become a fixture of its own.
    EXPECT_EQ(B2D::AddTriangleFixtures(body, piece, {1, 0, 0}, {0, 1, 0}, ShapeDef(1)).count,
              piece.size() / 3);
    EXPECT_NEAR(B2D::GetMass(body), area, 1e-3f);
  }

  // A result of 1 means uncut and 2 means two pieces. A way that begins inside cuts right through,
  // as if it were longer, while one that stops before the square does nothing. The shaving would
  // be 0.0001 wide, too little for a piece.
  struct {
    const char* what;
    Vector2 start, end;
    int result;
  } cases[] = {
      {"beside it", {2, 2}, {2, -2}, 1},
      {"ends before it", {0, 5}, {0, 2}, 1},
      {"begins inside", {0.1f, 0}, {0, 5}, 2},
      {"within it", {0.3f, 0.1f}, {0.3f, 0.2f}, 2},
      {"along a side", {1, 2}, {1, -2}, 1},
      {"a shaving", {0.9999f, 2}, {0.9999f, -2}, 1},
      {"no way", {0, 0}, {0, 0}, 1},
      {"no number", {0, NAN}, {0, 1}, 1},
      {"through corners", {2, 2}, {-2, -2}, 2},
  };
  for (auto& c : cases) EXPECT_EQ(B2D::SliceBody(c.start, c.end, kSquare).result, c.result) << c.what;
}

TEST_F(B2DTest, CutsOfCutsLoseNothing) {
  std::vector<std::vector<Vector2>> pieces = {kSquare};
  for (int i = 0; i < 12; ++i) {
    // Each way is turned by 1.1 from the one before and its middle wanders a little, so the cuts
    // cross at ever new places. At 6 long it passes through the whole square.
    Vector2 way(std::cos(i * 1.1f), std::sin(i * 1.1f)), middle(0.05f * i - 0.3f, 0.2f - 0.04f * i);
    std::vector<std::vector<Vector2>> next;
    for (auto& piece : pieces) {
      auto cut = B2D::SliceBody(middle - way * 3, middle + way * 3, piece);
      // Pieces that the way misses are carried over whole, or their area would be missing from the
      // sum.
      if (cut.result < 2) {
        next.push_back(piece);
        continue;
      }
      next.push_back(cut.verticesA);
      next.push_back(cut.verticesB);
    }
    pieces = std::move(next);
  }
  EXPECT_GT(pieces.size(), 40u);
  BodyHandle all = Body({});
  for (auto& piece : pieces)
    EXPECT_GT(B2D::AddTriangleFixtures(all, piece, {1, 0, 0}, {0, 1, 0}, ShapeDef(1)).count, 0);
  // Many pieces are slivers by now, so the tolerance is wider than after a single cut.
  EXPECT_NEAR(B2D::GetMass(all), 4, 0.02f);
}

// A box of 2 x 2 x 1, each side with its own corners, as modelled things have.
static Ref<Mesh> Block() {
  auto mesh = MakeAsset<Mesh>();
  // Makes one face of four corners around the tip of its normal, a and b being half its sides. The
  // z of the corners is halved, which makes the block 1 deep.
  auto side = [&](Vector3 normal, Vector3 a, Vector3 b) {
    auto first = static_cast<uint32_t>(mesh->positions.size());
    for (Vector3 p : {normal - a - b, normal + a - b, normal + a + b, normal - a + b}) {
      mesh->positions.push_back({p.x, p.y, p.z / 2});
      mesh->normals.push_back(normal);
      // Zero for all of the block's own corners. The test below knows the corners of a cut face by
      // their u, which isn't zero.
      mesh->uv.push_back({});
      mesh->colors.push_back({255, 0, 0, 255});
    }
    // If a and b turn the other way round than the normal asks, as on the sides where s is -1, the
    // corners are taken in reverse. Without this those faces would look inwards and the volumes
    // would cancel.
    bool outwards = Dot(Cross(a, b), normal) > 0;
    for (uint32_t i :
         {0u, outwards ? 1u : 2u, outwards ? 2u : 1u, 0u, outwards ? 2u : 3u, outwards ? 3u : 2u})
      mesh->triangles[0].push_back(first + i);
  };
  for (float s : {-1.0f, 1.0f}) {
    side({s, 0, 0}, {0, 1, 0}, {0, 0, 1});
    side({0, s, 0}, {0, 0, 1}, {1, 0, 0});
    side({0, 0, s}, {1, 0, 0}, {0, 1, 0});
  }
  mesh->RecalculateBounds();
  return mesh;
}

// Above zero when all faces look outwards; the same wherever it lies only when it is closed.
static float Volume(const Mesh& mesh, Vector3 from = {}) {
  // Sums signed tetrahedra between the given point and the triangles. A hole makes the sum depend
  // on that point, which is why the tests measure from two places.
  float volume = 0;
  const auto& list = mesh.triangles[0];
  for (size_t i = 0; i < list.size(); i += 3) {
    Vector3 a = mesh.positions[list[i]] - from, b = mesh.positions[list[i + 1]] - from;
    volume += Dot(a, Cross(b, mesh.positions[list[i + 2]] - from)) / 6;
  }
  return volume;
}

TEST_F(B2DTest, CutMeshesAreClosedAndShowTheInside) {
  Ref<Mesh> block = Block();
  ASSERT_NEAR(Volume(*block), 4, 1e-4f);
  // The same way as in the flat test, through a block 1 deep, so the areas 2.5 and 1.5 are now
  // volumes.
  auto cut = B2D::SliceMesh(*block, {0, 2}, {0.5f, -2}, false, block->GetBounds(), {0.5f, 0}, {0.25f, 0.5f});
  float volumes[] = {2.5f, 1.5f};
  int half = 0;
  for (const Ref<Mesh>& mesh : {cut.meshA, cut.meshB}) {
    for (Vector3 from : {Vector3(), Vector3(5, 7, 9)}) EXPECT_NEAR(Volume(*mesh, from), volumes[half], 1e-3f);
    ++half;
    int inside = 0;
    for (size_t i = 0; i < mesh->positions.size(); ++i) {
      bool isInside = mesh->uv[i].x != 0;
      EXPECT_EQ(mesh->colors[i], isInside ? Color32(0, 0, 0, 0) : Color32(255, 0, 0, 255));
      if (!isInside) continue;
      ++inside;
      // The inside is laid over the bounds of the block: y from -1 to 1 gives u from 0.5 to 0.75,
      // and z from -0.5 to 0.5 gives v from 0 to 0.5.
      EXPECT_NEAR(mesh->uv[i].x, 0.5f + 0.125f * (mesh->positions[i].y + 1), 1e-4f);
      EXPECT_NEAR(mesh->uv[i].y, 0.5f * (mesh->positions[i].z + 0.5f), 1e-4f);
    }
    EXPECT_GE(inside, 4);
  }
  // Again and again, through the insides that the cuts before have made.
  std::vector<Ref<Mesh>> pieces = {cut.meshA, cut.meshB};
  for (int i = 0; i < 4; ++i) {
    std::vector<Ref<Mesh>> next;
    Vector2 way(std::cos(0.7f * i), std::sin(0.7f * i)), middle(0.1f, 0.05f * i);
    for (const Ref<Mesh>& piece : pieces) {
      // Both halves are used without a look at the result, so each cut has to give two meshes,
      // even if one of them should be empty. Four rounds make 32 pieces out of 2.
      auto halves = B2D::SliceMesh(*piece, middle - way, middle + way, true, block->GetBounds(), {}, {1, 1});
      next.push_back(halves.meshA);
      next.push_back(halves.meshB);
    }
    pieces = std::move(next);
  }
  float all = 0;
  for (const Ref<Mesh>& piece : pieces) {
    // Equal from both points, so the piece is still closed after cuts through older cut faces.
    EXPECT_NEAR(Volume(*piece, {5, 7, 9}), Volume(*piece), 2e-3f);
    all += Volume(*piece);
  }
  EXPECT_NEAR(all, 4, 0.01f);
}
