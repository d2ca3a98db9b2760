#pragma once
// A soft dark patch under food, on whatever that lies.
#include "engine/core/Fields.h"
#include "engine/render/Renderer.h"

namespace Rollmira {

class SceneFood;

class FoodShadow final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("picture", picture); }
  void OnLateFrame() override;
  void GoToTray();

 private:
  void LieFlat(const engine::Vector3& place, float width, float depth, float strength);
  void UnderLoose(const SceneFood& food);
  engine::Ref<engine::SpriteRenderer> picture;  // one unit wide
  engine::Vector3 size_;
  float grown_ = 0;
};

// It slides below food that flies to the tray, and fades.
class LeavingShadow final : public engine::Component {
 public:
  void Start(const engine::Vector3& target);
  void OnFrame() override;

 private:
  engine::Vector3 start_, target_;
  float time_ = 0, strength_ = 0;
};

}  // namespace Rollmira
