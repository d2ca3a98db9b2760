/*
 * Declares the box, sphere, capsule and mesh shapes that 3D collision works with. Each setter
 * stores its value as given and then calls Changed(), which is how the base class hears of the
 * edit. The base class reaches the shapes through common overrides: GetBounds and ClosestPoint for
 * measuring, and Make, which is given the scale and whether the collider moves. The mesh kind also
 * overrides Cast and SourceVersion, because its form comes from a Mesh that can change without a
 * setter being called.
 */
#pragma once
// The kinds of 3D colliders.
#include "engine/physics3d/Collider3D.h"
#include "engine/render/Mesh.h"

namespace engine {

// A shared_ptr can hold a type that is only declared, so this header need not include
// MeshTriangles.h.
class MeshTriangles;

class BoxCollider3D : public Collider3D {
 public:
  void Fields(FieldVisitor& f) override;
  Vector3 Center() const { return m_Center; }
  void SetCenter(const Vector3& center) {
    m_Center = center;
    Changed();
  }
  Vector3 Size() const { return m_Size; }
  void SetSize(const Vector3& size) {
    m_Size = size;
    Changed();
  }
  Bounds GetBounds() const override;
  Vector3 ClosestPoint(const Vector3& point) const override;

 private:
  Made Make(const Vector3& scale, bool moves) const override;
  Vector3 m_Center, m_Size{1, 1, 1};
};

class SphereCollider3D : public Collider3D {
 public:
  void Fields(FieldVisitor& f) override;
  Vector3 Center() const { return m_Center; }
  void SetCenter(const Vector3& center) {
    m_Center = center;
    Changed();
  }
  float Radius() const { return m_Radius; }
  void SetRadius(float radius) {
    m_Radius = radius;
    Changed();
  }
  Bounds GetBounds() const override;
  Vector3 ClosestPoint(const Vector3& point) const override;

 private:
  Made Make(const Vector3& scale, bool moves) const override;
  float WorldRadius() const;
  Vector3 m_Center;
  float m_Radius = 0.5f;
};

class CapsuleCollider3D : public Collider3D {
 public:
  // The values are spelled out, so they stay 0, 1 and 2 for x, y and z even if the names are put
  // in another order.
  enum class Axis { kX = 0, kY = 1, kZ = 2 };
  void Fields(FieldVisitor& f) override;
  Vector3 Center() const { return m_Center; }
  void SetCenter(const Vector3& center) {
    m_Center = center;
    Changed();
  }
  float Radius() const { return m_Radius; }
  void SetRadius(float radius) {
    m_Radius = radius;
    Changed();
  }
  float Height() const { return m_Height; }  // over all, round ends included
  void SetHeight(float height) {
    m_Height = height;
    Changed();
  }
  Axis Direction() const { return m_Direction; }
  void SetDirection(Axis axis) {
    m_Direction = axis;
    Changed();
  }
  Bounds GetBounds() const override;
  Vector3 ClosestPoint(const Vector3& point) const override;

 private:
  struct Capsule {
    Vector3 from, to;
    float radius;
  };
  Capsule InWorld() const;
  void Measures(const Vector3& scale, float& radius, float& straight) const;
  Made Make(const Vector3& scale, bool moves) const override;
  Vector3 m_Center;
  // The height counts both round ends, so these defaults leave a straight part of 2 - 2 * 0.5 = 1.
  float m_Radius = 0.5f, m_Height = 2;
  Axis m_Direction = Axis::kY;
};

// Exactly the triangles of a mesh, which may be set anew at any time. Queries always see the mesh as it is;
// bodies see it as it was when it was set. What moves by forces meets others with its hull.
class MeshCollider3D : public Collider3D {
 public:
  void Fields(FieldVisitor& f) override;
  const Ref<Mesh>& SharedMesh() const { return m_Mesh; }
  void SetSharedMesh(Ref<Mesh> mesh) {
    m_Mesh = std::move(mesh);
    Changed();
  }
  void SetConvex(bool convex) {  // bodies meet the hull
    m_Convex = convex;
    Changed();
  }
  Bounds GetBounds() const override;
  Vector3 ClosestPoint(const Vector3& point) const override;

 private:
  Made Make(const Vector3& scale, bool moves) const override;
  bool Cast(const Vector3& origin, const Vector3& way, float distance, float radius, RaycastHit3D& hit,
            bool& inside) const override;
  bool CastRay(const Vector3& origin, const Vector3& way, float distance, RaycastHit3D& hit) const;
  bool CastBall(const Vector3& origin, const Vector3& way, float distance, float radius, RaycastHit3D& hit,
                bool& inside) const;
  // A mesh edited in place calls no setter here, so its version number is what shows the change.
  // Without a mesh the version is 0.
  uint32_t SourceVersion() const override { return m_Mesh ? m_Mesh->Version() : 0; }
  MeshTriangles* Triangles() const;  // none without a mesh or triangles in it

  Ref<Mesh> m_Mesh;
  bool m_Convex = false;
  // Shared, because MeshTriangles::Of gives colliders of one mesh the same object. Both fields are
  // mutable so that const queries can replace them.
  mutable std::shared_ptr<MeshTriangles> triangles_;
  // A bare pointer keeps nothing alive, so a value here does not prove that the mesh still exists.
  mutable const Mesh* trianglesOf_ = nullptr;
};

}  // namespace engine
