#pragma once
// When a promotion may be shown. Rules are assets: content sets them, and several promotions may share one.
#include <string>
#include <vector>

#include "engine/core/Routine.h"
#include "engine/scene/Asset.h"
#include "framework/delivery/platform/Platform.h"

namespace MirelProductPromo {

class IProductPromoRule : public engine::Asset {
 public:
  bool IsAllowed() const { return m_IsAllowed; }  // as it was judged last
  void EvaluateNow() { m_IsAllowed = Judge(); }
  // For rules that need their time.
  virtual engine::Routine Evaluate() {
    EvaluateNow();
    co_return;
  }

 protected:
  virtual bool Judge() = 0;

 private:
  bool m_IsAllowed = false;
};

// Nothing can be bought here: nobody is a subscriber.
class BundleSubscriptionProductPromoRule : public IProductPromoRule {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_InvertRule", m_InvertRule); }

 protected:
  bool Judge() override { return m_InvertRule; }

 private:
  bool m_InvertRule = false;
};

// For some time after somebody has subscribed: for nobody, as above.
class DurationAfterSubscriptionPurchaseProductPromoRule : public IProductPromoRule {
 public:
  enum class TimeUnit { None, Day, Week, Month, Year, Minute };
  void Fields(engine::FieldVisitor& f) override { f("m_Duration", m_Duration); }

 protected:
  bool Judge() override { return false; }

 private:
  struct TimeSpan {
    TimeUnit Unit = TimeUnit::None;
    int Value = 0;
    void Fields(engine::FieldVisitor& f) { f("Unit", Unit), f("Value", Value); }
  };
  TimeSpan m_Duration;
};

class DateReachedProductPromoRule : public IProductPromoRule {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_StartDate", m_StartDate); }

 protected:
  bool Judge() override;  // never with a date that can't be read

 private:
  std::string m_StartDate;
};

class OnlineOnlyProductPromoRule : public IProductPromoRule {
 protected:
  bool Judge() override;
};

class PlatformProductPromoRule : public IProductPromoRule {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_AvailablePlatforms", m_AvailablePlatforms); }

 protected:
  bool Judge() override;

 private:
  std::vector<MirelPlatform::Platform> m_AvailablePlatforms;
};

class RegionRestrictedProductPromoRule : public IProductPromoRule {
 public:
  enum class RegionMode { WhiteListed, BlackListed };
  void Fields(engine::FieldVisitor& f) override {
    f("m_RegionMode", m_RegionMode), f("m_RegionCodes", m_RegionCodes);
    f("m_RawRegionalCodes", m_RawRegionalCodes);
  }
  void OnLoaded() override;

 protected:
  bool Judge() override;  // never without codes

 private:
  RegionMode m_RegionMode = RegionMode::WhiteListed;
  std::vector<std::string> m_RegionCodes;
  std::string m_RawRegionalCodes;  // pasted, one a line: they replace the list
};

class AreAllAvailableAppsInstalledRule : public IProductPromoRule {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_IsInverted", m_IsInverted); }

 protected:
  bool Judge() override;

 private:
  bool m_IsInverted = false;
};

}  // namespace MirelProductPromo
