/*
 * Registers the transition, the two concrete scalers and the alias asset; the abstract
 * ScreenScaler is left out.
 */
#include "engine/core/Type.h"
#include "framework/app/spare/NotDisablePreviousSceneTransition.h"
#include "framework/app/spare/ScreenScalers.h"
#include "framework/app/spare/SkinnyAliases.h"

using engine::Types;

TYPES {
  Types::Add<NotDisablePreviousSceneTransition, AutoScalePanel, AndroidWidgetStretch,
             VornaletApp::SkinnyAliases>();
}
