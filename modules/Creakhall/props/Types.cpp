#include "engine/core/Type.h"
#include "modules/Creakhall/props/Interactible.h"
#include "modules/Creakhall/props/Lurker.h"

using engine::Types;

namespace Creakhall {

TYPES {
  Types::Add<SimplePlayInteractible>("Creakhall.SimplePlayInteractible");
  Types::Add<SimpleRotateInteractible>("Creakhall.SimpleRotateInteractible");
  Types::Add<FluorecescentLight>("Creakhall.FluorecescentLight");
  Types::Add<SimpleTransformation>("Creakhall.SimpleTransformation");
  Types::Add<SimpleTriggerAnimation>("Creakhall.SimpleTriggerAnimation");
  Types::Add<SimpleTriggerInteractibleAnim>("Creakhall.SimpleTriggerInteractibleAnim");
  Types::Add<SimpleLurkerManager>("Creakhall.SimpleLurkerManager");
  Types::Add<SimpleLurker>("Creakhall.SimpleLurker");
}

}  // namespace Creakhall
