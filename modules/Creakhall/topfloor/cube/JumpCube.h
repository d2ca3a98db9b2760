/*
 * Declares a cube puzzle that wears down: it is done once its hit points reach zero, and the share
 * of cracks shown is worked out from the same number. A height above zero tells flight from rest,
 * and the pinned flag counts only together with a touch that pins it. Most of the tuning sits in
 * curves written as "key:value" pairs, over the speed of a landing, the time held down or the
 * number of taps. Touch lists, height, velocity and clocks are members, so they carry over from
 * one tick to the next.
 */
#pragma once
// Falls onto the table and jumps: pressed down and let go, tapped, or pushed up from below. Hard landings
// crack it.
#include "engine/render/TrailRenderer.h"
#include "modules/Creakhall/topfloor/cube/Cube.h"
#include "toolkit/motion/Curves.h"

namespace Creakhall {

class TopFloorJumpCube : public TopFloorCubePuzzleBase {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void OnActivated() override;
  void ActiveTick() override;
  void OnCompleted() override { Owner().SetActive(false); }
  void ResetPuzzle() override;
  // Zero counts as done, and so does a last landing that takes off more than was left.
  bool IsCompleted() const override { return currentHitPoint_ <= 0; }
  void OnTouchStart(STTouch& touch) override;
  void OnTouchEnd(STTouch& touch) override;

 private:
  static constexpr float SPEED_BASE = 20, GRAVITY = 9.81f, TABLE_WIDTH = 4.6f;
  using Curve = engine::Curve;
  using Object = engine::Ref<engine::SceneObject>;
  using Touches = std::vector<engine::Ref<STTouch>>;
  struct ParticlePosition {
    Object transform;
    float activation = 0;
    void Fields(engine::FieldVisitor& f) { f("transform", transform), f("activation", activation); }
  };
  bool IsInAir() const { return height_ > 0; }
  // The flag alone is not enough: with no touch left in the list the cube is free again, even if
  // pinned_ is still set.
  bool IsPinned() const { return pinned_ && !pinnTouches_.empty(); }
  // A share from 0 to 1 despite the name: 50 of 200 points left gives 0.75. The max holds it at 1
  // when the points drop below zero; hitPoints must not be 0.
  float GetCrackedPercent() const { return 1 - std::max(currentHitPoint_ / hitPoints, 0.0f); }
  bool IsTouchInWay(const STTouch& touch, float up) const;
  void Tapp();
  void Jump(float speed, float touchResetTime);
  float PitchOf(float share) const;

  void Rest(float seconds, Vector3& bottom);
  void Fly(float seconds, Vector3& center);
  void PushUp(float finger, float seconds);
  void Move(const Vector3& before, float seconds);
  void Land();
  void ShowCracks(float seconds);
  void DropBall(float seconds);
  engine::Routine DoShake(float duration, float maxDeltaAnglePerFrame, float radius);

  Object body, centerPivot, bottomPivot, insideBall;
  float hitPoints = 200;
  bool crackOnFrirstLand = true;
  // At its keys a landing at speed 20 gives 34 and one at 32 gives 60, against 200 hit points by
  // default.
  Curve damageCurve{"0:0 8:6 20:34 32:60"};  // over the speed of a landing
  // While the height halves the two sides widen to 1.28, so about 0.82 of the volume stays and it
  // looks squashed, not shrunk.
  Toolkit::Vector3AnimationCurve compressScale{Curve("0:1 1:1.28"), Curve("0:1 1:0.5"), Curve("0:1 1:1.28")};
  // Over the time that it is held down: how flat it is, how many taps that is worth, how fast it jumps.
  Curve holdDownScale{"0:0 0.1:0.55 0.45:1"}, holdDownToTaps{"0:1 0.45:3"}, holdDownSpeed{"0:0.55 0.45:1.05"},
      holdDownReturnCurve{"0:0 0.07:1.25 0.12:1"};
  // Over the taps: how flat, how fast; over the time since the last one: back to normal.
  Curve tappScale{"1:0.45 4:0.9"}, tappSpeedUp{"1:0.75 2:0.95 4:1.2 8:1.4"},
      tappReturnCurve{"0:0 0.12:1.1 0.18:1"};
  // Over the speed; over the bounces.
  Curve gravityAcceleration{"0:5.5"}, decceleration{"0:8 20:16"}, acceleration{"0:10 30:13"},
      bounceSpeedUp{"0:1 1:1.05 6:1.3"};
  Curve holdDownPitch{"0:0.8 1:1.4"}, holdDownVolume{"0:0.4 1:0.8"}, pinnedLoopPitch{"0:1.3 4:0.8"},
      crachVolume{"0:0.2 20:1"}, bouncePitch{"1:0.3 6:1"}, tappPitch{"1:0.4 6:1"};
  Curve crashScreenShakeRadius{"0:0 10:0.03 30:0.2"}, crashScreenShakeDuration{"0:0.1 30:0.4"},
      crackProgressCurve{"0:0 1:1"};
  engine::Ref<Toolkit::SAEffect> jumpEffect, pinnedRealeaseEffect, crashEffect, tappEffect;
  engine::Ref<Toolkit::SALoop> holDownLoop, jumpLoop, pinnedLoop;
  engine::Ref<engine::ParticleSystem> crashGlowParticleCube, crashGlowParticleCone;
  std::vector<ParticlePosition> crashParticlePositions;  // the cracks
  engine::Ref<engine::TrailRenderer> trail;
  Curve insideBallOffset{"0:5 0.3:0.5 0.45:1.1 0.6:0.5"};
  // The squash peaks at 0.36, just after the key at 0.3 where insideBallOffset first comes down to
  // 0.5; retime the two together.
  Toolkit::Vector3AnimationCurve insideBallLandingScaler{Curve("0:1 0.3:1 0.36:1.15 0.5:1"),
                                                         Curve("0:1 0.3:1 0.36:0.8 0.5:1"),
                                                         Curve("0:1 0.3:1 0.36:1.15 0.5:1")};

  Touches holdDownTouches_, pinnTouches_, aboveTouches_, onTouches_;
  Vector3 origCenterOffset_, currentVelocity_;
  bool firstHit_ = false, pinned_ = false, makeTrail_ = false;
  int bounceCount_ = 0, holdDownTappNumber_ = 0, tappNumber_ = 0;
  float currentHitPoint_ = 200, height_ = 0, aside_ = 0, holdDownTime_ = 0, holdownReleaseTime_ = -1,
        tappTime_ = -1, touchReset_ = 0, crackProgress_ = 0, insideBallAnimationTime_ = -1;
  AudioManager::Source holdSource_, jumpSource_, pinnedSource_;
  engine::Routine shake_;
};

}  // namespace Creakhall
