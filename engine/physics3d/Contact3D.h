#pragma once
// What a component learns when its 3D colliders touch others; see Contact2D.h for who is called and when.
#include "engine/core/Math.h"
#include "engine/core/Object.h"
#include "engine/physics2d/ContactHandlers.h"

namespace engine {

class Collider3D;
class Rigidbody3D;

struct ContactPoint3D {
  Vector3 point;
  Vector3 normal;        // out of the other collider
  float separation = 0;  // below zero: they overlap
  float impulse = 0;     // along the normal, in this step
};

struct Contact3D {
  static constexpr int kMaxPoints = 8;
  Ref<Collider3D> collider, other;
  Ref<Rigidbody3D> body, otherBody;  // none where a collider has no body
  Vector3 relativeVelocity;          // of the other one, before they met
  int count = 0;
  ContactPoint3D points[kMaxPoints];

  Contact3D Turned() const;  // as the other one sees it
};

class IContact3DHandler : public CountedContactHandler<IContact3DHandler> {
 public:
  virtual void OnContactBegin(const Contact3D&) {}
  virtual void OnContactStay(const Contact3D&) {}  // every further step
  virtual void OnContactEnd(const Contact3D&) {}   // without points
};

class ITrigger3DHandler : public CountedContactHandler<ITrigger3DHandler> {
 public:
  virtual void OnTriggerEnter(Collider3D& /*other*/) {}
  virtual void OnTriggerStay(Collider3D& /*other*/) {}
  virtual void OnTriggerExit(Collider3D& /*other*/) {}
};

}  // namespace engine
