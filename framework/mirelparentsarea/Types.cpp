/*
 * Enters the concrete classes of the parents' area into the engine's type registry: view elements,
 * data providers, the configuration, the view, the button's controller and a feature flag. The
 * abstract interfaces, such as ITextDataProvider, are not entered; they are reached through the
 * components that implement them. The coordinator is missing from the list too, being no component
 * but an object held by shared pointers.
 */
#include "engine/core/Type.h"
#include "framework/mirelparentsarea/AccountSettings.h"
#include "framework/mirelparentsarea/DataProviders.h"
#include "framework/mirelparentsarea/LanguageDropdownDataProvider.h"
#include "framework/mirelparentsarea/ParentsAreaButtonController.h"
#include "framework/mirelparentsarea/ParentsAreaConfig.h"
#include "framework/mirelparentsarea/ParentsAreaView.h"
#include "framework/mirelparentsarea/ViewElements.h"

using engine::Types;

// The first sixteen entries are in alphabetical order, from the preference toggle to the toggle's
// view element; the account classes follow as a group of their own. DropdownOptionData needs no
// entry to be visited, since it is a plain struct with its own Fields method inside the language
// provider's list. A new provider has to implement the interface its view element asks for as well
// as being entered here: registration alone gives it a name, but a view element that finds no
// matching interface shows no text or ignores the click.
TYPES {
  Types::Add<MirelParentsArea::BooleanPlayerPrefToggleDataProvider>(
      "MirelParentsArea.BooleanPlayerPrefToggleDataProvider");
  Types::Add<MirelParentsArea::ConfigElement>("MirelParentsArea.ConfigElement");
  Types::Add<MirelParentsArea::DeepLinkDataProvider>("MirelParentsArea.DeepLinkDataProvider");
  Types::Add<MirelParentsArea::HeaderButtonViewElement>("MirelParentsArea.HeaderButtonViewElement");
  Types::Add<MirelParentsArea::LanguageDropdownDataProvider>("MirelParentsArea.LanguageDropdownDataProvider");
  Types::Add<MirelParentsArea::NavigateToContentButtonDataProvider>(
      "MirelParentsArea.NavigateToContentButtonDataProvider");
  Types::Add<MirelParentsArea::ParentsAreaButtonController>("MirelParentsArea.ParentsAreaButtonController");
  Types::Add<MirelParentsArea::ParentsAreaConfig>("MirelParentsArea.ParentsAreaConfig");
  Types::Add<MirelParentsArea::ParentsAreaView>("MirelParentsArea.ParentsAreaView");
  Types::Add<MirelParentsArea::PrimaryTextDataProvider>("MirelParentsArea.PrimaryTextDataProvider");
  Types::Add<MirelParentsArea::SettingsFooterTextDataProvider>(
      "MirelParentsArea.SettingsFooterTextDataProvider");
  Types::Add<MirelParentsArea::StringDropdownViewElement>("MirelParentsArea.StringDropdownViewElement");
  Types::Add<MirelParentsArea::TabViewElement>("MirelParentsArea.TabViewElement");
  Types::Add<MirelParentsArea::TextButtonViewElement>("MirelParentsArea.TextButtonViewElement");
  Types::Add<MirelParentsArea::TextViewElement>("MirelParentsArea.TextViewElement");
  Types::Add<MirelParentsArea::ToggleViewElement>("MirelParentsArea.ToggleViewElement");
  Types::Add<MirelParentsArea::ContactUsButtonDataProvider>("MirelParentsArea.ContactUsButtonDataProvider");
  Types::Add<MirelParentsArea::RequestAccountDeletionButtonDataProvider>(
      "MirelParentsArea.RequestAccountDeletionButtonDataProvider");
  Types::Add<MirelParentsArea::SettingsAccountCreateAccountButtonDataProvider>(
      "MirelParentsArea.SettingsAccountCreateAccountButtonDataProvider");
  Types::Add<MirelParentsArea::SettingsAccountEmailAddressDataProvider>(
      "MirelParentsArea.SettingsAccountEmailAddressDataProvider");
  Types::Add<MirelParentsArea::SettingsAccountSignInButtonDataProvider>(
      "MirelParentsArea.SettingsAccountSignInButtonDataProvider");
  Types::Add<MirelParentsArea::SettingsAccountSignOutButtonDataProvider>(
      "MirelParentsArea.SettingsAccountSignOutButtonDataProvider");
  Types::Add<MirelParentsArea::SettingsAccountUpdateEmailButtonDataProvider>(
      "MirelParentsArea.SettingsAccountUpdateEmailButtonDataProvider");
  Types::Add<MirelParentsArea::SettingsAccountUpdatePasswordButtonDataProvider>(
      "MirelParentsArea.SettingsAccountUpdatePasswordButtonDataProvider");
  Types::Add<MirelParentsArea::AccountSignedInFeatureFlag>("MirelParentsArea.AccountSignedInFeatureFlag");
}
