/*
 * Keeps a card in step with whether its app is installed and decides what a tap on it does.
 * RefreshState has the resolver work out the state; the resolver then calls back to hide the
 * object of the old state and show that of the new one. A tap leads to the page about the app or
 * into the app itself, and the latter is reported as an event.
 */
#include "framework/parents/promo/otherapps/CrossAppNavigationProduct.h"

#include "engine/ui/Button.h"
#include "framework/parents/flows/services/StoreAnalytics.h"

using namespace engine;
using namespace MirelStore;

namespace MirelCrossAppNavigation {

std::string CrossAppNavigationAnalytics::GetContextValue() {
  return StoreBundlesAppUtil::AreAllAvailableAppsInstalled() ? "All Apps Downloaded"
                                                             : "Not All Apps Downloaded";
}
void CrossAppNavigationAnalytics::TrackResult(const char* link, StoreBundlesAppName app) {
  std::string name = StoreBundlesAppNameHelper::GetAbbreviatedAnalyticAppName(app);
  // The parts are joined by a space: Play and Whiskerly give "Play Whiskerly". For an unknown app
  // the label is empty and "Play " remains.
  StoreAnalytics::TrackEvent(Event_CrossAppNavResult, {{"Link", std::string(link) + " " + name}});
}

void AppDetailsData::Fields(FieldVisitor& f) {
  f("m_VideoResourceGuid", VideoResourceGuid);
  f("m_VideoStillImageResourceGuid", VideoStillImageResourceGuid);
  f("m_TitleLocalization", TitleLocalization), f("m_BodyLocalization", BodyLocalization);
  f("m_AgeTagLocalization", AgeTagLocalization);
}

void CrossAppNavigationProduct::Fields(FieldVisitor& f) {
  f("m_ContainerButton", m_ContainerButton), f("m_AppName", m_AppName);
  f("m_CrossAppNavigationProductsData", m_CrossAppNavigationProductsData);
  f("m_AppDetailsData", m_AppDetailsData);
}

bool CrossAppNavigationProduct::IsCurrentPlatformSupported() const {
  return ProductStoreResolver(m_AppName).IsCurrentPlatformSupported();
}

void CrossAppNavigationProduct::RefreshState() {
  // Created on the first refresh because it copies the app name, which is Unknown until it has
  // been set. Later refreshes reuse it.
  if (!m_StateResolver) {
    m_StateResolver = std::make_unique<CrossAppNavigationStateResolver>(ProductStoreResolver(m_AppName));
    // This runs before CurrentState changes, so AppState still names the old state and the right
    // object is hidden.
    m_StateResolver->PreStateActivationAction = [this] { DeactivateCurrentState(); };
    m_StateResolver->PostStateActivationAction = [this](State state) { SwitchState(state); };
  }
  m_StateResolver->RefreshState();
}

void CrossAppNavigationProduct::DeactivateCurrentState() {
  auto index = static_cast<size_t>(AppState());
  if (index >= m_CrossAppNavigationProductsData.size()) return;
  if (const auto& object = m_CrossAppNavigationProductsData[index].m_Object) object->SetActive(false);
}
void CrossAppNavigationProduct::SwitchState(State state) {
  auto index = static_cast<size_t>(state);
  if (index >= m_CrossAppNavigationProductsData.size()) return;
  if (const auto& object = m_CrossAppNavigationProductsData[index].m_Object) object->SetActive(true);
  if (!m_ContainerButton) return;
  // Every refresh comes through here, even when the state stays the same. Without the clearing,
  // handlers would pile up and one tap would count several times. It also removes handlers added
  // elsewhere.
  m_ContainerButton->OnClick.Clear();
  m_ContainerButton->OnClick.Add(this, &CrossAppNavigationProduct::OnButton);
}

void CrossAppNavigationProduct::OnButton() {
  // The tap follows the toggle state stored in the entry, which is looked up by the current state.
  switch (m_CrossAppNavigationProductsData[static_cast<size_t>(AppState())].m_ToggleState) {
    case State::Download:
      return Download();
    case State::Play:
      return TryPlay();
  }
}
void CrossAppNavigationProduct::TryPlay() {
  if (AlwaysOpenAppDetails)
    OpenAppDetailsAction(m_AppName);
  else
    Play();
}
void CrossAppNavigationProduct::Play() {
  CrossAppNavigationAnalytics::TrackResult("Play", m_AppName);
  CloseAction();
  StoreBundlesAppUtil::OpenApp(m_AppName);
}

}  // namespace MirelCrossAppNavigation
