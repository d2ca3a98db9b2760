#pragma once
// The menu's clock. A developer can move it and watch modules come and go. Date-times are milliseconds since
// 1970 of what a clock shows, here or in Greenwich.
#include <cstdint>
#include <memory>

#include "framework/base/values/DateTimeUtil.h"

namespace VornaletBundle {

class IDateTimeProvider {
 public:
  virtual ~IDateTimeProvider() = default;
  virtual int64_t Now() const = 0;
  virtual void SetNow(int64_t now) = 0;
  virtual int64_t UtcNow() const = 0;
  virtual void SetUtcNow(int64_t utcNow) = 0;
};

// The device's clock, which can't be set.
class SystemDateTimeProvider : public IDateTimeProvider {
 public:
  int64_t Now() const override;
  void SetNow(int64_t) override {}
  int64_t UtcNow() const override;
  void SetUtcNow(int64_t) override {}
};

// Stands still at the time that it was set to.
class CustomDateTimeProvider : public IDateTimeProvider {
 public:
  int64_t Now() const override { return m_Now; }
  void SetNow(int64_t now) override { m_Now = now; }
  int64_t UtcNow() const override;
  void SetUtcNow(int64_t utcNow) override;

 private:
  int64_t m_Now = MirelUtils::DateTimeUtil::MinValue;
};

class DateTimeProvider {
 public:
  static IDateTimeProvider& CurrentProvider();  // the system's unless another one was set
  static void SetProvider(std::unique_ptr<IDateTimeProvider> provider);
  // A provider of that kind that is there already goes on.
  static void UseSystem();
  static void UseCustom();

  static int64_t Now() { return CurrentProvider().Now(); }
  static void SetNow(int64_t now) { CurrentProvider().SetNow(now); }
  static int64_t UtcNow() { return CurrentProvider().UtcNow(); }
  static void SetUtcNow(int64_t utcNow) { CurrentProvider().SetUtcNow(utcNow); }
};

}  // namespace VornaletBundle
