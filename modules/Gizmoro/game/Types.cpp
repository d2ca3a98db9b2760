/*
 * Hands four of the module's classes to the engine's type registry in one call.
 */
#include "engine/core/Type.h"
#include "modules/Gizmoro/game/LevelStart.h"
#include "modules/Gizmoro/game/ObjectPool.h"
#include "modules/Gizmoro/game/Scenes.h"

using engine::Types;

namespace Gizmoro {

TYPES { Types::Add<IntroSceneController, CameraAndMusicFade, LevelStart, ObjectPool>(); }

}  // namespace Gizmoro
