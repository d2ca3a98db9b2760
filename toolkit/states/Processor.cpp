/*
 * Keeps one state current and hands over to another on request. A request deactivates the old
 * state; the new one is activated at once, or by the Update that finds the old one's way out
 * finished. A state without an immediate change must report IsTransitioning after Deactivate,
 * because Update looks at the waiting request only then.
 */
#include "toolkit/states/Processor.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/core/Type.h"

using namespace engine;

namespace Toolkit {

Processor::Processor(std::vector<IState*> registeredStates, IState& startingState, IStateContext& context)
    : registeredStates(std::move(registeredStates)), currentState_(&startingState) {
  startingState.Activate(context);
}

void Processor::Update(IStateContext& context) {
  if (!currentState_->IsTransitioning()) {
    currentState_->Process(context);
    return;
  }
  currentState_->ProcessTransition();
  if (currentState_->IsTransitioning()) return;
  IState* next = requestedState_;
  // Cleared before Enter, so that a request made in Activate isn't wiped out. The new state's
  // first Process comes with the next Update.
  requestedState_ = nullptr;
  if (next && next != currentState_) Enter(*next, context);
}

bool Processor::Refuses() const {
  return (requestedState_ && requestedState_->IsTransitioning()) || currentState_->IsTransitioning() ||
         currentState_->IsBlocking();
}

bool Processor::RequestStateSwitch(const std::type_info& type, IStateContext& context) {
  if (Refuses()) return false;
  auto found = std::find_if(registeredStates.begin(), registeredStates.end(),
                            [&](IState* state) { return typeid(*state) == type; });
  if (found == registeredStates.end()) {
    Log::Error("Unable to find requested state [" + ClassName(type) +
               "] in RequestStateSwitch.  Was the state registered?");
    return false;
  }
  // Asking for the current state succeeds without restarting it.
  if (*found == currentState_) return true;
  // Set before Deactivate, so that a request made while leaving can replace it.
  requestedState_ = *found;
  currentState_->Deactivate(context);
  // Leaving may have asked for yet another state, which is in place by now.
  if (requestedState_ == *found && currentState_->ShouldTransitionImmediately()) {
    requestedState_ = nullptr;
    Enter(**found, context);
  }
  return true;
}

void Processor::Enter(IState& state, IStateContext& context) {
  currentState_ = &state;
  state.Activate(context);
}

}  // namespace Toolkit
