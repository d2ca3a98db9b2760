/*
 * Registers this folder's assets and scene directors with the engine's type registry; the
 * directors stand outside VornaletApp and so have no prefix.
 */
#include "engine/core/Type.h"
#include "framework/app/toys/ContentInfo.h"
#include "framework/app/toys/EngineSettings.h"
#include "framework/app/toys/SceneDirectors.h"
#include "framework/app/toys/ScopedAssetMap.h"

using engine::Types;

TYPES {
  Types::Add<VornaletApp::ContentLibrary, VornaletApp::DynamicsManager, VornaletApp::Physics2DSettings,
             VornaletApp::TimeManager, VornaletApp::TagManager, VornaletApp::ScopedAssetMap, SceneDirector,
             LabSceneDirector>();
}
