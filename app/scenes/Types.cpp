/*
 * Registers the three start-up scene controllers with the engine's types; a further controller
 * would join the same list.
 */
#include "app/scenes/BootstrapSceneController.h"
#include "app/scenes/OnboardingSceneController.h"
#include "app/scenes/TitleSceneController.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Type.h"

using engine::Types;

namespace VornaletBundle {

TYPES { Types::Add<BootstrapSceneController, OnboardingSceneController, TitleSceneController>(); }

}  // namespace VornaletBundle
