#include "engine/core/Type.h"
#include "modules/Drivlo/system/Entry.h"
#include "modules/Drivlo/system/GameSettings.h"

using engine::Types;

namespace Drivlo {

TYPES {
  Types::Add<ContentInfo>("Drivlo.ContentInfo");
  Types::Add<MainSceneController>("Drivlo.MainSceneController");
  Types::Add<QVIntro>("Drivlo.QVIntro");
  Types::Add<QVGameSettings>("Drivlo.QVGameSettings");
}

}  // namespace Drivlo
