#pragma once
// What lives in the preview of the haunted house: eyes in the dark, a lamp with its shadows, the name.
#include "engine/animation/Animation.h"
#include "engine/core/Fields.h"

namespace Menu::MenuHighlights::Creakhall {

class Eyes : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;

 private:
  void SetupRandomBlink();
  void RunHeadBob();
  engine::Vector2 m_BlinkRange{1, 4};  // seconds between two blinks
  float m_HeadBobStrength = 0.1f, m_HeadBobSpeed = 1;
  float m_ActTime = 0;
  engine::Vector3 m_EyeSetPosition;
  engine::Ref<engine::Animation> m_Animation;
};

// From one side to the other at an even speed.
class HangingLight : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;

 private:
  float GetLightRotationBasedOnCycle() const;
  void SetShadowsBasedOnCyclePosition(float position);
  engine::Ref<engine::SceneObject> m_CeilingLight;
  float m_TimeToFinishCycle = 1;  // swings a second
  engine::Vector2 m_LightMinMaxRotation;
  std::vector<engine::Ref<engine::SceneObject>> m_Shadows;
  std::vector<engine::Vector2> m_ShadowTranslations;  // at both ends of a swing
  std::vector<engine::Vector3> m_InitialShadowPositions;
  float m_LightNormalizedCycle = 0.5f;
  bool m_IsGoingRight = false;
};

// Comes in each time that the preview does, then idles.
class LogoAnimator : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_Animation", m_Animation); }
  void OnEnable() override { m_Animation->Play("LogoIntro"); }
  void OnFrame() override {
    if (!m_Animation->IsPlaying()) m_Animation->Play("LogoIdle");
  }

 private:
  engine::Ref<engine::Animation> m_Animation;
};

}  // namespace Menu::MenuHighlights::Creakhall
