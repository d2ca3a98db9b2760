#pragma once
// The button beside the mat: press it, and the hose comes down and leaves a layer of rice.
#include <functional>

#include "modules/Rollmira/rolling/RollingArea.h"
#include "modules/Rollmira/shaping/ShapePanelControls.h"

namespace Rollmira {

class ShapeMachineHose;

// Shakes a part of something for a moment. What is below 0 has its usual value.
class RollingToolRattleObject final : public Toolkit::SubComponent {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Tick() override;
  void Rattle(float intensity = -1, float frequency = -1, float angle = -1, float duration = -1);
  engine::Ref<engine::SceneObject> rattlePivot, rattleShadowPivot;

 private:
  float rattleDefaultIntenisty = 1, rattleDefaultFrequency = 20, rattleDefaultAngle = 5,
        rattleDefaultDuration = 0.2f, shadowDefaultDistance = 0.005f;
  engine::Quaternion home_;
  engine::Vector3 shadowHome_;
  float time_ = -1, intensity_ = 1, frequency_ = 20, angle_ = 5, duration_ = 0.2f, randomOffset_ = 0;
};

// The heap of rice that spreads over what lies on the mat.
class RollingToolRiceSplash final : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void DoRiceSplash(std::function<void()> onRiceSplashEnd);
  bool IsUsing() const { return animationTime_ >= 0; }

 private:
  engine::Ref<RollingArea> rollingArea;
  engine::Ref<engine::Renderer> heap;
  std::function<void()> riceSplashEnd_;
  engine::Vector3 scale_;
  float animationTime_ = -1;
};

class RollingToolRiceButton final : public ShapePanelControlButton {
 public:
  RollingToolRiceButton() { isRollToolRiceButton = true; }
  void Fields(engine::FieldVisitor& f) override;
  void Init() override;
  void Tick() override;
  void OnTouchStart(STTouch& touch) override;
  void OnTouchUpdate(STTouch& touch) override;
  void OnTouchEnd(STTouch& touch) override;
  void ShowHint() override { buttonHintRattle.Rattle(); }
  bool IsUsing() const override;

 private:
  void OnHoseSpawnRice();
  engine::Ref<RollingArea> rollingArea;
  engine::Ref<ShapeMachineHose> hose;
  engine::Ref<RollingToolRiceSplash> riceSplash;
  engine::Ref<RollLayerBlueprint> riceBlueprint;
  engine::Ref<engine::SceneObject> buttonBoxShadowPivot;
  engine::Vector3 shadowScale_;
  engine::Curve buttonBoxTiltShadowScaleCurve = engine::Curve::Linear(1, 1);
  RollingToolRattleObject buttonTiltRattle, buttonHintRattle;
};

}  // namespace Rollmira
