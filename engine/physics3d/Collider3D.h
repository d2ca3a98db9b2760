#pragma once
// A shape that 3D bodies, queries and triggers meet. It belongs to the nearest body on its object or above
// it; without one it stands still. Its questions are answered for where its object is now, and also while it
// is disabled.
#include <memory>
#include <string>
#include <vector>

#include "engine/physics2d/TouchingPairs.h"
#include "engine/physics3d/Contact3D.h"
#include "engine/scene/Asset.h"
#include "engine/scene/Component.h"

class btCollisionShape;
class btRigidBody;

namespace engine {

struct RaycastHit3D;
struct SweepHit;

// Two that touch rub and bounce with the mean of what both say.
class PhysicsMaterial3D : public Asset {
 public:
  void Fields(FieldVisitor& f) override;
  static constexpr float kUsualFriction = 0.6f;
  float friction = kUsualFriction, bounciness = 0;
};

class Collider3D : public Component {
 public:
  Collider3D();
  ~Collider3D() override;
  void Fields(FieldVisitor& f) override;
  void OnEnable() override;
  void OnDisable() override;
  void OnAnimated() override { Changed(); }
  void OnParentChanged() override;

  bool IsTrigger() const { return m_IsTrigger; }  // touches without holding anything back
  void SetIsTrigger(bool trigger);
  const Ref<PhysicsMaterial3D>& Material() const { return m_Material; }
  void SetMaterial(Ref<PhysicsMaterial3D> material) {
    m_Material = std::move(material);
    Changed();
  }

  Rigidbody3D* AttachedBody() const;
  virtual Bounds GetBounds() const = 0;
  virtual Vector3 ClosestPoint(
      const Vector3& point) const = 0;  // the point itself inside; of a mesh, on its surface
  // From outside; the direction may have any length. False when it starts inside.
  bool Raycast(const Ray& ray, float distance, RaycastHit3D& hit) const;
  bool SphereCast(const Ray& ray, float radius, float distance, RaycastHit3D& hit) const;

  bool Ignores(const Collider3D& other) const;  // see Physics3D::IgnoreCollision

 protected:
  friend class PhysicsWorld3D;
  friend class Physics3D;
  friend class Rigidbody3D;
  template <class, class, class, class>
  friend class TouchingPairs;

  // The solver's shape at a scale, and where its middle lies from the object's place.
  struct Made {
    std::shared_ptr<void> keep;  // what the shape refers to
    std::unique_ptr<btCollisionShape> shape;
    Vector3 offset;
    Quaternion turn;
    float volume = 0;
    std::string problem;  // why there is none
  };
  virtual Made Make(const Vector3& scale, bool moves) const = 0;
  virtual bool Cast(const Vector3& origin, const Vector3& way, float distance, float radius,
                    RaycastHit3D& hit, bool& inside) const;

  virtual uint32_t SourceVersion() const { return 0; }  // grows when the shape changes without Changed()
  void Changed();                                       // the shape, or what it is made of

 private:
  bool Query(const Ray& ray, float distance, float radius, bool fromInside, RaycastHit3D& hit) const;
  const Bounds& KnownBounds() const;  // looked up again after a move
  void Update();                      // brings the solver up to date
  void Attach();
  void Detach();
  void MakeShape();
  void PlaceAlone();
  bool StandsAlone() const;  // has a solver's object of its own

  bool m_IsTrigger = false;
  Ref<PhysicsMaterial3D> m_Material;

  Rigidbody3D* body_ = nullptr;
  Made made_;
  std::unique_ptr<btRigidBody> alone_;  // what doesn't move by forces: still, carried, or a trigger
  Vector3 scale_, relativePosition_;    // that the solver knows; relative to the body
  Quaternion relativeRotation_;
  std::vector<Collider3D*> ignored_;
  uint32_t seenPlace_ = 0;
  mutable uint32_t boundsPlace_ = 0, boundsSource_ = 0;
  mutable Bounds bounds_;
  int layer_ = 0;
  bool changed_ = true, regroup_ = true, refused_ = false;
  ListeningCache listening_;
};

}  // namespace engine
