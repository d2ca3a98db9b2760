#pragma once
// Things of one realm: they are put there, moved, used, blown up and eaten.
#include "modules/Jiggum/world/CollisionSystem.h"
#include "modules/Jiggum/world/OrderManager.h"

namespace Jiggum {

enum class ObjectEvent { Placed, Deleted, Used, Fuse, Rocket, Explosion, Collected, Brake };

class ObjectManager {
 public:
  ObjectManager(SectionManager& sections, JellyManager& jellies, CollisionSystem& collisions,
                OrderManager& orders, int realm)
      : sections_(sections), jellies_(jellies), collisions_(collisions), orders_(orders), realm_(realm) {}
  engine::Delegate<void(JellyObject&, ObjectEvent)> OnEvent;

  // Whatever was there makes room. None outside the world.
  JellyObject* AddObject(std::unique_ptr<JellyObject> object);
  void DeleteObject(JellyObject& object, bool tell = true);
  void DeleteObjectsAt(const engine::Rect& area, bool tell = true);
  std::unique_ptr<JellyObject> TakeObject(JellyObject& object);  // out of the world, as it is
  JellyObject* ObjectAt(engine::Vector2 point) const;
  JellyObject* PlatformAt(engine::Vector2 point) const;  // the one that it belongs to

  void Tap(JellyObject& object);
  void MagicTriggerObjectAt(Cell cell);
  void BounceTrigger(Cell thing);
  void Collect(const engine::Rect& area);  // somebody is there who eats
  void MarkChanged(const JellyObject& object) {
    sections_.SectionAt(SectionManager::ColumnRow(object.GridPosition)).diskDirty = true;
  }

  void Tick(float seconds, float playTime, const engine::Rect& lively);  // before those who are carried
  void LateTick();                                                       // after them
  template <class Visit>
  void VisitObjects(Visit&& visit) const {
    sections_.VisitLoaded([&](Section& section) {
      for (size_t i = 0; i < section.objects.size(); ++i)
        if (!section.objects[i]->isDeleted) visit(*section.objects[i]);
    });
  }

 private:
  void Trigger(JellyObject& object);
  void Light(JellyObject& object, float fuse);
  void Explode(JellyObject& object);
  void Blast(const engine::Rect& area);
  void Proceed(JellyObject& object, float seconds);  // with what it has begun
  void AddObstacle(const JellyObject& object);
  SectionManager& sections_;
  JellyManager& jellies_;
  CollisionSystem& collisions_;
  OrderManager& orders_;
  int realm_;
};

}  // namespace Jiggum
