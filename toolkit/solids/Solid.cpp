/*
 * Turns written parts into one coloured mesh. Solid::Build() reads each part's text afresh and
 * passes it to SolidBuilder::Add(), which picks the submesh and calls AddOnce() for the part and,
 * if asked, for its mirror image. AddOnce() sets the state that the shape methods share (colour,
 * matrices, sides, mirroring, shine) and calls one of them for each copy; they append through
 * Vertex() and Triangle(). Finish() must come after the last Add().
 */
#include "toolkit/solids/Solid.h"

#include <algorithm>
#include <cmath>

using namespace engine;

namespace Toolkit {

static constexpr float kTurn = 2 * kPi;

static Vector3 OnCircle(float angle, float height = 0) { return {std::cos(angle), height, std::sin(angle)}; }

uint32_t SolidBuilder::Vertex(const Vector3& position, const Vector3& normal) {
  mesh_.positions.push_back(place_.Point(position));
  // The inverse transposed matrix keeps normals at right angles to surfaces that are stretched
  // unevenly, but not their length.
  mesh_.normals.push_back(normalPlace_.Direction(normal).Normalized());
  mesh_.colors.push_back(color_);
  // Only models that shine carry it.
  if (shines_) mesh_.uv2.resize(mesh_.positions.size());
  // The resize above also fills the gap that earlier vertices without shine have left, so the last
  // entry belongs to this vertex.
  if (shines_) mesh_.uv2.back().x = 1;
  return static_cast<uint32_t>(mesh_.positions.size() - 1);
}

void SolidBuilder::Triangle(uint32_t a, uint32_t b, uint32_t c) {
  // Mirroring turns triangles inside out; swapping two corners turns them back.
  if (mirrored_) std::swap(b, c);
  mesh_.triangles[submesh_].insert(mesh_.triangles[submesh_].end(), {a, b, c});
}

// Rows of points become quads between them.
void SolidBuilder::Grid(size_t first, int rows, int columns, bool flip) {
  for (int row = 0; row + 1 < rows; ++row)
    for (int column = 0; column + 1 < columns; ++column) {
      auto a = static_cast<uint32_t>(first + static_cast<size_t>(row * columns + column));
      uint32_t b = a + 1, c = a + static_cast<uint32_t>(columns), d = c + 1;
      if (flip) std::swap(b, c);
      Triangle(a, c, b);
      Triangle(b, c, d);
    }
}

void SolidBuilder::Quad(const Vector3 (&corners)[4]) {
  // Corners must be in the order in which this cross product points outwards. The quad has
  // vertices of its own, so its edges stay sharp.
  Vector3 normal = Cross(corners[1] - corners[0], corners[2] - corners[0]).Normalized();
  auto first = static_cast<uint32_t>(mesh_.positions.size());
  for (const Vector3& corner : corners) Vertex(corner, normal);
  Triangle(first, first + 1, first + 2);
  Triangle(first, first + 2, first + 3);
}

// --- Solid shapes

void SolidBuilder::SharpBox(const Vector3& half) {
  for (int axis = 0; axis < 3; ++axis)
    for (float side : {-1.0f, 1.0f}) {
      Vector3 out, u, v;
      Vector3 size = half;
      out[axis] = side * size[axis];
      // The sign is on `u` alone: it reverses the order of the corners on the negative side, so
      // that the normal points outwards there, too.
      u[(axis + 1) % 3] = side * size[(axis + 1) % 3];
      v[(axis + 2) % 3] = size[(axis + 2) % 3];
      Quad({out - u - v, out + u - v, out + u + v, out - u + v});
    }
}

// A ball that is pulled apart: its eight parts are the corners, what lies between them the sides.
void SolidBuilder::Box(const SolidPart& part) {
  Vector3 half = part.size / 2;
  // Rounding can't exceed half of the thinnest side.
  float round = std::min({part.round, half.x, half.y, half.z});
  if (round <= 0) return SharpBox(half);
  Vector3 inner = half - Vector3(round, round, round);
  // With 2 steps there are 6 rows of 13 points: 3 rows for each half, and 3 points for each of 4
  // corners plus the one that closes the ring.
  const int steps = round < 0.15f ? 2 : 3, rows = 2 * steps + 2, columns = 4 * (steps + 1) + 1;
  size_t first = mesh_.positions.size();
  for (int row = 0; row < rows; ++row) {
    // Each corner's last points stand twice: once for either side.
    bool upper = row > steps;
    // With 2 steps the rows lie at -90, -45, 0, 0, 45 and 90 degrees. The two at 0 have different
    // heights, and the upright walls arise between them.
    float up = kTurn / 4 * (static_cast<float>(upper ? row - 1 : row) / static_cast<float>(steps) - 1);
    for (int column = 0; column < columns; ++column) {
      int corner = column / (steps + 1) % 4, step = column % (steps + 1);
      float angle =
          kTurn / 4 * (static_cast<float>(corner) + static_cast<float>(step) / static_cast<float>(steps));
      Vector3 normal = OnCircle(angle) * std::cos(up) + Vector3(0, std::sin(up), 0);
      float x = corner == 0 || corner == 3 ? inner.x : -inner.x, z = corner < 2 ? inner.z : -inner.z;
      // The normal reaches from the inner box to the surface: for size 1 and round 0.06 a wall
      // lies at 0.44 + 0.06 = 0.5.
      Vertex(Vector3(x, upper ? inner.y : -inner.y, z) + normal * round, normal);
    }
  }
  Grid(first, rows, columns);
  // The first and last rows shrink to the corners of the inner rectangle, which leaves these two
  // openings. The sign of z turns the lower quad to face down.
  for (float y : {half.y, -half.y}) {  // top and bottom
    float z = y > 0 ? inner.z : -inner.z;
    Quad({{-inner.x, y, -z}, {-inner.x, y, z}, {inner.x, y, z}, {inner.x, y, -z}});
  }
}

void SolidBuilder::Turned(const std::vector<Vector2>& line, bool smooth) {
  auto normalOf = [&](size_t from, size_t to) {
    Vector2 way = line[to] - line[from];
    // Points to the right of the way, which is outwards where the outline runs upwards. An outline
    // has to be written from bottom to top.
    return Vector2(way.y, -way.x).Normalized();
  };
  auto row = [&](Vector2 point, Vector2 normal) {
    // One point more than there are sides: the last lies on the first and closes the seam.
    for (int i = 0; i <= sides_; ++i) {
      Vector3 out = OnCircle(kTurn * static_cast<float>(i) / static_cast<float>(sides_));
      Vertex(out * point.x + Vector3(0, point.y, 0), out * normal.x + Vector3(0, normal.y, 0));
    }
  };
  if (smooth) {
    size_t first = mesh_.positions.size();
    // Each point gets the mean of the normals before and after it; an end uses its one
    // neighbouring piece twice. This needs two points or more, which SolidPart::ReadText() sees
    // to.
    for (size_t i = 0; i < line.size(); ++i)
      row(line[i], (normalOf(i ? i - 1 : 0, i ? i : 1) +
                    normalOf(i + 1 < line.size() ? i : i - 1, i + 1 < line.size() ? i + 1 : i))
                       .Normalized());
    return Grid(first, static_cast<int>(line.size()), sides_ + 1);
  }
  for (size_t i = 0; i + 1 < line.size(); ++i) {
    // A piece without length has no normal. A tube with a radius of 0 at one end has such a piece.
    if (line[i] == line[i + 1]) continue;
    size_t first = mesh_.positions.size();
    // Each piece has its own two rows, so neighbours share no normals and the edge between them
    // looks sharp.
    row(line[i], normalOf(i, i + 1));
    row(line[i + 1], normalOf(i, i + 1));
    Grid(first, 2, sides_ + 1);
  }
}

void SolidBuilder::Ball(const SolidPart& part) {
  // 20 sides give 12 rows; with few sides there are still 3.
  const int rows = std::max(3, part.sides * 3 / 5);
  size_t first = mesh_.positions.size();
  for (int row = 0; row <= rows; ++row) {
    float up = kPi * (static_cast<float>(row) / static_cast<float>(rows) - 0.5f);
    for (int i = 0; i <= sides_; ++i) {
      Vector3 out = OnCircle(kTurn * static_cast<float>(i) / static_cast<float>(sides_)) * std::cos(up) +
                    Vector3(0, std::sin(up), 0);
      // The ball is 1 across here; AddOnce() puts the part's size into the matrix.
      Vertex(out / 2, out);
    }
  }
  Grid(first, rows + 1, sides_ + 1);
}

void SolidBuilder::Ring(const SolidPart& part) {
  const int around = std::max(3, sides_ / 2);
  // Distances to the middle of the tube, so that the outside fits the size: 1,0.2,1 has thickness
  // 0.1 and radius 0.4, which reach 0.5 together.
  float thick = part.size.y / 2, x = part.size.x / 2 - thick, z = part.size.z / 2 - thick;
  size_t first = mesh_.positions.size();
  for (int i = 0; i <= around; ++i) {
    float tilt = kTurn * static_cast<float>(i) / static_cast<float>(around);
    for (int j = 0; j <= sides_; ++j) {
      Vector3 way = OnCircle(kTurn * static_cast<float>(j) / static_cast<float>(sides_)),
              normal = way * std::cos(tilt) + Vector3(0, std::sin(tilt), 0);
      Vertex(Vector3(x * way.x, 0, z * way.z) + normal * thick, normal);
    }
  }
  Grid(first, around + 1, sides_ + 1);
}

// --- The whole

void SolidBuilder::AddOnce(const SolidPart& part, bool mirrored) {
  mirrored_ = mirrored;
  sides_ = part.sides;
  shines_ = part.shines || part.IsSheet();
  Quaternion turn = Quaternion::Euler(part.turn);
  Vector3 size{1, 1, 1};
  if (part.form == SolidPart::Form::kTube) {
    Vector3 way = part.to - part.at;
    turn = turn * Quaternion::FromTo({0, 1, 0}, way);
    // The outline of a tube is 1 high and gets its length here; the radii aren't scaled.
    size.y = way.Length();
  } else if (part.form == SolidPart::Form::kBall || part.form >= SolidPart::Form::kLines) {
    size = part.size;
  }
  // A shade lies on the ground; all sheets are made upright.
  if (part.form == SolidPart::Form::kShade) turn = turn * Quaternion::Euler(90, 0, 0);
  Matrix4 flip = Matrix4::Compose({}, {}, {mirrored ? -1.0f : 1.0f, 1, 1});
  Matrix4 own = Matrix4::Compose(part.at, turn, size);
  for (int copy = 0; copy < part.copies.count; ++copy) {
    // Set again for each copy, since Shade() and Fade() change it.
    color_ = part.color;
    // Applied from the right: the part's own place, then the copy's, then the mirroring. So copies
    // are mirrored as well: one at x 1.5 appears at -1.5.
    place_ = flip * Matrix4::Compose(part.copies.Offset(copy), part.copies.Turn(copy), {1, 1, 1}) * own;
    normalPlace_ = place_.Inverse().Transposed();
    switch (part.form) {
      case SolidPart::Form::kBox:
        Box(part);
        break;
      case SolidPart::Form::kRing:
        Ring(part);
        break;
      case SolidPart::Form::kTurned:
        Turned(part.lines[0], true);
        break;
      case SolidPart::Form::kTube:
        // From the axis out, up and back to the axis, so both ends are closed.
        Turned({{0, 0}, {part.wide.x, 0}, {part.wide.y, 1}, {0, 1}}, false);
        break;
      case SolidPart::Form::kBall:
        Ball(part);
        break;
      case SolidPart::Form::kShade:
        Shade(part);
        break;
      case SolidPart::Form::kFade:
        Fade(part);
        break;
      case SolidPart::Form::kLines:
        Lines(part);
        break;
      case SolidPart::Form::kFill:
        for (const std::vector<Vector2>& line : part.lines) Fill(line);
        break;
    }
  }
}

void SolidBuilder::Add(const SolidPart& part, size_t submesh) {
  submesh_ = submesh;
  if (mesh_.triangles.size() <= submesh) mesh_.triangles.resize(submesh + 1);
  AddOnce(part, false);
  if (part.mirror) AddOnce(part, true);
}

void SolidBuilder::Finish() {
  // Vertices without shine that came after the last shining one still lack an entry, and the list
  // must be as long as the positions.
  if (!mesh_.uv2.empty()) mesh_.uv2.resize(mesh_.positions.size());
  mesh_.RecalculateBounds();
  mesh_.Changed();
}

void Solid::Build(Mesh& mesh, const ColorSet* colors) const {
  SolidBuilder builder(mesh);
  size_t submesh = 0;
  // Parts go to submesh 0 and glass to 1; the second isn't added when there is no glass.
  for (const std::vector<SolidPart>* list : {&m_Parts, &m_Glass}) {
    for (const SolidPart& written : *list) {
      SolidPart part;
      part.ReadText(std::string(written.text));
      // Without a set of colours, parts that name one keep the white they start with.
      if (colors && !part.colorName.empty()) part.color = part.below = colors->Of(part.colorName);
      builder.Add(part, submesh);
    }
    ++submesh;
  }
  builder.Finish();
}

void Solid::OnLoaded() {
  // Build() appends, so what was there before has to go first.
  Clear();
  auto names = [](const SolidPart& part) { return part.text.find('$') != std::string::npos; };
  namesColors_ = std::any_of(m_Parts.begin(), m_Parts.end(), names) ||
                 std::any_of(m_Glass.begin(), m_Glass.end(), names);
  Build(*this, nullptr);
}

Ref<Mesh> Solid::Painted(const ColorSet& colors) const {
  // A mesh of its own for each call; ColorSet::Paint() is what keeps and shares it.
  auto mesh = MakeAsset<Mesh>();
  Build(*mesh, &colors);
  return mesh;
}

}  // namespace Toolkit
