/*
 * Makes this folder's components and the LevelData asset known to engine::Types, with no names
 * given by hand.
 */
#include "engine/core/Type.h"
#include "modules/Creakhall/game/Game.h"
#include "modules/Creakhall/game/LevelManager.h"
#include "modules/Creakhall/game/LoadingScreen.h"
#include "modules/Creakhall/game/Room.h"

using engine::Types;

namespace Creakhall {

TYPES { Types::Add<Game, LevelData, LevelManager, LevelLoaderCollider, LoadingScreen, Room, Corridor>(); }

}  // namespace Creakhall
