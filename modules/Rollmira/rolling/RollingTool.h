#pragma once
// A finger rolls up what lies on the mat: straight, or from a corner to a cone. Let go too early, it unrolls.
#include <future>

#include "modules/Rollmira/rolling/FinishedRoll.h"
#include "modules/Rollmira/rolling/RollText.h"
#include "modules/Rollmira/rolling/RollingArea.h"
#include "modules/Rollmira/shaping/ShapePanelControls.h"
#include "modules/Rollmira/tools/Tool.h"
#include "toolkit/motion/Spring.h"
#include "toolkit/sound/SASource.h"
#include "toolkit/touch/STTouchProxy.h"

namespace Rollmira {

class RollingTool final : public Tool {
 public:
  using Vector2 = engine::Vector2;
  void Fields(engine::FieldVisitor& f) override;
  void LateSetup() override;
  bool IsInterestedInReceivingTouchFromStation(const STTouch&) override { return true; }
  void OnTouchStart(STTouch& touch) override;
  void OnTouchUpdate(STTouch& touch) override;
  void OnTouchEnd(STTouch& touch) override;
  void Select() override;
  void SelectedTick() override;
  void Deselect() override;

  bool IsRolling() const { return rollStatus_ != RollStatus::None; }
  void TriggerRollback();
  void GoingToAddLayer();  // it unrolls, and a finished roll makes room

 private:
  enum class RollStatus { None, Rolling, Completing, Rollback };
  // The rolling front, from one side of the sheet to the other; the flat rest lies to its left.
  struct Front {
    Vector2 from, to;
  };
  using Foods = std::vector<engine::Ref<Food>>;
  void OnTouch(const Toolkit::TouchList& touches);
  engine::Ref<ShapeToolGUI> PartOf(const STTouch& touch, bool holdsIt) const;
  Vector2 OnMat(Vector2 screen) const;
  void StartRolling(STTouch& touch);
  void Choose(Vector2 way);
  Vector2 Apex() const;
  float CompletionRate(Vector2 at) const;
  Front FrontAt(float rate) const;
  void ShowRoll(const Front& front);
  void SwallowFood(const Front& front);
  Foods Fillings() const;  // the largest first
  void FollowFinger(float seconds);
  void Squeeze(float seconds);
  void HintWhenIdle();
  void Complete();
  void Bake();
  void Reset();
  engine::Ref<RollingArea> rollingArea;
  std::vector<engine::Ref<ShapeToolGUI>> parts;
  engine::Ref<engine::MeshRenderer> roll_;
  std::future<Toolkit::FoodModel> model_;  // made while it rolls on by itself
  engine::Ref<STTouch> touch_, holdOutTouch_;
  engine::Ref<Food> holdOutFood_;
  engine::Ref<Toolkit::SASource> rolling_;
  RollStatus rollStatus_ = RollStatus::None;
  RollShape currentRollShape_ = RollShape::None;
  Vector2 start_, way_, finger_, corner_;
  Toolkit::Spring rate_;           // how far it is rolled up: 0 to 1
  float target_ = 0, anchor_ = 0;  // where the finger wants it, and what the spring hangs on
  float untilHint_ = 0;
  size_t nextHint_ = 0;
  float held_ = 0;        // seconds that the finger has pulled at the last stretch
  float clickTime_ = -1;  // of the squeeze when it clicks shut
  bool clicked_ = false;  // once for each pull
  FinishedRoll finished_;
};

// A pile of sheets. The upper one is drawn onto the mat; a tap brings the next kind up.
class RollingToolSheetDispenser final : public ShapeToolGUI {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void OnTouchStart(STTouch& touch) override;
  void OnTouchUpdate(STTouch& touch) override;
  void OnTouchEnd(STTouch& touch) override;
  void ShowHint() override { hintTime_ = 0.25f; }

 private:
  void ShowKind();
  engine::Ref<RollingArea> rollingArea;
  std::vector<engine::Ref<RollLayerBlueprint>> rollLayerBlueprints;
  engine::Ref<engine::Renderer> topSheet, nextSheet;
  size_t kind_ = 0;
  engine::Vector3 home_, grab_, pulled_, homeScale_;
  bool flies_ = false;
  float size_ = 1, hintTime_ = 0;
};

}  // namespace Rollmira
