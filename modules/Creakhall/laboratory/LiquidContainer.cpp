/*
 * Keeps the level and colour of a liquid and builds the mesh that shows it. Fill and Empty change
 * the level at once and report the real change, while AnimatedFill queues an amount that Tick
 * passes to Fill in steps. LiquidBall is separate: it is told a level and rebuilds its mesh when
 * that differs visibly.
 */
#include "modules/Creakhall/laboratory/LiquidContainer.h"

#include "engine/core/Time.h"
#include "engine/render/Renderer.h"
#include "toolkit/solids/Solid.h"

using namespace engine;

namespace Creakhall {

void LiquidContainer::Fields(FieldVisitor& f) {
  f("liquidCapacity", liquidCapacity), f("liquidColor", liquidColor);
}

// A tenth of what it holds is enough to colour all of it.
float LiquidContainer::Fill(float liquidAmount, const Color& color) {
  const float before = liquidLevel_;
  emptyingDirection_ = DisappearDirectionEnum::None;
  // The clamp is why the change is measured: 0.3 poured into 0.9 of 1 returns 0.1.
  liquidLevel_ = Clamp(liquidLevel_ + liquidAmount, 0.0f, liquidCapacity);
  liquidColor = Lerp(liquidColor, color, 10 * liquidAmount / liquidCapacity);
  return liquidLevel_ - before;
}

float LiquidContainer::Empty(float liquidAmount, DisappearDirectionEnum disappearDirection) {
  const float before = liquidLevel_;
  emptyingDirection_ = disappearDirection;
  liquidLevel_ = std::max(0.0f, liquidLevel_ - liquidAmount);
  // Subclasses hear the amount really taken, which is 0 if nothing was left, and the level is
  // already lowered by then.
  OnEmptied(before - liquidLevel_);
  return before - liquidLevel_;
}

void LiquidContainer::AnimatedFill(float liquidAmount, const Color& color) {
  animatedColor_ = color;
  // The queue never exceeds the free room: at level 0.7 of 1, with 0.2 queued, 0.4 more makes 0.3.
  // The latest colour applies to the whole queue.
  animatedLiquidLevel_ = std::min(animatedLiquidLevel_ + liquidAmount, liquidCapacity - liquidLevel_);
}

void LiquidContainer::Tick() {
  if (animatedLiquidLevel_ <= 0) return;
  // Two units a second, and no more than is left, so the queue ends at exactly 0.
  const float step = std::min(animatedLiquidLevel_, 2 * Time::DeltaTime());
  animatedLiquidLevel_ -= step;
  Fill(step, animatedColor_);
}

void LiquidBall::Show(float level, float from) {
  if (std::abs(level - shown_) < 0.004f && std::abs(from - shownFrom_) < 0.004f) return;
  shown_ = level;
  shownFrom_ = from;
  Mesh& mesh = Get<MeshRenderer>()->OwnMesh();
  mesh.Clear();
  if (level - from > 0.01f) Build(level, from);
  mesh.Changed();
}

// The body in the first colour of its skin, the surface in the second one.
void LiquidBall::Build(float level, float from) const {
  // Turns a height from 0 to 1 into an angle on the ball: 0 gives -90 degrees, 0.5 gives 0, 1
  // gives 90. The clamp keeps asin within its domain.
  auto angleAt = [](float height) { return std::asin(Clamp(2 * height - 1, -1.0f, 1.0f)); };
  Toolkit::SolidPart body, surface;
  body.form = surface.form = Toolkit::SolidPart::Form::kTurned;
  body.color = {255, 0, 0, 255};
  surface.color = {0, 255, 0, 255};
  // Starting on the axis closes the underside with a flat floor when from is above 0.
  std::vector<Vector2> bowl{{0, 2 * from - 1}};
  for (int i = 0; i <= 12; ++i) {
    const float angle = Lerp(angleAt(from), angleAt(level), static_cast<float>(i) / 12);
    bowl.push_back({std::cos(angle), std::sin(angle)});
  }
  body.lines = {bowl};
  surface.lines = {{bowl.back(), {0, bowl.back().y}}};
  Toolkit::SolidBuilder builder(Get<MeshRenderer>()->OwnMesh());
  builder.Add(body);
  builder.Add(surface);
  builder.Finish();
}

}  // namespace Creakhall
