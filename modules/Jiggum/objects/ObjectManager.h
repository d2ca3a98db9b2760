#pragma once
// The things of one realm: they are found, live, and stand in the way.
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

  JObjectView& ViewOf(JellyObject& object) const;
  void OnTap(JellyObject& object) { ViewOf(object).OnTap(); }
  void MagicTrigger(JellyObject& object) { ViewOf(object).MagicTrigger(); }
  void Explode(JellyObject& object) { ViewOf(object).HandleExplosion(); }  // a blast has reached it
  void BounceTrigger(Cell thing, bool super);

  void Tick(float seconds, float playTime, const engine::Rect& view);  // before those who are carried
  void UnloadViews();                                                  // nobody sees this side any more
  void LateTick();                                                     // after them
  template <class Visit>
  void VisitObjects(Visit&& visit) const;

 private:
  void UpdateColliders();
  void AddColliders(const JellyObject& object);
  Realm& realm_;
  engine::Rect lively_;  // where things live on
};

}  // namespace Jiggum
