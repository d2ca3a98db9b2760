/*
 * Encodes a texture as PNG once and writes it under one name to two folders, the app's data and
 * the gallery.
 */
#include "framework/pictures/photos/CameraRoll.h"

#include "engine/core/Text.h"
#include "engine/device/Application.h"
#include "engine/device/Preferences.h"
#include "engine/device/SavedFile.h"
#include "framework/base/values/DateTimeUtil.h"

using namespace engine;
using MirelUtils::DateTimeUtil;

namespace MirelPhoto {

void CameraRoll::Save(const Ref<Texture>& texture) {
  if (IsSaveToCameraRollEnabled()) SaveScreenshot(texture, DefaultFilename());
}

bool CameraRoll::IsSaveToCameraRollEnabled() {
  return Preferences::GetInt("MirelPhoto.SaveToCameraRollEnabled", 1) == 1;
}

std::string CameraRoll::DefaultFilename() {
  std::string now = DateTimeUtil::ToIso8601String(DateTimeUtil::Now());  // 2024-03-05T14:23:01.007Z
  // Ten characters of date, then twelve of time from position 11: "14:23:01.007" becomes
  // "142301.007", and the Z is cut off.
  return now.substr(0, 10) + "-" + Replace(now.substr(11, 12), ":", "") + ".png";
}

void CameraRoll::SaveScreenshot(const Ref<Texture>& texture, const std::string& pngName) {
  constexpr size_t kMostHeld = 64 << 20;  // bytes, of memory
  const std::string png = texture->EncodePng();
  for (const std::string& folder : {Application::Where().data, Application::Where().gallery}) {
    const SavedFile photo(folder + "/" + pngName, SavedForm::kBare);
    // Asked anew for each folder, as the first copy may have been held. With 62 MiB held, a 3 MiB
    // picture is over the limit and gets a plain write.
    const bool isRoom = SavedFile::HeldBytes() + png.size() <= kMostHeld;
    if (isRoom)
      photo.WriteOrHold(png);
    else
      (void)photo.Write(png);
  }
}

}  // namespace MirelPhoto
