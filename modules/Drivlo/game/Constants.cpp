/*
 * Keeps the numbered list of scene files and turns a scene's full name back into its number by
 * searching that list.
 */
#include "modules/Drivlo/game/Constants.h"

namespace Drivlo {

const std::map<int, std::string>& SceneNameDic::SceneNames() {
  static const auto& names = *new std::map<int, std::string>{
      {0, "Intro.scene"}, {1, "Menu.scene"}, {2, "Drive.scene"}, {3, "Editor.scene"}};
  return names;
}
int SceneNameDic::IndexOf(const std::string& scene) {
  // For "Drivlo_Menu" both sides become "Drivlo_Menu.scene" at the second entry, so 1 is returned.
  for (const auto& [index, name] : SceneNames())
    if ("Drivlo_" + name == scene + ".scene") return index;
  return -1;
}

}  // namespace Drivlo
