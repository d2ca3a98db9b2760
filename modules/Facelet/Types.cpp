#include "engine/core/Type.h"
#include "framework/vornaletapp/content/ContentInfo.h"
#include "framework/vornaletapp/project/BackButtonController.h"

using engine::Types;

namespace Facelet {

// It is played upright. The back key is its own: it leads from a part to the whole doll.
class ContentInfo : public VornaletApp::AssetBundlesContentInfo {
 public:
  void OnDidActivateContent() override {
    AssetBundlesContentInfo::OnDidActivateContent();
    VornaletApp::BackButtonController::LeaveKeyToModule(true);
  }
  void OnWillActivateContent() override {
    AssetBundlesContentInfo::OnWillActivateContent();
    VornaletApp::PortraitAppHelper::TransitionIntoPortraitApp();
  }
  void OnDidDeactivateContent() override {
    AssetBundlesContentInfo::OnDidDeactivateContent();
    VornaletApp::PortraitAppHelper::TransitionOutOfPortraitApp();
    VornaletApp::BackButtonController::LeaveKeyToModule(false);
  }
};

TYPES { Types::Add<ContentInfo>("Facelet.ContentInfo"); }

}  // namespace Facelet
