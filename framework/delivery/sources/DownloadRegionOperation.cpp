/*
 * Decides whether the device is in a restricted region, first by its own region code and, if that
 * doesn't settle it, by asking a web service. Start creates the operation and runs LookUp on the
 * given component. LookUp or ReadAnswer sets the result, Complete reports it and ends the waiting,
 * and the callback comes last. A result that is still Unknown at the end means that no usable
 * answer was found.
 */
#include "framework/delivery/sources/DownloadRegionOperation.h"

#include <algorithm>

#include "engine/content/Resources.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/net/WebRequest.h"
#include "engine/scene/Component.h"
#include "framework/base/AnalyticsService.h"
#include "framework/base/values/JsonConvert.h"

using namespace engine;

namespace MirelCore::DownloadRegion {

static constexpr int RequestsTimeoutInSeconds = 10;

std::shared_ptr<DownloadRegionOperation> DownloadRegionOperation::Start(Component* runner, int64_t expiresAt,
                                                                        Callback onComplete) {
  auto operation = std::make_shared<DownloadRegionOperation>();
  operation->m_ExpiresAt = expiresAt;
  // Set before the routine starts: LookUp can reach its end without waiting for anything, and a
  // later assignment would put Running over its Complete.
  operation->m_Status = runner ? OperationStatus::Running : OperationStatus::Complete;
  // The routine holds its own shared pointer, so the operation lives until the look-up ends even
  // if the caller drops it.
  if (runner) runner->StartRoutine(LookUp(operation, std::move(onComplete)));
  return operation;
}

bool DownloadRegionOperation::IsExpired() const {
  // A running look-up never counts as expired, so it isn't replaced halfway.
  return m_Status != OperationStatus::Running && m_ExpiresAt != 0 && m_ExpiresAt < Clock::UtcMilliseconds();
}

bool DownloadRegionOperation::IsRegionCodeInRestrictedRegion(const std::string& code) {
  if (code.empty())
    Log::Warning(
        "[DownloadRegionOperation] Could not get region code. Make sure that GetDeviceRegionCodeFunc is "
        "set.");
  return code == "CN" || code == "TW" || code == "HK" || code == "MO";
}

Routine DownloadRegionOperation::LookUp(std::shared_ptr<DownloadRegionOperation> self, Callback onComplete) {
  std::string regionCode = GetDeviceRegionCodeFunc(), message;
  int64_t responseCode = 0;
  Ref<IpApiPrefs_Generated> prefs = IpApiPrefs_Generated::Instance();
  // A restricted device code is final and needs no request. Any other code, even an empty one, is
  // not: a device set to "DE" whose answer says "HK" ends as Restricted.
  if (IsRegionCodeInRestrictedRegion(regionCode)) {
    self->m_Result = DownloadRegion::Restricted;
  } else if (!prefs || prefs->IpApiKey().empty()) {
    message = "Wrong ip-api key!";
  } else {
    auto request =
        std::make_shared<WebRequest>(prefs->Address() + "/json/?fields=16386&key=" + prefs->IpApiKey());
    request->SetTimeout(RequestsTimeoutInSeconds);
    request->AddHeader("Content-Type", "application/json");
    request->Send();
    co_await request;
    responseCode = request->Status();
    message = request->Succeeded() ? self->ReadAnswer(request->Text()) : request->Error();
  }
  // Comes before the callback, which therefore sees the final status and result.
  self->Complete(regionCode, message, responseCode);
  onComplete(*self);
}

namespace {
struct IpApiResponseJson {
  std::string status, countryCode;
  void Fields(FieldVisitor& f) { f("status", status), f("countryCode", countryCode); }
};
}  // namespace

std::string DownloadRegionOperation::ReadAnswer(const std::string& text) {
  try {
    const auto answer = MirelUtils::JsonConvert::DeserializeObject<IpApiResponseJson>(text);
    const std::string& country = answer.countryCode;
    // Any other status leaves the result Unknown. Success without a country counts as
    // NotRestricted; testing for empty first avoids the warning about the device's region code,
    // which would be misleading here.
    if (answer.status == "success")
      m_Result = !country.empty() && IsRegionCodeInRestrictedRegion(country) ? DownloadRegion::Restricted
                                                                             : DownloadRegion::NotRestricted;
    return text;
  } catch (const std::exception& error) {
    // Parsing fails before m_Result is touched, so it stays Unknown and the error text is what
    // gets reported.
    return error.what();
  }
}

void DownloadRegionOperation::Complete(const std::string& regionCode, const std::string& message,
                                       int64_t responseCode) {
  // The details are logged only for an undecided look-up, while the analytics event is sent for
  // each result.
  if (m_Result == DownloadRegion::Unknown) {
    Log::Info("[DownloadRegionOperation] Ip-Api Message: " + message);
    Log::Info(Format("[DownloadRegionOperation] Ip-Api ResponseCode: {0}", responseCode));
  }
  MirelAnalytics::AnalyticsService::TrackEvent(Event_DownloadRegion,
                                               {{"Result", std::string(NameOf(m_Result))},
                                                {"RegionCode", regionCode},
                                                {"IpApiTestMessage", message},
                                                {"IpApiTestResponseCode", responseCode}});
  Log::Info(std::string("[DownloadRegionOperation] Result: ") + NameOf(m_Result));
  // Last, since this is what makes KeepWaiting false and lets waiting routines go on.
  m_Status = OperationStatus::Complete;
}

Ref<IpApiPrefs_Generated> IpApiPrefs_Generated::Instance() {
  static Ref<IpApiPrefs_Generated> loaded;
  if (!loaded) loaded = Resources::Load<IpApiPrefs_Generated>("IpApiPrefs_Generated");
  if (!loaded)
    Log::Warning(
        "[IpApi] Could not load IpApiPrefs_Generated, so we will not have an api key for our requests. "
        "It belongs into the content's Resources.");
  return loaded;
}

}  // namespace MirelCore::DownloadRegion
