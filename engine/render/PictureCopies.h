#pragma once
// A picture's smaller copies, each half as large as the one before, for drawing it scaled down.
#include <vector>

#include "engine/core/Math.h"

namespace engine {

class PictureCopies {
 public:
  struct Level {
    int width, height;
    Color32* pixels;
  };
  // The sizes from that copy down to a single pixel; 0 is the picture itself.
  static std::vector<Level> Sizes(int width, int height, int from = 0);
  static size_t PixelCount(const std::vector<Level>& levels);

  static void Halve(const Level& from, const Level& to);
  // Pixels that can't be seen take the colour of what is near them: filtering mixes it into the edges.
  static void FillUnseen(const std::vector<Level>& levels);
};

}  // namespace engine
