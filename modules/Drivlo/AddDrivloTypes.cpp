#include "modules/Drivlo/AddDrivloTypes.h"

#include "modules/Drivlo/camera/MainCamera.h"
#include "modules/Drivlo/car/CarController.h"
#include "modules/Drivlo/car/CarInputTouch.h"
#include "modules/Drivlo/system/Entry.h"
#include "modules/Drivlo/system/GameSettings.h"
#include "modules/Drivlo/world/BlobShadow.h"

using engine::Types;

namespace Drivlo {

void AddTypes() {
  Types::Add<ContentInfo>("Drivlo.ContentInfo");
  Types::Add<MainSceneController>("Drivlo.MainSceneController");
  Types::Add<QVIntro>("Drivlo.QVIntro");
  Types::Add<WhiteBackdrop>("Drivlo.WhiteBackdrop");
  Types::Add<QVGameSettings>("Drivlo.QVGameSettings");

  Types::Add<CarController>("Drivlo.CarController");
  Types::Add<QVCarExternalInputTouch>("Drivlo.QVCarExternalInputTouch");
  Types::Add<QVMainCamera>("Drivlo.QVMainCamera");
  Types::Add<BlobShadow>("Drivlo.BlobShadow");
}

}  // namespace Drivlo
