#pragma once
// What is in the glass, as far as it is seen. The food controller keeps it between the juicer and the table.
#include "engine/render/Renderer.h"
#include "modules/Simmerly/flow/AudioHubs.h"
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

  void MoveSurface() { intencity_ = 1; }  // the glass is moved
  void AddSplatColor(const engine::Color& color);
  void AddSpiceTaste(SpiceTaste taste, float multiplier);
  bool IsBelow(engine::Vector2 at) const;
  bool IsEmpty() const { return state_.filledPercent <= 0; }
  engine::Vector2 Surface() const;

 private:
  void Pour(float water, const engine::Color& color);
  void OverFlow();
  engine::Ref<engine::SpriteRenderer> body, foam;
  engine::Color WaterColor;
  LiquidState state_;
  float shown_ = 0, intencity_ = 0, phase_ = 0;
  KeptLoop water_;
};

}  // namespace Simmerly
