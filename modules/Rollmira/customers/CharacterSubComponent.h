#pragma once

#include "toolkit/loop/SubComponent.h"

namespace Rollmira {

class Character;

enum class CharacterID { None, Character_A, Character_B, Character_C };

// A part of a customer.
class CharacterSubComponent : public Toolkit::SubComponent {
 protected:
  Character& TheCharacter() const;
};

}  // namespace Rollmira
