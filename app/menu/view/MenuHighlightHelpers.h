#pragma once
// What may sit on a preview: parts that come late, and figures that do one thing after another.
#include <vector>

#include "app/menu/view/MenuViewHighlight.h"
#include "engine/animation/AnimationClip.h"

namespace engine {
class Animation;
}

namespace VornaletBundle {

// Seconds, and with m_RandomizeDelay up to m_DelayRange more.
struct HighlightDelay {
  float m_Delay = 1, m_DelayRange = 0;
  bool m_RandomizeDelay = false;
  void Fields(engine::FieldVisitor& f);
  float Next() const;
};

// Shows a part of the preview a moment after the preview has come.
class MenuHighlightDelayedActivator : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnEnable() override { ForceTriggerHostOnEnableDisable(true); }
  void OnDisable() override { Deactivate(); }
  void Activate();
  void Deactivate();  // also when it hasn't come yet
  // As if the preview came or went.
  void ForceTriggerHostOnEnableDisable(bool isEnable);

 private:
  engine::Ref<engine::SceneObject> m_AnotherObject;
  engine::Ref<MenuViewHighlight> m_MenuViewHighlight;
  HighlightDelay m_Wait;
};

// Plays clips in turn, for as long as the preview is there. Only when it loops: in other modes nothing plays.
class MenuHighlightAnimatorHelper : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnEnable() override { PlayAnimations(); }
  void OnDisable() override { CancelCalls(); }
  void PlayAnimations();

 private:
  engine::Ref<engine::Animation> m_Animator;  // none: the one on the same object
  std::vector<engine::Ref<engine::AnimationClip>> m_AnimationClips;
  engine::ClipWrap m_Mode = engine::ClipWrap::kDefault;
  HighlightDelay m_Wait;
  size_t m_CurrentAnimationClipIndex = 0;
};

}  // namespace VornaletBundle
