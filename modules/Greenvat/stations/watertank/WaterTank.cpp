/*
 * Keeps the water level as a share of the tank and derives the rest from it: the surface position
 * that others read, the stretched mesh, the waves in the material, particles and sounds. AddWater
 * raises the level and marks the frame; Tick sees the mark, skips the loss of water, and clears it
 * at its end. Wave strength comes from the simulator, which in turn gets more of it from AddWater.
 */
#include "modules/Greenvat/stations/watertank/WaterTank.h"

#include <utility>

#include "engine/core/Time.h"
#include "engine/render/Material.h"
#include "engine/render/Renderer.h"
#include "modules/Greenvat/evolution/EvolutionManager.h"
#include "modules/Greenvat/game/SceneController.h"
#include "modules/Greenvat/stations/watertank/WaterTankController.h"

using namespace engine;

namespace Greenvat {

// This counts the strips between the points, so a row has 41 points.
static constexpr int kColumns = 40;

void WaterTank::Fields(FieldVisitor& f) {
  f("waterSimulator", waterSimulator), f("waterTrans", waterTrans), f("sink", sink);
  f("tankCenter", tankBounds.center), f("tankExtents", tankBounds.extents);
  f("timeToEmptyTank", timeToEmptyTank), f("startingWaterLevel", startingWaterLevel);
  f("waterIntensityToShaderIntensityValueCurve", waterIntensityToShaderIntensityValueCurve);
}

void WaterTank::Setup() {
  // The level must be set before ShowWater, which computes waterLevelPosition from it.
  waterLevel = startingWaterLevel;
  MakeSurface();
  ShowWater();
  sink.Setup(*this);
}

// --- Its looks

// A pane in front and the surface, each with a row of columns. The material moves what is at the top (v = 1).
void WaterTank::MakeSurface() {
  const Ref<Mesh> mesh = MakeAsset<Mesh>();
  const Vector3 half = tankBounds.extents;
  // Adds one row of points from left to right and returns the index of its first one, which join
  // needs to find it again.
  auto row = [&](float y, float z, float v, float shade) {
    const auto first = static_cast<uint32_t>(mesh->positions.size());
    for (int i = 0; i <= kColumns; ++i) {
      const float share = static_cast<float>(i) / kColumns;
      mesh->positions.push_back({Lerp(-half.x, half.x, share), y, z});
      mesh->uv.push_back({share, v});
      mesh->uv2.push_back({shade, 0});
      mesh->colors.push_back(Color32(Color::White()));
    }
    return first;
  };
  // Each strip becomes two triangles between the rows, so a join of 40 strips adds 240 indices.
  // Both rows must have the same number of points.
  auto join = [&](uint32_t below, uint32_t above) {
    for (uint32_t i = 0; i < kColumns; ++i)
      for (uint32_t corner : {below + i, above + i, above + i + 1, below + i, above + i + 1, below + i + 1})
        mesh->triangles[0].push_back(corner);
  };
  // Heights run from 0 to 1 because ShowWater stretches the mesh to the water's height, while
  // width and depth already have their real size. It doesn't matter which row is built first, as
  // each returns its own start.
  join(row(1, -half.z, 1, 1), row(1, half.z, 1, 0.55f));
  // The front edge gets points of its own, although the surface has some in the same place,
  // because their shade in uv2 differs.
  join(row(0, -half.z, 0, 0), row(1, -half.z, 1, 0));
  mesh->RecalculateBounds();
  waterTrans->Get<MeshRenderer>()->SetSharedMesh(mesh);
}

void WaterTank::ShowWater() {
  // Extents are half sizes: with extents.y 4 and a level of 0.5 the water stands 4 high.
  const float height = 2 * tankBounds.extents.y * Clamp01(waterLevel);
  waterLevelPosition = {tankBounds.center.x, tankBounds.Min().y + height, tankBounds.center.z};
  waterTrans->SetActive(height > 0.01f);
  waterTrans->SetPosition({tankBounds.center.x, tankBounds.Min().y, tankBounds.center.z});
  // The scale keeps a floor of 0.01 even when the water is hidden, so the mesh is never squashed
  // to nothing.
  waterTrans->SetLocalScale({1, std::max(0.01f, height), 1});
  const float waves = waterIntensityToShaderIntensityValueCurve(waterSimulator->WaveIntensity());
  PropertyBlock block;
  // Water less than 1 high gets weaker waves, down to none when it is empty.
  block.SetVector("_Waves", {0.6f * waves * Clamp01(height), -waterSimulator->RotationPivot(), height, 0});
  waterTrans->Get<MeshRenderer>()->SetPropertyBlock(block);
}

bool WaterTank::Raycast(const Ray& ray) const {
  float distance = 0;
  // A ray that starts inside the tank counts as a hit without asking for an entry point.
  return tankBounds.Contains(ray.origin) || tankBounds.Raycast(ray, distance);
}

void WaterTank::Splash(const Vector3& position, float strength) const {
  WaterTankController::Particles().plantSplashParticles.Play(position, {}, strength, false);
  Sounds().PlayEffect("waterSplash", position);
}

// --- Each frame

void WaterTank::Tick() {
  const float seconds = Time::DeltaTime();
  if (!addedWater_) {
    // With timeToEmptyTank at 10, a full tank seeps away in 20 seconds and runs out through the
    // open plug in half a second.
    waterLevel = MoveTowards(waterLevel, 0, seconds * (sink.IsOpen() ? 20.0f : 0.5f) / timeToEmptyTank);
    // The exchange clears the mark even if the level is too low for the sound, so the end of a
    // filling is handled once, in the first frame without new water.
    if (std::exchange(playingAudioLoop_, false) && waterLevel > 0.1f)
      Sounds().PlayEffect("waterBucketFillEnd", fillPosition_);
  }
  // This follows the change of level, so the particles and the sound below work with this frame's
  // surface.
  ShowWater();
  WaterTankParticlesHub& particles = WaterTankController::Particles();
  if (waterLevel >= 0.9f)
    particles.overfilldropletsParticles.Emit({tankBounds.center.x, tankBounds.Max().y, tankBounds.Min().z},
                                             {}, waterSimulator->WaveIntensity());
  if (waterLevel > 0.1f)
    particles.tankAmbientBubbles.Emit({tankBounds.center.x, tankBounds.Min().y + 0.2f, tankBounds.center.z},
                                      {}, Clamp01(waterLevel));
  Sound();
  // Whoever fills the tank must call AddWater again for each frame, or it starts to seep. Since
  // the mark lasts until here, it may be set before or after this tick.
  addedWater_ = false;
  sink.Tick(seconds);
}

void WaterTank::Sound() {
  const bool isEvolving = EvolutionManager::Instance() && EvolutionManager::Instance()->IsEvolving();
  const float waves = waterIntensityToShaderIntensityValueCurve(waterSimulator->WaveIntensity());
  if (isEvolving || waterLevel <= 0.1f || waves <= 0.01f) return;
  // The factor for the level grows from 0 at 0.1 to 1 at 0.5, so shallow water is quieter and the
  // loop doesn't start abruptly.
  Sounds().PlayLoop("watermovement", movementLoopSource_, waterLevelPosition,
                    waves * Clamp01((waterLevel - 0.1f) / 0.4f));
}

void WaterTank::AddWater(float water, const Vector3& position) {
  // A full tank stays at 1, yet pouring goes on making waves and holding off the seeping. An
  // amount of 0.005 adds 0.4 to the wave target.
  waterLevel = MoveTowards(waterLevel, 1, water);
  waterSimulator->AddWaveIntensity(80 * water);
  addedWater_ = playingAudioLoop_ = true;
  fillPosition_ = position;
  Sounds().PlayLoop("waterBucketFill", tankFillingLoopSource_, position, Clamp01(6 * waterLevel),
                    1 + 0.5f * std::min(waterLevel, 1.0f));
}

}  // namespace Greenvat
