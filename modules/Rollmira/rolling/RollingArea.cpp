#include "modules/Rollmira/rolling/RollingArea.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "modules/Rollmira/customers/CharacterFace.h"
#include "modules/Rollmira/food/FoodManager.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/rolling/FinishedRoll.h"
#include "modules/Rollmira/room/Room.h"
#include "modules/Rollmira/serving/PlateStack.h"
#include "modules/Rollmira/shaping/ShapeMachineHose.h"
#include "modules/Rollmira/stations/StationManager.h"

using namespace engine;

namespace Rollmira {

static constexpr size_t kMostLayers = 5;
static constexpr float kThick = 0.014f;

std::vector<RollingArea::Layer> RollingArea::GetRollLayers() const {
  std::vector<Layer> all;
  for (const Shown& layer : layers_) all.push_back(layer.blueprint);
  return all;
}

float RollingArea::Height() const { return kThick * static_cast<float>(layers_.size()); }

Vector3 RollingArea::Shown::Size() const {
  constexpr float kGrowSpeed = 10;
  if (thickens) return {1, std::min(time * kGrowSpeed, 1.f), 1};
  const Toolkit::Vector3AnimationCurve& size = blueprint->spawnAnimation;
  return size.Evaluate(std::min(time, size.Duration()));
}

void RollingArea::Shown::Place(const Vector3& size) const {
  renderer->Owner().SetLocalPosition({0, 0, -height});
  renderer->Owner().SetLocalScale({size.x, size.z, size.y});
}

void RollingArea::RemoveLowest() {
  leaving_.push_back(layers_.front());
  leaving_.back().time = 0;
  layers_.erase(layers_.begin());
}

void RollingArea::AddRollLayer(const Layer& blueprint) {
  if (layers_.size() >= kMostLayers) RemoveLowest();
  Ref<MeshRenderer> renderer = SceneObject::Create("Layer", &Owner())->Add<MeshRenderer>();
  renderer->SetSharedMesh(MakeAsset<Mesh>());
  renderer->SetSharedMaterial(MakeAsset<Material>("Room"));
  bool isMore = HaveLayers() && layers_.back().blueprint == blueprint;
  float height = HaveLayers() ? std::max(Height(), layers_.back().height + kThick) : 0;
  layers_.push_back({blueprint, renderer, height, isMore});
  layers_.back().Place(layers_.back().Size());
  ShowAll();
  for (const Ref<Food>& food : TheGame().foodManager->sceneFoods)
    food->ReactToCollision(food->Owner().Position(), 0.6f);
}

void RollingArea::Tick() {
  SettleLayers();
  if (TheGame().stationManager->IsAt(StationType::RollMat) && TheGame().stationManager->station->IsStarted())
    ReturnFoodBesideMat();
}

// What is laid beside the mat goes back to the tray.
void RollingArea::ReturnFoodBesideMat() const {
  FoodManager& foods = *TheGame().foodManager;
  Vector2 middle = Owner().Position().XY();
  std::vector<Ref<Food>> onMat = foods.OverlapBoxToFood(middle, rollBounds), all = foods.sceneFoods;
  for (const Ref<Food>& food : all) {
    if (food->dragger || !food->HasPhysics() || food->IsLerping() || food->IsLerpingGraphics()) continue;
    if (std::find(onMat.begin(), onMat.end(), food) == onMat.end())
      foods.PassFoodToTray(*food, TrayPlateType::Temporal);
  }
}

void RollingArea::SettleLayers() {
  constexpr float kFallSpeed = 0.01f;
  float rest = 0, seconds = Time::DeltaTime();
  for (Shown& layer : layers_) {
    layer.time += seconds;
    layer.height = std::max(rest, layer.height - kFallSpeed * seconds);
    Vector3 size = layer.Size();
    layer.Place(size);
    rest += kThick * size.y;
  }
  std::erase_if(leaving_, [seconds](Shown& layer) {
    const Toolkit::Vector3AnimationCurve& size = layer.blueprint->deSpawnAnimation;
    layer.time += seconds;
    layer.Place(size.Evaluate(layer.time));
    if (layer.time < size.Duration()) return false;
    Destroy(&layer.renderer->Owner());
    return true;
  });
}

void RollingArea::ClearLayers() {
  for (const Shown& layer : layers_) Destroy(&layer.renderer->Owner());
  layers_.clear();
}

// What lies to the left of a line.
static std::vector<Vector2> LeftPart(const std::vector<Vector2>& shape, Vector2 from, Vector2 to) {
  auto side = [&](Vector2 point) {
    return (to.x - from.x) * (point.y - from.y) - (to.y - from.y) * (point.x - from.x);
  };
  std::vector<Vector2> left;
  for (size_t i = 0; i < shape.size(); ++i) {
    Vector2 a = shape[i], b = shape[(i + 1) % shape.size()];
    float here = side(a), next = side(b);
    if (here >= 0) left.push_back(a);
    if ((here >= 0) != (next >= 0)) left.push_back(a + (b - a) * (here / (here - next)));
  }
  return left;
}

static void AddFace(Mesh& mesh, const std::vector<Vector3>& corners, Color32 color) {
  uint32_t first = static_cast<uint32_t>(mesh.positions.size());
  Vector3 normal = Cross(corners[1] - corners[0], corners[2] - corners[0]).Normalized();
  for (const Vector3& corner : corners) {
    mesh.positions.push_back(corner);
    mesh.normals.push_back(normal);
    mesh.colors.push_back(color);
    mesh.uv.push_back({});
  }
  for (uint32_t i = 2; i < corners.size(); ++i)
    for (uint32_t corner : {0u, i - 1, i}) mesh.triangles[0].push_back(first + corner);
}

static void Empty(Mesh& mesh) {
  static_cast<MeshLists&>(mesh) = {};
  mesh.triangles.assign(1, {});
}

static void End(Mesh& mesh) {
  mesh.RecalculateBounds();
  mesh.Changed();
}

void RollingArea::ShowBeside(Vector2 from, Vector2 to) {
  for (const Shown& layer : layers_) {
    bool isRice = layer.blueprint->foodBlueprint->type == FoodType::RICE;
    float half = isRice ? kHalf * 0.9f : kHalf;
    std::vector<Vector2> shape =
        LeftPart({{-half, -half}, {half, -half}, {half, half}, {-half, half}}, from, to);
    Mesh& mesh = *layer.renderer->SharedMesh();
    Empty(mesh);
    Color32 color(layer.blueprint->color);
    if (shape.size() >= 3) {
      std::vector<Vector3> top;
      for (size_t i = shape.size(); i-- > 0;) top.emplace_back(shape[i], -kThick);
      AddFace(mesh, top, color);
      for (size_t i = 0; i < shape.size(); ++i) {
        Vector2 a = shape[i], b = shape[(i + 1) % shape.size()];
        AddFace(mesh, {Vector3(a, 0), Vector3(b, 0), Vector3(b, -kThick), Vector3(a, -kThick)}, color);
      }
    }
    End(mesh);
  }
}

void ShapeRoll(Mesh& mesh, const Vector3& from, const Vector3& to, float fromRadius, float toRadius,
               const Color32& color) {
  constexpr int kSides = 24;
  Vector3 along = (to - from).Normalized(), up(0, 0, -1), side = Cross(along, up).Normalized();
  auto rim = [&](const Vector3& middle, float radius, int i) {
    float angle = 2 * kPi * static_cast<float>(i) / kSides;
    return middle + (up * std::cos(angle) + side * std::sin(angle)) * radius;
  };
  Empty(mesh);
  for (int i = 0; i < kSides; ++i)
    AddFace(mesh,
            {rim(from, fromRadius, i), rim(to, toRadius, i), rim(to, toRadius, i + 1),
             rim(from, fromRadius, i + 1)},
            color);
  // A round skin; its ends show that it is wound up.
  for (size_t i = 0; i < mesh.positions.size(); ++i) {
    Vector3 way = mesh.positions[i] - from;
    mesh.normals[i] = (way - along * Dot(way, along)).Normalized();
  }
  for (float share : {1.f, 0.8f, 0.6f, 0.4f, 0.2f}) {
    Color32 shade(Lerp(Color(color), Color::White(), share == 0.8f || share == 0.4f ? 0.6f : 0.1f));
    std::vector<Vector3> one, other;
    float out = 0.002f * (1 - share);
    for (int i = 0; i < kSides; ++i) {
      one.push_back(rim(from - along * out, fromRadius * share, i));
      other.push_back(rim(to + along * out, toRadius * share, kSides - i));
    }
    AddFace(mesh, one, shade);
    AddFace(mesh, other, shade);
  }
  End(mesh);
}

}  // namespace Rollmira
