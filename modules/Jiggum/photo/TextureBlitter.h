#pragma once
// Lays pixels into pictures: a part over what is there, or a whole picture in another size.
#include <utility>
#include <vector>

#include "engine/render/Texture.h"

namespace Jiggum {

class TextureBlitter {
 public:
  // With its lower left corner there; what lies outside is left out. With alpha it is seen through.
  static void Blit(engine::Texture& destination, const engine::Texture& source, int destinationX,
                   int destinationY, bool useAlpha);
  // Fills the destination, pixel by pixel, from rows from the bottom up.
  static void PointResize(engine::Texture& destination, const std::vector<engine::Color32>& source,
                          int sourceWidth, int sourceHeight);
};

class ImageHeader {
 public:
  // Width and height of a PNG or JPEG file by its first bytes; 0 and 0 for anything else.
  static std::pair<int, int> GetDimensions(std::string_view imageData);
};

}  // namespace Jiggum
