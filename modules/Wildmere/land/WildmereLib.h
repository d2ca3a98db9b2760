#pragma once
// The land: heights on a grid, water that stands in its hollows, and the meshes of both. There is one map at
// a time; everything but CreateMap needs it. What stands on it is in CollisionCircle.h.
#include <vector>

#include "engine/core/Fields.h"
#include "engine/render/Mesh.h"
#include "modules/Wildmere/land/CollisionCircle.h"

namespace Wildmere {

struct MapConfig {
  int segments = 10, subSegments = 2;  // a side: of the map, and of each segment
  float size = 100, maxY = 9999, minY = -9999;
  float edgeMinY = -10;  // the foot of the walls around the map
  float waterLevel = 0, mountainLevel = 6;
  float maxDiff = 4;  // between neighbours
  // The first hills: how many there are a unit, in how many layers, what each layer counts and how much finer
  // it is, and how high the hills are at the shore and at their tops.
  float randScale = 0.01f, randOctaves = 1, randPersistence = 1, randResolution = 1.5f, randStartFactor = 2,
        randMaxFactor = 5;
  void Fields(engine::FieldVisitor& f);
};

class WildmereLib {
 public:
  using Vector2 = engine::Vector2;
  using Vector3 = engine::Vector3;
  static bool CreateMap(const MapConfig& config);  // false: there is one, or the sizes are bad
  static void DestroyCurrentMap();
  static const MapConfig& Map();

  // Up, or down with a strength below 0, softly around a place; gives the segments that changed. It gets
  // smoother by the way, and resists near the highest and the lowest height.
  static std::vector<int> ToolRaise(Vector2 at, float radiance, float strength, float smoothStrength,
                                    float resistance);

  // Places beyond the map count as its edge.
  static float GetDepth(Vector2 at);
  static Vector3 GetNormal(Vector2 at);
  // The pitch of something so long that looks there: degrees, above 0 downhill.
  static float GetAngle(Vector2 at, float length, float heading);
  static bool GetPointByRay(const engine::Ray& ray, Vector3& point);
  struct GroundStatistics {
    int water = 0, mid = 0, mountain = 0;  // samples; at least one
  };
  static GroundStatistics GetGroundStatistics(Vector2 at, float radius);

  // Segments are numbered row by row. Their meshes are in the world's place; the ground has walls where the
  // map ends. The water's first texture coordinate is its depth.
  static int SegmentAt(Vector2 at);
  static void FillGroundMesh(int segment, engine::Mesh& mesh);
  static void FillWaterMesh(int segment, engine::Mesh& mesh);  // empty where all is dry
};

}  // namespace Wildmere
