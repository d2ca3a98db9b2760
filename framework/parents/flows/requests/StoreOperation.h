#pragma once
// What the store does in the background and a flow waits for:
//   std::shared_ptr<DefineFlowOperation> operation = ...;
//   co_await operation;
//   if (operation->State() == OperationState::Complete) ...
// It begins as soon as it is made, and runs once.
#include "engine/core/Routine.h"

namespace MirelStore {

enum class OperationState { Unknown, Running, Complete, Error };

template <class ErrorKind>
class StoreOperation : public engine::Waitable {
 public:
  OperationState State() const { return m_State; }
  ErrorKind Error() const { return m_Error; }
  bool KeepWaiting() override { return m_State == OperationState::Running; }

 protected:
  void Fail(ErrorKind error) {
    m_Error = error;
    m_State = OperationState::Error;
  }
  ErrorKind m_Error{};
  OperationState m_State = OperationState::Unknown;
};

}  // namespace MirelStore
