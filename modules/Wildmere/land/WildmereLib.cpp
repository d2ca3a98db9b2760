/*
 * Holds the one map and answers questions about its ground. CreateMap and DestroyCurrentMap keep
 * the height field and the public map info in step, and Land() guards access by throwing while
 * there is no map. Slopes, normals and ray hits are all worked out from GetDepth. ToolRaise stores
 * the changed segments before it raises its event, so listeners can read them from
 * GetSegmentRegister.
 */
#include "modules/Wildmere/land/WildmereLib.h"

#include <memory>
#include <stdexcept>

#include "engine/core/Log.h"
#include "modules/Wildmere/debug/HostDebug.h"
#include "modules/Wildmere/land/HeightField.h"

using namespace engine;

namespace Wildmere {

static std::unique_ptr<HeightField> land;

const HeightField& WildmereLib::Land() {
  if (!land) throw std::logic_error("There is no map.");
  return *land;
}

bool WildmereLib::CreateMap(const MapConfig& config) {
  const bool fits = config.segments >= 1 && config.subSegments >= 1 && config.size > 0;
  if (land || !fits) {
    Log::Warning(land ? "[Land] There is a map already." : "[Land] A map can't have such sizes.");
    return false;
  }
  land = std::make_unique<HeightField>(config);
  currentMapInfo_.emplace(config);
  return true;
}
bool WildmereLib::DestroyCurrentMap() {
  if (!land) return false;
  land = nullptr;
  currentMapInfo_.reset();
  return true;
}

void WildmereLib::ToolRaise(Vector2 position, float radiance, float strength, float smoothStrength,
                            float resistance) {
  // Called for its check alone: it throws without a map. The edit below needs the field itself, as
  // Land() gives it out const.
  Land();
  changed_ = land->Raise(position, radiance, strength, smoothStrength, resistance);
  if (!changed_.empty())
    OnSegmentsUpdated(static_cast<int>(changed_.size()), land->Lowest(), land->Highest());
}

// --- The ground

float WildmereLib::GetDepth(Vector2 at) { return Land().Depth(at); }

Vector3 WildmereLib::GetNormal(Vector2 at) {
  // Samples half a cell to each side, so the span 2 * d is one cell. With a step of 1 and ground
  // that climbs 1 per unit along x, this gives (-1, 1, 0) before it is normalized.
  const float d = Land().step / 2;
  return Vector3(GetDepth({at.x - d, at.y}) - GetDepth({at.x + d, at.y}), 2 * d,
                 GetDepth({at.x, at.y - d}) - GetDepth({at.x, at.y + d}))
      .Normalized();
}
float WildmereLib::GetDepthAndNormal(Vector2 at, Vector3& normal) {
  normal = GetNormal(at);
  return GetDepth(at);
}

// A pitched body covers less ground. Who flies does so over the water, too.
WildmereLib::Slope WildmereLib::GetDepthAndAngle(Vector2 at, float length, float height, float pitch,
                                                 float heading) {
  // A length of 2 pitched by 60 degrees covers 1, so the ground is sampled 0.5 ahead and 0.5
  // behind; a drop of 1 between them is 45 degrees. The lower bound keeps the reach above 0 for
  // bodies that stand upright.
  const float reach = std::max(0.01f, length * std::cos(pitch * kDegToRad));
  const Vector2 ahead = Heading(heading) * (reach / 2);
  const float floor = height > 0 ? std::max(GetDepth(at), Land().config.waterLevel) : GetDepth(at);
  return {floor + height, std::atan2(GetDepth(at - ahead) - GetDepth(at + ahead), reach) * kRadToDeg};
}
WildmereLib::Slope WildmereLib::GetDepthAndAngleForward(Vector2 at, float distance, float heading) {
  const float here = GetDepth(at), ahead = GetDepth(at + Heading(heading) * distance);
  // Rising ground lifts the result early: 2 here and 4 ahead, at a distance of 2, give a depth of
  // 3 and -45 degrees. Where it falls, the depth stays that of the place itself.
  return {std::max(here, (here + ahead) / 2),
          std::atan2(here - ahead, std::max(0.01f, distance)) * kRadToDeg};
}

Vector3 WildmereLib::GetPointByRay(const Ray& ray, float precision, int maxIterations) {
  auto isUnder = [&](float t) { return ray.At(t).y < GetDepth(OnMap(ray.At(t))); };
  constexpr float kStep = 0.5f, kFarthest = 1000;
  float t = 0;
  while (t < kFarthest && !isUnder(t)) {
    if (ray.direction.y >= 0 && ray.At(t).y > Land().config.maxY) return {};
    // High above maxY the stride is nine tenths of the height left, 9 for 10 units, so a ray of
    // unit length can't jump past the top of the land. Near and below it the stride is kStep.
    t += std::max(kStep, (ray.At(t).y - Land().config.maxY) * 0.9f);
  }
  if (t >= kFarthest) return {};
  // The last stride before going under was kStep, so the crossing lies within it. Halving keeps
  // high under the ground and low above it; a ray that starts under the ground returns its start.
  float low = std::max(0.0f, t - kStep), high = t;
  for (int i = 0; i < maxIterations && high - low > precision; ++i)
    (isUnder((low + high) / 2) ? high : low) = (low + high) / 2;
  return ray.At(high);
}

WildmereLib::GroundStatistics WildmereLib::GetGroundStatistics(Vector2 position, float radius) {
  GroundStatistics found;
  const MapConfig& config = Land().config;
  auto count = [&](float height) {
    // Ground exactly at the water level or the mountain level counts as mid.
    ++(height < config.waterLevel ? found.water : height > config.mountainLevel ? found.mountain : found.mid);
  };
  Land().Around(position, radius, [&](int column, int row, float) { count(Land().At(column, row)); });
  // A small radius may hold no grid point; the place itself then counts, so that the sum is never
  // 0.
  if (found.water + found.mid + found.mountain == 0) count(GetDepth(position));
  return found;
}

// Developers see who feels his way, and where he meets something: until he asks again.
bool WildmereLib::RaycastMaskedIgnore(Vector2 from, Vector2 to, float radius, int mask, CollisionRef ignore) {
  const bool meets = CollisionRegister::Meets(from, to, radius, mask, ignore);
  if (HostDebug::IsShown())
    HostDebug::DrawLine(InWorld(from, GetDepth(from) + 0.5f), InWorld(to, GetDepth(to) + 0.5f), 0.25f,
                        meets ? 7 : 5);
  return meets;
}

int WildmereLib::SegmentAt(Vector2 at) { return Land().SegmentAt(at); }
int WildmereLib::PlaceCollision(Vector2 at, float radius, int mask, CollisionRef& ref) {
  ref = CollisionRegister::Place(at, radius, mask);
  // Circles may be placed before there is a map; the segment is then given as 0.
  return land ? SegmentAt(at) : 0;
}

}  // namespace Wildmere
