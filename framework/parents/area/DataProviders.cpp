/*
 * Makes the texts and carries out the clicks of elements in the parents' area. Texts come from a
 * localized definition, with a name or the app's version filled in where one is wanted. Clicks go
 * on to ParentsAreaConfig, to an address outside of the app or to the share service, and most are
 * reported to StoreAnalytics first.
 */
#include "framework/parents/area/DataProviders.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/device/Application.h"
#include "engine/device/Preferences.h"
#include "framework/delivery/platform/PlatformSettings.h"
#include "framework/delivery/platform/ProductInfo.h"
#include "framework/device/otherapps/MirelInternalStoreUtil.h"
#include "framework/parents/area/ParentsAreaConfig.h"
#include "framework/parents/area/toys/ContentModel.h"
#include "framework/parents/flows/services/SocialShareCoordinator.h"
#include "framework/parents/flows/services/StoreAnalytics.h"
#include "framework/parents/screens/texts/TextUtil.h"
#include "framework/texts/LocalizationUtil.h"

using namespace engine;
using MirelLocalization::LocalizationUtil;
using MirelStore::StoreAnalytics;

namespace MirelParentsArea {

std::string LocalizeText(const Ref<LocalizedStringDefinition>& definition) {
  return MirelStore::TextUtil::TextOf(definition);
}

static Ref<MirelPlatform::GooglePlayProductInfo> Product() {
  return MirelPlatform::PlatformUtil::GetSettings<MirelPlatform::GooglePlayProductInfo>();
}

// PrimaryText of the base class gets here through the virtual call.
std::string SettingsFooterTextDataProvider::LocalizeText() const {
  if (!m_LocalizedStringDefinition) return {};
  auto info = Product();
  // Version 2.1 and build 34 give "2.1 (34)". That is passed as one value, so the localized text
  // needs only {0}. The zeros keep the sentence whole when there is no product info.
  std::string version = info ? Format("{0} ({1})", info->Version, info->Build) : "0.0 (0)";
  return LocalizationUtil::GetStringFormat(m_LocalizedStringDefinition->Key(),
                                           m_LocalizedStringDefinition->DefaultValue(), {version});
}

// --- Deeds

void NavigateToContentButtonDataProvider::Fields(FieldVisitor& f) {
  f("m_Identifier", m_Identifier), f("m_DisplayName", m_DisplayName);
  f("m_LocalizedStringDefinition", m_LocalizedStringDefinition);
}

// With the text "Play {0}" and the display name Farm this gives "Play Farm".
std::string NavigateToContentButtonDataProvider::PrimaryText() const {
  if (!m_LocalizedStringDefinition) return m_DisplayName;
  return LocalizationUtil::GetStringFormat(m_LocalizedStringDefinition->Key(),
                                           m_LocalizedStringDefinition->DefaultValue(), {m_DisplayName});
}

void NavigateToContentButtonDataProvider::OnClick() {
  // The identifier is both reported and opened, so changing it in the content also changes the
  // name under which the taps are counted.
  StoreAnalytics::TrackEvent(StoreAnalytics::ParentsAreaResult, {{"Action", std::string("Navigate to menu")},
                                                                 {"Tab", std::string("Home")},
                                                                 {"Menu module", m_Identifier}});
  ParentsAreaConfig::Current().NavigateToContent(m_Identifier);
}

void TabButtonDataProvider::OnClick() { ParentsAreaConfig::Current().SwitchTab(m_ParentsAreaTab); }

void UrlButtonDataProvider::OnClick() {
  // Both warnings name the owner, so that the element can be found in the content. In neither case
  // is anything tracked or opened.
  std::string which = "UrlButtonItemDataProvider on (" + OwnerName() + ") is ";
  if (!m_UrlDefinition) {
    Log::Warning(which + "missing a UrlDefinition");
  } else if (m_UrlDefinition->Url().empty()) {
    Log::Warning(which + "using (" + m_UrlDefinition->Name() +
                 ") UrlDefinition which is missing a valid Url");
  } else {
    StoreAnalytics::TrackEvent(StoreAnalytics::ParentsAreaLink,
                               {{"Link", m_UrlDefinition->AnalyticLinkName()}});
    Application::OpenAddress(m_UrlDefinition->Url());
  }
}

void InviteFriendsButtonDataProvider::OnClick() {
  using MirelStore::StoreAnalytics;
  // Sent before sharing starts, so it counts taps, not invitations that went out.
  StoreAnalytics::TrackEvent(StoreAnalytics::ParentsAreaLink, {{"Link", "Invite Friends"}, {"Tab", "Hello"}});
  MirelStore::SocialShareCoordinator::SocialShare("ShareNoReward", false, {}, "", m_ShareInviteOneLinkId);
}

void ReviewUsButtonDataProvider::OnClick() {
  // Records the tap, not a review: ReviewUsFeatureFlag is on only while this value is 0, so the 1
  // turns it off. It is saved before the page opens, since the app may then go to the background
  // and be ended there. Without a model the page opens all the same.
  if (IProjectContentModel* model = ParentsAreaConfig::ContentModel()) {
    Preferences::SetInt(model->HasShownReviewUsKey(), 1);
    Preferences::Save();
  } else {
    Log::Warning(
        "Missing IProjectContentModelDataProvider in the config in order to set the playerpref value");
  }
  // Without product info the running app's own identifier leads to the page.
  auto info = Product();
  Application::OpenAddress(MirelInternalStore::MirelInternalStoreUtil::PageOf(
      info ? info->Identifier : Application::Who().identifier));
}

}  // namespace MirelParentsArea
