#pragma once
// Where food becomes juice, the juice that whirls in the jar, and the stream that pours it into the glass.
#include "engine/animation/Curve.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/render/LineRenderer.h"
#include "modules/Simmerly/food/FoodController.h"
#include "modules/Simmerly/sounds/AudioHubs.h"
#include "modules/Simmerly/tools/Liquid.h"

namespace Simmerly {

// The juice in the jar: it whirls faster and faster, and slows down again.
class JuicerSplash : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;
  void StartRotation();
  void StopRotation();
  void UpdateColor(const engine::Color& color) { currentColor_ = color; }

 private:
  enum class Curve { None, Up, Down } currentHorizontalCurve = Curve::None;
  engine::Ref<engine::SpriteRenderer> GlassLiquid;
  engine::Curve LiquidUpSpeedCurve = engine::Curve::Ease(0, 0.12f),
                LiquidDownSpeedCurve = engine::Curve::Ease(0, 0.1f);
  engine::Color currentColor_;
  float UpDuration = 0.8f, DownDuration = 1.2f, glassLiquidUpMaxSpeed_ = 2, glassLiquidSpeed_ = 0,
        glassLiquidX_ = 0, liquidGlassAnimationTime_ = 0;
};

class LiquidStream : public Toolkit::SingleBehaviour<LiquidStream> {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;
  // For as long as food is pressed, once a frame: its colour, and how much it is.
  void StreamFood(const engine::Color& color, float totalArea);
  void StopRotation() { juicerLiquid->StopRotation(); }

 private:
  void Flow();
  void Show();
  engine::Ref<engine::LineRenderer> render;
  engine::Ref<Liquid> liquid;
  engine::Ref<engine::ParticleSystem> StreamPS, MixPS, ImpactPS;  // along it, in the jar, in the glass
  engine::Ref<JuicerSplash> juicerLiquid;
  engine::Color colorTarget_, currentColor_;
  double lastStreamTime_ = -100, firstRunTime_ = -100;
  float SmallStreamArea = 0.31f;  // of less there is only a short gush
  float head_ = 0, tail_ = 0;     // how far the stream has come, and how far it has left the spout
  bool running_ = false, firstRun_ = true, smallStream_ = false;
  KeptLoop waterStreamLoopSource_;
};

// While the juicer mixes, all food that has sunk below its limit turns into juice.
class FoodScaner : public engine::Component {
 public:
  void OnFrame() override;
};

}  // namespace Simmerly
