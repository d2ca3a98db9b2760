/*
 * Turns the attribution answer into fields and three parameter maps, following links that sit
 * inside links. The constructor does this in one pass: http_referrer is split first, its "action"
 * is split as a further link, and af_dp comes last, since it may have to be taken from one of the
 * other two. The public methods here only read the result.
 */
#include "framework/counting/ConversionData.h"

#include "engine/core/Text.h"
#include "framework/base/values/HttpUtility.h"
#include "framework/base/values/JsonConvert.h"

using namespace engine;

namespace MirelAppsFlyerBinding {

void ConversionDataJson::Fields(FieldVisitor& f) {
  f("click_time", click_time), f("af_status", af_status), f("clickid", clickid);
  f("cost_cents_usd", cost_cents_usd), f("idfa", idfa), f("af_r", af_r), f("install_time", install_time);
  f("campaign", campaign), f("media_source", media_source), f("ts", ts);
  f("af_click_lookback", af_click_lookback), f("orig_cost", orig_cost);
  f("http_referrer", http_referrer), f("af_dp", af_dp);
}

// Up to the first pair that makes no sense.
static ConversionData::Parameters ParametersOf(const std::string& url) {
  ConversionData::Parameters parameters;
  size_t query = url.find('?');
  if (url.find(':') == std::string::npos || query == std::string::npos) return parameters;
  std::string text = url.substr(query, url.find('#', query) - query);
  MirelUtils::NameValueCollection pairs = MirelUtils::HttpUtility::ParseQueryString(text);
  // Names are kept in lower case. One that is already there fails to insert and ends the loop, so
  // the first value stays.
  for (const auto& item : pairs.Items())
    if (!item.name || !parameters.emplace(ToLower(*item.name), item.value).second) break;
  return parameters;
}
static std::string ValueOf(const ConversionData::Parameters& parameters, const char* name) {
  auto found = parameters.find(name);
  return found == parameters.end() ? "" : found->second;
}

ConversionData::ConversionData(const std::string& conversionDataJson) {
  try {
    m_Json = MirelUtils::JsonConvert::DeserializeObject<ConversionDataJson>(conversionDataJson);
  } catch (const std::exception&) {
    m_Json = {};
  }
  // Stands after the catch so that unreadable JSON and a missing status end alike.
  if (m_Json.af_status.empty()) m_Json.af_status = "Organic";
  m_HttpReferrerParameters = ParametersOf(m_Json.http_referrer);
  m_OneLinkInstallRaw = ValueOf(m_HttpReferrerParameters, "action");
  m_OneLinkInstallParameters = ParametersOf(m_OneLinkInstallRaw);
  for (const Parameters* source : {&m_HttpReferrerParameters, &m_OneLinkInstallParameters})
    if (m_Json.af_dp.empty()) m_Json.af_dp = ValueOf(*source, "af_dp");
  m_DeepLinkParameters = ParametersOf(m_Json.af_dp);
}

bool ConversionData::IsOrganicInstall() const { return ToLower(m_Json.af_status) == "organic"; }

ConversionData::Parameters ConversionData::GetUrlParametersFromData(
    bool includeHttpReferrerParameters) const {
  Parameters all = m_DeepLinkParameters;
  if (!includeHttpReferrerParameters) return all;
  // insert keeps existing keys, so the deep link wins: {a=1} with a referrer's {a=2, b=3} gives
  // a=1, b=3.
  all.insert(m_HttpReferrerParameters.begin(), m_HttpReferrerParameters.end());
  all.insert(m_OneLinkInstallParameters.begin(), m_OneLinkInstallParameters.end());
  return all;
}

}  // namespace MirelAppsFlyerBinding
