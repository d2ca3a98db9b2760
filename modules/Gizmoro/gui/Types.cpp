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
  Types::Add<ContentInfo>("Gizmoro.ContentInfo");
  Types::Add<IntroSceneController>("Gizmoro.IntroSceneController");
  Types::Add<CameraAndMusicFade>("Gizmoro.CameraAndMusicFade");
  Types::Add<LevelStart>("Gizmoro.LevelStart");
  Types::Add<MainSceneMenu2>("Gizmoro.MainSceneMenu2");
  Types::Add<ColorWheelInit>("Gizmoro.ColorWheelInit");
  Types::Add<ColoredBlock>("Gizmoro.ColoredBlock");
  Types::Add<FadeInCanvas>("Gizmoro.FadeInCanvas");
  Types::Add<FadeWidget>("Gizmoro.FadeWidget");
  Types::Add<FadeInWidgets>("Gizmoro.FadeInWidgets");
  Types::Add<AndroidWidgetRelativePosition>("Gizmoro.AndroidWidgetRelativePosition");
  Types::Add<ButtonNotchFixer>("Gizmoro.ButtonNotchFixer");
  Types::Add<BalkNotchPositioner>("Gizmoro.BalkNotchPositioner");
  Types::Add<AutoScaleMainMenu>("Gizmoro.AutoScaleMainMenu");
  Types::Add<AutoScalePanelIgnoreSD>("Gizmoro.AutoScalePanelIgnoreSD");
  Types::Add<VisibilityHandler>("Gizmoro.VisibilityHandler");
  Types::Add<VisibilitySyncer>("Gizmoro.VisibilitySyncer");
  Types::Add<AutoDestroyAfterDelay>("Gizmoro.AutoDestroyAfterDelay");
  Types::Add<SetTargetFPS>("Gizmoro.SetTargetFPS");
  Types::Add<MainSceneMenu>("Gizmoro.MainSceneMenu");
  Types::Add<BackButton>("Gizmoro.BackButton");
}

}  // namespace Gizmoro
