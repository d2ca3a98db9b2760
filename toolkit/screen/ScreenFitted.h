#pragma once
// The base of what fits itself to the screen: when it starts, and whenever the screen changes.
#include "engine/device/Screen.h"
#include "engine/scene/Component.h"

namespace Toolkit {

inline float ScreenAspect() {
  return static_cast<float>(engine::Screen::Width()) / static_cast<float>(engine::Screen::Height());
}

class ScreenFitted : public engine::Component {
 public:
  void OnStart() override {
    engine::Screen::OnChanged().Add(this, &ScreenFitted::Fit);
    Fit();
  }
  virtual void Fit() = 0;
};

}  // namespace Toolkit
