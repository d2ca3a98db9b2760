/*
 * Lifts its object once, at start, by the bottom offset of the positioner found below the scene
 * root; without a positioner it stays where it is.
 */
#include "modules/Critterdoc/gui/Notch.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"

using namespace engine;

namespace Critterdoc {

void GUI_Notch_Movable::OnStart() {
  notchPositioner_ = Owner().Root().GetBelow<GuiNotchPositioner>();
  if (!notchPositioner_) return;
  const float offset = notchPositioner_->GetOffsetBottom();
  Log::Info(Format("spinner offset: {0}", offset), this);
  Owner().SetLocalPosition(Owner().LocalPosition() + Vector3(0, offset, 0));
}

}  // namespace Critterdoc
