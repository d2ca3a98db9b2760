#include "engine/core/Type.h"
#include "framework/app/spare/NotDisablePreviousSceneTransition.h"
#include "framework/app/spare/ScreenScalers.h"

using engine::Types;

TYPES { Types::Add<NotDisablePreviousSceneTransition, AutoScalePanel, AndroidWidgetStretch>(); }
