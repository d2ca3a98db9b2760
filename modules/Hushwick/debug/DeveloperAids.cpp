/*
 * Draws two buttons next to each other, each labelled with its chosen name, and a press puts the
 * next name of the shared list into the static string that the button stands for.
 */
#include "modules/Hushwick/debug/DeveloperAids.h"

#include "engine/device/Screen.h"
#include "engine/gui/Gui.h"
#include "modules/Hushwick/people/VictimMetaData.h"

using namespace engine;

namespace Hushwick {

void ForceVictimDebug::OnEnable() { StartGui(); }

void ForceVictimDebug::OnGui() {
  Ref<VictimMetaData> data = VictimMetaData::Get();
  if (!data || data->victimNames.empty()) return;
  float width = 0.1f * static_cast<float>(Screen::Width()) / Gui::Scale(),
        height = 0.1f * static_cast<float>(Screen::Height()) / Gui::Scale();
  auto step = [&](float x, std::string& name, int& index) {
    if (!Gui::Button({x, 0, width, height}, name)) return;
    // The index moves on before it is used: with three names, the presses give entries 1, 2, 0.
    index = (index + 1) % static_cast<int>(data->victimNames.size());
    name = data->victimNames[static_cast<size_t>(index)];
  };
  step(0, currentForceVictim, currentVictimIndex_);
  step(width, nextForceVictim, nextVictimIndex_);
}

}  // namespace Hushwick
