#pragma once
// A customer: one of three who come one after the other. What it does, how it moves, sounds and looks are
// parts of it.
#include "engine/physics3d/Collider3D.h"
#include "modules/Rollmira/customers/CharacterAnimator.h"
#include "modules/Rollmira/customers/CharacterAudio.h"
#include "modules/Rollmira/customers/CharacterBehavior.h"
#include "modules/Rollmira/customers/CharacterLocoMotion.h"
#include "modules/Rollmira/customers/CharacterRenderer.h"
#include "modules/Rollmira/customers/CharacterTasteReactions.h"
#include "toolkit/touch/STTouch.h"

namespace Rollmira {

class Character final : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Init() override;
  void _Setup() override;

  void EnterRestaurant();
  void DeactivateCharacter();
  void PokeAtServingStation() { characterBehavior.PokeAtServingStation(); }
  void LeaveRestaurant() { characterBehavior.LeaveRestaurant(); }
  bool IsAtServing() const { return characterBehavior.IsAtServing(); }
  bool IsLeavingRestaurant() const { return characterBehavior.IsLeavingRestaurant(); }
  bool IsTouched(const Toolkit::STTouch& touch) const;

  CharacterID characterID = CharacterID::None;
  CharacterTasteReactions characterTasteReactions;
  CharacterAnimator characterAnimator;
  CharacterLocoMotion characterLocoMotion;
  CharacterBehavior characterBehavior;
  CharacterAudio characterAudio;
  CharacterRenderer characterRenderer;

 private:
  void ListAnimationEvents(engine::FieldVisitor& f);
  engine::Ref<engine::Collider3D> touchCollider;
};

// The customer's own of three: there is one for each of them.
template <class T>
const T& OwnOf(const Character& character, const T& a, const T& b, const T& c) {
  return character.characterID == CharacterID::Character_A   ? a
         : character.characterID == CharacterID::Character_B ? b
                                                             : c;
}

}  // namespace Rollmira
