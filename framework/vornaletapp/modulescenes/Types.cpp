/*
 * Registers types for module scenes under bare names, since these classes are used without a
 * namespace. The string is separate from the class, so renaming one doesn't change the other.
 */
#include "engine/core/Type.h"
#include "framework/vornaletapp/modulescenes/NotDisablePreviousSceneTransition.h"
#include "framework/vornaletapp/modulescenes/SceneDirectors.h"
#include "framework/vornaletapp/modulescenes/ScreenScalers.h"

using engine::Types;

TYPES {
  Types::Add<AutoScalePanel>("AutoScalePanel");
  Types::Add<AndroidWidgetStretch>("AndroidWidgetStretch");
  Types::Add<NotDisablePreviousSceneTransition>("NotDisablePreviousSceneTransition");
  Types::Add<SceneDirector>("SceneDirector");
  Types::Add<LabSceneDirector>("LabSceneDirector");
}
