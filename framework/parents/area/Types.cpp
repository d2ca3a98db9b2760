#include "engine/core/Type.h"
#include "framework/parents/area/Animations.h"
#include "framework/parents/area/DataProviders.h"
#include "framework/parents/area/FeatureFlags.h"
#include "framework/parents/area/HomeModules.h"
#include "framework/parents/area/ParentsAreaButtonController.h"
#include "framework/parents/area/ParentsAreaConfig.h"
#include "framework/parents/area/ParentsAreaEvents.h"
#include "framework/parents/area/ParentsAreaView.h"
#include "framework/parents/area/ViewElements.h"
#include "framework/parents/area/otherapps/BundleApps.h"
#include "framework/parents/area/otherapps/PortfolioProviders.h"
#include "framework/parents/area/settings/AccountSettings.h"
#include "framework/parents/area/settings/SettingsProviders.h"
#include "framework/parents/area/toys/ContentDownloadList.h"
#include "framework/parents/area/toys/ContentTexts.h"

using engine::Types;

TYPES {
  using namespace MirelParentsArea;
  Types::Add<AccountSignedInFeatureFlag>("MirelParentsArea.AccountSignedInFeatureFlag");
  Types::Add<BannerPriorityDataProvider>("MirelParentsArea.BannerPriorityDataProvider");
  Types::Add<BannerViewElement>("MirelParentsArea.BannerViewElement");
  Types::Add<BooleanPlayerPrefToggleDataProvider>("MirelParentsArea.BooleanPlayerPrefToggleDataProvider");
  Types::Add<BooleanPlayerPrefsFeatureFlag>("MirelParentsArea.BooleanPlayerPrefsFeatureFlag");
  Types::Add<ButtonHighlightColorDataProvider>("MirelParentsArea.ButtonHighlightColorDataProvider");
  Types::Add<CharacterPopUpDataProvider>("MirelParentsArea.CharacterPopUpDataProvider");
  Types::Add<CharacterPopUpModule>("MirelParentsArea.CharacterPopUpModule");
  Types::Add<CharacterPopUpViewElement>("MirelParentsArea.CharacterPopUpViewElement");
  Types::Add<CircularProgressBarComponent>("MirelParentsArea.CircularProgressBarComponent");
  Types::Add<ColorDataProvider>("MirelParentsArea.ColorDataProvider");
  Types::Add<ConfigElement>("MirelParentsArea.ConfigElement");
  Types::Add<ContactUsButtonDataProvider>("MirelParentsArea.ContactUsButtonDataProvider");
  Types::Add<ContentDownloadListModule>("MirelParentsArea.ContentDownloadListModule");
  Types::Add<ContentDownloadViewElement>("MirelParentsArea.ContentDownloadViewElement");
  Types::Add<ContentFooterAllContentRevealedContentTextDataProvider>(
      "MirelParentsArea.ContentFooterAllContentRevealedContentTextDataProvider");
  Types::Add<ContentFooterAllContentRevealedDownloadsTextDataProvider>(
      "MirelParentsArea.ContentFooterAllContentRevealedDownloadsTextDataProvider");
  Types::Add<ContentFooterAllContentRevealedViewElement>(
      "MirelParentsArea.ContentFooterAllContentRevealedViewElement");
  Types::Add<ContentProgressiveDisclosureListModule>(
      "MirelParentsArea.ContentProgressiveDisclosureListModule");
  Types::Add<DateRestrictionFeatureFlag>("MirelParentsArea.DateRestrictionFeatureFlag");
  Types::Add<DeepLinkDataProvider>("MirelParentsArea.DeepLinkDataProvider");
  Types::Add<DownloadOverWifiOnlyToggleDataProvider>(
      "MirelParentsArea.DownloadOverWifiOnlyToggleDataProvider");
  Types::Add<DownloadedContentCountChangedReceiver>("MirelParentsArea.DownloadedContentCountChangedReceiver");
  Types::Add<DropdownListOptionComponent>("MirelParentsArea.DropdownListOptionComponent");
  Types::Add<DropdownSelectedTextColorDataProvider>("MirelParentsArea.DropdownSelectedTextColorDataProvider");
  Types::Add<EventSender>("MirelParentsArea.EventSender");
  Types::Add<EventSenderProxy>("MirelParentsArea.EventSenderProxy");
  Types::Add<GraphicViewElement>("MirelParentsArea.GraphicViewElement");
  Types::Add<HeaderAnimationBaseComponent>("MirelParentsArea.HeaderAnimationBaseComponent");
  Types::Add<HeaderButtonViewElement>("MirelParentsArea.HeaderButtonViewElement");
  Types::Add<HomeBannerModule>("MirelParentsArea.HomeBannerModule");
  Types::Add<LanguageDropdownDataProvider>("MirelParentsArea.LanguageDropdownDataProvider");
  Types::Add<MeshGraphicDataProvider>("MirelParentsArea.MeshGraphicDataProvider");
  Types::Add<NavigateToContentButtonDataProvider>("MirelParentsArea.NavigateToContentButtonDataProvider");
  Types::Add<OffsetDataProvider>("MirelParentsArea.OffsetDataProvider");
  Types::Add<ParentsAreaButtonController>("MirelParentsArea.ParentsAreaButtonController");
  Types::Add<ParentsAreaConfig>("MirelParentsArea.ParentsAreaConfig");
  Types::Add<ParentsAreaView>("MirelParentsArea.ParentsAreaView");
  Types::Add<PermissionToggleDataProvider>("MirelParentsArea.PermissionToggleDataProvider");
  Types::Add<PlatformFeatureFlag>("MirelParentsArea.PlatformFeatureFlag");
  Types::Add<PlayerPrefDropdownDataProvider>("MirelParentsArea.PlayerPrefDropdownDataProvider");
  Types::Add<PrimaryTextColorDataProvider>("MirelParentsArea.PrimaryTextColorDataProvider");
  Types::Add<PrimaryTextDataProvider>("MirelParentsArea.PrimaryTextDataProvider");
  Types::Add<ProgressiveDisclosureContentExistsFeatureFlag>(
      "MirelParentsArea.ProgressiveDisclosureContentExistsFeatureFlag");
  Types::Add<ProgressiveDisclosureMoreInfoButtonDataProvider>(
      "MirelParentsArea.ProgressiveDisclosureMoreInfoButtonDataProvider");
  Types::Add<RemoveDownloadComponent>("MirelParentsArea.RemoveDownloadComponent");
  Types::Add<RequestAccountDeletionButtonDataProvider>(
      "MirelParentsArea.RequestAccountDeletionButtonDataProvider");
  Types::Add<ReviewUsButtonDataProvider>("MirelParentsArea.ReviewUsButtonDataProvider");
  Types::Add<ReviewUsFeatureFlag>("MirelParentsArea.ReviewUsFeatureFlag");
  Types::Add<SecondaryTextColorDataProvider>("MirelParentsArea.SecondaryTextColorDataProvider");
  Types::Add<SecondaryTextDataProvider>("MirelParentsArea.SecondaryTextDataProvider");
  Types::Add<SettingsAccountCreateAccountButtonDataProvider>(
      "MirelParentsArea.SettingsAccountCreateAccountButtonDataProvider");
  Types::Add<SettingsAccountEmailAddressDataProvider>(
      "MirelParentsArea.SettingsAccountEmailAddressDataProvider");
  Types::Add<SettingsAccountPasswordDataProvider>("MirelParentsArea.SettingsAccountPasswordDataProvider");
  Types::Add<SettingsAccountSignInButtonDataProvider>(
      "MirelParentsArea.SettingsAccountSignInButtonDataProvider");
  Types::Add<SettingsAccountSignOutButtonDataProvider>(
      "MirelParentsArea.SettingsAccountSignOutButtonDataProvider");
  Types::Add<SettingsAccountUpdateEmailButtonDataProvider>(
      "MirelParentsArea.SettingsAccountUpdateEmailButtonDataProvider");
  Types::Add<SettingsAccountUpdatePasswordButtonDataProvider>(
      "MirelParentsArea.SettingsAccountUpdatePasswordButtonDataProvider");
  Types::Add<SettingsFooterTextDataProvider>("MirelParentsArea.SettingsFooterTextDataProvider");
  Types::Add<ShowBundlePromosToggleDataProvider>("MirelParentsArea.ShowBundlePromosToggleDataProvider");
  Types::Add<SpriteGraphicDataProvider>("MirelParentsArea.SpriteGraphicDataProvider");
  Types::Add<StringDropdownViewElement>("MirelParentsArea.StringDropdownViewElement");
  Types::Add<TabButtonDataProvider>("MirelParentsArea.TabButtonDataProvider");
  Types::Add<TabScrollRectComponent>("MirelParentsArea.TabScrollRectComponent");
  Types::Add<TabViewElement>("MirelParentsArea.TabViewElement");
  Types::Add<TabViewElementAnimation>("MirelParentsArea.TabViewElementAnimation");
  Types::Add<TextButtonViewElement>("MirelParentsArea.TextButtonViewElement");
  Types::Add<TextUnderlineColorDataProvider>("MirelParentsArea.TextUnderlineColorDataProvider");
  Types::Add<TextViewElement>("MirelParentsArea.TextViewElement");
  Types::Add<ToggleViewElement>("MirelParentsArea.ToggleViewElement");
  Types::Add<UrlButtonDataProvider>("MirelParentsArea.UrlButtonDataProvider");
  Types::Add<BundleAppDataProvider>("MirelParentsArea.BundleAppDataProvider");
  Types::Add<BundleAppIOSOnlyDataProvider>("MirelParentsArea.BundleAppIOSOnlyDataProvider");
  Types::Add<BundleAppListViewElement>("MirelParentsArea.BundleAppListViewElement");
  Types::Add<DownloadedAppStateChangedReceiver>("MirelParentsArea.DownloadedAppStateChangedReceiver");
  Types::Add<PortfolioPrimaryTextDataProvider>("MirelParentsArea.PortfolioPrimaryTextDataProvider");
  Types::Add<PortfolioSecondaryTextDataProvider>("MirelParentsArea.PortfolioSecondaryTextDataProvider");
  Types::Add<PortfolioRuleValidationFeatureFlag>("MirelParentsArea.PortfolioRuleValidationFeatureFlag");
  Types::Add<InviteFriendsButtonDataProvider>("MirelParentsArea.InviteFriendsButtonDataProvider");
}
