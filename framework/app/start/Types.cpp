/*
 * Registers the start scenes' controllers and the title's touch observer as engine types; another
 * class needs its own entry in the list.
 */
#include "engine/audio/AudioClip.h"
#include "engine/core/Type.h"
#include "framework/app/start/IntroSceneController.h"
#include "framework/app/start/SimpleFlowSceneController.h"
#include "framework/app/start/TitleSceneController.h"

using engine::Types;

namespace VornaletApp {

TYPES {
  Types::Add<IntroSceneController, SimpleFlowSceneController, TitleSceneController,
             TitleSceneTouchAreaObserver>();
}

}  // namespace VornaletApp
