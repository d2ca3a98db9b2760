#pragma once
// Which states and clips the plants of a group have, unless somebody says otherwise.
#include <vector>

#include "engine/animation/AnimatorController.h"

namespace Greenvat {

enum class PlantGroupID { None, Algae, Moss, Fern, Flower, Tree };

class AnimatorControllerHub : public engine::Asset {
 public:
  struct AnimationControllerEntry {
    PlantGroupID plantGroup = PlantGroupID::None;
    engine::Ref<engine::AnimatorController> overrideController;
    void Fields(engine::FieldVisitor& f) {
      f("plantGroup", plantGroup), f("overrideController", overrideController);
    }
  };
  void Fields(engine::FieldVisitor& f) override { f("controllerEntries", controllerEntries); }
  // The first one's for a group that isn't listed.
  const engine::Ref<engine::AnimatorController>& GetDefaultAnimatorForPlant(PlantGroupID group) const {
    for (const AnimationControllerEntry& entry : controllerEntries)
      if (entry.plantGroup == group) return entry.overrideController;
    return controllerEntries.at(0).overrideController;
  }

 private:
  std::vector<AnimationControllerEntry> controllerEntries;
};

}  // namespace Greenvat
