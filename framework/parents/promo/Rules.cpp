/*
 * Judges by date, network, platform, region or installed apps whether a promotion may be shown. A
 * Judge only answers for the moment it is called; EvaluateNow keeps that answer, and IsAllowed
 * repeats it until the next evaluation.
 */
#include "framework/parents/promo/Rules.h"

#include <algorithm>

#include "engine/core/Text.h"
#include "engine/device/Device.h"
#include "framework/base/values/DateTimeUtil.h"
#include "framework/delivery/platform/PlatformSettings.h"
#include "framework/device/DeviceUtil.h"
#include "framework/parents/promo/otherapps/StoreBundlesAppUtil.h"

namespace MirelProductPromo {

static bool Holds(const auto& list, const auto& value) {
  return std::find(list.begin(), list.end(), value) != list.end();
}

bool DateReachedProductPromoRule::Judge() {
  using MirelUtils::DateTimeUtil;
  auto start = DateTimeUtil::TryParse(m_StartDate);
  return start && DateTimeUtil::Now() >= *start;
}
bool OnlineOnlyProductPromoRule::Judge() { return engine::Device::Network() != engine::Network::kNone; }
bool PlatformProductPromoRule::Judge() {
  return Holds(m_AvailablePlatforms, MirelPlatform::PlatformUtil::ActivePlatform);
}
void RegionRestrictedProductPromoRule::OnLoaded() {
  // Without pasted text the list set in the content stays. Text of blank lines alone empties it,
  // and Judge then refuses in both modes.
  if (m_RawRegionalCodes.empty()) return;
  m_RegionCodes.clear();
  for (const std::string& line : engine::Split(m_RawRegionalCodes, '\n'))
    if (std::string code = engine::Trim(line); !code.empty()) m_RegionCodes.push_back(code);
}
bool RegionRestrictedProductPromoRule::Judge() {
  // With the codes DE and FR, a device in DE passes a white list (true == true) and fails a black
  // list (true == false).
  bool isListed = Holds(m_RegionCodes, MirelDeviceInfo::DeviceUtil::DeviceInfoPlatform().Region());
  return !m_RegionCodes.empty() && isListed == (m_RegionMode == RegionMode::WhiteListed);
}
bool AreAllAvailableAppsInstalledRule::Judge() {
  return MirelStore::StoreBundlesAppUtil::AreAllAvailableAppsInstalled() != m_IsInverted;
}

}  // namespace MirelProductPromo
