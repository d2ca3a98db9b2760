#pragma once
#include "engine/scene/Component.h"

namespace Toolkit {

// What parents have chosen for all toys.
bool IsMusicOn();

// Beside music that plays from the start: puts its object to sleep when there shall be none.
class MusicSwitch : public engine::Component {
 public:
  void OnCreate() override;
};

}  // namespace Toolkit
