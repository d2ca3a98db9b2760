#include "engine/core/Type.h"
#include "framework/vornaletapp/content/ContentInfo.h"
#include "modules/Periodo/lab/LabController.h"

using engine::Types;

namespace Periodo {

class ContentInfo : public VornaletApp::AssetBundlesContentInfo {
 protected:
  void OnDidDeactivateContent() override {
    AssetBundlesContentInfo::OnDidDeactivateContent();
    LabController::NextStation.clear();
    LabController::ComesFromTable = false;
  }
};

TYPES { Types::Add<ContentInfo>("Periodo.ContentInfo"); }

}  // namespace Periodo
