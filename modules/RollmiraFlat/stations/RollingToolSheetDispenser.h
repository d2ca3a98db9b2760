#pragma once
// What stands beside the roll mat: the pile of sheets, and the creature with the rice.
#include "modules/RollmiraFlat/game/Jelly.h"
#include "modules/RollmiraFlat/stations/RollingArea.h"

namespace RollmiraFlat {

// Its upper sheet is drawn onto the mat. A tap brings the next kind up.
class RollingToolSheetDispenser : public Touchable {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Tick() override;
  engine::Ref<Touchable> TakeTouch(engine::Vector2 at) override;
  void MoveTouch(engine::Vector2 from, engine::Vector2 to) override;
  void EndTouch(engine::Vector2 at) override;

 private:
  enum class State { Idle, Pulled, AddingToWorkArea };
  engine::Ref<RollingArea> rollingArea;
  std::vector<engine::Ref<RollLayerBlueprint>> rollLayerBlueprints;
  engine::Ref<engine::SceneObject> topSheet;
  std::vector<engine::Ref<engine::SceneObject>> stacks;  // of the kinds that come next
  Jelly jelly_;
  engine::Vector2 taken_, pulled_;
  State state_ = State::Idle;
  size_t topLayerBlueprintIndex_ = 0;
  float size_ = 0, idleTime_ = 0;
};

// A hose with a face. It dips down, and leaves rice: a layer on the mat, or a ball at the shape machine.
class ShapeMachineHose : public Touchable {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  engine::Ref<Touchable> TakeTouch(engine::Vector2 at) override;
  void PressButton();

 private:
  engine::Routine SpawnRice();
  engine::Routine Dip(float from, float to, float seconds);
  engine::Ref<engine::SceneObject> end, splash;
  engine::Ref<RollingArea> rollingArea;  // none at the machine
  engine::Ref<RollLayerBlueprint> riceBlueprint;
  engine::Ref<Station> station;  // where a ball falls
  float depth = 3;
  Jelly jelly_;
  engine::Vector2 home_;
  float dip_ = 0;
  bool busy_ = false;
};

}  // namespace RollmiraFlat
