#pragma once
// The way back to the worlds; the world is saved, with a picture.
#include "engine/scene/Component.h"

namespace Gizmoro {

class MainSceneMenu2;

class BackButton : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;
  void OnPause(bool paused) override;
  void OnClick();

 private:
  void Save();
  engine::Ref<MainSceneMenu2> menu;
  bool didClickBack_ = false;
  double lastForcedSaveTime_ = -10;
};

}  // namespace Gizmoro
