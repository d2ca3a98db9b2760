/*
 * Gives a room's small creatures their shared timing and their own moving parts. One manager holds
 * the curves and wait times for the whole room and keeps a list of the lurkers assigned to it. A
 * lurker slides its owner between a hidden and a showing place, and holds its antennas and eyes by
 * value, so each has its own state. Antennas change state through Go, and a pupil's starting place
 * has to be recorded by InitPupil before it can serve as the base of its movement.
 */
#pragma once
// Those who live in the cracks: they peep out, look around, and are gone as soon as somebody comes near.
#include "modules/Creakhall/props/Interactible.h"
#include "modules/Creakhall/touch/STTouchPriority.h"
#include "toolkit/registry/SingleBehaviour.h"

namespace Creakhall {

class MovementControllerRail;
class SimpleLurker;

// Curves that the creatures of a room take in turn.
struct CurvesInTurn {
  std::vector<engine::Curve> curves;
  // Index of the curve that the next call gives out. It has to stay below curves.size(), so set it
  // back if the list is made shorter.
  size_t next = 0;
  // The exchange returns the old index while storing the following one, wrapped at the end: three
  // curves come out as 0, 1, 2, 0. The list must not be empty, because the remainder is taken by
  // its size.
  const engine::Curve& Next() { return curves[std::exchange(next, (next + 1) % curves.size())]; }
};

// The turn counters of the curve lists live here and not in the lurkers, so whoever draws from a
// list moves it on for the others too.
class SimpleLurkerManager
    : public Toolkit::SingleBehaviour<SimpleLurkerManager, Toolkit::SinglePolicy::kHolderClears> {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void AssignSimpleLurker(SimpleLurker& lurker);
  bool IsWithinPlayerView(const engine::Vector3& position, float screenBorder) const;
  // True as long as the timer is above zero; at its starting value of 0 no movement is reported.
  bool PlayerMovementIsDetected() const { return playerMoveDetectTime_ > 0; }
  engine::Vector3 GetCameraPosition() const;
  engine::Vector3 GetPositionInView(const engine::Vector3& position) const;  // shares of the screen

  CurvesInTurn appearCurves, disappearCurves, runCycleCurves, spiderAppearCurves, spiderDisappearCurves,
      antennaMovementCurves;
  engine::Curve antennaAppearScaleCurve, antennaDisappearScaleCurve, bodyAngleCurve;
  Toolkit::Vector2AnimationCurve shakeCurve;
  engine::Vector2 hideWaitTime{0.5f, 1.2f}, showWaitTime{2, 5},
      nextLookAtPositionTime{0.4f, 1.5f};  // seconds

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  engine::Ref<MovementControllerRail> playerMovement;
  float playerMoveDetectionThreshold = 0.2f, touchDistanceToHideLurker = 0.2f;
  STTouchPriorityEnum touchPriority = STTouchPriorityEnum::Prio8;
  float playerSplineTime_ = 0, playerMoveDetectTime_ = 0;
  std::vector<engine::Ref<SimpleLurker>> simpleLurkers_;
};

// Bends while it is out, and shrinks away before its owner runs.
struct LurkerAntenna {
  engine::Ref<engine::SceneObject> antennaTransform;
  engine::Vector3 antennaAxis{0, 0, 1};
  bool scaleOnAppear = true, runOnAppear = true, idle = true;
  float appearTime = 1, disappearTime = 1;
  void Fields(engine::FieldVisitor& f);
  void InitAntenna(float runTime);
  void AntennaUpdate();
  // The random start between -0.3 and 0 keeps antennas that are told to appear in the same frame
  // from moving in step.
  void AntennaAppear() { Go(AntennaState::Appearing, engine::Random::Range(-0.3f, 0.0f)); }
  void AntennaHide() { Go(AntennaState::Hiding, 0); }
  void AntennaRun() { Go(AntennaState::Running, 0); }

 private:
  enum class AntennaState { Hiding, Appearing, IdleHidden, IdleShowing, Running };
  // State and t_ are set together, so that a new state never begins with the t_ its predecessor
  // left behind.
  void Go(AntennaState state, float t) {
    antennaState_ = state;
    t_ = t;
  }
  float Progress(float seconds, AntennaState after);
  engine::Curve antennaMovementCurve_, antennaRunCurve_;
  engine::Quaternion initAntennaRot_, currentRunRot_;
  engine::Vector3 initAntennaScale_{1, 1, 1};
  float currentAntennaMoveTime_ = 0, t_ = 0, runTime_ = 1;
  AntennaState antennaState_ = AntennaState::IdleShowing;
};

struct LurkerEye {
  engine::Ref<engine::SceneObject> pupilTransform;
  float pupilSpeed = 10, pupilLookDist = 0.97f, pupilMoveMax = 0.18f;
  void Fields(engine::FieldVisitor& f);
  // Takes the pupil's present local position as both its resting and its current place, so call it
  // while the pupil is at rest and pupilTransform is set.
  void InitPupil() { pupilSmoothPos_ = initPos_ = pupilTransform->LocalPosition(); }
  void EyeUpdate(const engine::Vector3& target, const engine::SceneObject& lurker, bool invertEyeMovement);

 private:
  engine::Vector3 initPos_, pupilSmoothPos_;
};

class SimpleLurker : public Toolkit::MasterBehaviour {
 public:
  enum class LurkerType { None, Runner, Spider };
  enum class LurkerState { None, Appearing, Disappearing, IdlingShow, IdlingHide };
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void Hide();
  LurkerState State() const { return lurkerState_; }

 private:
  void Refresh();
  void SetRandomLookPosition();
  void Live(bool inView);
  // With t = 0 the owner is at the hidden place and with t = 1 at the showing one: from x = 2 to x
  // = 6, 0.5 gives 4. Nothing clamps t, so 1.25 overshoots to 7.
  void MoveBetween(float t) {
    Owner().SetPosition(hiddenPosition_ + (showingPosition_ - hiddenPosition_) * t);
  }
  void MoveBody();
  void LookAround();
  bool Progress(float seconds);

  LurkerType lurkerType = LurkerType::Runner;
  engine::Ref<engine::SceneObject> bodyTransform;  // what rocks and shakes; may be none
  float appearTime = 1, disappearTime = 0.5f;
  // Not the same as hiddenPosition_, which is the one MoveBetween works with.
  engine::Vector3 hiddenPosition;  // as it sees it
  float soundEffectVolume = 0.25f;
  std::vector<LurkerAntenna> antennas;
  std::vector<LurkerEye> eyes;
  bool invertEyeMovement = false, rotateBody = false, shake = false;
  float bodyRotateTime = 3, bodyRotateMultiplier = 1, shakeTime = 0.5f, shakeMultiplier = 1;
  engine::Ref<SimpleAnimationInteractible> sendTouchToInteractible;  // hears of it when it hides

  engine::Curve appearCurve_, disappearCurve_;
  float playerViewTimer_ = 0, timeUntilHide_ = 0, timeUntilShow_ = 0, t_ = 0, currentHiddenT_ = 0,
        shakeT_ = 0, bodyRotateT_ = 0, nextLookPositionTimer_ = 0;
  LurkerState lurkerState_ = LurkerState::None;
  engine::Vector3 showingPosition_, hiddenPosition_, shakeInitPosition_, lookAroundPos_;
  engine::Quaternion shakeInitRotation_;
  AudioManager::Source runLoopSource_;
};

}  // namespace Creakhall
