#pragma once
// A shape that 2D bodies, queries and triggers meet. It belongs to the nearest body on its object or above
// it; without one it stands still. Its questions are answered for where its object is now, and also while it
// is disabled.
#include <memory>
#include <span>
#include <vector>

#include "engine/physics2d/Contact2D.h"
#include "engine/physics2d/TouchingPairs.h"
#include "engine/scene/Asset.h"
#include "engine/scene/Component.h"

class b2Body;
class b2Fixture;
class b2Shape;
struct b2Transform;

namespace engine {

class CompositeCollider2D;
class Shapes2D;
struct Place2D;
struct RaycastHit2D;

// Two that touch rub with the geometric mean of their frictions and bounce with the larger bounciness.
class PhysicsMaterial2D : public Asset {
 public:
  void Fields(FieldVisitor& f) override;
  static constexpr float kUsualFriction = 0.4f;
  float friction = kUsualFriction, bounciness = 0;
};

class Collider2D : public Component {
 public:
  Collider2D();
  ~Collider2D() override;
  void Fields(FieldVisitor& f) override;
  void OnEnable() override;
  void OnDisable() override;
  void OnAnimated() override { Changed(); }
  void OnParentChanged() override;

  bool IsTrigger() const { return m_IsTrigger; }  // touches without holding anything back
  void SetIsTrigger(bool trigger) {
    m_IsTrigger = trigger;
    Changed();
  }
  Vector2 Offset() const { return m_Offset; }
  void SetOffset(Vector2 offset) {
    m_Offset = offset;
    Changed();
  }
  float Density() const { return m_Density; }  // for bodies that weigh what their colliders do
  void SetDensity(float density) {
    m_Density = density;
    Changed();
  }
  const Ref<PhysicsMaterial2D>& Material() const {
    return m_Material;
  }  // none: that of the body, or the usual one
  void SetMaterial(Ref<PhysicsMaterial2D> material) {
    m_Material = std::move(material);
    Changed();
  }
  bool UsedByEffector() const { return m_UsedByEffector; }
  void SetUsedByEffector(bool used) { m_UsedByEffector = used; }
  bool UsedByComposite() const { return m_UsedByComposite; }
  void SetUsedByComposite(bool used);
  CompositeCollider2D* Composite() const;  // that stands for this one now; none for composites themselves

  Rigidbody2D* AttachedBody() const;
  Bounds GetBounds() const;  // flat, at the object's z
  bool OverlapPoint(Vector2 point) const;
  Vector2 ClosestPoint(Vector2 point) const;  // the point itself when it lies inside
  bool Raycast(Vector2 origin, Vector2 direction, float distance, RaycastHit2D& hit) const;
  bool CircleCast(Vector2 origin, float radius, Vector2 direction, float distance, RaycastHit2D& hit) const;
  bool Overlaps(const Collider2D& other) const;  // exactly, whatever their layers
  float Area() const;

  bool Ignores(const Collider2D& other) const;  // see Physics2D::IgnoreCollision

  // For the world of this library.
  virtual void AddShapes(Shapes2D& shapes) const = 0;  // in the space of the object
  void Changed();                                      // the shape, or what it is made of
  bool Overlaps(const b2Shape& shape, const b2Transform& place) const;
  b2Body* Solver() const;  // that holds its shapes; none while disabled

 protected:
  Vector2 m_Offset;

 private:
  friend class PhysicsWorld2D;
  friend class Rigidbody2D;
  friend class Physics2D;
  friend class CompositeCollider2D;
  template <class, class, class, class>
  friend class TouchingPairs;

  void Update();  // brings the solver up to date
  void Attach();
  void Detach();
  void MakeFixtures(const Place2D& place);
  void DropFixtures();
  template <class F>
  void ForEachShape(const F& f) const;  // f(shape, its place)

  bool m_IsTrigger = false, m_UsedByEffector = false, m_UsedByComposite = false;
  float m_Density = 1;
  Ref<PhysicsMaterial2D> m_Material;

  Rigidbody2D* body_ = nullptr;  // whose solver body holds the fixtures; none: ground_ does
  b2Body* ground_ = nullptr;
  std::vector<b2Fixture*> fixtures_;
  std::vector<float> shares_;       // of each fixture's area
  std::unique_ptr<Place2D> place_;  // that the fixtures were made for
  std::vector<Collider2D*> ignored_;
  uint32_t seenPlace_ = 0;
  int layer_ = 0;
  bool changed_ = true, regroup_ = true, refused_ = false;
  ListeningCache listening_;
};

}  // namespace engine
