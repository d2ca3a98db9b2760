/*
 * Rescales its object at the start and whenever the screen's width or height differs from the
 * remembered one, with the formula left to each subclass.
 */
#include "framework/app/spare/ScreenScalers.h"

#include "engine/core/Fields.h"
#include "engine/device/Screen.h"

using namespace engine;

void ScreenScaler::OnFrame() {
  // The remembered size starts at 0 by 0, so the first frame scales once more after OnStart.
  if (Screen::Width() == previousScreenWidth_ && Screen::Height() == previousScreenHeight_) return;
  Scale();
  previousScreenWidth_ = Screen::Width();
  previousScreenHeight_ = Screen::Height();
}

void AutoScalePanel::Scale() {
  // A screen 1000 pixels wide gives a scale of 2.
  float scale = static_cast<float>(Screen::Width()) / 500;
  Owner().SetLocalScale({scale, scale, 1});
}

void AndroidWidgetStretch::Fields(FieldVisitor& f) {
  f("relativeSize", relativeSize), f("applyToiOS", applyToiOS);
}

void AndroidWidgetStretch::Scale() {
  float scale = relativeSize * static_cast<float>(Screen::Height()) * relativeSize;
  Owner().SetLocalScale({scale, scale, Owner().LocalScale().z});
}
