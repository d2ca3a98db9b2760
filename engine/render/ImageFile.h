#pragma once
// PNG and JPEG files, and the engine's own kind, which is larger and read many times faster.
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
  // How the picture wants to be drawn, which the engine's own kind holds: a FilterMode and a WrapMode.
  struct Settings {
    uint8_t filter = 1, wrap = 1;
  };
  static Settings ReadSettings(std::string_view file);
  static std::string EncodeFast(const std::vector<Color32>& pixels, int width, int height, Settings settings);
  static std::string EncodePng(const std::vector<Color32>& pixels, int width, int height);
};

}  // namespace engine
