/*
 * Declares the tool that turns touches on the mat into a roll. A status, a current shape and a
 * container of rolling data are kept as members, so they outlast a single touch callback. Others
 * drive it through its public triggers: the sheet pile calls TriggerRollback as a sheet sets off
 * for the mat and TriggerFinnishedRollJumpDown as that sheet comes down. CreateRoll gives a food
 * back to whoever passes it a configuration.
 */
#pragma once
// A finger rolls up what lies on the mat: straight from a side, or from a corner to a cone. Let go too early,
// it unrolls; else it rolls on by itself, and becomes a food.
#include "modules/Rollmira/rolling/ConeRollShape.h"
#include "modules/Rollmira/rolling/CylinderRollShape.h"
#include "modules/Rollmira/rolling/FinishedRoll.h"
#include "modules/Rollmira/rolling/RollingArea.h"
#include "modules/Rollmira/shaping/Shape.h"
#include "modules/Rollmira/shaping/ShapePanelControls.h"
#include "modules/Rollmira/sounds/RollingAudioController.h"
#include "modules/Rollmira/tools/Tool.h"
#include "toolkit/motion/Spring.h"
#include "toolkit/touch/STTouchProxy.h"

namespace Rollmira {

class RollingTool final : public Tool {
 public:
  enum class RollStatus { None, Rolling, Completing, Rollback, Completed, Animating };
  void Fields(engine::FieldVisitor& f) override;
  void LateSetup() override;
  // Says yes to any finger without looking at it, so a touch that gets this far may be anywhere,
  // not just on the mat.
  bool IsInterestedInReceivingTouchFromStation(const STTouch&) override { return true; }
  void OnTouchStart(STTouch& touch) override;
  void OnTouchUpdate(STTouch& touch) override;
  void OnTouchEnd(STTouch& touch) override;
  void SelectedTick() override;
  void Deselect() override;

  void RollingToolStationStart();
  void FoodAddedToTheScene(const Food& food);
  // The sheet pile passes false, at the start of a sheet's flight, before that sheet counts as a
  // layer.
  void TriggerRollback(bool releaseFoodPieces);
  void TriggerFinnishedRollJumpDown();  // it makes room on the mat
  void DoRollAnimation();               // the sheets roll up by themselves, and lie flat again
  engine::Ref<FoodInstance> CreateRoll(const RollConfiguration& configuration) const;
  // Follows the ref unchecked, so rollingArea has to be set before anybody asks.
  RollingArea& GetRollingArea() const { return *rollingArea; }

  // Public: the sheet pile calls it directly for its touch, pull, take-off and switch sounds.
  RollingAudioController audio;
  FoodExtrusionFoodShapeType debugShape = FoodExtrusionFoodShapeType::None;  // of all fillings

 private:
  using Part = engine::Ref<ShapeToolGUI>;
  // --- Fingers
  void OnTouch(const Toolkit::TouchList& touches);
  Part PartOf(const STTouch& touch, bool holdsIt) const;
  bool IsMatInUse() const;
  bool IsOnMat(const STTouch& touch) const;
  Vector3 OnMat(const STTouch& touch) const;
  Vector3 GetTouchDelta() const;
  void AddRollingPressure(STTouch& touch);
  void RemoveRollingPressure(const STTouch& touch, bool skippEnding);
  void UpdatePressurePoints();
  // Static, so it has no members of the tool at hand; the point and the time both come from the
  // caller.
  static bool UpdatePressure(RollingPressurePoint& point, float now);

  // --- Rolling
  IRollShape& Shape() const;
  void StartRolling(const Vector3& at);
  void GatherLayers();
  void GatherIngredients();
  void FollowFinger();
  void TickRollAnimation();
  void TickClickFinnish();
  void TickHints();
  void Bake();
  TransformState FinishedPose() const;
  void Reset();
  void ResetRollIngredients();
  void DisableIngredients();

  engine::Ref<RollingArea> rollingArea;
  engine::Ref<FoodExtrusionShapeInfoHub> insideShapesInfoHub;
  std::vector<Part> parts;  // the sheets and the rice button
  float rollSpeed = 2;
  Toolkit::SpringFeel rollSpring{.stiffness = 50, .damping = 10};
  // Mutable, since Shape() is const and yet gives out a reference through which a shape can be
  // changed.
  mutable CylinderRollShape cylinderRollShape_;
  mutable ConeRollShape coneRollShape_;
  bool doIdleHints = true, doStartHint = true;

  RollShape currentRollShape_ = RollShape::None;
  RollStatus rollStatus_ = RollStatus::None;
  engine::Ref<STTouch> holdOutTouch_, touch_;
  engine::Ref<Food> touchedFood_;
  RollingDataContainer rollingData_;
  Toolkit::Spring3D rollPos_;
  Vector3 targetRollPos_, targetSpringPos_, anchoredRollPos_, touchStartPos_;
  float rollClickTime_ = -1, rollClickFinnishTime_ = -1;
  bool rollClickFinnishReset_ = false, isPulling_ = false, havePlayerTouchStart_ = false;
  FinishedRoll finishedRoll_;
  float hintCountDown_ = 0, startHintTime_ = -1;
  size_t nextHint_ = 0;
  Vector3 rollAnimationStart_, rollAnimationEnd_;
  float rollAnimationTime_ = -1;
  bool firstTimeOpen_ = true;
};

}  // namespace Rollmira
