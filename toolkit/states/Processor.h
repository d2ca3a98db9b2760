#pragma once
// Runs one state of several at a time. Others are asked for by their class; the old state may first play its
// way out, and may refuse:
//
//   struct Closed : Toolkit::State { void Activate(IStateContext&) override { ... } };
//   Closed closed; Open open;
//   Processor doors{{&closed, &open}, closed, context};
//   doors.RequestStateSwitch<Open>(context);
//   doors.Update(context);   // every frame
//
// The states belong to the processor's owner.
#include <typeinfo>
#include <vector>

namespace Toolkit {

// What the owner shares with his states.
struct IStateContext {
  virtual ~IStateContext() = default;
};

class IState {
 public:
  virtual ~IState() = default;
  virtual bool IsTransitioning() = 0;              // plays its way out
  virtual bool ShouldTransitionImmediately() = 0;  // has none
  virtual bool IsBlocking() = 0;                   // refuses every switch
  virtual void ProcessTransition() = 0;            // a frame of its way out
  virtual void Activate(IStateContext& context) = 0;
  virtual void Process(IStateContext& context) = 0;  // a frame
  virtual void Deactivate(IStateContext& context) = 0;
};

// A state that changes at once and refuses nothing.
class State : public IState {
 public:
  bool IsTransitioning() override { return false; }
  bool ShouldTransitionImmediately() override { return true; }
  bool IsBlocking() override { return false; }
  void ProcessTransition() override {}
  void Activate(IStateContext&) override {}
  void Process(IStateContext&) override {}
  void Deactivate(IStateContext&) override {}
};

class Processor {
 public:
  Processor(std::vector<IState*> registeredStates, IState& startingState, IStateContext& context);
  void Update(IStateContext& context);

  // True when the switch is done, under way or not needed. T is the state's own class, not one of its bases.
  template <class T>
  bool RequestStateSwitch(IStateContext& context) {
    return RequestStateSwitch(typeid(T), context);
  }
  // None when it is no T.
  template <class T>
  T* GetCurrentState() const {
    return dynamic_cast<T*>(currentState_);
  }

 private:
  bool RequestStateSwitch(const std::type_info& type, IStateContext& context);
  bool Refuses() const;
  void Enter(IState& state, IStateContext& context);
  std::vector<IState*> registeredStates;
  IState* currentState_;
  IState* requestedState_ = nullptr;  // waits for the current one's way out
};

}  // namespace Toolkit
