#pragma once
// Sends events to the product-analytics service, each by itself.
#include <string>

#include "framework/base/AnalyticsService.h"

namespace MirelMixpanelBinding {

using MirelAnalytics::EventInfo;
using MirelAnalytics::SetInfo;

class IMixpanelPlatform {
 public:
  virtual ~IMixpanelPlatform() = default;
  virtual std::string MixpanelId() const = 0;
  virtual void RegisterSuperProperties(const EventInfo& superProperties) = 0;  // with every event from now on
  virtual void TrackEvent(const std::string& eventName, const EventInfo& properties) = 0;
  virtual void TimeEvent(
      const std::string& eventName) = 0;  // the next one of that name says how long it took
  // For services that keep events on the device; others do nothing.
  virtual void SetAlias(const std::string&, const std::string&) {}
  virtual void ArchiveEvents() {}
  virtual void EnableDebugMode() {}
  virtual void DisableDebugMode() {}
};

class DefaultMixpanelPlatform : public IMixpanelPlatform {
 public:
  DefaultMixpanelPlatform(std::string token, std::string distinctId, bool enableLogging);
  std::string MixpanelId() const override { return m_DistinctId; }
  void RegisterSuperProperties(const EventInfo& superProperties) override;
  void TrackEvent(const std::string& eventName, const EventInfo& properties) override;
  void TimeEvent(const std::string& eventName) override;
  // {0}: the event as Base64.
  static inline std::string Endpoint = "https://analytics.example.com/track/?data={0}";

 private:
  std::string m_Token, m_DistinctId;
  bool m_EnableLogging;
  EventInfo m_SuperProperties;
  std::map<std::string, double> m_Started;
};

}  // namespace MirelMixpanelBinding
