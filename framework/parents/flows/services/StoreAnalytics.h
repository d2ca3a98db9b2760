/*
 * Passes events, properties and timings straight on to the analytics service, so that callers
 * depend on these few methods and not on the service itself. The names are kept as constants
 * beside them, which lets two screens report the same event without spelling it twice. Turning an
 * event's values into texts is a separate step: TrackEvent doesn't do it, so a caller who needs
 * texts must decorate the info first.
 */
#pragma once
// The one way by which the screens for parents report what happens, and the names that they use.
#include "framework/base/AnalyticsService.h"

namespace MirelStore {

// Has no state of its own, and so needs no set-up here before the first call.
class StoreAnalytics {
 public:
  using EventInfo = MirelAnalytics::EventInfo;
  // These texts are sent exactly as written, so changing one changes the name under which the
  // event is reported. As constants that point to literals, they can be used even while static
  // objects are still being built.
  static constexpr const char* ParentalLockImpression = "Store Parental Lock Impression";
  static constexpr const char* ParentalLockResult = "Store Parental Lock Result";
  static constexpr const char* AppUpdateResult = "Store App Update Result";
  static constexpr const char* GetStartedImpression = "Get Started Impression";
  static constexpr const char* GetStartedScreenResult = "Get Started Screen Result";
  static constexpr const char* LinkToPrivacyPolicy = "Store Link To Privacy Policy";
  static constexpr const char* LinkToTermsOfUse = "Store Link To Terms Of Use";
  static constexpr const char* CreateAccountResult = "Create Account Result";
  static constexpr const char* AccountExistsResult = "Account Exists Result";
  static constexpr const char* AccountSignInResult = "Account Sign In Result";
  static constexpr const char* AccountPasswordSignInResult = "Account Password Sign In Result";
  static constexpr const char* AccountOtpSignInResult = "Account OTP Sign In Result";
  static constexpr const char* AccountSsoResult = "Account SSO Result";
  static constexpr const char* ConfirmAccountImpression = "Confirm Account Impression";
  static constexpr const char* AccountResetPasswordResult = "Account Reset Password Result";
  static constexpr const char* NewAccountPitchResult = "New Account Pitch Result";
  static constexpr const char* AccountSignOutResult = "Account Sign Out Result";
  static constexpr const char* AccountContactUsResult = "Account Contact Us Result";
  static constexpr const char* AccountChangeEmailResult = "Account Change Email Result";
  static constexpr const char* AccountChangePasswordResult = "Account Change Password Result";
  static constexpr const char* ParentsAreaImpression = "Parents Area Impression";
  static constexpr const char* ParentsAreaLink = "Parents Area Link";
  static constexpr const char* ParentsAreaResult = "Parents Area Result";
  static constexpr const char* BundlesLaunchNotificationImpression = "Bundles Launch Notification Impression";

  // Names a property, not an event: it belongs with SetProperty.
  static constexpr const char* AccountIdProperty = "Ombrel Account Id";

  // Without a second argument the event goes out with an empty info.
  static void TrackEvent(const std::string& eventName, const EventInfo& eventInfo = {}) {
    MirelAnalytics::AnalyticsService::TrackEvent(eventName, eventInfo);
  }
  // The value is handed on with the type it has; nothing is made a text here.
  static void SetProperty(const std::string& propertyName, const MirelAnalytics::EventValue& value) {
    MirelAnalytics::AnalyticsService::SetProperty(propertyName, value);
  }
  static void TimeEvent(const std::string& eventName) {
    MirelAnalytics::AnalyticsService::TimeEvent(eventName);
  }
};

class StoreAnalyticsDecorator {
 public:
  // Every value as a text.
  static MirelAnalytics::EventInfo DecorateEventInfo(MirelAnalytics::EventInfo eventInfo) {
    // The loop binds by reference, so each new text lands in the map itself, while the keys stay
    // as they were. The map is this method's own parameter, taken by value, so a caller who passes
    // a variable keeps the original values. An empty info comes back empty.
    for (auto& [key, value] : eventInfo) value = MirelAnalytics::ToText(value);
    return eventInfo;
  }
};

}  // namespace MirelStore
