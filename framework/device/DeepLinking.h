#pragma once
// The link that opened the app, and those who know what its destinations mean.
#include <memory>
#include <regex>
#include <string>
#include <vector>

#include "engine/core/Event.h"

namespace MirelDeepLinking {

class DeepLinkHandler {
 public:
  static constexpr const char* NavigateToParameterName = "navigateto";
  static const std::string& Url();  // stays until it is cleared
  // The link's "navigateto" value, else what a promotion left.
  static std::string NavigateTo();
  static inline std::string PromotionNavigateTo;
  static void Clear();
};

class IDeepLinkNavigateAction {
 public:
  virtual ~IDeepLinkNavigateAction() = default;
  virtual const std::regex& Test() const = 0;  // which values it takes
  virtual void NavigateTo(const std::string& navigateToValue,
                          engine::Delegate<void(const std::string&)> requestNavigate,
                          engine::Action pauseAction, engine::Action resumeAction) = 0;
};

// The first action that takes a value gets it.
class DeepLinkNavigator {
 public:
  using Actions = std::vector<std::unique_ptr<IDeepLinkNavigateAction>>;
  static void Initialize(Actions actions);
  static bool CanNavigateTo(const std::string& navigateToValue) { return Find(navigateToValue) != nullptr; }
  static void NavigateTo(const std::string& navigateToValue,
                         engine::Delegate<void(const std::string&)> requestNavigate,
                         engine::Action pauseAction, engine::Action resumeAction);

 private:
  static IDeepLinkNavigateAction* Find(const std::string& navigateToValue);
  static inline Actions actions_;
};

}  // namespace MirelDeepLinking
