/*
 * Registers the toolkit's components and its ProxyTexture asset with the engine in a single call,
 * which is why their headers are included together.
 */
#include "engine/core/Type.h"
#include "toolkit/spare/AspectRatioOffset.h"
#include "toolkit/spare/Blinking.h"
#include "toolkit/spare/DeviceLock.h"
#include "toolkit/spare/MeshFollowPath.h"
#include "toolkit/spare/NeatGrid.h"
#include "toolkit/spare/OnCollisionPlayAnimation.h"
#include "toolkit/spare/PopulateOverPath.h"
#include "toolkit/spare/ProxyTexture.h"
#include "toolkit/spare/SetRenderQuque.h"

using engine::Types;

// Add a new component here along with its header above. Helpers such as TransformExtensions, which
// have no Fields, aren't listed.
TYPES {
  Types::Add<Toolkit::NeatGrid, Toolkit::SetRenderQuque, Toolkit::DeviceLock,
             Toolkit::DeviceLockFilterSwitchGameObjects, Toolkit::PopulateOverPath, Toolkit::ProxyTexture,
             Toolkit::UseProxyTexture, Toolkit::Blinking, Toolkit::AspectRatioOffset,
             Toolkit::AspectRatioScaler, Toolkit::AnchorAddon, Toolkit::MeshFollowPath,
             Toolkit::OnCollisionPlayAnimation>();
}
