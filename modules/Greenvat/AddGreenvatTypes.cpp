/*
 * Registers the toy's types by name and ties the back key to its active time. ContentInfo extends
 * the base's activation and deactivation: it takes the key when the content becomes active, and
 * gives it back and clears the scene controllers' statics when the content goes. AddTypes has to
 * be called before these names can be looked up.
 */
#include "modules/Greenvat/AddGreenvatTypes.h"

#include "framework/vornaletapp/content/ContentInfo.h"
#include "framework/vornaletapp/project/BackButtonController.h"
#include "modules/Greenvat/chart/ChartController.h"
#include "modules/Greenvat/lab/LabController.h"
#include "modules/Greenvat/shell/TitleController.h"
#include "modules/Greenvat/stations/CloningMachineController.h"
#include "modules/Greenvat/stations/CrossBreedController.h"
#include "modules/Greenvat/stations/GrowLightController.h"
#include "modules/Greenvat/stations/NutritionController.h"
#include "modules/Greenvat/stations/WaterTankController.h"

using engine::Types;

namespace Greenvat {

// The back key is the toy's own: it leads from a station to the room.
class ContentInfo : public VornaletApp::AssetBundlesContentInfo {
 public:
  void OnDidActivateContent() override {
    // The base activates first, and only then does the key pass to the toy.
    AssetBundlesContentInfo::OnDidActivateContent();
    VornaletApp::BackButtonController::LeaveKeyToModule(true);
  }
  void OnDidDeactivateContent() override {
    AssetBundlesContentInfo::OnDidDeactivateContent();
    // Undoes the call made on activation, so the setting doesn't outlast the toy.
    VornaletApp::BackButtonController::LeaveKeyToModule(false);
    // Static state would otherwise survive into the next activation.
    SceneController::ClearStatics();
  }
};

// Each type is registered under its full name, namespace included, so renaming a class doesn't
// change the name by which it is found; the text has to be changed separately.
void AddTypes() {
  Types::Add<ContentInfo>("Greenvat.ContentInfo");
  Types::Add<PlantHub>("Greenvat.PlantHub");
  Types::Add<AudioHub>("Greenvat.AudioHub");
  Types::Add<TitleController>("Greenvat.TitleController");
  Types::Add<LabController>("Greenvat.LabController");
  Types::Add<ChartController>("Greenvat.ChartController");
  Types::Add<CloningMachineController>("Greenvat.CloningMachineController");
  Types::Add<CrossBreedController>("Greenvat.CrossBreedController");
  Types::Add<GrowLightController>("Greenvat.GrowLightController");
  Types::Add<NutritionController>("Greenvat.NutritionController");
  Types::Add<WaterTankController>("Greenvat.WaterTankController");
}

}  // namespace Greenvat
