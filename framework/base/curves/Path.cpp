/*
 * Measures along chains of straight pieces. PathData keeps three lists in step, one entry per
 * vertex, and both lookups rely on that: one goes from a place to the nearest point, the other
 * from a distance to a point. Results are in the path's local space; a PathPoint turns them into
 * world space through the owner of its Path.
 */
#include "framework/base/curves/Path.h"

#include <algorithm>
#include <limits>
#include <stdexcept>

using namespace engine;

namespace MirelPaths {

// --- PathPoint

void PathPoint::Fields(FieldVisitor& f) {
  f("LocalPosition", LocalPosition);
  f("LocalTangent", LocalTangent);
  f("m_Distance", Distance);
  f("m_Path", Path);
}

Vector2 PathPoint::Position() const {
  return Path ? Path->Owner().TransformPoint(LocalPosition).XY() : LocalPosition;
}
Vector2 PathPoint::Tangent() const {
  return Path ? Path->Owner().TransformVector(LocalTangent).XY() : LocalTangent;
}
// The tangent turned a quarter counterclockwise: (1, 0) gives (0, 1).
Vector2 PathPoint::Normal() const {
  Vector2 tangent = Tangent();
  return {-tangent.y, tangent.x};
}

Vector2 PathPoint::InverseTransformVector(Vector2 v) const {
  Vector2 tangent = Tangent();
  // These are the dot products with the tangent and the normal, so they are lengths only while the
  // tangent has length one. With the tangent (0, 1), the vector (3, 4) becomes (4, -3).
  return {Dot(v, tangent), v.y * tangent.x - v.x * tangent.y};
}

// --- PathData

void PathData::Fields(FieldVisitor& f) {
  f("Vertices", Vertices);
  f("Tangents", Tangents);
  f("Distances", Distances);
}

void PathData::OnLoaded() {
  if (Tangents.size() != Vertices.size() || Distances.size() != Vertices.size())
    throw std::invalid_argument("The path needs a tangent and a distance for each vertex.");
}

void PathData::SetVertices(std::vector<Vector2> vertices) {
  Vertices = std::move(vertices);
  Distances.assign(Vertices.size(), 0);
  Tangents.assign(Vertices.size(), {});
  // Vertices (0, 0), (3, 4) and (3, 10) get the distances 0, 5 and 11. Each step also writes the
  // tangent at its end; the next step overwrites that, so only the last vertex repeats one.
  for (size_t i = 1; i < Vertices.size(); ++i) {
    Distances[i] = Distances[i - 1] + engine::Distance(Vertices[i - 1], Vertices[i]);
    Tangents[i - 1] = Tangents[i] = (Vertices[i] - Vertices[i - 1]).Normalized();
  }
}

Vector2 PathData::ClosestPointOnLine(Vector2 start, Vector2 end, Vector2 point) {
  Vector2 direction = (end - start).Normalized();
  // How far along the line the point's foot lies; outside of the piece the nearer end wins. From
  // (0, 0) to (10, 0), the point (4, 3) gives 4 and so (4, 0).
  float along = Dot(point - start, direction);
  if (along <= 0) return start;
  return along >= engine::Distance(start, end) ? end : start + direction * along;
}

PathPoint PathData::GetClosestPointOnPath(Vector2 localPoint) const {
  PathPoint nearest;
  float best = std::numeric_limits<float>::infinity();
  // With fewer than two vertices there is no piece to test, and the default PathPoint comes back.
  for (size_t i = 0; i + 1 < Vertices.size(); ++i) {
    Vector2 point = ClosestPointOnLine(Vertices[i], Vertices[i + 1], localPoint);
    float away = engine::Distance(point, localPoint);
    if (away >= best) continue;
    best = away;
    nearest = {point, Tangents[i], Distances[i] + engine::Distance(Vertices[i], point), nullptr};
  }
  return nearest;
}

// --- Path

PathPoint Path::GetPointAt(float distance) {
  const PathData& data = *m_Data;
  if (data.Vertices.empty()) return {{}, {}, 0, this};
  distance = Clamp(distance, 0.0f, data.Length());
  // The binary search needs distances that never fall. With 0, 5 and 11, a distance of 8 finds
  // vertex 2, so the point lies halfway between vertices 1 and 2. Exactly at 5 it is the end of
  // the first piece, with that piece's tangent.
  auto next = std::lower_bound(data.Distances.begin(), data.Distances.end(), distance);
  size_t b = std::min<size_t>(next - data.Distances.begin(), data.Vertices.size() - 1);
  size_t a = b == 0 ? 0 : b - 1;
  float share = InverseLerp(data.Distances[a], data.Distances[b], distance);
  return {Lerp(data.Vertices[a], data.Vertices[b], share), data.Tangents[a], distance, this};
}

}  // namespace MirelPaths
