#pragma once
// The land: heights on a grid, the water that stands in its hollows, the meshes of both, and the circles of
// what stands on it. There is one map at a time; everything but CreateMap and the circles needs it.
#include <optional>

#include "engine/core/Event.h"
#include "engine/render/Mesh.h"
#include "modules/Wildmere/land/CollisionRegister.h"
#include "modules/Wildmere/land/MapConfig.h"

namespace Wildmere {

class HeightField;

class WildmereLib {
 public:
  using Vector2 = engine::Vector2;
  using Vector3 = engine::Vector3;
  using MeshRef = engine::Ref<engine::Mesh>;

  static bool CreateMap(const MapConfig& config);  // false: there is one, or the sizes are bad
  static bool DestroyCurrentMap();                 // false: there is none
  static const std::optional<MapInfo>& CurrentMapInfo() { return currentMapInfo_; }
  // After each edit, before ToolRaise returns: how many segments changed, and the lowest and the highest
  // ground of the whole map.
  static inline engine::Event<int, float, float> OnSegmentsUpdated;
  static const std::vector<int>& GetSegmentRegister() { return changed_; }  // those that changed

  // Up, or down with a strength below 0.
  static void ToolRaise(Vector2 position, float radiance, float strength, float smoothStrength,
                        float resistance);

  // --- The ground. Places beyond the map count as its edge.
  static float GetDepth(Vector2 at);
  static Vector3 GetNormal(Vector2 at);
  static float GetDepthAndNormal(Vector2 at, Vector3& normal);
  struct Slope {
    float depth = 0, angle = 0;  // degrees, above 0 downhill
  };
  // Under a body so long, so high above the ground, with its pitch and heading.
  static Slope GetDepthAndAngle(Vector2 at, float length, float height, float pitch, float heading);
  static Slope GetDepthAndAngleForward(Vector2 at, float distance, float heading);  // as seen so far ahead
  // Where a ray meets the ground; zero when it never does.
  static Vector3 GetPointByRay(const engine::Ray& ray, float precision, int maxIterations);
  struct GroundStatistics {
    int water = 0, mid = 0, mountain = 0;  // samples; at least one
  };
  static GroundStatistics GetGroundStatistics(Vector2 position, float radius);

  // --- Circles
  static bool TestCollisionMasked(Vector2 at, float radius, int mask) {
    return CollisionRegister::Test(at, radius, mask);
  }
  static int TestAllCollisionsMasked(Vector2 at, float radius, int mask) {
    return CollisionRegister::TestAll(at, radius, mask);
  }
  // Those that the last question found.
  static std::vector<CollisionRef> GetCollisionRegister() {
    return {CollisionRegister::Found().begin(), CollisionRegister::Found().end()};
  }
  static int PlaceCollision(Vector2 at, float radius, int mask, CollisionRef& ref);  // gives the segment
  static void MoveCollision(Vector2 at, float radius, CollisionRef ref) {
    CollisionRegister::Move(ref, at, radius);
  }
  static void RemoveCollision(CollisionRef ref) { CollisionRegister::Remove(ref); }
  static bool RaycastMaskedIgnore(Vector2 from, Vector2 to, float radius, int mask, CollisionRef ignore);

  // --- Meshes, in the world's place. Segments are numbered row by row. Sides: 0 faces -z, 1 -x, 2 +z, 3 +x.
  static int SegmentAt(Vector2 at);
  static MeshRef InitSegmentGroundMesh(int segmentId, int textureSegments, float& minY, float& maxY);
  static void UpdateSegmentGroundMesh(int segmentId, engine::Mesh& mesh, float& minY, float& maxY);
  static MeshRef InitSegmentEdgeMesh(int segmentId, int side);
  static void UpdateSegmentEdgeMesh(int segmentId, engine::Mesh& mesh, int side);
  // The edges (-1, 0 or 1 along x and z) say on which borders of the map it lies. The first texture
  // coordinate is how deep the ground lies below the surface, the second one how deep the sheet does.
  static MeshRef InitSegmentWaterMesh(int segmentId, int edgeX, int edgeZ);
  static void UpdateSegmentWaterMesh(int segmentId, engine::Mesh& mesh);
  static MeshRef InitSegmentWaterEdgeMesh(int segmentId, int side);
  static void UpdateSegmentWaterEdgeMesh(int segmentId, engine::Mesh& mesh, int side);

 private:
  static const HeightField& Land();
  static inline std::optional<MapInfo> currentMapInfo_;
  static inline std::vector<int> changed_;
};

}  // namespace Wildmere
