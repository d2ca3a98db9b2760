#pragma once
// The kitchen as a whole: its clock, and the way home.
#include "engine/scene/Component.h"

namespace Simmerly {

class GameController : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnDestroy() override;
  void NavigateToProject();

 private:
  float stepBefore_ = 0;
};

}  // namespace Simmerly
