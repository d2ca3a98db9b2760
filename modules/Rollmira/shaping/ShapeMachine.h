#pragma once
// The machine that eats food from the bowl on its head and squeezes it out of its nose in a chosen shape: as
// a long piece, cut where the child likes, or as a whole one. It has a face and moods.
#include "modules/Rollmira/food/FoodInstance.h"
#include "modules/Rollmira/shaping/Extruder.h"
#include "modules/Rollmira/shaping/ShapePanelControls.h"
#include "modules/Rollmira/sounds/AudioHub.h"
#include "modules/Rollmira/tools/Tool.h"
#include "toolkit/motion/Spring.h"
#include "toolkit/sound/SASource.h"

namespace Rollmira {

class ShapeMachineHose;

// The hole, and what comes out of it.
struct FoodExtrusionShapeInfo {
  FoodExtrusionFoodShapeType type = FoodExtrusionFoodShapeType::None;
  engine::Ref<Toolkit::FoodMesh> body;
  void Fields(engine::FieldVisitor& f) { f("type", type), f("body", body); }
};

class ShapeMachine final : public Toolkit::MasterBehaviour {
 public:
  using Vector3 = engine::Vector3;
  using Instance = engine::Ref<FoodInstance>;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void SetSelectedShape(const FoodExtrusionShapeInfo& shape);
  void Press(bool pressed) { pressed_ = pressed; }   // a whole shape, as soon as it was held a moment
  void Extrude(float speed) { extruding_ = speed; }  // 0 to 1
  void SetShape(float girth, float twist);
  void CutShape();
  void Leave();  // what hangs there falls

  // --- For its face
  bool HasFood() const { return bar_ || !BowlFoods().empty(); }
  int GetFoodCount() const { return static_cast<int>(BowlFoods().size()); }
  bool IsShaping() const { return works_ && !hungry_; }
  bool IsAskedWithoutFood() const { return works_ && hungry_; }
  bool IsLoading() const { return pressedTime_ > 0; }  // a whole shape
  bool HasExtruded() const { return bar_ && extruded_ > 0; }
  bool HasFullyExtruded() const { return bar_ && extruded_ >= length_; }
  float Girth() const { return girth_; }
  float Twist() const { return twist_; }

 private:
  std::vector<engine::Ref<Food>> BowlFoods() const;
  Instance TakeFromBowl();
  Instance Shaped(const FoodInstance& food, float length, float girth, float twist,
                  const Vector3& turn) const;
  void StepExtruding(float speed);
  void StepPressing();
  void PlaceBar();
  void Release(const Instance& food);
  void Sound(bool works);
  engine::Ref<engine::SceneObject> bowl, nozzleTransform, vibrationGroup;
  engine::Ref<ShapeMachineExtruder> extruder;
  engine::Ref<ShapeMachineControlPanel> controlPanel;
  float bowlRadius = 0.55f;
  FoodExtrusionShapeInfo shape_;
  Instance bar_;
  engine::Ref<Toolkit::SASource> loop_;
  Toolkit::Spring shake_;
  Vector3 home_;
  float girth_ = 0.5f, twist_ = 0, extruding_ = 0, length_ = 0, extruded_ = 0, hanging_ = 0, pressedTime_ = 0;
  float untilSmoke_ = 0;
  bool pressed_ = false, works_ = false, hungry_ = false, worked_ = false;
};

// Gives the fingers to the machine's controls.
class ShaperTool final : public Tool {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void LateSetup() override;
  bool IsInterestedInReceivingTouchFromStation(const STTouch& touch) override;
  void OnTouchStart(STTouch& touch) override;
  void OnTouchUpdate(STTouch& touch) override;
  void OnTouchEnd(STTouch& touch) override;
  void Select() override;
  void Deselect() override;

  void PerformAction(ShapeProperty property, Toolkit::STTouchState state);
  void ShapePanelTouchFromUnperformingAction(ShapeProperty property, Toolkit::STTouchState state) const;
  ShapePropertyInfo* GetShapePropertyInfo(ShapeProperty property);
  void SetShapeProperty(ShapeProperty property, float value);
  void CutShape() { shapeMachine->CutShape(); }
  void SpawnFoodThroughHose(const engine::Ref<FoodBlueprint>& blueprint);
  void CancelRiceSpawn();
  void SelectedTick() override;

 private:
  void PressRice();
  engine::Ref<ShapeToolGUI> PartOf(const STTouch& touch, bool holdsIt) const;
  engine::Ref<ShapeMachine> shapeMachine;
  engine::Ref<ShapeMachineHose> hose;
  std::vector<ShapePropertyInfo> shapeProperties;
  std::vector<engine::Ref<ShapeToolGUI>> parts_;
  // A tap on the rice button goes on until one scoop came out.
  bool keepPressingRiceSpawn_ = false, generatedRiceFromButton_ = false;
};

// A drum with the shapes; the one in front is taken.
class ShapePanelShapeSelector final : public ShapeToolGUI {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void OnTouchStart(STTouch& touch) override;
  void OnTouchUpdate(STTouch& touch) override;
  void OnTouchEnd(STTouch& touch) override;

 private:
  engine::Ref<ShapeMachine> shapeMachine;
  engine::Ref<engine::SceneObject> drum;  // with a child for each shape, in their order
  std::vector<FoodExtrusionShapeInfo> shapes;
  int shapeIndex_ = 0;
  float touchRot_ = 0, turned_ = 0;
};

}  // namespace Rollmira
