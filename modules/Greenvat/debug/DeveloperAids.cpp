#include "modules/Greenvat/debug/DeveloperAids.h"

#include "modules/Greenvat/saves/PotSaveData.h"
#include "toolkit/debug/DebugGUI.h"
#include "toolkit/debug/OverlayAids.h"

using namespace engine;

namespace Greenvat {

void DeveloperAids::OnStart() {
  Toolkit::DebugGUI* panel = Toolkit::DebugGUI::Instance().Get();
  if (!panel) return;
  panel->Button("A day later", {this, &DeveloperAids::MoveOnByADay}, "Greenvat");
}

void DeveloperAids::MoveOnByADay() {
  ++Timestamp::dayOffset;
  Toolkit::ReloadScene();
}

}  // namespace Greenvat
