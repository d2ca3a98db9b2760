#pragma once
// Pictures that a child made go to the device's gallery.
#include <string>

#include "engine/render/Texture.h"

namespace MirelPhoto {

class CameraRoll {
 public:
  // Under a name made of the date. Does nothing when saving is switched off. What the disk refuses is held until
  // there is room, some dozen photos at most; the log says so, and the child goes on all the same.
  static void Save(const engine::Ref<engine::Texture>& texture);
  // The preference "MirelPhoto.SaveToCameraRollEnabled"; on unless it says otherwise.
  static bool IsSaveToCameraRollEnabled();
  static std::string DefaultFilename();  // "2024-03-05-142301.007.png"
  // Keeps a copy among the app's own files.
  static void SaveScreenshot(const engine::Ref<engine::Texture>& texture, const std::string& pngName);
};

}  // namespace MirelPhoto
