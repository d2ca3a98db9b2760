#include "engine/core/Type.h"
#include "modules/Gizmoro/gui/BackButton.h"
#include "modules/Gizmoro/gui/ColorWheelInit.h"
#include "modules/Gizmoro/gui/ColoredBlock.h"
#include "modules/Gizmoro/gui/LevelStart.h"
#include "modules/Gizmoro/gui/MainSceneMenu2.h"
#include "modules/Gizmoro/gui/Scenes.h"

using engine::Types;

namespace Gizmoro {

TYPES {
  Types::Add<IntroSceneController, CameraAndMusicFade, LevelStart, MainSceneMenu2, ColorWheelInit,
             ColoredBlock, BackButton>();
}

}  // namespace Gizmoro
