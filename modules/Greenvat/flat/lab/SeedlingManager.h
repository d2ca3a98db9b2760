#pragma once
// Seedlings come after their parent in a line. Who is carried away joins its end again.
#include "modules/Greenvat/flat/character/CharacterPlant.h"

namespace Greenvat::Flat {

class SeedlingManager {
 public:
  void Init(const Surroundings& around, const PlantSaveData& parent, engine::Vector2 at, int count);
  bool HasSeedlings() const { return !seedlings_.empty(); }
  void Tick(float seconds, const CharacterPlant& parent);
  std::vector<CharacterPlant*> Seedlings() const;
  std::unique_ptr<CharacterPlant> TakeNext();  // out of the room; none when there are no more

 private:
  struct SeedlingInfo {
    std::unique_ptr<CharacterPlant> seedling;
    float wait = 0, nextHello = 0;  // before it moves; before it greets
    bool follows = true;
  };
  std::vector<SeedlingInfo> seedlings_;  // the line, first follower first
};

}  // namespace Greenvat::Flat
