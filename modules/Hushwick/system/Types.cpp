/*
 * Registers the module's containers with the engine's types in one place: entry and pause, touch,
 * rooms, cameras, music and screen positions.
 */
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

// The classes are template arguments, so a misspelt name fails the build. One that is added to the
// list needs its header included above.
TYPES {
  Types::Add<CRoom, TouchInputParser, ContentInfo, MainSceneController, DelayedActivator, MainSceneStarter,
             GaspoUIManager, PauseHandler, Intro, VirtualTouch, CBArea, RoomsHandler, Spawner,
             FadeQuadContainer, RegularMusicContainer, MenuMusicContainer, AtticCameraContainer,
             CameraContainer, RoomCameraContainer, TempCameraContainer, LightCamera, CStretchPosition,
             EdgePosition>();
}

}  // namespace Hushwick
