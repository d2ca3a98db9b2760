#pragma once
// Bytes as a strip of coloured blocks at the foot of a square photo, three bits a block. It is found again in
// photos that were made smaller.
#include <string>

#include "engine/render/Texture.h"

namespace Jiggum {

class BlockCode {
 public:
  static constexpr int kPhoto = 640, kBlock = 6, kWide = 89, kHigh = 28,
                       kMargin = 12;                                              // in pixels, and in blocks
  static engine::Ref<engine::Texture> CreateImageData(const std::string& bytes);  // up to 856 of them
  static void Draw(engine::Texture& photo, const std::string& bytes);             // into its corner
  static std::string Find(const engine::Texture& photo, size_t count);  // empty when there is no strip
};

}  // namespace Jiggum
