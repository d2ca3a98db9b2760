/*
 * Hands the classes for the entry, the start menu and the touches to the engine's type list, the
 * two scene controllers among them.
 */
#include "engine/core/Type.h"
#include "modules/Tracklet/system/Entry.h"
#include "modules/Tracklet/system/StartMenu.h"
#include "modules/Tracklet/system/TouchManager.h"

using engine::Types;

namespace Tracklet {

TYPES {
  Types::Add<ContentInfo, MainSceneController, SceneBeforeContentHandler, ProjectNavigator,
             GameSceneController, ManuelActivator, IntroSceneController, QVSystemSettings,
             StartMenuController, AndroidBackButton, TouchManager>();
}

}  // namespace Tracklet
