#pragma once
// The machine that eats food from its box and squeezes it out in a chosen shape: as a long piece, cut where
// the child likes, or as a whole one. It has a face and moods.
#include "engine/render/Renderer.h"
#include "modules/RollmiraFlat/food/Extrusion.h"
#include "modules/RollmiraFlat/food/Food.h"
#include "modules/RollmiraFlat/stations/Station.h"

namespace RollmiraFlat {

enum class ShapeProperty {
  None,
  Girth,
  Twist,
  SpawnFullShape,
  ShapingMode,
  SpawnRice,
  ExtrudeShape,
  ExtrusionSpeed
};
std::span<const engine::EnumName> EnumNames(ShapeProperty);
enum class ShapeMachineState { None, Idle, Sleeping, Happy, Extruding, Extruded, NoFood, Blink, Wink };

// What comes out of the machine hangs here until it is cut off.
class ShapeMachineNozzle : public FoodPlace {
 public:
  void ReceiveFood(Food& food, engine::Vector2 at) override { food.LieOn(*this, Owner(), at); }
  bool GivesFood() const override { return false; }
  int FoodOrder() const override { return Order::kCounter + 2; }  // behind the machine
};

class ShapeMachine : public Station {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Tick() override;
  void OnStationStart() override;
  void ReceiveFood(Food& food, engine::Vector2 at) override;   // into the box, or on the table
  void SetShapeProperty(ShapeProperty property, float value);  // from 0 to 1; to hold a button is 1
  void SetSelectedShape(const FoodExtrusionShapeInfo& shape);
  void CutShape();
  ShapeMachineState State() const { return state_; }
  float Girth() const { return girth_; }

 private:
  std::vector<engine::Ref<Food>> BoxFoods() const { return Food::Below(*box); }
  engine::Ref<Food> TakeFromBox();  // the food as it was; none when the box is empty
  bool LoadBar();
  void Extrude(float speed);
  void PressShape();
  void Release(Food& food);
  void SetState(ShapeMachineState state);
  void ChooseState();
  engine::Ref<engine::SceneObject> box, body;
  engine::Ref<ShapeMachineNozzle> nozzle;
  FoodExtrusionShapeInfo shape_;
  engine::Ref<Food> bar_;
  Jelly jelly_;
  ShapeMachineState state_ = ShapeMachineState::Sleeping;
  float girth_ = 0.5f, twist_ = 0, extruding_ = 0, pressed_ = 0;  // the controls
  float length_ = 0, extruded_ = 0, hanging_ = 0, pressedTime_ = 0, stateTime_ = 0;
  bool worked_ = false, hungry_ = false;
};

// Eyes that follow the finger, lights that glow, and the mouth.
class ShapeMachineExtruder : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Tick() override;

 private:
  void ShowEyes(ShapeMachineState state);
  engine::Ref<ShapeMachine> shapeMachine;
  std::vector<engine::Ref<engine::SpriteRenderer>> eyes, lights;
  std::vector<engine::Ref<engine::SceneObject>> pupils;
  engine::Ref<engine::SceneObject> mouth;
  engine::Ref<engine::Sprite> openEye, happyEye, shutEye;
  float untilBlink_ = 2, untilBubble_ = 0;
};

}  // namespace RollmiraFlat
