/*
 * Keeps a list of short-lived particles. Confetti adds through Add, which drops newcomers while
 * the list is full, Tick moves and ages them, and Paint draws what is left. Without Tick they
 * neither move nor expire.
 */
#include "modules/Periodo/view/Puffs.h"

#include "engine/core/Random.h"

using namespace engine;

namespace Periodo {

void Puffs::Confetti(Vector2 at, int count) {
  for (int i = 0; i < count; ++i) {
    Vector2 way = Random::InsideCircle();
    // Pieces start up to 0.5 from the place and fly outwards the same way, with 5 added upwards
    // before gravity pulls them down.
    Add({at + way * 0.5f, way * 9 + Vector2(0, 5), Color::Hsv(Random::Value(), 0.6f, 1),
         Random::Range(0.08f, 0.2f), Random::Range(1.2f, 2.6f), -9});
  }
}

void Puffs::Tick(float seconds) {
  for (Puff& puff : puffs_) {
    puff.age += seconds;
    puff.speed.y += puff.gravity * seconds;
    puff.at += puff.speed * seconds;
  }
  std::erase_if(puffs_, [](const Puff& puff) { return puff.age > puff.life; });
}

size_t Puffs::Take(Vector2 middle, float distance) {
  return std::erase_if(puffs_, [&](const Puff& puff) { return Distance(puff.at, middle) < distance; });
}

void Puffs::Paint(Painter& painter) const {
  for (const Puff& puff : puffs_) {
    // Full strength for the first half of the life, then an even fade: at age 1.5 of 2 it is 0.5.
    float left = Clamp01(2 * (1 - puff.age / puff.life));
    painter.Spot(puff.at, {puff.size, puff.size}, puff.color.WithAlpha(puff.color.a * left));
  }
}

}  // namespace Periodo
