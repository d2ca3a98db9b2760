/*
 * Turns a row of points into a flat strip of triangles that faces the viewer. BuildRibbon makes a
 * builder, whose constructor empties the mesh, and Build then walks the points once. Corners and
 * caps both end in Pair, which adds two vertices and joins them to the two added before, so the
 * order of the calls is the shape of the band: start cap, corners, end cap. The length walked so
 * far is shared: Build must advance it before it writes a corner, because Pair reads it for tiled
 * pictures.
 */
#include "engine/render/Ribbon.h"

#include <algorithm>

#include "engine/core/Fields.h"
#include "engine/render/Mesh.h"

namespace engine {

template <class T>
void RibbonKey<T>::Fields(FieldVisitor& f) {
  f("at", at);
  f("value", value);
}
template struct RibbonKey<float>;
template struct RibbonKey<Color>;

void RibbonStyle::Fields(FieldVisitor& f) {
  f("width", width);
  f("widths", widths);
  f("colors", colors);
  f("cornerVertices", cornerVertices);
  f("capVertices", capVertices);
  f("tile", tile);
}

namespace {

// Keys must be sorted by `at`. The loop counts those at or before the place: with keys at 0 and 1
// and a place of 0.25, next is 1 and the result lies a quarter of the way. The two neighbours
// never share a place here, so InverseLerp has a real distance to divide by.
template <class T>
T ValueAt(const std::vector<RibbonKey<T>>& keys, float at, const T& otherwise) {
  if (keys.empty()) return otherwise;
  size_t next = 0;
  while (next < keys.size() && keys[next].at <= at) ++next;
  if (next == 0) return keys[0].value;
  if (next == keys.size()) return keys.back().value;
  return Lerp(keys[next - 1].value, keys[next].value, InverseLerp(keys[next - 1].at, keys[next].at, at));
}

class RibbonBuilder {
 public:
  RibbonBuilder(Mesh& mesh, const RibbonStyle& style, const Vector3& eye, bool perspective)
      : mesh_(mesh), style_(style), eye_(eye), perspective_(perspective) {
    mesh_.positions.clear();
    mesh_.uv.clear();
    mesh_.colors.clear();
    mesh_.triangles.assign(1, {});
  }

  void Build(const std::vector<RibbonPoint>& points) {
    // Points that lie on each other have no direction.
    std::vector<RibbonPoint> path;
    // Compared with the last point that was kept, so many tiny steps still add up to a new point.
    for (const RibbonPoint& p : points)
      if (path.empty() || (p.position - path.back().position).SqrLength() > 1e-10f) path.push_back(p);
    if (path.size() < 2) return;
    auto wayFrom = [&](size_t i) { return (path[i + 1].position - path[i].position).Normalized(); };
    // A ring needs three corners and the first one again, hence four points.
    bool closed = path.size() > 3 && path.front().position == path.back().position;
    // A ring begins with the way of its last segment, so that its first and last corner are the
    // same and the ends meet without caps.
    Vector3 way = wayFrom(closed ? path.size() - 2 : 0);
    if (!closed) Cap(path[0], way * -1.0f, false);
    for (size_t i = 0; i < path.size(); ++i) {
      if (i > 0) length_ += Distance(path[i].position, path[i - 1].position);
      Vector3 next = i + 1 < path.size() ? wayFrom(i) : closed ? wayFrom(0) : way;
      Turn(path[i], way, next);
      way = next;
    }
    if (!closed) Cap(path.back(), way, true);
  }

 private:
  Vector3 Side(const Vector3& at, const Vector3& way) const {
    // At a right angle to the line of sight and to the band, which turns the flat side to the
    // viewer.
    return Cross(perspective_ ? at - eye_ : eye_, way).Normalized();
  }

  // The two edges of the band at a corner.
  void Turn(const RibbonPoint& p, const Vector3& before, const Vector3& after) {
    Vector3 a = Side(p.position, before), b = Side(p.position, after);
    float cosine = Dot(a, b);
    // Sides less than about 2.6 degrees apart count as straight and get one pair. Otherwise 2
    // corner vertices make 4 pairs, at 0, 1/3, 2/3 and 1 of the turn.
    int steps = cosine < 0.999f ? style_.cornerVertices : 0;
    if (steps > 0) {
      for (int i = 0; i <= steps + 1; ++i)
        Edge(p, Slerp(a, b, static_cast<float>(i) / static_cast<float>(steps + 1)));
      return;
    }
    // Half-way between both, and longer, so that the band keeps its width; sharp corners are cut off.
    Vector3 middle = (a + b).Normalized();
    // Opposite sides cancel each other out and leave no middle.
    if (middle == Vector3()) middle = a;
    // At a right-angled corner the dot product is 0.71 and the edge 1.41 times as long; from a
    // turn of 120 degrees on it stays at twice the length.
    Edge(p, middle * (1 / std::max(0.5f, Dot(middle, a))));
  }

  void Edge(const RibbonPoint& p, const Vector3& side) {
    Vector3 reach = side * (style_.width * style_.WidthAt(p.share) / 2);
    Pair(p, p.position + reach, p.position - reach);
  }

  void Pair(const RibbonPoint& p, const Vector3& left, const Vector3& right) {
    auto start = static_cast<uint32_t>(mesh_.positions.size());
    float u = style_.tile > 0 ? length_ / style_.tile : p.share;
    mesh_.positions.push_back(left);
    mesh_.positions.push_back(right);
    mesh_.uv.push_back({u, 1});
    mesh_.uv.push_back({u, 0});
    mesh_.colors.insert(mesh_.colors.end(), 2, style_.ColorAt(p.share));
    if (start == 0) return;
    // The negative offsets wrap around as unsigned numbers, and the sum wraps them back: a start
    // of 2 gives the triangles 0, 2, 1 and 1, 2, 3.
    for (uint32_t corner : {-2, 0, -1, -1, 0, 1}) mesh_.triangles[0].push_back(start + corner);
  }

  // Half a circle, as pairs that grow from its tip or shrink to it.
  void Cap(const RibbonPoint& p, const Vector3& out, bool end) {
    float radius = style_.width * style_.WidthAt(p.share) / 2;
    // The start cap points backwards, so its way is reversed here; otherwise left and right would
    // swap and the band would twist at the first corner.
    Vector3 side = Side(p.position, end ? out : out * -1.0f);
    for (int i = 0; i < style_.capVertices; ++i) {
      // The pair of full width is left out, as the corner next to the cap writes it. With 2 cap
      // vertices the start has pairs at 0 and 45 degrees, the end at 45 and 90.
      float turn = static_cast<float>(end ? i + 1 : i) / static_cast<float>(style_.capVertices) * kPi / 2;
      float along = end ? std::sin(turn) : std::cos(turn), across = end ? std::cos(turn) : std::sin(turn);
      Vector3 middle = p.position + out * (radius * along), reach = side * (radius * across);
      Pair(p, middle + reach, middle - reach);
    }
  }

  Mesh& mesh_;
  const RibbonStyle& style_;
  Vector3 eye_;
  bool perspective_;
  float length_ = 0;
};

}  // namespace

float RibbonStyle::WidthAt(float share) const { return ValueAt(widths, share, 1.0f); }
Color RibbonStyle::ColorAt(float share) const { return ValueAt(colors, share, Color::White()); }

void BuildRibbon(Mesh& mesh, const std::vector<RibbonPoint>& points, const RibbonStyle& style,
                 const Vector3& eye, bool perspective) {
  RibbonBuilder(mesh, style, eye, perspective).Build(points);
  mesh.RecalculateBounds();
  mesh.Changed();
}

}  // namespace engine
