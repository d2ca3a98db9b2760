// What the land looks like: each segment's ground, its water, and the walls where the map ends.
#include "modules/Wildmere/land/HeightField.h"
#include "modules/Wildmere/land/WildmereLib.h"

using namespace engine;

namespace Wildmere {

namespace {

struct Corner {
  int column, row;
};

// The grid points of one segment.
struct Square {
  // Segments are numbered row by row. With 10 segments a side and 2 squares in each, segment 23 is
  // column 3 of row 2, so left is 6 and front is 4. The member count must stay declared before
  // left and front, which are computed from it.
  Square(const HeightField& field, int segment)
      : land(field),
        count(field.config.subSegments),
        left(segment % field.config.segments * count),
        front(segment / field.config.segments * count) {}
  // Along a border, so that its wall is seen from outside.
  Corner OnSide(int side, int i) const {
    // All four sides run the same way round the map, so one order of triangles in MakeWall faces
    // outwards on each. The segment must lie on the side asked for, and i goes from 0 to count.
    switch (side) {
      case 0:
        return {left + i, 0};
      case 1:
        return {0, front + count - i};
      case 2:
        return {left + count - i, land.last};
      default:
        return {land.last, front + i};
    }
  }
  Vector3 Point(Corner at, float height) const { return InWorld(land.PointOf(at.column, at.row), height); }
  // Held by reference, so the field has to outlive the square.
  const HeightField& land;
  const int count, left, front;
};

// Indexed by side, in the same order as in OnSide.
constexpr Vector3 kOut[] = {{0, 0, -1}, {-1, 0, 0}, {0, 0, 1}, {1, 0, 0}};

void Done(Mesh& mesh) {
  // The bounds come first, since NatureSegment reads them for culling right after an update.
  mesh.RecalculateBounds();
  mesh.Changed();
}

// Each square has its four corners and its middle.
void PlaceGround(const Square& square, Mesh& mesh, float& minY, float& maxY) {
  const HeightField& land = square.land;
  size_t next = 0;
  // Starts from a real height, not from 0, so that land wholly above or below 0 gets its true
  // range.
  minY = land.At(square.left, square.front);
  maxY = minY;
  auto add = [&](Vector2 at, float height, const Vector3& normal) {
    // Writes into places that exist already: the mesh must have been sized for five points a
    // square.
    mesh.positions[next] = InWorld(at, height);
    mesh.normals[next++] = normal;
    minY = std::min(minY, height);
    maxY = std::max(maxY, height);
  };
  for (int row = square.front; row < square.front + square.count; ++row)
    for (int column = square.left; column < square.left + square.count; ++column) {
      // The order of the corners matters, as the triangles of InitSegmentGroundMesh count on it.
      // Corners are stored again for each square, but their normals come from the whole land, so
      // neighbours match at the seam. The middle gets the mean direction of its four corners.
      Vector3 around;
      for (const auto& [x, z] : {Corner{column, row}, Corner{column + 1, row}, Corner{column, row + 1},
                                 Corner{column + 1, row + 1}}) {
        const Vector3 normal = land.Normal(x, z);
        around += normal;
        add(land.PointOf(x, z), land.At(x, z), normal);
      }
      add(land.PointOf(column, row) + Vector2(land.step, land.step) / 2, land.Middle(column, row),
          around.Normalized());
    }
  Done(mesh);
}

// A strip along a border between two heights at each of its points.
template <class Ends>
void PlaceWall(const Square& square, int side, Mesh& mesh, const Ends& ends) {
  // Two squares have three border points, so six vertices: even ones above, odd ones below.
  for (int i = 0; i <= square.count; ++i) {
    const Corner corner = square.OnSide(side, i);
    const auto [high, low] = ends(square.land.At(corner.column, corner.row));
    const auto first = static_cast<size_t>(2 * i);
    mesh.positions[first] = square.Point(corner, high);
    mesh.positions[first + 1] = square.Point(corner, low);
    // Sides 0 and 2 run along x, the others along z. Using the place in the world lets the picture
    // go on from one segment's wall to the next.
    const float along = (side % 2 == 0 ? mesh.positions[first].x : mesh.positions[first].z),
                scale = square.land.config.edgeTextureScale;
    mesh.uv[first] = {along * scale, high * scale};
    mesh.uv[first + 1] = {along * scale, low * scale};
  }
  Done(mesh);
}
auto Ground(const HeightField& land) {
  return [&land](float height) { return std::pair(height, land.config.edgeMinY); };
}
auto Water(const HeightField& land) {
  const float level = land.config.waterLevel;
  // Where the land rises above the water both ends are equal and the wall has no height. At level
  // 0, land at -3 gives a wall from 0 to -3, and land at 2 gives 0 and 0.
  return [level](float height) { return std::pair(level, std::min(level, height)); };
}

// Fills in what stays the same when the land changes; positions and uv are just sized, and
// PlaceWall must fill them afterwards.
Ref<Mesh> MakeWall(int side) {
  Ref<Mesh> mesh = MakeAsset<Mesh>();
  const auto count = static_cast<uint32_t>(WildmereLib::CurrentMapInfo()->SubSegments);
  const auto vertices = static_cast<size_t>(WildmereLib::CurrentMapInfo()->SegmentEdgeVertexCount);
  mesh->positions.resize(vertices);
  mesh->uv.resize(vertices);
  mesh->normals.assign(vertices, kOut[side]);
  // Two triangles for each piece between border points: the second piece uses vertices 2 to 5,
  // sharing 2 and 3 with the first.
  for (uint32_t at = 0; at < 2 * count; at += 2)
    mesh->triangles[0].insert(mesh->triangles[0].end(), {at, at + 2, at + 1, at + 1, at + 2, at + 3});
  return mesh;
}

}  // namespace

Ref<Mesh> WildmereLib::InitSegmentGroundMesh(int segmentId, int textureSegments, float& minY, float& maxY) {
  Ref<Mesh> mesh = MakeAsset<Mesh>();
  mesh->SetName("SegmentMesh_" + std::to_string(segmentId));
  const auto vertices = static_cast<uint32_t>(currentMapInfo_->SegmentVertexCount);
  mesh->positions.resize(vertices);
  mesh->normals.resize(vertices);
  // Every five vertices make one square: four triangles go round the corners a, a + 2, a + 3, a +
  // 1 and meet in the middle, a + 4.
  for (uint32_t a = 0; a < vertices; a += 5)
    for (auto [from, to] :
         {std::pair(a, a + 2), std::pair(a + 2, a + 3), std::pair(a + 3, a + 1), std::pair(a + 1, a)})
      mesh->triangles[0].insert(mesh->triangles[0].end(), {from, to, a + 4});
  // Has to come before the uv, which are computed from the positions.
  UpdateSegmentGroundMesh(segmentId, *mesh, minY, maxY);
  // The picture repeats textureSegments times over the whole map: with 16 on a size of 100, a
  // coordinate of 50 gives 8. Heights play no part, so later updates leave the uv alone.
  const float scale = static_cast<float>(textureSegments) / currentMapInfo_->Size;
  for (const Vector3& at : mesh->positions) mesh->uv.push_back(OnMap(at) * scale);
  return mesh;
}
void WildmereLib::UpdateSegmentGroundMesh(int segmentId, Mesh& mesh, float& minY, float& maxY) {
  PlaceGround({Land(), segmentId}, mesh, minY, maxY);
}

Ref<Mesh> WildmereLib::InitSegmentEdgeMesh(int segmentId, int side) {
  Ref<Mesh> mesh = MakeWall(side);
  UpdateSegmentEdgeMesh(segmentId, *mesh, side);
  return mesh;
}
void WildmereLib::UpdateSegmentEdgeMesh(int segmentId, Mesh& mesh, int side) {
  PlaceWall({Land(), segmentId}, side, mesh, Ground(Land()));
}
Ref<Mesh> WildmereLib::InitSegmentWaterEdgeMesh(int segmentId, int side) {
  Ref<Mesh> mesh = MakeWall(side);
  UpdateSegmentWaterEdgeMesh(segmentId, *mesh, side);
  return mesh;
}
void WildmereLib::UpdateSegmentWaterEdgeMesh(int segmentId, Mesh& mesh, int side) {
  PlaceWall({Land(), segmentId}, side, mesh, Water(Land()));
}

// The lowest sheet first, since the others are seen over it. Where the map ends the surface bends down.
Ref<Mesh> WildmereLib::InitSegmentWaterMesh(int segmentId, int edgeX, int edgeZ) {
  Ref<Mesh> mesh = MakeAsset<Mesh>();
  mesh->SetName("WaterMesh_" + std::to_string(segmentId));
  const Square square(Land(), segmentId);
  const MapConfig& config = Land().config;
  const int last = Land().last;
  for (int layer = config.waterLayers - 1; layer >= 0; --layer) {
    // The top sheet lies at the water level and none reaches the full depth: 4 layers over 1.2 lie
    // 0.9, 0.6, 0.3 and 0 below it.
    const float under =
        config.waterDepth * static_cast<float>(layer) / static_cast<float>(config.waterLayers);
    const auto first = static_cast<uint32_t>(mesh->positions.size()),
               width = static_cast<uint32_t>(square.count) + 1;
    for (int row = square.front; row <= square.front + square.count; ++row)
      for (int column = square.left; column <= square.left + square.count; ++column) {
        mesh->positions.push_back(square.Point({column, row}, config.waterLevel - under));
        // Just points on the map's own border are bent, and just on a side that the caller names
        // by -1 or 1; a corner of the map bends both ways.
        const bool endsX = edgeX != 0 && column == (edgeX < 0 ? 0 : last),
                   endsZ = edgeZ != 0 && row == (edgeZ < 0 ? 0 : last);
        mesh->normals.push_back(Vector3(endsX ? 0.3f * static_cast<float>(edgeX) : 0, 1,
                                        endsZ ? 0.3f * static_cast<float>(edgeZ) : 0)
                                    .Normalized());
        // The 0 is a placeholder that UpdateSegmentWaterMesh fills; y keeps how far the sheet lies
        // under the surface.
        mesh->uv.push_back({0, under});
      }
    for (uint32_t row = 0; row + 1 < width; ++row)
      for (uint32_t column = 0; column + 1 < width; ++column) {
        const uint32_t a = first + row * width + column, b = a + width;
        // Index b is the point after a in the next row. With three points a row, the first cell
        // gives 0, 3, 4 and 0, 4, 1.
        mesh->triangles[0].insert(mesh->triangles[0].end(), {a, b, b + 1, a, b + 1, a + 1});
      }
  }
  UpdateSegmentWaterMesh(segmentId, *mesh);
  return mesh;
}
void WildmereLib::UpdateSegmentWaterMesh(int, Mesh& mesh) {
  // Only uv.x follows the land; the sheets keep their shape. Height is dropped by OnMap, so points
  // above each other in different sheets get the same value.
  for (size_t i = 0; i < mesh.positions.size(); ++i)
    mesh.uv[i].x = Land().config.waterLevel - Land().Depth(OnMap(mesh.positions[i]));
  Done(mesh);
}

}  // namespace Wildmere
