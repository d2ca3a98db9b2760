#pragma once
// The base of every screen for parents. A coordinator opens it through the runner, which calls the hooks in
// this order: OnWillAppear, Repaint, Appear, OnDidAppear ... OnWillDisappear, Disappear, OnDidDisappear.
#include "engine/core/Event.h"
#include "engine/scene/Component.h"

namespace engine {
class CanvasGroup;
}

namespace MirelStore {

class View : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  engine::Ref<engine::CanvasGroup> Group();  // all of it fades together
  bool IsFullscreen() const { return m_IsFullscreen; }

  engine::Action BackAction;
  bool EscapeButtonCallsBackAction = true;
  bool IsBusy = false;  // while it comes, goes, or something is under way: buttons do nothing
  void DispatchBackAction() { InvokeIfNotBusy(BackAction); }
  void InvokeIfNotBusy(engine::Action block) {
    if (!IsBusy) block();
  }
  virtual void OnEscapeButtonPressed();

  virtual void OnWillAppear(bool /*animated*/) {}
  virtual void OnDidAppear(bool /*animated*/) {}
  virtual void OnWillDisappear(bool /*animated*/) {}
  virtual void OnDidDisappear(bool /*animated*/) {}
  virtual engine::Routine Appear(bool animated);
  virtual engine::Routine Disappear(bool animated);
  virtual void Repaint() {}  // takes over what has changed

 private:
  engine::Ref<engine::CanvasGroup> m_Group;
  bool m_IsFullscreen = true;
};

}  // namespace MirelStore
