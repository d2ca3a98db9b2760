#pragma once
// Part of the controls that slides to its place and away from it. It sleeps while it is away.
#include "engine/animation/Easing.h"
#include "engine/scene/Component.h"

namespace Facelet {

class SlidingPanel : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  // A way and its manner.
  struct Slide {
    float delay = 0, duration = 0.3f;
    engine::Easing easing = engine::Easing::kBack;
    engine::EaseSide side = engine::EaseSide::kOut;
  };
  void In(const Slide& slide);
  void Out(const Slide& slide);

 private:
  void Go(bool in, const Slide& slide);
  engine::Routine Run(engine::Vector2 to, bool in, Slide slide);
  engine::Vector2 away{0, -300};  // from its place in the scene
  engine::Vector2 place_;
  bool isIn_ = false;
};

}  // namespace Facelet
