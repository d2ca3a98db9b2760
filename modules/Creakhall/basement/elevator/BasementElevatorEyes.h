/*
 * Describes eyes that blink by themselves and hide from touches. Each pair works on its own
 * EyeSettings, which an optional config asset overwrites at the start, so many pairs can share one
 * set of times and curves. The spawner multiplies a template over the places in the shaft.
 */
#pragma once
// Two eyes in a hole of the shaft. They blink, and duck into the dark when somebody touches them.
#include "engine/animation/Curve.h"
#include "engine/physics3d/Collider3D.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Asset.h"
#include "engine/scene/Component.h"
#include "toolkit/touch/STTouchProxy.h"

namespace Creakhall {

// Times are seconds.
struct EyeSettings {
  void Fields(engine::FieldVisitor& f);
  // Each pair is a range from least to most, out of which a new time is drawn at each use.
  engine::Vector2 blinkWaitVariation{1, 5}, blinkInTime{0.08f, 0.15f}, blinkOutTime{0.06f, 0.12f},
      blinkClosedTime{0.02f, 0.12f}, hideTime{1, 3};
  // Curves are read over the share of time passed. Those for blinking give the height of the open
  // eye, 1 open and 0 shut; hideCurve and revealCurve give the share of the way.
  engine::Curve blinkInCurve = engine::Curve::Ease(0, 1), blinkOutCurve = engine::Curve::Ease(1, 0),
                blinkHideCurve = engine::Curve::Ease(1, 0), hideCurve = engine::Curve::Ease(0, 1),
                revealCurve = engine::Curve::Ease(0, 1);
  float blinkHideTime = 0.12f, hideMotionTime = 0.25f, revealMotionTime = 0.5f;
  engine::Ref<engine::Material> eyesMaterial;
};

class EyeConfigScriptableObject : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override { settings_.Fields(f); }
  // All but the curve with which they close as they hide.
  void LoadOn(EyeSettings& eyes) const;

 private:
  EyeSettings settings_;
};

class BasementElevatorEyes : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  engine::Routine BlinkRoutine(float startWaitTime);
  engine::Routine TouchRoutune();
  engine::Routine HideMovementRoutine();
  engine::Routine RevealMovementRoutine();
  // The curve is held by pointer and must outlive the routine, as the members of own_ do; `from`
  // is a copy, so a caller's list may go.
  engine::Routine Lids(const engine::Curve* curve, float seconds, std::vector<engine::Vector3> from);
  void SetTint(float tint);

  engine::Ref<EyeConfigScriptableObject> eyeConfig;
  EyeSettings own_;
  bool hideOnTouch = true, setTint = true;
  std::vector<engine::Ref<engine::SceneObject>> eyes;
  // In the order of `eyes`, the height that counts as fully open.
  std::vector<engine::Vector3> initEyeScales_;
  engine::Vector3 initPos_;
  engine::Quaternion initRot_;
  float tint = 1;
  engine::Ref<engine::Collider3D> col_;
  // Kept so that the reveal can stop a hide that is still running.
  engine::Routine hiding_;
};

class BasementElevatorEyesSpawner : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("eyesTemplate", eyesTemplate), f("eyesSpawnPontsParent", eyesSpawnPontsParent);
  }
  void OnStart() override;

 private:
  engine::Ref<engine::SceneObject> eyesTemplate, eyesSpawnPontsParent;
};

}  // namespace Creakhall
