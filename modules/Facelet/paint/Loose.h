#pragma once
// A picture under the finger while it isn't on the doll. When it is let go it hops, and drops out of sight.
#include "engine/core/Math.h"
#include "engine/render/Texture.h"
#include "engine/scene/Component.h"

namespace Facelet {

class Loose : public engine::Component {
 public:
  void OnCreate() override { Hide(); }
  // At a place of the screen, so many pixels high, turned by so many degrees.
  void Show(engine::Vector2 position, const engine::Ref<engine::Texture>& picture, const engine::Color& color,
            float high, bool flipX, float angle = 0);
  void Hide();
  void Grow(float seconds);  // a copy that was just taken
  static constexpr float kHop = 0.15f, kFall = 0.4f;
  void FallAway();

 private:
  engine::Routine Fall();
  engine::Routine RunGrow(float seconds);
};

}  // namespace Facelet
