/*
 * Shifts system_clock time points by one constant to get whole seconds and back; FromDate and
 * ToDate undo each other, except for the fraction of a second that duration_cast drops.
 */
#pragma once
// Seconds since the beginning of the year 1, UTC.
#include <chrono>
#include <cstdint>

namespace Jiggum {

class Timestamp {
 public:
  using Clock = std::chrono::system_clock;
  static int64_t FromDate(Clock::time_point date) {
    return kYear1970 + std::chrono::duration_cast<std::chrono::seconds>(date.time_since_epoch()).count();
  }
  static Clock::time_point ToDate(int64_t timestamp) {
    return Clock::time_point(std::chrono::seconds(timestamp - kYear1970));
  }
  static int64_t Now() { return FromDate(Clock::now()); }

 private:
  static constexpr int64_t kYear1970 = 62135596800;
};

}  // namespace Jiggum
