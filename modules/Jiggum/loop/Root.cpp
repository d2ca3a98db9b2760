/*
 * Passes each hook from the scene's root to its masters, and from each master to its parts. New
 * masters wait in a list of their own until the next pass begins. The root must be set first,
 * because AddMaster ignores masters that come without one.
 */
#include "modules/Jiggum/loop/Root.h"

#include <algorithm>

using namespace engine;

namespace Jiggum {

// --- Masters

void MasterBehaviour::AddSubComponent(SubComponent& part) {
  // Set before Init, which may already use them.
  part.master = this;
  part.transform = &Owner();
  part.Init();
  components.push_back(&part);
}

void MasterBehaviour::_Init() {
  // Root::Instantiate calls OnStart itself, so a second start must not list the master twice.
  if (std::exchange(initialised_, true)) return;
  Root::AddMaster(this);
  Init();
}

void MasterBehaviour::_Setup() {
  Setup();
  EachPart<&SubComponent::Setup>();
  PostSetup();
}
void MasterBehaviour::_LateSetup() {
  LateSetup();
  EachPart<&SubComponent::LateSetup>();
}
void MasterBehaviour::_Tick() {
  Tick();
  EachPart<&SubComponent::Tick>();
}
void MasterBehaviour::_LateTick() {
  LateTick();
  EachPart<&SubComponent::LateTick>();
}

void MasterBehaviour::_Destroy() {
  if (!initialised_) return;
  Destroy();
  EachPart<&SubComponent::Destroy>();
}

// --- The list of them

void Root::SetRoot(MasterBehaviour* rootBehaviour) {
  // The lists are static and outlive a scene, so the last scene's masters are dropped here.
  MasterBehaviours.clear();
  NewMasterBehaviours.clear();
  root = Ref<MasterBehaviour>(rootBehaviour);
}

void Root::AddMaster(MasterBehaviour* master) {
  if (root) NewMasterBehaviours.emplace_back(master);
}

void Root::AddNewMasters() {
  std::erase_if(MasterBehaviours, [](const Ref<MasterBehaviour>& master) { return !master; });
  MasterBehaviours.insert(MasterBehaviours.end(), NewMasterBehaviours.begin(), NewMasterBehaviours.end());
  NewMasterBehaviours.clear();
}

// --- Roots

void RootDriver::OnCreate() {
  Root::SetRoot(this);
  _Init();
}

void RootDriver::_Init() {
  // Doesn't add itself to the masters: EachMaster would call the root's own pass again, without
  // end.
  initialised_ = true;
  Init();
}

void RootDriver::OnStart() { StartRoutine(SetupRoutine()); }

Routine RootDriver::SetupRoutine() {
  co_await EndOfFrame();
  _Setup();
  _LateSetup();
  // Set last, so no tick runs before both setup passes are through.
  isGameSetup_ = true;
}

void RootDriver::_Setup() {
  Root::AddNewMasters();
  MasterBehaviour::_Setup();
  Root::EachMaster<&MasterBehaviour::_Setup>();
}
void RootDriver::_LateSetup() {
  Root::AddNewMasters();
  MasterBehaviour::_LateSetup();
  Root::EachMaster<&MasterBehaviour::_LateSetup>();
}
void RootDriver::_Tick() {
  Root::AddNewMasters();
  MasterBehaviour::_Tick();
  Root::EachMaster<&MasterBehaviour::_Tick>();
}
void RootDriver::_LateTick() {
  Root::AddNewMasters();
  MasterBehaviour::_LateTick();
  Root::EachMaster<&MasterBehaviour::_LateTick>();
}

}  // namespace Jiggum
