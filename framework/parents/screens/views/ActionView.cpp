/*
 * Fills a view's texts and buttons from its getters and actions. The elements sit in an
 * ActionViewBase on the same object, and any of them may be missing. Each Repaint writes the
 * texts, drops the buttons' listeners and binds the actions again, so repeated repaints don't pile
 * them up. A routine may run beside this from the view's appearing until it is about to disappear.
 */
#include "framework/parents/screens/views/ActionView.h"

#include <cmath>

#include "engine/ui/Button.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/Text.h"
#include "framework/parents/screens/texts/TextUtil.h"

using namespace engine;

namespace MirelStore {

void ActionViewBase::Fields(FieldVisitor& f) {
  f("m_TitleText", TitleText), f("m_BodyText", BodyText);
  f("m_BackButton", BackButton), f("m_CloseButton", CloseButton);
  f("m_OverlayCloseButton", OverlayCloseButton);
  f("m_PrimaryButton", PrimaryButton), f("m_PrimaryButtonText", PrimaryButtonText);
  f("m_SecondaryButton", SecondaryButton), f("m_SecondaryButtonText", SecondaryButtonText);
  f("m_EqualButtonWidthMatching", EqualButtonWidthMatching);
  f("m_BodyTextHighlightColor", BodyTextHighlightColor);
}

// The empty base spares callers a check on the component itself; they check only the element they
// use.
const ActionViewBase& ActionView::Base() const {
  static const ActionViewBase none;
  Ref<ActionViewBase> base = Get<ActionViewBase>();
  return base ? *base : none;
}

// --- Texts

void ActionView::ApplyLocalization() {
  // An empty string means the view has no text for that element, which keeps what it shows.
  std::string title = GetTitleText(), body = GetBodyText();
  std::string primary = GetPrimaryButtonText(), secondary = GetSecondaryButtonText();
  if (!title.empty()) SetTitleText(title);
  if (!body.empty()) SetBodyText(body);
  if (!primary.empty()) SetPrimaryButtonText(primary);
  if (!secondary.empty()) SetSecondaryButtonText(secondary);
}

static void Write(const Ref<Text>& where, const std::string& text) {
  if (where) where->SetText(text);
}
void ActionView::SetTitleText(const std::string& text) { Write(Base().TitleText, text); }
void ActionView::SetBodyText(const std::string& text) {
  Write(Base().BodyText, TextUtil::ReplaceBoldInString(text, Base().BodyTextHighlightColor, true));
}
void ActionView::SetPrimaryButtonText(const std::string& text) { Write(Base().PrimaryButtonText, text); }
void ActionView::SetSecondaryButtonText(const std::string& text) { Write(Base().SecondaryButtonText, text); }

// --- Buttons

void ActionView::Bind(const Ref<Button>& button, Action action) {
  if (!button) return;
  // Clears first, so binding again replaces the action instead of adding a second one.
  button->OnClick.Clear();
  button->OnClick.Add(std::move(action));
}

void ActionView::RemoveAllButtonListeners() {
  for (const Ref<Button>& button : {Base().BackButton, Base().CloseButton, Base().OverlayCloseButton,
                                    Base().PrimaryButton, Base().SecondaryButton})
    if (button) button->OnClick.Clear();
}

// Takes a pointer to the member so that a press reads the action as it is by then, not as it was
// when bound. An unset action binds nothing.
void ActionView::BindTo(const Ref<Button>& button, Action ActionView::*action) {
  if (this->*action) Bind(button, {this, [this, action] { InvokeIfNotBusy(this->*action); }});
}

void ActionView::Repaint() {
  AnimatedView::Repaint();
  ApplyLocalization();
  // Has to come before the binding: BindTo skips unset actions, and a button whose action was
  // taken away would keep the old one.
  RemoveAllButtonListeners();
  if (BackAction)
    Bind(Base().BackButton, {this, [this] { DispatchBackAction(); }});
  else if (Base().BackButton)
    Base().BackButton->Owner().SetActive(false);
  BindTo(Base().CloseButton, &ActionView::CloseAction);
  BindTo(Base().OverlayCloseButton, &ActionView::CloseAction);
  BindTo(Base().PrimaryButton, &ActionView::PrimaryAction);
  BindTo(Base().SecondaryButton, &ActionView::SecondaryAction);
  if (Base().EqualButtonWidthMatching && Base().PrimaryButton && Base().SecondaryButton)
    MakeButtonsOfEqualWidth({Base().PrimaryButton, Base().SecondaryButton});
}

Ref<LayoutGroup> ActionView::ContentLayout() {
  if (!m_ContentLayout) m_ContentLayout = GetBelow<LayoutGroup>();
  return m_ContentLayout;
}

// The texts of the narrower ones get more room beside them.
void ActionView::MakeButtonsOfEqualWidth(const std::vector<Ref<Button>>& buttons) {
  if (buttons.empty() || !ContentLayout()) return;
  auto setInset = [](const Ref<Button>& button, int inset) {
    Ref<LayoutGroup> group = button->Get<LayoutGroup>();
    if (!group) return;
    Padding padding = group->GetPadding();
    padding.left = padding.right = inset;
    group->SetPadding(padding);
  };
  // Insets from an earlier call would count as width, so they go to 0 and the layout is rebuilt
  // before measuring.
  for (const Ref<Button>& button : buttons) setInset(button, 0);
  UiLayout::RebuildNow(m_ContentLayout->GetRectTransform());
  float widest = 0;
  for (const Ref<Button>& button : buttons)
    widest = std::max(widest, button->GetRectTransform().SizeDelta().x);
  // Half the gap to the widest goes on each side, rounded up to whole units: widths of 200 and 140
  // get 0 and 30.
  for (const Ref<Button>& button : buttons)
    setInset(button, static_cast<int>(std::ceil((widest - button->GetRectTransform().SizeDelta().x) * 0.5f)));
}

// --- What runs meanwhile

void ActionView::OnDidAppear(bool animated) {
  AnimatedView::OnDidAppear(animated);
  if (UpdateImpl) m_UpdateRoutine = StartRoutine(UpdateImpl());
}

void ActionView::OnWillDisappear(bool animated) {
  if (m_UpdateRoutine) StopRoutine(m_UpdateRoutine);
  m_UpdateRoutine = {};
  // Goes with the routine: the next appearance runs nothing unless this is set again.
  UpdateImpl = {};
  AnimatedView::OnWillDisappear(animated);
}

void ActionView::OnEscapeButtonPressed() {
  // With a back action the base handles the key; without one it closes the view.
  BackAction ? AnimatedView::OnEscapeButtonPressed() : InvokeIfNotBusy(CloseAction);
}

void ActionView::OnDestroy() {
  AnimatedView::OnDestroy();
  RemoveAllButtonListeners();
  // Lets go of what the actions hold, once the listeners that would call them are gone.
  CloseAction = PrimaryAction = SecondaryAction = {};
}

}  // namespace MirelStore
