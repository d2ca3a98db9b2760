#pragma once
// A control that slides onto the screen and off it again. It is hidden at first.
#include "modules/Wildmere/gui/GuiAlignment.h"

namespace Wildmere {

class GuiElement : public GuiAlignment {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;
  virtual void Show();
  virtual void Hide();

 protected:
  void LateStart() override { UpdatePosition(); }
  void UpdatePosition();
  void OnInsetChange(const Vector3& worldInsetOffset) override;

 private:
  Vector3 ShowPosition, HidePosition;  // in units of its size, from where it is pinned
  Vector3 showWorldPosition_, hideWorldPosition_;
  float AnimationDuration = 0.5f, animationTime_ = 0, animationSpeed_ = 1;
  float direction_ = 0;
};

}  // namespace Wildmere
