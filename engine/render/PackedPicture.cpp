/*
 * Writes and reads a picture file: a head, a table of packed sizes, then LZ4 blocks, the cells
 * first and the copies from the largest down. The constructor checks head and table and keeps
 * views into the caller's bytes, which must therefore outlive the object. Read() and Cells()
 * unpack their block only when asked.
 */
#include "engine/render/PackedPicture.h"

#include <lz4hc.h>

#include <algorithm>
#include <cstring>
#include <stdexcept>

#include "engine/render/PictureCopies.h"

namespace engine {

// At this side a picture has 16384 * 16384 * 4 = 2^30 bytes, which still fits the int that LZ4
// takes.
static constexpr int kLargestSide = 16384;

[[noreturn]] static void Fail() { throw std::runtime_error("The picture is damaged."); }

PackedPicture::PackedPicture(std::string_view file) {
  if (!Is(file) || file.size() < sizeof(Head)) Fail();
  std::memcpy(&head_, file.data(), sizeof(Head));
  file.remove_prefix(sizeof(Head));
  if (head_.width <= 0 || head_.height <= 0 || head_.width > kLargestSide || head_.height > kLargestSide ||
      head_.copies != PictureCopies::Sizes(head_.width, head_.height).size())
    Fail();
  // One more than there are copies, for the cells in front.
  std::vector<uint32_t> sizes(head_.copies + 1);
  if (file.size() < sizes.size() * sizeof(uint32_t)) Fail();
  std::memcpy(sizes.data(), file.data(), sizes.size() * sizeof(uint32_t));
  file.remove_prefix(sizes.size() * sizeof(uint32_t));
  for (const uint32_t size : sizes) {
    if (size > file.size()) Fail();
    parts_.push_back(file.substr(0, size));
    file.remove_prefix(size);
  }
}

void PackedPicture::Unpack(int part, void* to, size_t size) const {
  const std::string_view from = parts_.at(part);
  // LZ4 returns the bytes it wrote, or a negative number for a broken block, so one that unpacks
  // to too few fails as well.
  if (LZ4_decompress_safe(from.data(), static_cast<char*>(to), static_cast<int>(from.size()),
                          static_cast<int>(size)) != static_cast<int>(size))
    Fail();
}

void PackedPicture::Read(int copy, Color32* pixels) const {
  const PictureCopies::Level size = PictureCopies::Sizes(head_.width, head_.height, copy).at(0);
  // Part 0 holds the cells, so copy 0 is part 1.
  Unpack(copy + 1, pixels, sizeof(Color32) * size.width * size.height);
}

std::vector<uint8_t> PackedPicture::Cells() const {
  // Rounded up, so that a cut-off square at the edge counts: a width of 20 gives (20 + 7) / 8 = 3
  // cells.
  std::vector<uint8_t> cells(static_cast<size_t>((head_.width + kCell - 1) / kCell) *
                             ((head_.height + kCell - 1) / kCell));
  Unpack(0, cells.data(), cells.size());
  return cells;
}

std::vector<uint8_t> PackedPicture::FindCells(const Color32* pixels, int width, int height) {
  std::vector<uint8_t> cells;
  for (int bottom = 0; bottom < height; bottom += kCell)
    for (int left = 0; left < width; left += kCell) {
      uint8_t least = 255, most = 0;
      for (int y = bottom; y < std::min(height, bottom + kCell); ++y) {
        const Color32* line = pixels + static_cast<size_t>(y) * width;
        for (int x = left; x < std::min(width, left + kCell); ++x) {
          least = std::min(least, line[x].a);
          most = std::max(most, line[x].a);
        }
      }
      // A cell with both 0 and 255 in it has most 255 and least 0, and is therefore only seen.
      cells.push_back(most == 0 ? kEmpty : least == 255 ? kSolid : kSeen);
    }
  return cells;
}

std::string PackedPicture::Pack(const void* bytes, size_t size) {
  // The bound is the size in the worst case, so packing can't run out of room; the string is then
  // cut to what was used.
  std::string packed(static_cast<size_t>(LZ4_compressBound(static_cast<int>(size))), '\0');
  packed.resize(static_cast<size_t>(LZ4_compress_HC(static_cast<const char*>(bytes), packed.data(),
                                                    static_cast<int>(size), static_cast<int>(packed.size()),
                                                    LZ4HC_CLEVEL_DEFAULT)));
  return packed;
}

std::string PackedPicture::Write(const std::vector<Color32>& pixels, int width, int height, uint8_t filter,
                                 uint8_t wrap) {
  std::vector<PictureCopies::Level> levels = PictureCopies::Sizes(width, height);
  Head head;
  head.width = width;
  head.height = height;
  head.filter = filter;
  head.wrap = wrap;
  head.copies = static_cast<uint8_t>(levels.size());
  std::vector<Color32> now = pixels, smaller;
  const std::vector<uint8_t> cells = FindCells(now.data(), width, height);
  std::string parts = Pack(cells.data(), cells.size());
  std::vector<uint32_t> sizes{static_cast<uint32_t>(parts.size())};
  for (size_t i = 0; i < levels.size(); ++i) {
    const std::string part = Pack(now.data(), now.size() * sizeof(Color32));
    sizes.push_back(static_cast<uint32_t>(part.size()));
    parts += part;
    if (i + 1 == levels.size()) break;
    smaller.resize(static_cast<size_t>(levels[i + 1].width) * levels[i + 1].height);
    levels[i].pixels = now.data();
    levels[i + 1].pixels = smaller.data();
    PictureCopies::Halve(levels[i], levels[i + 1]);
    // The next round packs and halves from now, so it must hold the copy just made; the old
    // pixels' memory serves for the one after.
    now.swap(smaller);
  }
  std::string file(reinterpret_cast<const char*>(&head), sizeof(head));
  file.append(reinterpret_cast<const char*>(sizes.data()), sizes.size() * sizeof(uint32_t));
  return file + parts;
}

}  // namespace engine
