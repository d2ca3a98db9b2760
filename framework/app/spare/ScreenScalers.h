#pragma once
// Panels that grow with the screen.
#include "engine/scene/Component.h"

class ScreenScaler : public engine::Component {
 public:
  void OnStart() override { Scale(); }
  void OnFrame() override;
  virtual void Scale() = 0;

 private:
  int previousScreenWidth_ = 0, previousScreenHeight_ = 0;
};

// 1 at a width of 500 pixels.
class AutoScalePanel : public ScreenScaler {
 public:
  void Scale() override;
};

class AndroidWidgetStretch : public ScreenScaler {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Scale() override;
  float relativeSize = 1;
  bool applyToiOS = false;  // nothing here asks for it
};
