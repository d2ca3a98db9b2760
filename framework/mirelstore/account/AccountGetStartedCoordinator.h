#pragma once
// Greets parents on the first start. Whatever they choose, they show at the gate that they are parents.
#include "framework/mirelstore/flows/Coordinator.h"
#include "framework/mirelstore/views/AnimatedView.h"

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

class AccountGetStartedCoordinator : public Coordinator {
 public:
  engine::Action CompleteAction;
  engine::Routine RunImpl() override;

 protected:
  virtual void OnGetStarted();
  virtual void OnComplete() { CompleteAction(); }
  virtual void RunGetStarted();
  virtual void RunParentalLock(const std::string& context, engine::Action passAction,
                               engine::Action cancelAction);
  virtual void TrackResult(const char* eventName, const std::string& action);
};

}  // namespace MirelStore
