/*
 * Connects the links on the policies screen with their pages. The buttons and pages are passed to
 * the field visitor by name, each repaint binds them in pairs, and a click hands the link's name
 * and page to the action set from outside.
 */
#include "framework/parents/flows/migration/BundleUserMigrationViews.h"

#include "engine/core/Fields.h"
#include "engine/ui/Button.h"
#include "framework/parents/flows/services/Definitions.h"

using namespace engine;

namespace MirelBundleUserMigration {

void BundleUserMigrationUpdatedPoliciesView::Fields(FieldVisitor& f) {
  AccountDataCollectionView::Fields(f);
  f("m_PrivacyPolicyButton", m_PrivacyPolicyButton), f("m_TermsOfUseButton", m_TermsOfUseButton),
      f("m_LearnMoreButton", m_LearnMoreButton);
  f("m_PrivacyPolicyUrlDefinition", m_PrivacyPolicyUrlDefinition);
  f("m_TermsOfUseUrlDefinition", m_TermsOfUseUrlDefinition);
  f("m_LearnMoreUrlDefinition", m_LearnMoreUrlDefinition);
}

void BundleUserMigrationUpdatedPoliciesView::BindPage(const Ref<Button>& button, const char* name,
                                                      const Page& page) {
  if (!button) return;
  // Repainting can happen more than once; without this, handlers would pile up and one click would
  // navigate several times.
  button->OnClick.Clear();
  // The page is copied into the handler, so a changed definition takes effect at the next repaint.
  if (page) button->OnClick.Add({this, [this, name, page] { NavigateToUrlAction(name, page); }});
}

void BundleUserMigrationUpdatedPoliciesView::Repaint() {
  AccountDataCollectionView::Repaint();
  BindPage(m_PrivacyPolicyButton, "Privacy Policy", m_PrivacyPolicyUrlDefinition);
  BindPage(m_TermsOfUseButton, "Terms of Use", m_TermsOfUseUrlDefinition);
  BindPage(m_LearnMoreButton, "Learn More", m_LearnMoreUrlDefinition);
}

void BundleUserMigrationUpdatedPoliciesView::OnDestroy() {
  AccountDataCollectionView::OnDestroy();
  // The handler set by the policies coordinator captures that coordinator, so emptying it lets go
  // of the capture.
  NavigateToUrlAction = {};
}

}  // namespace MirelBundleUserMigration
