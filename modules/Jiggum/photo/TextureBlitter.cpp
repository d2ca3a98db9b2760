/*
 * Writes pixels into a texture, either laid over it and clipped or resized by picking the nearest
 * lower source pixel, and applies them once after the last one. Reading an image's size stands
 * apart from this and turns a failed read into zeros.
 */
#include "modules/Jiggum/photo/TextureBlitter.h"

#include <algorithm>
#include <stdexcept>

#include "engine/render/ImageFile.h"

using namespace engine;

namespace Jiggum {

static Color32 Over(Color32 below, Color32 above) {
  // With alpha 128 the share is about 0.502, so 200 over 100 becomes 150, the fraction cut off.
  const float share = static_cast<float>(above.a) / 255;
  const auto mix = [share](uint8_t b, uint8_t a) {
    return static_cast<uint8_t>(share * static_cast<float>(a) + (1 - share) * static_cast<float>(b));
  };
  return {mix(below.r, above.r), mix(below.g, above.g), mix(below.b, above.b)};
}

void TextureBlitter::Blit(Texture& destination, const Texture& source, int destinationX, int destinationY,
                          bool useAlpha) {
  // These limits count in source pixels. A source 10 wide at -3 in a destination 5 wide runs from
  // 3 up to 8, which lands on 0 to 4.
  const int left = std::max(0, -destinationX), bottom = std::max(0, -destinationY),
            right = std::min(source.Width(), destination.Width() - destinationX),
            top = std::min(source.Height(), destination.Height() - destinationY);
  if (left >= right || bottom >= top) return;
  for (int y = bottom; y < top; ++y)
    for (int x = left; x < right; ++x) {
      const Color32 pixel = source.Pixel(x, y);
      const int toX = destinationX + x, toY = destinationY + y;
      destination.SetPixel(toX, toY, useAlpha ? Over(destination.Pixel(toX, toY), pixel) : pixel);
    }
  destination.Apply();
}

void TextureBlitter::PointResize(Texture& destination, const std::vector<Color32>& source, int sourceWidth,
                                 int sourceHeight) {
  // 64 bits keep the products below from overflowing. From 2 pixels to 4 the source columns are 0,
  // 0, 1, 1. The row is divided down before it is multiplied by sourceWidth, so that it hits the
  // start of a row.
  const int64_t width = destination.Width(), height = destination.Height();
  for (int64_t y = 0; y < height; ++y)
    for (int64_t x = 0; x < width; ++x)
      destination.SetPixel(
          static_cast<int>(x), static_cast<int>(y),
          source[static_cast<size_t>(y * sourceHeight / height * sourceWidth + x * sourceWidth / width)]);
  destination.Apply();
}

std::pair<int, int> ImageHeader::GetDimensions(std::string_view imageData) {
  try {
    int width = 0, height = 0;
    ImageFile::ReadSize(imageData, width, height);
    return {width, height};
  } catch (const std::runtime_error&) {
    return {0, 0};
  }
}

}  // namespace Jiggum
