#pragma once
// What is in the glass, as far as it is seen. The food controller keeps it between the juicer and the table.
#include "engine/animation/Curve.h"
#include "engine/render/Renderer.h"
#include "modules/Simmerly/sounds/AudioHubs.h"
#include "modules/Simmerly/tools/LiquidState.h"
#include "toolkit/registry/SingleBehaviour.h"

namespace Simmerly {

class Liquid : public Toolkit::SingleBehaviour<Liquid> {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void OnDestroy() override;

  // For as long as something happens, once a frame.
  void Fill(const engine::Color& color);
  void FillWater();
  void EmptyContents();
  void FillWaterTo(float p);  // at once

  void MoveSurface();  // the glass is moved
  void AddSplatColor(const engine::Color& color);
  void AddSpiceTaste(SpiceTaste taste, float multiplier);
  bool IsBelow(engine::Vector2 at) const;
  bool IsEmpty() const { return state_.filledPercent <= 0; }
  float Filled() const { return state_.filledPercent; }
  engine::Color GetColor() const { return currentColor_; }
  engine::Vector2 Surface() const;

 private:
  void Pour(float water, const engine::Color& color);
  void OverFlow();
  void Show(float intencity);
  engine::Ref<engine::SpriteRenderer> body, foam;
  engine::Curve IntencityCurve = engine::Curve::Ease(0, 1);
  engine::Color WaterColor, currentColor_, forceColor_;
  LiquidState state_;
  double lastFill_ = -1000;
  float shown_ = 0, t_ = 0, forceColorTimer_ = 0;
  bool forceColorActive_ = false, emptyingFlag_ = false;
  KeptLoop waterPouringLoopSource_;
};

}  // namespace Simmerly
