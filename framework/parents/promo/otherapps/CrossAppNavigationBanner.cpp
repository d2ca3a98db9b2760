/*
 * Shows the home menu's banner and opens the panel of other apps from it. Show draws one of the
 * icons that are valid on this device and keeps it, since a click later reports the app whose
 * picture was seen. While the panel is open, touch is off for what lies behind it, and callbacks
 * given to the store's facade hide the banner, show it again and turn touch back on.
 */
#include "framework/parents/promo/otherapps/CrossAppNavigationBanner.h"

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/ui/Button.h"
#include "framework/parents/flows/StoreFacade.h"
#include "framework/parents/flows/services/StoreAnalytics.h"
#include "framework/parents/flows/services/StoreServices.h"
#include "framework/parents/screens/portfolios/Rules.h"
#include "framework/play/touch/TouchDispatcher.h"

using namespace engine;
using namespace MirelStore;

namespace MirelCrossAppNavigation {

// --- The pictures

void CrossAppNavigationIcon::Fields(FieldVisitor& f) {
  f("m_IconsVariations", m_IconsVariations), f("m_IconAppName", m_IconAppName);
  f("m_ProductLine", m_ProductLine), f("m_SelectedIconIndex", SelectedIconIndex);
}
bool CrossAppNavigationIcon::IsValid() const {
  return !CurrentProductLineRule::IsRuleSatisfiedFor(m_ProductLine) &&
         PortfolioProductLineRule::IsRuleSatisfiedFor(m_ProductLine, true);
}
Ref<Sprite> CrossAppNavigationIcon::SelectedIconSprite() const {
  // A negative index turns into a huge number here, so the one comparison below catches both ends:
  // with three pictures, -1 and 3 both give none.
  auto index = static_cast<size_t>(SelectedIconIndex);
  return index < m_IconsVariations.size() ? m_IconsVariations[index] : nullptr;
}
std::string CrossAppNavigationIcon::IconAppName() const {
  // The error is only logged: the event still gets whatever name the helper has for Unknown.
  if (m_IconAppName == StoreBundlesAppName::Unknown) Log::Error("Icon app name is not assigned.");
  return StoreBundlesAppNameHelper::GetAbbreviatedAnalyticAppName(m_IconAppName);
}

void CrossAppNavigationBannerIconRandomizer::Fields(FieldVisitor& f) {
  f("m_CrossAppNavigationIcons", m_CrossAppNavigationIcons);
}
Ref<CrossAppNavigationIcon> CrossAppNavigationBannerIconRandomizer::GetNextCrossAppNavigationIcon() const {
  std::vector<Ref<CrossAppNavigationIcon>> valid;
  // Empty slots in the list are passed over, and validity is asked anew for each draw.
  for (const auto& icon : m_CrossAppNavigationIcons)
    if (icon && icon->IsValid()) valid.push_back(icon);
  // This relies on Range leaving out its upper end: with three valid icons it has to give 0, 1 or
  // 2.
  return valid.empty() ? nullptr : valid[Random::Range(0, static_cast<int>(valid.size()))];
}

// --- The banner

void CrossAppNavigationBannerController::Fields(FieldVisitor& f) {
  f("m_BannerIconRandomizer", m_BannerIconRandomizer), f("m_ContentContainer", m_ContentContainer);
  f("m_CrossAppNavigationButton", m_CrossAppNavigationButton);
  f("m_CrossAppNavigationImage", m_CrossAppNavigationImage);
}

void CrossAppNavigationBannerController::Show() {
  // Cleared first, so that a second Show without a Hide doesn't make one click open the panel
  // twice.
  m_CrossAppNavigationButton->OnClick.Clear();
  m_CrossAppNavigationButton->OnClick.Add(this,
                                          &CrossAppNavigationBannerController::OpenCrossAppNavigationPanel);
  m_CurrentRandomizedIcon = m_BannerIconRandomizer->GetNextCrossAppNavigationIcon();
  m_CrossAppNavigationImage->SetSprite(m_CurrentRandomizedIcon ? m_CurrentRandomizedIcon->SelectedIconSprite()
                                                               : nullptr);
  SetVisibleState(true);
}
void CrossAppNavigationBannerController::Hide() {
  m_CrossAppNavigationButton->OnClick.Clear();
  SetVisibleState(false);
}

void CrossAppNavigationBannerController::OpenCrossAppNavigationPanel() {
  std::string icon = m_CurrentRandomizedIcon ? m_CurrentRandomizedIcon->IconAppName() : "";
  StoreAnalytics::TrackEvent(
      CrossAppNavigationAnalytics::Event_CrossAppNavImpression,
      {{"Context", CrossAppNavigationAnalytics::GetContextValue()}, {"Menu Icon", icon}});
  StoreFacade* facade = StoreServices::Get<StoreFacade>();
  // The menu behind the panel is deaf, but only while there is one.
  MirelTouch::TouchDispatcher::SetTouchEnabled(false);
  // The callbacks may come after the banner is gone, so they hold a reference and check it instead
  // of using the bare pointer.
  Ref<CrossAppNavigationBannerController> self(this);
  auto show = [self](bool visible) {
    if (self) self->SetVisibleState(visible);
  };
  // Touch has to be off before this call: if the callback that turns it on ran within the call,
  // turning it off afterwards would leave the whole app deaf.
  bool opens =
      facade && facade->OpenAndGotoCrossAppNavigation(
                    "Cross-App Navigation", [] { MirelTouch::TouchDispatcher::SetTouchEnabled(true); },
                    [show] { show(false); }, [show] { show(true); });
  // Without a panel nothing would call back to turn touch on, so it is done here.
  if (!opens) MirelTouch::TouchDispatcher::SetTouchEnabled(true);
}

}  // namespace MirelCrossAppNavigation
