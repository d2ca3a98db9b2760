#pragma once
// What goes on in the frying pan beside the food: butter that melts and browns, the heat, bubbles, and the
// sounds.
#include "engine/particles/ParticleSystem.h"
#include "modules/Simmerly/effects/TimeTrailRenderer.h"
#include "modules/Simmerly/tools/FryingPanController.h"

namespace Simmerly {

// How brown the butter is by now.
class ButterColor : public Toolkit::SingleBehaviour<ButterColor> {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;
  float LerpTime = 0;  // 0..1
  engine::Color Color;

 private:
  engine::Color ButterStartColor{1, 0.95f, 0.7f}, ButterEndColor{0.65f, 0.35f, 0.1f};
  engine::Curve ButterColorCurve = engine::Curve::Ease(0, 1);
  float TimeToBurn = 16;  // seconds
};

// The fat that sizzles takes its colour.
class AnimateButterColor : public engine::Component {
 public:
  void OnStart() override;
  void OnFrame() override;

 private:
  engine::Ref<engine::ParticleSystem> sizzle_;
  float rate_ = 0;
};

// The glow of the hot ground: it grows, and the pan goes from cold to hot.
class AnimateHeat : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("ScaleCurve", ScaleCurve), f("WarmupDuration", WarmupDuration), f("WarmupCurve", WarmupCurve);
  }
  void OnStart() override { initialScale_ = Owner().LocalScale(); }
  void OnFrame() override;

 private:
  engine::Curve ScaleCurve = engine::Curve::Ease(0.5f, 1), WarmupCurve = engine::Curve::Ease(0, 1);
  engine::Vector3 initialScale_;
  float WarmupDuration = 2, age_ = 0;
};

// A bubble of fat that drifts when the pan is knocked.
class PanBubbles : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("speedMultiplier", speedMultiplier), f("friction", friction), f("radius", radius),
        f("LimitParticles", LimitParticles);
  }
  void OnStart() override;
  void OnStep() override;
  void OnFrame() override;
  void OnDestroy() override;
  const Toolkit::BodyHandle& Body() const { return body_; }

 private:
  void OnCollision(engine::Vector2 speed) { punctualForce_ = speed; }
  Toolkit::BodyHandle body_;
  engine::Vector2 punctualForce_, extraSpeed_;
  float speedMultiplier = 2, friction = 0.5f, radius = 0.2f;
  bool LimitParticles = false;  // not on weak devices
};

// A knob of butter, a bubble of its own kind. It can be pushed around until it has melted.
class Butter : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("ButterMeltDuration", ButterMeltDuration), f("MeltingCurve", MeltingCurve), f("trail", trail);
  }
  void OnStart() override;
  void OnFrame() override;
  void OnDestroy() override;

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  void Follow();
  void Melt();
  engine::Ref<TimeTrailRenderer> trail;
  engine::Ref<PanBubbles> BubbleMovement;
  engine::Ref<Toolkit::STTouch> touch_;
  Toolkit::JointHandle joint_;
  engine::Curve MeltingCurve = engine::Curve("0:1 0.6:0.8 1:0");
  engine::Vector2 prevPos_;
  engine::Vector3 initialScale_;
  engine::Color trailColor_;
  std::vector<float> trailWidths_;
  float ButterMeltDuration = 3, meltTime_ = 0, stirringVolume_ = 0, untilBubble_ = 0;
  KeptLoop stirring_;
};

class FryinPanSoundFX : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("FryingLoopCrescendoCurve", FryingLoopCrescendoCurve),
        f("introLoopCrescendoDuration", introLoopCrescendoDuration);
  }
  void OnFrame() override;

 private:
  engine::Curve FryingLoopCrescendoCurve = engine::Curve::Ease(0, 0.5f);
  float introLoopCrescendoDuration = 2, age_ = 0, foodVolume_ = 0, touchVolume_ = 0;
  engine::Vector2 prevPos_;
  KeptLoop sizzle_, food_, touch_;
};

}  // namespace Simmerly
