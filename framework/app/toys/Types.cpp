#include "engine/core/Type.h"
#include "framework/app/toys/ContentInfo.h"
#include "framework/app/toys/EngineSettings.h"
#include "framework/app/toys/NotDisablePreviousSceneTransition.h"
#include "framework/app/toys/SceneDirectors.h"
#include "framework/app/toys/ScopedAssetMap.h"
#include "framework/app/toys/ScreenScalers.h"

using engine::Types;

TYPES {
  Types::Add<VornaletApp::ContentLibrary>("VornaletApp.ContentLibrary");
  Types::Add<VornaletApp::DynamicsManager>("VornaletApp.DynamicsManager");
  Types::Add<VornaletApp::Physics2DSettings>("VornaletApp.Physics2DSettings");
  Types::Add<VornaletApp::TimeManager>("VornaletApp.TimeManager");
  Types::Add<VornaletApp::TagManager>("VornaletApp.TagManager");
  Types::Add<VornaletApp::ScopedAssetMap>("VornaletApp.ScopedAssetMap");
  Types::Add<AutoScalePanel>("AutoScalePanel");
  Types::Add<AndroidWidgetStretch>("AndroidWidgetStretch");
  Types::Add<NotDisablePreviousSceneTransition>("NotDisablePreviousSceneTransition");
  Types::Add<SceneDirector>("SceneDirector");
  Types::Add<LabSceneDirector>("LabSceneDirector");
}
