/*
 * Draws a blurred silhouette of a mesh into a small texture and wraps it as a sprite. The mesh is
 * turned first, and the first hull path of the result becomes the outline. Shade then does its
 * work in the constructor: it fits a square grid around the outline, fills the cells inside it and
 * softens them. Picture only reads the finished cells, as alpha over one fixed colour.
 */
#include "modules/Rollmira/effects/SoftOutline.h"

#include <algorithm>
#include <cmath>

#include "modules/Rollmira/food/ColliderOutline.h"

using namespace engine;

namespace Rollmira {

namespace {

class Shade {
 public:
  explicit Shade(const ColliderOutline& outline) {
    Vector2 low = outline[0], high = outline[0];
    for (Vector2 point : outline) {
      low = {std::min(low.x, point.x), std::min(low.y, point.y)};
      high = {std::max(high.x, point.x), std::max(high.y, point.y)};
    }
    // The longer side fills 40 cells. The 0.001 keeps the cell size above zero for an outline
    // without extent, as later steps divide by it.
    cell_ = std::max({high.x - low.x, high.y - low.y, 0.001f}) / kInside;
    min_ = low - Vector2(1, 1) * (cell_ * kBorder);
    for (int y = 0; y < kSize; ++y) FillRow(outline, y);
    // Each pass spreads the edge by 2 cells, so three reach 6 and stay within the border of 9.
    for (int pass = 0; pass < 3; ++pass) {
      Soften(1, kSize);
      Soften(kSize, 1);
    }
  }

  Ref<Sprite> Picture() const {
    Ref<Texture> texture(new Texture(kSize, kSize));
    std::vector<Color32>& pixels = texture->EditPixels();
    for (size_t i = 0; i < pixels.size(); ++i) pixels[i] = Color32(kColor.WithAlpha(kColor.a * cells_[i]));
    texture->Apply();
    constexpr float kWide = kSize;
    // The pivot is the origin's place as a share of the picture: with min_.x at -29 cells it is 29
    // / 58 = 0.5.
    return Ref<Sprite>(new Sprite(texture, {}, min_ * (-1 / (cell_ * kWide)), 1 / cell_));
  }

 private:
  static constexpr int kInside = 40, kBorder = 9, kSize = kInside + 2 * kBorder;
  static constexpr Color kColor{0.106f, 0.071f, 0.22f, 0.6f};

  void FillRow(const ColliderOutline& outline, int row) {
    float y = min_.y + (static_cast<float>(row) + 0.5f) * cell_;
    std::vector<float> crossings;
    for (size_t i = 0; i < outline.size(); ++i) {
      Vector2 a = outline[i], b = outline[(i + 1) % outline.size()];
      // A corner exactly on the row counts for one side only, and level edges are skipped, so b.y
      // - a.y is never zero here.
      if ((a.y > y) != (b.y > y)) crossings.push_back(a.x + (b.x - a.x) * (y - a.y) / (b.y - a.y));
    }
    std::sort(crossings.begin(), crossings.end());
    for (int column = 0; column < kSize; ++column) {
      float x = min_.x + (static_cast<float>(column) + 0.5f) * cell_;
      // An odd number of crossings to the left means inside: with crossings at 2 and 5, x = 3 has
      // passed one and is filled, x = 6 has passed two and is not.
      auto passed = std::lower_bound(crossings.begin(), crossings.end(), x) - crossings.begin();
      cells_[static_cast<size_t>(row * kSize + column)] = passed % 2 == 1 ? 1.f : 0.f;
    }
  }

  // Each cell becomes the mean of those around it in its line.
  void Soften(int step, int nextLine) {
    constexpr int kReach = 2;
    for (int line = 0; line < kSize; ++line) {
      float before[kSize];
      auto at = [&](int i) -> float& { return cells_[static_cast<size_t>(line * nextLine + i * step)]; };
      // The means need the old values, and at() overwrites them in place.
      for (int i = 0; i < kSize; ++i) before[i] = at(i);
      for (int i = 0; i < kSize; ++i) {
        float sum = 0;
        for (int k = std::max(i - kReach, 0); k <= std::min(i + kReach, kSize - 1); ++k) sum += before[k];
        // Always divided by 5, even at the rim, so what lies beyond the grid counts as empty.
        at(i) = sum / (2 * kReach + 1);
      }
    }
  }

  std::vector<float> cells_ = std::vector<float>(kSize * kSize);
  Vector2 min_;
  float cell_ = 1;
};

}  // namespace

Ref<Sprite> SoftOutline(const MeshLists& mesh, const Quaternion& turn) {
  MeshLists turned;
  turned.triangles = mesh.triangles;
  for (const Vector3& place : mesh.positions) turned.positions.push_back(turn * place);
  return Shade(GenerateColliderHullPaths(turned)[0]).Picture();
}

}  // namespace Rollmira
