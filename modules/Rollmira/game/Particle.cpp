/*
 * Throw builds a scene object with a sprite and a Particle that owns a copy of the flight; OnFrame
 * then moves, turns, scales and fades it until its seconds are over, and destroys the object.
 */
#include "modules/Rollmira/game/Particle.h"

#include "engine/core/Time.h"
#include "engine/render/Renderer.h"
#include "engine/scene/World.h"

using namespace engine;

namespace Rollmira {

Ref<Particle> Particle::Throw(const Flight& flight, Vector2 from) {
  Ref<SceneObject> object = SceneObject::Create("Particle");
  object->SetPosition(from);
  object->SetLocalScale(flight.fromSize);
  Ref<SpriteRenderer> renderer = object->Add<SpriteRenderer>();
  renderer->SetSprite(flight.picture);
  renderer->SetColor(flight.color);
  renderer->SetSortingOrder(1 << 20);
  Ref<Particle> particle = object->Add<Particle>();
  particle->flight_ = flight;
  return particle;
}

void Particle::OnFrame() {
  float step = Time::DeltaTime();
  time_ += step;
  flight_.speed.y -= flight_.gravity * step;
  Owner().Translate(Vector3(flight_.speed * step), true);
  Owner().Rotate({0, 0, flight_.turn * step});
  float share = Clamp01(time_ / flight_.seconds);
  Owner().SetLocalScale(Lerp(flight_.fromSize, flight_.toSize, share));
  Color color = flight_.color;
  // Stays at full strength for two thirds of the flight, then fades evenly: at a share of 0.9 the
  // alpha is multiplied by 0.3.
  if (flight_.fades) color.a *= Clamp01(3 * (1 - share));
  Get<SpriteRenderer>()->SetColor(color);
  if (share < 1) return;
  // Listeners are told before the object is destroyed.
  landed(Owner().Position().XY());
  Destroy(&Owner());
}

}  // namespace Rollmira
