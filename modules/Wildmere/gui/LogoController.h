/*
 * Declares the component that times the emblem, its bird and the drag, and a second one that
 * answers the bird's clips with sounds and a particle. The first needs no caller: OnStart sets its
 * own timers for Show and Hide.
 */
#pragma once
// The emblem in the sky, with a bird on it. While it is there, a finger turns the time of day.
#include "engine/animation/Animation.h"
#include "engine/animation/Curve.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/render/Renderer.h"
#include "toolkit/touch/RoradeVoriz.h"

namespace Wildmere {

class LogoController final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void Show();
  void Hide();

 private:
  using Part = engine::Ref<engine::SceneObject>;
  void onTouch(const Toolkit::TouchList& touches);
  static bool ShowPart(const Part& part, float scale, float alpha);
  bool FadeInVorna(float p);
  bool FadeInWildmere(float p);
  bool FadeOutVorna(float p);
  bool FadeOutWildmere(float p);
  void ShowParts(bool show) const;
  engine::Routine ShowBird();
  engine::Routine BirdIdleLoop();
  engine::Routine HideBird();
  // Seconds: the wait before Show, and then the time until Hide.
  float ShowsAfter = 0.9f, StaysFor = 6;
  Part LogoVorna, LogoWildmere, birdRender;
  // Read from the parts in OnStart; the fades work from these and not from the current scale.
  float vornaOrgScale_ = 1, natureOrgScale_ = 1;
  engine::Curve FadeInCurve = engine::Curve::Ease(0, 1), FadeOutCurve = engine::Curve::Ease(0, 1);
  engine::Ref<engine::Animation> birdAnimator;
  engine::Ref<engine::AnimationClip> birdFlyIn, birdFlyOut, birdIdle, birdLookAround, birdPick1, birdPick2;
  // The one finger that is followed, or null. Others are ignored until it has ended.
  engine::Ref<Toolkit::STTouch> touch_;
  engine::Vector2 lastTouchPos_;
  // The drag changes the target at once, and timeScroll_ follows it smoothly in OnFrame.
  float timeScrollTarget_ = 0, timeScroll_ = 0;
};

// The bird's clips call it.
class LogoBirdSoundController final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnFlyIn();
  void OnPick();
  void OnFlyOff();

 private:
  engine::Ref<engine::ParticleSystem> PickEffect;
};

}  // namespace Wildmere
