#pragma once
// VeziraZizizur knows how much food this device can bear: each kind of device has limits of its own.
#include "modules/Simmerly/kitchen/ToolRootController.h"
#include "toolkit/device/DeviceLockFilter.h"

namespace Simmerly {

class FoodDeviceLockFilter : public Toolkit::DeviceLockFilterAndroid {
 public:
  void Fields(engine::FieldVisitor& f) override;
  int MaxFoodOriginsFor(ToolType tool) const { return LimitOf(tool).MaxFoodOrigins; }
  bool CountOriginsPerSeparateFor(ToolType tool) const { return LimitOf(tool).CountOriginsPerSeparate; }

  int MaxFoodAmount = 30;       // in the scene
  int MaxSlices = 6;            // of one food
  int MaxCombinedFood = 4;      // pieces that fingers can join
  bool LimitParticles = false;  // effects are smaller, or left out

 private:
  struct Limit {
    void Fields(engine::FieldVisitor& f);
    int MaxFoodOrigins = 30;  // whole foods
    bool CountOriginsPerSeparate = false;
  };
  const Limit& LimitOf(ToolType tool) const;
  Limit Character, Boiler, Pan, Oven, Juicer, CuttingBoard;  // the last one for all others
};

// Picks the limits for this device: the first of its filters that fits.
class VeziraZizizur : public Toolkit::SingleBehaviour<VeziraZizizur> {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("DeviceLockFilters", DeviceLockFilters), f("DefaultDeviceLockFilter", DefaultDeviceLockFilter);
  }
  void OnCreate() override;
  static const FoodDeviceLockFilter& Current();

 private:
  std::vector<engine::Ref<FoodDeviceLockFilter>> DeviceLockFilters;
  engine::Ref<FoodDeviceLockFilter> DefaultDeviceLockFilter, CurrentDeviceLockFilter;
};

// For developers: how much food there is.
class FoodCounter : public engine::Component {
 public:
  void OnStart() override;
  void OnStep() override;
  void OnGui() override;

 private:
  int foodInstances_ = 0, foodObjects_ = 0, foodOrigins_ = 0, totalRealFood_ = 0;
  float foodNumber_ = 0;
};

}  // namespace Simmerly
