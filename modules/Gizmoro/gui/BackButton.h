#pragma once
// The way back to the worlds.
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

namespace Gizmoro {

class MainSceneMenu2;

class BackButton : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnClick();

 private:
  engine::Routine Leave();
  engine::Ref<MainSceneMenu2> menu;
  bool didClickBack_ = false;
};

}  // namespace Gizmoro
