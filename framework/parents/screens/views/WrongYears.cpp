/*
 * Counts wrong answers and works out how long the gate stays shut. Count and end time live in the
 * preferences, so both outlast a restart.
 */
#include "framework/parents/screens/views/WrongYears.h"

#include <algorithm>

#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/device/Preferences.h"
#include "framework/parents/flows/settings/PlayerPrefsUtil.h"

using namespace engine;

namespace MirelStore {

static constexpr int kFree = 3, kMostDoublings = 6;
static constexpr int64_t kFirstWait = 60, kLongestWait = 3600;  // seconds

static std::string Key(const char* name) {
  return PlayerPrefsUtil::AppendPlayerPrefsPrefix(std::string("{0}.Store.ParentalLock.") + name);
}
static int64_t Now() { return Clock::UtcMilliseconds() / 1000; }

void WrongYears::Add() {
  const int count = Preferences::GetInt(Key("WrongYears")) + 1;
  Preferences::SetInt(Key("WrongYears"), count);
  if (count % kFree == 0) {
    // The 3rd wrong year gives 60 << 0 = 60 seconds, the 6th 120, the 18th 1920; from the 21st on
    // it is 60 << 6 = 3840.
    const int64_t wait = kFirstWait << std::min(count / kFree - 1, kMostDoublings);
    // Cut to 3600, because SecondsToWait answers 0 when more than that is left.
    Preferences::SetString(Key("ShutUntil"), std::to_string(Now() + std::min(wait, kLongestWait)));
  }
  Preferences::Save();
}

void WrongYears::Forget() {
  // ShutUntil is only written after a count, so this one key tells whether there is anything to
  // delete.
  if (!Preferences::Has(Key("WrongYears"))) return;
  Preferences::Delete(Key("WrongYears"));
  Preferences::Delete(Key("ShutUntil"));
  Preferences::Save();
}

// A clock that was set back doesn't make it longer than it can be.
int WrongYears::SecondsToWait() {
  int64_t until = 0;
  if (!ParseInt(Preferences::GetString(Key("ShutUntil")), until)) return 0;
  const int64_t left = until - Now();
  return left > kLongestWait ? 0 : static_cast<int>(std::max<int64_t>(0, left));
}

}  // namespace MirelStore
