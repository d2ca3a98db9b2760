/*
 * Holds the one provider that the menu's time comes from, and the two kinds of it. The system's
 * kind reads UTC and adds the zone; the custom kind stores local time and takes the zone off for
 * UTC. The static calls go through CurrentProvider, which makes the system's kind when there is
 * none.
 */
#include "app/menu/library/DateTimeProvider.h"

#include "engine/core/Time.h"

using MirelUtils::DateTimeUtil;

namespace VornaletBundle {

// How far the clock on the wall is ahead of Greenwich.
static int64_t ZoneOffset() {
  constexpr int64_t kMinute = 60'000;
  return (DateTimeUtil::Now() - DateTimeUtil::UtcNow() + kMinute / 2) / kMinute * kMinute;
}

int64_t SystemDateTimeProvider::Now() const { return UtcNow() + ZoneOffset(); }
int64_t SystemDateTimeProvider::UtcNow() const { return engine::Clock::UtcMilliseconds(); }

int64_t CustomDateTimeProvider::UtcNow() const { return m_Now - ZoneOffset(); }
void CustomDateTimeProvider::SetUtcNow(int64_t utcNow) { m_Now = utcNow + ZoneOffset(); }

static std::unique_ptr<IDateTimeProvider> current;

template <class Provider>
static void Use() {
  // An empty pointer casts to null as well, so the first use makes one.
  if (!dynamic_cast<Provider*>(current.get())) current = std::make_unique<Provider>();
}

IDateTimeProvider& DateTimeProvider::CurrentProvider() {
  if (!current) UseSystem();
  return *current;
}
void DateTimeProvider::SetProvider(std::unique_ptr<IDateTimeProvider> provider) {
  // Destroys the old provider, so a reference from CurrentProvider mustn't be kept across this.
  // After a null one the next call brings the system's back.
  current = std::move(provider);
}
void DateTimeProvider::UseSystem() { Use<SystemDateTimeProvider>(); }
void DateTimeProvider::UseCustom() { Use<CustomDateTimeProvider>(); }

}  // namespace VornaletBundle
