#include "engine/core/Type.h"
#include "framework/vornaletapp/content/ContentInfo.h"
#include "framework/vornaletapp/project/BackButtonController.h"
#include "modules/Greenvat/shell/SceneController.h"

using engine::Types;

namespace Greenvat {

// The back key is the toy's own: it leads from a station to the room.
class ContentInfo : public VornaletApp::AssetBundlesContentInfo {
 public:
  void OnDidActivateContent() override {
    AssetBundlesContentInfo::OnDidActivateContent();
    VornaletApp::BackButtonController::LeaveKeyToModule(true);
  }
  void OnDidDeactivateContent() override {
    AssetBundlesContentInfo::OnDidDeactivateContent();
    VornaletApp::BackButtonController::LeaveKeyToModule(false);
    SceneController::ClearStatics();
  }
};

TYPES { Types::Add<ContentInfo>("Greenvat.ContentInfo"); }

}  // namespace Greenvat
