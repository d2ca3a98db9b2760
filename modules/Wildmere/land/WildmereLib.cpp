#include "modules/Wildmere/land/WildmereLib.h"

#include <algorithm>
#include <memory>
#include <stdexcept>

#include "engine/core/Random.h"

using namespace engine;

namespace Wildmere {

void MapConfig::Fields(FieldVisitor& f) {
  f("segments", segments), f("subSegments", subSegments), f("size", size), f("maxY", maxY), f("minY", minY);
  f("edgeMinY", edgeMinY), f("waterLevel", waterLevel), f("mountainLevel", mountainLevel),
      f("maxDiff", maxDiff);
  f("randScale", randScale), f("randOctaves", randOctaves), f("randPersistence", randPersistence);
  f("randResolution", randResolution), f("randStartFactor", randStartFactor),
      f("randMaxFactor", randMaxFactor);
}

namespace {

struct Land {
  MapConfig config;
  int last;    // column and row
  float step;  // from one to the next
  std::vector<float> heights;

  float& At(int column, int row) {
    return heights[static_cast<size_t>(Clamp(row, 0, last) * (last + 1) + Clamp(column, 0, last))];
  }
  Vector2 PointOf(int column, int row) const {
    return {static_cast<float>(column) * step, static_cast<float>(row) * step};
  }
  float Middle(int column, int row) {
    return (At(column, row) + At(column + 1, row) + At(column, row + 1) + At(column + 1, row + 1)) / 4;
  }
  Vector3 Normal(int column, int row) {
    return Vector3(At(column - 1, row) - At(column + 1, row), 2 * step,
                   At(column, row - 1) - At(column, row + 1))
        .Normalized();
  }
  // Those within a circle.
  template <class F>
  void Around(Vector2 at, float radius, const F& visit) {
    auto low = [&](float v) { return std::max(0, CeilToInt((v - radius) / step)); };
    auto high = [&](float v) { return std::min(last, FloorToInt((v + radius) / step)); };
    for (int row = low(at.y); row <= high(at.y); ++row)
      for (int column = low(at.x); column <= high(at.x); ++column)
        if (float away = Distance(PointOf(column, row), at) / radius; away < 1) visit(column, row, away);
  }
};
std::unique_ptr<Land> land;

Land& Now() {
  if (!land) throw std::logic_error("There is no map.");
  return *land;
}

float Hills(const MapConfig& config, Vector2 at, Vector2 from) {
  float sum = 0, all = 0, share = 1, scale = config.randScale;
  for (int i = 0; i < static_cast<int>(config.randOctaves); ++i) {
    sum += share * (PerlinNoise(from.x + at.x * scale, from.y + at.y * scale) * 2 - 1);
    all += share;
    share *= config.randPersistence;
    scale *= config.randResolution;
  }
  float hill = all > 0 ? sum / all * 1.6f : 0;
  float height = hill * Lerp(config.randStartFactor, config.randMaxFactor, hill);
  return config.waterLevel + Clamp(height + config.randStartFactor * 0.3f, config.minY, config.maxY);
}

// Points of one segment, all of one kind, become a surface: corners row by row, then the middles.
class SegmentPen {
 public:
  SegmentPen(Land& land, int segment, Mesh& mesh)
      : land_(land),
        count_(land.config.subSegments),
        left_(segment % land.config.segments * count_),
        front_(segment / land.config.segments * count_),
        mesh_(mesh) {
    mesh.Clear();
    mesh.triangles.resize(1);
  }

  template <class Vertex>
  void Surface(const Vertex& vertex) {
    for (int row = 0; row <= count_; ++row)
      for (int column = 0; column <= count_; ++column) {
        int x = left_ + column, z = front_ + row;
        vertex(land_.PointOf(x, z), land_.At(x, z), land_.Normal(x, z));
      }
    for (int row = 0; row < count_; ++row)
      for (int column = 0; column < count_; ++column) {
        int x = left_ + column, z = front_ + row;
        Vector3 normal =
            land_.Normal(x, z) + land_.Normal(x + 1, z) + land_.Normal(x, z + 1) + land_.Normal(x + 1, z + 1);
        vertex(land_.PointOf(x, z) + Vector2(land_.step, land_.step) / 2, land_.Middle(x, z),
               normal.Normalized());
      }
  }
  // Each square's four triangles, where it is wanted.
  template <class Wanted>
  void Squares(const Wanted& wanted) {
    for (int row = 0; row < count_; ++row)
      for (int column = 0; column < count_; ++column) {
        if (!wanted(left_ + column, front_ + row)) continue;
        auto a = static_cast<uint32_t>(row * (count_ + 1) + column),
             b = a + static_cast<uint32_t>(count_) + 1;
        auto middle = static_cast<uint32_t>((count_ + 1) * (count_ + 1) + row * count_ + column);
        for (auto [from, to] :
             {std::pair(a, b), std::pair(b, b + 1), std::pair(b + 1, a + 1), std::pair(a + 1, a)})
          mesh_.triangles[0].insert(mesh_.triangles[0].end(), {from, to, middle});
      }
  }
  // Upright strips along the map's edges: `ends` gives the upper and the lower end at each point.
  template <class Ends>
  void Walls(const Ends& ends, float uv) {
    if (front_ == 0)
      Wall(
          {0, 0, -1},
          [&](int i) {
            return Corner{left_ + i, 0};
          },
          ends, uv);
    if (front_ + count_ == land_.last)
      Wall(
          {0, 0, 1},
          [&](int i) {
            return Corner{left_ + count_ - i, land_.last};
          },
          ends, uv);
    if (left_ == 0)
      Wall(
          {-1, 0, 0},
          [&](int i) {
            return Corner{0, front_ + count_ - i};
          },
          ends, uv);
    if (left_ + count_ == land_.last)
      Wall(
          {1, 0, 0},
          [&](int i) {
            return Corner{land_.last, front_ + i};
          },
          ends, uv);
  }
  void Add(const Vector3& position, const Vector3& normal, float uv) {
    mesh_.positions.push_back(position);
    mesh_.normals.push_back(normal);
    mesh_.uv.push_back({uv, 0});
  }
  void Finish() {
    mesh_.RecalculateBounds();
    mesh_.Changed();
  }

 private:
  struct Corner {
    int column, row;
  };
  template <class At, class Ends>
  void Wall(const Vector3& normal, const At& at, const Ends& ends, float uv) {
    for (int i = 0; i <= count_; ++i) {
      Corner corner = at(i);
      auto [high, low] = ends(land_.At(corner.column, corner.row));
      auto first = static_cast<uint32_t>(mesh_.positions.size());
      Add(InWorld(land_.PointOf(corner.column, corner.row), high), normal, uv);
      Add(InWorld(land_.PointOf(corner.column, corner.row), low), normal, uv);
      if (i < count_)
        mesh_.triangles[0].insert(mesh_.triangles[0].end(),
                                  {first, first + 2, first + 1, first + 1, first + 2, first + 3});
    }
  }
  Land& land_;
  const int count_, left_, front_;
  Mesh& mesh_;
};

}  // namespace

bool WildmereLib::CreateMap(const MapConfig& config) {
  if (land || config.segments < 1 || config.subSegments < 1 || config.size <= 0) return false;
  land = std::make_unique<Land>(Land{config, config.segments * config.subSegments, 0, {}});
  land->step = config.size / static_cast<float>(land->last);
  const Vector2 from(Random::Range(0.0f, 200.0f), Random::Range(0.0f, 200.0f));
  for (int row = 0; row <= land->last; ++row)
    for (int column = 0; column <= land->last; ++column)
      land->heights.push_back(Hills(config, land->PointOf(column, row), from));
  return true;
}
void WildmereLib::DestroyCurrentMap() { land = nullptr; }
const MapConfig& WildmereLib::Map() { return Now().config; }

std::vector<int> WildmereLib::ToolRaise(Vector2 at, float radiance, float strength, float smoothStrength,
                                        float resistance) {
  Land& l = Now();
  const MapConfig& c = l.config;
  std::vector<int> touched;
  l.Around(at, radiance, [&](int column, int row, float away) {
    float& height = l.At(column, row);
    const float neighbours[] = {l.At(column - 1, row), l.At(column + 1, row), l.At(column, row - 1),
                                l.At(column, row + 1)};
    const auto [lowest, highest] = std::minmax_element(std::begin(neighbours), std::end(neighbours));
    const float soft = (1 - away * away) * (1 - away * away),
                room = strength > 0 ? c.maxY - height : height - c.minY;
    height += strength * soft * (1 - resistance * (1 - Clamp01(room / 5)));
    float average = (neighbours[0] + neighbours[1] + neighbours[2] + neighbours[3]) / 4;
    height += (average - height) * Clamp01(smoothStrength * soft * std::abs(strength));
    height = std::min(std::max(height, *highest - c.maxDiff), *lowest + c.maxDiff);
    height = Clamp(height, c.minY, c.maxY);
    // A point on a border belongs to the segments on both sides, and the neighbours' light changes, too.
    for (int x : {-1, 1})
      for (int y : {-1, 1}) touched.push_back(SegmentAt(l.PointOf(column + x, row + y)));
  });
  std::sort(touched.begin(), touched.end());
  touched.erase(std::unique(touched.begin(), touched.end()), touched.end());
  return touched;
}

// Exactly on the drawn triangles: on each square's edge heights lie between its corners, and from there they
// lead straight to the middle.
float WildmereLib::GetDepth(Vector2 at) {
  Land& l = Now();
  const float x = Clamp(at.x / l.step, 0.0f, static_cast<float>(l.last) - 0.001f),
              y = Clamp(at.y / l.step, 0.0f, static_cast<float>(l.last) - 0.001f);
  const int column = static_cast<int>(x), row = static_cast<int>(y);
  Vector2 fromMiddle(x - static_cast<float>(column) - 0.5f, y - static_cast<float>(row) - 0.5f);
  float out = 2 * std::max(std::abs(fromMiddle.x), std::abs(fromMiddle.y));
  if (out < 1e-4f) return l.Middle(column, row);
  Vector2 edge = fromMiddle / out + Vector2(0.5f, 0.5f);
  float front = Lerp(l.At(column, row), l.At(column + 1, row), edge.x),
        back = Lerp(l.At(column, row + 1), l.At(column + 1, row + 1), edge.x);
  return Lerp(l.Middle(column, row), Lerp(front, back, edge.y), out);
}

Vector3 WildmereLib::GetNormal(Vector2 at) {
  const float d = Now().step / 2;
  return Vector3(GetDepth({at.x - d, at.y}) - GetDepth({at.x + d, at.y}), 2 * d,
                 GetDepth({at.x, at.y - d}) - GetDepth({at.x, at.y + d}))
      .Normalized();
}

float WildmereLib::GetAngle(Vector2 at, float length, float heading) {
  const Vector2 ahead = Vector2(std::sin(heading * kDegToRad), std::cos(heading * kDegToRad)) * (length / 2);
  return std::atan2(GetDepth(at - ahead) - GetDepth(at + ahead), length) * kRadToDeg;
}

bool WildmereLib::GetPointByRay(const Ray& ray, Vector3& point) {
  auto isUnder = [&](float t) { return ray.At(t).y < GetDepth(OnMap(ray.At(t))); };
  constexpr float kStep = 0.5f, kFarthest = 250;
  float t = 0;
  while (t < kFarthest && !isUnder(t)) t += kStep;
  if (t >= kFarthest) return false;
  float low = std::max(0.0f, t - kStep), high = t;
  for (int i = 0; i < 8; ++i) (isUnder((low + high) / 2) ? high : low) = (low + high) / 2;
  point = ray.At(high);
  const float size = Map().size;
  return point.x >= 0 && point.z >= 0 && point.x <= size && point.z <= size;
}

WildmereLib::GroundStatistics WildmereLib::GetGroundStatistics(Vector2 at, float radius) {
  GroundStatistics found;
  auto count = [&](float height) {
    ++(height < Map().waterLevel ? found.water : height > Map().mountainLevel ? found.mountain : found.mid);
  };
  Now().Around(at, radius, [&](int column, int row, float) { count(Now().At(column, row)); });
  if (found.water + found.mid + found.mountain == 0) count(GetDepth(at));
  return found;
}

int WildmereLib::SegmentAt(Vector2 at) {
  const MapConfig& c = Map();
  auto index = [&](float v) {
    return Clamp(FloorToInt(v / c.size * static_cast<float>(c.segments)), 0, c.segments - 1);
  };
  return index(at.x) + c.segments * index(at.y);
}

void WildmereLib::FillGroundMesh(int segment, Mesh& mesh) {
  SegmentPen pen(Now(), segment, mesh);
  pen.Surface(
      [&](Vector2 at, float height, const Vector3& normal) { pen.Add(InWorld(at, height), normal, 0); });
  pen.Squares([](int, int) { return true; });
  pen.Walls([](float height) { return std::pair(height, Map().edgeMinY); }, 1);
  pen.Finish();
}

void WildmereLib::FillWaterMesh(int segment, Mesh& mesh) {
  Land& l = Now();
  const float level = l.config.waterLevel;
  SegmentPen pen(l, segment, mesh);
  pen.Surface([&](Vector2 at, float height, const Vector3&) {
    pen.Add(InWorld(at, level), {0, 1, 0}, level - height);
  });
  pen.Squares([&](int x, int z) {
    return std::min({l.At(x, z), l.At(x + 1, z), l.At(x, z + 1), l.At(x + 1, z + 1)}) < level;
  });
  if (mesh.triangles[0].empty())
    mesh.Clear();
  else
    pen.Walls([&](float height) { return std::pair(level, std::min(level, height)); }, 3);
  pen.Finish();
}

}  // namespace Wildmere
