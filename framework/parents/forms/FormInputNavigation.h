#pragma once
// Leads through the rows of a form: Return goes on to the next one, and the content moves up while the
// on-screen keyboard would cover the row that is typed into.
#include <vector>

#include "framework/parents/forms/FormItem.h"

namespace engine {
class RectTransform;
class ScrollRect;
}  // namespace engine

namespace MirelStore {

class AbstractViewAnimation;
class View;

class FormInputNavigation : public engine::Component {
 public:
  // Which part of the free room the row comes to.
  enum class KeyboardOpenAlignment { Top, Center, Bottom };
  struct FormFocusItem {
    engine::Ref<AbstractFormItem> FormInputItem;
    KeyboardOpenAlignment Alignment = KeyboardOpenAlignment::Bottom;
    int Padding = 0;
    void Fields(engine::FieldVisitor& f) {
      f("FormInputItem", FormInputItem), f("Alignment", Alignment), f("Padding", Padding);
    }
  };
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnLateFrame() override;
  void OnDestroy() override;

  engine::Event<> FormFocusGainedAction, FormFocusLostAction;
  engine::Delegate<void(bool up)> ContentShiftAction;  // it begins to move above the keyboard, or back
  engine::Action FormCompletedAction;                  // Return was pressed on the last row, which is right
  void ForceContentShiftDown();
  const FormFocusItem* GetFocusedFormItem() const;

 private:
  void OnFocusGained(AbstractFormItem& row);
  void OnFocusLost(AbstractFormItem& row);
  engine::Routine GoToNextItem(engine::Ref<AbstractFormItem> from);
  void StartShift(engine::Routine shift);
  engine::Routine MoveUp(engine::Ref<AbstractFormItem> row);
  engine::Routine MoveDown();
  engine::Routine Glide(engine::Vector2 target, float seconds);
  engine::Vector2 TargetFor(const FormFocusItem& item, float keyboardHeight);
  const FormFocusItem* ItemOf(const AbstractFormItem* row) const;

  engine::Ref<engine::RectTransform> m_ShiftContentContainer;  // rests at (0, 0)
  float m_TopPadding = 0, m_TransitionInDuration = 0.25f, m_TransitionOutDuration = 0.25f;
  std::vector<FormFocusItem> m_FormNavigationItems;  // none: all rows below it
  engine::Ref<AbstractViewAnimation> m_AdditionalUpAnimation, m_AdditionalDownAnimation;
  engine::Ref<View> m_View;
  engine::Ref<AbstractFormItem> m_TypedInto;  // at the end of the last frame
  engine::Routine m_ViewShiftRoutine;
};

}  // namespace MirelStore
