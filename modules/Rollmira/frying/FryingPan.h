/*
 * Splits the pan into a ToolGUI that moves, a component that makes its sounds and a handler that
 * passes on contacts at the rim. Touches set targets and timers, which Tick turns into motion
 * through the springs. Oil, butter and particles are held by value and can read the pan's pose
 * through its const accessors.
 */
#pragma once
// The pan on the fire. A finger moves it about; food slides and hops in it, gets warm and brown, and goes
// onto the tray when it leaves over the rim.
#include <unordered_map>

#include "engine/physics2d/Contact2D.h"
#include "engine/render/Renderer.h"
#include "modules/Rollmira/frying/FryingPanParts.h"
#include "modules/Rollmira/sounds/AudioHub.h"
#include "modules/Rollmira/tools/ToolGUI.h"
#include "toolkit/motion/Curves.h"
#include "toolkit/motion/Spring.h"
#include "toolkit/sound/SASource.h"

namespace Rollmira {

class Food;
class FryingPanFireKnob;
class SceneFood;

// AddOil, MoveFood and OnFryingPanMove only store state, which the next OnLateFrame turns into
// loops. Touches, food impacts and gas clicks play at once.
class FryingPanAudioController final : public engine::Component {
 public:
  void OnLateFrame() override;
  // 1 means fresh. The timer runs down to 0, faster on a stronger fire, and a new drop fills it up
  // again.
  void AddOil() { oilTime_ = 1; }
  void MoveFood() { foodTime_ = 1; }
  void AddFoodImpact(const Food& food);
  void SetGasLevel(float level);
  void OnFryingPanMove(const engine::Vector3& position) { panPosition_ = position; }
  void FryingPanTouch(const Toolkit::STTouch& touch, bool starts) const;
  void FirePanKnobTouch(const Toolkit::STTouch& touch, bool starts) const;

 private:
  void PlayFood();
  void PlayMove();
  // Each source is handed back to PlayLoop on the next call, so it must be kept between frames.
  engine::Ref<Toolkit::SASource> pan_, move_, food_, oil_;
  // One place for each gas loop, sized in OnLateFrame.
  std::vector<engine::Ref<Toolkit::SASource>> gas_;
  bool wasThere_ = false;
  float gasLevel_ = 0, panVolume_ = 0, moveVolume_ = 0, oilVolume_ = 0, foodVolume_ = 0;
  float oilTime_ = 0, foodTime_ = 0, newFoodTime_ = 0;
  // gasIndex_ is the last step of the knob, foods_ the count in the previous frame; both are kept
  // to notice a change.
  int gasIndex_ = 0, foods_ = 0, heavyId_ = -1, lightId_ = -1;
  engine::Vector3 panPosition_, panBefore_;
};

class FryingPan final : public ToolGUI {
 public:
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;
  void Init() override;
  void Setup() override;
  void Tick() override;
  void FixedTick() override;
  // Each ray is accepted here, because FryingTool decides between the knob and the pan.
  bool IsInterestedInTouchRay(const engine::Ray&) const override { return true; }
  void OnStationStart() override;
  void OnStationUpdate() override;

  void OnTouchStart(STTouch& touch);
  void OnTouchUpdate(STTouch& touch);
  void OnTouchEnd(STTouch& touch);
  void TurnOn();
  void TurnOff();
  // From a multiplier of 1 on, the food's graphics are also remapped to the pan.
  void OnFoodImpactOnFloor(SceneFood& food, float strengthMultiplier);
  void OnFoodCollision(const engine::Contact2D& contact);  // it bumped into the rim
  void OnCondimentParticleEnter(const Condiment& condiment, const Vector3& position);
  float FireLevel() const;
  const engine::SceneObject& Graphics() const { return *fryingPanGraphics; }
  // It exists only after Init has created it. It doesn't follow the finger, the press or the
  // shake.
  const engine::SceneObject& WorldPivot() const { return *worldPivot_; }
  const engine::Quaternion& HomeRotation() const { return homeRotation_; }

  FryingPanOil oil;
  FryingPanButter butter;
  FryingPanParticles particles;
  engine::Ref<FryingPanAudioController> audioController;
  engine::Ref<FryingPanFireKnob> fireKnob;

 private:
  using Curve = Toolkit::Vector3AnimationCurve;
  Vector3 TouchToPos(const STTouch& touch) const;
  void JumpFoods(const Vector3& center);
  void Impact(const Vector3& position, float strength, bool relativeToPan);
  // The Step methods add to height and return a turn. They advance their own timers, so call each
  // once a frame.
  engine::Quaternion StepPress(float& height);
  engine::Quaternion StepImpact(float& height);
  engine::Quaternion ShakeByFire(Vector3& offset, float height);
  void TickFlames();
  void TickHeat();
  void CheckRim(Food& food);
  engine::Ref<engine::SceneObject> fryingPanGraphics, worldPivot_, flames;
  engine::Ref<engine::Collider2D> rim;
  engine::Ref<engine::SpriteRenderer> heat;  // the pan's own glow
  float panRadius = 0.56f, panMaxMovementRadius = 0.35f;
  // center_ is set once in Init and stays the reference for reach, rim and fire; panTarget_ is
  // where the pan should go.
  Vector3 center_, homePosition_, touchStart_, panAtStart_, panTarget_, pressRotation_, impactAxis_,
      lerpedVelocity_, flameScale_, flameHome_;
  engine::Quaternion homeRotation_;
  // touchFollower_ trails the finger and sets the lean; pan_ is the pan's own place and speed.
  Toolkit::Spring3D touchFollower_, pan_;
  Toolkit::Spring2D flameDeform_;
  // -1 means not running; otherwise these are seconds since the start.
  float pressTime_ = -1, releaseTime_ = -1, impactTime_ = -1, pressOffset_ = 0, impactOffset_ = 0,
        impactRotation_ = 0;
  Vector3 touchTarget_;
  float fireTime_ = 0, flameStrength_ = 0, lerpedFireValue_ = 0;
  struct RimCheck {
    float time = 0;
    int count = 0;
  };
  // The key is the instance ID. An entry goes when its food is passed to the tray.
  std::unordered_map<int, RimCheck> outOfBounds_;  // by food
};

// On the pan's rim.
class FryingPanCollisionInterceptor final : public engine::Component, public engine::IContact2DHandler {
 public:
  void Fields(engine::FieldVisitor& f) override { f("fryingPan", fryingPan); }
  // Only the beginning of a contact counts, so food resting against the rim doesn't keep shaking
  // the pan.
  void OnContactBegin(const engine::Contact2D& contact) override { fryingPan->OnFoodCollision(contact); }

 private:
  engine::Ref<FryingPan> fryingPan;
};

}  // namespace Rollmira
