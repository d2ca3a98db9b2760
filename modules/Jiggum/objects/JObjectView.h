#pragma once
// How a thing shows itself, and what it does when somebody uses it. Content names the class of each kind.
#include "engine/animation/Curve.h"
#include "engine/core/Object.h"

namespace Jiggum {

class JellyObject;
class Realm;

class JObjectView : public engine::Object {
 public:
  void SetRootObject(JellyObject& root) { root_ = &root; }
  // None while it is in somebody's hand or in the inventory.
  void SetRealm(Realm* realm) { realm_ = realm; }
  const JellyObject& RootObject() const { return *root_; }
  bool IsOn() const;

  virtual void Tick(float seconds);
  virtual bool Locked() const { return false; }  // nobody can pick it up

  // --- What happens to it
  virtual void OnTap();
  virtual void MagicTrigger();
  virtual void BounceTrigger() {}      // somebody jumps on it
  virtual void HandleExplosion();      // a blast has reached it
  virtual void OnUserCreated() {}      // somebody has put a new one into the world
  virtual void OnReleasedInWorld() {}  // somebody has put it somewhere else

  // --- How it moves
  void PrepareDeleteAnimation(float duration = 0);  // it draws back and returns; 0: as long as content says
  void AnimateTapCreate();                          // it pops up
  virtual engine::Vector2 Scale() const;            // about its middle
  virtual engine::Vector2 Offset() const { return {}; }
  virtual float Rotation() const { return 0; }  // degrees about its middle
  float Shake() const { return engine::Clamp01(1 - sinceUse); }
  float age = 0, sinceUse = 100;
  float on = 0;  // follows the switch

 protected:
  virtual void Trigger();
  void FireMagicEffect() const;
  static void Ease(float& value, float target, float seconds) {
    value += (target - value) * engine::Clamp01(seconds * 10);
  }
  JellyObject* root_ = nullptr;
  Realm* realm_ = nullptr;

 private:
  struct ScaleAnimation {
    const engine::Curve* curve = nullptr;
    float duration = 0, start = 1, target = 1, time = 0;
  };
  ScaleAnimation scaling_;
  float lastToggleTime_ = -1;
};

}  // namespace Jiggum
