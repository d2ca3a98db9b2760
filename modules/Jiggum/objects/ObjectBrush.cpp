/*
 * Builds compound shapes such as frames, arcs, glows, faces and small effects out of the flat
 * painter's discs, leaves, lines and triangles. What moves is worked out from the age that the
 * caller hands in, so no animation state is kept here and the same age gives the same picture.
 * Sizes are in cells.
 */
#include "modules/Jiggum/objects/ObjectBrush.h"

#include <algorithm>
#include <cmath>

using namespace engine;

namespace Jiggum {

using namespace Tone;

Vector2 Around(float degrees, float radius) {
  return {std::cos(degrees * kDegToRad) * radius, std::sin(degrees * kDegToRad) * radius};
}

void ObjectBrush::Box(Vector2 low, Vector2 high, const Color& color, float radius) {
  const Vector2 middle = (low + high) / 2;
  // The outline is made from half the size and lies around zero, so it has to be moved to the
  // middle before it is filled.
  std::vector<Vector2> outline = Pictures::RoundBox((high - low) / 2, radius);
  for (Vector2& point : outline) point += middle;
  Round(middle, outline, color);
}

void ObjectBrush::Arc(Vector2 middle, float radius, float width, float from, float to, const Color& color) {
  // One piece for each 15 degrees, so a full ring has 24; an arc of 30 degrees would get 2 and is
  // raised to 3.
  const int pieces = std::max(3, static_cast<int>((to - from) / 15));
  auto at = [&](int i, float side) {
    return middle + Around(from + (to - from) * static_cast<float>(i) / static_cast<float>(pieces),
                           radius + side * width / 2);
  };
  for (int i = 0; i < pieces; ++i) {
    Triangle(at(i, -1), at(i, 1), at(i + 1, 1), color);
    Triangle(at(i, -1), at(i + 1, 1), at(i + 1, -1), color);
  }
}

void ObjectBrush::Glow(Vector2 middle, Vector2 radii, const Color& color) {
  static constexpr int kPieces = 24;
  static constexpr float kWay[] = {0, 0.3f, 0.6f, 1}, kStrength[] = {1, 0.72f, 0.3f, 0};
  const auto corner = [&](int piece, int ring) -> Corner {
    const Vector2 way = Around(360.0f * static_cast<float>(piece) / kPieces, kWay[ring]);
    return {middle + way * radii, color.WithAlpha(color.a * kStrength[ring])};
  };
  for (int piece = 0; piece < kPieces; ++piece)
    for (int ring = 0; ring < 3; ++ring) {
      Triangle(corner(piece, ring), corner(piece, ring + 1), corner(piece + 1, ring + 1));
      // All corners of ring 0 lie in the middle, so the second triangle of the innermost pieces
      // would have no area.
      if (ring > 0) Triangle(corner(piece, ring), corner(piece + 1, ring + 1), corner(piece + 1, ring));
    }
}

void ObjectBrush::Eye(Vector2 middle, float radius, float open) {
  if (open < 0.1f) return Disc(middle, {radius, 0.02f}, Ink, 0, 8);
  Disc(middle, {radius, radius * open}, White, 0, 16);
  Disc(middle, {radius * 0.58f, radius * 0.58f * open}, Ink, 0, 12);
  Disc(middle + Vector2(radius * 0.2f, radius * 0.22f), {radius * 0.17f, radius * 0.17f}, White, 0, 6);
}

void ObjectBrush::Face(Vector2 middle, float width, float age) {
  // Shut for the first 0.13 of every 3.7 of age: at 7.45 the rest is 0.05, so the eyes are closed.
  const float open = std::fmod(age, 3.7f) < 0.13f ? 0 : 1;
  Eye(middle + Vector2(-width * 0.3f, 0), width * 0.2f, open);
  Eye(middle + Vector2(width * 0.3f, 0), width * 0.2f, open);
  Bowl(middle - Vector2(0, width * 0.24f), {width * 0.17f, width * 0.14f}, Ink);
}

void ObjectBrush::Spark(Vector2 at, float age) {
  const float size = 0.1f + 0.04f * std::sin(age * 40);
  for (int i = 0; i < 5; ++i) Leaf(at, 72.0f * static_cast<float>(i) + age * 400, size * 2.2f, size, Sun);
  Disc(at, {size * 0.7f, size * 0.7f}, White, 0, 8);
}

void ObjectBrush::Notes(Vector2 from, float age) {
  for (int i = 0; i < 2; ++i) {
    // Each note's way runs from 0 to 1 over and over, and the two are half a way apart: at age 1
    // they stand at 0.7 and 0.2. The alpha of 1 - t is gone at the top, which hides the jump back
    // down.
    const float t = std::fmod(age * 0.7f + 0.5f * static_cast<float>(i), 1);
    const Vector2 at = from + Vector2(0.5f * static_cast<float>(i) + 0.12f * std::sin(t * 9), t * 0.9f);
    const Color fading = Violet.WithAlpha(1 - t);
    Disc(at, {0.09f, 0.07f}, fading, 20, 10);
    Line(at + Vector2(0.07f, 0), at + Vector2(0.07f, 0.28f), 0.03f, 0.03f, fading);
  }
}

void ObjectBrush::Puffs(Vector2 from, float age, const Color& color) {
  for (int i = 0; i < 3; ++i) {
    const float t = std::fmod(age * 0.45f + static_cast<float>(i) / 3, 1), size = 0.07f + 0.16f * t;
    Disc(from + Vector2(0.12f * std::sin(t * 5 + static_cast<float>(i)), t * 0.9f), {size, size},
         color.WithAlpha(0.75f * (1 - t)), 0, 12);
  }
}

}  // namespace Jiggum
