/*
 * Merges the standing properties with an event's own, and sends the resulting JSON as Base64
 * inside a request's address. RegisterSuperProperties and TimeEvent only store state in the
 * object; TrackEvent reads it and uses up the start time. Requests run as coroutines on a
 * Singleton object, so TrackEvent returns before the outcome is known, and that outcome goes to
 * the log alone.
 */
#include "framework/counting/MixpanelPlatform.h"

#include <nlohmann/json.hpp>

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/device/Preferences.h"
#include "engine/net/WebRequest.h"
#include "framework/base/objects/Singleton.h"
#include "framework/base/values/Hashes.h"
#include "framework/base/values/HttpUtility.h"
#include "framework/device/DeviceUtil.h"

using namespace engine;
using nlohmann::ordered_json;

namespace MirelMixpanelBinding {

namespace {

struct MixpanelCoroutineRunner : MirelCore::Singleton<MixpanelCoroutineRunner> {
  static constexpr const char* kObjectName = "Mixpanel Coroutines";
};

Routine Send(std::string address, bool isLogging) {
  auto request = std::make_shared<WebRequest>(address);
  request->SetTimeout(30);
  request->Send();
  co_await request;
  // A request can arrive and still fail: a body of "0", blanks aside, counts as an error.
  if (!request->Succeeded())
    Log::Warning("Error sending mixpanel event: " + request->Error());
  else if (std::string text = request->Text(); Trim(text) == "0")
    Log::Warning("Error on mixpanel processing event: " + text);
  else if (isLogging)
    Log::Info("Mixpanel processed event: " + text);
}

// Kept for installations whose device has no name of its own.
std::string OwnDistinctId() {
  static constexpr const char* kKey = "mixpanel_distinct_id";
  if (!Preferences::Has(kKey)) {
    std::string id;
    // Gives 32 hex digits and four dashes, 36 characters in all.
    for (int digits : {8, 4, 4, 4, 12}) {
      if (!id.empty()) id += '-';
      for (int i = 0; i < digits; ++i) id += "0123456789abcdef"[Random::Range(0, 16)];
    }
    Preferences::SetString(kKey, id);
    // Saved at once so that the next run finds the same id and doesn't look like another
    // installation.
    Preferences::Save();
  }
  return Preferences::GetString(kKey);
}

}  // namespace

DefaultMixpanelPlatform::DefaultMixpanelPlatform(std::string token, std::string distinctId,
                                                 bool enableLogging)
    : m_Token(std::move(token)),
      m_DistinctId(distinctId.empty() ? OwnDistinctId() : std::move(distinctId)),
      m_EnableLogging(enableLogging) {}

void DefaultMixpanelPlatform::RegisterSuperProperties(const EventInfo& superProperties) {
  using MirelDeviceInfo::DeviceUtil;
  // Replaces the whole set, which is why the three device entries are put in again each time.
  m_SuperProperties = superProperties;
  SetInfo(m_SuperProperties, "$model", DeviceUtil::DeviceModel());
  SetInfo(m_SuperProperties, "mp_device_model", DeviceUtil::DeviceModel());
  SetInfo(m_SuperProperties, "$os", DeviceUtil::DeviceInfoPlatform().OperatingSystem());
}

void DefaultMixpanelPlatform::TimeEvent(const std::string& eventName) {
  // A second call with the same name starts the clock anew.
  m_Started[eventName] = Time::RealtimeSinceStartup();
}

void DefaultMixpanelPlatform::TrackEvent(const std::string& eventName, const EventInfo& properties) {
  if (m_Token.empty())
    return Log::Error("Attempted to send an event without setting the Mixpanel.Token variable.");
  // What the event says itself goes before what holds for all.
  ordered_json all{{"distinct_id", m_DistinctId}, {"token", m_Token}};
  // The event's own come second and overwrite: Platform = A for all and Platform = B in the event
  // sends B. The two skipped names keep properties from replacing the identity or the token.
  for (const EventInfo* info : {&std::as_const(m_SuperProperties), &properties})
    for (const auto& [key, value] : *info)
      if (key != "distinct_id" && key != "token")
        std::visit([&, name = key](const auto& v) { all[name] = v; }, value);
  // extract removes the start time, so it serves one event: started at 10.0 and tracked at 12.5
  // gives 2.5, and the next of that name has no duration from here.
  if (auto started = m_Started.extract(eventName))
    all["$duration"] = Time::RealtimeSinceStartup() - started.mapped();
  std::string json = ordered_json{{"event", eventName}, {"properties", all}}.dump();
  if (m_EnableLogging) Log::Info("Sending mixpanel event: " + eventName);
  // Base64 may contain '+', '/' and '=', which a query would misread without the URL encoding.
  std::string data = MirelUtils::HttpUtility::UrlEncode(MirelStorage::Base64::Encode(json));
  // Without a runner the event is dropped, and its start time is already used up.
  if (auto runner = MixpanelCoroutineRunner::Instance())
    runner->StartRoutine(Send(Format(Endpoint, data), m_EnableLogging));
}

}  // namespace MirelMixpanelBinding
