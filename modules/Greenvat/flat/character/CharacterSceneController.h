#pragma once
// How a plant behaves at a station: where it goes and looks, what it says and shows.
#include "modules/Greenvat/flat/character/CharacterPlant.h"

namespace Greenvat::Flat {

// What a station does for its plant.
class NurtureStation {
 public:
  virtual ~NurtureStation() = default;
  virtual bool WillEvolve(NurtureEffectType effect) const = 0;
  virtual void CheckForEvolution(NurtureEffectType effect) = 0;
  virtual void Grant(NurtureEffectType effect) = 0;  // the plant takes it back to the room
  virtual NurtureEffectType SavedType() const = 0;
};

class CharacterSceneController {
 public:
  virtual ~CharacterSceneController() = default;
  void Setup(CharacterPlant& character, NurtureStation& station) {
    _character = &character;
    _station = &station;
    Setup();
  }
  virtual void Tick(float /*seconds*/) {}
  virtual void LateTick(float /*seconds*/) {}

 protected:
  virtual void Setup() {}
  CharacterPlant& Character() const { return *_character; }
  NurtureStation& Station() const { return *_station; }
  // Whoever holds it leads it, not the station.
  void Lead(engine::Vector2 target, bool hurries = false) const {
    if (!_character->HasTouch() && !_character->IsInAirState()) _character->SetTarget(target, hurries);
  }
  const PlantBlueprint& Species() const { return _character->view.Species(); }

 private:
  CharacterPlant* _character = nullptr;
  NurtureStation* _station = nullptr;
};

}  // namespace Greenvat::Flat
