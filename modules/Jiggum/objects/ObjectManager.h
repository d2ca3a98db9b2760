#pragma once
// What the things of one realm do: they are used, burn, burst, are eaten, and stand in the way.
#include "modules/Jiggum/jellies/JellyManager.h"
#include "modules/Jiggum/world/CollisionSystem.h"

namespace Jiggum {

class Realm;

class ObjectManager {
 public:
  explicit ObjectManager(Realm& realm) : realm_(realm) {}
  engine::Delegate<void(JellyObject&)> OnDoor;  // somebody wants to go through

  JellyObject* ObjectAt(engine::Vector2 point) const;
  JellyObject* PlatformAt(engine::Vector2 point) const;  // the one that it belongs to
  static engine::Rect PlatformBounds(const JellyObject& object);

  void OnTap(JellyObject& object);
  void MagicTrigger(JellyObject& object);
  void Explode(JellyObject& object);  // a blast has reached it
  void BounceTrigger(Cell thing);
  // All radios that are seen are on, or all are off.
  void SetAllRadiosInView(bool on);
  bool IsRadioInView() const;
  bool RadioOnScreenIsPlaying() const;

  void Tick(float seconds, float playTime, const engine::Rect& view);  // before those who are carried
  void LateTick();                                                     // after them
  template <class Visit>
  void VisitObjects(Visit&& visit) const;

 private:
  void Trigger(JellyObject& object);
  void Light(JellyObject& object, float fuse);
  void Burst(JellyObject& object);
  void Blast(const engine::Rect& area);
  void Proceed(JellyObject& object, float seconds);  // with what it has begun
  void AddObstacle(const JellyObject& object);
  template <class Visit>
  void VisitRadiosInView(Visit&& visit) const;
  Realm& realm_;
  engine::Rect view_;
};

}  // namespace Jiggum
