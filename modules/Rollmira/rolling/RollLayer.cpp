/*
 * Makes the mesh of a kind of sheet and takes a single sheet on the mat through its life. Activate
 * starts it as Spawning or Active, and ActiveTick carries it on to Active. After DeSpawn,
 * DeSpawnTick plays the last animation until the sheet is ReadyForDeactivation; its holder must
 * then call Deactivate, which destroys the scene object. The ticks, the heights and the scaling
 * rely on layerRenderer, which is set from Activate until Deactivate.
 */
#include "modules/Rollmira/rolling/RollLayer.h"

#include "engine/core/Time.h"
#include "engine/scene/World.h"

using namespace engine;

namespace Rollmira {

void RollLayerBlueprint::Fields(FieldVisitor& f) {
  f("foodBlueprint", foodBlueprint), f("color", color), f("size", size), f("layerHeight", layerHeight);
  f("grain", grain), f("bumps", bumps), f("grainSize", grainSize), f("spawnAnimation", spawnAnimation);
  f("deSpawnAnimation", deSpawnAnimation);
}

// --- The sheet: fine enough to be bent

static constexpr int kCells = 30;

// Lays 31 by 31 places around the origin, row after row along z. AddRim counts on this order.
static void AddSide(Mesh& mesh, const RollLayerBlueprint& kind, bool isTop) {
  uint32_t first = static_cast<uint32_t>(mesh.positions.size());
  float step = kind.size / kCells, half = kind.size / 2;
  for (int z = 0; z <= kCells; ++z)
    for (int x = 0; x <= kCells; ++x) {
      float px = static_cast<float>(x) * step - half, pz = static_cast<float>(z) * step - half;
      float noise = PerlinNoise(px / kind.grainSize + 40, pz / kind.grainSize + 40) - 0.5f;
      // Hollows are taken off layerHeight, not added to it: with 0.01 and bumps of 0.004, noise
      // from 0 to 1 gives heights from 0.01 down to 0.006.
      float height = isTop ? kind.layerHeight - kind.bumps * (noise + 0.5f) : 0;
      mesh.positions.emplace_back(px, height, pz);
      mesh.uv.emplace_back(0.f, 0.f);
      Color color = kind.color * (1 + 2 * kind.grain * noise);
      mesh.colors.emplace_back(color.WithAlpha(1));
    }
  constexpr uint32_t kRow = kCells + 1;
  for (uint32_t z = 0; z < kCells; ++z)
    for (uint32_t x = 0; x < kCells; ++x) {
      uint32_t a = first + z * kRow + x, b = a + 1, c = a + kRow, d = c + 1;
      // The bottom's corners go the other way round, so that it faces down.
      std::vector<uint32_t> cell = isTop ? std::vector{a, c, b, b, c, d} : std::vector{a, b, c, b, d, c};
      mesh.triangles[0].insert(mesh.triangles[0].end(), cell.begin(), cell.end());
    }
}

// The thin rim joins copies of both sides' outermost places.
static void AddRim(Mesh& mesh) {
  // A place on the bottom has the index of the one above it plus 961, so the mesh must hold the
  // top, then the bottom, and nothing before them.
  constexpr uint32_t kRow = kCells + 1, kSide = kRow * kRow;
  auto join = [&](uint32_t a, uint32_t b) {
    uint32_t first = static_cast<uint32_t>(mesh.positions.size());
    for (uint32_t corner : {a, b, a + kSide, b + kSide}) {
      mesh.positions.push_back(mesh.positions[corner]);
      mesh.uv.emplace_back(0.f, 0.f);
      mesh.colors.push_back(mesh.colors[corner]);
    }
    for (uint32_t corner : {0u, 1u, 2u, 1u, 3u, 2u}) mesh.triangles[0].push_back(first + corner);
  };
  // The four edges are followed one way round the sheet, so that the rim faces outwards. For i = 0
  // they start at 0, 960, 31 and 30.
  for (uint32_t i = 0; i < kCells; ++i) {
    join(i, i + 1);
    join(kSide - 1 - i, kSide - 2 - i);
    join((i + 1) * kRow, i * kRow);
    join(i * kRow + kCells, (i + 1) * kRow + kCells);
  }
}

const Ref<Mesh>& RollLayerBlueprint::GetMesh() const {
  // Kept once made: later changes to the size or the bumps do not reach it.
  if (mesh_) return mesh_;
  mesh_ = MakeAsset<Mesh>();
  AddSide(*mesh_, *this, true);
  AddSide(*mesh_, *this, false);
  AddRim(*mesh_);
  mesh_->RecalculateNormals();
  // Rolled up, it needs more room.
  mesh_->SetBounds({{0, 0.2f, 0}, {size, 0.5f, size}});
  mesh_->Changed();
  return mesh_;
}

// --- On the mat

void RollLayerObject::Activate(const Blueprint& blueprint, SceneObject& rollRoot, float height,
                               bool animate) {
  rollLayerBlueprint = blueprint;
  numberOfLayers = 1;
  activeTime_ = 0;
  layerRenderer = SceneObject::Create("Layer", &rollRoot)->Add<MeshRenderer>();
  // A copy, so that a change to this sheet's mesh leaves the others of its kind as they are.
  layerRenderer->SetSharedMesh(blueprint->GetMesh()->Copy());
  layerRenderer->SetSharedMaterial(MakeAsset<Material>("Room"));
  if (animate) layerRenderer->Owner().SetLocalScale(blueprint->spawnAnimation.Evaluate(0));
  status = animate ? RollLayerStatus::Spawning : RollLayerStatus::Active;
  SetHeightInStack(height);
}

void RollLayerObject::Deactivate() {
  if (layerRenderer) Destroy(&layerRenderer->Owner());
  layerRenderer = nullptr;
  status = RollLayerStatus::Deactive;
}

void RollLayerObject::SetNumberOfLayers(int number, bool animate) {
  numberOfLayers = number;
  // Several layers are one mesh stretched along y, three of them three times as thick. With
  // animate, ActiveTick does the stretching, by 10 a second, once the sheet is Active.
  targetScale_ = {1, static_cast<float>(number), 1};
  if (!animate) layerRenderer->Owner().SetLocalScale(targetScale_);
}

void RollLayerObject::DeSpawn() {
  status = RollLayerStatus::DeSpawning;
  deSpawnTime_ = 0;
}

void RollLayerObject::ActiveTick() {
  constexpr float kGrowSpeed = 10;
  activeTime_ += Time::DeltaTime();
  SceneObject& place = layerRenderer->Owner();
  if (status == RollLayerStatus::Active) {
    place.SetLocalScale(MoveTowards(place.LocalScale(), targetScale_, kGrowSpeed * Time::DeltaTime()));
  } else if (status == RollLayerStatus::Spawning) {
    const Toolkit::Vector3AnimationCurve& size = rollLayerBlueprint->spawnAnimation;
    place.SetLocalScale(size.Evaluate(activeTime_));
    if (activeTime_ > size.Duration()) status = RollLayerStatus::Active;
  }
}

void RollLayerObject::DeSpawnTick() {
  if (status != RollLayerStatus::DeSpawning) return;
  const Toolkit::Vector3AnimationCurve& size = rollLayerBlueprint->deSpawnAnimation;
  deSpawnTime_ += Time::DeltaTime();
  layerRenderer->Owner().SetLocalScale(size.Evaluate(deSpawnTime_));
  if (deSpawnTime_ > size.Duration()) status = RollLayerStatus::ReadyForDeactivation;
}

float RollLayerObject::GetLayerHeight() const {
  // Follows the scale while it changes: at 1.5, a sheet of 0.01 counts as 0.015. Hollows are not
  // taken off.
  return rollLayerBlueprint->layerHeight * layerRenderer->Owner().LocalScale().y;
}

float RollLayerObject::GetHeightInStack() const { return layerRenderer->Owner().LocalPosition().y; }

void RollLayerObject::SetHeightInStack(float height) {
  layerRenderer->Owner().SetLocalPosition({0, height, 0});
}

}  // namespace Rollmira
