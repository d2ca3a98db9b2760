#pragma once
// Several gradients in one small picture, a column each, for a shader that goes from one to the next: a sky
// that moves from day to night.
#include <vector>

#include "engine/animation/Gradient.h"
#include "engine/render/Material.h"
#include "engine/scene/Component.h"

namespace engine {
class Renderer;
}

namespace MirelUtils {

class SkyGradient : public engine::Component {
 public:
  static constexpr int GRADIENT_MAX_COLORS = 128;  // the rows of the picture
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override { BuildColorRamp(); }

  float Progress() const { return m_Interval; }  // 0..1
  void SetProgress(float progress);
  std::vector<engine::Gradient>& GradientColors() { return m_GradientColors; }
  const engine::Ref<engine::Texture>& ColorRamp();  // as wide as there are gradients
  void BuildColorRamp();                            // after a change of the gradients

 private:
  engine::Renderer* FindRenderer();
  void PushProgress();
  float m_Interval = 0;
  std::vector<engine::Gradient> m_GradientColors;
  engine::Ref<engine::Texture> m_ColorRamp;
  engine::PropertyBlock m_MaterialPropertyBlock;
  engine::Ref<engine::Renderer> m_Renderer;
};

}  // namespace MirelUtils
