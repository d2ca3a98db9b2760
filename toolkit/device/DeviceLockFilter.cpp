#include "toolkit/device/DeviceLockFilter.h"

#include <algorithm>
#include <climits>
#include <initializer_list>

#include "engine/core/Text.h"
#include "engine/device/Device.h"
#include "engine/device/Screen.h"

using namespace engine;

namespace Toolkit {

bool DeviceLockFilter::Passed() {
  if (passed == Answer::kUnknown) passed = Evaluate() ? Answer::kYes : Answer::kNo;
  return passed == Answer::kYes;
}

// --- By the graphics chip

void DeviceLockFilterAndroidGraphicsDevice::Fields(FieldVisitor& f) {
  f("graphicsDeviceNameToMatch", graphicsDeviceNameToMatch);
  f("deviceVersionRangeMin", deviceVersionRangeMin), f("deviceVersionRangeMax", deviceVersionRangeMax);
}

static int FirstNumber(const std::string& text) {
  size_t from = std::min(text.find_first_of("0123456789"), text.size());
  size_t to = std::min(text.find_first_not_of("0123456789", from), text.size());
  int64_t number = 0;
  return ParseInt(text.substr(from, to - from), number) && number <= INT_MAX ? static_cast<int>(number) : 0;
}

bool DeviceLockFilterAndroidGraphicsDevice::Evaluate() const {
  const std::string& name = Device::Facts().graphicsName;
  int number = FirstNumber(name);
  return ToLower(name).find(ToLower(graphicsDeviceNameToMatch)) != std::string::npos &&
         deviceVersionRangeMin <= number && number <= deviceVersionRangeMax;
}

struct Family {
  const char* name;
  std::initializer_list<const char*> models;
};

static bool IsOneOf(const std::string& chip, std::initializer_list<Family> families) {
  auto has = [&](const char* word) { return chip.find(word) != std::string::npos; };
  return std::any_of(families.begin(), families.end(), [&](const Family& family) {
    return has(family.name) && std::any_of(family.models.begin(), family.models.end(), has);
  });
}

static bool IsFast(const std::string& chip) {
  return IsOneOf(chip, {{"Adreno", {"225", "230", "320", "330", "420"}},
                        {"SGX", {"544", "554"}},
                        {"G6", {"6100", "6200", "6230", "6400", "6430", "6630"}},
                        {"Tegra", {"3", "4"}}});
}

static bool IsSlow(const std::string& chip) {
  return IsOneOf(chip, {{"Adreno", {"130", "200", "203", "205", "220"}},
                        {"SGX", {"520", "530", "531", "535", "540", "545", "543"}},
                        {"Mali", {"55", "200", "300"}},
                        {"G6100", {""}},
                        {"Tegra 2", {""}}});
}

// --- By memory and screen

void DeviceLockFilterMemory::Fields(FieldVisitor& f) {
  f("excludeDevicesOverRAM", excludeDevicesOverRAM), f("graphicsDeviceFilter", graphicsDeviceFilter);
}

bool DeviceLockFilterMemory::Evaluate() const {
  return (graphicsDeviceFilter && graphicsDeviceFilter->Passed()) ||
         Device::Facts().memoryMegabytes < excludeDevicesOverRAM;
}

void DeviceLockFilterResolution::Fields(FieldVisitor& f) {
  f("excludeResolution", excludeResolution), f("graphicsDeviceFilter", graphicsDeviceFilter);
}

bool DeviceLockFilterResolution::Evaluate() const {
  if (graphicsDeviceFilter && !graphicsDeviceFilter->Passed()) return false;
  auto [low, high] = std::minmax({static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())});
  auto [lowest, highest] = std::minmax({excludeResolution.x, excludeResolution.y});
  return high > highest || low > lowest;
}

bool DeviceLockFilterNotch::Evaluate() const {
  const Vector2 free = Screen::SafeArea().Size();
  return free.x < static_cast<float>(Screen::Width()) || free.y < static_cast<float>(Screen::Height());
}

void DeviceLockFilterAndroid::Fields(FieldVisitor& f) {
  f("androidPass", androidPass), f("minimumCoresRequired", minimumCoresRequired);
  f("minimumRamRequired", minimumRamRequired), f("minimumTextureSizeSupport", minimumTextureSizeSupport);
  f("graphics", graphics), f("smallScreen", smallScreen);
}

bool DeviceLockFilterAndroid::Evaluate() const {
  const SystemFacts& facts = Device::Facts();
  if (!androidPass || facts.cores < minimumCoresRequired || facts.maxTextureSize < minimumTextureSizeSupport)
    return false;
  if (facts.memoryMegabytes + facts.graphicsMegabytes < minimumRamRequired) return false;
  if (smallScreen && (Screen::Dpi() <= 0 || static_cast<float>(Screen::Height()) / Screen::Dpi() >= 2.55f))
    return false;
  if (graphics == Graphics::Fast) return IsFast(facts.graphicsName);
  return graphics == Graphics::Any || !IsSlow(facts.graphicsName);
}

}  // namespace Toolkit
