#pragma once
// The way to the kitchen: past a window and a sideboard full of pots, to the fridge that is its door.
#include "engine/particles/ParticleSystem.h"
#include "modules/Creakhall/game/Room.h"
#include "modules/Creakhall/props/Interactible.h"
#include "modules/Creakhall/sounds/AudioController.h"
#include "modules/Creakhall/sounds/AudioHub.h"
#include "toolkit/splines/RudizazevaSpline.h"

namespace Creakhall {

class SlidingDoor;

// Its second door is the fridge.
class KitchenCorridor : public Corridor {
 public:
  void Fields(engine::FieldVisitor& f) override;
  std::vector<engine::Ref<SlidingDoor>> slidingWindows;
  // Over the player's way.
  ValueCurve upperAmbienceKitchen, lowerAmbienceKitchen, ambienceWindow, lavaLamps, fridgeMusicVolumeCurve,
      fridgeMusicPanCurve, fridgeMusicLowPassCurve;
};

class KitchenCorridorAudioController : public AudioController {
 public:
  void Setup() override;
  void Tick() override;

 private:
  struct Ambience {
    AudioManager::Loop loop;
    ValueCurve volume;
    AudioManager::Source source;
  };
  std::vector<Ambience> ambiences_;
  WindowSounds window_;
  MusicDoor fridge_;
};

// Spins faster with every tap. Its dough rises while it is as fast as it can be.
class BowlSpinOnTapDrag : public SimpleAnimationInteractible {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void OnTouchStart(STTouch* touch) override;

 private:
  struct Dough {
    engine::Ref<engine::SceneObject> piece;
    engine::Vector3 scale, position;  // local; in the world
  };
  void Spin(float seconds, float share);
  void Wobble(float seconds);
  void Rise(float seconds, float share);
  engine::Ref<Toolkit::SALoop> soundLoop;
  engine::Ref<engine::SceneObject> bowlTransform, spinTransform;
  engine::Curve bowlMotionCurve{"0:0 0.12:7 0.3:-5 0.5:3 0.75:-1.5 1:0"};  // degrees
  engine::Vector2 velocityOnTouch{300, 450};                               // degrees a second
  float maxAngularVelocity = 1000, dampening = 500;
  std::vector<engine::Ref<engine::SceneObject>> doughTransform;
  engine::Vector3 riseAmount{1, 0.2f, 0};
  float riseAmountMultiplier = 0.3f;
  engine::Ref<engine::ParticleSystem> bowlParticles;

  AudioManager::Source soundSource_;
  engine::Quaternion initialBowlRot_, initialSpinRot_;
  float bowlMotionTime_ = -1, angularSpinVelocity_ = 0, currentSpinAngle_ = 0, doughRiseTarget_ = 0;
  double nextTimeParticleEmission_ = 0;
  std::vector<Dough> dough_;
  engine::Ref<engine::Renderer> doughSkin_;  // of the last piece
};

// Hops, and its lid higher.
class TapPotWithLid : public SimpleAnimationInteractible {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void OnTouchStart(STTouch* touch) override;

 private:
  engine::Ref<Toolkit::SAEffect> soundEffect;
  engine::Ref<engine::SceneObject> potTransform, lidTransform;
  engine::Curve potJumpCurve{"0:0 0.4:1 1:0"}, lidJumpCurve{"0:0 0.35:1 0.7:0 0.82:0.2 1:0"};
  float jumpMultiplier = 0.1f, minTimeBetweenJumps = 0.3f, lidJumpMultiplier = 0.1f, lidJumpTotalTime = 0.5f;
  float potJumpTime_ = -1, lidJumpTime_ = -1;
  double lastTimePotJumped_ = -1;
  engine::Vector3 initPotPos_, initLidLocalPos_;
};

// Tapped, it spins and hops, and something jumps out of the stew and falls back into it.
class TapPotWithObjects : public SimpleAnimationInteractible {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void OnTouchStart(STTouch* touch) override;

 private:
  struct StewIngredient {
    engine::Ref<engine::SceneObject> stewObject;
    int amountInStew = 3;
    engine::Ref<Toolkit::SAEffect> voice;  // may be none
    void Fields(engine::FieldVisitor& f) {
      f("stewObject", stewObject), f("amountInStew", amountInStew), f("voice", voice);
    }
  };
  struct FlyingStewIngredient {
    engine::Ref<engine::SceneObject> object;
    engine::Ref<Toolkit::SAEffect> voice;
    bool fly = false;
    float flyTime = 0, rndAngle = 0;
    float pan = 0;  // where the finger was that set it off
  };
  Toolkit::RudizazevaSpline& WayOf(size_t index) const {
    return index % 2 ? *trajectorySpline2 : *trajectorySpline;
  }
  void Toss(const STTouch* touch);
  void Fly(size_t index, float seconds);
  void MovePot(float seconds);
  engine::Ref<Toolkit::SAEffect> hitSoundEffect, splashSoundEffect;
  std::vector<StewIngredient> stewIngredients;
  float minTimeBetweenFlyingObjects = 0.2f;
  engine::Ref<Toolkit::RudizazevaSpline> trajectorySpline, trajectorySpline2;
  engine::Ref<engine::ParticleSystem> splashParticles;
  engine::Ref<engine::SceneObject> potTransform;
  float potJumpTime = 0.3f, minTimeBetweenJumps = 0.1f, jumpMultiplier = 0.1f, jumpRotationMultiplier = 1;
  engine::Curve potJumpCurve{"0:0 0.4:1 1:0"}, potJumpRotationCurve{"0:0 0.25:1 0.6:-0.6 1:0"};
  engine::Vector2 velocityOnTouch{200, 400};  // degrees a second
  float spinDampening = 500, maxAngularVelocity = 1000;

  std::vector<FlyingStewIngredient> stewPool_;
  size_t currentPoolIndex_ = 0;
  double lastTimeObjectFlew_ = -1, lastTimePotJumped_ = -1;
  float potJumpTime_ = -1, angularSpinVelocity_ = 0, currentSpinAngle_ = 0;
  engine::Vector3 potInitPos_;
  engine::Quaternion potInitRot_;
};

}  // namespace Creakhall
