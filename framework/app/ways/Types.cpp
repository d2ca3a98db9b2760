/*
 * Adds the components and assets of this folder to the engine's type registry; ProjectOptions is
 * abstract, so only its two concrete subclasses are listed.
 */
#include "engine/core/Type.h"
#include "framework/app/ways/BackButtonController.h"
#include "framework/app/ways/LoadingSpinner.h"
#include "framework/app/ways/NavigateToSceneControllers.h"
#include "framework/app/ways/ProjectInfo.h"

using engine::Types;

namespace VornaletApp {

TYPES {
  Types::Add<BackButtonController, LoadingSpinner, NavigateToContentSceneController,
             NavigateToProjectSceneController, NavigateToErrorSceneController, ProjectInfo,
             BundleProjectOptions, StandaloneProjectOptions>();
}

}  // namespace VornaletApp
