#pragma once
// What a food's texture coordinates mean. Its texture has 32 columns in the lower quarter: 16 matters of the
// inside, 13 colours of the skin, and 3 of things that lie on it. In a matter's column v is the depth below
// the skin, in the others how late a place browns. The upper half of a column is the same for faces that were
// cut before they lay in a pan. Above the columns are two pictures of the grain, for cuts across and along.
//
// Between two matters stand hidden walls. Their u is below 0 and tells both, their v is the depth.
#include <cmath>

#include "engine/core/Math.h"

namespace Toolkit::FoodMap {

constexpr int kColumns = 32, kFirstSkin = 16, kFirstLoose = 29;
constexpr int kGrain = 32;  // the matter that has pictures
constexpr int kAir = 63;
constexpr float kRows = 0.25f, kBare = kRows / 2;
constexpr float kEdge = 1.5f / 512;  // so that neighbours don't shine through

inline engine::Vector2 InColumn(int column, float depth, bool bare = false) {
  float v = kEdge + engine::Clamp01(depth) * (kBare - 2 * kEdge);
  return {(static_cast<float>(column) + 0.5f) / kColumns, bare ? v + kBare : v};
}
inline int ColumnOf(engine::Vector2 uv) {
  return uv.y >= kRows ? kGrain : engine::Clamp(static_cast<int>(uv.x * kColumns), 0, kColumns - 1);
}
inline bool IsLoose(engine::Vector2 uv) {
  int column = ColumnOf(uv);
  return uv.x >= 0 && column >= kFirstLoose && column < kGrain;
}
// Right under the skin lies the first.
inline int MatterOf(engine::Vector2 uv) {
  int column = ColumnOf(uv);
  return column >= kFirstSkin && column < kGrain ? 0 : column;
}
inline engine::Vector2 Wall(int front, int back, float depth) {
  return {-static_cast<float>(1 + front + 64 * back), depth};
}
struct Sides {
  int front, back;
};
inline Sides SidesOf(engine::Vector2 wall) {
  int code = static_cast<int>(std::lround(-wall.x)) - 1;
  return {code & 63, code >> 6};
}
// Below 0 where the place doesn't tell.
inline float DepthOf(engine::Vector2 uv) {
  if (uv.x < 0) return uv.y;
  if (uv.y >= kRows) return -1;
  if (uv.x * kColumns >= kFirstSkin) return 0;
  return engine::Clamp01((std::fmod(uv.y, kBare) - kEdge) / (kBare - 2 * kEdge));
}

}  // namespace Toolkit::FoodMap
