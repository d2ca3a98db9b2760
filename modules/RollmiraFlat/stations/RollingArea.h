#pragma once
// The roll mat with its layers: sheets and rice, the lowest first. Food lies on them.
#include "engine/render/Mesh.h"
#include "modules/RollmiraFlat/food/Food.h"
#include "modules/RollmiraFlat/stations/Station.h"

namespace RollmiraFlat {

class RollingTool;

// A sheet, or rice.
class RollLayerBlueprint : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override { f("foodBlueprint", foodBlueprint), f("color", color); }
  engine::Ref<FoodBlueprint> foodBlueprint;
  engine::Color color;  // of its back, which is seen while it is rolled
};

class RollingArea : public Station {
 public:
  static constexpr float kHalf = 2.05f;  // of a sheet's side
  void Fields(engine::FieldVisitor& f) override;
  bool GivesFood() const override;
  void ReceiveFood(Food& food, engine::Vector2 at) override;
  bool OnQuickSwipe(Food& food, engine::Vector2 from, engine::Vector2 to) override;

  void AddRollLayer(const engine::Ref<RollLayerBlueprint>& layer);
  void GoingToAddLayer();  // what is rolled unrolls, and a finished roll makes room
  void ClearLayers();
  bool HaveLayers() const { return !layers_.empty(); }
  const engine::Ref<RollLayerBlueprint>& Bottom() const { return layers_.front().blueprint; }
  std::vector<engine::Ref<RollLayerBlueprint>> GetRollLayers() const;
  // Only what lies to the left of the line is left of them; from here.
  void ShowBeside(engine::Vector2 from, engine::Vector2 to);
  void ShowAll();

 private:
  struct Layer {
    engine::Ref<RollLayerBlueprint> blueprint;
    engine::Ref<engine::SceneObject> object;
    engine::Ref<engine::Mesh> mesh;
  };
  void StartWave();
  engine::Ref<engine::SceneObject> sheets;
  engine::Ref<RollingTool> rollingTool;
  std::vector<Layer> layers_;
};

}  // namespace RollmiraFlat
