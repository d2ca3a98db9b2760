#include "app/menu/library/DateTimeProvider.h"

#include <optional>

#include "engine/core/Time.h"

namespace VornaletBundle {

static std::optional<int64_t> custom;

int64_t DateTimeProvider::UtcNow() { return custom ? *custom : engine::Clock::UtcMilliseconds(); }
void DateTimeProvider::UseSystem() { custom.reset(); }
void DateTimeProvider::UseCustom(int64_t utcNow) { custom = utcNow; }
bool DateTimeProvider::IsCustom() { return custom.has_value(); }

}  // namespace VornaletBundle
