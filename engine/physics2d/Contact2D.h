#pragma once
// What a component learns when its colliders touch others. A component that implements one of these
// interfaces, on the collider's object or on that of its body, is called within the physics step, after all
// bodies have moved; also while the component is disabled.
#include "engine/core/Math.h"
#include "engine/core/Object.h"
#include "engine/physics2d/ContactHandlers.h"

namespace engine {

class Collider2D;
class Rigidbody2D;

struct ContactPoint2D {
  Vector2 point;
  Vector2 normal;        // out of the other collider
  float separation = 0;  // below zero: they overlap
  float impulse = 0;     // along the normal, in this step
};

struct Contact2D {
  static constexpr int kMaxPoints = 8;
  Ref<Collider2D> collider, other;
  Ref<Rigidbody2D> body, otherBody;  // none where a collider has no body
  Vector2 relativeVelocity;          // of the other one, before they met
  int count = 0;
  ContactPoint2D points[kMaxPoints];

  Contact2D Turned() const;  // as the other one sees it
};

class IContact2DHandler : public CountedContactHandler<IContact2DHandler> {
 public:
  virtual void OnContactBegin(const Contact2D&) {}
  virtual void OnContactStay(const Contact2D&) {}  // every further step
  virtual void OnContactEnd(const Contact2D&) {}   // without points
};

class ITrigger2DHandler : public CountedContactHandler<ITrigger2DHandler> {
 public:
  virtual void OnTriggerEnter(Collider2D& /*other*/) {}
  virtual void OnTriggerStay(Collider2D& /*other*/) {}
  virtual void OnTriggerExit(Collider2D& /*other*/) {}
};

}  // namespace engine
