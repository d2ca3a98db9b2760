/*
 * Copies the usable triangles of a mesh into a Bullet search tree and casts lines against it. Of()
 * shares one object among those who ask for the same mesh at the same version, so the tree is
 * built once for them. A changed mesh gets a new object, while holders of the old one keep the old
 * triangles. Bullet reads points_ and corners_ in place, so neither may change or move while the
 * tree lives.
 */
#include "engine/physics3d/MeshTriangles.h"

#include <unordered_map>

namespace engine {

std::shared_ptr<MeshTriangles> MeshTriangles::Of(const Mesh& mesh) {
  // Weak entries do not keep triangles alive; that is up to whoever holds the result.
  static std::unordered_map<int32_t, std::weak_ptr<MeshTriangles>> known;
  std::weak_ptr<MeshTriangles>& slot = known[mesh.InstanceId()];
  std::shared_ptr<MeshTriangles> found = slot.lock();
  if (found && found->Version() == mesh.Version()) return found;
  found = std::make_shared<MeshTriangles>(mesh);
  slot = found;
  // Dead entries are swept only once the map has grown. The new one survives, since found still
  // holds it.
  if (known.size() > 256) std::erase_if(known, [](auto& entry) { return entry.second.expired(); });
  return found;
}

MeshTriangles::MeshTriangles(const Mesh& mesh) : points_(mesh.positions), version_(mesh.Version()) {
  int number = 0;
  bool first = true;
  // number also counts the triangles skipped below, so it stays the place in the mesh: if the
  // first is left out, the next one is still 1. Indices left over after the last full three are
  // ignored.
  for (const std::vector<uint32_t>& list : mesh.triangles)
    for (size_t i = 0; i + 2 < list.size(); i += 3, ++number) {
      std::array<uint32_t, 3> t{list[i], list[i + 1], list[i + 2]};
      if (std::max({t[0], t[1], t[2]}) >= points_.size()) continue;
      const Vector3 &a = points_[t[0]], &b = points_[t[1]], &c = points_[t[2]];
      // Written as a negated test, so that an area that is not a number is turned away as well as
      // a zero one.
      if (!(Cross(b - a, c - a).SqrLength() > 0) || !IsFinite(a) || !IsFinite(b) || !IsFinite(c)) continue;
      corners_.push_back(t);
      numbers_.push_back(number);
      // Starting at the first corner kept, the bounds do not take in the origin by mistake.
      if (first) bounds_ = {a, {}};
      first = false;
      for (const Vector3* p : {&a, &b, &c}) bounds_.Encapsulate(*p);
    }
  // tree_ stays null here, which Raycast and ForEach take as nothing to find.
  if (corners_.empty()) return;
  source_ = std::make_unique<btTriangleIndexVertexArray>(
      static_cast<int>(corners_.size()), reinterpret_cast<int*>(corners_.data()),
      static_cast<int>(sizeof(corners_[0])), static_cast<int>(points_.size()), &points_[0].x,
      static_cast<int>(sizeof(Vector3)));
  tree_ = std::make_unique<btBvhTriangleMeshShape>(source_.get(), true);
}

MeshTriangles::~MeshTriangles() = default;

bool MeshTriangles::Raycast(const Vector3& from, const Vector3& to, bool backfaces, Hit& hit) {
  struct Nearest : btTriangleCallback {
    void processTriangle(btVector3* t, int, int index) override {
      Vector3 a = FromSolver(t[0]), ab = FromSolver(t[1]) - a, ac = FromSolver(t[2]) - a;
      Vector3 normal = Cross(ab, ac);
      float facing = -Dot(way, normal);
      if (facing == 0 || (facing < 0 && !backfaces)) return;
      Vector3 gap = from - a, turned = Cross(gap, way);
      // Solves from + at * way = a + v * ab + w * ac. For corners (0, 0, 0), (1, 0, 0), (0, 1, 0)
      // and a line from (0.25, 0.25, 1) along (0, 0, -2), facing is 2, at is 0.5, and v and w are
      // 0.25.
      float at = Dot(gap, normal) / facing, v = Dot(ac, turned) / facing, w = -Dot(ab, turned) / facing;
      // A hair of overlap, so that nothing slips through between neighbours.
      if (at < 0 || at >= hit.way || v < -1e-6f || w < -1e-6f || v + w > 1 + 1e-6f) return;
      // hit.way starts at 1, the line's end, and shrinks with each hit, so the nearest one
      // remains.
      hit.way = at;
      hit.triangle = index;
      hit.share[0] = 1 - v - w;
      hit.share[1] = v;
      hit.share[2] = w;
      hit.normal = facing > 0 ? normal : -normal;
    }
    Vector3 from, way;
    bool backfaces;
    Hit hit;
  } nearest;
  if (!tree_) return false;
  nearest.from = from;
  nearest.way = to - from;
  nearest.backfaces = backfaces;
  tree_->performRaycast(&nearest, ToSolver(from), ToSolver(to));
  if (nearest.hit.triangle < 0) return false;
  hit = nearest.hit;
  // The corners must be fetched first, as the next line replaces the tree's index with the mesh's
  // own number.
  hit.corners = corners_[hit.triangle];
  hit.triangle = numbers_[hit.triangle];
  return true;
}

}  // namespace engine
