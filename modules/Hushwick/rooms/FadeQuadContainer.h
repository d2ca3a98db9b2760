/*
 * Declares the quad whose two event handlers both end in Fade, differing only in direction.
 */
#pragma once
// Darkness between two rooms.
#include <memory>

#include "modules/Hushwick/animation/RendererHelpers.h"

namespace Hushwick {

class FadeQuadContainer : public Container {
 public:
  // Holds the goal of the latest fade, not what is seen: it turns false as soon as clearing
  // begins.
  static inline PerVisit<bool> isBlack{true};
  void Fields(engine::FieldVisitor& f) override { f("black", black), f("clear", clear); }
  void OnEnable() override;

 private:
  void FadeToBlack(float seconds) { Fade(seconds, true); }
  void FadeToClear(float seconds) { Fade(seconds, false); }
  void Fade(float seconds, bool toBlack);
  engine::Routine Finish(float seconds);
  engine::Color black{0, 0, 0, 1}, clear{0, 0, 0, 0};
  std::unique_ptr<LerpMaterialColor> fadeToBlack_;
  engine::Routine fading_;
};

}  // namespace Hushwick
