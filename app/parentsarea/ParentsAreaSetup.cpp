/*
 * Registers two startup steps for the stage after the first scene: one initialises the store
 * context, the other stores a function pointer in MirelStoreBindings. Through that pointer the
 * framework can create the parents' area coordinator without knowing this file's function by name.
 */
#include "app/parentsarea/ParentsAreaSetup.h"

#include "engine/player/Startup.h"
#include "framework/parents/area/ParentsAreaCoordinator.h"
#include "framework/parents/flows/services/StoreContext.h"

using namespace MirelStore;
using MirelParentsArea::ParentsAreaCoordinator;

namespace VornaletBundle {

static std::shared_ptr<Coordinator> CreateParentsAreaCoordinator(StoreFactory& factory,
                                                                 const std::string& context,
                                                                 ParentsAreaActions actions,
                                                                 const std::string& deepLinkIdentifiers) {
  auto coordinator = factory.CreateCoordinator<ParentsAreaCoordinator>(context);
  // Actions and deep link identifiers are filled in before the coordinator is returned, so the
  // caller receives it already configured.
  coordinator->Actions = std::move(actions);
  coordinator->DeepLinkIdentifiers = deepLinkIdentifiers;
  return coordinator;
}

void ParentsAreaSetup::AddStartup() {
  engine::Startup::Add(engine::Stage::kAfterFirstScene, &StoreContext::Init);
  engine::Startup::Add(engine::Stage::kAfterFirstScene, [] {
    MirelStoreBindings::CreateParentsAreaCoordinatorFunc = &CreateParentsAreaCoordinator;
  });
}

}  // namespace VornaletBundle
