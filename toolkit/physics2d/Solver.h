#pragma once
// What stands behind the handles. Only this folder uses it.
#include <box2d/box2d.h>

#include <functional>
#include <memory>

#include "engine/physics2d/Shapes2D.h"
#include "toolkit/physics2d/B2D.h"

namespace Toolkit {

struct SolverWorld : b2ContactFilter, b2ContactListener, b2DestructionListener {
  explicit SolverWorld(Vector2 gravity);
  ~SolverWorld() override;

  // Box2D must not be changed while it reports contacts. True when the call was kept for the end of the step.
  bool Postponed(std::function<void()> call);
  bool Refuses(const char* what) const;  // to make something, with a line in the log

  void Run(float seconds, int velocityIterations, int positionIterations);

  bool ShouldCollide(b2Fixture* a, b2Fixture* b) override;
  void BeginContact(b2Contact* contact) override;
  void SayGoodbye(b2Joint* joint) override;
  void SayGoodbye(b2Fixture* fixture) override;

  WorldHandle self;
  b2World solver;
  B2DContactHandler *listener = nullptr, *filter = nullptr;
  bool stepping = false, warmStarting = true;
  std::vector<std::function<void()>> later;

 private:
  void Calm();
  bool calm_ = true;
};

struct SolverBody {
  BodyHandle self;
  SolverWorld& world;
  b2Body* solver;
  int userData;
  b2Vec2 position;  // the last that was sound
  float angle;
};

struct SolverFixture {
  bool MayTouch(const SolverFixture& other) const;
  FixtureHandle self;
  b2Fixture* solver;
  float density;
  int32_t categoryBits, maskBits, groupIndex;  // Box2D itself keeps only 16 bits of each
};

struct SolverJoint {
  void Tune();  // springs depend on the masses that they hold
  JointHandle self;
  SolverWorld& world;
  b2Joint* solver;
  bool isSprung = false;
  float length = 0, frequency = 0, dampingRatio = 0;
};

// All things of one kind, by handle.
template <class Thing>
class Handles {
 public:
  static Thing* Find(B2DHandle<Thing> handle) {
    Thing* thing = handle.slot < things_.size() ? things_[handle.slot].get() : nullptr;
    return thing && thing->self == handle ? thing : nullptr;
  }
  static Thing& Add(std::unique_ptr<Thing> thing) {
    if (free_.empty()) {
      free_.push_back(static_cast<uint32_t>(things_.size()));
      things_.emplace_back();
    }
    thing->self = {free_.back(), ++lives_};
    free_.pop_back();
    return *(things_[thing->self.slot] = std::move(thing));
  }
  static void Drop(Thing& thing) {
    uint32_t slot = thing.self.slot;
    free_.push_back(slot);
    std::unique_ptr<Thing> gone = std::move(things_[slot]);
  }

 private:
  // Never freed: a world that is still there at exit needs them.
  static inline auto& things_ = *new std::vector<std::unique_ptr<Thing>>;
  static inline auto& free_ = *new std::vector<uint32_t>;
  static inline uint32_t lives_ = 0;
};

template <class Thing>
Thing* Find(B2DHandle<Thing> handle) {
  return Handles<Thing>::Find(handle);
}
inline SolverBody& Of(b2Body& body) { return *reinterpret_cast<SolverBody*>(body.GetUserData().pointer); }
inline SolverFixture& Of(b2Fixture& fixture) {
  return *reinterpret_cast<SolverFixture*>(fixture.GetUserData().pointer);
}
inline SolverJoint& Of(b2Joint& joint) {
  return *reinterpret_cast<SolverJoint*>(joint.GetUserData().pointer);
}
inline b2Body* SolverOf(BodyHandle body) {
  SolverBody* found = Find(body);
  return found ? found->solver : nullptr;
}

FixtureHandle AddFixture(b2Body& body, const b2Shape& shape, const ShapeDef& def);
void Weigh(b2Body& body);  // after any change of its fixtures

// Gears hold on to the joints that they couple, and need all their bodies active.
void DropGearsOf(b2Joint& joint);

// False, with a line in the log, when one of them is no number.
bool AreNumbers(const char* what, std::initializer_list<float> values);

}  // namespace Toolkit
