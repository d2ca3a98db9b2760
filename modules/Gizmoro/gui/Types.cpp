#include "engine/core/Type.h"
#include "modules/Gizmoro/gui/BackButton.h"
#include "modules/Gizmoro/gui/ColorWheelInit.h"
#include "modules/Gizmoro/gui/ColoredBlock.h"
#include "modules/Gizmoro/gui/Fades.h"
#include "modules/Gizmoro/gui/Fitting.h"
#include "modules/Gizmoro/gui/LevelStart.h"
#include "modules/Gizmoro/gui/MainSceneMenu.h"
#include "modules/Gizmoro/gui/MainSceneMenu2.h"
#include "modules/Gizmoro/gui/Scenes.h"
#include "toolkit/visit/ToyInfo.h"

using engine::Types;

namespace Gizmoro {

class ContentInfo : public Toolkit::ToyInfo {};

TYPES {
  Types::Add<ContentInfo, IntroSceneController, CameraAndMusicFade, LevelStart, MainSceneMenu2,
             ColorWheelInit, ColoredBlock, FadeInCanvas, FadeWidget, FadeInWidgets,
             AndroidWidgetRelativePosition, ButtonNotchFixer, BalkNotchPositioner, AutoScaleMainMenu,
             AutoScalePanelIgnoreSD, VisibilityHandler, VisibilitySyncer, AutoDestroyAfterDelay, SetTargetFPS,
             MainSceneMenu, BackButton>();
}

}  // namespace Gizmoro
