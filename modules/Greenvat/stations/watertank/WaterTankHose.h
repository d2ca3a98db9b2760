/*
 * Joins a touch receiver, a rope and a pool of four water streams into one hanging hose. The
 * streams hold a pointer back to the hose and read its public settings, its velocity and its
 * Nozzle and Ahead when they launch water, so a change to those values reaches water launched
 * later. The private state covers the held touch, the intro and the swing.
 */
#pragma once
// A hose that hangs over the tank. It sprays as long as a finger holds it, and swings when it is let go.
#include <array>

#include "engine/animation/Animation.h"
#include "modules/Greenvat/game/UpdateManager.h"
#include "modules/Greenvat/stations/watertank/WaterTankHoseWaterStream.h"
#include "modules/Greenvat/touch/TouchSystem.h"
#include "toolkit/ropes/VerletRope.h"

namespace Greenvat {

class WaterTank;

class WaterTankHose : public UpdateManagedBehaviour,
                      public ISetuppable,
                      public ITickable,
                      public ITouchReceiver {
 public:
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  int GetPriortyLevel() const override { return 1; }
  void Tick() override;
  bool ShouldReceiveTouch(const Toolkit::STTouch& touch) override;
  void ReceiveTouch(Toolkit::STTouch& touch) override;
  int GetTouchPriority() const override { return 2; }

  bool IsImpactingPlant() const { return currentWaterStream_ && currentWaterStream_->isImpactingOnPlant; }
  // The threshold is a squared length, so a free hose counts as moving while its speed is above 1.
  // A held hose counts as moving even when the finger rests.
  bool IsMoving() const { return panState_ || doingIntro_ || velocity_.SqrLength() > 1; }
  bool HasTouch() const { return static_cast<bool>(panState_); }
  void AnimateInteractionClue();  // a hop
  void OnStreamCutDueToImpactOnPlant(const WaterTankHoseWaterStream& stream, size_t waterPointImpactStart);

  WaterTank& Tank() const;
  CharacterPlant& Plant() const;
  // The nozzle lies length units down the owner's own axis, so it tilts with the owner.
  Vector3 Nozzle() const { return Owner().TransformPoint({0, -length, 0}); }
  Vector3 Ahead() const { return Owner().Up() * -1; }

  // --- For its streams
  float waterPeriod = 0.5f, gravity = -9.8f, maxStreamStrength = 5;
  engine::Vector2 waterStreamStartEndWidth{0.5f, 0.2f};
  engine::Curve waterStreamWidthBasedOnStrength = engine::Curve::Linear(0, 1),
                waterStreamEndWidthAnimation{"0:1 1:1"};
  // Both are multiplied axis by axis: a factor of 0 on y keeps vertical motion of the hose out of
  // the water.
  Vector3 hoseVelocityInheritanceFactor, velocity;

 private:
  WaterTankHoseWaterStream* GetAvailableStream();
  void PlayIntro(float seconds);
  Vector3 FollowFinger(float seconds);
  void LetGo();
  void Hold(const Vector3& target, float seconds);
  void Hang(float seconds);
  float Lowest(float x) const;
  float Lean(float x) const;
  Vector3 Recoil() const;

  engine::Ref<engine::LineRenderer> waterStream;
  engine::Ref<engine::Animation> hoseAnimator_;  // its lever
  Toolkit::VerletRope rope;
  float length = 2, followSpeed = 20, hosePullDampStart = 12, hosePullDampLength = 3,
        waterTankFillFactor = 0.5f;
  engine::Curve hosePullDampCurve = engine::Curve::Linear(0, 1), hoseOffsetDueToStreamStrength,
                waterStreamStrengthBasedOnTime{"0:0 0.5:1"}, introX, introY;

  // currentWaterStream_ is a bare pointer, so a container that moves its elements would not do
  // here.
  std::array<WaterTankHoseWaterStream, 4> streams_;
  WaterTankHoseWaterStream* currentWaterStream_ = nullptr;  // none while all are in flight
  HeldTouch panState_;
  Vector3 hoseOriginalPosition_, ropeEndVelocity_, velocity_, prevPos_;
  float pressedTime_ = 0, introTime_ = 0, time_ = 0, lean_ = 0;
  bool doingIntro_ = true;
  SceneAudioHub::Source waterOnLoopSource_;
};

}  // namespace Greenvat
