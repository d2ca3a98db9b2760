/*
 * Stores the UTC time when the app is paused and, when it resumes, measures how long it was away.
 * Past the limit in the settings, the navigation action runs first and the event follows.
 */
#include "framework/parents/flows/StoreSessionService.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/device/Preferences.h"
#include "framework/base/values/DateTimeUtil.h"
#include "framework/parents/flows/settings/StorePrefs.h"

using namespace engine;
using MirelUtils::DateTimeUtil;

namespace MirelStore {

void StoreSessionService::OnPause(bool paused) {
  if (paused) return SaveSessionTime();
  if (!CheckLastSessionInactivity()) return;
  SessionInactivityNavigateToSceneAction();
  OnExceededInactivityLimit();
}

// "12/21/2026 04:15:09"
void StoreSessionService::SaveSessionTime() {
  // The cuts rely on fixed positions: year at 0, month at 5, day at 8, and eight characters of
  // time from 11, which drops the final Z.
  std::string now = DateTimeUtil::ToString(DateTimeUtil::UtcNow());  // "2026-12-21 04:15:09Z"
  Preferences::SetString(LastKnownSessionTimeKey, now.substr(5, 2) + "/" + now.substr(8, 2) + "/" +
                                                      now.substr(0, 4) + " " + now.substr(11, 8));
  Preferences::Save();
}

bool StoreSessionService::CheckLastSessionInactivity() {
  Ref<StorePrefs> prefs = StorePrefs::Find();
  std::string text = Preferences::GetString(LastKnownSessionTimeKey);
  std::optional<int64_t> last = text.empty() ? std::nullopt : DateTimeUtil::TryParse(text);
  if (!prefs || !last) return false;
  double seconds = static_cast<double>(DateTimeUtil::UtcNow() - *last) / 1000;
  Log::Info(Format("[ StoreSessionService ] Inactivity time ({0:F0} s)", seconds));
  // With the entry gone, a second call returns false until the next pause stores a time.
  Preferences::Delete(LastKnownSessionTimeKey);
  // The limit itself is still allowed: 90000 ms away gives 90 s, which doesn't exceed a limit of
  // 90.
  return seconds > prefs->StoreBundlesAppsPrefs.SessionInactivityLimitInSeconds;
}

}  // namespace MirelStore
