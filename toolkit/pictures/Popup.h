#pragma once
// Something on the screen that pops up and goes again. It sleeps while it is away.
#include "engine/scene/Component.h"

namespace Pictures {

class Popup : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override { shown_ = startsShown; }
  void OnEnable() override { Resize(); }
  void OnFrame() override;
  void Show(bool show, float delay = 0);
  bool IsShowing() const { return shown_; }
  bool IsMoving() const { return scale_ != (shown_ ? 1.f : 0.f); }

 private:
  void Resize();
  bool startsShown = true, shown_ = true;
  float scale_ = 0, delay_ = 0;
};

}  // namespace Pictures
