/*
 * Passes the hooks of the open module on to the root and its parts, then to the masters in Root.
 * OnCreate registers the root before its Init runs. Set-up follows there, or at the end of the
 * first frame in LateSetupCR, which then calls the late set-up.
 */
#include "toolkit/loop/RootBehaviour.h"

namespace Toolkit {

// Masters may come and go while they are called.
template <void (MasterBehaviour::*kHook)()>
static void EachMaster() {
  // The size is read anew each time, so a master added during the round is still reached.
  for (size_t i = 0; i < Root::MasterBehaviours.size(); ++i) (Root::MasterBehaviours[i]->*kHook)();
}

void RootDriver::OnCreate() {
  Root::SetRoot(this);
  _Init();
  if (WhenToSetUp() == SetupTime::AtOnce) SetUp();
}

void RootDriver::OnStart() { StartRoutine(LateSetupCR()); }

engine::Routine RootDriver::LateSetupCR() {
  if (IsSetUp()) {
    co_await engine::NextFrame();
  } else {
    co_await engine::EndOfFrame();
    SetUp();
    EachMaster<&MasterBehaviour::SetUp>();
  }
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
