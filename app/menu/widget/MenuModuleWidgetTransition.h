#pragma once
// Lets the shown icon fade away, then the next one fade in, and keeps it gently breathing while it stays.
#include "app/menu/widget/MenuModuleWidgetIcon.h"
#include "framework/base/objects/CoroutineHelper.h"

namespace VornaletBundle {

class MenuModuleWidgetTransition : public engine::Component {
 public:
  enum class DisplayState { Visible, Appearing, Disappearing, Hidden };
  void Fields(engine::FieldVisitor& f) override;
  void OnDisable() override;
  void OnDestroy() override { m_Coroutines.StopAllCoroutines(); }

  void TransitionToIcon(MenuModuleWidgetIcon* icon, bool animated);  // none: nothing is shown
  void ResetTransition();
  DisplayState State() const { return m_State; }

 private:
  using Update = void (MenuModuleWidgetIcon::*)(float);
  void StartNextTransition();
  void Show();
  void Hide();
  void IconDidAppear();
  void IconDidDisappear();
  void FinishTransition();
  engine::Routine Animate(float duration, Update update, void (MenuModuleWidgetTransition::*finish)());
  engine::Routine VisibleLoop();

  float m_AppearingDurationInSeconds = 0.65f, m_DisappearingDurationInSeconds = 0.65f,
        m_VisibleLoopDurationInSeconds = 4;
  DisplayState m_State = DisplayState::Hidden;
  bool m_AnimateNextTransition = false, m_HasNextIcon = false;
  engine::Ref<MenuModuleWidgetIcon> m_CurrentIcon, m_NextIcon;
  MirelUtils::CoroutineHelper m_Coroutines{this};
};

}  // namespace VornaletBundle
