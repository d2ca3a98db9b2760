#pragma once
// A place to work at, where food can lie.
#include <span>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/render/Sprite.h"
#include "modules/Rollmira/game/Touchable.h"

namespace Rollmira {

class Food;

enum class StationType {
  None,
  Door,
  Cutting,
  HotPlate,
  RollMat,
  PlatePresentation,
  Fridge,
  RiceShaping,
  Serving,
  FoodShaping,
  FoodPreparation
};
inline std::span<const engine::EnumName> EnumNames(StationType) {
  static constexpr engine::EnumName names[] = {{"None", 0},
                                               {"Door", 1},
                                               {"Cutting", 2},
                                               {"HotPlate", 3},
                                               {"RollMat", 4},
                                               {"PlatePresentation", 5},
                                               {"Fridge", 6},
                                               {"RiceShaping", 7},
                                               {"Serving", 8},
                                               {"FoodShaping", 9},
                                               {"FoodPreparation", 10}};
  return names;
}

class Station : public Touchable {
 public:
  void Fields(engine::FieldVisitor& f) override { f("type", type), f("size", size); }
  engine::Ref<Touchable> TakeTouch(engine::Vector2) override { return nullptr; }
  virtual bool TakesFood() const { return true; }
  virtual bool GivesFood() const { return true; }
  virtual void ReceiveFood(Food& food, engine::Vector2 at);
  virtual void BringFood(Food& food, engine::Vector2 at) {
    ReceiveFood(food, at);
  }  // from the station before
  bool IsAt(engine::Vector2 at) const;
  engine::Vector2 Fit(engine::Vector2 at) const;  // the nearest place on it for the middle of some food

  StationType type = StationType::None;
  engine::Vector2 size;
};

class StationManager : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("stations", stations), f("subStations", subStations), f("worktop", worktop);
  }
  void Tick() override;
  // The board, the mat and the stove share the worktop.
  engine::Ref<Station> Selected() const { return subStations[selected_]; }
  size_t SelectedIndex() const { return selected_; }
  void SelectNext();  // what lies on the worktop stays on it
  engine::Ref<Station> StationAt(engine::Vector2 at) const;

 private:
  std::vector<engine::Ref<Station>> stations, subStations;
  engine::Vector2 worktop;
  size_t selected_ = 0;
};

// Brings the next one, whose picture it shows.
class StationButton : public Touchable {
 public:
  void Fields(engine::FieldVisitor& f) override { f("manager", manager), f("pictures", pictures); }
  void Tick() override;
  engine::Ref<Touchable> TakeTouch(engine::Vector2 at) override;
  int TouchOrder() const override { return 60; }

 private:
  engine::Ref<StationManager> manager;
  std::vector<engine::Ref<engine::Sprite>> pictures;  // one for each
  float scale_ = 1;
};

}  // namespace Rollmira
