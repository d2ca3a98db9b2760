#include "engine/core/Type.h"
#include "toolkit/screen/AspectRatioFOV.h"
#include "toolkit/screen/AspectRatioMover.h"
#include "toolkit/screen/FadeQuad.h"
#include "toolkit/screen/GuiNotchPositioner.h"
#include "toolkit/screen/ViewportAnchor.h"

using engine::Types;

namespace Toolkit {

TYPES {
  Types::Add<FadeQuad>("Toolkit.FadeQuad");
  Types::Add<GuiNotchPositioner>("Toolkit.GuiNotchPositioner");
  Types::Add<ViewportAnchor>("Toolkit.ViewportAnchor");
  Types::Add<AspectRatioFOV>("Toolkit.AspectRatioFOV");
  Types::Add<AspectRatioMover>("Toolkit.AspectRatioMover");
  Types::Add<AspectRatioPositioner>("Toolkit.AspectRatioPositioner");
  Types::Add<AspectRatioOffset>("Toolkit.AspectRatioOffset");
  Types::Add<AspectRatioScaler>("Toolkit.AspectRatioScaler");
  Types::Add<AspectRatioFilter>("Toolkit.AspectRatioFilter");
}

}  // namespace Toolkit
