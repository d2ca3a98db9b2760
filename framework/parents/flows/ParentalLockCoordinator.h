#pragma once
// Keeps children out of what is meant for parents. What follows an outcome is the caller's: the gate stays
// open until somebody closes it or opens another screen in its place.
#include "framework/parents/flows/Coordinator.h"

namespace MirelStore {

class ParentalLockCoordinator : public Coordinator {
 public:
  static inline bool HasPassedParentalLock = false;
  static inline engine::Event<> ParentalLockPassedAction;

  bool IsForced = false;  // asks also somebody who has passed before
  bool ShouldKeepPrevious = false;
  // FailAction comes with every wrong answer; giving up, a time without input and too many wrong answers
  // cancel.
  engine::Action SkipAction, PassAction, CancelAction, FailAction;
  engine::Routine RunImpl() override;

 protected:
  virtual void OnParentalLockSkip() { SkipAction ? SkipAction() : OnParentalLockPass(); }
  virtual void OnParentalLockPass() { PassAction(); }
  virtual void OnParentalLockCancel() { CancelAction(); }
  virtual void OnParentalLockFail() { FailAction(); }
  virtual void OnParentalLockTimeout() { CancelAction(); }
  virtual void OnParentalLockMaxFailedAttemptsReached() { CancelAction(); }

 private:
  using Outcome = void (ParentalLockCoordinator::*)();
  void RunParentalLock();
  void Pass();
  engine::Action Refuse(Outcome outcome);
  void Track(const char* status) const;
};

}  // namespace MirelStore
