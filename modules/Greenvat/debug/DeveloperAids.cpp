#include "modules/Greenvat/debug/DeveloperAids.h"

#include "modules/Greenvat/character/CharacterAnimator.h"
#include "modules/Greenvat/saves/PotSaveData.h"
#include "toolkit/debug/DebugGUI.h"
#include "toolkit/debug/OverlayAids.h"

using namespace engine;

namespace Greenvat {

void DeveloperAids::OnStart() {
  Toolkit::DebugGUI* panel = Toolkit::DebugGUI::Instance().Get();
  if (!panel) return;
  panel->Button("A day later", {this, &DeveloperAids::MoveOnByADay}, "Greenvat");
  panel->Toggle("Seeds are always farted", {this, &DeveloperAids::SetAlwaysFart},
                CharacterAnimator::alwaysFart, "Greenvat");
  panel->Toggle("Seeds are always spat", {this, &DeveloperAids::SetAlwaysSpit}, CharacterAnimator::alwaysSpit,
                "Greenvat");
}

void DeveloperAids::SetAlwaysFart(bool always) { CharacterAnimator::alwaysFart = always; }
void DeveloperAids::SetAlwaysSpit(bool always) { CharacterAnimator::alwaysSpit = always; }

void DeveloperAids::MoveOnByADay() {
  ++Timestamp::dayOffset;
  Toolkit::ReloadScene();
}

}  // namespace Greenvat
