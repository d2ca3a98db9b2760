/*
 * Registers the components of the house with the engine's types, from content info to rooms;
 * GameController is not among them, as its own Instance adds it in code.
 */
#include "engine/core/Type.h"
#include "modules/Creakhall/Toy.h"
#include "modules/Creakhall/house/Game.h"
#include "modules/Creakhall/house/LevelManager.h"
#include "modules/Creakhall/house/LoadingScreen.h"
#include "modules/Creakhall/house/Room.h"
#include "modules/Creakhall/house/SceneGUI.h"

using engine::Types;

namespace Creakhall {

TYPES {
  Types::Add<ContentInfo, MainSceneController, QuorvelLockFilterManager, IntroController, Game, LevelData,
             LevelManager, LevelLoaderCollider, LoadingScreen, OverlayGUI, SceneGUI, Room, Corridor>();
}

}  // namespace Creakhall
