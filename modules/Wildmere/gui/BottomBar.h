#pragma once
// Two strips of colour below a tool bar, which come in from both sides.
#include "engine/core/Fields.h"
#include "engine/render/Renderer.h"

namespace Wildmere {

class BottomBar final : public engine::Component {
 public:
  using Strip = engine::Ref<engine::MeshRenderer>;
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;
  void Show() { Go(1, ShowDuration); }
  void Hide() { Go(-1, HideDuration); }

 private:
  void Go(float way, float seconds) {
    direction_ = way;
    duration_ = seconds;
  }
  Strip LeftBar, RightBar;
  engine::Color LeftBarColor{1, 1, 1, 1}, RightBarColor{1, 1, 1, 1};
  float ShowDuration = 0.8f, HideDuration = 0.5f, duration_ = 0.8f;
  float direction_ = -1, animationTimer_ = 0, length_ = 0;
  engine::Vector3 originalLeftPos_, originalRightPos_;
};

}  // namespace Wildmere
