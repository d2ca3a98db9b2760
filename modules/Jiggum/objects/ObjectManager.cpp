#include "modules/Jiggum/objects/ObjectManager.h"

#include <algorithm>

using namespace engine;

namespace Jiggum {

using Act = JellyObject::Act;
using Type = JObjectType;

static constexpr float kBombFuse = 2, kFireworkFuse = 1, kCaughtFuse = 0.5f, kMagicFuse = 0.75f, kFlight = 1,
                       kReturn = 0.3f, kGrowAgain = 5;
static constexpr Vector2 kPlatform{1.8f, 0.4f};

static bool Burns(const JellyObject& object) { return object.Is(Type::Bomb) || object.Is(Type::Fireworks); }

static Rect PlatformBounds(const JellyObject& object) {
  const Vector2 foot = CornerOf(object.GridPosition) + object.Platform.Position();
  return {foot.x - kPlatform.x / 2, foot.y + 1 - kPlatform.y, kPlatform.x, kPlatform.y};
}

// --- To and from the world

JellyObject* ObjectManager::AddObject(std::unique_ptr<JellyObject> object) {
  const Rect place = object->GetGridBounds();
  if (!CollisionSystem::IsBoundsWithinWorldBounds(place)) return nullptr;
  DeleteObjectsAt(place);
  for (int x = 0; x < object->Blueprint->Width; ++x)
    for (int y = 0; y < object->Blueprint->Height; ++y)
      jellies_.RemoveJelly(object->GridPosition + Cell{x, y});
  Section& section = sections_.SectionAt(SectionManager::ColumnRow(object->GridPosition));
  section.diskDirty = true;
  section.objects.push_back(std::move(object));
  return section.objects.back().get();
}

void ObjectManager::DeleteObject(JellyObject& object, bool tell) {
  if (std::exchange(object.isDeleted, true)) return;
  MarkChanged(object);
  if (tell) OnEvent(object, ObjectEvent::Deleted);
}

void ObjectManager::DeleteObjectsAt(const Rect& area, bool tell) {
  VisitObjects([&](JellyObject& object) {
    if (object.GetGridBounds().Overlaps(area)) DeleteObject(object, tell);
  });
}

std::unique_ptr<JellyObject> ObjectManager::TakeObject(JellyObject& object) {
  auto taken = std::make_unique<JellyObject>(object);
  DeleteObject(object, false);
  return taken;
}

JellyObject* ObjectManager::ObjectAt(Vector2 point) const {
  JellyObject* found = nullptr;
  VisitObjects([&](JellyObject& object) {
    if (object.GetGridBounds().Contains(point)) found = &object;
  });
  return found;
}

JellyObject* ObjectManager::PlatformAt(Vector2 point) const {
  JellyObject* found = nullptr;
  VisitObjects([&](JellyObject& object) {
    if (object.Is(Type::MovingObject) && Grown(PlatformBounds(object), 0.25f).Contains(point))
      found = &object;
  });
  return found;
}

// --- Used

void ObjectManager::Trigger(JellyObject& object) {
  object.Bump(5);
  object.sinceUse = 0;
  if (object.Blueprint->Toggle) {
    object.ToggleOn = !object.ToggleOn;
    MarkChanged(object);
  }
  OnEvent(object, ObjectEvent::Used);
}

void ObjectManager::Tap(JellyObject& object) {
  if (Burns(object))
    Light(object, object.Is(Type::Bomb) ? kBombFuse : kFireworkFuse);
  else
    Trigger(object);
}

void ObjectManager::MagicTriggerObjectAt(Cell cell) {
  JellyObject* object = ObjectAt(MiddleOf(cell));
  if (!object || object->Is(Type::Door)) return;
  if (Burns(*object))
    Light(*object, kMagicFuse);
  else
    Trigger(*object);
}

void ObjectManager::BounceTrigger(Cell thing) {
  if (JellyObject* object = ObjectAt(MiddleOf(thing))) object->Bump(-9);
}

void ObjectManager::Collect(const Rect& area) {
  VisitObjects([&](JellyObject& object) {
    if (object.Blueprint->ColliderBehaviour != CollisionBehaviour::Collectible ||
        !Grown(object.GetGridBounds(), -0.15f).Overlaps(area))
      return;
    OnEvent(object, ObjectEvent::Collected);
    DeleteObject(object, false);
    orders_.PlaceOrder({kGrowAgain, kGrowAgain, object.GridPosition, realm_, {}, object.Blueprint->Type});
  });
}

// --- Bombs and fireworks

void ObjectManager::Light(JellyObject& object, float fuse) {
  if (object.act != Act::Rest) return;
  object.act = Act::Fuse;
  object.actTime = 0;
  object.actLength = fuse;
  object.Bump(4);
  OnEvent(object, ObjectEvent::Fuse);
}

void ObjectManager::Blast(const Rect& area) {
  for (int x = static_cast<int>(std::floor(area.x)); static_cast<float>(x) < area.XMax(); ++x)
    for (int y = static_cast<int>(std::floor(area.y)); static_cast<float>(y) < area.YMax(); ++y)
      jellies_.RemoveJelly({x, y});
  VisitObjects([&](JellyObject& object) {
    if (!object.GetGridBounds().Overlaps(area)) return;
    if (Burns(object))
      Light(object, kCaughtFuse);
    else
      DeleteObject(object);
  });
}

void ObjectManager::Explode(JellyObject& object) {
  OnEvent(object, ObjectEvent::Explosion);
  if (object.Is(Type::Bomb)) {
    DeleteObject(object, false);
    return Blast(Grown(object.GetGridBounds(), 1));
  }
  const Cell at = CellOf(object.Center() + object.RocketPosition());
  object.act = Act::Return;
  object.actTime = 0;
  object.actLength = kReturn;
  Blast(Grown(RectOf(at), 1));
}

void ObjectManager::Proceed(JellyObject& object, float seconds) {
  if (object.act == Act::Rest) return;
  object.actTime += seconds;
  const bool ended = object.actTime >= object.actLength;
  if (object.act == Act::Flight) {
    const Vector2 rocket = object.Center() + object.RocketPosition() + Vector2(0, 0.5f);
    if (ended || collisions_.HitTest(rocket)) Explode(object);
  } else if (ended && object.act == Act::Return) {
    object.act = Act::Rest;
  } else if (ended && object.Is(Type::Fireworks)) {
    object.act = Act::Flight;
    object.actTime = 0;
    object.actLength = kFlight;
    OnEvent(object, ObjectEvent::Rocket);
  } else if (ended) {
    Explode(object);
  }
}

// --- Each frame

void ObjectManager::AddObstacle(const JellyObject& object) {
  const JObjectBlueprint& blueprint = *object.Blueprint;
  Obstacle obstacle{
      Obstacle::Kind::Soft, object.GetGridBounds(), object.GridPosition, blueprint.TopBehaviour, {}};
  if (blueprint.ColliderBehaviour == CollisionBehaviour::Blocking)
    obstacle.kind = Obstacle::Kind::Blocking;
  else if (blueprint.ColliderBehaviour == CollisionBehaviour::Climbable)
    obstacle.kind = Obstacle::Kind::Climbable;
  else if (object.Is(Type::MovingObject)) {
    obstacle.kind = Obstacle::Kind::Platform;
    obstacle.bounds = PlatformBounds(object);
    obstacle.velocity = object.Platform.Velocity();
  } else if (blueprint.TopBehaviour == JellyBehaviour::None)
    return;
  else
    obstacle.bounds.height *= 0.7f;
  collisions_.obstacles.push_back(obstacle);
}

void ObjectManager::Tick(float seconds, float playTime, const Rect& lively) {
  collisions_.obstacles.clear();
  VisitObjects([&](JellyObject& object) {
    Proceed(object, seconds);
    if (object.Is(Type::MovingObject)) object.Platform.CalculateVelocity(playTime, seconds);
    if (object.isDeleted || !Grown(lively, 4).Overlaps(object.GetGridBounds())) return;
    object.Swing(seconds);
    AddObstacle(object);
  });
}

void ObjectManager::LateTick() {
  sections_.VisitLoaded([](Section& section) {
    std::erase_if(section.objects,
                  [](const std::unique_ptr<JellyObject>& object) { return object->isDeleted; });
    for (const std::unique_ptr<JellyObject>& object : section.objects)
      if (object->Is(Type::MovingObject)) object->Platform.Move();
  });
}

}  // namespace Jiggum
