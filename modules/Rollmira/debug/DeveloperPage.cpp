/*
 * Draws the restaurant's page of the developers' overlay in two columns: scenes, start and film
 * settings on the left, food and tools on the right. The Gui calls give back their result at once,
 * so each Draw function reads the game's present state, hands it to a control and writes back what
 * comes out. Nothing is stored here but the fixed table of scenes; the rest lives behind TheGame()
 * and a few statics, so the page needs a running restaurant.
 */
#include "modules/Rollmira/debug/DeveloperPage.h"

#include <algorithm>

#include "engine/gui/Gui.h"
#include "modules/Rollmira/customers/CharacterManager.h"
#include "modules/Rollmira/cutting/SlicingTool.h"
#include "modules/Rollmira/debug/Choose.h"
#include "modules/Rollmira/debug/Marketing.h"
#include "modules/Rollmira/debug/StartConfiguration.h"
#include "modules/Rollmira/effects/HeatManager.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/plating/PlatingTool.h"
#include "modules/Rollmira/rolling/RollingTool.h"
#include "modules/Rollmira/tools/ToolManager.h"
#include "toolkit/visit/Visit.h"

using namespace engine;

namespace Rollmira {

// --- Scenes

const std::vector<TestScene>& TestScenesGUI::Scenes() {
  // The position in this table must equal levelIndex: DrawScenes gets a position from the grid and
  // looks it up as a levelIndex.
  static const std::vector<TestScene> scenes{{"Start Screen", "RollmiraLoader", 0},
                                             {"Restaurant", "Restaurant", 1}};
  return scenes;
}

std::vector<std::string> TestScenesGUI::GetTestSceneNamesAsList() {
  std::vector<std::string> names;
  for (const TestScene& scene : Scenes()) names.push_back(scene.name);
  return names;
}

const TestScene* TestScenesGUI::GetTestScene(int levelIndex) {
  auto found = std::ranges::find(Scenes(), levelIndex, &TestScene::levelIndex);
  return found == Scenes().end() ? nullptr : &*found;
}

static void DrawScenes() {
  constexpr int kHere = 1;
  Gui::Label("Scene");
  int chosen = Gui::SelectionGrid(kHere, TestScenesGUI::GetTestSceneNamesAsList(), 2);
  // The grid gives back the 1 it was handed until the other scene, 0, is tapped.
  if (chosen == kHere) return;
  // Must come before GoTo: layers, camera and antialiasing are put back through this restaurant's
  // managers.
  Marketing::SetRenderChroma(Marketing::Chroma::None);
  Toolkit::Visit::GoTo(TestScenesGUI::GetTestScene(chosen)->levelName);
}

// --- The start

static void DrawStart() {
  const SceneStartEditorConfigurationLoader& start = *TheGame().sceneStartEditorConfigurationLoader;
  // Choose writes through the reference into the configuration itself, so Begin below reads the
  // new value.
  Choose("Begin at", start.startEditorConfiguration->startingStation);
  Choose("with its food on", start.startEditorConfiguration->spawnFoodItems);
  if (Gui::Button("Begin")) start.Begin();
  // Inactive objects are included, or the toggle could not find them again once it has switched
  // them off.
  SceneObject& objects = start.GetBelow<DebugInstantiator>(Inactive::kInclude)->Owner();
  objects.SetActive(Gui::Toggle(objects.ActiveSelf(), "Developer objects"));
}

// --- Food

static void DrawFood() {
  bool isVegan = Game::IsVeganModeEnabled();
  // Toggle gives back the state on each draw, so the mode is set only when the two differ.
  if (Gui::Toggle(isVegan, "Vegan food, from the next visit on") != isVegan) Game::SetVeganMode(!isVegan);
  if (Gui::Button("Make all food as hot as can be")) HeatManager::DebugMakeEverythingMaxHeat();
  const Ref<Character>& guest = TheGame().characterManager->GetActiveCharacter();
  if (Gui::Button("The guest's taste is left to chance"))
    guest->characterTasteReactions.characterTastePreference =
        MakeAsset<CharacterTastePreferencePlaceholder>();
  SlicingTool::debugSlicing = Gui::Toggle(SlicingTool::debugSlicing, "Lines of cuts");
}

// --- Tools

static void DrawTools() {
  ToolManager& tools = *TheGame().toolManager;
  std::string empty = "Tools that only have a placeholder:";
  for (ToolType type : tools.GetUnimplementedToolTypes()) empty += " " + std::string(NameOf(type));
  Gui::Label(empty);
  if (Gui::Button("Log touches, until another tool is taken")) tools.SelectTool(ToolType::Test);
  Choose("A second finger turns plated food", tools.Get<PlatingTool>(ToolType::Plating)->RotationStyle);
  RollingTool& roller = *tools.Get<RollingTool>(ToolType::RollTool);
  if (Gui::Button("The sheets on the mat show how they roll")) roller.DoRollAnimation();
  Choose("Outline of what is rolled in (None: as it is)", roller.debugShape);
}

void DrawDeveloperPage(MirelDebug::DevUIPage&) {
  Gui::BeginHorizontal();
  Gui::BeginVertical();
  DrawScenes();
  DrawStart();
  Marketing::DrawPanel();
  Gui::FlexibleSpace();
  Gui::EndVertical();
  Gui::Space(20);
  Gui::BeginVertical();
  DrawFood();
  DrawTools();
  Gui::FlexibleSpace();
  Gui::EndVertical();
  Gui::EndHorizontal();
}

}  // namespace Rollmira
