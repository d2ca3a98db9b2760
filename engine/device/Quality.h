#pragma once
// How much work drawing may be. Modules change it for their visit and put it back.
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Quality {
 public:
  struct Settings {
    std::string name;
    int antiAliasing = 0;    // samples: 0, 2, 4 or 8
    int bonesPerVertex = 4;  // 1, 2 or 4
    int verticalSync = 1;    // screen refreshes a frame; 0: as fast as the frame rate allows
    float lodBias = 1;
  };
  static const std::vector<Settings>& Levels();
  static void SetLevels(std::vector<Settings> levels);
  static int Level();
  static void SetLevel(int level);              // out of range: the nearest
  static bool SetLevel(std::string_view name);  // false when there is none of that name
  // Begins as the level says; each value may be changed by itself.
  static Settings& Current();
  static void Reset();
};

}  // namespace engine
