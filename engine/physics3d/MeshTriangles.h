#pragma once
// The triangles of a mesh, sorted for quick search. Colliders of one mesh share them.
#include <array>
#include <memory>
#include <vector>

#include "engine/physics3d/Solver3D.h"
#include "engine/render/Mesh.h"

namespace engine {

class MeshTriangles {
 public:
  // For the mesh as it is now; sorted anew after it has changed.
  static std::shared_ptr<MeshTriangles> Of(const Mesh& mesh);
  explicit MeshTriangles(const Mesh& mesh);
  ~MeshTriangles();

  bool Empty() const { return corners_.empty(); }
  uint32_t Version() const { return version_; }
  const Bounds& GetBounds() const { return bounds_; }
  const std::vector<Vector3>& Points() const { return points_; }

  struct Hit {
    float way = 1;      // share of the line
    int triangle = -1;  // counted over all submeshes
    std::array<uint32_t, 3> corners{};
    float share[3] = {0, 0, 0};  // of each corner
    Vector3 normal;              // not of length 1
  };
  bool Raycast(const Vector3& from, const Vector3& to, bool backfaces, Hit& hit);

  // Calls f(a, b, c) for each triangle that may touch the box.
  template <class F>
  void ForEach(const Bounds& box, const F& f) {
    struct Visit : btTriangleCallback {
      explicit Visit(const F& f) : f(f) {}
      void processTriangle(btVector3* t, int, int) override {
        f(FromSolver(t[0]), FromSolver(t[1]), FromSolver(t[2]));
      }
      const F& f;
    } visit(f);
    if (tree_) tree_->processAllTriangles(&visit, ToSolver(box.Min()), ToSolver(box.Max()));
  }

  btBvhTriangleMeshShape* Tree() const { return tree_.get(); }  // none when empty

 private:
  std::vector<Vector3> points_;
  std::vector<std::array<uint32_t, 3>> corners_;  // sound triangles only
  std::vector<int> numbers_;                      // their places in the mesh
  Bounds bounds_;
  uint32_t version_;
  std::unique_ptr<btTriangleIndexVertexArray> source_;
  std::unique_ptr<btBvhTriangleMeshShape> tree_;
};

}  // namespace engine
