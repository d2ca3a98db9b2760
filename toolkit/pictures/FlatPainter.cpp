/*
 * Turns shapes into coloured triangles at the end of a mesh. A shape becomes an outline, which
 * Fill paints in tones by height and Round with a shadow by x; both pass it to Fan. Fan and
 * Triangle send each corner through Add, the one spot where place_ and depth_ take effect, so a
 * change of either touches only what is painted afterwards. The mesh must already have its first
 * triangle list, and the order in that list is the order of painting.
 */
#include "toolkit/pictures/FlatPainter.h"

#include <algorithm>
#include <cmath>

using namespace engine;

namespace Pictures {

static constexpr Color kShadow{0.17f, 0.1f, 0.3f};

Vector2 Way(float degrees) { return {std::cos(degrees * kDegToRad), std::sin(degrees * kDegToRad)}; }

// The size of light is the share of the way: -0.25 goes a quarter toward dark violet, 1 reaches
// white, 0 changes nothing. The opacity stays.
Color Shade(const Color& color, float light) {
  return Lerp(color, (light < 0 ? Color(0.12f, 0.08f, 0.3f) : Color(1, 1, 1)).WithAlpha(color.a),
              std::abs(light));
}

// A full share goes 16% of the way to kShadow, so a red of 1 becomes about 0.87. The opacity
// stays.
static Color InShadow(const Color& color, float share = 1) {
  return Lerp(color, kShadow.WithAlpha(color.a), 0.16f * share);
}

std::vector<Vector2> RoundBox(Vector2 half, float round) {
  static constexpr int kPieces = 6;
  // No more than the shorter half, or the arcs would overlap: half (2, 1) with round 5 gets 1.
  round = std::min({round, half.x, half.y});
  std::vector<Vector2> outline;
  for (int corner = 0; corner < 4; ++corner) {
    const Vector2 side(corner == 0 || corner == 3 ? 1.0f : -1.0f, corner < 2 ? 1.0f : -1.0f);
    // Both ends of each arc are included, 7 points a corner and 28 in all, anticlockwise from the
    // right. The straight sides lie between one arc's last point and the next one's first.
    for (int i = 0; i <= kPieces; ++i)
      outline.push_back(side * (half - Vector2(round, round)) +
                        Way(90 * (static_cast<float>(corner) + static_cast<float>(i) / kPieces)) * round);
  }
  return outline;
}

static std::vector<Vector2> Ellipse(Vector2 middle, Vector2 radii, float degrees, int pieces) {
  const Vector2 x = Way(degrees) * radii.x, y = Way(degrees + 90) * radii.y;
  std::vector<Vector2> outline;
  // The first point isn't repeated at the end, since Fan closes the outline itself.
  for (int i = 0; i < pieces; ++i) {
    const Vector2 way = Way(360.0f * static_cast<float>(i) / static_cast<float>(pieces));
    outline.push_back(middle + x * way.x + y * way.y);
  }
  return outline;
}

void FlatPainter::Turn(Vector2 middle, float degrees) {
  // Replaces the place, so turns don't add up: 30 and then 30 again leaves 30. About (1, 0) by 90
  // degrees, the point (2, 0) goes to (1, 1).
  SetPlace([middle, x = Way(degrees), y = Way(degrees + 90)](Vector2 at) {
    return middle + x * (at.x - middle.x) + y * (at.y - middle.y);
  });
}

uint32_t FlatPainter::Add(const Corner& corner) {
  const Vector2 seen = place_ ? place_(corner.at) : corner.at;
  // Positions and colours grow together, one of each per corner; the index returned holds for
  // both.
  mesh_.positions.push_back({seen.x, seen.y, depth_});
  mesh_.colors.push_back(corner.color);
  return static_cast<uint32_t>(mesh_.positions.size() - 1);
}

void FlatPainter::Triangle(const Corner& a, const Corner& b, const Corner& c) {
  const uint32_t first = Add(a);
  Add(b);
  Add(c);
  mesh_.triangles[0].insert(mesh_.triangles[0].end(), {first, first + 1, first + 2});
}

void FlatPainter::Fan(const Corner& middle, const std::vector<Corner>& outline, bool closed) {
  const uint32_t centre = Add(middle), first = centre + 1, count = static_cast<uint32_t>(outline.size());
  for (const Corner& corner : outline) Add(corner);
  // Four points closed give the pairs 0-1, 1-2, 2-3 and 3-0; open, the last is left out. The 1 is
  // added to i rather than taken from count, which is unsigned and would wrap round when the
  // outline is empty.
  for (uint32_t i = 0; i + (closed ? 0 : 1) < count; ++i)
    mesh_.triangles[0].insert(mesh_.triangles[0].end(), {centre, first + i, first + (i + 1) % count});
}

// --- In one tone

void FlatPainter::Fill(const std::vector<Vector2>& outline, const Color& top, const Color& bottom) {
  // Fewer than three points have no area, and the next lines read the first one.
  if (outline.size() < 3) return;
  Vector2 middle;
  float low = outline[0].y, high = low;
  for (Vector2 point : outline) {
    middle += point / static_cast<float>(outline.size());
    low = std::min(low, point.y);
    high = std::max(high, point.y);
  }
  // The height is taken before place_ moves the point, so the tones turn and bend along with the
  // shape.
  auto corner = [&](Vector2 at) { return Corner{at, Lerp(bottom, top, InverseLerp(low, high, at.y))}; };
  std::vector<Corner> corners;
  for (Vector2 point : outline) corners.push_back(corner(point));
  Fan(corner(middle), corners);
}

void FlatPainter::Spot(Vector2 middle, Vector2 radii, const Color& color) {
  // Larger spots get more pieces: radius 0.5 gives 23 and radius 1 gives 36, never below 10 or
  // above 90.
  const int pieces = RoundToInt(Clamp(10 + 26 * std::max(radii.x, radii.y), 10.0f, 90.0f));
  Fill(Ellipse(middle, radii, 0, pieces), color, color);
}

void FlatPainter::Box(const Rect& box, float round, const Color& top, const Color& bottom) {
  std::vector<Vector2> outline = RoundBox(box.Size() / 2, round);
  for (Vector2& point : outline) point += box.Center();
  Fill(outline, top, bottom);
}
void FlatPainter::Box(Vector2 middle, Vector2 half, float round, const Color& color, float degrees) {
  // Turned here rather than with Turn, which would replace the place that is in force.
  const Vector2 x = Way(degrees), y = Way(degrees + 90);
  std::vector<Vector2> outline = RoundBox(half, round);
  for (Vector2& point : outline) point = middle + x * point.x + y * point.y;
  Fill(outline, color, color);
}

void FlatPainter::Line(Vector2 from, Vector2 to, float widthFrom, float widthTo, const Color& color) {
  const Vector2 along = (to - from).Normalized(), across(-along.y, along.x);
  // With both ends in one spot there is no direction, and nothing is painted, not even a dot. The
  // other Line does paint a dot for a single point.
  if (along.SqrLength() == 0) return;
  Spot(from, widthFrom / 2, color);
  Spot(to, widthTo / 2, color);
  const Vector2 first = across * (widthFrom / 2), last = across * (widthTo / 2);
  Fill({from - first, to - last, to + last, from + first}, color, color);
}
void FlatPainter::Line(const std::vector<Vector2>& points, float width, const Color& color) {
  for (size_t i = 0; i < points.size(); ++i) {
    // A spot on every point rounds the ends and fills the gaps where two strips meet at an angle.
    Spot(points[i], width / 2, color);
    if (i == 0) continue;
    const Vector2 way = (points[i] - points[i - 1]).Normalized() * (width / 2), side(-way.y, way.x);
    Fill({points[i - 1] + side, points[i] + side, points[i] - side, points[i - 1] - side}, color, color);
  }
}

void FlatPainter::Bowl(Vector2 middle, Vector2 radii, const Color& color) {
  std::vector<Corner> outline;
  for (int i = 0; i <= 10; ++i)
    outline.push_back({middle + Way(180 + 18.0f * static_cast<float>(i)) * radii, color});
  // Left open: the arc runs from 180 to 360 degrees, so both its ends and the middle lie on the
  // straight upper edge.
  Fan({middle, color}, outline, false);
}

// --- With a shadow

void FlatPainter::Round(Vector2 middle, const std::vector<Vector2>& outline, const Color& color) {
  // The shadow grows with the distance to the right of the middle: where the farthest point is 1
  // away, one at 0.25 gets half of it. With nothing to the right there is no shadow and no
  // division by 0.
  float right = 0;
  for (Vector2 point : outline) right = std::max(right, point.x - middle.x);
  std::vector<Corner> corners;
  for (Vector2 point : outline)  // full from half way on
    corners.push_back({point, InShadow(color, right > 0 ? Clamp01(2 * (point.x - middle.x) / right) : 0)});
  Fan({middle, color}, corners);
}

void FlatPainter::Disc(Vector2 middle, Vector2 radii, const Color& color, float degrees, int pieces) {
  Round(middle, Ellipse(middle, radii, degrees, pieces), color);
}

void FlatPainter::Leaf(Vector2 foot, float degrees, float length, float width, const Color& color) {
  static constexpr int kPieces = 8;
  const Vector2 along = Way(degrees), across = Way(degrees + 90);
  std::vector<Corner> outline;
  for (int i = 0; i <= 2 * kPieces; ++i) {
    // Goes out along one side and back along the other: t rises from 0 to 1 at i = 8 and falls to
    // 0 again. The power moves the widest place to about 0.42 of the length, nearer the foot.
    const float t = static_cast<float>(i <= kPieces ? i : 2 * kPieces - i) / kPieces,
                side = i <= kPieces ? -1 : 1;
    const Vector2 at =
        foot + along * (length * t) + across * (side * width / 2 * std::sin(kPi * std::pow(t, 0.8f)));
    // An upright leaf is thus dark on its right half and light on its left.
    outline.push_back({at, at.x > foot.x ? InShadow(color) : color});
  }
  Fan({foot, color}, outline, false);
}

}  // namespace Pictures
