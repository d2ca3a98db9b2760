/*
 * Keeps a list of short-lived discs: bursts are added with random speeds, Tick moves and ages
 * them, and Paint shrinks them until they are gone.
 */
#include "modules/Greenvat/flat/view/Particles.h"

#include "engine/core/Random.h"

using namespace engine;

namespace Greenvat::Flat {

void Particles::Confetti(Vector2 at, int count, float speed, float life) {
  for (int i = 0; i < count; ++i)
    Add({at, Random::InsideCircle() * speed + Vector2(0, 1), Color::Hsv(Random::Value(), 0.45f, 1),
         Random::Range(0.06f, 0.17f), life * Random::Range(0.6f, 1.0f)});
}

void Particles::Splash(Vector2 at, int count, float speed, const Color& color, float gravity) {
  for (int i = 0; i < count; ++i)
    Add({at, Random::InsideCircle() * speed + Vector2(0, speed * 0.7f), color, Random::Range(0.05f, 0.14f),
         Random::Range(0.35f, 0.8f), gravity});
}

void Particles::Tick(float seconds) {
  for (Particle& particle : particles_) {
    particle.age += seconds;
    particle.at += particle.speed * seconds;
    particle.speed.y -= particle.gravity * seconds;
    // Gravity 0 marks things that float: they lose 15% of their speed in 0.1 s. The clamp makes a
    // very long frame stop them rather than throw them back.
    if (particle.gravity == 0) particle.speed = particle.speed * (1 - Clamp01(1.5f * seconds));
  }
  std::erase_if(particles_, [](const Particle& particle) { return particle.age >= particle.life; });
}

void Particles::Paint(Pictures::FlatPainter& painter) const {
  for (const Particle& particle : particles_) {
    const float size = particle.size * (1 - particle.age / particle.life);
    painter.Disc(particle.at, {size, size}, particle.color, 0, 10);
  }
}

}  // namespace Greenvat::Flat
