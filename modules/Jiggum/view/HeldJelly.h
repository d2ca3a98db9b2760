#pragma once
// A jelly in the hand: it follows the finger like something soft.
#include "engine/core/Math.h"
#include "modules/Jiggum/jellies/Jelly.h"

namespace engine {
class Mesh;
}

namespace Jiggum {

class HeldJelly {
 public:
  void Take(CompoundType type, engine::Vector2 middle);
  Jelly Drop() { return std::exchange(jelly_, Jelly()); }
  void Follow(engine::Vector2 finger) { target_ = finger; }
  explicit operator bool() const { return static_cast<bool>(jelly_); }
  const Jelly& Get() const { return jelly_; }

  void Tick(float seconds);
  void Paint(engine::Mesh& mesh) const;

 private:
  Jelly jelly_;
  engine::Vector2 middle_, target_, force_;  // the force stretches it along its way
};

}  // namespace Jiggum
