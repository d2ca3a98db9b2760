/*
 * Takes a waiting link, works out which module it names and passes that on to the menu. There are
 * two ways in: Follow, where the caller supplies what to do, and OnPause, which handles a link
 * when the app comes back to the front. Both read the destination, clear it and go through
 * RunNavigateTo, which asks the registered actions whether they know it. The pending link itself
 * is kept by DeepLinkHandler, not here.
 */
#include "app/deeplinks/DeepLinkService.h"

#include "app/MenuHelperUtility.h"
#include "app/menu/scene/MenuController.h"
#include "engine/core/Log.h"
#include "engine/scene/World.h"
#include "framework/app/ways/ProjectNavigator.h"
#include "framework/device/DeepLinking.h"
#include "framework/play/touch/TouchDispatcher.h"

using namespace engine;
using MirelDeepLinking::DeepLinkHandler;
using MirelDeepLinking::DeepLinkNavigator;

namespace VornaletBundle {

namespace {
// ".../menu/hushwick" names the module hushwick.
class NavigateToContentAction : public MirelDeepLinking::IDeepLinkNavigateAction {
 public:
  const std::regex& Test() const override { return test_; }
  void NavigateTo(const std::string& value, DeepLinkService::Navigate requestNavigate, Action,
                  Action resumeAction) override {
    std::smatch match;
    if (std::regex_search(value, match, test_))
      requestNavigate(match[2]);
    else
      resumeAction();
  }

 private:
  // Group 1 is a word containing "menu" in upper or lower case, group 2 the module after the
  // slash. In "menu/hushwick/more" group 2 is "hushwick", since the lazy part stops at the first
  // word boundary.
  std::regex test_{"\\b(\\w*menu\\w*)\\/(\\w*.*?\\w*)\\b", std::regex::icase};
};
}  // namespace

Ref<DeepLinkService> DeepLinkService::Instance() {
  static Ref<DeepLinkService> instance;
  if (!instance) {
    Ref<SceneObject> object = SceneObject::Create("[ Deep Link Service - Singleton ]");
    World::KeepForever(*object);
    instance = object->Add<DeepLinkService>();
  }
  return instance;
}

// The last line creates the component, which has to exist for OnPause to reach it.
void DeepLinkService::Initialize() {
  DeepLinkNavigator::Actions actions;
  actions.push_back(std::make_unique<NavigateToContentAction>());
  DeepLinkNavigator::Initialize(std::move(actions));
  Instance();
}

std::string DeepLinkService::NavigateTo() { return DeepLinkHandler::NavigateTo(); }
void DeepLinkService::Clear() { DeepLinkHandler::Clear(); }

void DeepLinkService::Follow(Navigate requestNavigate, Action resumeAction) {
  std::string destination = NavigateTo();
  // Cleared before it is followed, so the same link is not taken twice; the local copy carries the
  // value on.
  if (!destination.empty()) Clear();
  RunNavigateTo(destination, requestNavigate, {}, resumeAction);
}

void DeepLinkService::RunNavigateTo(const std::string& navigateToValue, Navigate requestNavigate,
                                    Action pauseAction, Action resumeAction) {
  if (DeepLinkNavigator::CanNavigateTo(navigateToValue))
    DeepLinkNavigator::NavigateTo(navigateToValue, requestNavigate, pauseAction, resumeAction);
  else if (resumeAction)
    resumeAction();
}

void DeepLinkService::OnPause(bool paused) {
  if (paused) return;
  Log::Info("[DeepLink] OnApplicationPause: '" + NavigateTo() + "'");
  HandleNotificationDeepLink(NavigateTo());
}

void DeepLinkService::HandleNotificationDeepLink(const std::string& deepLink) {
  Log::Info("[DeepLink] HandleNotificationDeepLink: '" + deepLink + "'");
  DeepLinkHandler::PromotionNavigateTo = deepLink;
  // Read back through the handler, so it is the handler's answer that counts and not the argument.
  std::string destination = NavigateTo();
  if (destination.empty()) return;
  Clear();
  RunNavigateTo(destination, {this, &DeepLinkService::NavigateToMenu}, {}, {});
}

void DeepLinkService::NavigateToMenu(const std::string& destination) {
  // Stored in every state, so the request is already in place when leaving content leads back to
  // the menu. If the menu is showing, it is also told directly.
  MenuHelperUtility::Request(destination);
  Ref<VornaletApp::ProjectNavigator> navigator = VornaletApp::ProjectNavigator::Instance();
  if (navigator->State() == VornaletApp::ProjectNavigatorState::Project) {
    if (Ref<MenuController> menu = World::FindFirst<MenuController>()) menu->BringToFront(destination);
  } else if (navigator->State() == VornaletApp::ProjectNavigatorState::Content) {
    navigator->TryNavigateToProject();
  }
  if (Ref<MirelTouch::TouchDispatcher> dispatcher = MirelTouch::TouchDispatcher::Instance())
    dispatcher->SetEnabled(true);
}

}  // namespace VornaletBundle
