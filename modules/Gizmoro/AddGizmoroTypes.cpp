/*
 * Hands the component classes of the Gizmoro module to the engine's Types, each together with a
 * text name. AddTypes is the one entry point; it calls three file-local helpers that group the
 * classes of the world, the machines and the controls, and adds the scene and menu classes itself.
 * No state is kept here, so the whole effect lies in the calls to Types::Add.
 */
#include "modules/Gizmoro/AddGizmoroTypes.h"

#include "modules/Gizmoro/characters/BallCharacter.h"
#include "modules/Gizmoro/characters/BlockCharacter2.h"
#include "modules/Gizmoro/characters/CraneCharacter.h"
#include "modules/Gizmoro/characters/JumpMan.h"
#include "modules/Gizmoro/characters/PaintCharacter.h"
#include "modules/Gizmoro/characters/StompCharacter.h"
#include "modules/Gizmoro/characters/StretchMan.h"
#include "modules/Gizmoro/effects/BlockExplosion.h"
#include "modules/Gizmoro/effects/CraneBlock.h"
#include "modules/Gizmoro/effects/Fish.h"
#include "modules/Gizmoro/effects/PaintManShot.h"
#include "modules/Gizmoro/gui/BackButton.h"
#include "modules/Gizmoro/gui/ColorWheelInit.h"
#include "modules/Gizmoro/gui/LevelStart.h"
#include "modules/Gizmoro/gui/MainSceneMenu2.h"
#include "modules/Gizmoro/gui/Scenes.h"
#include "modules/Gizmoro/hud/HUDButtons.h"
#include "modules/Gizmoro/hud/HUDDials.h"
#include "modules/Gizmoro/map/Sounds.h"
#include "modules/Gizmoro/map/World.h"
#include "modules/Gizmoro/menu/GridManager.h"
#include "modules/Gizmoro/menu/LevelBox.h"
#include "modules/Gizmoro/menu/LevelButton.h"
#include "modules/Gizmoro/menu/MenuSceneMenu.h"
#include "modules/Gizmoro/touch/CameraController.h"
#include "modules/Gizmoro/touch/TouchController.h"

using engine::Types;

namespace Gizmoro {

// Each name is the namespace, a dot and the class name, as in "Gizmoro.World" for World. The text
// is not derived from the class, so the compiler won't notice when a renamed class and its name
// drift apart.
static void AddIsland() {
  Types::Add<ColorSettings>("Gizmoro.ColorSettings");
  Types::Add<World>("Gizmoro.World");
  Types::Add<InitWorld>("Gizmoro.InitWorld");
  Types::Add<UpdateColor>("Gizmoro.UpdateColor");
  Types::Add<MusicSync>("Gizmoro.MusicSync");
  Types::Add<CraneBlock>("Gizmoro.CraneBlock");
  Types::Add<BlockExplosion>("Gizmoro.BlockExplosion");
  Types::Add<PaintManShot>("Gizmoro.PaintManShot");
  Types::Add<Fish>("Gizmoro.Fish");
}

// Static, as are the other two helpers, so they can't be called from outside and a new machine
// reaches the engine through AddTypes only.
static void AddMachines() {
  Types::Add<CraneCharacter>("Gizmoro.CraneCharacter");
  Types::Add<JumpMan>("Gizmoro.JumpMan");
  Types::Add<StretchMan>("Gizmoro.StretchMan");
  Types::Add<BlockCharacter2>("Gizmoro.BlockCharacter2");
  Types::Add<BallCharacter>("Gizmoro.BallCharacter");
  Types::Add<PaintCharacter>("Gizmoro.PaintCharacter");
  Types::Add<StompCharacter>("Gizmoro.StompCharacter");
}

// The HUD parts stand beside the touch and camera classes here. A misspelt class stops the build,
// a misspelt name doesn't.
static void AddControls() {
  Types::Add<TouchController>("Gizmoro.TouchController");
  Types::Add<ToolController>("Gizmoro.ToolController");
  Types::Add<CameraController>("Gizmoro.CameraController");
  Types::Add<CameraOffsetCalculator>("Gizmoro.CameraOffsetCalculator");
  Types::Add<MoveToTargetPosition>("Gizmoro.MoveToTargetPosition");
  Types::Add<HUDBall>("Gizmoro.HUDBall");
  Types::Add<HUDWheel>("Gizmoro.HUDWheel");
  Types::Add<HUDScrollWheel>("Gizmoro.HUDScrollWheel");
  Types::Add<HUDButton>("Gizmoro.HUDButton");
  Types::Add<HUDSecondButton>("Gizmoro.HUDSecondButton");
  Types::Add<HUDBlockSwitch>("Gizmoro.HUDBlockSwitch");
}

// A class added to one of the helpers needs no change here, but a new helper does nothing until it
// is called from this function.
void AddTypes() {
  Types::Add<ContentInfo>("Gizmoro.ContentInfo");
  Types::Add<IntroSceneController>("Gizmoro.IntroSceneController");
  AddIsland();
  AddMachines();
  AddControls();
  Types::Add<LevelStart>("Gizmoro.LevelStart");
  Types::Add<MainSceneMenu2>("Gizmoro.MainSceneMenu2");
  Types::Add<ColorWheelInit>("Gizmoro.ColorWheelInit");
  Types::Add<BackButton>("Gizmoro.BackButton");
  Types::Add<GridManager>("Gizmoro.GridManager");
  Types::Add<LevelButton>("Gizmoro.LevelButton");
  Types::Add<LevelBox>("Gizmoro.LevelBox");
  Types::Add<MenuSceneMenu>("Gizmoro.MenuSceneMenu");
}

}  // namespace Gizmoro
