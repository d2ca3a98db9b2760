#pragma once
// Turning the wheel sends water to five patches. A seedling of the plant grows in each, pops out, and comes
// along to the room.
#include <array>

#include "modules/Greenvat/flat/stations/CloningMachineWheel.h"
#include "modules/Greenvat/flat/stations/WorkStationController.h"

namespace Greenvat::Flat {

class CloningMachineController : public WorkStationController {
 public:
  void OnStart() override;
  void TransitionBack() override;

 private:
  static constexpr size_t kPatches = 5;
  struct Patch {
    std::unique_ptr<PlantView> seedling;  // until it has popped out
    std::unique_ptr<CharacterPlant> popped;
    int growLevel = 0;
    float watered = 0, grown = 0,
          water = 0;  // towards the next level; 0 to 1 as it is seen; what its nozzle gives now
  };
  enum class Held { Nothing, Wheel, Nozzle, Seedling };
  bool TakeTouch(engine::Vector2 at) override;
  void HoldTouch(engine::Vector2 at) override;
  void EndTouch(engine::Vector2 at, bool tapped) override;
  void Work(float seconds) override;
  void PaintBehind(PlantPainter& painter) override;
  void PaintInFront(PlantPainter& painter) override;

  void SpreadWater();
  void WaterSeedling(size_t patch, float seconds);
  void Grow(size_t patch);
  void PopOutSeedling(size_t patch);
  void PaintNozzle(PlantPainter& painter, size_t patch) const;

  CloningMachineWheel wheel_{{4.55f, 0.15f}};
  std::array<Patch, kPatches> patches_;
  Held held_ = Held::Nothing;
  size_t touched_ = 0;  // which nozzle or seedling
  float leaving_ = -1, nextSqueak_ = 0;
};

}  // namespace Greenvat::Flat
