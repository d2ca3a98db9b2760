#pragma once
// What grows in a pot: a bottom, middles, and the plant's own head on top. A new piece comes with each level,
// by the clock or by water.
#include <memory>

#include "modules/Greenvat/figure/CharacterFigure.h"
#include "modules/Greenvat/loop/UpdateManager.h"
#include "modules/Greenvat/pots/PottedPlantSegment.h"
#include "modules/Greenvat/sound/SceneAudioHub.h"
#include "modules/Greenvat/touch/TouchSystem.h"

namespace Greenvat {

class CharacterPlant;

class PottedPlant : public UpdateManagedBehaviour,
                    public ISetuppable,
                    public ITickable,
                    public ITouchReceiver {
 public:
  using Vector3 = engine::Vector3;
  enum class State { None, Growing, Idle };
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  int GetPriortyLevel() const override { return 1; }
  void Tick() override;
  void OnFocus(bool focused) override;
  // Pokes it, and leaves the finger to others.
  bool ShouldReceiveTouch(const Toolkit::STTouch& touch) override;
  void ReceiveTouch(Toolkit::STTouch&) override {}
  int GetTouchPriority() const override { return 2; }

  bool HasPlant() const { return figure_ != nullptr; }
  size_t Id() const { return static_cast<size_t>(potID); }
  void PotPlantID(int32_t plantID, int32_t count);  // a new one
  void Water(float waterValue) { _wateringValue += waterValue; }
  void Grow();
  // Seconds waited for the next piece, and how many it takes.
  engine::Vector2 SecondsLeftToGrowNextSegment() const;
  bool HasReachedMaxGrowth() const;

 private:
  PotSaveData& Save() const;
  void Plant(const PlantSaveData& plant);
  void RemoveCurrentPlant();
  void AddNewSegment();
  size_t NextMiddleSegment();
  void PopulateSegmentWithAccessories(engine::SceneObject& segment);
  void PerformGrow();
  void GrowTop(float seconds);
  void ApplySilhouette();
  void Interact();
  void PokeSegmentAtPos(const Vector3& position);
  size_t SegmentCount() const { return segments.size() + (HasPlant() && hasTop_ ? 1 : 0); }

  int potID = 0;
  engine::Ref<engine::SceneObject> growingPivot, bottomSegment;
  std::vector<engine::Ref<engine::SceneObject>> middleSegments;
  float segmentHeight = 2.2f;

  State _state = State::None;
  engine::Color leaf_;
  std::vector<int> pattern_;
  std::vector<int32_t> grows_;               // what its creature has at its sides and on top, each as often
  std::unique_ptr<CharacterFigure> figure_;  // its head
  std::vector<std::unique_ptr<PottedPlantSegment>> segments;  // the bottom first, then upwards
  engine::RandomSource random{0};
  SceneAudioHub::Source _movementLoop;
  float _growTime = -1, _wateringValue = 0, topScale_ = 0, time_ = 0;
  bool _endPrepareGrow = false, hasTop_ = false;
};

}  // namespace Greenvat
