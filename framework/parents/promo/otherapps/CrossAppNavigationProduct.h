/*
 * Describes a card: the app it stands for, the texts and video of its page, and one scene object
 * for each install state. The nested resolver supplies the state, and the card turns it into what
 * is visible and what a tap does. The actions are public because whoever builds the panel has to
 * set them before a tap can use them.
 */
#pragma once
// One of the makers' other apps as a card of the panel.
#include "framework/parents/promo/otherapps/StoreBundlesAppUtil.h"
#include "framework/pictures/carousel/CarouselCard.h"

namespace engine {
class Button;
}

namespace MirelCrossAppNavigation {

using MirelStore::StoreBundlesAppName;
using AppAction = engine::Delegate<void(StoreBundlesAppName)>;

struct CrossAppNavigationAnalytics {
  static constexpr const char *Event_CrossAppNavImpression = "Cross App Nav Impression",
                              *Event_CrossAppNavResult = "Cross App Nav Result";
  static std::string GetContextValue();
  static void TrackResult(const char* link, StoreBundlesAppName app);  // "Play Sumdance"
};

class CrossAppCard : public MirelUICarousel::CarouselCardFor<StoreBundlesAppName> {};

// What the page about an app shows.
struct AppDetailsData {
  using Text = engine::Ref<MirelLocalization::LocalizedStringDefinition>;
  std::string VideoResourceGuid, VideoStillImageResourceGuid;
  Text TitleLocalization, BodyLocalization, AgeTagLocalization;
  void Fields(engine::FieldVisitor& f);
};

class CrossAppNavigationProduct : public engine::Component {
 public:
  // The values serve as indexes into m_CrossAppNavigationProductsData, Download being 0 and Play
  // 1. Reordering them would pair states with the wrong objects and also change the resolver's
  // initial state, which is the zero value.
  enum class State { Download, Play };  // isn't installed, is
  struct StateData {
    State m_ToggleState = State::Download;
    engine::Ref<engine::SceneObject> m_Object;  // shown in this state
    void Fields(engine::FieldVisitor& f) { f("m_ToggleState", m_ToggleState), f("m_Object", m_Object); }
  };
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override { RefreshState(); }

  AppAction OpenAppDetailsAction;
  engine::Action CloseAction;
  bool AlwaysOpenAppDetails = false;  // once a page about an app was open, cards lead there

  StoreBundlesAppName AppName() const { return m_AppName; }
  const AppDetailsData& AppDetails() const { return m_AppDetailsData; }
  // Until the first RefreshState there is no resolver, and the card counts as not installed.
  State AppState() const { return m_StateResolver ? m_StateResolver->CurrentState : State::Download; }
  bool IsCurrentPlatformSupported() const;
  void RefreshState();
  void TryPlay();
  void Play();
  // Loads nothing itself: it asks for the page about the app, just as TryPlay does when
  // AlwaysOpenAppDetails is set.
  void Download() { OpenAppDetailsAction(m_AppName); }

 private:
  class CrossAppNavigationStateResolver : public MirelStore::AbstractProductStateResolver<State> {
   public:
    using AbstractProductStateResolver::AbstractProductStateResolver;
    State ResolveState() override {
      // The check goes through the active portfolio, so an app whose product line isn't offered
      // there resolves to Download even if it is on the device.
      return ProductStoreResolver.IsProductInstalled() ? State::Play : State::Download;
    }
  };
  void DeactivateCurrentState();
  void SwitchState(State state);
  void OnButton();
  engine::Ref<engine::Button> m_ContainerButton;
  StoreBundlesAppName m_AppName = StoreBundlesAppName::Unknown;
  std::vector<StateData> m_CrossAppNavigationProductsData;  // in the order of the states
  AppDetailsData m_AppDetailsData;
  std::unique_ptr<CrossAppNavigationStateResolver> m_StateResolver;
};

}  // namespace MirelCrossAppNavigation
