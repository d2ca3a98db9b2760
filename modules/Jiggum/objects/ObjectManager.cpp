/*
 * Finds the things of one realm, lets the near ones live and puts their colliders in place. Tick
 * works out platform velocities, ticks the views around the camera and unloads the far ones;
 * LateTick then removes what was marked as deleted and moves the platforms. Both end by rebuilding
 * the object colliders from scratch, so that these match the present positions.
 */
#include "modules/Jiggum/objects/ObjectManager.h"

#include <algorithm>

#include "modules/Jiggum/sounds/JelliesAudioHubGame.h"
#include "modules/Jiggum/world/World.h"

using namespace engine;

namespace Jiggum {

using Type = JObjectType;

static constexpr float kLively = 15;  // farther than characters live on
static constexpr Vector2 kPlatform{1.8f, 0.4f};

Rect ObjectManager::PlatformBounds(const JellyObject& object) {
  const Vector2 foot = CornerOf(object.GridPosition) + object.Platform.Position();
  // For a corner of (3, 2) and a platform position of (0.5, 0) this gives x from 2.6 to 4.4 and y
  // from 2.6 to 3: the top lies one cell above the foot.
  return {foot.x - kPlatform.x / 2, foot.y + 1 - kPlatform.y, kPlatform.x, kPlatform.y};
}

JellyObject* ObjectManager::ObjectAt(Vector2 point) const {
  JellyObject* found = nullptr;
  VisitObjects([&](JellyObject& object) {
    // The visit goes on after a hit, so the last match wins.
    if (object.GetGridBounds().Contains(point)) found = &object;
  });
  return found;
}

JellyObject* ObjectManager::PlatformAt(Vector2 point) const {
  JellyObject* found = nullptr;
  VisitObjects([&](JellyObject& object) {
    if (!object.Is(Type::MovingObject)) return;
    const Rect platform = PlatformBounds(object);
    // A circle around the middle with half the diagonal as its radius, about 0.92, so a point well
    // above or below the thin board counts, too.
    if (Distance(platform.Center(), point) < platform.Size().Length() / 2) found = &object;
  });
  return found;
}

JObjectView& ObjectManager::ViewOf(JellyObject& object) const {
  // Set at each access, since handlers such as RadioObject::OnTap reach the realm through the
  // view.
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

// The sides that do something are met by moves against them.
static int32_t DirectionsOf(const JObjectBlueprint& b) {
  using D = CollisionDirection;
  const auto flag = [](JellyBehaviour side, int32_t direction) {
    return side == JellyBehaviour::None ? D::None : direction;
  };
  return flag(b.TopBehaviour, D::Down) | flag(b.BottomBehaviour, D::Up) | flag(b.LeftBehaviour, D::Right) |
         flag(b.RightBehaviour, D::Left);
}

static int32_t LayerOf(const JObjectBlueprint& blueprint) {
  switch (blueprint.ColliderBehaviour) {
    case CollisionBehaviour::Blocking:
      return CollisionLayer::BlockingObjects;
    case CollisionBehaviour::Collectible:
      return CollisionLayer::CollectibleObjects;
    case CollisionBehaviour::Climbable:
      return CollisionLayer::ClimbableObjects;
    default:
      // What neither blocks nor is collected or climbed counts as jelly only if one of its sides
      // does something.
      return DirectionsOf(blueprint) ? CollisionLayer::JellyBehaviourObjects : CollisionLayer::Objects;
  }
}

void ObjectManager::AddColliders(const JellyObject& object) {
  Collider collider{.Layer = LayerOf(*object.Blueprint),
                    .Bounds = object.ColliderBounds(),
                    .Position = object.GridPosition,
                    .Blueprint = object.Blueprint};
  if (collider.Layer == CollisionLayer::JellyBehaviourObjects)
    collider.Direction = DirectionsOf(*object.Blueprint);
  realm_.collisions.AddObjectCollider(collider);
  // The board of a platform is a second collider beside that of the object itself. It is left out
  // while a finger holds the platform.
  if (!object.Is(Type::MovingObject) || object.Platform.IsHeld()) return;
  collider.Layer = CollisionLayer::MovingPlatforms;
  collider.Direction = CollisionDirection::Down;
  collider.Bounds = PlatformBounds(object);
  collider.Velocity = object.Platform.Velocity();
  realm_.collisions.AddObjectCollider(collider);
}

static bool IsLively(const JellyObject& object, const Rect& around) {
  // A platform can be far from its own cell, so it lives on wherever that cell is.
  return object.Is(Type::MovingObject) || around.Overlaps(object.GetGridBounds());
}

void ObjectManager::UpdateColliders() {
  realm_.collisions.ClearObjects();
  VisitObjects([&](const JellyObject& object) {
    if (IsLively(object, lively_)) AddColliders(object);
  });
}

void ObjectManager::Tick(float seconds, float playTime, const Rect& view) {
  lively_ = Grown(view, kLively);
  VisitObjects([&](JellyObject& object) {
    if (object.Is(Type::MovingObject)) object.Platform.CalculateVelocity(playTime, seconds);
    if (IsLively(object, lively_))
      ViewOf(object).Tick(seconds);
    else
      object.UnloadView();
  });
  UpdateColliders();
}

void ObjectManager::UnloadViews() {
  VisitObjects([](JellyObject& object) { object.UnloadView(); });
}

void ObjectManager::LateTick() {
  realm_.sections.VisitLoaded([](Section& section) {
    // Marked things are erased here and not in Tick, which therefore never shrinks a list that it
    // is walking.
    std::erase_if(section.Objects,
                  [](const std::unique_ptr<JellyObject>& object) { return object->isDeleted; });
    for (const std::unique_ptr<JellyObject>& object : section.Objects)
      if (object->Is(Type::MovingObject)) object->Platform.Move();
  });
  // The platforms have moved since Tick, so its colliders are out of date.
  UpdateColliders();
}

}  // namespace Jiggum
