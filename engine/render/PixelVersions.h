#pragma once
// Numbers that grow when a texture's pixels change after it was made, for who has to know whether they have.
// Inside this folder only.
#include <cstdint>

namespace engine {

class Texture;

class PixelVersions {
 public:
  static void Grow(const Texture& texture);
  static uint32_t Of(const Texture& texture);
  static void Forget(const Texture& texture);
};

}  // namespace engine
