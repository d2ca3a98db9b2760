#include "toolkit/states/Processor.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/core/Type.h"

using namespace engine;

namespace Toolkit {

Processor::Processor(std::vector<IState*> registeredStates, IState& startingState, IStateContext& context)
    : registeredStates(std::move(registeredStates)), currentState(&startingState) {
  startingState.Activate(context);
}

void Processor::Update(IStateContext& context) {
  if (!currentState->IsTransitioning()) {
    currentState->Process(context);
    return;
  }
  currentState->ProcessTransition();
  if (currentState->IsTransitioning()) return;
  IState* next = requestedState;
  requestedState = nullptr;
  if (next && next != currentState) Enter(*next, context);
}

bool Processor::Refuses() const {
  return (requestedState && requestedState->IsTransitioning()) || currentState->IsTransitioning() ||
         currentState->IsBlocking();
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
  if (*found == currentState) return true;
  requestedState = *found;
  currentState->Deactivate(context);
  // Leaving may have asked for yet another state, which is in place by now.
  if (requestedState == *found && currentState->ShouldTransitionImmediately()) {
    requestedState = nullptr;
    Enter(**found, context);
  }
  return true;
}

void Processor::Enter(IState& state, IStateContext& context) {
  currentState = &state;
  state.Activate(context);
}

}  // namespace Toolkit
