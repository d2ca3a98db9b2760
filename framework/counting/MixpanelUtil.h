/*
 * Joins the settings' switch, a static front and the tracker through which the analytics service
 * reaches it. Making a MixpanelAnalyticsTracker initializes MixpanelUtil, and the tracker's calls
 * then pass straight through. The state is static, so trackers share one platform and one set of
 * properties; it outlives them and ends with Shutdown.
 */
#pragma once
// Everything that the app reports reaches the product-analytics service through here, if the platform's
// settings say so. Without them nothing is made, kept or sent.
#include <memory>

#include "engine/core/Fields.h"
#include "engine/scene/Component.h"
#include "framework/counting/MixpanelPlatform.h"

namespace MirelMixpanelBinding {

// Development and Production both send; they differ in the token that MixpanelToken picks.
enum class AnalyticsMode { Disabled, Development, Production };

// On the platform's settings template.
class MixpanelAnalyticsOptions : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_Mode", m_Mode); }
  static AnalyticsMode Mode();

 private:
  // Holds when the component is there but its settings name no mode.
  AnalyticsMode m_Mode = AnalyticsMode::Development;
};

struct MixpanelConstants {
  static constexpr const char *TokenDebug = "00000000000000000000000000000000",
                              *TokenRelease = "00000000000000000000000000000001";
  // These texts are the event names themselves, so a changed one counts as a different event.
  static constexpr const char *EventForParentsClicksHomeScreenIcon = "For Parents - Clicked on Home Screen",
                              *EventXPromoClicksHomeScreenIcon = "X-Promo - Clicks Home Screen Icon",
                              *EventXPromoImpressionIconOnHomeScreen =
                                  "X-Promo - Impression Icon on Home Screen";
};

class MixpanelUtil {
 public:
  static void Initialize();
  // Asks the settings at each call and not whether a platform exists: it can be true before
  // Initialize and after Shutdown.
  static bool IsEnabled() { return MixpanelAnalyticsOptions::Mode() != AnalyticsMode::Disabled; }
  static const char* MixpanelToken();  // none: disabled
  static std::string MixpanelId();
  static void TrackEvent(const std::string& eventName, const EventInfo& properties);
  static void TimeEvent(const std::string& eventName);
  static void SetProperty(const std::string& key, const MirelAnalytics::EventValue& value);
  static void SetAlias(const std::string& alias, const std::string& original);
  static void ArchiveEvents();
  static void EnableDebugMode();
  static void DisableDebugMode();
  // Refers to the live collection, which SetProperty changes and Shutdown empties; copy it to keep
  // a state.
  static const EventInfo& SuperProperties() { return superProperties_; }
  static void Shutdown();  // before another run in the same process

 private:
  static void BuildSuperProperties();
  static inline std::unique_ptr<IMixpanelPlatform> platform_;
  // The full set, from which the platform is given a fresh copy after a change.
  static inline EventInfo superProperties_;
};

class MixpanelAnalyticsTracker : public MirelAnalytics::IAnalyticsTracker {
 public:
  // With the mode Disabled a tracker can still be made; its calls then do nothing.
  MixpanelAnalyticsTracker() { MixpanelUtil::Initialize(); }
  void TrackEvent(const std::string& eventName, const EventInfo& eventInfo) override {
    MixpanelUtil::TrackEvent(eventName, eventInfo);
  }
  void TimeEvent(const std::string& eventName) override { MixpanelUtil::TimeEvent(eventName); }
  void SetProperty(const std::string& propertyName, const MirelAnalytics::EventValue& value) override {
    MixpanelUtil::SetProperty(propertyName, value);
  }
};

}  // namespace MirelMixpanelBinding
