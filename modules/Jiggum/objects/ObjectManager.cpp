#include "modules/Jiggum/objects/ObjectManager.h"

#include <algorithm>

#include "modules/Jiggum/sound/JelliesAudioHubGame.h"
#include "modules/Jiggum/world/World.h"

using namespace engine;

namespace Jiggum {

using Type = JObjectType;

static constexpr float kLively = 15;  // farther than characters live on
static constexpr Vector2 kPlatform{1.8f, 0.4f};

Rect ObjectManager::PlatformBounds(const JellyObject& object) {
  const Vector2 foot = CornerOf(object.GridPosition) + object.Platform.Position();
  return {foot.x - kPlatform.x / 2, foot.y + 1 - kPlatform.y, kPlatform.x, kPlatform.y};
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
    if (!object.Is(Type::MovingObject)) return;
    const Rect platform = PlatformBounds(object);
    if (Distance(platform.Center(), point) < platform.Size().Length() / 2) found = &object;
  });
  return found;
}

JObjectView& ObjectManager::ViewOf(JellyObject& object) const {
  object.View().SetRealm(&realm_);
  return object.View();
}

// A high jump sounds the same on everything.
void ObjectManager::BounceTrigger(Cell thing, bool super) {
  JellyObject* object = ObjectAt(MiddleOf(thing));
  if (!object) return;
  ViewOf(*object).BounceTrigger();
  if (!super) JelliesAudioHubGame::PlayObject(object->Blueprint->TriggerSound);
}

// --- Each frame

void ObjectManager::AddObstacle(const JellyObject& object) {
  const JObjectBlueprint& blueprint = *object.Blueprint;
  Obstacle obstacle{Obstacle::Kind::Soft, object.ColliderBounds(), object.GridPosition, {}, {}};
  if (blueprint.ColliderBehaviour == CollisionBehaviour::Blocking)
    obstacle.kind = Obstacle::Kind::Blocking;
  else if (blueprint.ColliderBehaviour == CollisionBehaviour::Climbable)
    obstacle.kind = Obstacle::Kind::Climbable;
  else if (object.Is(Type::MovingObject) && !object.Platform.IsHeld()) {
    obstacle.kind = Obstacle::Kind::Platform;
    obstacle.bounds = PlatformBounds(object);
    obstacle.velocity = object.Platform.Velocity();
  } else if (!blueprint.HasSides()) {
    return;
  }
  obstacle.sides = {blueprint.TopBehaviour, blueprint.BottomBehaviour, blueprint.LeftBehaviour,
                    blueprint.RightBehaviour};
  realm_.collisions.obstacles.push_back(obstacle);
}

void ObjectManager::Tick(float seconds, float playTime, const Rect& view) {
  const Rect lively = Grown(view, kLively);
  realm_.collisions.obstacles.clear();
  VisitObjects([&](JellyObject& object) {
    const bool platform = object.Is(Type::MovingObject);
    if (platform) object.Platform.CalculateVelocity(playTime, seconds);
    if (!platform && !lively.Overlaps(object.GetGridBounds())) return object.UnloadView();
    ViewOf(object).Tick(seconds);
    if (!object.isDeleted) AddObstacle(object);
  });
}

void ObjectManager::LateTick() {
  realm_.sections.VisitLoaded([](Section& section) {
    std::erase_if(section.Objects,
                  [](const std::unique_ptr<JellyObject>& object) { return object->isDeleted; });
    for (const std::unique_ptr<JellyObject>& object : section.Objects)
      if (object->Is(Type::MovingObject)) object->Platform.Move();
  });
}

}  // namespace Jiggum
