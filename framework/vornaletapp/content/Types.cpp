/*
 * Registers types of the app's content and settings, each under its full dotted name. The block
 * stands in another namespace, so the classes have to be written with theirs, and their headers
 * included above.
 */
#include "engine/core/Type.h"
#include "framework/vornaletapp/content/ContentInfo.h"
#include "framework/vornaletapp/content/EngineSettings.h"
#include "framework/vornaletapp/content/ScopedAssetMap.h"

using engine::Types;

namespace Wildmere {

TYPES {
  Types::Add<VornaletApp::ContentLibrary>("VornaletApp.ContentLibrary");
  Types::Add<VornaletApp::DynamicsManager>("VornaletApp.DynamicsManager");
  Types::Add<VornaletApp::Physics2DSettings>("VornaletApp.Physics2DSettings");
  Types::Add<VornaletApp::TimeManager>("VornaletApp.TimeManager");
  Types::Add<VornaletApp::TagManager>("VornaletApp.TagManager");
  Types::Add<VornaletApp::ScopedAssetMap>("VornaletApp.ScopedAssetMap");
}

}  // namespace Wildmere
