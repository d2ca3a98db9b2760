/*
 * Gives the account rows one common tap path and leaves to each row its analytics name and the
 * flow it runs. The base class handles the tap itself and calls the row's Link, Tab and Run from
 * there. The email text, the developers' text and the flag keep no account data of their own; they
 * ask the store's model at each call, so they are as fresh as the last query.
 */
#pragma once
// The rows about the parents' account. Each starts a flow, which leads back to the area's tab.
#include "framework/parents/area/DataProviders.h"
#include "framework/parents/area/ParentsAreaConfig.h"

namespace MirelParentsArea {

// OnClick is final so that no row can skip the tracking, the busy test or the saving of the area's
// services. A new row overrides Link and Run, and Tab if it sits elsewhere.
class AccountButtonDataProvider : public engine::Component, public IButtonDataProvider {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_ParentsAreaReturnTab", m_ParentsAreaReturnTab); }
  void OnClick() final;

 protected:
  virtual const char* Link() const = 0;  // what analytics call it
  // For analytics alone; the tab that opens again afterwards is m_ParentsAreaReturnTab.
  virtual const char* Tab() const { return "Account"; }
  // `back` opens the area again; the others leave it.
  virtual void Run(engine::Action back, const ParentsAreaConfig::Services& area) = 0;

 private:
  // Set in the scene's data and copied into the way back at the tap, so a later change doesn't
  // affect a flow already started.
  std::string m_ParentsAreaReturnTab;
};

// Going back returns to the tab; a finished account leaves the area.
class SettingsAccountCreateAccountButtonDataProvider : public AccountButtonDataProvider {
  const char* Link() const override { return "Create Account"; }
  void Run(engine::Action back, const ParentsAreaConfig::Services& area) override;
};
// Success passes through a welcome view before the area is left.
class SettingsAccountSignInButtonDataProvider : public AccountButtonDataProvider {
  const char* Link() const override { return "Sign In"; }
  void Run(engine::Action back, const ParentsAreaConfig::Services& area) override;
};
// Asks first.
class SettingsAccountSignOutButtonDataProvider : public AccountButtonDataProvider {
  const char* Link() const override { return "Sign Out"; }
  void Run(engine::Action back, const ParentsAreaConfig::Services& area) override;
};
// Ends in the browser; the area opens again after success as well as after giving up.
class SettingsAccountUpdateEmailButtonDataProvider : public AccountButtonDataProvider {
  const char* Link() const override { return "Update email"; }
  void Run(engine::Action back, const ParentsAreaConfig::Services& area) override;
};
class SettingsAccountUpdatePasswordButtonDataProvider : public AccountButtonDataProvider {
  const char* Link() const override { return "Update password"; }
  void Run(engine::Action back, const ParentsAreaConfig::Services& area) override;
};
// Fills in the address of the account, if there is one, ahead of the letter.
class RequestAccountDeletionButtonDataProvider : public AccountButtonDataProvider {
  const char* Link() const override { return "Request account deletion"; }
  void Run(engine::Action back, const ParentsAreaConfig::Services& area) override;
};
class ContactUsButtonDataProvider : public AccountButtonDataProvider {
  const char* Link() const override { return "Contact Us"; }
  const char* Tab() const override { return "Hello"; }
  void Run(engine::Action back, const ParentsAreaConfig::Services& area) override;
};

// Empty while there is no account model.
class SettingsAccountEmailAddressDataProvider : public engine::Component, public ISecondaryTextDataProvider {
 public:
  std::string SecondaryText() const override;
};
// The real one is never shown.
class SettingsAccountPasswordDataProvider : public engine::Component, public ISecondaryTextDataProvider {
 public:
  // The dots come from the data, so their number says nothing about the password's length.
  void Fields(engine::FieldVisitor& f) override { f("m_PasswordReplacement", m_PasswordReplacement); }
  std::string SecondaryText() const override { return m_PasswordReplacement; }

 private:
  std::string m_PasswordReplacement = "••••••••";
};

// For developers: "Is User Signed In? True".
class IsUserSignedInDataProvider : public engine::Component, public IPrimaryTextDataProvider {
 public:
  std::string PrimaryText() const override;
};

enum class SignInType { OnlyShowWhenUserIsSignedIn, OnlyShowWhenUserIsNotSignedIn };
// Hides its element in both settings while there is no account model.
class AccountSignedInFeatureFlag : public engine::Component, public IConfigFeatureFlag {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_SignInType", m_SignInType); }
  bool IsEnabled() const override;

 private:
  SignInType m_SignInType = SignInType::OnlyShowWhenUserIsSignedIn;
};

}  // namespace MirelParentsArea
