#pragma once
// What the start-up scenes need of the store and the accounts. Whoever brings these sets the calls; without
// them the onboarding is over as soon as it begins, and there is no parents' area.
#include <string>

#include "engine/core/Event.h"

namespace VornaletBundle {

struct BundleStore {
  struct ParentsAreaActions {
    engine::Action close, closeAndContinue, signOut;
    engine::Delegate<void(const std::string&)> navigateToContent;
  };
  static inline engine::Delegate<void()> FetchData;
  // (context, when it is left, when it is completed)
  static inline engine::Delegate<void(const std::string&, engine::Action, engine::Action)>
      OpenAndGoToOnBoarding;
  static inline engine::Delegate<void(const std::string&, ParentsAreaActions)> OpenAndGoToParentsArea;
  static inline engine::Delegate<bool()> ShouldDisplayGetStarted;
  static inline engine::Delegate<void(bool)> SetShouldDisplayGetStarted;
  static inline engine::Delegate<void(const std::string&)> OpenAndGoToPostOnboarding;
  static inline engine::Delegate<bool()> IsBusyOrOpen;
};

}  // namespace VornaletBundle
