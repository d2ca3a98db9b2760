#pragma once
// The title: its letters jump in one after the other, bounce now and then, and look around.
#include <vector>

#include "engine/scene/Component.h"
#include "engine/ui/RectTransform.h"

namespace Jiggum {

class StartScreen : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnEnable() override { time_ = bounceTimer_ = 0; }
  void OnFrame() override;

 private:
  void LookAround();
  std::vector<engine::Ref<engine::RectTransform>> m_Letters, m_Pupils;
  float time_ = 0, bounceTimer_ = 0, eyeTimer_ = 0;
  engine::Vector2 look_;
};

}  // namespace Jiggum
