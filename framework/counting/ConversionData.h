#pragma once
// What the attribution service says of an installation: where it came from.
#include <map>
#include <string>

#include "engine/core/Fields.h"

namespace MirelAppsFlyerBinding {

struct ConversionDataJson {
  std::string click_time, af_status, clickid, cost_cents_usd, idfa, af_r, install_time, campaign,
      media_source, ts, af_click_lookback, orig_cost, http_referrer, af_dp;
  void Fields(engine::FieldVisitor& f);
};

class ConversionData {
 public:
  using Parameters = std::map<std::string, std::string>;
  explicit ConversionData(const std::string& conversionDataJson);  // what can't be read counts as organic
  const ConversionDataJson& Json() const { return m_Json; }
  bool IsOrganicInstall() const;

  // A link may hold the next one: the referrer's "action" is one of the service's own, with its parameters.
  const Parameters& HttpReferrerParameters() const { return m_HttpReferrerParameters; }
  const std::string& OneLinkInstallRaw() const { return m_OneLinkInstallRaw; }
  const Parameters& OneLinkInstallParameters() const { return m_OneLinkInstallParameters; }
  const Parameters& DeepLinkParameters() const { return m_DeepLinkParameters; }
  Parameters GetUrlParametersFromData(bool includeHttpReferrerParameters) const;

 private:
  ConversionDataJson m_Json;
  std::string m_OneLinkInstallRaw;
  Parameters m_HttpReferrerParameters, m_OneLinkInstallParameters, m_DeepLinkParameters;
};

}  // namespace MirelAppsFlyerBinding
