// The flat shapes of SolidBuilder. They are made upright and face the viewer, who looks along z.
#include <algorithm>
#include <cmath>

#include "toolkit/solids/Solid.h"

using namespace engine;

namespace Toolkit {

// A middle, and rings that fade towards the rim. Corners are as round as the sheet allows.
void SolidBuilder::Shade(const SolidPart& part) {
  Vector2 half(part.size.x / 2, part.size.y / 2);
  // The fade can't be wider than half the sheet, and a corner is at least as round as the fade is
  // wide, so the inner rings never need a negative radius.
  float edge = std::min({part.edge, half.x, half.y}), round = std::max(part.round, edge);
  // Each axis is capped by itself: size 2,1.2 with round 9 gives radii 1 and 0.6, which makes the
  // whole sheet an ellipse.
  Vector2 corner(std::min(round, half.x), std::min(round, half.y));
  const int steps = round > 0.5f ? 7 : 4, rings = edge > 0.15f ? 5 : 1;
  const auto around = static_cast<uint32_t>(4 * steps);
  const float alpha = part.color.a;
  // Made before the loop changes the alpha, so the middle has the full colour.
  uint32_t middle = OnSheet({0, 0});
  for (int ring = 0; ring <= rings; ++ring) {
    // How far the ring lies inside the rim: `edge` for the first, 0 for the last.
    float out = static_cast<float>(ring) / static_cast<float>(rings), in = edge * (1 - out);
    color_.a = static_cast<uint8_t>(alpha * (1 - SmoothStep(0, 1, out)));
    for (int side = 0; side < 4; ++side)
      for (int step = 0; step < steps; ++step) {
        // Both ends of the quarter turn are included, so the straight sides arise between the last
        // point of one corner and the first of the next.
        float angle =
            kPi / 2 * (static_cast<float>(side) + static_cast<float>(step) / static_cast<float>(steps - 1));
        Vector2 sign(side == 0 || side == 3 ? 1 : -1, side < 2 ? 1 : -1);
        Vector2 at(sign.x * (half.x - corner.x) + std::cos(angle) * std::max(corner.x - in, 0.0f),
                   sign.y * (half.y - corner.y) + std::sin(angle) * std::max(corner.y - in, 0.0f));
        OnSheet({at.x + at.y * part.lean, at.y});
      }
  }
  for (uint32_t i = 0; i < around; ++i) {
    uint32_t next = (i + 1) % around, first = middle + 1;
    Triangle(middle, first + next, first + i);
    for (int ring = 0; ring < rings; ++ring, first += around) {
      Triangle(first + i, first + next, first + around + i);
      Triangle(first + next, first + around + next, first + around + i);
    }
  }
}

// `lean` says how much wider it is below.
void SolidBuilder::Fade(const SolidPart& part) {
  float x = part.size.x / 2, y = part.size.y / 2, lower = part.lean > 0 ? x * part.lean : x;
  uint32_t first = OnSheet({-x, y});
  OnSheet({x, y});
  // Vertex() takes the colour that is set at the moment, so this must stand between the upper and
  // the lower pair.
  color_ = part.below;
  OnSheet({lower, -y});
  OnSheet({-lower, -y});
  Triangle(first, first + 1, first + 2);
  Triangle(first, first + 2, first + 3);
}

void SolidBuilder::Fill(const std::vector<Vector2>& line) {
  Vector2 sum;
  for (Vector2 point : line) sum += point;
  // The triangles fan out from the average of the points, so the outline must be one whose whole
  // rim can be reached from there in straight lines.
  uint32_t middle = OnSheet(sum / static_cast<float>(line.size())), first = middle + 1;
  for (Vector2 point : line) OnSheet(point);
  const auto count = static_cast<uint32_t>(line.size());
  // Twice the signed area, positive when the points run counterclockwise: 0,0 1,0 0,1 gives 1.
  // Those are swapped below, so that the triangles face along -z like the sheet's normals,
  // whichever way the line was written.
  float area = 0;
  for (uint32_t i = 0; i < count; ++i)
    area += line[i].x * line[(i + 1) % count].y - line[(i + 1) % count].x * line[i].y;
  for (uint32_t i = 0; i < count; ++i) {
    uint32_t a = first + i, b = first + (i + 1) % count;
    if (area > 0) std::swap(a, b);
    Triangle(middle, a, b);
  }
}

void SolidBuilder::Dot(const Vector2& at, float radius) {
  const int sides = radius > 0.05f ? 8 : 6;
  std::vector<Vector2> circle;
  for (int i = 0; i < sides; ++i) {
    float angle = 2 * kPi * static_cast<float>(i) / static_cast<float>(sides);
    circle.push_back(at + Vector2(std::cos(angle), std::sin(angle)) * radius);
  }
  Fill(circle);
}

// Round at the ends and where they bend.
void SolidBuilder::Lines(const SolidPart& part) {
  float half = part.wide.x / 2;
  for (const std::vector<Vector2>& line : part.lines)
    for (size_t i = 0; i < line.size(); ++i) {
      bool isEnd = i == 0 || i + 1 == line.size();
      if (!isEnd) {
        Vector2 before = (line[i] - line[i - 1]).Normalized(), after = (line[i + 1] - line[i]).Normalized();
        // The member Dot() hides the engine's function, hence the prefix. Bends below about 14
        // degrees leave so small a gap that they get no circle.
        if (engine::Dot(before, after) < 0.97f) Dot(line[i], half);
      } else {
        Dot(line[i], half);
      }
      if (i + 1 == line.size()) continue;
      // `side` is the direction turned by a quarter and as long as half the width; the four
      // corners lie that far to either side.
      Vector2 way = (line[i + 1] - line[i]).Normalized(), side(-way.y * half, way.x * half);
      uint32_t first = OnSheet(line[i] + side);
      OnSheet(line[i + 1] + side);
      OnSheet(line[i + 1] - side);
      OnSheet(line[i] - side);
      Triangle(first, first + 1, first + 2);
      Triangle(first, first + 2, first + 3);
    }
}

}  // namespace Toolkit
