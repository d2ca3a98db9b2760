#pragma once
// The roll mat with its layers: sheets and rice, the lowest first. Food lies on them.
#include "engine/render/Renderer.h"
#include "modules/Rollmira/food/FoodBlueprint.h"
#include "toolkit/loop/MasterBehaviour.h"
#include "toolkit/motion/Curves.h"

namespace Rollmira {

// A sheet, or rice.
class RollLayerBlueprint final : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("foodBlueprint", foodBlueprint), f("color", color), f("spawnAnimation", spawnAnimation);
    f("deSpawnAnimation", deSpawnAnimation);
  }
  engine::Ref<FoodBlueprint> foodBlueprint;
  engine::Color color;
  Toolkit::Vector3AnimationCurve spawnAnimation, deSpawnAnimation;  // its size; y is its thickness
};

class RollingArea final : public Toolkit::MasterBehaviour {
 public:
  using Layer = engine::Ref<RollLayerBlueprint>;
  using Vector2 = engine::Vector2;
  static constexpr float kHalf = 0.52f;  // of a sheet's side
  void Fields(engine::FieldVisitor& f) override { f("rollBounds", rollBounds); }
  void Tick() override;
  void AddRollLayer(const Layer& blueprint);
  void ClearLayers();
  bool HaveLayers() const { return !layers_.empty(); }
  std::vector<Layer> GetRollLayers() const;
  float Height() const;  // of what lies there, towards the child
  engine::Vector3 GetLayersTopPos() const { return Owner().Position() - engine::Vector3(0, 0, Height()); }
  // Only what lies to the left of the line is left of them; from here.
  void ShowBeside(Vector2 from, Vector2 to);
  void ShowAll() { ShowBeside({0, -9}, {1, -9}); }

 private:
  struct Shown {
    Layer blueprint;
    engine::Ref<engine::MeshRenderer> renderer;
    float height = 0;       // it sinks when a layer below it goes
    bool thickens = false;  // the sheet below is the same: only that one seems to grow
    float time = 0;         // since it came, or since it began to go
    engine::Vector3 Size() const;
    void Place(const engine::Vector3& size) const;
  };
  void SettleLayers();
  void ReturnFoodBesideMat() const;
  void RemoveLowest();
  Vector2 rollBounds;  // the size of the mat
  std::vector<Shown> layers_, leaving_;
};

// The roll while it grows: thick where much is wound up. A cone has a tip.
void ShapeRoll(engine::Mesh& mesh, const engine::Vector3& from, const engine::Vector3& to, float fromRadius,
               float toRadius, const engine::Color32& color);

}  // namespace Rollmira
