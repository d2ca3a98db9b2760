/*
 * Adds five frying classes to the engine's type list in one call; a new one has to be named here
 * too.
 */
#include "engine/core/Type.h"
#include "modules/Rollmira/frying/FryingPan.h"
#include "modules/Rollmira/frying/FryingPanFireKnob.h"
#include "modules/Rollmira/frying/FryingTool.h"

using engine::Types;

namespace Rollmira {

TYPES {
  Types::Add<FryingPanAudioController, FryingPanCollisionInterceptor, FryingPan, FryingPanFireKnob,
             FryingTool>();
}

}  // namespace Rollmira
