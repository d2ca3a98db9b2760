#pragma once
// What grows in a pot: a bottom, the plant itself on top, and ever more pieces of stem in between. A new one
// comes with each level, by the clock or by water. Nothing of its shape is kept: it always grows the same way
// from the same plant in the same pot.
#include <memory>

#include "modules/Greenvat/game/UpdateManager.h"
#include "modules/Greenvat/pots/PlantDNA.h"
#include "modules/Greenvat/pots/PottedMaterials.h"
#include "modules/Greenvat/pots/PottedPlantInteractedObject.h"
#include "modules/Greenvat/pots/PottedPlantSegment.h"
#include "modules/Greenvat/saves/ApplicationDataManager.h"
#include "modules/Greenvat/sounds/SceneAudioHub.h"
#include "modules/Greenvat/touch/TouchSystem.h"

namespace Greenvat {

class PottedPlant : public UpdateManagedBehaviour,
                    public ISetuppable,
                    public ITickable,
                    public ILateTickable,
                    public ITouchReceiver {
 public:
  using Vector3 = engine::Vector3;
  enum class State { None, Growing, Idle };
  PottedPlant();
  ~PottedPlant() override;
  void Fields(engine::FieldVisitor& f) override { f("potID", potID), f("growingPivot", growingPivot); }
  void Setup() override;
  int GetPriortyLevel() const override { return 1; }
  void Tick() override;
  void LateTick() override;
  void OnFocus(bool focused) override;
  // Pokes it, and leaves the finger to others.
  bool ShouldReceiveTouch(const Toolkit::STTouch& touch) override;
  void ReceiveTouch(Toolkit::STTouch&) override {}
  int GetTouchPriority() const override { return 2; }

  bool HasPlant() const { return blueprint_ != nullptr; }
  size_t Id() const { return static_cast<size_t>(potID); }
  void AwaitNewPlant() { state_ = State::None; }    // until then it grows no more
  void PotPlantID(int32_t plantID, int32_t count);  // a new one, that has earned so many pieces
  void Water(float waterValue) { wateringValue_ += waterValue; }
  void Grow();
  // Seconds waited for the next piece, and how many it takes.
  engine::Vector2 SecondsLeftToGrowNextSegment() const;
  bool HasReachedMaxGrowth() const;
  PottedPlantSegment* GetSegment(const PottedPlantSegment& segment, int diff) const;  // so many above; none

 private:
  PotSaveData& Save() const;
  bool Plant(int32_t plantID);
  void RemoveCurrentPlant();
  int32_t ComputeMaxGrowHeight();
  void SetGrowthProgress(int32_t growthProgress);
  void UpdateGrowthProgressBasedOnTime();
  void PerformGrow();
  void AnimateGrowth(size_t newIndex);
  void AddNewSegment();
  const engine::SceneObject& TemplateOf(size_t count);
  void PopulateSegmentWithAccessories(PottedPlantSegment& segment);
  const AccessoryBlueprint* MostWanted(const PottedPlantSegment& segment);
  void AttachPrefilled(PottedPlantSegment& segment);
  void AttachAccessory(PottedPlantSegment& segment, const AccessoryBlueprint& accessory,
                       AttachmentPoint& point, uint32_t seed);
  void ApplySilhouette() const;
  void AnimateSilhouette(float seconds);
  void InteractionTick(float seconds);
  void PokeSegmentAtPos(const Vector3& position) const;
  PottedPlantSegment* PositionToSegment(const Vector3& position, float minDist) const;  // in the plane
  void Track(const std::string& event, const std::vector<std::string>& more = {}) const;

  int potID = 0;
  engine::Ref<engine::SceneObject> growingPivot;

  const PlantBlueprint* plantBlueprint_ = nullptr;
  const PottedPlantBlueprint* blueprint_ = nullptr;
  PlantSaveData plantSaveData_;
  PlantDNA plantDNA_, potDNA_;
  PottedMaterials materialCache_;
  std::vector<std::unique_ptr<PottedPlantSegment>> segments;  // the bottom first, then upwards
  std::vector<std::unique_ptr<PottedPlantInteractedObject>> interactedObjects_;
  engine::RandomSource random_{0};
  SceneAudioHub::Source movementLoop_;
  State state_ = State::None;
  int32_t maxPottedPlantGrowHeight_ = 0;
  uint32_t eyeSeed_ = 1;
  float growTime_ = -1, wateringValue_ = 0, sillhoueteAnimationTime_ = -1;
  bool endPrepareGrow_ = false;
};

}  // namespace Greenvat
