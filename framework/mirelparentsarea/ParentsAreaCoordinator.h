#pragma once
// The way into the parents' area: through the parental gate to its screen, and out by one of the exits.
#include <string>

#include "framework/mirelstore/CoordinatorRunner.h"

namespace MirelParentsArea {

class ParentsAreaCoordinator : public MirelStore::Coordinator {
 public:
  // Whether a parent was ever in there.
  static constexpr const char* DidDisplayParentsAreaKey =
      "VornaletBundle.Store.StoreModel.DidDisplayParentsAreaKey";
  static bool DidDisplayParentsArea();

  // Called once all screens have closed.
  engine::Action CloseAction;
  engine::Delegate<void(const std::string&)> NavigateToContentAction;
  std::string DeepLinkIdentifiers;
  engine::Routine RunImpl() override;

 private:
  void RunParentalLock();
  void RunParentsArea();
  void OnClose();
  void OnNavigateToContent(const std::string& identifier);
};

}  // namespace MirelParentsArea
