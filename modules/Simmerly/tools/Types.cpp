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

TYPES {
  Types::Add<CuttingBoardController>("Simmerly.CuttingBoardController");
  Types::Add<NinjaSwordController>("Simmerly.NinjaSwordController");
  Types::Add<FryingPanController>("Simmerly.FryingPanController");
  Types::Add<ButterColor>("Simmerly.ButterColor");
  Types::Add<AnimateButterColor>("Simmerly.AnimateButterColor");
  Types::Add<AnimateHeat>("Simmerly.AnimateHeat");
  Types::Add<PanBubbles>("Simmerly.PanBubbles");
  Types::Add<Butter>("Simmerly.Butter");
  Types::Add<FryinPanSoundFX>("Simmerly.FryinPanSoundFX");
  Types::Add<WaterSurface>("Simmerly.WaterSurface");
  Types::Add<BoilerController>("Simmerly.BoilerController");
  Types::Add<BoilWater>("Simmerly.BoilWater");
  Types::Add<BoilingBubbleGroup>("Simmerly.BoilingBubbleGroup");
  Types::Add<AnimateHeatBoiler>("Simmerly.AnimateHeatBoiler");
  Types::Add<DeepFryerController>("Simmerly.DeepFryerController");
  Types::Add<DeepFryerBasket>("Simmerly.DeepFryerBasket");
  Types::Add<DeepFryerHeater>("Simmerly.DeepFryerHeater");
  Types::Add<DeepFryerMeter>("Simmerly.DeepFryerMeter");
  Types::Add<OvenController>("Simmerly.OvenController");
  Types::Add<EggClock>("Simmerly.EggClock");
  Types::Add<JuicerController>("Simmerly.JuicerController");
  Types::Add<FoodScaner>("Simmerly.FoodScaner");
  Types::Add<LiquidStream>("Simmerly.LiquidStream");
  Types::Add<JuicerSplash>("Simmerly.JuicerSplash");
  Types::Add<Hose>("Simmerly.Hose");
  Types::Add<WaterEndPoint>("Simmerly.WaterEndPoint");
  Types::Add<Liquid>("Simmerly.Liquid");
  Types::Add<DrinkingGlass>("Simmerly.DrinkingGlass");
  Types::Add<DrinkingStraw>("Simmerly.DrinkingStraw");
}

}  // namespace Simmerly
