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
  Types::Add<CharacterLoader>("Simmerly.CharacterLoader");
  Types::Add<CharacterFoodEvaluation>("Simmerly.CharacterFoodEvaluation");
  Types::Add<CharacterVoice>("Simmerly.CharacterVoice");
  Types::Add<CharacterFace>("Simmerly.CharacterFace");
  Types::Add<CharacterEyesController>("Simmerly.CharacterEyesController");
  Types::Add<CharacterMouth>("Simmerly.CharacterMouth");
  Types::Add<CharacterController>("Simmerly.CharacterController");
}

}  // namespace Simmerly
