#pragma once
// Below food, on whatever that lies: its outline where one looks down on it, else a soft patch.
#include "engine/core/Fields.h"
#include "engine/render/Renderer.h"

namespace Rollmira {

class PlatingFood;
class SceneFood;

class FoodShadow final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("picture", picture); }
  void OnLateFrame() override;
  void GoToTray();

 private:
  void LieFlat(const engine::Vector3& place, float width, float depth, float strength);
  void LieBelow(const SceneFood& food, const engine::Vector3& place, const engine::Quaternion& rotation,
                float strength);
  void UnderLoose(const SceneFood& food);
  void UnderPlated(const PlatingFood& food);
  engine::Ref<engine::SpriteRenderer> picture;  // one unit wide
  engine::Ref<engine::Sprite> patch_;
  engine::Ref<engine::Mesh> outlined_;  // whose outline the picture shows, and how that was turned
  engine::Quaternion turn_;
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
