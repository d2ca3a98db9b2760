#include "engine/core/Type.h"
#include "modules/Facelet/developer/AnimationMaker.h"
#include "modules/Facelet/developer/SavedDoll.h"

using engine::Types;

namespace Facelet {

TYPES {
  Types::Add<AnimationMaker>("Facelet.AnimationMaker");
  Types::Add<SaveCharacter>("Facelet.SaveCharacter");
  Types::Add<LoadCharacter>("Facelet.LoadCharacter");
}

}  // namespace Facelet
