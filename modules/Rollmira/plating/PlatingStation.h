/*
 * Declares the station that owns the scene parts for plating: grid, turning plate, plate switching
 * and the guides shown while dragging. The tool and the dragger reach these parts through its
 * public members.
 */
#pragma once
#include "engine/render/Material.h"
#include "modules/Rollmira/plating/FoodGrid.h"
#include "modules/Rollmira/stations/Station.h"

namespace Rollmira {

class PlateSwitching;
class PlatingFoodAccessoryManager;
class PlatingTool;
class RotationGUI;
class SelectionGUI;
class SpinningPlate;

// Where food is arranged on a plate.
class PlatingStation final : public Station {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Init() override;
  void Setup() override;
  void OnStationStart() override;
  void OnStationEnd() override;
  bool CanAddFoodToPlate() const;
  // Within reach over the plate.
  Vector3 ClampPos(const Vector3& position) const;

  engine::Ref<FoodGrid> mainFoodGrid;
  engine::Ref<SpinningPlate> spinningPlate;
  engine::Ref<PlateSwitching> plateSwitching;
  engine::Ref<PlatingFoodAccessoryManager> accessoryManager;
  engine::Ref<RotationGUI> rotationGui;
  engine::Ref<engine::Material> lineGuiMaterial;
  // The line's pattern offset wraps lineUvSpeed times a second. The heights are measured from the
  // grid's middle, not from the world's origin.
  float lineUvSpeed = 2, minHeight = 0.1f, maxHeight = 1.4f;
  // Filled by Init; must hold at least one ring before the tool asks for one.
  std::vector<engine::Ref<SelectionGUI>> selectionGuiPool;

 private:
  void OnStationSelect();
  engine::Ref<engine::SceneObject> selectionGuiPrefab;
};

}  // namespace Rollmira
