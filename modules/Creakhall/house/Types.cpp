#include "engine/core/Type.h"
#include "modules/Creakhall/house/Entry.h"
#include "modules/Creakhall/house/Game.h"
#include "modules/Creakhall/house/LevelManager.h"
#include "modules/Creakhall/house/LoadingScreen.h"
#include "modules/Creakhall/house/Room.h"
#include "modules/Creakhall/house/SceneGUI.h"

using engine::Types;

namespace Creakhall {

TYPES {
  Types::Add<ContentInfo>("Creakhall.ContentInfo");
  Types::Add<MainSceneController>("Creakhall.MainSceneController");
  Types::Add<QuorvelLockFilterManager>("Creakhall.QuorvelLockFilterManager");
  Types::Add<IntroController>("Creakhall.IntroController");
  Types::Add<GameController>("Creakhall.GameController");
  Types::Add<Game>("Creakhall.Game");
  Types::Add<LevelData>("Creakhall.LevelData");
  Types::Add<LevelManager>("Creakhall.LevelManager");
  Types::Add<LevelLoaderCollider>("Creakhall.LevelLoaderCollider");
  Types::Add<LoadingScreen>("Creakhall.LoadingScreen");
  Types::Add<OverlayGUI>("Creakhall.OverlayGUI");
  Types::Add<SceneGUI>("Creakhall.SceneGUI");
  Types::Add<Room>("Creakhall.Room");
  Types::Add<Corridor>("Creakhall.Corridor");
}

}  // namespace Creakhall
