/*
 * Counts the open edges of a mesh and tries how it bears being cut again and again. CountBadCuts
 * cuts a piece by random planes with one MeshCutter, has OpenEdges look at both halves and goes on
 * with the one that has more corners. Only the first submesh is looked at.
 */
#include "toolkit/food/MeshCheck.h"

#include <array>
#include <cstdlib>
#include <map>

#include "toolkit/food/MeshCutter.h"

using namespace engine;

namespace Toolkit {

int OpenEdges(const MeshLists& mesh) {
  std::map<std::array<float, 3>, int> places;
  std::vector<int> same;
  for (const Vector3& p : mesh.positions)
    same.push_back(places.try_emplace({p.x + 0.0f, p.y + 0.0f, p.z + 0.0f}, static_cast<int>(same.size()))
                       .first->second);
  std::map<std::pair<int, int>, int> edges;
  const std::vector<uint32_t>& seen = mesh.triangles[0];
  for (size_t i = 0; i < seen.size(); ++i) {
    int a = same[seen[i]], b = same[seen[i % 3 == 2 ? i - 2 : i + 1]];
    // One direction adds and the other takes away, so two neighbours with the same winding leave
    // 0. An edge whose ends lie at one place is skipped.
    if (a < b) ++edges[{a, b}];
    if (b < a) --edges[{b, a}];
  }
  int open = 0;
  for (const auto& [edge, count] : edges) open += std::abs(count);
  return open;
}

int CountBadCuts(const MeshLists& mesh, const Bounds& whole, int rounds) {
  uint32_t seed = 3;
  auto random = [&] {
    seed = seed * 1664525 + 1013904223;
    return static_cast<float>(seed >> 8) / 16777216.0f - 0.5f;
  };
  MeshCutter cutter;
  int bad = 0;
  for (int round = 0; round < rounds; ++round) {
    MeshLists piece = mesh;
    for (int cut = 0; cut < 7; ++cut) {
      // Odd cuts have no z in their normal, so their planes run along z.
      Vector3 normal(random(), random(), cut % 2 ? 0 : random());
      Bounds box = piece.BoundsOfPositions();
      Vector3 at =
          box.center +
          Vector3(random() * box.extents.x, random() * box.extents.y, random() * box.extents.z) * 0.6f;
      MeshLists above, below;
      if (!cutter.Cut(piece, normal, Dot(normal, at), CutLook::OfFood(whole, normal), above, below)) continue;
      if (OpenEdges(above) + OpenEdges(below) > 0) ++bad;
      piece = above.positions.size() > below.positions.size() ? std::move(above) : std::move(below);
    }
  }
  return bad;
}

}  // namespace Toolkit
