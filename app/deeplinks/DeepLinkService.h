#pragma once
// A link that opens the app may name a module: the menu then puts it in front.
#include <string>

#include "engine/core/Event.h"
#include "engine/scene/Component.h"

namespace VornaletBundle {

class DeepLinkService : public engine::Component {
 public:
  using Navigate = engine::Delegate<void(const std::string&)>;
  static engine::Ref<DeepLinkService> Instance();
  static void Initialize();
  static std::string NavigateTo();  // empty: nowhere
  static bool CanNavigateToDeepLink() { return !NavigateTo().empty(); }
  static void Clear();
  // Where a waiting link leads, once; without one it resumes.
  static void Follow(Navigate requestNavigate, engine::Action resumeAction);
  // Calls one of the three. A destination that nobody knows resumes.
  static void RunNavigateTo(const std::string& navigateToValue, Navigate requestNavigate,
                            engine::Action pauseAction, engine::Action resumeAction);

  void HandleNotificationDeepLink(const std::string& deepLink);
  void OnPause(bool paused) override;

 private:
  void NavigateToMenu(const std::string& destination);
};

}  // namespace VornaletBundle
