#pragma once
// Balloons full of mix: they fill at the tube, roll along a rail to their places, hang from the finger that
// takes one, and fly at the monster.
#include "engine/render/TrailRenderer.h"
#include "modules/Creakhall/laboratory/LabSkin.h"
#include "modules/Creakhall/laboratory/LiquidContainer.h"
#include "toolkit/effects/ShadowManager.h"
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
  const LabMix& GetLabMix() const { return labMix; }
  void FlyAway();  // it got nothing, and whizzes through the room
  void Bounce() { bounceTime_ = 0; }

 protected:
  LabSkin skin_;
  engine::Vector2 stretch_;  // of its width and height
  bool isFlyingAway_ = false;

 private:
  void Fly(float seconds);
  engine::Ref<engine::SceneObject> shape;
  engine::Curve scaleBasedOnLiquidCurve{"0:0.4 0.3:0.72 1:1"},
      bounceCurve{"0:0 0.1:-0.22 0.25:0.2 0.4:-0.1 0.55:0.05 0.7:0"};
  LabMix labMix;
  float bounceTime_ = 10, turnTimer_ = 0;
  Vector3 velocity_, wish_;
  AudioManager::Source deflatingSource_;
};

class ShootableLiquidObject : public LiquidBalloon {
 public:
  using STTouch = Toolkit::STTouch;
  void Tick() override;
  void Hang(const Vector3& place);       // at the tube
  void StartIntroduction(bool animate);  // onto the rail
  void SetPlaceInRow(size_t place) { place_ = place; }
  bool IsHanging() const { return _state == State::Hanging; }
  bool CanGrab() const { return _state == State::Idle; }
  bool IsHeld() const { return static_cast<bool>(_touch); }
  void StartTouch(STTouch& touch);
  void Push(float aside) { pushed_ = aside; }  // by one that has just come
  void Recycle();
  ShootablePool* pool = nullptr;

 private:
  enum class State { None, Hanging, Introducing, Idle, Dragging, Shooting } _state = State::None;
  void Roll(float seconds);
  void Rest(float seconds);
  void HangFromFinger(float seconds);
  void EndTouch();
  void StartShooting(engine::Vector2 way);
  void Shoot(float seconds);
  void EndShooting();
  engine::Ref<STTouch> _touch;
  Vector3 hangPlace_, velocity_, _trajectoryPositionStart, _trajectoryPositionEnd, _trajectoryBending;
  size_t place_ = 0;
  float progress_ = 0, fingerSpeed_ = 0, pushed_ = 0;
  engine::Ref<engine::TrailRenderer> trailRef;
  Toolkit::OwnShadow shadow_;
  AudioManager::Source rollingSource_;
};

// All balloons there are. Those in use stand in the order in which they came to the rail.
class ShootablePool : public Toolkit::MasterBehaviour {
 public:
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;
  void Init() override;
  void Setup() override;
  void Tick() override;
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
  Vector3 GetTargetPosition() const;  // somewhere on the monster
  void OnArrival() const { BounceLeft(); }
  void OnShoot() { _lastBounceTime = -20; }  // who throws needs no reminder

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  void BounceLeft() const;
  void Remind(float seconds);
  void PlayReminder(float seconds);
  engine::Ref<engine::SceneObject> balloonTemplate;
  engine::Ref<Toolkit::RudizazevaSpline> splinePath;
  int shootablePoolCount = 5;
  float ballWidth = 1.3f;
  std::vector<engine::Ref<ShootableLiquidObject>> _shootablesPool, _activeShootables;
  // Reminders: seconds before each, and when which balloon bounces in them.
  engine::Curve bounceReminderInterval{"0:5 1:8 3:14 6:25"};
  std::vector<std::vector<float>> bounceSequences_{
      {0.05f, 0.23f, 0.41f, 0.59f}, {0.05f, 0.05f, 0.45f, 0.45f}, {0.6f, 0.4f, 0.2f, 0.05f}};
  size_t _currentBounceSequence = 0;
  int _bounceReminderIndex = 0;
  float _lastBounceTime = 0, _inThrowingAreaTime = -1, _bounceAnimationTime = -1;
};

}  // namespace Creakhall
