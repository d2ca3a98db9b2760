#pragma once
// Keeps clear of a notch or a bar below: stands so much higher.
#include "toolkit/screen/GuiNotchPositioner.h"

namespace Critterdoc {

using Toolkit::GuiNotchPositioner;

class GUI_Notch_Movable : public engine::Component {
 public:
  void OnStart() override;

 private:
  engine::Ref<GuiNotchPositioner> notchPositioner_;
};

}  // namespace Critterdoc
