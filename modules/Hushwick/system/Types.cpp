#include "engine/core/Type.h"
#include "modules/Hushwick/system/CBArea.h"
#include "modules/Hushwick/system/Cameras.h"
#include "modules/Hushwick/system/EdgePosition.h"
#include "modules/Hushwick/system/Entry.h"
#include "modules/Hushwick/system/FadeQuadContainer.h"
#include "modules/Hushwick/system/Music.h"
#include "modules/Hushwick/system/RoomsHandler.h"
#include "modules/Hushwick/system/Spawner.h"
#include "modules/Hushwick/system/TouchInputParser.h"
#include "modules/Hushwick/system/VirtualTouch.h"

using engine::Types;

namespace Hushwick {

TYPES {
  Types::Add<CRoom>("Hushwick.CRoom");
  Types::Add<TouchInputParser>("Hushwick.TouchInputParser");
  Types::Add<ContentInfo>("Hushwick.ContentInfo");
  Types::Add<MainSceneController>("Hushwick.MainSceneController");
  Types::Add<DelayedActivator>("Hushwick.DelayedActivator");
  Types::Add<MainSceneStarter>("Hushwick.MainSceneStarter");
  Types::Add<GaspoUIManager>("Hushwick.GaspoUIManager");
  Types::Add<PauseHandler>("Hushwick.PauseHandler");
  Types::Add<Intro>("Hushwick.Intro");
  Types::Add<VirtualTouch>("Hushwick.VirtualTouch");
  Types::Add<CBArea>("Hushwick.CBArea");
  Types::Add<RoomsHandler>("Hushwick.RoomsHandler");
  Types::Add<Spawner>("Hushwick.Spawner");
  Types::Add<FadeQuadContainer>("Hushwick.FadeQuadContainer");
  Types::Add<RegularMusicContainer>("Hushwick.RegularMusicContainer");
  Types::Add<MenuMusicContainer>("Hushwick.MenuMusicContainer");
  Types::Add<AtticCameraContainer>("Hushwick.AtticCameraContainer");
  Types::Add<CameraContainer>("Hushwick.CameraContainer");
  Types::Add<RoomCameraContainer>("Hushwick.RoomCameraContainer");
  Types::Add<TempCameraContainer>("Hushwick.TempCameraContainer");
  Types::Add<LightCamera>("Hushwick.LightCamera");
  Types::Add<CStretchPosition>("Hushwick.CStretchPosition");
  Types::Add<EdgePosition>("Hushwick.EdgePosition");
}

}  // namespace Hushwick
