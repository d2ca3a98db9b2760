/*
 * Registers the four title classes with the engine in one call.
 */
#include "engine/core/Type.h"
#include "modules/Tracklet/title/StartMenu.h"

using engine::Types;

namespace Tracklet {

TYPES { Types::Add<IntroSceneController, QVSystemSettings, StartMenuController, AndroidBackButton>(); }

}  // namespace Tracklet
