/*
 * Turns events such as splashes, fireworks and explosions into short-lived particles in one shared
 * list. The effect methods fill it through Add, Tick ages and moves what is in it and drops what
 * has outlived its life, and Paint draws the rest. A particle may start with a negative age, and
 * then waits unseen and unmoved until Tick brings it to 0.
 */
#include "modules/Jiggum/view/ParticleHub.h"

#include <cmath>

#include "engine/core/Random.h"
#include "modules/Jiggum/view/ObjectBrush.h"

using namespace engine;

namespace Jiggum {

static constexpr size_t kMost = 700;

// Once 700 particles live, new ones are dropped silently and the old ones run on. A Firework adds
// 83, so eight fit at once and a ninth loses part of its glitter.
void ParticleHub::Add(const Particle& particle) {
  if (particles_.size() < kMost) particles_.push_back(particle);
}

void ParticleHub::Splash(Vector2 at, const Color& color, int count, float speed) {
  for (int i = 0; i < count; ++i) {
    const Vector2 way = Random::InsideCircle();
    Add({Shape::Drop, at + way * 0.4f, way * speed + Vector2(0, speed * 0.5f), color.WithAlpha(1),
         Random::Range(0.35f, 0.7f), Random::Range(0.05f, 0.13f)});
  }
}

void ParticleHub::Stars(Vector2 at, const Color& color, int count, float speed) {
  for (int i = 0; i < count; ++i) {
    const Vector2 way = Random::InsideCircle();
    // The negative age staggers the stars by up to 0.15 seconds.
    Add({Shape::Star, at + way * 0.4f, way * speed + Vector2(0, speed * 0.3f), color,
         Random::Range(0.4f, 0.9f), Random::Range(0.14f, 0.32f), 2, 2, -Random::Range(0.0f, 0.15f)});
  }
}

void ParticleHub::Puffs(Vector2 at, const Color& color, int count, float speed) {
  for (int i = 0; i < count; ++i) {
    const Vector2 way = Random::InsideCircle();
    // Negative gravity lets smoke rise, while the drag of 3 soon brakes its first push.
    Add({Shape::Puff, at + way * 0.3f, way * speed, color, Random::Range(0.35f, 0.8f),
         Random::Range(0.16f, 0.3f), -1.5f, 3});
  }
}

void ParticleHub::Ring(Vector2 at, const Color& color, float radius) {
  Add({Shape::Ring, at, {}, color, 0.4f, radius, 0});
}

void ParticleHub::Bubble(Vector2 at) {
  Add({Shape::Bubble,
       at,
       {Random::Range(-0.3f, 0.3f), 0.6f},
       {0.9f, 0.97f, 1, 0.9f},
       Random::Range(0.6f, 1.2f),
       Random::Range(0.05f, 0.11f),
       -1.5f,
       1});
}

void ParticleHub::Burst(Shape shape, Vector2 at, float hue, int count, float speed) {
  for (int i = 0; i < count; ++i) {
    // Even steps of the full circle: 16 particles fly 22.5 degrees apart. With a count of 0 the
    // loop never reaches the division.
    const Vector2 way = Around(360.0f * static_cast<float>(i) / static_cast<float>(count), 1);
    // The hue has to wrap, since Firework passes up to 1.45: 1.2 becomes 0.2.
    const Color color = Color::Hsv(std::fmod(hue + Random::Range(0.0f, 0.08f), 1), 0.55f, 1);
    Add({shape, at, way * (speed * Random::Range(0.85f, 1.0f)), color, Random::Range(0.8f, 1.15f), 0.2f, 2.5f,
         1.8f});
  }
}

// Two rings of colour, and glitter that stays a little longer.
void ParticleHub::Firework(Vector2 at) {
  const float hue = Random::Value();
  Ring(at, Tone::White, 2.6f);
  Puffs(at, {1, 1, 0.9f, 0.9f}, 4, 1);
  Burst(Shape::Streak, at, hue, 22, 9);
  Burst(Shape::Streak, at, hue + 0.45f, 14, 5.5f);
  Burst(Shape::Star, at, hue + 0.15f, 16, 4);
  // The glitter has no speed of its own and only sinks. It starts 0.3 to 1.1 seconds late and
  // lives 0.5, so the last of it goes out after about 1.6 seconds, when the bursts are over.
  for (int i = 0; i < 26; ++i)
    Add({Shape::Star,
         at + Random::InsideCircle() * 3,
         {},
         {1, 1, 0.75f, 1},
         0.5f,
         0.26f,
         1,
         0,
         -Random::Range(0.3f, 1.1f)});
}

void ParticleHub::Explosion(Vector2 at) {
  Ring(at, {1, 0.95f, 0.7f, 1}, 3);
  Puffs(at, {0.36f, 0.32f, 0.45f, 0.9f}, 12, 7);
  Puffs(at, Tone::Orange, 12, 5);
  Puffs(at, Tone::Sun, 8, 3);
  Burst(Shape::Streak, at, 0.08f, 16, 10);
  Stars(at, Tone::White, 8, 6);
}

void ParticleHub::Tick(float seconds) {
  for (Particle& p : particles_) {
    p.age += seconds;
    if (p.age < 0) continue;
    // The exponential makes braking depend on the time passed, not on the number of frames. Drag 0
    // leaves the speed as it is, and gravity below 0 pushes upward.
    p.speed = p.speed * std::exp(-p.drag * seconds) - Vector2(0, p.gravity * seconds);
    p.at += p.speed * seconds;
  }
  // Removal comes after ageing, so no age above its life reaches PaintOne, which needs that for
  // its square roots and fades.
  std::erase_if(particles_, [](const Particle& p) { return p.age > p.life; });
}

void ParticleHub::PaintOne(ObjectBrush& brush, const Particle& p) {
  // t runs from 0 to 1 over the life. fade stays at 1 for the first half and then falls to 0: at t
  // = 0.75 it is 0.5.
  const float t = p.age / p.life, fade = Clamp01(2 * (1 - t));
  switch (p.shape) {
    case Shape::Drop:
      return brush.Disc(p.at, Vector2(p.size, p.size) * fade, p.color, 0, 8);
    case Shape::Star: {
      // The sine makes the star twinkle between 0.4 and 1 times its size.
      const float size = p.size * fade * (0.7f + 0.3f * std::sin(p.age * 22));
      for (int i = 0; i < 4; ++i)
        brush.Leaf(p.at, 90.0f * static_cast<float>(i) + p.age * 90, size, size * 0.4f, p.color);
      return;
    }
    case Shape::Puff:
      return brush.Disc(p.at, Vector2(p.size, p.size) * (0.6f + 1.4f * std::sqrt(t)),
                        p.color.WithAlpha(p.color.a * (1 - t)), 0, 14);
    case Shape::Ring:
      return brush.Ring(p.at, p.size * std::sqrt(t), p.size * 0.16f * (1 - t), p.color.WithAlpha(1 - t));
    case Shape::Streak: {
      // The tail grows with speed up to 1.1: speed 5.5 gives 0.715, speed 9 hits the limit. It
      // shortens as drag slows the particle.
      const float length = std::min(1.1f, p.speed.Length() * 0.13f) * fade;
      // Both signs are turned so that the leaf points back along the flight, behind the white
      // head.
      const float degrees = std::atan2(-p.speed.y, -p.speed.x) / kDegToRad;
      brush.Leaf(p.at, degrees, length, 0.16f * fade, p.color);
      return brush.Disc(p.at, Vector2(0.08f, 0.08f) * fade, Tone::White, 0, 8);
    }
    case Shape::Bubble:
      brush.Ring(p.at, p.size, 0.025f, p.color);
      return brush.Disc(p.at + Vector2(-0.35f, 0.35f) * p.size, {0.02f, 0.02f}, Tone::White, 0, 6);
  }
}

void ParticleHub::Paint(Mesh& mesh) const {
  ObjectBrush brush(mesh);
  // Waiting particles must be skipped, as a negative t has no square root.
  for (const Particle& particle : particles_)
    if (particle.age >= 0) PaintOne(brush, particle);
}

}  // namespace Jiggum
