/*
 * Registers five of the Pictures types with the engine's type list in a single call.
 */
#include "engine/core/Type.h"
#include "toolkit/pictures/ButtonFeel.h"
#include "toolkit/pictures/LivingPicture.h"
#include "toolkit/pictures/PhotoFrame.h"
#include "toolkit/pictures/Popup.h"

using engine::Types;

namespace Pictures {

TYPES { Types::Add<Layout, ButtonFeel, LivingPicture, PhotoFrame, Popup>(); }

}  // namespace Pictures
