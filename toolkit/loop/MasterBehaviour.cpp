/*
 * Leads a behaviour and its parts through their life. OnStart enters it in Root's list and sets it
 * up if there is no root or the root is ready; otherwise SetUp has to be called later. Setup and
 * ticks reach the behaviour before its parts, Unsetup the parts first.
 */
#include "toolkit/loop/MasterBehaviour.h"

#include <algorithm>

#include "toolkit/loop/Root.h"

namespace Toolkit {

void MasterBehaviour::OnStart() {
  if (std::exchange(isStarted_, true)) return;
  _Init();
  if (!Root::root || Root::root->IsSetUp()) SetUp();
}

void MasterBehaviour::SetUp() {
  if (!std::exchange(isSetUp_, true)) _Setup();
}

void MasterBehaviour::OnDestroy() {
  try {
    _Unsetup();
  } catch (...) {
    engine::ReportException(this);  // it must leave the list all the same
  }
  Root::RemoveMaster(this);
}

void MasterBehaviour::Begin() {
  trans = &Owner();
  components.clear();
}

void MasterBehaviour::_Init() {
  // Empties the parts before Init, which may add them.
  Begin();
  Root::AddMaster(this);
  Init();
}

void MasterBehaviour::AddSubComponent(SubComponent& part) {
  part.master = this;
  part.trans = trans;
  part.Init();
  // A part that is added again gets another Init but stays listed once, so it ticks once.
  if (std::find(components.begin(), components.end(), &part) == components.end()) components.push_back(&part);
}

void MasterBehaviour::_Setup() {
  Setup();
  EachPart<&SubComponent::Setup>();
}

void MasterBehaviour::_Unsetup() {
  EachPart<&SubComponent::Unsetup>();
  Unsetup();
}

void MasterBehaviour::_LateSetup() {
  LateSetup();
  EachPart<&SubComponent::LateSetup>();
}

void MasterBehaviour::_Tick() {
  if (!Ticks()) return;
  Tick();
  EachPart<&SubComponent::Tick>();
}

void MasterBehaviour::_LateTick() {
  if (!Ticks()) return;
  LateTick();
  EachPart<&SubComponent::LateTick>();
}

void MasterBehaviour::_FixedTick() {
  if (!Ticks()) return;
  FixedTick();
  EachPart<&SubComponent::FixedTick>();
}

// --- Who is called

void Root::SetRoot(MasterBehaviour* rootBehaviour) {
  // Whoever was listed under the former root is dropped.
  MasterBehaviours.clear();
  root = rootBehaviour;
}

void Root::AddMaster(MasterBehaviour* master) {
  // Without a root nobody is listed.
  if (root) MasterBehaviours.push_back(master);
}

void Root::RemoveMaster(MasterBehaviour* master) { std::erase(MasterBehaviours, master); }

}  // namespace Toolkit
