#pragma once
// How a plant behaves in its bottle: it greets, and cheers for each new partner.
#include "modules/Greenvat/character/CharacterSceneController.h"

namespace Greenvat {

class CharacterCrossBreedController final : public CharacterSceneController {
 public:
  void Tick(float seconds) override;
  // Both are told of the partner that leaves, and of the one that comes.
  void OnPlantSwitchOut(const CharacterPlant& plant) const;
  void OnPlantSwitchIn(const CharacterPlant& plant) const;

 private:
  void Setup() override { Character().Reactor().React(ReactionEnum::Hello); }
};

}  // namespace Greenvat
