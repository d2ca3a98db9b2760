#pragma once
// The shape machine as a tool: gives the fingers to its parts, knows how it is set, and makes food of what
// came out of its nose: long pieces, whole shapes, and rice from its hose.
#include "modules/Rollmira/shaping/ShapeMesh.h"
#include "modules/Rollmira/shaping/ShapePanelControls.h"
#include "modules/Rollmira/sounds/ShaperToolAudioController.h"
#include "modules/Rollmira/tools/Tool.h"

namespace Rollmira {

class ShapeCanvas;
class ShapeMachine;
class ShapeMachineExtruder;
class ShapeMachineHose;

class ShaperTool final : public Tool {
 public:
  using Instance = engine::Ref<FoodInstance>;
  using STTouchState = Toolkit::STTouchState;
  void Fields(engine::FieldVisitor& f) override;
  void LateSetup() override;
  void SelectedTick() override;
  void Select() override;
  void Deselect() override;
  bool IsInterestedInReceivingTouchFromStation(const STTouch& touch) override;
  void OnTouchStart(STTouch& touch) override;
  void OnTouchUpdate(STTouch& touch) override;
  void OnTouchEnd(STTouch& touch) override;

  // --- How it is set
  void PerformAction(ShapeProperty property, STTouchState state);
  void ShapePanelTouchFromUnperformingAction(ShapeProperty property, STTouchState state);
  ShapePropertyInfo* GetShapePropertyInfo(ShapeProperty property);
  void SetShapeProperty(ShapeProperty property, float value);
  void SetSelectedShape(const FoodExtrusionShapeInfo& shape);
  const Rollmira::Shape& GetSelectedShape() const { return currentShape_; }
  int ShapeVersion() const { return shapeVersion_; }  // another one for each change
  // The child drew a hole of its own. False: nothing would fit through it.
  bool SetShapePoints(const std::vector<engine::Vector2>& points);

  // --- What it does
  bool Shape(float strengthFactor);  // false: without food
  void UnpressShape();
  void CutShape();
  void ReleaseSuctionedFood();
  void SpawnFoodThroughHose(const engine::Ref<FoodBlueprint>& blueprint);
  void CancelRiceSpawn();

  bool HasFullyExtruded() const;
  bool IsShaping() const;

  engine::Ref<ShapeMachine> shapeMachine;
  engine::Ref<ShapeMachineExtruder> shapeMachineExtruder;
  engine::Ref<ShapeMesh> shapeMesh;
  engine::Ref<ShapeCanvas> shapeCanvas;
  engine::Ref<FoodExtrusionShapeInfoHub> shapeInfoHub;
  ShaperToolAudioController audio;

 private:
  engine::Ref<ShapeToolGUI> PartOf(const STTouch& touch, bool holdsIt) const;
  void ExtrudeShape(STTouchState state);
  void SpawnFullShape(STTouchState state);
  void SpawnRice(STTouchState state);
  bool PressShape(float strengthFactor);
  void PressShapeAction(float strengthFactor);
  void PressRice();
  void CreateFoodInstance();
  void CreateFullFoodInstance();
  Instance MakePiece(const engine::Ref<Toolkit::FoodMesh>& body);
  void PushOthersAway(const Food& piece, const Vector3& from) const;
  void Sound(bool hasFood);
  engine::Ref<ShapeMachineHose> hose;
  std::vector<ShapePropertyInfo> shapeProperties;
  std::vector<engine::Ref<ShapeToolGUI>> shapeToolGUIs_;
  Rollmira::Shape currentShape_;
  Instance foodInstance_;  // what is being shaped
  float fullyExtrudedTime_ = 0, shapingTime_ = -1, pressedShapeTime_ = -1;
  int shapeVersion_ = 0;
  int64_t lastPressedShapeFrameCount_ = -2;
  // A tap on a button goes on until something came out.
  bool keepPressingFullShape_ = false, generatedFullShapeFromAction_ = false, keepPressingRiceSpawn_ = false,
       generatedRiceFromButton_ = false, suctionedFoodWantsTouch_ = false;
};

}  // namespace Rollmira
