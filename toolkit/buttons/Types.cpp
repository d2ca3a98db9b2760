/*
 * Registers the three button classes with the engine's type registry in a single call.
 */
#include "engine/core/Type.h"
#include "toolkit/buttons/UiAnimationCurveButton.h"
#include "toolkit/buttons/UiAnimationCurveRotationButton.h"
#include "toolkit/buttons/UiButton.h"

using engine::Types;

namespace Toolkit {

TYPES { Types::Add<UiButton, UiAnimationCurveButton, UiAnimationCurveRotationButton>(); }

}  // namespace Toolkit
