#pragma once
// One thing that an animal does, from its start until it has come to an end.
#include "engine/core/Math.h"

namespace Wildmere {

class AnimalBehaviour;
class AnimalGameObject;
class Movement;

class BehaviourBase {
 public:
  using Vector2 = engine::Vector2;
  using Vector3 = engine::Vector3;
  explicit BehaviourBase(AnimalBehaviour& animal) : context(animal) {}
  virtual ~BehaviourBase() = default;
  BehaviourBase(const BehaviourBase&) = delete;
  BehaviourBase& operator=(const BehaviourBase&) = delete;

  virtual void Start();
  virtual void Update();
  virtual void LateUpdate() {}
  virtual bool End() { return true; }        // false: it has to finish something beside what comes next...
  virtual bool EndUpdate() { return true; }  // ...until this is true
  // It begins only when the animal is awake.
  void WaitForWakeUp() { waitForWakeUp_ = true; }
  bool CanThink = false;  // of food

 protected:
  virtual void AwakenStart() {}
  virtual void AwakenUpdate() {}
  virtual void SleepUpdate();
  Movement& Mover() const;
  AnimalGameObject& Animal() const;
  AnimalBehaviour& context;

 private:
  bool waitForWakeUp_ = false;
};

}  // namespace Wildmere
