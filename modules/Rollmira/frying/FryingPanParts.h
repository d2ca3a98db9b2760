#pragma once
// What is in the pan besides food: oil, butter, and what boils and steams.
#include "engine/particles/ParticleSystem.h"
#include "engine/physics2d/Rigidbody2D.h"
#include "engine/render/TrailRenderer.h"
#include "toolkit/loop/SubComponent.h"

namespace Rollmira {

class Condiment;
class FryingPan;

class FryingPanPart : public Toolkit::SubComponent {
 protected:
  const FryingPan& Pan() const;
  float FireLevel() const;
};

// Slides on a body of its own, and melts the faster, the higher the fire is.
class FryingPanButter final : public FryingPanPart {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void Reset();
  engine::Ref<engine::Rigidbody2D> butterPhysics;

 private:
  engine::Ref<engine::SceneObject> butterPivot, graphics;
  engine::Ref<engine::TrailRenderer> trail;
  float lifeTime = 2, left_ = 0, height_ = 0, trailWidth_ = 0, trailSeconds_ = 0;
  engine::Vector3 graphicsScale_, bodyScale_;
};

// Grows with what is poured in, takes its colour, swashes about and evaporates.
class FryingPanOil final : public FryingPanPart {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void IncreaseLiquidAmount(const Condiment& condiment);
  const engine::Color& OilColor() const { return color_; }

 private:
  void Swash();
  engine::Ref<engine::Renderer> fryingPanOilRenderer;
  engine::Ref<engine::ParticleSystem> fryingPanOilBubbleParticles;
  engine::MinMaxCurve bubblesRate_;
  engine::Color oilStartColor{1, 0.8f, 0.3f, 1}, color_, colorTarget_;
  float oilToTarget = 60, oilDamp = 4;
  engine::Vector3 home_, scale_, offset_, speed_;
  float amount_ = 0.02f, amountTarget_ = 0, pouring_ = -1, pourTime_ = -1;
};

class FryingPanParticles final : public FryingPanPart {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void EmitParticles(const Condiment& condiment, const engine::Vector3& position);

 private:
  engine::Ref<engine::ParticleSystem> fryingPanBubbleParticles, fryingPanBoilingParticles,
      fryingPanSteamParticles;
  engine::MinMaxCurve boilingRate_, boilingLife_, steamRate_;
};

}  // namespace Rollmira
