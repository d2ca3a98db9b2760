#pragma once
// Names and numbers that the whole toy uses.
#include <cstdint>
#include <map>
#include <string>

#include "toolkit/events/EventBus.h"

namespace Drivlo {

struct SceneNames {
  static constexpr const char *Intro = "Drivlo_Intro", *Menu = "Drivlo_Menu", *Drive = "Drivlo_Drive",
                              *Editor = "Drivlo_Editor";
};

struct SceneNameDic {
  static const std::map<int, std::string>& SceneNames();
  static int IndexOf(const std::string& scene);  // "Drivlo_Menu": 1; -1 for any other scene
};

struct QVConstants {
  struct Layers {
    static constexpr int Default = 0, TransparentFX = 1, IgnoreRaycast = 2, Water = 4;
    static constexpr int Ground = 8;     // where a finger can send the car
    static constexpr int GUIObject = 9;  // no finger finds it in the world
    static constexpr int IgnoreProjectors = 10;
    static constexpr int PaintLayer = 11;  // what takes paint, and nothing else
    static constexpr int TopWall = 15;
    static constexpr int GUISecondary = 16;  // drawn over everything: what a finger takes off the shelf
  };
  static constexpr uint32_t Mask(int layer) { return 1u << layer; }
};

// What parts of the toy tell each other; an object goes along.
using EventBus = Toolkit::EventBus<std::string>;
struct QVMessageStrings {
  static constexpr const char *ACTIVATED_PROXIMITY_OBJECT = "ACTIVATED_PROXIMITY_OBJECT",
                              *DEACTIVATED_PROXIMITY_OBJECT = "DEACTIVATED_PROXIMITY_OBJECT";
};

}  // namespace Drivlo
