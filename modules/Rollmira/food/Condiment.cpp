/*
 * Lets a bottle be picked up, tilted and dripped over food. The touch methods set held_ and
 * target_, and Tick eases the bottle towards them and counts down to the next drop. Pour throws a
 * particle, and the food is looked up only where and when that lands.
 */
#include "modules/Rollmira/food/Condiment.h"

#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/render/Renderer.h"
#include "modules/Rollmira/food/Food.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Particle.h"

using namespace engine;

namespace Rollmira {

static constexpr float kPouring = 155;  // degrees

void Condiment::Fields(FieldVisitor& f) {
  f("color", color), f("drop", drop), f("splat", splat), f("foodAffectances", foodAffectances);
}

void Condiment::Setup() { home_ = target_ = Owner().LocalPosition().XY(); }

Ref<Touchable> Condiment::TakeTouch(Vector2 at) {
  Vector2 away = at - Owner().Position().XY();
  if (std::abs(away.x) > 0.43f || std::abs(away.y) > 0.85f) return nullptr;
  held_ = true;
  // The first drop waits 0.35 s, while the bottle tips over; later ones follow every 0.11 s.
  untilDrop_ = 0.35f;
  Get<SpriteRenderer>()->SetSortingOrder(1 << 19);
  Game::Play(Sound::Take);
  return this;
}

// The bottle hangs above the finger: at 155 degrees and scale 1, its mouth, 0.9 up its own axis,
// ends about 0.08 above the touch.
void Condiment::MoveTouch(Vector2, Vector2 to) { target_ = to + Vector2(0, 0.9f); }

void Condiment::EndTouch(Vector2) {
  held_ = false;
  target_ = home_;
  Game::Play(Sound::Place);
}

void Condiment::Tick() {
  // The exponential makes the easing independent of the frame rate.
  float share = 1 - std::exp(-(held_ ? 18.f : 9.f) * Time::DeltaTime());
  Owner().SetLocalPosition(Lerp(Owner().LocalPosition(), Vector3(target_), share));
  tilt_ = Lerp(tilt_, held_ ? kPouring : 0, share * 0.7f);
  Owner().SetLocalEulerAngles({0, 0, tilt_});
  // It stays in front of everything lower until it is nearly home, not just until it is let go.
  if (!held_ && Distance(Owner().LocalPosition().XY(), home_) < 0.1f)
    Get<SpriteRenderer>()->SetSortingOrder(25);
  untilDrop_ -= Time::DeltaTime();
  if (held_ && untilDrop_ <= 0) Pour();
}

void Condiment::Pour() {
  untilDrop_ = 0.11f;
  Flight flight{
      .picture = drop, .color = color, .speed = {0, -1.5f}, .gravity = 12, .seconds = 0.2f, .fades = false};
  Vector2 mouth = Owner().TransformPoint({0, 0.9f}).XY() + Vector2(Random::Range(-0.07f, 0.07f), 0);
  Particle::Throw(flight, mouth)->landed.Add([self = Ref<Condiment>(this)](Vector2 at) {
    // The bottle is checked again, as the drop lands later than it was thrown.
    Ref<Food> food = self ? Food::TopAt(at) : nullptr;
    if (food) food->Season(self->splat, self->color, self->foodAffectances, at);
  });
  Game::Play(Sound::Pour, Random::Range(0.9f, 1.15f));
}

}  // namespace Rollmira
