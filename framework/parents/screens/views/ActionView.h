#pragma once
// A question or a notice: a title, a sentence whose bold words are coloured, a main button and a quiet one,
// and ways out. Subclasses only say something else; what they don't say, their templates do.
#include <string>

#include "framework/parents/screens/views/AnimatedView.h"

namespace engine {
class Button;
class LayoutGroup;
class Text;
}  // namespace engine

namespace MirelStore {

// Where a template keeps its texts and buttons, whatever class its screen is.
class ActionViewBase : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  engine::Ref<engine::Text> TitleText, BodyText, PrimaryButtonText, SecondaryButtonText;
  engine::Ref<engine::Button> BackButton, CloseButton, OverlayCloseButton, PrimaryButton, SecondaryButton;
  bool EqualButtonWidthMatching = true;
  engine::Color BodyTextHighlightColor{0, 0, 0, 0};
};

class ActionView : public AnimatedView {
 public:
  engine::Action CloseAction, PrimaryAction, SecondaryAction;
  engine::Delegate<engine::Routine()> UpdateImpl;  // runs while the screen is shown
  void OnDidAppear(bool animated) override;
  void OnWillDisappear(bool animated) override;
  void OnDestroy() override;
  void OnEscapeButtonPressed() override;  // back, or closed where there is no way back
  void Repaint() override;

  // All of it is empty when the template has none.
  const ActionViewBase& Base() const;

 protected:
  virtual void ApplyLocalization();
  // Empty ones leave what the template says.
  virtual std::string GetTitleText() const { return {}; }
  virtual std::string GetBodyText() const { return {}; }
  virtual std::string GetPrimaryButtonText() const { return {}; }
  virtual std::string GetSecondaryButtonText() const { return {}; }
  virtual void SetTitleText(const std::string& text);
  virtual void SetBodyText(const std::string& text);
  virtual void SetPrimaryButtonText(const std::string& text);
  virtual void SetSecondaryButtonText(const std::string& text);

  // The button does this and nothing else from now on.
  static void Bind(const engine::Ref<engine::Button>& button, engine::Action action);
  void MakeButtonsOfEqualWidth(const std::vector<engine::Ref<engine::Button>>& buttons);

 private:
  void RemoveAllButtonListeners();
  void BindTo(const engine::Ref<engine::Button>& button, engine::Action ActionView::*action);
  engine::Ref<engine::LayoutGroup> ContentLayout();

  engine::Ref<engine::LayoutGroup> m_ContentLayout;
  engine::Routine m_UpdateRoutine;
};

}  // namespace MirelStore
