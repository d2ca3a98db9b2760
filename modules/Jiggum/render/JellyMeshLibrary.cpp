/*
 * Builds the meshes of jellies from their type and the connections to their eight neighbours.
 * PointOf places the outline, ShapeOf adds an inner ring, the middle and a glint, and Append
 * copies the result into a mesh that may already hold other cells. Shapes have equally many
 * vertices in the same order, so one triangle list serves them and two can be blended point by
 * point. What is built is kept for later calls.
 */
#include "modules/Jiggum/render/JellyMeshLibrary.h"

#include <cmath>
#include <optional>

#include "modules/Jiggum/world/SectionManager.h"
#include "toolkit/pools/LRUCache.h"

using namespace engine;

namespace Jiggum {

static constexpr float kGap = 0.03f, kRound = 0.42f, kRim = 0.15f;
static constexpr int kCorner = 6;          // points of a corner
// That makes 24 points. A shape has the outline at 0 to 23, the inner ring at 24 to 47, the middle
// at 48 and the glint at 49 to 55; Triangles counts on this order.
static constexpr int kRing = 4 * kCorner;  // of the outline, and of the line where its rim ends
static constexpr int kGlint = 7;           // of the bright spot at the upper left
static constexpr uint8_t kRock = 15;       // the tile of what fills the world behind doors
static constexpr float kRoundDrop = 0.5f, kFillsPool = 1;  // the two shapes of water, see its shader
static constexpr Vector2 kMiddle{0.5f, 0.5f};

// The corners against the clock from the upper right one on. Each lies between two sides.
struct Corner {
  int first, second, diagonal;
  Vector2 toFirst, toSecond;  // where those sides lie
};
static constexpr Corner kCorners[] = {{Right, Up, UpRight, {1, 0}, {0, 1}},
                                      {Up, Left, UpLeft, {0, 1}, {-1, 0}},
                                      {Left, Down, DownLeft, {-1, 0}, {0, -1}},
                                      {Down, Right, DownRight, {0, -1}, {1, 0}}};

struct OutlinePoint {
  Vector2 at, normal;  // none where the jelly goes on
};

// The six points turn from the first side to the second in steps of 18 degrees. Where the corner
// isn't round they may all fall on one place, which keeps their number the same for blending.
static OutlinePoint PointOf(const Corner& c, int connections, int i) {
  const float edge = 0.5f - kGap, angle = kPi / 2 * static_cast<float>(i) / (kCorner - 1);
  const bool first = connections & c.first, second = connections & c.second;
  const Vector2 along = c.toFirst * std::cos(angle) + c.toSecond * std::sin(angle);
  // A free corner is an arc around a point 0.05 from the middle on both axes. At the upper right
  // it starts at (0.97, 0.55), which leaves the gap to the cell's border.
  if (!first && !second)
    return {kMiddle + (c.toFirst + c.toSecond) * (edge - kRound) + along * kRound, along};
  // Runs on to the border of the joined side: with only Right joined, the upper right point is (1,
  // 0.97), facing up.
  if (first && !second) return {kMiddle + c.toFirst * 0.5f + c.toSecond * edge, c.toSecond};
  if (!first) return {kMiddle + c.toFirst * edge + c.toSecond * 0.5f, c.toFirst};
  const Vector2 corner = kMiddle + (c.toFirst + c.toSecond) * 0.5f;
  // Without a normal the point gets no light, and its inner point falls on the same place, so no
  // rim shows inside a mass.
  if (connections & c.diagonal) return {corner, {}};
  // Where the corner's cell is missing, the edges of the two neighbours meet in a dent.
  const Vector2 inward = c.toSecond * std::cos(angle) + c.toFirst * std::sin(angle);
  // At the upper right the dent goes from (1, 0.97) to (0.97, 1). It begins with the place and
  // normal at which the right neighbour's upper edge ends, so the two meet without a step.
  return {corner - inward * kGap, inward};
}

static float LightOf(Vector2 normal) {
  if (normal == Vector2()) return 0;
  // Light is 0.42 at the top, -0.08 at the sides and -0.34 at the bottom.
  return normal.y > 0 ? 0.42f * normal.y : 0.26f * normal.y - 0.08f;
}

static BlendMeshInstance ShapeOf(int connections) {
  BlendMeshInstance shape;
  std::vector<Vector2> inner;
  for (const Corner& corner : kCorners)
    for (int i = 0; i < kCorner; ++i) {
      const OutlinePoint point = PointOf(corner, connections, i);
      shape.Vertices.push_back(point.at);
      shape.Light.push_back(LightOf(point.normal));
      inner.push_back(point.at - point.normal * kRim);
    }
  shape.Vertices.insert(shape.Vertices.end(), inner.begin(), inner.end());
  shape.Vertices.push_back(kMiddle);
  // The new entries are 0, so the light fades from the outline to nothing at the inner ring.
  shape.Light.resize(shape.Vertices.size());
  const bool glints = !(connections & (Up | Left));
  for (int i = 0; i < kGlint; ++i) {
    const float angle = 2 * kPi * static_cast<float>(i) / kGlint;
    // Without a glint its points shrink into one, since leaving them out would change the vertex
    // count.
    const Vector2 radii = glints ? Vector2(0.09f, 0.05f) : Vector2();
    shape.Vertices.push_back(Vector2(0.3f, 0.75f) + Vector2(std::cos(angle), std::sin(angle)) * radii);
    shape.Light.push_back(0.75f);
  }
  return shape;
}

const BlendMeshInstance& JellyMeshLibrary::GetBlendMeshByConnectionIndex(int connections) {
  static std::array<std::optional<BlendMeshInstance>, 256> shapes;
  // The mask keeps other bits out of the index. Shapes stay in place once made, so the returned
  // reference remains good.
  std::optional<BlendMeshInstance>& shape = shapes[static_cast<size_t>(connections & EveryConnection)];
  if (!shape) shape = ShapeOf(connections);
  return *shape;
}

const std::vector<uint32_t>& JellyMeshLibrary::Triangles() {
  static const std::vector<uint32_t> triangles = [] {
    std::vector<uint32_t> list;
    constexpr uint32_t kCentre = 2 * kRing;
    for (uint32_t i = 0; i < kRing; ++i) {
      // The last point joins the first again and closes the ring.
      const uint32_t next = (i + 1) % kRing, inner = kRing + i, nextInner = kRing + next;
      // One triangle from the middle to the inner ring, and two for the piece of rim outside it.
      list.insert(list.end(), {kCentre, nextInner, inner, inner, nextInner, next, inner, next, i});
    }
    // A fan from the glint's first point: five triangles for seven points.
    for (uint32_t i = 2; i < kGlint; ++i)
      list.insert(list.end(), {kCentre + 1, kCentre + i, kCentre + i + 1});
    return list;
  }();
  return triangles;
}

// Nothing, open above, or covered; a thin layer is grass as a whole.
static uint8_t CoverOf(int connections) { return connections & Up ? 2 : connections & Down ? 1 : 0; }

// The four channels aren't a colour but tile numbers, one for each part of the compound, with 0
// where there is no blueprint.
Color32 JellyMeshLibrary::ColorOf(CompoundType compoundType, int connections) {
  if (compoundType == SectionManager::InsideBaseJellyCompoundType) return {kRock, kRock, kRock, kRock};
  std::array<uint8_t, 4> tiles{};
  // Plain grass has only one part, so the second channel is free to carry its cover. The loop
  // below writes only where it finds a blueprint.
  if (compoundType == CompoundType(JellyType::Grass)) tiles[1] = CoverOf(connections);
  for (int i = 0; i < CompoundType::Count; ++i)
    if (const JellyBlueprint* blueprint = JellyHub::Get().BlueprintForType(compoundType[i]))
      tiles[static_cast<size_t>(i)] = static_cast<uint8_t>(blueprint->TextureIndex);
  return {tiles[0], tiles[1], tiles[2], tiles[3]};
}

float JellyMeshLibrary::MixtureOf(CompoundType compoundType) {
  // One or two parts give 0, three give 0.33 and four 0.66.
  return 0.33f * static_cast<float>(std::max(compoundType.FilledCount() - 2, 0));
}

static void AppendSquare(Mesh& mesh, Vector2 corner, float mixture, const Rect& square = {0, 0, 1, 1},
                         float lightAbove = 0) {
  const uint32_t first = static_cast<uint32_t>(mesh.positions.size());
  for (const Vector2 share : {Vector2(0, 0), Vector2(0, 1), Vector2(1, 1), Vector2(1, 0)}) {
    const Vector2 at = Vector2(square.x, square.y) + square.Size() * share;
    mesh.positions.emplace_back(corner + at);
    // Taken from the place in the cell, so a square that reaches beyond the cell has coordinates
    // below 0 or above 1.
    mesh.uv.push_back(at);
    mesh.uv2.emplace_back(mixture, lightAbove);
  }
  mesh.triangles[0].insert(mesh.triangles[0].end(),
                           {first, first + 1, first + 2, first, first + 2, first + 3});
}

// As far as the walls beside it, which end a little before their cells do.
static void AppendPool(Mesh& mesh, int connections, Vector2 corner) {
  // A side that isn't joined reaches kGap into the next cell, up to where the outline there
  // begins. With neither side joined the pool runs from -0.03 to 1.03.
  const float left = connections & Left ? 0 : -kGap, right = connections & Right ? 1 : 1 + kGap,
              low = connections & Down ? 0 : -kGap;
  // The light value is the same at all four corners and is 1 only where no water joins above.
  AppendSquare(mesh, corner, kFillsPool, {left, low, right - left, 1 - low}, connections & Up ? 0 : 1);
}

void JellyMeshLibrary::Append(Mesh& mesh, int connections, CompoundType compoundType, Vector2 corner) {
  // Water joined on some sides is drawn twice, as the pool's square and as the rounded shape, told
  // apart by their mixture. With no connection or with all of them it goes the way of other
  // jellies.
  const bool isPool =
      compoundType == CompoundType(JellyType::Water) && connections != 0 && connections != EveryConnection;
  const float mixture = isPool ? kRoundDrop : MixtureOf(compoundType);
  if (isPool) AppendPool(mesh, connections, corner);
  // A cell joined all round has no rim or glint, so 4 vertices do instead of 56.
  if (connections == EveryConnection) {
    AppendSquare(mesh, corner, mixture);
  } else {
    const BlendMeshInstance& shape = GetBlendMeshByConnectionIndex(connections);
    const uint32_t first = static_cast<uint32_t>(mesh.positions.size());
    for (size_t i = 0; i < shape.Vertices.size(); ++i) {
      mesh.positions.emplace_back(corner + shape.Vertices[i]);
      mesh.uv.push_back(shape.Vertices[i]);
      mesh.uv2.emplace_back(mixture, shape.Light[i]);
    }
    for (uint32_t index : Triangles()) mesh.triangles[0].push_back(first + index);
  }
  // Resizing fills in only the vertices added here, the pool's included, and leaves the colours of
  // earlier cells. This needs colours and positions to be equally long beforehand.
  mesh.colors.resize(mesh.positions.size(), ColorOf(compoundType, connections));
}

Ref<Mesh> JellyMeshLibrary::GetMesh(int connections, CompoundType compoundType) {
  // Holds up to 1000 meshes by type and connections and lets the least recently used go. Callers
  // with the same key share one mesh, so they mustn't change it.
  static Toolkit::LRUCache<int64_t, Ref<Mesh>> meshes(1000);
  const int64_t key = Jelly(compoundType, connections).DataAsInt64();
  if (const Ref<Mesh>* known = meshes.Get(key)) return *known;
  const Ref<Mesh> mesh = MakeAsset<Mesh>();
  mesh->triangles.resize(1);
  Append(*mesh, connections, compoundType, {});
  mesh->RecalculateBounds();
  return meshes.Add(key, mesh);
}

// --- Top growth

void JellyMeshLibrary::AppendTopgrowth(Mesh& mesh, const JellyBlueprint& blueprint, Vector2 origin) {
  // The root lies below the origin to hide in the jelly: with the origin at the cell's top it is
  // at 0.94, under the outline's edge at 0.97.
  static constexpr float kHalf = 0.07f, kRoot = -0.06f;
  const Color32 color = blueprint.BaseColor, tip = Lerp(blueprint.BaseColor, {0.75f, 0.95f, 0.45f, 1}, 0.6f);
  for (const Blade& blade : blueprint.Topgrowth) {
    // A blade's x counts from the cell's left, the origin from its middle: 0.25 becomes -0.25.
    const Vector2 root = origin + Vector2(blade.x - 0.5f, kRoot);
    const uint32_t first = static_cast<uint32_t>(mesh.positions.size());
    // Blades get positions and colours but no texture coordinates, so they need a mesh apart from
    // the jellies'.
    mesh.positions.insert(mesh.positions.end(), {Vector3(root - Vector2(kHalf, 0)),
                                                 Vector3(root + Vector2(blade.lean, blade.height)),
                                                 Vector3(root + Vector2(kHalf, 0))});
    mesh.colors.insert(mesh.colors.end(), {color, tip, color});
    mesh.triangles[0].insert(mesh.triangles[0].end(), {first, first + 1, first + 2});
  }
}

Ref<Mesh> JellyMeshLibrary::GetTopgrowthMesh(const JellyBlueprint& blueprint) {
  // One mesh for each type, so the type's number must be below 16. It is built once, and later
  // changes to the blueprint's blades or colour don't reach it.
  static std::array<Ref<Mesh>, 16> meshes;
  Ref<Mesh>& mesh = meshes[static_cast<size_t>(blueprint.Type)];
  if (!mesh) {
    mesh = MakeAsset<Mesh>();
    mesh->triangles.resize(1);
    AppendTopgrowth(*mesh, blueprint, {});
    mesh->RecalculateBounds();
  }
  return mesh;
}

}  // namespace Jiggum
