#include "modules/Jiggum/objects/ObjectManager.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Jiggum/sound/JelliesAudioHubGame.h"
#include "modules/Jiggum/view/JelliesParticleHub.h"
#include "modules/Jiggum/world/World.h"

using namespace engine;

namespace Jiggum {

using Act = JellyObject::Act;
using Type = JObjectType;
using Hub = JelliesAudioHubGame;

static constexpr float kBombFuse = 2, kFireworkFuse = 1, kCaughtFuse = 0.5f, kMagicFuse = 0.75f, kFlight = 1,
                       kReturn = 0.3f, kPulse = 0.3f, kToggleDelay = 0.05f, kBreeze = 0.1f;
static constexpr float kLively = 15;  // farther than characters live on
static constexpr Vector2 kPlatform{1.8f, 0.4f};

static bool Blows(const JellyObject& object) {
  return object.ToggleOn && (object.Is(Type::Propeller) || object.Is(Type::Propeller_CameraFacing));
}
static bool Burns(const JellyObject& object) { return object.Is(Type::Bomb) || object.Is(Type::Fireworks); }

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

// --- Used

static int MinutesOfTheDay() {
  const int64_t utc = Clock::UtcMilliseconds();
  return static_cast<int>((utc / 60000 + Clock::UtcOffsetMinutes(utc)) % (24 * 60));
}

void ObjectManager::Trigger(JellyObject& object) {
  const bool mayToggle = object.sinceUse > kToggleDelay;
  object.sinceUse = 0;
  object.clockMinutes = MinutesOfTheDay();
  object.PrepareDeleteAnimation();
  if (object.Blueprint->Toggle && mayToggle) {
    object.ToggleOn = !object.ToggleOn;
    realm_.MarkChanged(object);
  }
  if (object.Is(Type::Radio)) SetAllRadiosInView(object.ToggleOn);
  if (!object.Blueprint->TriggerParticles.empty())
    JelliesParticleHub::Fire(object.Blueprint->TriggerParticles, object.Center());
  Hub::PlayObject(object.Blueprint->TriggerSound);
}

void ObjectManager::OnTap(JellyObject& object) {
  if (object.Is(Type::Door)) return OnDoor(object);
  if (!object.Blueprint->TriggerOnTap) return object.PrepareDeleteAnimation();
  if (Burns(object))
    Light(object, object.Is(Type::Bomb) ? kBombFuse : kFireworkFuse);
  else
    Trigger(object);
}

void ObjectManager::MagicTrigger(JellyObject& object) {
  if (!object.Blueprint->TriggerOnMagic || object.Is(Type::Door)) return;
  if (!Burns(object)) return Trigger(object);
  Light(object, kMagicFuse);
  JelliesParticleHub::Fire("MagicJelly", object.Center());
}

void ObjectManager::BounceTrigger(Cell thing) {
  JellyObject* object = ObjectAt(MiddleOf(thing));
  if (!object) return;
  if (object->Is(Type::Bed)) object->BounceTrigger();
  Hub::PlayObject(object->Blueprint->TriggerSound);
}

// --- Radios

template <class Visit>
void ObjectManager::VisitRadiosInView(Visit&& visit) const {
  VisitObjects([&](JellyObject& object) {
    if (object.Is(Type::Radio) && view_.Overlaps(object.GetGridBounds())) visit(object);
  });
}

void ObjectManager::SetAllRadiosInView(bool on) {
  VisitRadiosInView([&](JellyObject& radio) { radio.ToggleOn = on; });
}
bool ObjectManager::IsRadioInView() const {
  bool isThere = false;
  VisitRadiosInView([&](const JellyObject&) { isThere = true; });
  return isThere;
}
bool ObjectManager::RadioOnScreenIsPlaying() const {
  bool isPlaying = false;
  VisitRadiosInView([&](const JellyObject& radio) { isPlaying |= radio.ToggleOn; });
  return isPlaying;
}

// --- Bombs and fireworks

void ObjectManager::Light(JellyObject& object, float fuse) {
  if (object.act != Act::Rest) return;
  object.act = Act::Fuse;
  object.actTime = 0;
  object.actLength = fuse;
  object.PrepareDeleteAnimation(kPulse);
  Hub::PlayObject("Fuse");
}

void ObjectManager::Explode(JellyObject& object) {
  if (Burns(object))
    Light(object, kCaughtFuse);
  else
    realm_.DeleteObject(object, {false, false, true});
}

void ObjectManager::Blast(const Rect& area) {
  EachCellIn(area, [&](Cell cell) { realm_.jellies.RemoveJellyAtPosition(cell); });
  VisitObjects([&](JellyObject& object) {
    if (object.GetGridBounds().Overlaps(area)) Explode(object);
  });
}

void ObjectManager::Burst(JellyObject& object) {
  const Vector2 at = object.Center() + object.RocketPosition();
  Hub::PlayObject(object.Blueprint->TriggerSound);
  if (object.Is(Type::Bomb)) {
    JelliesParticleHub::Fire("BombExplotion", at, -2);
    realm_.DeleteObject(object, {false, false, true});
    return Blast(Grown(object.GetGridBounds(), 1));
  }
  JelliesParticleHub::Fire("FireworkExplosion", at, -2);
  object.act = Act::Return;
  object.actTime = 0;
  object.actLength = kReturn;
  Blast(Grown(RectOf(CellOf(at)), 1));
}

void ObjectManager::Proceed(JellyObject& object, float seconds) {
  if (object.act == Act::Rest) return;
  object.actTime += seconds;
  const bool ended = object.actTime >= object.actLength;
  if (object.act == Act::Flight) {
    const Vector2 rocket = object.Center() + object.RocketPosition() + Vector2(0, 0.5f);
    if (ended || realm_.collisions.HitTest(rocket)) Burst(object);
  } else if (ended && object.act == Act::Return) {
    object.act = Act::Rest;
  } else if (ended && object.Is(Type::Fireworks)) {
    object.act = Act::Flight;
    object.actTime = 0;
    object.actLength = kFlight;
    Hub::PlayObject("Rocket");
  } else if (ended) {
    Burst(object);
  }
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
  view_ = view;
  const Rect lively = Grown(view, kLively);
  realm_.collisions.obstacles.clear();
  VisitObjects([&](JellyObject& object) {
    Proceed(object, seconds);
    const bool platform = object.Is(Type::MovingObject);
    if (platform) object.Platform.CalculateVelocity(playTime, seconds);
    if (object.isDeleted || (!platform && !lively.Overlaps(object.GetGridBounds()))) return;
    object.Swing(seconds);
    if (Blows(object) && std::fmod(object.age, kBreeze) < seconds)
      JelliesParticleHub::FireBurst("Breeze", object.Center());
    AddObstacle(object);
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
