/*
 * Cuts a small block out of a food mesh and brings it to a standard size. It picks a vertex that
 * is high and near the middle, then trims a copy of the mesh with five planes around it, four at
 * the sides and one below. What is left is centred, scaled so that its longest side is 1, and
 * returned as a new mesh.
 */
#include "modules/Rollmira/food/FoodBits.h"

#include <algorithm>

#include "toolkit/food/MeshCutter.h"

using namespace engine;

namespace Rollmira {

// The uppermost place near its middle, and a little of what lies below.
Ref<Mesh> CutBit(const Toolkit::FoodMesh& food) {
  constexpr float kShare = 0.14f;
  Bounds box = food.BoundsOfPositions();
  float half = kShare * std::max({box.extents.x, box.extents.y, box.extents.z});
  auto height = [&](const Vector3& place) {
    // Sideways distance costs three times its length: a vertex 0.1 off the middle has to be 0.3
    // higher to win.
    return place.y - 3 * std::abs(place.x - box.center.x) - 3 * std::abs(place.z - box.center.z);
  };
  // Points into food and not into piece, so it stays valid while the cuts replace piece.
  auto top = std::max_element(food.positions.begin(), food.positions.end(),
                              [&](const Vector3& a, const Vector3& b) { return height(a) < height(b); });
  MeshLists piece = food;
  Toolkit::MeshCutter cutter;
  for (Vector3 way :
       {Vector3(1, 0, 0), Vector3(-1, 0, 0), Vector3(0, 0, 1), Vector3(0, 0, -1), Vector3(0, -1, 0)}) {
    MeshLists above, below;
    // For the downward plane the dot product is the negated height: with the top at 2 and half at
    // 0.1 the reach is -1.85, which keeps what lies above 1.85.
    float reach = Dot(way, *top) + (way.y < 0 ? 1.5f * half : half);
    // A cut that fails or would leave nothing is skipped, and the piece stays as it was.
    if (cutter.Cut(piece, way, reach, Toolkit::CutLook::OfFood(food.Whole(), way), above, below) &&
        !below.positions.empty())
      piece = std::move(below);
  }
  if (piece.triangles.size() > 1) piece.triangles.resize(1);  // without what only cuts show
  Ref<Mesh> bit = MakeAsset<Mesh>();
  static_cast<MeshLists&>(*bit) = std::move(piece);
  Bounds own = bit->BoundsOfPositions();
  // Extents are half sizes, hence the doubling; the 0.001 prevents a division by zero.
  float size = std::max({own.extents.x, own.extents.y, own.extents.z, 0.001f}) * 2;
  for (Vector3& place : bit->positions) place = (place - own.center) / size;
  bit->colors.assign(bit->positions.size(), {0, 0, 0, 0});
  bit->RecalculateBounds();
  bit->Changed();
  return bit;
}

}  // namespace Rollmira
