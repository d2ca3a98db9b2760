#pragma once
// The oven is on while its door is shut. The door hangs from its lower edge: it follows the finger, and a tap
// swings it.
#include "engine/animation/Animation.h"
#include "engine/particles/ParticleSystem.h"
#include "modules/Simmerly/food/FoodController.h"
#include "modules/Simmerly/sounds/AudioHubs.h"

namespace Simmerly {

class OvenController : public Toolkit::SingleBehaviour<OvenController> {
 public:
  static constexpr float CLOSED_ROTATION = 0, OPEN_ROTATION = 78.5f;  // degrees
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;

  engine::Event<> OnOvenClose, OnOvenOpen;
  bool IsClosed() const;                     // food can't pass
  void OnFoodRelease(FoodGameObject& food);  // before a shut door it goes to the tray

 private:
  enum class Direction { Up, Down, None };  // shutting, opening
  void OnTouch(const Toolkit::TouchList& touches);
  bool Hits(engine::Vector2 at) const;
  void OnRelease();
  void ForceOpen();
  void ForceRelease();
  void MoveDoor();
  void CheckOpenState();
  void Switch(bool closed);
  // --- Food comes
  void OnFoodGameObjectSpawned(FoodGameObject* food);
  float ComputeFoodSpawnScale(const FoodInstance& food, float& degrees);
  engine::Vector2 ComputeSpawnPosition(FoodGameObject& food);

  engine::Ref<engine::SceneObject> Hatch, LightObject, FoodSpawnerTransform;
  engine::Ref<engine::Animation> OvenLightAnimationObject;
  engine::Ref<engine::ParticleSystem> HeatParticleSystem;
  engine::Curve OvenOpenCurve = engine::Curve("0:0 0.4:1.04 0.55:0.98 0.75:1"),
                OvenCloseCurve = engine::Curve("0:0 0.32:1 0.4:0.97 0.5:1");
  engine::Ref<Toolkit::STTouch> touch_;
  engine::Vector2 size{9.5f, 5};  // of the door
  float CookingDuration = 5, DragPower = 22;
  Direction direction_ = Direction::Down, prevDirection_ = Direction::Down;
  float angle_ = 0, originalXRot_ = 0, targetRotation_ = OPEN_ROTATION, touchLastY_ = 0, tapTimer_ = 0,
        animateDoorTime_ = 0, maxAnimationTime_ = 0.7f, scale_ = 1, foodWidth_ = 1, foodHeight_ = 1;
  double startTime_ = 0;
  bool isClosed_ = false, isFirst_ = false;
};

// Winds up when the door shuts, ticks, and rings when the food is done.
class EggClock : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("EggClockTime", EggClockTime); }
  void OnStart() override;
  void OnFrame() override;
  engine::Event<> RingDelegate;

 private:
  void OnOvenClose();
  void OnOvenOpen();
  void Play(const char* clip, float speed, engine::Action then);
  engine::Routine AnimationCoroutine();
  void AnimateCountDown();
  void Ring();
  std::string activeClip_;
  engine::Action postAnimationDelegate_;
  engine::Ref<Toolkit::SASource> clockWindSource_;
  float EggClockTime = 5;  // seconds
  bool playTickingNoise_ = false;
  KeptLoop tickingNoiseSource_;
};

}  // namespace Simmerly
