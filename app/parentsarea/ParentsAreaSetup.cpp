#include "app/parentsarea/ParentsAreaSetup.h"

#include "app/store/BundleStore.h"
#include "engine/player/Startup.h"
#include "framework/mirelparentsarea/ParentsAreaCoordinator.h"
#include "framework/mirelstore/StoreFacade.h"

using MirelParentsArea::ParentsAreaCoordinator;
using MirelStore::StoreFacade;

namespace VornaletBundle {

static void OpenAndGoToParentsArea(const std::string& context, BundleStore::ParentsAreaActions actions) {
  if (!StoreFacade::IsReady()) return actions.close();
  auto coordinator = std::make_shared<ParentsAreaCoordinator>();
  coordinator->Context = context;
  coordinator->CloseAction = actions.close;
  coordinator->NavigateToContentAction = actions.navigateToContent;
  StoreFacade::Instance()->Runner().RunNext(coordinator);
}

static bool IsBusyOrOpen() { return !StoreFacade::IsReady(); }

void ParentsAreaSetup::AddStartup() {
  engine::Startup::Add(engine::Stage::kAfterFirstScene, [] {
    BundleStore::OpenAndGoToParentsArea = &OpenAndGoToParentsArea;
    BundleStore::IsBusyOrOpen = &IsBusyOrOpen;
  });
}

}  // namespace VornaletBundle
