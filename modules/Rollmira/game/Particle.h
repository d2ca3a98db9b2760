#pragma once
// A small picture that flies, changes its size and is gone: hearts, flames, crumbs, drops.
#include "engine/core/Event.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Component.h"

namespace Rollmira {

struct Flight {
  engine::Ref<engine::Sprite> picture;
  engine::Color color = engine::Color::White();
  engine::Vector2 speed;
  float gravity = 0, seconds = 1, fromSize = 1, toSize = 1, turn = 0;  // degrees a second
  bool fades = true;
};

class Particle : public engine::Component {
 public:
  static engine::Ref<Particle> Throw(const Flight& flight, engine::Vector2 from);
  void OnFrame() override;
  engine::Event<engine::Vector2> landed;

 private:
  Flight flight_;
  float time_ = 0;
};

}  // namespace Rollmira
