#pragma once
// The solver's world, kept in step with the scene. Only this library uses it; play uses Physics2D.
#include <memory>
#include <vector>

#include "engine/physics2d/Contact2D.h"
#include "engine/physics2d/Shapes2D.h"
#include "engine/physics2d/TouchingPairs.h"

namespace engine {

class AreaEffector2D;
class Joint2D;

class PhysicsWorld2D {
 public:
  // Made with the first body, collider or joint and dropped with the last: each scene then starts from the
  // same state and runs the same way.
  static PhysicsWorld2D& Get();
  static PhysicsWorld2D* Existing();

  void Add(Collider2D& collider) { colliders_.push_back(&collider); }
  void Add(Rigidbody2D& body) { bodies_.push_back(&body); }
  void Add(Joint2D& joint) { joints_.push_back(&joint); }
  void Add(AreaEffector2D& effector) { effectors_.push_back(&effector); }
  void Remove(Collider2D& collider);
  void Remove(Rigidbody2D& body);
  void Remove(Joint2D& joint);
  void Remove(AreaEffector2D& effector);

  // Takes over what has changed in the scene. Cheap when nothing has.
  void Sync();
  void SetChanged() { changed_ = true; }
  void SetWild() { wild_ = true; }
  static void Run(float seconds);  // one step, if there is a world

  b2World& Solver() { return solver_; }
  b2Body& Ground() { return *ground_; }
  static bool MayTouch(const Collider2D& a, const Collider2D& b);

 private:
  using Pairs = TouchingPairs<Collider2D, Contact2D, IContact2DHandler, ITrigger2DHandler>;
  struct Filter : b2ContactFilter {
    bool ShouldCollide(b2Fixture* a, b2Fixture* b) override;
  };
  struct Farewells : b2DestructionListener {
    void SayGoodbye(b2Joint* joint) override;
    void SayGoodbye(b2Fixture*) override {}
  };

  PhysicsWorld2D();
  void Step(float seconds);
  void ApplyRestitutionThreshold();
  void WriteBack();
  void CollectContacts();
  void TouchStillTriggers(Rigidbody2D& body);
  void Report(b2Contact& contact);
  static void DropIfEmpty();

  Filter filter_;
  Farewells farewells_;
  b2World solver_;
  b2Body* ground_;
  std::vector<Rigidbody2D*> bodies_;  // in the order in which they came
  std::vector<Collider2D*> colliders_;
  std::vector<Joint2D*> joints_;
  std::vector<AreaEffector2D*> effectors_;
  Pairs pairs_;
  uint64_t seenChanges_ = 0;
  uint32_t seenLayers_ = 0;
  bool changed_ = true, stepping_ = false;  // stepping_: until everybody was told of it
  bool wild_ = false;                       // a body had to be calmed in the last step
  float threshold_ = 0;
};

}  // namespace engine
