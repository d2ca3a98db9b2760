#pragma once
// Hides the system's bars, again with each scene.

namespace MirelImmersiveMode {

class ImmersiveModeUtil {
 public:
  static void RegisterWithSceneNavigator();
  static void ActivateImmersiveMode();
};

}  // namespace MirelImmersiveMode
