#pragma once
// Short bursts of motion for any object. The two that scale count frames, the jiggle follows the clock.
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

namespace MirelUtils {

class ScaleBehaviour : public engine::Component {
 public:
  engine::Vector3 InitialScale;
  int FrameCount = 0;  // since the trigger
  bool IsInitialized = false;
  void Init();  // takes the scale that the object has now, once
  void ResetInitialScale() { IsInitialized = false; }
};

// Squashes the object and lets it spring back; then switches itself off.
class BounceScaleBehaviour : public ScaleBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  float AmplitudeInPercent = 30;
  int DurationInFrames = 60;
  float Damping = 0.15f, Strength = 0.15f;
  engine::Vector3 ScaleVelocity;
  void Trigger();
  void OnFrame() override;
};

// Breathes until it is switched off.
class PulseScaleBehaviour : public ScaleBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  int AmplitudeInPercent = 10, PeriodInFrames = 60;
  void Trigger();
  void OnFrame() override;
};

class JiggleRotationBehaviour : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  float Duration = 0.75f, SwingAngle = 5;  // seconds, degrees
  int Oscillations = 6;                    // half swings
  bool IsJiggling() const { return m_IsJiggling; }
  void Trigger();
  void Stop();
  void OnDisable() override { Stop(); }

 private:
  engine::Routine Jiggle();
  float Rotation() const { return Owner().LocalEulerAngles().z; }
  void SetRotation(float degrees);
  bool m_IsJiggling = false;
  float m_JiggleStartRotation = 0;
};

}  // namespace MirelUtils
