/*
 * Enters the touch components in the engine's type register, all in one place.
 */
#include "engine/core/Type.h"
#include "framework/play/touch/FitTouchAreaToRectTransform.h"
#include "framework/play/touch/TouchArea.h"

using engine::Types;

namespace MirelTouch {

TYPES { Types::Add<FitTouchAreaToRectTransform, TouchArea, TouchAreaObserver>(); }

}  // namespace MirelTouch
