/*
 * Chooses one set of food limits at creation and hands it out to whoever asks, and counts the food
 * that is there for a display on screen. The filters are tried once, in OnCreate; afterwards
 * Current() reads the stored choice, and LimitOf picks the part for one tool from it. The counter
 * is separate from this: OnStep gathers its numbers afresh and OnGui only prints the last ones.
 */
#include "modules/Simmerly/food/FoodLimits.h"

#include <set>

#include "engine/core/Text.h"
#include "engine/device/Screen.h"
#include "engine/gui/Gui.h"
#include "modules/Simmerly/food/FoodController.h"
#include "modules/Simmerly/tray/TrayController.h"

using namespace engine;

namespace Simmerly {

void FoodDeviceLockFilter::Limit::Fields(FieldVisitor& f) {
  f("MaxFoodOrigins", MaxFoodOrigins), f("CountOriginsPerSeparate", CountOriginsPerSeparate);
}

void FoodDeviceLockFilter::Fields(FieldVisitor& f) {
  DeviceLockFilterAndroid::Fields(f);
  f("MaxFoodAmount", MaxFoodAmount), f("MaxSlices", MaxSlices), f("MaxCombinedFood", MaxCombinedFood),
      f("LimitParticles", LimitParticles);
  f("Character", Character), f("Boiler", Boiler), f("Pan", Pan), f("Oven", Oven), f("Juicer", Juicer),
      f("CuttingBoard", CuttingBoard);
}

const FoodDeviceLockFilter::Limit& FoodDeviceLockFilter::LimitOf(ToolType tool) const {
  switch (tool) {
    case ToolType::CharacterView:
      return Character;
    case ToolType::Boiler:
      return Boiler;
    case ToolType::FryingPan:
      return Pan;
    case ToolType::Oven:
      return Oven;
    case ToolType::Juicer:
      return Juicer;
    default:
      return CuttingBoard;
  }
}

void VeziraZizizur::OnCreate() {
  CurrentDeviceLockFilter = DefaultDeviceLockFilter;
  // Runs from the last filter to the first, so that the earliest one that passes is written last
  // and wins. When none passes, the default from above stays.
  for (size_t i = DeviceLockFilters.size(); i-- > 0;)
    if (DeviceLockFilters[i]->Passed()) CurrentDeviceLockFilter = DeviceLockFilters[i];
}

const FoodDeviceLockFilter& VeziraZizizur::Current() {
  // Stands in while there is no instance or it has no filter, with the values from the header,
  // such as 6 slices. It is never deleted, so the reference stays valid.
  static const FoodDeviceLockFilter& usual = *new FoodDeviceLockFilter;
  const Ref<VeziraZizizur>& limits = Instance();
  return limits && limits->CurrentDeviceLockFilter ? *limits->CurrentDeviceLockFilter : usual;
}

// --- The counter

void FoodCounter::OnStart() { StartGui(); }

void FoodCounter::OnStep() {
  Ref<FoodController> foods = FoodController::Instance();
  if (!foods) return;
  std::set<int> origins;
  foodInstances_ = foodObjects_ = 0;
  foodNumber_ = 0;
  for (const Ref<FoodInstance>& food : foods->GetActiveFood()) {
    // Counted before the check below, so food without an object still adds its origin, but no
    // pieces. Pieces of one food share an ID and count once in the set.
    origins.insert(food->OriginInstanceID);
    if (!food->Object) continue;
    int pieces = food->RootCountInstances();
    ++foodObjects_;
    foodInstances_ += pieces;
    // A lone piece counts 1, joined ones half each: 2 pieces give 1, 3 give 1.5.
    foodNumber_ += pieces == 1 ? 1 : 0.5f * static_cast<float>(pieces);
  }
  foodOrigins_ = static_cast<int>(origins.size());
  totalRealFood_ = foodInstances_ + TrayController::Instance()->FoodCount();
}

void FoodCounter::OnGui() {
  GuiStyle style = Gui::Skin().label;
  style.alignment = TextAnchor::kUpperRight;
  Gui::tint = Color(1, 0, 0);
  Gui::Label(
      {0, 30, static_cast<float>(Screen::Width()) / Gui::Scale() - 10, 150},
      Format("{0} food instances\n{1} food orgins\n{2} food objects \n{3} food magic number\n{4} total "
             "REAL food\n",
             foodInstances_, foodOrigins_, foodObjects_, foodNumber_, totalRealFood_),
      &style);
}

}  // namespace Simmerly
