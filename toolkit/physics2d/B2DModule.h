#pragma once
// What one toy keeps of its flat bodies: the world of its scene, and who is told of contacts. Bodies carry a
// number (BodyDef::userData); a listener hears of all contacts that begin between bodies of its number and
// others.
#include <map>

#include "engine/core/Event.h"
#include "toolkit/physics2d/B2D.h"

namespace Toolkit {

class B2DWorld;

class B2DCollisionListener {
 public:
  virtual ~B2DCollisionListener() = default;
  // In the middle of a step (see B2D). data.thisBody is the one of the listener's number. The data is gone
  // after the call.
  virtual void OnCollisionBegin(int thisIndex, int otherIndex, const B2DCollisionData& data) = 0;
};

class B2DModule final : private B2DContactHandler {
 public:
  static B2DModule& Periodo();
  static B2DModule& Simmerly();

  // The scene's world: the one that woke last.
  engine::Ref<B2DWorld> Instance;

  // The first listener of a number stays until it is removed or destroyed.
  void AddOnCollisionListener(int index, B2DCollisionListener* listener);
  void RemoveOnCollisionListener(int index) { listeners_.erase(index); }

  // May these two touch? The last one asked decides by setting `answer`, which begins as the module's rule
  // has it. Masks and groups can still keep them apart.
  engine::Event<FixtureHandle, FixtureHandle, bool&> OnContactFilter;
  // Simmerly: the tool's foods touch each other, whatever the filter says.
  bool AllowFoodInnerCollision = false;

  void Init(WorldHandle world);  // tells the listeners of this world's contacts, and asks the filter
  void CreateContactFilter(WorldHandle world);  // only asks the filter
  void Remove(WorldHandle world);

 private:
  enum class Rule { kTouch, kKeepApart };
  B2DModule(Rule unfiltered, bool keepsListeners)
      : unfiltered_(unfiltered), keepsListeners_(keepsListeners) {}
  void OnContactBegin(B2DCollisionData& contact) override;
  bool ShouldCollide(FixtureHandle a, FixtureHandle b) override;

  Rule unfiltered_;
  bool keepsListeners_;  // from one world to the next
  std::map<int, engine::Event<int, int, const B2DCollisionData&>> listeners_;
};

}  // namespace Toolkit
