#include "toolkit/solids/Solid.h"

#include <cmath>
#include <numbers>
#include <stdexcept>

#include "engine/core/Text.h"

using namespace engine;

namespace Toolkit {

static constexpr float kTurn = 2 * std::numbers::pi_v<float>;

// --- The text

static std::vector<float> Numbers(const std::string& word, size_t least, size_t most) {
  std::vector<float> numbers;
  for (const std::string& part : Split(word, ',')) {
    double number;
    if (!ParseFloat(part, number)) throw std::invalid_argument("\"" + part + "\" isn't a number");
    numbers.push_back(static_cast<float>(number));
  }
  if (numbers.size() < least || numbers.size() > most)
    throw std::invalid_argument("\"" + word + "\" has the wrong count of numbers");
  return numbers;
}
static Vector3 Triple(const std::string& word) {
  std::vector<float> n = Numbers(word, 3, 3);
  return {n[0], n[1], n[2]};
}

void SolidPart::ReadText(std::string_view text) {
  static const std::vector<std::string> forms = {"box", "ball", "tube", "ring", "turned"};
  std::vector<std::string> words = Split(std::string(text), ' ');
  std::erase(words, "");
  auto found = std::find(forms.begin(), forms.end(), words.empty() ? "" : words[0]);
  if (found == forms.end()) throw std::invalid_argument("a part begins with box, ball, tube, ring or turned");
  form = static_cast<Form>(found - forms.begin());
  Color parsed;
  if (words.size() < 2 || !ParseColor("#" + words[1], parsed))
    throw std::invalid_argument("a colour like E4483C comes second");
  color = parsed;
  for (size_t i = 2; i < words.size(); ++i) {
    const std::string& what = words[i];
    auto next = [&]() -> const std::string& {
      if (++i >= words.size()) throw std::invalid_argument("\"" + what + "\" needs a value");
      return words[i];
    };
    if (what == "at" || what == "from")
      at = Triple(next());
    else if (what == "to")
      to = Triple(next());
    else if (what == "size")
      size = Triple(next());
    else if (what == "turn")
      turn = Triple(next());
    else if (what == "sides")
      sides = Clamp(static_cast<int>(Numbers(next(), 1, 1)[0]), 3, 40);
    else if (what == "round")
      round = Numbers(next(), 1, 1)[0];
    else if (what == "mirror")
      mirror = true;
    else if (what == "wide") {
      std::vector<float> n = Numbers(next(), 1, 2);
      wide = {n[0], n.back()};
    } else if (what == "line") {
      while (i + 1 < words.size() && words[i + 1].find(',') != std::string::npos) {
        std::vector<float> n = Numbers(words[++i], 2, 2);
        line.push_back({n[0], n[1]});
      }
    } else {
      throw std::invalid_argument("a part can't be \"" + what + "\"");
    }
  }
  if (form == Form::kTurned && line.size() < 2)
    throw std::invalid_argument("a turned part needs a line of two points or more");
}

// --- The shapes

uint32_t SolidBuilder::Vertex(const Vector3& position, const Vector3& normal) {
  mesh_.positions.push_back(place_.Point(position));
  mesh_.normals.push_back(place_.Direction(normal).Normalized());
  mesh_.colors.push_back(color_);
  return static_cast<uint32_t>(mesh_.positions.size() - 1);
}

// Rows of points become quads between them.
void SolidBuilder::Grid(size_t first, int rows, int columns, bool flip) {
  std::vector<uint32_t>& triangles = mesh_.triangles[0];
  for (int row = 0; row + 1 < rows; ++row)
    for (int column = 0; column + 1 < columns; ++column) {
      auto a = static_cast<uint32_t>(first + static_cast<size_t>(row * columns + column));
      uint32_t b = a + 1, c = a + static_cast<uint32_t>(columns), d = c + 1;
      if (flip != mirrored_)
        triangles.insert(triangles.end(), {a, b, c, b, d, c});
      else
        triangles.insert(triangles.end(), {a, c, b, b, c, d});
    }
}

void SolidBuilder::Quad(const Vector3 (&corners)[4]) {
  Vector3 normal = Cross(corners[1] - corners[0], corners[2] - corners[0]).Normalized();
  auto first = static_cast<uint32_t>(mesh_.positions.size());
  for (const Vector3& corner : corners) Vertex(corner, normal);
  std::vector<uint32_t>& triangles = mesh_.triangles[0];
  if (mirrored_)
    triangles.insert(triangles.end(), {first, first + 2, first + 1, first, first + 3, first + 2});
  else
    triangles.insert(triangles.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
}

// A ball that is pulled apart: its eight parts are the corners, what lies between them the sides.
void SolidBuilder::Box(const SolidPart& part) {
  Vector3 half = part.size / 2;
  float round = std::min({part.round, half.x, half.y, half.z});
  Vector3 inner = half - Vector3(round, round, round);
  constexpr int kRows = 6, kColumns = 16;
  size_t first = mesh_.positions.size();
  for (int row = 0; row <= kRows; ++row) {
    // Each corner's last point stands twice: once for either side.
    float up = std::numbers::pi_v<float> *
               (static_cast<float>(row > kRows / 2 ? row - 1 : row) / (kRows - 1) - 0.5f);
    float height = row > kRows / 2 ? inner.y : row < kRows / 2 ? -inner.y : up > 0 ? inner.y : -inner.y;
    for (int column = 0; column <= kColumns; ++column) {
      int corner = (column / 4) % 4, step = column % 4;
      float angle = kTurn / 4 * (static_cast<float>(corner) + static_cast<float>(step) / 3);
      Vector3 normal{std::cos(up) * std::cos(angle), std::sin(up), std::cos(up) * std::sin(angle)};
      float x = corner == 0 || corner == 3 ? inner.x : -inner.x, z = corner < 2 ? inner.z : -inner.z;
      Vertex(Vector3(x, height, z) + normal * round, normal);
    }
  }
  Grid(first, kRows + 1, kColumns + 1);
  for (float y : {half.y, -half.y}) {  // top and bottom
    Vector3 a{-inner.x, y, -inner.z}, b{-inner.x, y, inner.z}, c{inner.x, y, inner.z},
        d{inner.x, y, -inner.z};
    if (y > 0)
      Quad({a, b, c, d});
    else
      Quad({a, d, c, b});
  }
}

void SolidBuilder::Turned(const std::vector<Vector2>& line, bool smooth) {
  auto normalOf = [&](size_t from, size_t to) {
    Vector2 way = line[to] - line[from];
    return Vector2(way.y, -way.x).Normalized();
  };
  auto row = [&](Vector2 point, Vector2 normal) {
    for (int i = 0; i <= sides_; ++i) {
      float angle = kTurn * static_cast<float>(i) / static_cast<float>(sides_), c = std::cos(angle),
            s = std::sin(angle);
      Vertex({point.x * c, point.y, point.x * s}, {normal.x * c, normal.y, normal.x * s});
    }
  };
  if (smooth) {
    size_t first = mesh_.positions.size();
    for (size_t i = 0; i < line.size(); ++i)
      row(line[i], (normalOf(i ? i - 1 : 0, i ? i : 1) +
                    normalOf(i + 1 < line.size() ? i : i - 1, i + 1 < line.size() ? i + 1 : i))
                       .Normalized());
    return Grid(first, static_cast<int>(line.size()), sides_ + 1);
  }
  for (size_t i = 0; i + 1 < line.size(); ++i) {
    size_t first = mesh_.positions.size();
    row(line[i], normalOf(i, i + 1));
    row(line[i + 1], normalOf(i, i + 1));
    Grid(first, 2, sides_ + 1);
  }
}

void SolidBuilder::Ring(const SolidPart& part) {
  const int around = sides_ / 2;
  float thick = part.size.y / 2, x = part.size.x / 2 - thick, z = part.size.z / 2 - thick;
  size_t first = mesh_.positions.size();
  for (int i = 0; i <= around; ++i) {
    float tilt = kTurn * static_cast<float>(i) / static_cast<float>(around);
    for (int j = 0; j <= sides_; ++j) {
      float angle = kTurn * static_cast<float>(j) / static_cast<float>(sides_);
      Vector3 normal{std::cos(tilt) * std::cos(angle), std::sin(tilt), std::cos(tilt) * std::sin(angle)};
      Vertex(Vector3(x * std::cos(angle), 0, z * std::sin(angle)) + normal * thick, normal);
    }
  }
  Grid(first, around + 1, sides_ + 1);
}

void SolidBuilder::AddOnce(const SolidPart& part, bool mirrored) {
  mirrored_ = mirrored;
  color_ = part.color;
  sides_ = part.sides;
  Vector3 at = part.at, size{1, 1, 1};
  Quaternion turn = Quaternion::Euler(part.turn);
  if (part.form == SolidPart::Form::kTube) {
    Vector3 way = part.to - part.at;
    turn = turn * Quaternion::FromTo({0, 1, 0}, way);
    size = {1, way.Length(), 1};
  } else if (part.form == SolidPart::Form::kBall) {
    size = part.size;
  }
  place_ = Matrix4::Compose({}, {}, {mirrored ? -1.0f : 1.0f, 1, 1}) * Matrix4::Compose(at, turn, size);
  switch (part.form) {
    case SolidPart::Form::kBox:
      return Box(part);
    case SolidPart::Form::kRing:
      return Ring(part);
    case SolidPart::Form::kTurned:
      return Turned(part.line, true);
    case SolidPart::Form::kTube:
      return Turned({{0, 0}, {part.wide.x, 0}, {part.wide.y, 1}, {0, 1}}, false);
    case SolidPart::Form::kBall: {
      std::vector<Vector2> line;
      const int rows = std::max(3, part.sides * 3 / 5);
      for (int i = 0; i <= rows; ++i) {
        float up = std::numbers::pi_v<float> * (static_cast<float>(i) / static_cast<float>(rows) - 0.5f);
        line.push_back({0.5f * std::cos(up), 0.5f * std::sin(up)});
      }
      return Turned(line, true);
    }
  }
}

void SolidBuilder::Add(const SolidPart& part) {
  AddOnce(part, false);
  if (part.mirror) AddOnce(part, true);
}

void SolidBuilder::Finish() {
  mesh_.RecalculateBounds();
  mesh_.Changed();
}

void Solid::OnLoaded() {
  Clear();
  SolidBuilder builder(*this);
  for (const SolidPart& part : m_Parts) builder.Add(part);
  builder.Finish();
}

}  // namespace Toolkit
