#pragma once
// A soft shadow that stays flat on the ground below its object, and fades as that rises.
#include "engine/core/Fields.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Component.h"

namespace Drivlo {

class BlobShadow final : public engine::Component {
 public:
  void OnLateFrame() override {
    engine::SceneObject* caster = Owner().Parent();
    if (!caster) return;
    engine::Vector3 place = caster->Position();
    Owner().SetPosition({place.x, kAboveGround, place.z});
    Owner().SetRotation(engine::Quaternion::Euler(90, caster->EulerAngles().y, 0));
    Get<engine::SpriteRenderer>()->SetColor(
        engine::Color::White().WithAlpha(engine::Clamp01(1 - place.y / 25)));
  }

 private:
  static constexpr float kAboveGround = 0.12f;
};

}  // namespace Drivlo
