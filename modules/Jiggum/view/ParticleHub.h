/*
 * Each effect method only adds particles to the one list, so effects may overlap freely. Nothing
 * moves or ends until Tick is called with the seconds passed, and Paint changes nothing.
 */
#pragma once
// What flies about when something happens: drops of jelly, stars, smoke, rings, bubbles, fireworks.
#include <vector>

#include "engine/core/Math.h"

namespace engine {
class Mesh;
}

namespace Jiggum {

class ParticleHub {
 public:
  void Splash(engine::Vector2 at, const engine::Color& color, int count, float speed);
  void Stars(engine::Vector2 at, const engine::Color& color, int count, float speed);
  void Puffs(engine::Vector2 at, const engine::Color& color, int count, float speed);
  void Ring(engine::Vector2 at, const engine::Color& color, float radius);
  void Bubble(engine::Vector2 at);
  void Firework(engine::Vector2 at);
  void Explosion(engine::Vector2 at);

  void Tick(float seconds);
  void Paint(engine::Mesh& mesh) const;
  // Also discards particles that still wait for their start.
  void StopAllParticleEffects() { particles_.clear(); }

 private:
  enum class Shape { Drop, Star, Puff, Ring, Streak, Bubble };
  // The effects fill this by position, so swapping two of the float fields would still compile but
  // mix up their values.
  struct Particle {
    Shape shape = Shape::Drop;
    engine::Vector2 at, speed;
    engine::Color color;
    // Life is in seconds. A drag of 3 leaves about 5% of the speed after one second.
    float life = 0.5f, size = 0.1f, gravity = 9, drag = 0;
    float age = 0;  // below 0: it comes later
  };
  void Add(const Particle& particle);
  void Burst(Shape shape, engine::Vector2 at, float hue, int count, float speed);  // evenly to all sides
  static void PaintOne(class ObjectBrush& brush, const Particle& particle);
  std::vector<Particle> particles_;
};

}  // namespace Jiggum
