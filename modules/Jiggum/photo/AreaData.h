#pragma once
// A piece of the world, small enough to be hidden in a photo: up to 140 cells that refer to a table of what
// lies in them.
#include <array>
#include <memory>
#include <string>

#include "engine/render/Texture.h"
#include "modules/Jiggum/objects/JellyObject.h"

namespace Jiggum {

// What scrambles the bytes in a photo. It is drawn as a picture; only those who have the same one can read
// them.
class Salt {
 public:
  static Salt FromImage(const engine::Texture& image);  // a bit a colour
  void Apply(std::string& data, size_t offset) const;   // twice restores it

 private:
  std::string salt_;
};

class AreaData {
 public:
  static constexpr int kMostWide = 14, kMostHigh = 10, kMost = kMostWide * kMostHigh;
  static constexpr size_t kBytes = 848;

  AreaData() = default;
  AreaData(Cell corner, int width, int height);  // cut to what fits
  int Width() const { return width_; }
  int Height() const { return height_; }

  // By their places in the world; what lies outside is left out.
  void Add(Cell at, const Jelly& jelly);
  void Add(const JellyObject& object);
  // By column and row; empty where there is none.
  Jelly JellyAt(int x, int y) const;
  std::unique_ptr<JellyObject> ObjectAt(int x, int y) const;

  // Scrambled, with a checksum.
  std::string Write(const Salt& salt) const;              // kBytes of them
  bool Read(const std::string& bytes, const Salt& salt);  // false, and unchanged, when they are no such piece

 private:
  static constexpr uint16_t kNoData = 0xDA7A, kObject = 0x8000;
  void Put(Cell at, uint32_t value, uint16_t kind);
  uint16_t IndexAt(int x, int y) const;
  int width_ = 0, height_ = 0;
  Cell corner_;
  std::array<uint16_t, kMost> indices_{};
  std::array<uint32_t, kMost> table_{};
  int tableCount_ = 0;
};

}  // namespace Jiggum
