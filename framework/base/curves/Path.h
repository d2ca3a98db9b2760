#pragma once
// Flat paths of straight pieces: where the point at a distance lies, and which point of the path is nearest.
#include <vector>

#include "engine/core/Fields.h"
#include "engine/scene/Asset.h"
#include "engine/scene/Component.h"

namespace MirelPaths {

class Path;

struct PathPoint {
  engine::Vector2 LocalPosition, LocalTangent;
  float Distance = 0;                  // along the path
  engine::Ref<MirelPaths::Path> Path;  // none: the local values are the world's

  void Fields(engine::FieldVisitor& f);
  engine::Vector2 Position() const;
  engine::Vector2 Tangent() const;
  engine::Vector2 LocalNormal() const { return {-LocalTangent.y, LocalTangent.x}; }
  engine::Vector2 Normal() const;
  // Along the tangent and along the normal.
  engine::Vector2 InverseTransformPoint(engine::Vector2 point) const {
    return InverseTransformVector(point - Position());
  }
  engine::Vector2 InverseTransformVector(engine::Vector2 v) const;
};

class PathData : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnLoaded() override;  // throws std::invalid_argument when the lists don't fit together

  std::vector<engine::Vector2> Vertices;
  std::vector<engine::Vector2> Tangents;  // the direction to the next vertex; the last one repeats
  std::vector<float> Distances;           // from the first vertex
  float Length() const { return Distances.empty() ? 0 : Distances.back(); }

  void SetVertices(
      std::vector<engine::Vector2> vertices);  // with the tangents and distances that follow from them

  // Without a path: the caller sets it. Of two that are equally near, the earlier one.
  PathPoint GetClosestPointOnPath(engine::Vector2 localPoint) const;
  static engine::Vector2 ClosestPointOnLine(engine::Vector2 start, engine::Vector2 end,
                                            engine::Vector2 point);
};

class Path : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_Data", m_Data); }
  const engine::Ref<PathData>& Data() const { return m_Data; }
  void SetData(engine::Ref<PathData> data) { m_Data = std::move(data); }
  // The nearest end for a distance outside of the path.
  PathPoint GetPointAt(float distance);

 private:
  engine::Ref<PathData> m_Data;
};

}  // namespace MirelPaths
