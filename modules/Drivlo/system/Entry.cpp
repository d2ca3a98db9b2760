#include "modules/Drivlo/system/Entry.h"

#include "modules/Drivlo/system/GameSettings.h"
#include "toolkit/visit/Visit.h"

namespace Drivlo {

void QVIntro::OnStart() {
  Toolkit::Visit::AtEnd(&QVGameSettings::CleanStaticObjects);
  FirstScene::OnStart();
}

}  // namespace Drivlo
