#pragma once
// Greets parents on the first start. Whatever they choose, they show at the gate that they are parents.
#include "framework/parents/account/AccountFlow.h"

namespace engine {
class Button;
}

namespace MirelStore {

class AccountGetStartedView : public AnimatedView {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Repaint() override;
  void OnDestroy() override;
  void InitializeDummyValues() override;
  engine::Action GetStartedAction, SignInAction;  // without the second one its button isn't shown

 private:
  void Bind(const engine::Ref<engine::Button>& button, engine::Action AccountGetStartedView::*action);
  engine::Ref<engine::Button> m_GetStartedButton, m_AlreadyHaveAnAccountButton;
};

// Another of the makers' apps knows the parents; or this one does.
class AccountGetStartedKnownUserView : public AccountGetStartedView {};
class AccountGetStartedSignedInView : public AccountGetStartedView {};

// Every choice passes the gate. There is no other way out than through it.
class AccountGetStartedCoordinator : public AccountFlow {
 public:
  engine::Action CompleteAction;
  engine::Routine RunImpl() override;

 protected:
  virtual void OnComplete() { CompleteAction(); }
  virtual void RunGetStarted();
  virtual void RunGetStartedKnownUser();
  virtual void RunGetStartedSignedIn();

 private:
  // What is reported, what the gate is for, and what comes after it.
  struct Choice {
    const char *result, *context;
    engine::Action pass;
  };
  template <class V>
  void OpenStart(Choice main, Choice second, engine::Action again);
  engine::Action Choose(Choice choice, engine::Action again);
  void TrackResult(const char* eventName, const std::string& action);
  void RunSignIn(engine::Action back);
};

}  // namespace MirelStore
