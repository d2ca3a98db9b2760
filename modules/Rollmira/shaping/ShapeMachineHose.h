#pragma once
// A little creature at the end of a hose. It gives rice while it is pulled, poked or asked to by a button; at
// the roll mat it dips down and leaves the rice there.
#include <functional>

#include "engine/physics2d/Joints2D.h"
#include "modules/Rollmira/food/FoodBlueprint.h"
#include "modules/Rollmira/shaping/ShapePanelControls.h"
#include "modules/Rollmira/touch/TouchableSubComponent.h"
#include "toolkit/bodies/living/OverClips.h"
#include "toolkit/ropes/LinkChain.h"

namespace Toolkit {
class LivingBody;
}

namespace Rollmira {

class ShapeMachineHose;

// What it hangs on: links on springs, and above them a hose that lies along a spline and follows the panel.
class Hose final : public TouchableSubComponent {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void LateTick() override;
  void AnimateBulge();

 private:
  engine::Ref<engine::SceneObject> chainPhysicsPivot, fakePhysicsPivot, attachmentPivot;
  engine::Ref<Toolkit::RudizazevaSpline> fakePhysicsPath;
  Toolkit::LinkChain chain_;
  Toolkit::HoseBulge bulge_;
  engine::Vector3 localToControlPanelPos_, offset_;
};

class HoseEnd final : public TouchableSubComponent {
 public:
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void OnTouchStart(Toolkit::STTouch& touch) override { StartPull(&touch); }
  void OnTouchUpdate(Toolkit::STTouch&) override { Pull(); }
  void OnTouchEnd(Toolkit::STTouch& touch) override { EndPull(&touch); }
  Vector3 TouchToPosition(const Toolkit::STTouch* touch) const;

  void PressShape();
  void UnpressShape();
  void SpawnFood() { spawnTime_ = 0; }
  void PressButton() { isPressingButton_ = true; }
  void AddForce(engine::Vector2 force) { force_ = force_ + force; }
  const Vector3& OriginalPosition() const { return originalPosition_; }

  engine::Ref<engine::Rigidbody2D> rigidbody;  // none where it only dips
  engine::Ref<engine::SceneObject> chainPivot, holePivot, foodPivot;

 private:
  ShapeMachineHose& TheHose() const;
  void StartPull(Toolkit::STTouch* touch);
  void Pull();
  void EndPull(const Toolkit::STTouch* touch);
  void Animate(float target, const char* curve, bool clampForever);
  void ObeyButton();
  void ForceSpawn();
  void ShowPress();
  void ShowScoop();
  void TurnBody();
  engine::Ref<engine::TargetJoint2D> targetJoint;
  engine::Ref<Toolkit::LivingBody> figure;
  engine::Ref<Toolkit::STTouch> touch_;
  Vector3 originalPosition_, figureScale_;
  engine::Vector2 force_;
  const engine::Curve* pressCurve_ = nullptr;
  float press_ = 0, pressTime_ = -1, pressStart_ = 0, pressEnd_ = 0, charging_ = 0, spawnTime_ = -1,
        forceSpawnTime_ = -1, bodyAppearTime_ = -1, bodyDisappearTime_ = -1, bodyTurn_ = 0;
  bool pressesForever_ = false, isCharging_ = false, isPressingButton_ = false, wasPressingButton_ = false;
};

class ShapeMachineHose final : public ShapeToolGUI {
 public:
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;
  void Init() override;
  void Setup() override;
  void Tick() override;
  void OnStationEnd() override;
  bool IsInterestedInTouch(const STTouch& touch) const override;
  void OnTouchStart(STTouch& touch) override;
  void OnTouchUpdate(STTouch& touch) override;
  void OnTouchEnd(STTouch& touch) override;

  // --- At the machine
  void PressButton() { hoseEnd.PressButton(); }  // in every frame in which a button asks for rice
  void Press() { isPressing_ = true; }
  bool CanCreateFood() const { return spawnRiceTimer_ < 0; }
  float RiceShare() const { return engine::Clamp01(1 - spawnRiceTimer_ / spawnRiceDuration_); }
  void KeepWaiting() { spawnRiceTimer_ = spawnRiceDuration_; }
  void ReactToSpawnFood();
  void SpawnFoodThroughHole();

  // --- At the roll mat. Tells when the rice comes out, again and again while the button is held.
  using SpawnRice = std::function<void()>;
  void SpawnRiceStart(SpawnRice onSpawn);
  void SpawnRiceUpdate() { riceButtonHold_ = true; }
  bool IsUsedByRollingTool() const { return downTime_ >= 0 || loopTime_ >= 0 || upTime_ >= 0; }

  bool interactWithShapeMachine = true;
  engine::Ref<FoodBlueprint> foodToSpawnBlueprint;
  Hose hose;
  HoseEnd hoseEnd;
  engine::Ref<engine::SceneObject> bodyPivot;

 private:
  struct Leg {
    engine::Ref<engine::SceneObject> transform;
    float sign = 1;  // the other side is mirrored
    Vector3 startPos;
    Toolkit::TurnOverClips turn;
    void Fields(engine::FieldVisitor& f) { f("transform", transform), f("sign", sign); }
    void Setup();
    void Place(const Vector3& offset, float angle);
    void Turn(float angle);
  };
  void Dip();
  void MoveLegs();
  void WaveArms();
  std::vector<Leg> legs, arms;
  SpawnRice onSpawnRice_;
  Vector3 home_, legsOffset_;
  float legsAppearY_ = 0, legsAppearTime_ = -1, legsDisappearTime_ = -1, legsRotation_ = 0, armsTime_ = -1,
        downTime_ = -1, loopTime_ = -1, upTime_ = -1, spawnRiceTimer_ = 0.5f, spawnRiceDuration_ = 0.5f;
  bool legsDisappeared_ = true, isPressing_ = false, riceButtonHold_ = false, hasSpawned_ = false;
};

}  // namespace Rollmira
