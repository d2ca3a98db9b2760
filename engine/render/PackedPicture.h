#pragma once
// The engine's own kind of picture file, which is larger than PNG and read many times faster. It holds the
// picture's smaller copies, too, and which parts of it can be seen.
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Math.h"

namespace engine {

class PackedPicture {
 public:
  static bool Is(std::string_view file) { return file.starts_with("PIX2"); }
  static std::string Write(const std::vector<Color32>& pixels, int width, int height, uint8_t filter,
                           uint8_t wrap);

  // Throws std::runtime_error when the file is damaged, as all others do.
  explicit PackedPicture(std::string_view file);
  int Width() const { return head_.width; }
  int Height() const { return head_.height; }
  uint8_t Filter() const { return head_.filter; }
  uint8_t Wrap() const { return head_.wrap; }
  // 0 is the picture itself, 1 half as large. There must be room for all its pixels; rows go from the bottom up.
  void Read(int copy, Color32* pixels) const;

  // For each square, a Cell: whether something can be seen in it of the picture, and whether nothing can be seen through it.
  static constexpr int kCell = 8;  // pixels
  enum Cell : uint8_t { kEmpty, kSeen, kSolid };
  static std::vector<uint8_t> FindCells(const Color32* pixels, int width, int height);
  std::vector<uint8_t> Cells() const;

 private:
  struct Head {
    char magic[4] = {'P', 'I', 'X', '2'};
    int32_t width = 0, height = 0;
    uint8_t filter = 0, wrap = 0, copies = 0, spare = 0;
  };
  void Unpack(int part, void* to, size_t size) const;
  static std::string Pack(const void* bytes, size_t size);
  Head head_;
  std::vector<std::string_view> parts_;  // the cells, and each copy
};

}  // namespace engine
