#pragma once
// The roll mat: what is laid on it, and the food that lies on that. It keeps the food on the mat, and lifts
// it as the pile gets higher.
#include "modules/Rollmira/rolling/JumpWave.h"
#include "modules/Rollmira/rolling/RollLayer.h"
#include "toolkit/loop/MasterBehaviour.h"

namespace Rollmira {

class RollingArea final : public Toolkit::MasterBehaviour {
 public:
  using Blueprint = engine::Ref<RollLayerBlueprint>;
  using Layers = std::vector<RollLayerObject>;
  using Vector3 = engine::Vector3;
  using Bounds = engine::Bounds;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void OnStationUpdate();

  // --- The layers, the lowest first
  void AddRollLayer(const Blueprint& blueprint, bool animate);
  void GoingToAddLayer(const Blueprint& blueprint);  // the lowest ones make room
  void TriggerPhysicsPlaneShift(const Blueprint& blueprint);
  void ClearLayers();
  bool HaveLayers() const { return !activeRollLayers_.empty(); }
  const Layers& GetRollLayers();  // and forgets that they have changed
  bool LayersChanged() const { return layersChanged_; }
  float GetCurrentTopHeight() const;
  Vector3 GetLayersTopPos() const;

  Bounds GetSheetBounds() const;  // where sheets lie
  Bounds GetRollBounds() const;   // of the mat
  Bounds GetFoodMoveBounds(const Food& food) const;

  void PlaySmoke(const Vector3& place) const;
  void StartWave();
  engine::Ref<engine::SceneObject> rollRoot;

 private:
  void ActivateRollLayer(const Blueprint& blueprint, bool animate);
  void RemoveLowestLayer();
  void SettleLayers();
  void ReturnFoodBesideMat() const;
  void PushFoodFromRim() const;
  void LimitArea() const;
  engine::Vector2 rollBounds{1.5f, 1.1f};
  float maxHeight = 0.05f;
  float ingredientsAreaLimit = 1;  // 0: none
  Layers activeRollLayers_, deSpawningRollLayers_;
  bool layersChanged_ = true;
  float currentHeight_ = 0, newHeight_ = 0, currentFakePhysicsHeight_ = 0;
  RollToolIngredientsJumpWave jumpWave_;
};

}  // namespace Rollmira
