/*
 * Turns what happens in text fields and drop-downs into the focus events, colours and validity of
 * form rows. A text row polls its field each frame to notice a gain of focus, but learns of the
 * end from OnEndEdit and reports it after a delay, which a new gain cancels. Completing the loss
 * validates the text, colours the row and then raises OnFocusLost. Drop-down rows instead compare
 * their focus flag with the open state of the list. Subclasses add their rule in ValidateInput or
 * Validate and their texts in Repaint.
 */
#include "framework/parents/forms/FormItem.h"

#include <algorithm>

#include "engine/core/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/RectTransform.h"
#include "framework/parents/flows/services/StoreHelpers.h"
#include "framework/parents/screens/texts/TextSizeUtil.h"
#include "framework/texts/LocalizationUtil.h"

using namespace engine;
using MirelLocalization::LocalizationUtil;

namespace MirelStore {

static constexpr float kFocusLossDelay = 0.2f;
static constexpr const char* kFocusLoss = "FocusLoss";

// --- Every row

void AbstractFormItem::OnDestroy() {
  StopAllRoutines();
  // The subclass lets go of its control while its own events still have their listeners; they are
  // cleared after that.
  OnWillDestroy();
  OnFocus.Clear();
  OnFocusLost.Clear();
}
void AbstractFormItem::DispatchOnFocus() {
  // The flag changes before the event here and in DispatchOnFocusLost, because listeners ask
  // IsItemFocused while they handle it. FormInputNavigation would otherwise still find the row
  // that is just losing its focus.
  m_IsItemFocused = true;
  OnFocus(*this);
}
void AbstractFormItem::DispatchOnFocusLost() {
  m_IsItemFocused = false;
  OnFocusLost(*this);
}

// --- Those with text

void AbstractFormInput::Fields(FieldVisitor& f) {
  f("m_InputField", m_InputField);
  f("m_TintGraphics", m_TintGraphics);
  f("m_CaretColor", m_CaretColor), f("m_SelectionColor", m_SelectionColor);
  f("m_PlaceholderDefaultColor", m_PlaceholderDefaultColor);
  f("m_PlaceholderErrorColor", m_PlaceholderErrorColor);
  f("m_InputFieldDefaultColor", m_InputFieldDefaultColor);
  f("m_InputFieldErrorColor", m_InputFieldErrorColor);
  f("m_TintGraphicsDefaultColor", m_TintGraphicsDefaultColor);
  f("m_TintGraphicsFocusColor", m_TintGraphicsFocusColor);
  f("m_TintGraphicsErrorColor", m_TintGraphicsErrorColor);
  f("m_NavigateToNextItemOnEnter", m_NavigateToNextItemOnEnter);
  f("m_Label", m_Label);
  f("m_FocusObject", m_FocusObject), f("m_ErrorObject", m_ErrorObject);
}

// A field that wasn't assigned is looked for on the same object. Without one the row stays
// unpainted, and the other methods have to allow for the missing field.
void AbstractFormInput::OnCreate() {
  if (!m_InputField) m_InputField = Get<engine::InputField>();
  if (!m_InputField) return;
  m_InputField->SetCaretColor(m_CaretColor);
  m_InputField->SetSelectionColor(m_SelectionColor);
  m_InputField->OnEndEdit.Add(this, &AbstractFormInput::OnInputFocusLost);
  // Repaint is virtual and runs here with the field already found, so overrides can set
  // placeholder and content through InputField().
  Repaint();
  ResetValidationHighlightState();
}

void AbstractFormInput::OnWillDestroy() {
  // A loss still waiting must not complete on a row that is going away.
  CancelCalls(kFocusLoss);
  // Clear takes off all listeners of the field's event, not just this row's.
  if (m_InputField) m_InputField->OnEndEdit.Clear();
}

void AbstractFormInput::SetPlaceholder(const std::string& key, const std::string& text) {
  std::string shown = LocalizationUtil::GetString(key, text);
  if (Ref<Text> placeholder = m_InputField ? m_InputField->Placeholder().As<Text>() : nullptr)
    placeholder->SetText(shown);
  if (m_Label) m_Label->SetText(shown);
}

void AbstractFormInput::OnFrame() {
  if (!m_InputField) return;
  bool focused = m_InputField->IsFocused();
  // Only the change from unfocused to focused counts; otherwise OnFocus would be raised in every
  // frame of typing.
  if (focused && !m_PreviousInputFocusValue) OnInputFocused();
  m_PreviousInputFocusValue = focused;
  ShowLabel();
}

// An empty field without focus shows the placeholder and no label; focus or a single character
// swaps them. The placeholder is hidden through its renderer colour, so the colour that Highlight
// gives it is kept.
void AbstractFormInput::ShowLabel() {
  if (!m_Label) return;
  bool inUse = m_InputField->IsFocused() || !InputText().empty();
  m_Label->Owner().SetActive(inUse);
  if (m_InputField->Placeholder())
    m_InputField->Placeholder()->SetRendererColor({1, 1, 1, inUse ? 0.0f : 1.0f});
}

void AbstractFormInput::OnInputFocused() {
  // Coming back within the delay drops the waiting loss, so listeners can get OnFocus twice with
  // no OnFocusLost between.
  CancelCalls(kFocusLoss);
  HighlightContentForFocusedState();
  m_InputField->MoveCaretToEnd();
  DispatchOnFocus();
}

// The loss counts a little later: the same field may be chosen again.
void AbstractFormInput::OnInputFocusLost(const std::string&) {
  // The flag goes at once, although the event comes later: in the meantime the row no longer
  // counts as focused. The waiting call is cancelled first so that two ends of editing lead to one
  // loss.
  ForgetFocus();
  CancelCalls(kFocusLoss);
  if (Owner().IsActive())
    CallAfter(kFocusLossDelay, {this, &AbstractFormInput::CompleteFocusLoss}, kFocusLoss);
  else
    CompleteFocusLoss();
}

// Colours come first, then the subclass hook, then the event, so listeners meet a row that already
// shows whether its text is right. A required field left empty turns to its error colours here.
void AbstractFormInput::CompleteFocusLoss() {
  ForceValidationHighlightState();
  OnInputFocusDidLose();
  DispatchOnFocusLost();
}

void AbstractFormInput::ForceActivateItem() {
  if (m_InputField) m_InputField->Activate();
}
void AbstractFormInput::ForceDeactivateItem() {
  if (m_InputField) m_InputField->Deactivate();
}
float AbstractFormInput::GetInputHeight() const {
  return m_InputField ? m_InputField->GetRectTransform().Height() : 0;
}

// Focus changes only m_TintGraphics and m_FocusObject; text, placeholder and label know just the
// default and the error colour. Every part is optional.
void AbstractFormInput::Highlight(State state) {
  bool wrong = state == State::Error;
  if (Ref<Text> text = m_InputField ? m_InputField->TextComponent() : nullptr)
    text->SetColor(wrong ? m_InputFieldErrorColor : m_InputFieldDefaultColor);
  const Color& placeholder = wrong ? m_PlaceholderErrorColor : m_PlaceholderDefaultColor;
  if (m_InputField && m_InputField->Placeholder()) m_InputField->Placeholder()->SetColor(placeholder);
  if (m_Label) m_Label->SetColor(placeholder);
  for (const Ref<Graphic>& graphic : m_TintGraphics)
    if (graphic)
      graphic->SetColor(wrong                   ? m_TintGraphicsErrorColor
                        : state == State::Focus ? m_TintGraphicsFocusColor
                                                : m_TintGraphicsDefaultColor);
  if (m_FocusObject) m_FocusObject->SetActive(state == State::Focus);
  if (m_ErrorObject) m_ErrorObject->SetActive(wrong);
}

// --- Names and addresses

void FormInput::Fields(FieldVisitor& f) {
  AbstractFormInput::Fields(f);
  f("m_PlaceHolderTextTranslation", m_PlaceHolderTextTranslation);
  f("m_UseDefaultInputValidation", m_UseDefaultInputValidation);
}
void FormInput::Repaint() { SetPlaceholder("FormInput.Placeholder.Name.Text", "name"); }

void FormEmailInput::Fields(FieldVisitor& f) {
  AbstractFormInput::Fields(f);
  f("m_PlaceHolderTextTranslation", m_PlaceHolderTextTranslation);
}
void FormEmailInput::Repaint() {
  if (m_PlaceHolderTextTranslation == EmailPlaceholder::ParentsEmail)
    SetPlaceholder("AccountEmailInput.Placeholder.Parents.Text", "parent's email address");
  else
    SetPlaceholder("AccountEmailInput.Placeholder.Email.Text", "email address");
}
bool FormEmailInput::ValidateInput(const std::string& text) const {
  return StoreHelpers::IsValidEmailAddress(text);
}

// --- Passwords

void FormPasswordInput::Fields(FieldVisitor& f) {
  AbstractFormInput::Fields(f);
  f("m_MinimumPasswordLength", m_MinimumPasswordLength);
  f("m_ShowPasswordButton", m_ShowPasswordButton);
  f("m_ShowPasswordButtonText", m_ShowPasswordButtonText);
  f("m_IsShowPasswordInitialState", m_IsShowPasswordInitialState);
}

void FormPasswordInput::Repaint() {
  if (InputField()) InputField()->SetMaskCharacter("\u25CF");
  SetPlaceholder("AccountPasswordInput.PasswordPlaceholder.Text", "password");
  m_ShowPasswordText = LocalizationUtil::GetString("AccountPasswordInput.Show.Text", "Show");
  m_HidePasswordText = LocalizationUtil::GetString("AccountPasswordInput.Hide.Text", "Hide");
  // Sets the current visibility again, so that the button takes the newly fetched text while a
  // shown password stays shown.
  if (InputField()) SetVisible(InputField()->Content() != ContentType::kPassword);
}

void FormPasswordInput::OnStart() {
  if (Ref<Button> button = m_ShowPasswordButton.As<Button>())
    heard_.To(button->OnClick, this, &FormPasswordInput::TogglePasswordVisibility);
  // The button texts are there by now, because OnCreate has called Repaint, provided there is a
  // field.
  SetVisible(m_IsShowPasswordInitialState);
}

// The button names what a press will do: "Hide" while the password is visible, "Show" while it is
// masked.
void FormPasswordInput::SetVisible(bool visible) {
  if (InputField()) InputField()->SetContent(visible ? ContentType::kStandard : ContentType::kPassword);
  if (m_ShowPasswordButtonText)
    m_ShowPasswordButtonText->SetText(visible ? m_HidePasswordText : m_ShowPasswordText);
}
void FormPasswordInput::TogglePasswordVisibility() {
  SetVisible(InputField() && InputField()->Content() == ContentType::kPassword);
}

// Counts code points, not bytes: "häuse" has 6 bytes in UTF-8 but 5 characters, and fails a
// minimum of 6. An empty text fails even if the minimum is 0.
bool FormPasswordInput::ValidateInput(const std::string& text) const {
  return !text.empty() && static_cast<int>(Utf32(text).size()) >= m_MinimumPasswordLength;
}

void FormPasswordInput::OnWillDestroy() {
  // The base method must be called too, since it cancels the delayed loss and lets go of the
  // field.
  AbstractFormInput::OnWillDestroy();
  heard_.End();
}

// --- Long texts

void FormTextAreaInput::Fields(FieldVisitor& f) {
  AbstractFormInput::Fields(f);
  f("m_RequiresInputForValidation", m_RequiresInputForValidation);
  f("m_LayoutElement", m_LayoutElement);
  f("m_GrowWithTextVertical", m_GrowWithTextVertical);
}

void FormTextAreaInput::OnCreate() {
  AbstractFormInput::OnCreate();
  if (m_LayoutElement) m_InitialMinimumHeight = m_LayoutElement->MinHeight();
  // A SizeDelta y of -16, a text rectangle 16 lower than its anchors span, gives a padding of 16.
  if (Ref<Text> text = InputField() ? InputField()->TextComponent() : nullptr)
    m_TextPadding = -text->GetRectTransform().SizeDelta().y;
}

void FormTextAreaInput::OnFrame() {
  // Measured only while the field has the focus, so text set by code changes the height at the
  // next focus.
  if (InputField() && InputField()->IsFocused()) Resize();
  AbstractFormInput::OnFrame();
}

void FormTextAreaInput::Resize() {
  static constexpr float kNoLimit = 10000;
  if (!m_GrowWithTextVertical || !m_LayoutElement) return;
  const Text& text = *InputField()->TextComponent();
  float height = TextSizeUtil::GetTextHeight(InputText(), text, {text.GetRectTransform().Width(), kNoLimit});
  // With an initial minimum of 60 and a padding of 16, a text of 90 gives 106, and one of 30 gives
  // 60 rather than 46. The area shrinks again when text is deleted, but not below its first
  // height.
  m_LayoutElement->SetMinHeight(std::max(m_InitialMinimumHeight, height + m_TextPadding));
  // Any change of text asks for a new position, even if the height stays the same. MoveUp in
  // FormInputNavigation clears the request.
  if (InputText() != m_PreviousText) RequestKeyboardShiftReposition = true;
  m_PreviousText = InputText();
}

// A growing area reports its first height, so the offset for Top alignment doesn't grow along with
// the text.
float FormTextAreaInput::GetInputHeight() const {
  return m_GrowWithTextVertical ? m_InitialMinimumHeight : AbstractFormInput::GetInputHeight();
}

// --- Choices

void DropDownFormItem::OnCreate() {
  if (!m_Dropdown) m_Dropdown = Get<Dropdown>();
  if (m_Dropdown) heard_.To(m_Dropdown->OnValueChanged, this, &DropDownFormItem::OnDropdownValueChanged);
}
void DropDownFormItem::OnWillDestroy() { heard_.End(); }

void DropDownFormItem::OnFrame() {
  // Equal values mean there is nothing to report. A difference means the list was opened or closed
  // by the control itself.
  if (!m_Dropdown || IsItemFocused() == m_Dropdown->IsOpen()) return;
  m_Dropdown->IsOpen() ? DispatchOnFocus() : DispatchOnFocusLost();
}

void DropDownFormItem::ForceActivateItem() {
  // Sets the flag before the list opens, so OnFrame finds both in agreement and does not raise
  // OnFocus again.
  DispatchOnFocus();
  if (m_Dropdown) m_Dropdown->Open();
}
void DropDownFormItem::ForceDeactivateItem() {
  DispatchOnFocusLost();
  if (m_Dropdown) m_Dropdown->Close();
}

void DropDownFormItem::SetOptionItems(const std::vector<std::string>& items) {
  // Kept even without a control. The chosen index isn't set here, and Validate holds it against
  // the new list.
  m_DropdownOptions = items;
  if (!m_Dropdown) return;
  m_Dropdown->ClearOptions();
  for (const std::string& item : items) m_Dropdown->AddOption(item);
}

// With three options the indexes 0 to 2 are right. A missing control gives -1 and an empty list
// has no right index, so both fail; SelectedItemString relies on this before it reads the list.
bool DropDownFormItem::Validate() {
  return SelectedItemInt() >= 0 && SelectedItemInt() < static_cast<int>(m_DropdownOptions.size());
}
std::string DropDownFormItem::SelectedItemString() {
  return Validate() ? m_DropdownOptions[SelectedItemInt()] : std::string();
}

}  // namespace MirelStore
