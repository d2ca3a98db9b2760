#pragma once
// What is laid on the roll mat: sheets of several kinds, and rice.
#include "engine/render/Renderer.h"
#include "modules/Rollmira/food/FoodBlueprint.h"
#include "toolkit/motion/Curves.h"

namespace Rollmira {

class RollLayerBlueprint final : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override;
  // The flat sheet, across x and z, its thickness along y. Made when it is first asked for.
  const engine::Ref<engine::Mesh>& GetMesh() const;

  engine::Ref<FoodBlueprint> foodBlueprint;  // what it is in a roll
  engine::Color color;
  float size = 1, layerHeight = 0.01f;
  float grain = 0.05f,
        bumps = 0;  // how much its colour differs from place to place, and how deep its hollows are
  float grainSize = 0.06f;
  Toolkit::Vector3AnimationCurve spawnAnimation, deSpawnAnimation;  // its size; y is its thickness

 private:
  mutable engine::Ref<engine::Mesh> mesh_;
};

// One of them, or several alike, which look like a thick one.
class RollLayerObject {
 public:
  using Vector3 = engine::Vector3;
  using Blueprint = engine::Ref<RollLayerBlueprint>;
  enum class RollLayerStatus { None, Active, Deactive, Spawning, DeSpawning, ReadyForDeactivation };

  void Activate(const Blueprint& blueprint, engine::SceneObject& rollRoot, float height, bool animate);
  void Deactivate();
  void AddAnotherLayer(bool animate) { SetNumberOfLayers(numberOfLayers + 1, animate); }
  void RemoveLayer(bool animate) { SetNumberOfLayers(numberOfLayers - 1, animate); }
  void DeSpawn();
  void ActiveTick();
  void DeSpawnTick();
  bool IsReadyForDeactivation() const { return status == RollLayerStatus::ReadyForDeactivation; }

  float GetLayerHeight() const;    // how thick it is now
  float GetHeightInStack() const;  // how high it lies
  void SetHeightInStack(float height);

  Blueprint rollLayerBlueprint;
  engine::Ref<engine::MeshRenderer> layerRenderer;
  int numberOfLayers = 0;
  RollLayerStatus status = RollLayerStatus::None;

 private:
  void SetNumberOfLayers(int number, bool animate);
  float activeTime_ = 0, deSpawnTime_ = 0;
  Vector3 targetScale_{1, 1, 1};
};

}  // namespace Rollmira
