#pragma once
// What stands in for the play modules that aren't there yet: a calm scene in the module's colours, with one friend to
// poke and the way home.
#include "framework/mirelnavigation/SceneController.h"
#include "framework/vornaletapp/content/ContentInfo.h"

namespace QuietModule {

// One class a module, so that each is told apart as it will be once it is built.
template <int kModule>
class ContentInfo : public VornaletApp::AssetBundlesContentInfo {};

class SceneController : public MirelNavigation::DelayableSceneController {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void GoHome();
};

void AddTypes();

}  // namespace QuietModule
