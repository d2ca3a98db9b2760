#pragma once
// Numbers that grow when changed pixels of a texture are to be seen (Texture::Apply), for who has to know.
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
