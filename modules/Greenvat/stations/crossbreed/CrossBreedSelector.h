#pragma once
// Bags with seeds hang on a rope, one for each species that the child has had. They are drawn down or tapped
// for a seed; drawn aside, the row moves on, and has no end.
#include "engine/animation/Animation.h"
#include "modules/Greenvat/stations/crossbreed/CrossBreedSelectorRope.h"
#include "modules/Greenvat/touch/TouchSystem.h"

namespace Greenvat {

class CrossBreedSelector : public UpdateManagedBehaviour,
                           public ISetuppable,
                           public ITickable,
                           public ITouchReceiver {
 public:
  using Vector3 = engine::Vector3;
  static constexpr int BOXES_COUNT = 5;
  static constexpr float BOX_DISTANCE = 5;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  int GetPriortyLevel() const override { return 1; }
  void Tick() override;
  bool ShouldReceiveTouch(const Toolkit::STTouch& touch) override;
  void ReceiveTouch(Toolkit::STTouch& touch) override;
  int GetTouchPriority() const override { return 2; }
  CrossBreedSeed& GetSeed();
  const CrossBreedSelectorRope& Rope() const { return *rope; }

 private:
  size_t ChoosePartner() const;
  const PlantBlueprint& SpeciesAt(int index) const;
  void LoopBoxes();
  void LoopLeft();
  void LoopRight();
  void MoveSeeds(float seconds);

  engine::Ref<engine::SceneObject> selectorBoxPrefab, seedPrefab, selectorBoxParent, seedTarget;
  engine::Ref<CrossBreedSelectorRope> rope;
  std::vector<SeedRail> rails;
  std::vector<engine::Ref<engine::Animation>> bottleTapAnimation;  // when a seed drops in

  std::vector<const PlantBlueprint*> blueprints_;
  std::vector<engine::Ref<CrossBreedSelectorBox>> selectorBoxes_;  // from the left
  std::vector<engine::Ref<CrossBreedSeed>> seedPool_;
  HeldTouch panState_;
  Vector3 leftLoopPosition_, rightLoopPosition_;  // where who leaves at the other end comes in
  int leftLoopInt_ = 0, rightLoopInt_ = 0;        // and as which species
  float LOOP_DISTANCE = 19, sinceIntro_ = 0;
};

}  // namespace Greenvat
