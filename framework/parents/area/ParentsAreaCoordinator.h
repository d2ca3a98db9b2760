#pragma once
// The way into the parents' area: through the parental gate to its screen, and out by one of the exits.
#include <string>

#include "framework/parents/flows/Coordinator.h"
#include "framework/parents/flows/StoreFacade.h"

namespace MirelParentsArea {

class ParentsAreaView;

class ParentsAreaCoordinator : public MirelStore::Coordinator {
 public:
  MirelStore::ParentsAreaActions Actions;  // each closes all screens first
  std::string DeepLinkIdentifiers;
  engine::Routine RunImpl() override;

 private:
  void RunParentalLock();
  void RunParentsArea();
  void HookupStoreServicesCalls(ParentsAreaView& view);
  void OnClose() { Leave(Actions.close); }
  template <class Exit, class... A>
  static void Leave(const Exit& exit, const A&... argument) {
    MirelStore::MirelStoreBindings::IsParentsAreaRunning = false;
    exit(argument...);
  }
};

}  // namespace MirelParentsArea
