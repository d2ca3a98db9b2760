#pragma once
// Those who live in the room, and how they get along: they walk about, step aside, say hello, and are knocked
// over by who flies into them. One of them is the current plant, that goes to the machines; seedlings come
// after their parent.
#include "modules/Greenvat/flat/lab/SeedlingManager.h"

namespace Greenvat::Flat {

class LabResidents {
 public:
  explicit LabResidents(const Surroundings& around) : around_(around) {}
  void Add(const PlantSaveData& plant);  // the first one is the current plant
  void MakeSeedlings(const PlantSaveData& parent, int count);

  CharacterPlant& Current() const { return *residents_.front().plant; }
  std::vector<CharacterPlant*> All() const;  // the current plant first, the seedlings last
  CharacterPlant* At(
      engine::Vector2 point) const;          // the one in front, but the current plant before all others
  bool Choose(const CharacterPlant& plant);  // it is the current one now; false when it can't be
  SeedlingManager& Seedlings() { return seedlings_; }
  void LetCurrentWalk(float wait) { residents_.front().nextWalk = wait; }
  void Tick(float seconds, bool isCurrentAway);  // away: it isn't in the room yet

 private:
  struct Resident {
    std::unique_ptr<CharacterPlant> plant;
    float nextWalk = 0;
  };
  const CharacterPlant& SeedlingParent() const;
  void Wander(Resident& resident, float seconds);
  void Meet(CharacterPlant& one, CharacterPlant& other);
  void KnockOver(CharacterPlant& one, CharacterPlant& other);
  const Surroundings around_;
  std::vector<Resident> residents_;
  SeedlingManager seedlings_;
  int32_t seedlingParent_ = 0;
  float sinceMeeting_ = 0;
};

}  // namespace Greenvat::Flat
