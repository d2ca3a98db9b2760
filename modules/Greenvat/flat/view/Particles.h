#pragma once
// Small round things that fly, fall and fade.
#include <vector>

#include "toolkit/pictures/FlatPainter.h"

namespace Greenvat::Flat {

struct Particle {
  engine::Vector2 at, speed;
  engine::Color color;
  float size = 0.1f, life = 1, gravity = 0, age = 0;
};

class Particles {
 public:
  void Add(const Particle& particle) { particles_.push_back(particle); }
  // In all directions, each in a colour of its own.
  void Confetti(engine::Vector2 at, int count, float speed, float life);
  void Splash(engine::Vector2 at, int count, float speed, const engine::Color& color, float gravity = 14);
  void Tick(float seconds);
  void Paint(Pictures::FlatPainter& painter) const;

 private:
  std::vector<Particle> particles_;
};

}  // namespace Greenvat::Flat
