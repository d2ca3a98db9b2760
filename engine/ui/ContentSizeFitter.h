/*
 * Keeps a fit mode for each axis and hands it to a common Fit when that axis is placed. Both start
 * unconstrained, so a new component resizes nothing until a mode is chosen.
 */
#pragma once
// Makes a rectangle as large as its content wants to be.
#include "engine/ui/UiComponent.h"
#include "engine/ui/UiLayout.h"

namespace engine {

enum class FitMode : uint8_t { kUnconstrained, kMinSize, kPreferredSize };

class ContentSizeFitter : public UiComponent, public ILayoutSelfController {
 public:
  void Fields(FieldVisitor& f) override;
  void OnEnable() override;
  void OnDisable() override;
  void OnLoaded() override;

  void SetHorizontalFit(FitMode fit);
  void SetVerticalFit(FitMode fit);

  void PlaceHorizontal() override { Fit(kHorizontal, m_HorizontalFit); }
  void PlaceVertical() override { Fit(kVertical, m_VerticalFit); }

 private:
  void Fit(Axis axis, FitMode fit);
  FitMode m_HorizontalFit = FitMode::kUnconstrained, m_VerticalFit = FitMode::kUnconstrained;
};

}  // namespace engine
