/*
 * Answers the questions of the view elements from localization, product info and stored
 * preferences, and carries out their clicks. Nothing is cached, so each call reads the state
 * afresh. Leaving for content goes through the services that the coordinator puts into
 * ParentsAreaConfig while the area is open.
 */
#include "framework/mirelparentsarea/DataProviders.h"

#include "engine/core/Text.h"
#include "engine/device/Preferences.h"
#include "framework/mirelanalytics/AnalyticsService.h"
#include "framework/mirellocalization/LocalizationUtil.h"
#include "framework/mirelparentsarea/ParentsAreaConfig.h"
#include "framework/mirelplatform/PlatformSettings.h"
#include "framework/mirelplatform/ProductInfo.h"

using namespace engine;
using MirelLocalization::LocalizationUtil;

namespace MirelParentsArea {

std::string PrimaryTextDataProvider::PrimaryText() const {
  if (!m_LocalizedStringDefinition) return {};
  return LocalizationUtil::GetString(m_LocalizedStringDefinition->Key(),
                                     m_LocalizedStringDefinition->DefaultValue());
}

std::string SettingsFooterTextDataProvider::PrimaryText() const {
  if (!m_LocalizedStringDefinition) return {};
  // Stays when there is no product info. With version 1.4 and build 27 the text gets "1.4 (27)".
  std::string version = "0.0 (0)";
  if (Ref<MirelPlatform::GooglePlayProductInfo> info =
          MirelPlatform::PlatformUtil::GetSettings<MirelPlatform::GooglePlayProductInfo>())
    version = Format("{0} ({1})", info->Version, info->Build);
  return LocalizationUtil::GetStringFormat(m_LocalizedStringDefinition->Key(),
                                           m_LocalizedStringDefinition->DefaultValue(), {version});
}

void NavigateToContentButtonDataProvider::OnClick() {
  MirelAnalytics::AnalyticsService::TrackEvent("Parents Area Result",
                                               {{"Action", std::string("Navigate to menu")},
                                                {"Tab", std::string("Home")},
                                                {"Menu module", m_Identifier}});
  ParentsAreaConfig::Current().NavigateToContent(m_Identifier);
}

bool BooleanPlayerPrefToggleDataProvider::IsOn() const {
  // The default is passed as 1 or 0, so a key that was never stored gives the default back.
  return m_PlayerPrefsKey.empty() ? m_DefaultValue
                                  : Preferences::GetInt(m_PlayerPrefsKey, m_DefaultValue) == 1;
}

void BooleanPlayerPrefToggleDataProvider::OnClick() {
  // With nothing stored and a default of true, the first click stores 0 and the next one 1.
  if (!m_PlayerPrefsKey.empty()) Preferences::SetInt(m_PlayerPrefsKey, !IsOn());
}

}  // namespace MirelParentsArea
