#include "toolkit/loop/RootBehaviour.h"

namespace Toolkit {

// Masters may come and go while they are called.
template <void (MasterBehaviour::*kHook)()>
static void EachMaster() {
  for (size_t i = 0; i < Root::MasterBehaviours.size(); ++i) (Root::MasterBehaviours[i]->*kHook)();
}

void RootDriver::OnCreate() {
  Root::SetRoot(this);
  _Init();
  _Setup();
}

void RootDriver::OnStart() { StartRoutine(LateSetupCR()); }

engine::Routine RootDriver::LateSetupCR() {
  co_await engine::NextFrame();
  _LateSetup();
}

void RootDriver::_Init() {
  Begin();
  Init();
}

void RootDriver::_LateSetup() {
  MasterBehaviour::_LateSetup();
  EachMaster<&MasterBehaviour::_LateSetup>();
}

void RootDriver::_Tick() {
  MasterBehaviour::_Tick();
  EachMaster<&MasterBehaviour::_Tick>();
}

void RootDriver::_LateTick() {
  MasterBehaviour::_LateTick();
  EachMaster<&MasterBehaviour::_LateTick>();
}

void RootDriver::_FixedTick() {
  MasterBehaviour::_FixedTick();
  EachMaster<&MasterBehaviour::_FixedTick>();
}

}  // namespace Toolkit
