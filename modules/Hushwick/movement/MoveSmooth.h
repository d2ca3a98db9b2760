#pragma once
// What follows the finger: gliding, leaning, swooshing, growing. Their owner steps them.
#include "engine/core/Event.h"
#include "engine/core/Routine.h"
#include "modules/Hushwick/game/Container.h"

namespace engine {
class AudioSource;
}

namespace Hushwick {

class MoveSmooth : public LightComponentBase {
 public:
  enum HorizontalDirection { RIGHT, LEFT };
  MoveSmooth(engine::SceneObject* transform, float moveSpeed, float closeEnough, float onHoldOffsetMax,
             float onHoldOffsetMin, bool limitBounds);

  engine::Event<engine::Vector3> OnMovedToPos, OnMovedDelta;  // the new place; the old one minus the new one
  engine::Delegate<void(HorizontalDirection)> ChangedHorizontalDirectionDelegate;
  engine::Action OnDestinationKindOfReached;  // in every step while it is close
  bool movementAllowed = true;
  float maxY, minY, maxX, minX;  // where it may be sent

  bool TryMove(const VTouch& touch);
  float GetScreenAndHeightRelativeOffset() const;  // how far above the finger it is held
  void ForceMovePos(const engine::Vector3& newPos, float newSpeed);
  void ForcePosition(const engine::Vector3& newPos);  // at once
  void MoveLoop();                                    // in each physics step

 private:
  void Aim(const engine::Vector3& at);
  HorizontalDirection horizontalDirection_ = RIGHT;
  float moveSpeed_, moveSpeedDynamic_, closeEnough_, screenBottom_, screenTop_, dpiOffSet_, offsetMax_,
      offsetMin_;
  bool limitBounds_;
  engine::Vector3 moveToPos_;
};

// Puts its owner where another object is.
class MoveToTransform : public LightComponentBase {
 public:
  explicit MoveToTransform(engine::SceneObject* transform, MoveSmooth* moveSmooth = nullptr)
      : LightComponentBase(transform), moveSmooth_(moveSmooth) {}
  void MoveToTransformOfName(const std::string& transformName) const;  // stays when there is none
  void MoveToGivenTransform(const engine::SceneObject& tran) const { MoveIt(tran.Position()); }
  void MoveIt(const engine::Vector3& position) const;

 private:
  MoveSmooth* moveSmooth_;  // then it keeps its depth
};

// On or off.
class OnOffState : public LightComponentBase {
 public:
  bool SwitchState() { return turnedOn_ = !turnedOn_; }
  bool IsTurnedOn() const { return turnedOn_; }
  void SetTurnedOn(bool state) { turnedOn_ = state; }

 private:
  bool turnedOn_ = false;
};

// Rolls into the direction of travel.
class TiltFromMove : public LightComponentBase {
 public:
  TiltFromMove(engine::SceneObject* transform, float tiltSpeed, float tiltMultiplier, float tiltMax)
      : LightComponentBase(transform), speed_(tiltSpeed), multiplier_(tiltMultiplier), max_(tiltMax) {}
  void TiltSmooth(engine::Vector3 moveDiff);
  void TiltSmooth(float angle) {
    forced_ = true;
    endAngle_ = angle;
  }
  void StopForceTilt() { forced_ = false; }
  engine::Routine DoTheTilting();  // for the owner's whole life

 private:
  float speed_, multiplier_, max_, angle_ = 0, endAngle_ = 0;
  bool forced_ = false;
};

// A looping sound that grows louder and higher with speed.
class MovementSound : public LightComponentBase {
 public:
  MovementSound(engine::SceneObject* transform, float soundChangeSpeed, float volumeMultiplier,
                engine::Vector2 volumeRange, engine::Vector2 pitchRange, float moveMultiplier,
                engine::AudioSource* moveAudioSource);
  void MoveSound(engine::Vector3 moveDiff);

 private:
  float changeSpeed_, volumeMultiplier_, moveMultiplier_;
  engine::Vector2 volumeRange_, pitchRange_;
  engine::Ref<engine::AudioSource> source_;
};

// Eases towards a size.
class ScaleOnTouch : public LightComponentBase {
 public:
  ScaleOnTouch(engine::SceneObject* transform, float scaleTime)
      : LightComponentBase(transform), goalScale_(transform->LocalScale()), scaleTime_(scaleTime) {}
  void SetScale(const engine::Vector3& goal) { goalScale_ = goal; }
  void ScaleLoop();  // in each physics step

 private:
  engine::Vector3 goalScale_;
  float scaleTime_;
};

}  // namespace Hushwick
