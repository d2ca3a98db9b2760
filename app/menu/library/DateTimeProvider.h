#pragma once
// The menu's clock. A developer can move it and watch modules come and go.
#include <cstdint>

namespace VornaletBundle {

class DateTimeProvider {
 public:
  static int64_t UtcNow();  // milliseconds since 1970
  static void UseSystem();
  static void UseCustom(int64_t utcNow);  // stands still
  static bool IsCustom();
};

}  // namespace VornaletBundle
