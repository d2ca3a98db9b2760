/*
 * Hands the component classes of the kitchen tools to the engine's type registry in a single call,
 * so a new class has to be named in that list and its header included.
 */
#include "engine/core/Type.h"
#include "modules/Simmerly/tools/BoilerController.h"
#include "modules/Simmerly/tools/CuttingBoardController.h"
#include "modules/Simmerly/tools/DeepFryerController.h"
#include "modules/Simmerly/tools/DrinkingGlass.h"
#include "modules/Simmerly/tools/FryingPanController.h"
#include "modules/Simmerly/tools/Hose.h"
#include "modules/Simmerly/tools/JuiceStream.h"
#include "modules/Simmerly/tools/JuicerController.h"
#include "modules/Simmerly/tools/Liquid.h"
#include "modules/Simmerly/tools/NinjaSwordController.h"
#include "modules/Simmerly/tools/OvenController.h"
#include "modules/Simmerly/tools/PanLife.h"

using engine::Types;

namespace Simmerly {

// Helpers that share a header with a tool are named one by one as well: EggClock comes in with
// OvenController.h, and ButterColor and Butter with PanLife.h.
TYPES {
  Types::Add<CuttingBoardController, NinjaSwordController, FryingPanController, ButterColor,
             AnimateButterColor, AnimateHeat, PanBubbles, Butter, FryinPanSoundFX, WaterSurface,
             BoilerController, BoilWater, BoilingBubbleGroup, AnimateHeatBoiler, DeepFryerController,
             DeepFryerBasket, DeepFryerHeater, DeepFryerMeter, OvenController, EggClock, JuicerController,
             FoodScaner, LiquidStream, JuicerSplash, Hose, WaterEndPoint, Liquid, DrinkingGlass,
             DrinkingStraw>();
}

}  // namespace Simmerly
