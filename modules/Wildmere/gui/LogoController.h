#pragma once
// The emblem in the sky, with a bird on it. While it is there, a finger turns the time of day.
#include "engine/animation/Animation.h"
#include "toolkit/touch/RoradeVoriz.h"

namespace engine {
class Graphic;
}

namespace Wildmere {

class LogoController final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;
  void Show();
  void Hide();

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  engine::Routine ShowBird();
  engine::Routine HideBird();
  engine::Ref<engine::Graphic> m_LogoVorna, m_LogoWildmere;
  engine::Ref<engine::Animation> m_Bird;
  engine::Ref<Toolkit::STTouch> touch_;
  float lastX_ = 0, timeScrollTarget_ = 0, timeScroll_ = 0, shown_ = 0;
  bool isShown_ = false;
};

}  // namespace Wildmere
