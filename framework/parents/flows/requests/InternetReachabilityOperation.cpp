/*
 * Finds out which kind of network the device is on, as an operation that a flow can await. Start
 * either finishes it at once as not reachable or hands it to a routine, which notes the kind and
 * completes it one frame later.
 */
#include "framework/parents/flows/requests/InternetReachabilityOperation.h"

#include "engine/device/Device.h"
#include "framework/parents/flows/services/CoroutineRunner.h"

using namespace engine;

namespace MirelStore {

bool InternetReachabilityOperation::HasNetwork() { return Device::Network() != Network::kNone; }

InternetReachabilityOperation::Ref InternetReachabilityOperation::Start() {
  auto operation = std::make_shared<InternetReachabilityOperation>();
  engine::Ref<CoroutineRunner> runner = CoroutineRunner::Instance();
  if (HasNetwork() && runner) {
    // Set before the routine starts, since KeepWaiting holds a waiter back only while the state is
    // Running.
    operation->m_State = OperationState::Running;
    runner->StartRoutine(Run(operation));
  } else {
    operation->m_Reachability = InternetReachability::NotReachable;
    operation->m_State = OperationState::Complete;
  }
  return operation;
}

Routine InternetReachabilityOperation::Run(Ref self) {
  if (Device::Network() == Network::kCarrier)
    self->m_Reachability = InternetReachability::ReachableViaCarrierDataNetwork;
  // If the network is gone by now, neither test matches and the result stays Unknown, for which
  // IsReachable is false.
  if (Device::Network() == Network::kLocal)
    self->m_Reachability = InternetReachability::ReachableViaLocalAreaNetwork;
  co_await NextFrame();
  self->m_State = OperationState::Complete;
}

}  // namespace MirelStore
