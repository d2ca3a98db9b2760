#pragma once
// The solver's 3D world, kept in step with the scene. Only this library uses it; play uses Physics3D.
#include <memory>
#include <vector>

#include "engine/physics2d/TouchingPairs.h"
#include "engine/physics3d/Contact3D.h"
#include "engine/physics3d/Solver3D.h"

namespace engine {

class Joint3D;
class PhysicsMaterial3D;

class PhysicsWorld3D {
 public:
  enum Kind { kCollider = 1, kBody = 2 };  // what a solver's object points to

  // Made with the first body, collider or joint and dropped with the last, as the flat one.
  static PhysicsWorld3D& Get();
  static PhysicsWorld3D* Existing();

  void Add(Collider3D& collider) { colliders_.push_back(&collider); }
  void Add(Rigidbody3D& body) { bodies_.push_back(&body); }
  void Add(Joint3D& joint) { joints_.push_back(&joint); }
  void Remove(Collider3D& collider);
  void Remove(Rigidbody3D& body);
  void Remove(Joint3D& joint);
  void DropJointsOf(Rigidbody3D& body);
  void WakeJoined(Rigidbody3D& body);  // the solver doesn't, when a kinematic one is moved

  // Takes over what has changed in the scene. Cheap when nothing has.
  void Sync();
  void SetChanged() { changed_ = true; }
  static void Run(float seconds);  // one step, if there is a world

  btDiscreteDynamicsWorld& Solver() { return solver_; }
  void Put(btRigidBody& object);
  void Take(btRigidBody& object);
  void Moved(btRigidBody& object);       // by hand: wakes what touches it
  void LookAgain(Collider3D& collider);  // who it may touch has changed
  void LookAgain(btRigidBody& object);
  void ApplyMaterial(btRigidBody& object, const PhysicsMaterial3D* material);
  const std::vector<Collider3D*>& Colliders() const { return colliders_; }  // enabled ones
  static bool MayTouch(const Collider3D& a, const Collider3D& b);

 private:
  using Pairs = TouchingPairs<Collider3D, Contact3D, IContact3DHandler, ITrigger3DHandler>;
  PhysicsWorld3D();
  void Step(float seconds);
  void ApplySettings();
  void WriteBack();
  void Report(const btPersistentManifold& manifold);
  static void DropIfEmpty();

  btDefaultCollisionConfiguration configuration_;
  btCollisionDispatcher dispatcher_;
  btDbvtBroadphase broadphase_;
  btSequentialImpulseConstraintSolver constraints_;
  btDiscreteDynamicsWorld solver_;
  std::vector<Rigidbody3D*> bodies_;  // in the order in which they came
  std::vector<Collider3D*> colliders_;
  std::vector<Joint3D*> joints_;
  Pairs pairs_;
  uint64_t seenChanges_ = 0;
  uint32_t seenLayers_ = 0;
  bool changed_ = true, stepping_ = false;  // stepping_: until everybody was told of it
};

}  // namespace engine
