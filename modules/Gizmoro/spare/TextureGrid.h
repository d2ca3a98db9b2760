#pragma once
// A picture of the ground, a pixel a column, that shots colour.
#include "engine/render/Texture.h"
#include "engine/scene/Component.h"

namespace Gizmoro {

class TextureGrid : public engine::Component {
 public:
  void OnStart() override;
  void shotAtPosition(const engine::Vector3& position, int type);

 private:
  engine::Ref<engine::Texture> texture_;
};

}  // namespace Gizmoro
