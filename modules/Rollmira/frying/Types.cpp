#include "engine/core/Type.h"
#include "modules/Rollmira/frying/FryingPan.h"
#include "modules/Rollmira/frying/FryingPanFireKnob.h"
#include "modules/Rollmira/frying/FryingTool.h"

using engine::Types;

namespace Rollmira {

TYPES {
  Types::Add<FryingPanAudioController>("Rollmira.FryingPanAudioController");
  Types::Add<FryingPanCollisionInterceptor>("Rollmira.FryingPanCollisionInterceptor");
  Types::Add<FryingPan>("Rollmira.FryingPan");
  Types::Add<FryingPanFireKnob>("Rollmira.FryingPanFireKnob");
  Types::Add<FryingTool>("Rollmira.FryingTool");
}

}  // namespace Rollmira
