/*
 * Makes a small peach from lines of text, cuts it with MeshCutter and measures what comes out. The
 * tests share one finished model, whose mesh, bounds and outline they read. Halves of one cut go
 * back into the cutter as the input of the next, so faces made by earlier cuts are tested as well.
 * Volume, open edges and the matter found at a point on a cut face tell whether the pieces are
 * right. The last tests write and read the model as bytes and feed it text that must be refused.
 */
#include <gtest/gtest.h>

#include "engine/content/ByteReader.h"
#include "engine/content/ByteWriter.h"
#include "toolkit/food/FoodMap.h"
#include "toolkit/food/FoodModel.h"
#include "toolkit/food/MeshCheck.h"
#include "toolkit/food/MeshCutter.h"

using namespace engine;
using namespace Toolkit;

// The first list is what the food looks like from outside, the second what fills it. ReadText
// throws on a bad line, so a mistake here ends the test that asked for the food.
static FoodText Text(const std::vector<std::string>& parts, const std::vector<std::string>& inside) {
  FoodText text;
  for (const std::string& line : parts) text.parts.emplace_back().ReadText(line);
  for (const std::string& line : inside) text.inside.emplace_back().ReadText(line);
  text.cell = 0.1f;  // quick to make
  return text;
}

// A ball of radius 1 whose flesh begins 0.2 below its peel, around a stone of radius 0.4.
static const FoodModel& Peach() {
  // Made on the first call and then shared, so a test that wants to change the mesh has to copy
  // it. The inside lines are numbered in their order: matter 0 lies between radius 0.8 and 1,
  // matter 1 between 0.4 and 0.8, and matter 2 is the stone.
  static const FoodModel peach =
      MakeFood(Text({"ball FF9040 size 2", "ball C02020 paint size 3,3,0.3"},
                    {"shell F0A060", "shell FFE0A0 deep 0.2", "ball 703010 size 0.8"}));
  return peach;
}

// Adds the signed volumes of the tetrahedra between the origin and each triangle. The sum is the
// true volume if the mesh is closed and its faces look outwards.
static double VolumeOf(const MeshLists& mesh) {
  double volume = 0;
  for (size_t i = 0; i < mesh.triangles[0].size(); i += 3) {
    const uint32_t* t = &mesh.triangles[0][i];
    volume += Dot(mesh.positions[t[0]], Cross(mesh.positions[t[1]], mesh.positions[t[2]])) / 6;
  }
  return volume;
}

// Which matter the face that a cut at x = 0 left shows at a distance from its middle.
static int MatterAt(const MeshLists& half, float radius) {
  for (size_t i = 0; i < half.triangles[0].size(); i += 3) {
    const uint32_t* t = &half.triangles[0][i];
    Vector3 p[3];
    // Moves the point that is asked for to the origin, which makes the test below simpler. It is a
    // little off z = 0, where edges of triangles may run.
    for (int k = 0; k < 3; ++k) p[k] = half.positions[t[k]] - Vector3(0, radius, 0.001f);
    // Leaves out triangles that don't lie in the plane x = 0.
    if (std::abs(p[0].x) + std::abs(p[1].x) + std::abs(p[2].x) > 1e-3f) continue;
    // Twice the signed area between the origin and one edge, seen along x. If no two of the three
    // differ in sign, the origin is inside, whichever way round the triangle goes; so this works
    // for the faces of both halves.
    auto side = [&](int a, int b) { return p[a].y * p[b].z - p[a].z * p[b].y; };
    float a = side(0, 1), b = side(1, 2), c = side(2, 0);
    if ((a >= 0 && b >= 0 && c >= 0) || (a <= 0 && b <= 0 && c <= 0)) return FoodMap::MatterOf(half.uv[t[0]]);
  }
  return -1;
}

TEST(Food, ShowsItsTrueInsideWhereverItIsCut) {
  MeshCutter cutter;
  MeshLists above, below;
  // The half called below lies against the normal, here where x is under 0.
  ASSERT_TRUE(
      cutter.Cut(Peach().mesh, {1, 0, 0}, 0, CutLook::OfFood(Peach().whole, {1, 0, 0}), above, below));
  EXPECT_EQ(MatterAt(below, 0.9f), 0);
  EXPECT_EQ(MatterAt(below, 0.6f), 1);
  EXPECT_EQ(MatterAt(below, 0.2f), 2);
  // Cut again, above the stone.
  MeshLists cap, rest;
  // Cuts at y = 0.5, above the stone that ends at 0.4. The points at 0.2 and 0.6 on the old face
  // now belong to different pieces and must still show the matter they had.
  ASSERT_TRUE(cutter.Cut(below, {0, 1, 0}, 0.5f, CutLook::OfFood(Peach().whole, {0, 1, 0}), cap, rest));
  EXPECT_EQ(MatterAt(rest, 0.2f), 2);
  EXPECT_EQ(MatterAt(cap, 0.6f), 1);
  EXPECT_NEAR(VolumeOf(above) + VolumeOf(cap) + VolumeOf(rest), VolumeOf(Peach().mesh), 1e-3);
}

TEST(Food, StaysClosedHoweverOftenItIsCut) {
  EXPECT_EQ(OpenEdges(Peach().mesh), 0);
  // A ball of radius 1 has 4/3 pi = 4.19. The coarse cells are the reason for the wide tolerance.
  EXPECT_NEAR(VolumeOf(Peach().mesh), 4.19, 0.08);
  EXPECT_EQ(CountBadCuts(Peach().mesh, Peach().whole, 10), 0);
}

// Also through its stone, and where the next cut goes through what stands out.
TEST(Food, StaysClosedWhenItsCutFacesBulge) {
  constexpr float kBulge = 0.05f;
  // A cut at 0 goes through the stone, one at 0.9 through the outer flesh alone.
  for (float reach : {0.f, 0.9f}) {
    CutLook look = CutLook::OfFood(Peach().whole, {1, 0, 0});
    look.bulge = kBulge;
    MeshLists above, below, tip, rest;
    MeshCutter cutter;
    ASSERT_TRUE(cutter.Cut(Peach().mesh, {1, 0, 0}, reach, look, above, below));
    EXPECT_EQ(OpenEdges(above) + OpenEdges(below), 0);
    EXPECT_NEAR(below.BoundsOfPositions().Max().x, reach + kBulge, 1e-4f);
    // The face stands out by 0.05, so a cut 0.02 further on takes the tip off the bulge and leaves
    // something on both sides.
    ASSERT_TRUE(cutter.Cut(below, {1, 0, 0}, reach + 0.02f, look, tip, rest));
    EXPECT_EQ(OpenEdges(tip) + OpenEdges(rest), 0);
  }
}

TEST(Food, IsCutLikeAnyMeshWithoutWalls) {
  MeshLists plain = Peach().mesh;
  // Keeps the first list of triangles and drops the others, as a mesh that isn't food would have
  // it.
  plain.triangles.resize(1);
  // Without OfFood the look is a plain picture: the cut face is spread over u from 0.5 to 0.5 +
  // 0.25 and v from 0 to 1.
  CutLook look;
  look.whole = Peach().whole;
  look.offset = {0.5f, 0};
  look.size = {0.25f, 1};
  MeshLists above, below;
  MeshCutter cutter;
  ASSERT_TRUE(cutter.Cut(plain, {0, 0, 1}, 0.3f, look, above, below));
  EXPECT_EQ(OpenEdges(above) + OpenEdges(below), 0);
  // The cut face of the upper half looks back down along the cut's normal, and that exact normal
  // picks out its corners.
  for (size_t i = plain.positions.size() / 2; i < above.positions.size(); ++i)
    if (above.normals[i] == Vector3(0, 0, -1)) EXPECT_TRUE(above.uv[i].x >= 0.5f && above.uv[i].x <= 0.75f);
  // The plane lies at 3, far outside the radius of 1. A miss is told by the result.
  EXPECT_FALSE(cutter.Cut(plain, {0, 0, 1}, 3, look, above, below)) << "it missed";
}

TEST(Food, HasAnOutlineForItsCollider) {
  ASSERT_EQ(Peach().outlines.size(), 1u);
  EXPECT_LT(Peach().outlines[0].size(), 40u);
  // It is traced in small steps around all that is seen, so it lies a little outside.
  for (Vector2 point : Peach().outlines[0]) {
    EXPECT_GT(point.Length(), 0.98f);
    EXPECT_LT(point.Length(), 1.05f);
  }
}

TEST(Food, IsReadAsItWasWritten) {
  ByteWriter out;
  Peach().Write(out);
  FoodModel read;
  ByteReader in(out.bytes);
  read.Read(in);
  // Read has to take exactly the bytes that Write made, or whatever follows a model in the same
  // stream would be read from the wrong place.
  EXPECT_EQ(in.Left(), 0u);
  EXPECT_EQ(read.mesh.positions.size(), Peach().mesh.positions.size());
  EXPECT_EQ(read.mesh.triangles, Peach().mesh.triangles);
  EXPECT_EQ(read.colors.matters.size(), 3u);
  EXPECT_EQ(read.outlines, Peach().outlines);
  // Bytes that end too early must throw, not give half a model.
  ByteReader cut(std::string_view(out.bytes).substr(0, out.bytes.size() / 2));
  EXPECT_THROW(read.Read(cut), ContentError);
}

TEST(Food, SaysWhatIsWrongWithItsText) {
  // One size or three are accepted elsewhere in these tests, two are not, and neither is 0. "ball
  // FF0000" alone is a good line; it is the word after it that spoils "ball FF0000 soon".
  for (const char* text : {"", "cube FF0000", "ball red", "ball FF0000 size 1,2", "ball FF0000 size 0",
                           "tube FF0000", "ball FF0000 soon", "end 1,0"})
    EXPECT_THROW(FoodPart().ReadText(text), std::invalid_argument) << text;
  // Lines that can be read one by one may still not make a food together: here there is an inside
  // but nothing around it.
  EXPECT_THROW(MakeFood(Text({}, {"shell FF0000"})), std::runtime_error);
  // Two shells without a depth would both begin at the surface. The peach gives its second one
  // "deep 0.2".
  EXPECT_THROW(MakeFood(Text({"ball FF0000"}, {"shell FF0000", "shell 00FF00"})), std::runtime_error);
}
