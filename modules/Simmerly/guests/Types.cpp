/*
 * Registers the guests' components and their food evaluation with the engine's Types in a single
 * list, to which a new type of guest part has to be added as well.
 */
#include "engine/core/Type.h"
#include "modules/Simmerly/guests/CharacterController.h"
#include "modules/Simmerly/guests/CharacterEyesController.h"
#include "modules/Simmerly/guests/CharacterFace.h"
#include "modules/Simmerly/guests/CharacterFoodEvaluation.h"
#include "modules/Simmerly/guests/CharacterLoader.h"
#include "modules/Simmerly/guests/CharacterMouth.h"

using engine::Types;

namespace Simmerly {

TYPES {
  Types::Add<CharacterLoader, CharacterFoodEvaluation, CharacterVoice, CharacterFace, CharacterEyesController,
             CharacterMouth, CharacterController>();
}

}  // namespace Simmerly
