/*
 * Passes ColorSelectWheelMain and the three kinds of strip item to Types::Add in a single TYPES
 * block.
 */
#include "engine/core/Type.h"
#include "modules/Facelet/doll/CharacterAnimation.h"
#include "modules/Facelet/hub/UserInteraction.h"
#include "modules/Facelet/menu/ColorSelectWheel.h"
#include "modules/Facelet/menu/StripItem.h"
#include "modules/Facelet/paint/Loose.h"

using engine::Types;

namespace Facelet {

TYPES { Types::Add<ColorSelectWheelMain, StampDrag, FaceStampDrag, ColorPicker>(); }

}  // namespace Facelet
