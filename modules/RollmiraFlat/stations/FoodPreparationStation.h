#pragma once
// The counter from which the tools are entered, and the door where everything begins.
#include "modules/RollmiraFlat/game/Jelly.h"
#include "modules/RollmiraFlat/stations/Station.h"

namespace RollmiraFlat {

class Fridge;

// A tool that stands there, small. A tap enters it, and so does food that is dropped on it.
class ToolGUISelectStation : public Touchable {
 public:
  void Fields(engine::FieldVisitor& f) override { f("stationType", stationType), f("size", size); }
  void Tick() override;
  engine::Ref<Touchable> TakeTouch(engine::Vector2 at) override;
  void EndTouch(engine::Vector2 at) override;
  bool IsAt(engine::Vector2 at) const;
  void Select(const engine::Ref<Food>& selectionFood);
  void Remind() { jelly_.Push(3); }

 private:
  StationType stationType = StationType::None;
  engine::Vector2 size{3, 2.2f};
  Jelly jelly_;
  float grown_ = 1;
};

class FoodPreparationStation : public Station {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Tick() override;
  bool TakesFood() const override { return true; }
  void ReceiveFood(Food& food, engine::Vector2 at) override;

 private:
  std::vector<engine::Ref<ToolGUISelectStation>> stationSelection;
  float untilReminder_ = 4;
  size_t reminded_ = 0;
};

// On the first visits the way home shows late, and the tray opens by itself.
class DoorStation : public Station {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void OnStationStart() override;
  void OnStationEnd() override;

 private:
  void Remind();
  engine::Ref<Fridge> fridge;
  int tutorialShowCount = 3;
  float delayToShowHomeButton = 10, delayToOpenFridge = 20, fridgeFoodReminder = 15;
  float timeAtStation_ = 0;
  int foodReminderCount_ = 0;
  bool isTutorialPending_ = false;
};

}  // namespace RollmiraFlat
