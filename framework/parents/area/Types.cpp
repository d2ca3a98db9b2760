/*
 * Enters the component types of the parents' area in the engine's type registry with a single
 * Types::Add call. It creates no objects and sets no fields. The types belong together at run
 * time: a ConfigElement hands out its data providers, and the view elements ask it for them and
 * show the texts, colours, graphics and states they return. Event receivers and senders carry
 * changes between elements, as the rows of other apps do after a store page closes.
 */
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

namespace MirelParentsArea {

// AbstractViewElement and IBundleAppDownloadStateDataProvider are not in the list: both have pure
// virtual methods, so no object of them can exist, and concrete classes such as TextViewElement
// and BundleAppIOSOnlyDataProvider stand here instead. The plain struct
// DownloadedAppStateChangedEvent is absent too, while its receiver, a component, is named. The
// names are template arguments, so renaming or removing a class without changing this list stops
// the build. Forgetting to add a new one does not: the compiler has no way to notice it.
TYPES {
  Types::Add<
      AccountSignedInFeatureFlag, BannerPriorityDataProvider, BannerViewElement,
      BooleanPlayerPrefToggleDataProvider, BooleanPlayerPrefsFeatureFlag, ButtonHighlightColorDataProvider,
      CharacterPopUpDataProvider, CharacterPopUpModule, CharacterPopUpViewElement,
      CircularProgressBarComponent, ColorDataProvider, ConfigElement, ContactUsButtonDataProvider,
      ContentDownloadListModule, ContentDownloadViewElement,
      ContentFooterAllContentRevealedContentTextDataProvider,
      ContentFooterAllContentRevealedDownloadsTextDataProvider, ContentFooterAllContentRevealedViewElement,
      ContentProgressiveDisclosureListModule, DateRestrictionFeatureFlag, DeepLinkDataProvider,
      DownloadOverWifiOnlyToggleDataProvider, DownloadedContentCountChangedReceiver,
      DropdownListOptionComponent, DropdownSelectedTextColorDataProvider, EventSender, EventSenderProxy,
      GraphicViewElement, HeaderAnimationBaseComponent, HeaderButtonViewElement, HomeBannerModule,
      LanguageDropdownDataProvider, MeshGraphicDataProvider, NavigateToContentButtonDataProvider,
      OffsetDataProvider, ParentsAreaButtonController, ParentsAreaConfig, ParentsAreaView,
      PermissionToggleDataProvider, PlatformFeatureFlag, PlayerPrefDropdownDataProvider,
      PrimaryTextColorDataProvider, PrimaryTextDataProvider, ProgressiveDisclosureContentExistsFeatureFlag,
      ProgressiveDisclosureMoreInfoButtonDataProvider, RemoveDownloadComponent,
      RequestAccountDeletionButtonDataProvider, ReviewUsButtonDataProvider, ReviewUsFeatureFlag,
      SecondaryTextColorDataProvider, SecondaryTextDataProvider,
      SettingsAccountCreateAccountButtonDataProvider, SettingsAccountEmailAddressDataProvider,
      SettingsAccountPasswordDataProvider, SettingsAccountSignInButtonDataProvider,
      SettingsAccountSignOutButtonDataProvider, SettingsAccountUpdateEmailButtonDataProvider,
      SettingsAccountUpdatePasswordButtonDataProvider, SettingsFooterTextDataProvider,
      ShowBundlePromosToggleDataProvider, SpriteGraphicDataProvider, StringDropdownViewElement,
      TabButtonDataProvider, TabScrollRectComponent, TabViewElement, TabViewElementAnimation,
      TextButtonViewElement, TextUnderlineColorDataProvider, TextViewElement, ToggleViewElement,
      UrlButtonDataProvider, BundleAppDataProvider, BundleAppIOSOnlyDataProvider, BundleAppListViewElement,
      DownloadedAppStateChangedReceiver, PortfolioPrimaryTextDataProvider, PortfolioSecondaryTextDataProvider,
      PortfolioRuleValidationFeatureFlag, InviteFriendsButtonDataProvider, IsUserSignedInDataProvider>();
}

}  // namespace MirelParentsArea
