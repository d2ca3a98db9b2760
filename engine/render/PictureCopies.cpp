/*
 * Lays out the chain of ever smaller copies of a picture and fills them with pixels. Sizes leaves
 * the pixels of its levels null; the caller points them at memory, for which PixelCount gives the
 * total. Halve then goes from large to small, as each copy needs the one before, and FillUnseen
 * goes back from small to large.
 */
#include "engine/render/PictureCopies.h"

#include <algorithm>

namespace engine {

// The colour of four neighbours, each counting as much as it can be seen.
static Color32 Mix(const Color32& p, const Color32& q, const Color32& r, const Color32& s) {
  // One opaque pixel among three clear ones keeps its full colour and gets alpha (255 + 2) / 4 =
  // 64.
  int alpha = p.a + q.a + r.a + s.a;
  if (alpha == 4 * 255)
    return Color32((p.r + q.r + r.r + s.r + 2) / 4, (p.g + q.g + r.g + s.g + 2) / 4,
                   (p.b + q.b + r.b + s.b + 2) / 4, 255);
  if (alpha == 0) return {0, 0, 0, 0};
  auto mixed = [&](uint8_t Color32::*part) {
    return static_cast<uint8_t>((p.*part * p.a + q.*part * q.a + r.*part * r.a + s.*part * s.a + alpha / 2) /
                                alpha);
  };
  return Color32(mixed(&Color32::r), mixed(&Color32::g), mixed(&Color32::b),
                 static_cast<uint8_t>((alpha + 2) / 4));
}

std::vector<PictureCopies::Level> PictureCopies::Sizes(int width, int height, int from) {
  std::vector<Level> levels;
  for (int copy = 0;; ++copy) {
    if (copy >= from) levels.push_back({width, height, nullptr});
    if (width <= 1 && height <= 1) return levels;
    width = std::max(1, width / 2);
    height = std::max(1, height / 2);
  }
}

size_t PictureCopies::PixelCount(const std::vector<Level>& levels) {
  size_t count = 0;
  for (const Level& level : levels) count += static_cast<size_t>(level.width) * level.height;
  return count;
}

void PictureCopies::Halve(const Level& from, const Level& to) {
  for (int y = 0; y < to.height; ++y) {
    // Of an odd size the last row or column is left out: 5 columns give 2 pixels, from columns 0
    // to 3. A side of 1 is read twice instead.
    const Color32* low = from.pixels + static_cast<size_t>(2 * y) * from.width;
    const Color32* high = 2 * y + 1 < from.height ? low + from.width : low;
    Color32* out = to.pixels + static_cast<size_t>(y) * to.width;
    int next = from.width > 1 ? 1 : 0;
    for (int x = 0; x < to.width; ++x, low += 2, high += 2)
      out[x] = Mix(low[0], low[next], high[0], high[next]);
  }
}

void PictureCopies::FillUnseen(const std::vector<Level>& levels) {
  for (size_t i = levels.size() - 1; i-- > 0;) {
    const Level &level = levels[i], &smaller = levels[i + 1];
    for (int y = 0; y < level.height; ++y) {
      Color32* pixels = level.pixels + static_cast<size_t>(y) * level.width;
      const Color32* from =
          smaller.pixels + static_cast<size_t>(std::min(y / 2, smaller.height - 1)) * smaller.width;
      for (int x = 0; x < level.width; ++x) {
        if (pixels[x].a != 0) continue;
        // Column 4 of 5 asks for column 2 of a copy that has only 0 and 1, hence the limit.
        pixels[x] = from[std::min(x / 2, smaller.width - 1)];
        pixels[x].a = 0;
      }
    }
  }
}

}  // namespace engine
