#pragma once
// The three pots. Seedlings fly into one, and their parent's plant begins to grow there.
#include "modules/Greenvat/flat/lab/PottedPlant.h"
#include "modules/Greenvat/flat/lab/SeedlingManager.h"

namespace Greenvat::Flat {

class PottedPlantManager {
 public:
  PottedPlantManager(const Surroundings& around, ApplicationDataManager& data);
  std::vector<PottedPlant>& Pots() { return pots_; }
  PottedPlant* At(engine::Vector2 point);  // the pot itself, not what grows in it
  bool Poke(engine::Vector2 point);
  void LookAt(engine::Vector2 point);
  void Notice(const std::vector<CharacterPlant*>& creatures);
  float MoveSeedlingsToPot(SeedlingManager& seedlings, int32_t parent,
                           PottedPlant& pot);  // gives how long it takes
  void Tick(float seconds);
  void Paint(PlantPainter& painter, bool areOffered) const;
  void PaintMeter(PlantPainter& painter) const;
  void PaintSeedlings(PlantPainter& painter) const;  // that are on their way

 private:
  struct PottedSeedling {
    std::unique_ptr<CharacterPlant> seedling;
    engine::Vector2 from;
    float time = 0;  // below 0 it waits
  };
  void Fly(PottedSeedling& potted, float seconds);
  float NextGrowth() const;
  const Surroundings around_;
  ApplicationDataManager& data_;
  std::vector<PottedPlant> pots_;
  std::vector<PottedSeedling> potted_;
  PottedPlant* target_ = nullptr;
  int32_t parent_ = 0, count_ = 0;
  float meter_ = 0;  // 0 to 1: how near the next growth is
};

}  // namespace Greenvat::Flat
