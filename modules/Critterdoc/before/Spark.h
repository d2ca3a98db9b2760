#pragma once
// One of many that fly apart, fall and are gone: stars, crumbs.
#include "engine/scene/Component.h"

namespace Before {

class Spark : public engine::Component {
 public:
  static void Burst(const engine::Ref<engine::SceneObject>& original, engine::Vector2 place, int count);
  void OnFrame() override;

 private:
  engine::Vector3 way_;
  float age_ = 0, turn_ = 0;
};

}  // namespace Before
