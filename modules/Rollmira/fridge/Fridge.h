/*
 * Declares the rows and the drum that holds them. A row passes questions and reactions on to its
 * boxes, while the fridge selects one row, sends touches to it and turns the drum by whole rows.
 * Touches and station changes set target angles and timers, and the per-frame steps read these to
 * place the drum, the door and the body.
 */
#pragma once
// Where raw food comes from: a drum of rows that a finger turns, behind a glass door.
#include "modules/Rollmira/fridge/FoodBox.h"
#include "modules/Rollmira/tools/ToolGUI.h"
#include "toolkit/motion/Curves.h"
#include "toolkit/sound/SASource.h"

namespace Rollmira {

class FridgeRow final : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override { f("isVegan", isVegan); }
  void OnRowSelect(bool selected);
  void Refill();
  void HighlightFood();
  void ReactToRotation(float rotation);
  engine::Ref<FoodBox> FoodTypeToFoodBox(const FoodBlueprint& type) const;
  engine::Ref<FoodBox> RayToFoodBox(const engine::Ray& ray) const;
  // The box that takes it back, which has it then.
  bool WantsToReceiveTrayFood(TrayFood& trayFood);
  // A row stays in vegan mode unless its data says otherwise.
  bool isVegan = true;

 private:
  const std::vector<engine::Ref<FoodBox>>& Boxes() const;
  // Filled by the const Boxes(), hence mutable.
  mutable std::vector<engine::Ref<FoodBox>> boxes_;
  bool isPendingToRefill_ = false;
};

class Fridge final : public ToolGUI {
 public:
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void LateSetup() override;
  void Tick() override;
  void PressOnToolGUI(STTouch* touch) override;
  void OnStationUpdate() override;
  void OnStationEnd() override;

  void IncreaseRow(int delta);
  void ReactToImpact(float delay, float strength);
  void HighlightFoods();
  // Just the resting value of -2 without a touch counts as still; -1 means a settling is about to
  // begin.
  bool IsScrolling() const { return settleTime_ >= -1 || touch_; }
  bool HasTouch(const STTouch& touch) const { return touch_ == &touch; }
  bool WantsToReceiveReleasedTrayFood(TrayFood& trayFood, STTouch& touch);
  // By the blueprint: foods that guests have no opinion on share a FoodType.
  void SelectRowWithFoodType(const FoodBlueprint& type);

 private:
  using Curve = Toolkit::Vector3AnimationCurve;
  void SetFridgeSelected(bool selected);
  void OpenDoor();
  void CloseDoor(float speed);
  bool IsNonRawFoodOverScene() const;
  void OnTouchStart(STTouch& touch);
  void OnTouchUpdate(STTouch& touch);
  void OnTouchEnd(STTouch& touch, bool canceled);
  void DecideTouch(STTouch& touch);
  bool TakeFood(STTouch& touch);  // where it began
  void PassToStation(STTouch& touch);
  void TickDrum();
  void PlaceRows();
  void TickDoor();
  float ExtraTurn();
  void TickBody();
  int RowCount() const { return static_cast<int>(rows_.size()); }
  // Needs a row in the list and an index within it, which IncreaseRow keeps by its modulo.
  FridgeRow& SelectedRow() const { return *rows_[static_cast<size_t>(selectedRow_)]; }
  engine::Ref<engine::SceneObject> rotationPivot, rowsPivot, doorGlassPivot, body;
  engine::Ref<engine::Collider3D> touchTopArea, touchBottomArea, touchLeftWheelArea, touchRightWheelArea;
  std::vector<engine::Ref<FridgeRow>> rows_;
  engine::Ref<STTouch> touch_;
  int selectedRow_ = 0;
  // All in degrees. The target is a sum of steps and may go beyond a full turn.
  float currentRot_ = 0, targetRot_ = 0, touchRot_ = 0, touchDeltaAngle_ = 0, activeRowRot_ = 0;
  float settleTime_ = -1, settleStart_ = 0;  // -1: begins; -2: it rests
  // Open and selected at the start, so that the first deselection in LateSetup really closes the
  // door.
  bool isWaitingToDecide_ = false, isDoorOpen_ = true, isSelected_ = true, isRefillPending_ = false;
  // Null until the door first moves; TickDoor reads it just while doorTime_ is not negative.
  const Curve* doorCurve_ = nullptr;
  float doorTime_ = -1, doorSpeed_ = 1, doorStart_ = 0, doorEnd_ = 0, doorAngle_ = 0;
  float pressTime_ = -1, releaseTime_ = -1, impactTime_ = -1, impactDelay_ = -1, impactStrength_ = 1;
  // On top of where the drum is: pressed, shaken, and swung by the door.
  float pressTurn_ = 0, pressTurnTime_ = -1, impactTurn_ = 0, tumble_ = 0, tumbleStart_ = 0, tumbleEnd_ = 0;
  // Null when the door closes quickly, and then tumble_ keeps its value.
  const Curve* tumbleCurve_ = nullptr;
  Vector3 doorHome_, bodyHome_, pressOffset_;
  int openId_ = -1, touchStartId_ = -1, touchEndId_ = -1;
  engine::Ref<Toolkit::SASource> hum_, rolling_;
};

}  // namespace Rollmira
