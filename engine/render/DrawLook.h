#pragma once
// What a draw looks like, as a number, and where it is: draws with the same number show the same.
#include <cstdint>

#include "engine/render/ChangedTiles.h"
#include "engine/render/Painter.h"

namespace engine {

class DrawLook {
 public:
  // Smaller ways than this share of a pixel aren't seen, and count as none.
  static inline float finest = 1.0f / 8;

  DrawLook(const Viewpoint& at, int columns, int rows);
  void Read(const DrawItem& item);

  uint64_t look = 0;
  TileArea area;
  bool needsDepth = false;

  static uint64_t Mix(uint64_t look, uint64_t value) {
    look = (look ^ value) * 0x9e3779b97f4a7c15u;
    return look ^ look >> 32;
  }
  static uint64_t OfBytes(uint64_t look, const void* bytes, size_t size);
  TileArea AreaOf(const Rect& pixels) const;

 private:
  uint64_t OfMaterial(const DrawItem& item);
  uint64_t OfMesh(const DrawItem& item, Bounds& bounds) const;
  void Place(const DrawItem& item, const Bounds& bounds);

  const Viewpoint& at_;
  Matrix4 toClip_;
  int columns_, rows_;
  const Material* material_ = nullptr;  // of the last draw
  uint64_t materialLook_ = 0;
};

}  // namespace engine
