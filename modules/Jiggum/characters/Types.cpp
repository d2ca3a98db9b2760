#include "engine/core/Type.h"
#include "modules/Jiggum/characters/JCharacterView.h"

using engine::Types;

namespace Jiggum {

TYPES {
  Types::Add<JCharacterView>("Jiggum.JCharacterView");
  Types::Add<CharacterAnimationEvents>("Jiggum.CharacterAnimationEvents");
  Types::Add<CharacterAnimationSet>("Jiggum.CharacterAnimationSet");
}

}  // namespace Jiggum
