#include "modules/Greenvat/AddGreenvatTypes.h"

#include "framework/vornaletapp/content/ContentInfo.h"
#include "framework/vornaletapp/project/BackButtonController.h"
#include "modules/Greenvat/lab/LabController.h"
#include "modules/Greenvat/stations/CrossBreedController.h"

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

void AddTypes() {
  Types::Add<ContentInfo>("Greenvat.ContentInfo");
  Types::Add<PlantHub>("Greenvat.PlantHub");
  Types::Add<AudioHub>("Greenvat.AudioHub");
  Types::Add<LabController>("Greenvat.LabController");
  Types::Add<CrossBreedController>("Greenvat.CrossBreedController");
}

}  // namespace Greenvat
