/*
 * Makes two components known to the engine's type list: FadeIn, which has all its code in its
 * header, and UserInteraction, which runs the scene where the doll is worked on.
 */
#include "engine/core/Type.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Graphic.h"
#include "modules/Facelet/box/ChangeBackgroundPattern.h"
#include "modules/Facelet/doll/CharacterAnimation.h"
#include "modules/Facelet/game/FadeIn.h"
#include "modules/Facelet/game/UserInteraction.h"
#include "modules/Facelet/gui/ColorSelectWheel.h"
#include "modules/Facelet/gui/StripItem.h"
#include "modules/Facelet/paint/FaceHand.h"
#include "modules/Facelet/paint/Loose.h"
#include "modules/Facelet/touch/InputManager.h"
#include "toolkit/pictures/PhotoFrame.h"

using engine::Types;

namespace Facelet {

TYPES { Types::Add<FadeIn, UserInteraction>(); }

}  // namespace Facelet
