/*
 * Registers the Simmerly components with the engine, each under a text name made of the module and
 * the class. AddTypes is the way in and runs four lists one after another: flow, kitchen, tools,
 * then food and guests. Several classes have no header of their own name among the includes and
 * come in through another one, so dropping an include can take away more than the class it is
 * named after.
 */
#include "modules/Simmerly/AddSimmerlyTypes.h"

#include "modules/Simmerly/character/CharacterController.h"
#include "modules/Simmerly/character/CharacterLoader.h"
#include "modules/Simmerly/flow/MusicPlayer.h"
#include "modules/Simmerly/flow/StartMenuTest.h"
#include "modules/Simmerly/food/FoodController.h"
#include "modules/Simmerly/kitchen/FridgeController.h"
#include "modules/Simmerly/kitchen/GUIController.h"
#include "modules/Simmerly/kitchen/GameCamera.h"
#include "modules/Simmerly/kitchen/ParticleHub.h"
#include "modules/Simmerly/kitchen/ShelfController.h"
#include "modules/Simmerly/kitchen/ToolRootController.h"
#include "modules/Simmerly/tools/BoilerController.h"
#include "modules/Simmerly/tools/DeepFryerController.h"
#include "modules/Simmerly/tools/DrinkingGlass.h"
#include "modules/Simmerly/tools/JuicerController.h"
#include "modules/Simmerly/tools/NinjaSwordController.h"
#include "modules/Simmerly/tools/OvenController.h"
#include "modules/Simmerly/tray/TrayController.h"
#include "modules/Simmerly/tray/TrayItem.h"

using engine::Types;

namespace Simmerly {

// The names are plain strings beside the template arguments, so the compiler can't notice when the
// two differ. Whoever renames a class has to decide about its string separately.
static void AddFlow() {
  Types::Add<ContentInfo>("Simmerly.ContentInfo");
  Types::Add<MainSceneController>("Simmerly.MainSceneController");
  Types::Add<IntroController>("Simmerly.IntroController");
  Types::Add<HardwareButtons>("Simmerly.HardwareButtons");
  Types::Add<FadeQuad>("Simmerly.FadeQuad");
  Types::Add<MusicPlayer>("Simmerly.MusicPlayer");
  Types::Add<SelectionAudioHub>("Simmerly.SelectionAudioHub");
  Types::Add<GameAudioHub>("Simmerly.GameAudioHub");
  Types::Add<CharacterSelectButton>("Simmerly.CharacterSelectButton");
  Types::Add<StartMenuTest>("Simmerly.StartMenuTest");
  Types::Add<Loading>("Simmerly.Loading");
}

// Holds the tray's types as well, although their headers lie in a folder of their own; there is no
// separate list for the tray.
static void AddKitchen() {
  Types::Add<GameCamera>("Simmerly.GameCamera");
  Types::Add<ToolLoader>("Simmerly.ToolLoader");
  Types::Add<ToolRootController>("Simmerly.ToolRootController");
  Types::Add<SelectedFoodSpawner>("Simmerly.SelectedFoodSpawner");
  Types::Add<ToolFoodSpawner>("Simmerly.ToolFoodSpawner");
  Types::Add<GUIController>("Simmerly.GUIController");
  Types::Add<BackButton>("Simmerly.BackButton");
  Types::Add<TrayButton>("Simmerly.TrayButton");
  Types::Add<Clock>("Simmerly.Clock");
  Types::Add<ParticleHub>("Simmerly.ParticleHub");
  Types::Add<FridgeController>("Simmerly.FridgeController");
  Types::Add<FridgeFoodSpawner>("Simmerly.FridgeFoodSpawner");
  Types::Add<FridgeFood>("Simmerly.FridgeFood");
  Types::Add<ShelfController>("Simmerly.ShelfController");
  Types::Add<ToolButton>("Simmerly.ToolButton");
  Types::Add<TrayController>("Simmerly.TrayController");
  Types::Add<TraySpot>("Simmerly.TraySpot");
  Types::Add<TrayFood>("Simmerly.TrayFood");
  Types::Add<TrayItem>("Simmerly.TrayItem");
}

// Small parts such as Butter, EggClock, Hose and Liquid need entries of their own beside the
// tools: registering a controller here names that one class and not what belongs to it.
static void AddTools() {
  Types::Add<NinjaSwordController>("Simmerly.NinjaSwordController");
  Types::Add<FryingPanController>("Simmerly.FryingPanController");
  Types::Add<Butter>("Simmerly.Butter");
  Types::Add<BoilerController>("Simmerly.BoilerController");
  Types::Add<DeepFryerController>("Simmerly.DeepFryerController");
  Types::Add<OvenController>("Simmerly.OvenController");
  Types::Add<EggClock>("Simmerly.EggClock");
  Types::Add<JuicerController>("Simmerly.JuicerController");
  Types::Add<Hose>("Simmerly.Hose");
  Types::Add<Liquid>("Simmerly.Liquid");
  Types::Add<DrinkingGlass>("Simmerly.DrinkingGlass");
}

// Food comes in four entries, from FoodBlueprint to FoodController, and the guest in six; each
// part of the guest, such as its voice, face and eyes, is a type of its own.
static void AddFoodAndGuests() {
  Types::Add<FoodBlueprint>("Simmerly.FoodBlueprint");
  Types::Add<FoodView>("Simmerly.FoodView");
  Types::Add<FoodGameObject>("Simmerly.FoodGameObject");
  Types::Add<FoodController>("Simmerly.FoodController");
  Types::Add<CharacterLoader>("Simmerly.CharacterLoader");
  Types::Add<CharacterFoodEvaluation>("Simmerly.CharacterFoodEvaluation");
  Types::Add<CharacterVoice>("Simmerly.CharacterVoice");
  Types::Add<CharacterFace>("Simmerly.CharacterFace");
  Types::Add<CharacterEyesController>("Simmerly.CharacterEyesController");
  Types::Add<CharacterController>("Simmerly.CharacterController");
}

// The lists are static, so nothing outside this source can call them directly. A new list has to
// be called from here, or its types are not added with the rest.
void AddTypes() {
  AddFlow();
  AddKitchen();
  AddTools();
  AddFoodAndGuests();
}

}  // namespace Simmerly
