#pragma once
// A question or a notice: a sentence, a button that does what it says, and one that closes.
#include <string>

#include "framework/mirelstore/AnimatedView.h"

namespace engine {
class Button;
class Text;
}  // namespace engine

namespace MirelStore {

class ActionView : public AnimatedView {
 public:
  void Fields(engine::FieldVisitor& f) override;
  engine::Action CloseAction, PrimaryAction;
  void Repaint() override;

 protected:
  // Empty ones leave what the template says.
  virtual std::string GetBodyText() const { return {}; }
  virtual std::string GetPrimaryButtonText() const { return {}; }

 private:
  void Bind(const engine::Ref<engine::Button>& button, void (ActionView::*handler)());
  void DispatchCloseAction() { InvokeIfNotBusy(CloseAction); }
  void DispatchPrimaryAction() { InvokeIfNotBusy(PrimaryAction); }
  engine::Ref<engine::Text> m_BodyText, m_PrimaryButtonText;
  engine::Ref<engine::Button> m_CloseButton, m_OverlayCloseButton, m_PrimaryButton;
};

}  // namespace MirelStore
