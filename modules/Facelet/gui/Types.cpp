/*
 * Hands SlidingPanel, ColorSelectWheelMain and the three concrete strip items to Types::Add in one
 * TYPES block; their base StripItem is abstract and stays out.
 */
#include "engine/core/Type.h"
#include "modules/Facelet/doll/CharacterAnimation.h"
#include "modules/Facelet/game/UserInteraction.h"
#include "modules/Facelet/gui/ColorSelectWheel.h"
#include "modules/Facelet/gui/SlidingPanel.h"
#include "modules/Facelet/gui/StripItem.h"
#include "modules/Facelet/paint/Loose.h"

using engine::Types;

namespace Facelet {

TYPES { Types::Add<SlidingPanel, ColorSelectWheelMain, StampDrag, FaceStampDrag, ColorPicker>(); }

}  // namespace Facelet
