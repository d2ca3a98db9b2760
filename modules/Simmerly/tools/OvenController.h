#pragma once
// The oven is on while its door is shut. The door hangs from its lower edge: it follows the finger, and a tap
// swings it.
#include "engine/animation/Animation.h"
#include "engine/particles/ParticleSystem.h"
#include "modules/Simmerly/flow/AudioHubs.h"
#include "modules/Simmerly/food/FoodController.h"

namespace Simmerly {

class OvenController : public Toolkit::SingleBehaviour<OvenController> {
 public:
  static constexpr float CLOSED_ROTATION = 0, OPEN_ROTATION = 78.5f;  // degrees
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void OnDestroy() override;

  engine::Event<> OnOvenClose, OnOvenOpen;
  bool IsClosed() const;                     // food can't pass
  void OnFoodRelease(FoodGameObject& food);  // before a shut door it goes to the tray

 private:
  enum class Direction { Up, Down, None };  // shutting, opening
  void OnTouch(const Toolkit::TouchList& touches);
  bool Hits(engine::Vector2 at) const;
  void OnRelease();
  void ForceOpen();
  void ForceRelease() { touch = nullptr; }
  void MoveDoor();
  void CheckOpenState();
  void Switch(bool closed);
  // --- Food comes
  void OnFoodGameObjectSpawned(FoodGameObject* food);
  float ComputeFoodSpawnScale(const FoodInstance& food, float& degrees);
  engine::Vector2 ComputeSpawnPosition(const FoodInstance& food, engine::Vector2 at);

  engine::Ref<engine::SceneObject> Hatch, LightObject, FoodSpawnerTransform;
  engine::Ref<engine::Animation> OvenLightAnimationObject;
  engine::Ref<engine::ParticleSystem> HeatParticleSystem;
  engine::Curve OvenOpenCurve = engine::Curve("0:0 0.4:1.04 0.55:0.98 0.75:1"),
                OvenCloseCurve = engine::Curve("0:0 0.32:1 0.4:0.97 0.5:1");
  engine::Ref<Toolkit::STTouch> touch;
  engine::Vector2 size{9.5f, 5};  // of the door
  float CookingDuration = 5, DragPower = 22;
  Direction direction = Direction::Down, prevDirection = Direction::Down;
  float angle_ = 0, originalXRot = 0, targetRotation = OPEN_ROTATION, touchLastY = 0, tapTimer = 0,
        animateDoorTime = 0, maxAnimationTime = 0.7f, scale = 1, foodWidth = 1, foodHeight = 1;
  double startTime = 0;
  bool isClosed = false, isFirst_ = false;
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
  std::string activeClip;
  engine::Action postAnimationDelegate;
  engine::Ref<Toolkit::SASource> clockWindSource;
  float EggClockTime = 5;  // seconds
  bool playTickingNoise = false;
  KeptLoop tickingNoiseSource;
};

}  // namespace Simmerly
