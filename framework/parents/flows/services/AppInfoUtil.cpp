/*
 * Reads and writes versions as dotted numbers, and puts the app's own version together from the
 * product settings.
 */
#include "framework/parents/flows/services/AppInfoUtil.h"

#include <limits>

#include "engine/core/Text.h"
#include "engine/device/Application.h"
#include "framework/delivery/platform/PlatformSettings.h"
#include "framework/delivery/platform/ProductInfo.h"

using namespace engine;

namespace MirelStore {

std::string Version::ToString() const { return Format("{0}.{1}.{2}", major, minor, build); }

std::optional<Version> Version::TryParse(std::string_view text) {
  std::vector<std::string> parts = Split(text, '.');
  if (parts.size() < 2 || parts.size() > 3) return {};
  Version version;
  int* numbers[] = {&version.major, &version.minor, &version.build};
  for (size_t i = 0; i < parts.size(); ++i) {
    int64_t number = 0;
    if (!ParseInt(parts[i], number) || number < 0 || number > std::numeric_limits<int>::max()) return {};
    *numbers[i] = static_cast<int>(number);
  }
  return version;
}

std::string AppInfoUtil::Identifier() { return Application::Who().identifier; }

Version AppInfoUtil::Version() {
  Ref<MirelPlatform::ProductInfo> info =
      MirelPlatform::PlatformUtil::GetSettings<MirelPlatform::ProductInfo>();
  if (!info) return {};
  // A text that doesn't parse counts as 0.0. The build number replaces a third part in the text,
  // so "2.7.9" with build 315 becomes 2.7.315.
  MirelStore::Version version = Version::TryParse(info->Version).value_or(MirelStore::Version{});
  version.build = info->Build;
  return version;
}

}  // namespace MirelStore
