#include "framework/mirelstore/StoreFacade.h"

#include "framework/mirelstore/ParentalLockCoordinator.h"
#include "framework/mirelstore/RootViewController.h"

using namespace engine;

namespace MirelStore {

// A gate that was passed counts until the last screen has closed.
static void ForgetParentalLock() { ParentalLockCoordinator::HasPassedParentalLock = false; }

void StoreFacade::OnCreate() {
  m_Runner = Owner().Add<CoordinatorRunner>();
  m_Runner->OnStartedRunning.Add(&ForgetParentalLock);
  m_Runner->OnStoppedRunning.Add(&ForgetParentalLock);
  m_Runner->Initialize(RootViewController::CreateInstance());
}

}  // namespace MirelStore
