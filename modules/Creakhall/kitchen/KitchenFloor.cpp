/*
 * Holds the physics world with the walls around the room, and the short-lived effects that blobs
 * and toys set off in it. Things register themselves here, so that Blast can reach them all.
 * Splash only queues drops; Tick moves and dries them, and Paint shows them as Tick left them.
 * SetRoom has to come before the first Tick with drops, which land on the edges of that room.
 */
#include "modules/Creakhall/kitchen/KitchenFloor.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Random.h"
#include "modules/Creakhall/kitchen/KitchenThing.h"

using namespace engine;
using namespace Toolkit;

namespace Creakhall {

static constexpr float kGravity = 28, kSplatTime = 1.6f;

Vector2 WayAt(float radians) { return {std::cos(radians), std::sin(radians)}; }
// Gives the same glide at any frame rate: two steps of 0.05 seconds leave as much of the way as
// one of 0.1. Rate 5 over 0.1 seconds covers about 0.39 of it.
float Ease(float rate, float seconds) { return 1 - std::exp(-rate * seconds); }

void PaintEye(Pictures::FlatPainter& painter, Vector2 middle, float radius, Vector2 look, float open,
              float pupils) {
  if (open < 0.2f) {
    const Vector2 half(radius * 0.8f, 0);
    return painter.Line(middle - half, middle + half, 0.07f, 0.07f, kInk);
  }
  const float pupil = radius * 0.58f * pupils;
  painter.Disc(middle, {radius, radius * open}, kWhite);
  // The pupil moves only as far as the white leaves room. With radius 0.4 and pupils 1 it measures
  // 0.232, which leaves 0.168, and 0.9 of that is used. In a narrowed eye the room upward can run
  // out, hence the floor of 0.
  const Vector2 black = middle + look * Vector2(radius - pupil, std::max(0.0f, radius * open - pupil)) * 0.9f;
  painter.Disc(black, {pupil, std::min(pupil, radius * open)}, kInk);
  const Vector2 glint(pupil, pupil * std::min(1.0f, open));
  painter.Disc(black + glint * 0.35f, glint * 0.3f, kWhite, 0, 8);
}

KitchenFloor::KitchenFloor(Sounds sounds)
    : sounds_(std::move(sounds)),
      world_(B2D::CreateWorld({0, -kGravity})),
      anchor_(B2D::CreateBody(world_, BodyDef())) {}

void KitchenFloor::SetRoom(const Rect& room) {
  if (room == room_) return;
  room_ = room;
  B2D::DestroyBody(walls_);
  walls_ = B2D::CreateBody(world_, BodyDef());
  static constexpr float kThick = 5;
  ShapeDef def;
  def.friction = 0.7f;
  const Vector2 middle = room.Center(), half = room.Size() / 2;
  for (float side : {-1.0f, 1.0f}) {
    // Each wall lies outside the room with its inner face on the edge: for a half width of 8 its
    // middle is at 13 and it reaches 5 back. The extra length closes the corners.
    B2D::AddBoxShape(walls_, kThick, half.y + 2 * kThick, middle + Vector2(side * (half.x + kThick), 0), 0,
                     def);
    B2D::AddBoxShape(walls_, half.x + 2 * kThick, kThick, middle + Vector2(0, side * (half.y + kThick)), 0,
                     def);
  }
}

void KitchenFloor::Play(KitchenSound sound, float note) const {
  // Twelve semitones double the pitch; -12 halves it.
  if (sounds_) sounds_(sound, std::exp2(note / 12));
}

void KitchenFloor::Blast(Vector2 at, const KitchenThing& source) {
  static constexpr float kRadius = 3.4f, kStrength = 15;
  for (KitchenThing* thing : things_) {
    const Vector2 way = thing->At() - at;
    // The source is left out, so whoever blasts gives itself its own push.
    if (thing == &source || !thing->IsThere() || way.Length() > kRadius) continue;
    // Weaker with distance, but never nothing: 19.5 right beside it, 4.5 at the rim, each before
    // the lift of 0.6 is counted.
    thing->AddVelocity((way.Normalized() + Vector2(0, 0.6f)) * kStrength * (1.3f - way.Length() / kRadius));
    thing->OnToyImpact();
  }
  Splash(at, kGold, 26, 9);
  Splash(at, kTongue, 18, 7);
  Shake(1);
  Play(KitchenSound::Bang);
}

void KitchenFloor::Splash(Vector2 at, const Color& color, int count, float speed) {
  for (int i = 0; i < count; ++i)
    drops_.push_back({at, Random::InsideCircle() * speed + Vector2(0, speed * 0.4f), color,
                      Random::Range(0.05f, 0.16f), kSplatTime});
}

// They fall, and stick where they land until they have dried.
void KitchenFloor::Tick(float seconds) {
  shake_ = std::max(0.0f, shake_ - seconds * 2.5f);
  for (Drop& drop : drops_) {
    // Runs in flight too, so a drop that falls for long lies for a shorter time.
    drop.left -= seconds;
    if (drop.lies) continue;
    drop.speed.y -= kGravity * 0.7f * seconds;
    drop.at += drop.speed * seconds;
    if (room_.Contains(drop.at)) continue;
    // Put exactly on the edge, which is how Paint tells a wall from the floor.
    drop.at = {Clamp(drop.at.x, room_.x, room_.XMax()), Clamp(drop.at.y, room_.y, room_.YMax())};
    drop.lies = true;
  }
  std::erase_if(drops_, [](const Drop& drop) { return drop.left < 0; });
}

void KitchenFloor::Paint(Pictures::FlatPainter& painter) const {
  for (const Drop& drop : drops_) {
    // Shrinks over the last third of a second.
    const float size = drop.size * std::min(1.0f, drop.left * 3);
    const bool onWall = drop.at.x <= room_.x || drop.at.x >= room_.XMax();
    Vector2 radii(size, size);
    if (drop.lies) radii = onWall ? Vector2(size * 0.5f, size * 1.8f) : Vector2(size * 1.8f, size * 0.5f);
    painter.Disc(drop.at, radii, drop.color, 0, 10);
  }
}

}  // namespace Creakhall
