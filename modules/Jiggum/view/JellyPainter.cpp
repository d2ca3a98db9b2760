/*
 * Turns one jelly cell into coloured triangles. Paint sets corner_ and scale_, and Place applies
 * them to each later point, so the helpers depend on the latest call of Paint. A cell connected on
 * every side becomes a plain square; otherwise Outline lists the border points and Shape fills
 * them with a flat core and a tinted rim. Drops of mixed-in types, a highlight, grass and marks
 * are laid on top in that order.
 */
#include "modules/Jiggum/view/JellyPainter.h"

#include <cmath>
#include <numbers>

using namespace engine;

namespace Jiggum {

// A free side lies 0.47 from the middle. The rounding has to stay below that; at 0.42 the centres
// of the arcs sit 0.05 off the middle.
static constexpr float kGap = 0.03f, kRound = 0.42f, kRim = 0.15f;
static constexpr int kArcPieces = 6;

Color JellyPainter::ColorOf(JellyType type) {
  static constexpr Color colors[] = {
      {0, 0, 0, 0},         {0.42f, 0.76f, 0.35f}, {0.96f, 0.36f, 0.36f}, {1, 0.8f, 0.27f},
      {0.97f, 0.93f, 1},    {0.6f, 0.36f, 0.77f},  {0.72f, 0.85f, 0.25f}, {0.28f, 0.64f, 0.95f, 0.72f},
      {0.95f, 0.55f, 0.2f}, {1, 0.56f, 0.71f},     {0.79f, 0.48f, 0.29f}, {0.91f, 0.36f, 0.62f},
      {0.75f, 0.5f, 0.5f},  {0.5f, 0.7f, 0.5f},    {0.85f, 0.31f, 0.82f}, {0.9f, 0.9f, 1, 0.5f}};
  // The remainder keeps unknown types inside the table: with its 16 colours, value 17 gets the
  // colour of value 1.
  return colors[static_cast<size_t>(type) % std::size(colors)];
}

uint32_t JellyPainter::Add(Vector2 at, const Color& color) {
  mesh_.positions.push_back({at.x, at.y, 0});
  // Positions and colours must grow together, as one index serves both.
  mesh_.colors.push_back(color);
  return static_cast<uint32_t>(mesh_.positions.size() - 1);
}
void JellyPainter::Triangle(uint32_t a, uint32_t b, uint32_t c) {
  std::vector<uint32_t>& list = mesh_.triangles[0];
  list.insert(list.end(), {a, b, c});
}

Vector2 JellyPainter::Place(Vector2 inCell) const {
  static constexpr Vector2 kMiddle{0.5f, 0.5f};
  Vector2 point = corner_ + kMiddle + (inCell - kMiddle) * scale_;
  // The wobble works on the final position, not on the one inside the cell, so at full scale the
  // shared corners of neighbours move alike and no crack opens.
  return wobble_ ? wobble_->Move(point) : point;
}

// The corners, counter-clockwise from the upper right one. Each lies between two sides.
void JellyPainter::Outline(int connections, std::vector<Point>& points) const {
  struct Corner {
    int first, second, diagonal;
    Vector2 toFirst, toSecond;  // where those sides lie
  };
  static constexpr Corner corners[] = {{Right, Up, UpRight, {1, 0}, {0, 1}},
                                       {Up, Left, UpLeft, {0, 1}, {-1, 0}},
                                       {Left, Down, DownLeft, {-1, 0}, {0, -1}},
                                       {Down, Right, DownRight, {0, -1}, {1, 0}}};
  static constexpr Vector2 kMiddle{0.5f, 0.5f};
  const float edge = 0.5f - kGap;
  // Each corner depends on its two sides. With neither connected it is an arc of seven points,
  // with one connected a single point on the shared border. A cell connected only to the right
  // gets (1, 0.97) above and (1, 0.03) below; the latter is not free, because the edge between
  // them lies inside the jelly.
  for (const Corner& c : corners) {
    bool first = connections & c.first, second = connections & c.second;
    if (!first && !second) {
      for (int i = 0; i <= kArcPieces; ++i) {
        float angle = std::numbers::pi_v<float> / 2 * i / kArcPieces;
        Vector2 normal = c.toFirst * std::cos(angle) + c.toSecond * std::sin(angle);
        points.push_back(
            {kMiddle + (c.toFirst + c.toSecond) * (edge - kRound) + normal * kRound, normal, true});
      }
    } else if (first && second) {
      // Where the corner's cell is missing, the edges of the two neighbours meet here.
      if (connections & c.diagonal)
        points.push_back({kMiddle + (c.toFirst + c.toSecond) * 0.5f, {}, false});
      else {
        // With right and up connected but not the cell between, these are (1, 0.97) and (0.97, 1).
        // The short free edge between them closes the notch.
        points.push_back({kMiddle + c.toFirst * 0.5f + c.toSecond * edge, c.toSecond, true});
        points.push_back({kMiddle + c.toFirst * edge + c.toSecond * 0.5f, c.toFirst, false});
      }
    } else if (first) {
      points.push_back({kMiddle + c.toFirst * 0.5f + c.toSecond * edge, c.toSecond, true});
    } else {
      points.push_back({kMiddle + c.toFirst * edge + c.toSecond * 0.5f, c.toFirst, false});
    }
  }
}

static Color Rim(const Color& color, Vector2 normal) {
  const Color light{1, 1, 1, color.a}, dark{0.17f, 0.08f, 0.3f, color.a};
  // Edges facing up go up to 42 percent towards white, those facing down up to 34 percent towards
  // the dark tone, and upright ones 8 percent.
  return normal.y > 0 ? Lerp(color, light, 0.42f * normal.y) : Lerp(color, dark, 0.26f * -normal.y + 0.08f);
}

void JellyPainter::Shape(int connections, const Color& color) {
  points_.clear();
  inner_.clear();
  Outline(connections, points_);
  const uint32_t middle = Add(Place({0.5f, 0.5f}), color);
  // Points with no normal stay where they are, so the core reaches right into connected corners.
  for (const Point& p : points_) inner_.push_back(Add(Place(p.at - p.normal * kRim), color));
  for (size_t i = 0; i < points_.size(); ++i) {
    const size_t next = (i + 1) % points_.size();
    Triangle(middle, inner_[next], inner_[i]);
    if (!points_[i].free) continue;
    // Rim vertices are added anew for each free edge, so their tint does not bleed into the core.
    // Edges that are not free get no rim, as the neighbour goes on there.
    const uint32_t a = Add(Place(points_[i].at), Rim(color, points_[i].normal)),
                   b = Add(Place(points_[next].at), Rim(color, points_[next].normal));
    Triangle(inner_[i], inner_[next], b);
    Triangle(inner_[i], b, a);
  }
}

void JellyPainter::Paint(Vector2 corner, const Jelly& jelly, float scale, float shade) {
  corner_ = corner;
  scale_ = scale;
  Color color = ColorOf(jelly.CompoundType[0]);
  // Shade leaves alpha alone, and a mixed jelly is always opaque, even if its first type is
  // translucent.
  color = {color.r * shade, color.g * shade, color.b * shade,
           jelly.CompoundType.FilledCount() > 1 ? 1 : color.a};
  if (jelly.Connections == EveryConnection) {
    const uint32_t first = Add(Place({0, 0}), color);
    Add(Place({0, 1}), color);
    Add(Place({1, 1}), color);
    Add(Place({1, 0}), color);
    Triangle(first, first + 1, first + 2);
    Triangle(first, first + 2, first + 3);
  } else {
    Shape(jelly.Connections, color);
  }
  // What is mixed in floats in it, and pales where there is a lot of it.
  const float mixed = jelly.Connections == EveryConnection ? 0.22f : 1;
  static constexpr struct {
    Vector2 at;
    float radius;
  } drops[][2] = {{{{0.3f, 0.36f}, 0.13f}, {{0.7f, 0.64f}, 0.13f}},
                  {{{0.68f, 0.3f}, 0.1f}, {{0.34f, 0.7f}, 0.08f}},
                  {{{0.5f, 0.5f}, 0.07f}, {{0.5f, 0.2f}, 0.06f}}};
  // Type 0 is the body, so drops begin at 1. The table has three rows, which allows four types in
  // one jelly.
  for (int i = 1; i < jelly.CompoundType.FilledCount(); ++i)
    for (const auto& drop : drops[i - 1])
      Disc(drop.at, {drop.radius, drop.radius},
           Lerp(color, ColorOf(jelly.CompoundType[i]).WithAlpha(1), mixed), 8);
  // The highlight belongs to a free upper left corner; a connection on either side drops it.
  if (!(jelly.Connections & (Up | Left))) Disc({0.3f, 0.75f}, {0.09f, 0.05f}, {1, 1, 1, 0.75f}, 10);
  if (jelly.CompoundType[0] == JellyType::Grass && !(jelly.Connections & Up)) Grass(color);
  Mark(jelly.CompoundType[0], color);
}

// Shows what some jellies do.
void JellyPainter::Mark(JellyType type, const Color& color) {
  const Color light = Lerp(color, {1, 1, 1, 1}, 0.55f), dark = Lerp(color, {0.17f, 0.08f, 0.3f, 1}, 0.4f);
  auto triangle = [&](Vector2 a, Vector2 b, Vector2 c, const Color& tone) {
    Triangle(Add(Place(a), tone), Add(Place(b), tone), Add(Place(c), tone));
  };
  switch (type) {
    case JellyType::ConveyorUL:
    case JellyType::ConveyorDR:
      for (float x : {0.32f, 0.62f}) {
        // The sign turns the arrow: at x 0.32 the left one has its tip at 0.19 and its base at
        // 0.45.
        const float tip = type == JellyType::ConveyorUL ? -0.13f : 0.13f;
        triangle({x - tip, 0.3f}, {x + tip, 0.5f}, {x - tip, 0.7f}, light);
      }
      break;
    case JellyType::SuperBounce:
      for (float y : {0.3f, 0.56f}) triangle({0.28f, y}, {0.5f, y + 0.2f}, {0.72f, y}, light);
      break;
    case JellyType::Transport:
      Disc({0.5f, 0.5f}, {0.3f, 0.3f}, light, 16);
      Disc({0.5f, 0.5f}, {0.2f, 0.2f}, dark, 14);
      break;
    case JellyType::Crumbling:
      triangle({0.2f, 0.62f}, {0.48f, 0.5f}, {0.22f, 0.56f}, dark);
      triangle({0.48f, 0.54f}, {0.8f, 0.72f}, {0.46f, 0.46f}, dark);
      triangle({0.5f, 0.5f}, {0.62f, 0.22f}, {0.42f, 0.48f}, dark);
      break;
    default:
      break;
  }
}

void JellyPainter::Grass(const Color& color) {
  static constexpr struct {
    float x, height, lean;
  } blades[] = {{0.12f, 0.2f, -0.05f},
                {0.3f, 0.3f, 0.03f},
                {0.5f, 0.22f, -0.04f},
                {0.68f, 0.32f, 0.05f},
                {0.86f, 0.2f, 0.02f}};
  for (const auto& blade : blades) {
    // The blades are rooted at 0.94, a little below the free edge at 0.97, so no gap shows beneath
    // them.
    float x = blade.x, y = 1 - kGap * 2;
    Color tip = Lerp(color, {0.75f, 0.95f, 0.45f, 1}, 0.6f);
    Triangle(Add(Place({x - 0.07f, y}), color), Add(Place({x + blade.lean, y + blade.height}), tip),
             Add(Place({x + 0.07f, y}), color));
  }
}

void JellyPainter::Disc(Vector2 middle, Vector2 radii, const Color& color, int pieces) {
  uint32_t centre = Add(Place(middle), color), first = 0, last = 0;
  for (int i = 0; i < pieces; ++i) {
    float angle = 2 * std::numbers::pi_v<float> * i / pieces;
    uint32_t point = Add(Place(middle + Vector2(std::cos(angle), std::sin(angle)) * radii), color);
    if (i > 0)
      Triangle(centre, point, last);
    else
      first = point;
    last = point;
  }
  // The loop links each point to the one before; this last triangle closes the circle.
  Triangle(centre, first, last);
}

}  // namespace Jiggum
