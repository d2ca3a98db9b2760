#pragma once
// Balloons full of mix: they fill at the tube, roll along a rail to their places, hang from the finger that
// takes one, and fly at the monster.
#include "engine/render/TrailRenderer.h"
#include "modules/Creakhall/laboratory/LabSkin.h"
#include "modules/Creakhall/laboratory/LiquidContainer.h"
#include "toolkit/effects/ShadowManager.h"
#include "toolkit/motion/Curves.h"
#include "toolkit/motion/Spring.h"
#include "toolkit/splines/RudizazevaSpline.h"
#include "toolkit/touch/STTouchProxy.h"

namespace Creakhall {

class ShootablePool;

class LiquidBalloon : public LiquidContainer {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void SetMix(const LabMix& mix, const LabMixLook& look);
  const LabMix& GetLabMix() const { return labMix_; }
  void FlyAway();  // it got nothing, and whizzes through the room
  void Bounce(float pitch);

 protected:
  void Wobble() { bounceTime_ = 0; }
  float Size() const { return scaleBasedOnLiquidCurve(GetNormalizedLiquidLevel()); }
  // Both bodies reach for a place in the world. Who doesn't go on asking for it lets them go back.
  void SetDeform(const Vector3& place, float amount);
  LabSkin skin_;
  engine::Vector2 stretch_;  // of its width and height
  bool isFlyingAway_ = false;

 private:
  using Curves = Toolkit::Vector2AnimationCurve;
  void Fly(float seconds);
  void Deform(float seconds);
  engine::Ref<engine::SceneObject> shape;
  engine::Ref<engine::Renderer> renderer, bubbleRenderer;  // the liquid, and the skin around it
  engine::Curve scaleBasedOnLiquidCurve{"0:0.4 0.3:0.72 1:1"};
  // Added to their size; the liquid comes a little later.
  Curves bounceBubbleScaleCurve{engine::Curve("0:0 0.1:0.11 0.25:-0.1 0.4:0.05 0.55:-0.02 0.7:0"),
                                engine::Curve("0:0 0.1:-0.22 0.25:0.2 0.4:-0.1 0.55:0.05 0.7:0")},
      bounceInsideScaleCurve{engine::Curve("0:0 0.17:0.08 0.33:-0.12 0.5:0.06 0.66:-0.03 0.85:0"),
                             engine::Curve("0:0 0.17:-0.26 0.33:0.14 0.5:-0.14 0.66:0.06 0.85:0")};
  Vector3 deformPosition_;
  float deformAmount_ = 0, deformWish_ = 0;
  LabMix labMix_;
  float bounceTime_ = 10, turnTimer_ = 0;
  Vector3 velocity_, wish_;
  AudioManager::Source deflatingSource_;
};

class ShootableLiquidObject : public LiquidBalloon {
 public:
  using STTouch = Toolkit::STTouch;
  using Vector2 = engine::Vector2;
  void Tick() override;
  void Hang(const Vector3& place);       // at the tube
  void StartIntroduction(bool animate);  // onto the rail
  void SetPlaceInRow(size_t place);
  bool IsHanging() const { return state_ == State::Hanging; }
  bool IsIntroducing() const { return state_ == State::Introducing; }
  bool CanGrab() const { return state_ == State::Idle; }
  bool IsHeld() const { return state_ == State::Dragging; }
  bool CanPull() const { return IsHanging() && !isFlyingAway_ && !touch_; }
  void PullTouch(STTouch& touch);  // at the tube, which doesn't let go of it
  void StartTouch(STTouch& touch);
  void EndTouch();                             // back into its place
  void Push(float aside) { pushed_ = aside; }  // by one that has just come
  void SetSquashTarget(float amount) { squashTarget_ = amount; }
  Vector2 TouchWorldPosition() const { return touchPosAtDepth_; }
  void Recycle();
  ShootablePool* pool = nullptr;

 private:
  enum class State { None, Hanging, Introducing, Idle, Dragging, Shooting } state_ = State::None;
  enum class ShootType { None, Slingshot, Flick } shootType_ = ShootType::None;
  void Roll(float seconds);
  void Dangle(float seconds);
  void Rest(float seconds);
  Vector3 ChangeLane(float seconds);
  void Turn(float way);
  void HangFromFinger(float seconds);
  void UpdateTouch();
  void UpdateAim(const Vector2& way);
  bool IsThrown() const;
  void Squash(float seconds);
  void StartShooting();
  void Shoot(float seconds);
  void EndShooting();
  engine::Ref<STTouch> touch_;
  Vector3 hangPlace_, velocity_, positionOnDropStart_;
  Vector3 trajectoryPositionStart_, trajectoryPositionEnd_, trajectoryBending_;
  Vector2 touchPosAtDepth_, touchBending_;  // the finger, in the world; its way, in shares of the screen
  size_t place_ = 0;
  Vector3 lane_, positionOnLaneStackChange_;  // where it belongs now, and where it did
  float laneStackingT_ = 1;
  const engine::Curve* laneStackCurve_ = nullptr;
  float progress_ = 0, pushed_ = 0, trajectorySpeedMultiplier_ = 1, dragDropTime_ = 1;
  float squashing_ = 0, squashTarget_ = 0;
  double timeOnStartTouch_ = 0, lastMove_ = 0;
  engine::Ref<engine::TrailRenderer> trailRef_;
  Toolkit::OwnShadow shadow_;
  AudioManager::Source rollingSource_, movingSource_;
};

// Where on the monster the next one goes: its mouth, or an arm.
class MonsterShootTarget : public Toolkit::SubComponent {
 public:
  void Fields(engine::FieldVisitor& f) override { f("targetClampMagnitude", targetClampMagnitude); }
  void SetNextRandomTarget();
  engine::Vector3 GetTargetPosition();  // however long its neck is

 private:
  float targetClampMagnitude = 6;
  engine::Ref<engine::SceneObject> currentTargetTransform_;
};

// All balloons there are. Those in use stand in the order in which they came to the rail.
class ShootablePool : public Toolkit::MasterBehaviour {
 public:
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;
  void Init() override;
  void Setup() override;
  void Tick() override;
  void OnPause(bool paused) override;  // what is held drops back, and isn't thrown
  ShootableLiquidObject& CreateNewShootable();
  void StartIntroduction(ShootableLiquidObject& balloon, bool animate);  // onto the rail, behind the others
  void TryRecycleFirstIfNeeded();                                        // there are only so many
  void RecycleShootable(ShootableLiquidObject& balloon);
  std::vector<LabMix> GetOnRailBalloonMixes() const;
  void SetBalloonsOnRail(const std::vector<LabMix>& labMixes);
  size_t WaitingCount() const;
  ShootableLiquidObject* GetHeld() const;  // none
  Vector3 RailPlace(float share) const { return splinePath->GetPoint(share); }
  Vector3 SlotPlace(size_t place) const;
  // Two that are held push each other aside.
  engine::Vector2 ClampFromHeldShootables(const ShootableLiquidObject& balloon, engine::Vector2 place) const;
  void OnArrival() const { BounceLeft(); }
  void OnShoot() { lastBounceTime_ = -20; }  // who throws needs no reminder

  MonsterShootTarget monsterShootTarget;
  float shootingTime = 0.8f, shootOverViewportThreshold = 0.6f, dropTime = 0.4f, introductionTime = 1,
        laneStackingTime = 0.5f;  // seconds
  float ballWidth = 1.3f;
  engine::Curve dropOnCancelCurve{"0:0 0.6:1.06 0.8:0.98 1:1"}, introductionSpeedCurve{"0:0 0.2:0.08 1:1"},
      laneStackingRollCurve = engine::Curve::Ease(0, 1), laneStackingInteruptionCurve{"0:0 0.5:0.7 1:1"};

 private:
  void SquashBelowHeld() const;
  void OnTouch(const Toolkit::TouchList& touches);
  void BounceLeft() const;
  bool IsRollingIn() const;
  void Remind(float seconds);
  void PlayReminder(float seconds);
  engine::Ref<engine::SceneObject> balloonTemplate;
  engine::Ref<Toolkit::RudizazevaSpline> splinePath;
  int shootablePoolCount = 5;
  std::vector<engine::Ref<ShootableLiquidObject>> shootablesPool_, activeShootables_;
  // Reminders: seconds before each, and how many have bounced after a time.
  engine::Curve bounceReminderInterval{"0:5 1:8 3:14 6:25"};
  std::vector<engine::Curve> bounceSequenceCurves{engine::Curve("linear 0:0 0.55:1"),
                                                  engine::Curve("step 0:0 0.4:1 0.8:1"),
                                                  engine::Curve("linear 0:0 0.15:0.5 0.6:0.5 0.75:1")};
  size_t currentBounceSequence_ = 0, currentBounceBalloonIndex_ = 0, availableBalloonsToBounce_ = 0;
  int bounceReminderIndex_ = 0;
  float lastBounceTime_ = 0, inThrowingAreaTime_ = -1, bounceAnimationTime_ = -1;
};

}  // namespace Creakhall
