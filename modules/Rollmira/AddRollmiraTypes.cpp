#include "modules/Rollmira/AddRollmiraTypes.h"

#include "framework/vornaletapp/content/ContentInfo.h"
#include "modules/Rollmira/customers/CharacterManager.h"
#include "modules/Rollmira/food/Condiment.h"
#include "modules/Rollmira/food/Fridge.h"
#include "modules/Rollmira/food/Sticker.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Particle.h"
#include "modules/Rollmira/stations/FryingPan.h"
#include "modules/Rollmira/stations/PlateSwitching.h"
#include "modules/Rollmira/stations/RollingTool.h"
#include "modules/Rollmira/stations/ServingStation.h"
#include "modules/Rollmira/stations/ShapeMachine.h"
#include "modules/Rollmira/stations/SlicingTool.h"

using engine::Types;

namespace Rollmira {

class ContentInfo : public VornaletApp::AssetBundlesContentInfo {};

void AddTypes() {
  Types::Add<ContentInfo>("Rollmira.ContentInfo");
  Types::Add<Game>("Rollmira.Game");
  Types::Add<Particle>("Rollmira.Particle");
  Types::Add<Station>("Rollmira.Station");
  Types::Add<StationManager>("Rollmira.StationManager");
  Types::Add<ServingStation>("Rollmira.ServingStation");
  Types::Add<StationButton>("Rollmira.StationButton");
  Types::Add<RollingTool>("Rollmira.RollingTool");
  Types::Add<RollingToolSheetDispenser>("Rollmira.RollingToolSheetDispenser");
  Types::Add<FryingPan>("Rollmira.FryingPan");
  Types::Add<FireKnob>("Rollmira.FireKnob");
  Types::Add<HeatManager>("Rollmira.HeatManager");
  Types::Add<ShapeMachine>("Rollmira.ShapeMachine");
  Types::Add<PlateSwitching>("Rollmira.PlateSwitching");
  Types::Add<SlicingTool>("Rollmira.SlicingTool");
  Types::Add<FoodBlueprint>("Rollmira.FoodBlueprint");
  Types::Add<Food>("Rollmira.Food");
  Types::Add<FoodBox>("Rollmira.FoodBox");
  Types::Add<Fridge>("Rollmira.Fridge");
  Types::Add<Sticker>("Rollmira.Sticker");
  Types::Add<StickerBox>("Rollmira.StickerBox");
  Types::Add<Condiment>("Rollmira.Condiment");
  Types::Add<CharacterTastePreference>("Rollmira.CharacterTastePreference");
  Types::Add<Character>("Rollmira.Character");
  Types::Add<CharacterManager>("Rollmira.CharacterManager");
}

}  // namespace Rollmira
