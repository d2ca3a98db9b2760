#pragma once
// PNG and JPEG files, and the engine's own kind (PackedPicture.h).
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Math.h"

namespace engine {

class ImageFile {
 public:
  // From the file's head. Throws std::runtime_error when it is none of them.
  static void ReadSize(std::string_view file, int& width, int& height);
  // Rows from the bottom up. Throws std::runtime_error when the file is damaged.
  static std::vector<Color32> Decode(std::string_view file, int width, int height);
  static std::string EncodePng(const std::vector<Color32>& pixels, int width, int height);
};

}  // namespace engine
