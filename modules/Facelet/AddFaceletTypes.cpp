/*
 * Registers the module's types by name and keeps the app in portrait while its content is active.
 * ContentInfo enters that mode as activation begins and leaves it after deactivation.
 */
#include "modules/Facelet/AddFaceletTypes.h"

#include "framework/vornaletapp/content/ContentInfo.h"
#include "modules/Facelet/UserInteraction.h"

using engine::Types;

namespace Facelet {

// It is played upright.
class ContentInfo : public VornaletApp::AssetBundlesContentInfo {
 public:
  void OnWillActivateContent() override {
    // Both hooks extend the base class, whose own work would be lost without this call.
    AssetBundlesContentInfo::OnWillActivateContent();
    VornaletApp::PortraitAppHelper::TransitionIntoPortraitApp();
  }
  void OnDidDeactivateContent() override {
    AssetBundlesContentInfo::OnDidDeactivateContent();
    // Has to match the transition made on activation, or the app would stay in portrait.
    VornaletApp::PortraitAppHelper::TransitionOutOfPortraitApp();
  }
};

void AddTypes() {
  // The names are spelled out as strings, so renaming a class doesn't change what it is registered
  // as.
  Types::Add<ContentInfo>("Facelet.ContentInfo");
  Types::Add<BodyPart>("Facelet.BodyPart");
  Types::Add<FacePart>("Facelet.FacePart");
  Types::Add<CharacterAnimation>("Facelet.CharacterAnimation");
  Types::Add<MenuItem>("Facelet.MenuItem");
  Types::Add<UserInteraction>("Facelet.UserInteraction");
}

}  // namespace Facelet
