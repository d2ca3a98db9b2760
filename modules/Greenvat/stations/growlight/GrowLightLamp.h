/*
 * Declares the lamp, the state it reports to others, and the look of its light. Touches come in
 * through the receiver methods and are kept in panState_, which Tick turns into a wanted position.
 * Two springs carry the head and its turn there, and GetLampInfo gives the result to whoever
 * stands below.
 */
#pragma once
// A lamp on a jointed arm. It shines while a finger holds it, follows it, and turns its light towards it.
#include "engine/animation/Curve.h"
#include "modules/Greenvat/game/UpdateManager.h"
#include "modules/Greenvat/sounds/SceneAudioHub.h"
#include "modules/Greenvat/stations/growlight/LampCable.h"
#include "modules/Greenvat/touch/TouchSystem.h"
#include "toolkit/motion/Spring.h"

namespace Greenvat {

struct LampInfo {
  // The direction has length 1 and points out of the lamp's underside.
  engine::Vector3 position, lightDirection{0, -1, 0};
  bool affectsCharacter = false;  // it is on
};

// How the light of a level looks.
struct LightWiggleSettings {
  engine::Color color;
  float speed = 0, strength = 0, frequence = 1;  // of the waves that run down in it
  void Fields(engine::FieldVisitor& f) {
    f("color", color), f("speed", speed), f("strength", strength), f("frequence", frequence);
  }
};

class GrowLightLamp : public UpdateManagedBehaviour,
                      public ISetuppable,
                      public ITickable,
                      public ITouchReceiver {
 public:
  using Vector3 = engine::Vector3;
  // Both must be exceeded before the next move sound.
  static constexpr float MOVE_AUDIO_THRESHOLD_DISTANCE = 2, MIN_TIME_BETWEEN_MOVE_AUDIO = 1.2f;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  int GetPriortyLevel() const override { return 1; }
  void Tick() override;
  bool ShouldReceiveTouch(const Toolkit::STTouch& touch) override;
  void ReceiveTouch(Toolkit::STTouch& touch) override;
  int GetTouchPriority() const override { return 4; }

  LampInfo GetLampInfo() const;
  bool IsOn() const { return isOn_; }
  // Must be 0 to 2, as it picks from three sounds without a check. The look doesn't change with
  // it; that takes FadeInLightWiggleSettings.
  void SetIntensityLevel(int level) { curIntensityLevel_ = level; }
  void FadeInLightWiggleSettings(const LightWiggleSettings& settings, float duration);

 private:
  void SwitchLightsOn(bool on);
  void Hold();
  void Rest();
  void Move(float seconds);
  void UpdateLookAtTarget(const Vector3& finger, float seconds);
  void BendArm();
  void MoveCable();
  void ShowLight(float seconds);

  engine::Ref<engine::SceneObject> lamp, beam, spot, upperArm, lowerArm, shoulder;
  float armLength = 6.6f, highest = 12.5f;
  engine::Curve introXCurve, introYCurve;
  engine::Ref<LampCable> sideCable;
  float cableMovementScale = 0.1f;
  float introDuration = 1.6f, introDelay = 0.3f;

  HeldTouch panState_;
  SceneAudioHub::Source rayLoop_;
  Toolkit::Spring3D swing_;
  Toolkit::Spring turn_;
  // head_ is where the lamp is now, wanted_ where the spring pulls it.
  Vector3 head_, wanted_, lookAtTarget_, startPosition_, prevMoveAudioPosition_;
  float characterHeight_ = 5, introTime_ = 0, lastMoveSoundTime_ = 0;
  // The intro starts as true, so the lamp moves in by itself unless a finger takes it first.
  bool isOn_ = false, isPlayingIntro_ = true, invertIntroYMovement_ = false;
  int curIntensityLevel_ = 0;
  LightWiggleSettings current_, target_;
  // time_ stands still while there is no plant, and so do the fade and the waves.
  float lightSettingsChangeTime_ = 0, lightSettingsChangeDuration_ = 0.3f, time_ = 0, waves_ = 0;
  Vector3 originalCablePosition_;
  float originalCableDistance_ = 0;
};

}  // namespace Greenvat
