#pragma once
// Colours as numbers and texts, and those that a renderer is given.
#include <array>
#include <cstdlib>
#include <string>

#include "engine/core/Text.h"
#include "engine/render/Renderer.h"

namespace Toolkit {

struct ColorExtensions {
  using Color32 = engine::Color32;
  // 0xRRGGBBAA
  static Color32 ColorFromInt(uint32_t color) {
    return {static_cast<uint8_t>(color >> 24), static_cast<uint8_t>(color >> 16),
            static_cast<uint8_t>(color >> 8), static_cast<uint8_t>(color)};
  }
  static uint32_t ToInt(const Color32& color) {
    return uint32_t{color.r} << 24 | uint32_t{color.g} << 16 | uint32_t{color.b} << 8 | color.a;
  }
  static std::string ToHexString(const Color32& color) {  // "#RRGGBB"
    return engine::Format("#{0:X2}{1:X2}{2:X2}", int{color.r}, int{color.g}, int{color.b});
  }
  // 0..765, whatever their alphas are.
  static int Distance(const Color32& a, const Color32& b) {
    return std::abs(a.r - b.r) + std::abs(a.g - b.g) + std::abs(a.b - b.b);
  }

  // For materials with a palette: its first four colours.
  static void SetColorSetOnRenderer(engine::Renderer& renderer,
                                    const std::array<engine::Color, 4>& colorSet) {
    for (int i = 0; i < static_cast<int>(renderer.SharedMaterials().size()); ++i)
      for (size_t k = 0; k < colorSet.size(); ++k)
        renderer.OwnMaterial(i).SetColor("_Color" + std::to_string(k + 1), colorSet[k]);
  }
  static bool IsOpaque(const engine::Material& material) { return material.RenderQueue() < 3000; }
};

}  // namespace Toolkit
