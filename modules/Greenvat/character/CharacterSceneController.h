#pragma once
// How a plant behaves at a station: where it goes and looks, what it says and shows.
#include "modules/Greenvat/character/CharacterPlant.h"
#include "modules/Greenvat/character/TouchLocomotion.h"

namespace Greenvat {

class CharacterSceneController {
 public:
  virtual ~CharacterSceneController() = default;
  void SetCharacter(CharacterPlant& character) {
    character_ = &character;
    Setup();
  }
  virtual void Tick(float /*seconds*/) {}
  virtual void LateTick(float /*seconds*/) {}

 protected:
  virtual void Setup() {}
  CharacterPlant& Character() const { return *character_; }
  const PlantBlueprint& Species() const { return character_->Species(); }
  // Where it shall go in this frame; a finger on it goes first, unless overridden.
  void SetTarget(const engine::Vector3& target, const engine::Vector3& direction = {0, 0, 1},
                 bool overrideTouch = false) const {
    if (auto* locomotion = dynamic_cast<TouchLocomotion*>(&character_->Movement().Locomotion()))
      locomotion->SetTarget(target, direction, overrideTouch);
  }

 private:
  CharacterPlant* character_ = nullptr;
};

}  // namespace Greenvat
