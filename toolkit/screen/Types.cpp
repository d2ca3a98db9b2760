/*
 * Registers the screen components with engine::Types in one list; the includes are needed because
 * the template arguments must be declared types.
 */
#include "engine/core/Type.h"
#include "toolkit/screen/AspectRatioFOV.h"
#include "toolkit/screen/AspectRatioMover.h"
#include "toolkit/screen/FadeQuad.h"
#include "toolkit/screen/GuiNotchPositioner.h"
#include "toolkit/screen/ViewportAnchor.h"

using engine::Types;

namespace Toolkit {

TYPES {
  Types::Add<FadeQuad, GuiNotchPositioner, ViewportAnchor, AspectRatioFOV, AspectRatioMover,
             AspectRatioPositioner, AspectRatioFilter>();
}

}  // namespace Toolkit
