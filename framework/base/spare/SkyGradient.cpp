#include "framework/base/spare/SkyGradient.h"

#include "engine/render/Renderer.h"

using namespace engine;

namespace MirelUtils {

void SkyGradient::Fields(FieldVisitor& f) {
  f("m_Interval", m_Interval);
  f("m_GradientColors", m_GradientColors);
}

Renderer* SkyGradient::FindRenderer() {
  if (!m_Renderer) m_Renderer = Get<Renderer>();
  return m_Renderer.Get();
}

void SkyGradient::SetProgress(float progress) {
  m_Interval = Clamp01(progress);
  PushProgress();
}

void SkyGradient::PushProgress() {
  m_MaterialPropertyBlock.SetFloat("_Progress", m_Interval);
  if (Renderer* renderer = FindRenderer()) renderer->SetPropertyBlock(m_MaterialPropertyBlock);
}

const Ref<Texture>& SkyGradient::ColorRamp() {
  int width = static_cast<int>(m_GradientColors.size());
  if (!m_ColorRamp || m_ColorRamp->Width() != width)
    m_ColorRamp = MakeAsset<Texture>(width, GRADIENT_MAX_COLORS);
  return m_ColorRamp;
}

void SkyGradient::BuildColorRamp() {
  if (!FindRenderer()) return;
  if (m_GradientColors.empty()) m_GradientColors.emplace_back("#000 #fff");
  Ref<Texture> ramp = ColorRamp();
  for (int x = 0; x < ramp->Width(); ++x)
    for (int y = 0; y < GRADIENT_MAX_COLORS; ++y)
      ramp->SetPixel(x, y, m_GradientColors[x].Evaluate(static_cast<float>(y) / (GRADIENT_MAX_COLORS - 1)));
  ramp->Apply();
  m_MaterialPropertyBlock.SetTexture("_MainTex", ramp);
  PushProgress();
}

}  // namespace MirelUtils
