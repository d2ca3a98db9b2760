/*
 * Adds the character classes to the engine's Types in one call. The list holds an asset,
 * CharacterFoodEvaluation, next to components such as CharacterFace and CharacterEyesController.
 */
#include "engine/core/Type.h"
#include "modules/Simmerly/character/CharacterController.h"
#include "modules/Simmerly/character/CharacterEyesController.h"
#include "modules/Simmerly/character/CharacterFace.h"
#include "modules/Simmerly/character/CharacterFoodEvaluation.h"
#include "modules/Simmerly/character/CharacterLoader.h"
#include "modules/Simmerly/character/CharacterMouth.h"

using engine::Types;

namespace Simmerly {

TYPES {
  Types::Add<CharacterLoader, CharacterFoodEvaluation, CharacterVoice, CharacterFace, CharacterEyesController,
             CharacterMouth, CharacterController>();
}

}  // namespace Simmerly
