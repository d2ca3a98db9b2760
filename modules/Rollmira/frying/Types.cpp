#include "engine/core/Type.h"
#include "modules/Rollmira/Managers.h"

using engine::Types;

namespace Rollmira {

TYPES {
  Types::Add<FryingPanAudioController>("Rollmira.FryingPanAudioController");
  Types::Add<FryingPan>("Rollmira.FryingPan");
  Types::Add<FryingPanFireKnob>("Rollmira.FryingPanFireKnob");
  Types::Add<FryingTool>("Rollmira.FryingTool");
}

}  // namespace Rollmira
