/*
 * Declares the contract between form rows and whatever leads through them: focus events, a
 * validity check and forced activation. AbstractFormItem owns the focus flag, AbstractFormInput
 * adds the handling of a text field, and its subclasses mostly supply a rule and a placeholder.
 * Validity runs one way, from IsItemValid through Validate to ValidateInput with the current text,
 * so navigation and colours follow the same rule. Overrides of OnCreate, OnFrame and OnWillDestroy
 * in text rows have to call the AbstractFormInput version, which does the focus tracking and the
 * cleanup.
 */
#pragma once
// The rows of forms. Each stands beside a control and knows whether what it holds is right. It shows that in
// its colours; messages are the screen's.
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/InputField.h"
#include "engine/ui/LayoutElement.h"

namespace MirelStore {

// Keeps the focus state and its events, and leaves to subclasses how a control gains or loses the
// focus. They change the flag through the protected methods only.
class AbstractFormItem : public engine::Component {
 public:
  void OnDestroy() override;
  engine::Event<AbstractFormItem&> OnFocus, OnFocusLost;
  bool IsItemFocused() const { return m_IsItemFocused; }
  bool IsItemValid() { return Validate(); }
  // A signal between two sides: the row sets it, and the routine that positions the row clears it
  // before measuring.
  bool RequestKeyboardShiftReposition = false;  // its height changed while it was typed into

  virtual bool RequiresKeyboardViewShift() const = 0;  // it is typed into
  virtual void ForceActivateItem() = 0;
  virtual void ForceDeactivateItem() = 0;
  virtual void Repaint() = 0;
  virtual bool Validate() = 0;

 protected:
  // Called from OnDestroy before the events are cleared; the place to cancel delayed calls and end
  // subscriptions.
  virtual void OnWillDestroy() {}
  void DispatchOnFocus();
  void DispatchOnFocusLost();
  // Drops the flag without an event, for a row that reports its loss later through
  // DispatchOnFocusLost.
  void ForgetFocus() { m_IsItemFocused = false; }

 private:
  bool m_IsItemFocused = false;
};

// A row around a text field.
class AbstractFormInput : public AbstractFormItem {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnFrame() override;

  const engine::Ref<engine::InputField>& InputField() const { return m_InputField; }
  // Without a field this is empty, so a rule that accepts empty text also accepts a row that has
  // no field.
  std::string InputText() const { return m_InputField ? m_InputField->GetText() : std::string(); }
  bool IsInputValid() const { return ValidateInput(InputText()); }
  bool NavigateToNextItemOnEnter() const { return m_NavigateToNextItemOnEnter; }
  bool RequiresKeyboardViewShift() const override { return true; }
  void ForceActivateItem() override;
  void ForceDeactivateItem() override;
  bool Validate() override { return IsInputValid(); }
  virtual float GetInputHeight() const;

  void ResetValidationHighlightState() { Highlight(State::Default); }
  // Does not look at the focus: called during typing, it replaces the focus colours with the
  // default or error ones.
  void ForceValidationHighlightState() { Highlight(IsInputValid() ? State::Default : State::Error); }
  void HighlightContentForFocusedState() { Highlight(State::Focus); }
  void HighlightContentForSuccessfulValidationState() { Highlight(State::Default); }
  void HighlightContentForFailedValidationState() { Highlight(State::Error); }

 protected:
  // Gets the text as an argument and must not change the row; it is asked both for colours and
  // before Return leads on.
  virtual bool ValidateInput(const std::string& text) const = 0;
  virtual void OnInputFocused();
  // An override that leaves out the base call also leaves out the delay, the validation colours
  // and the OnFocusLost event.
  virtual void OnInputFocusLost(const std::string& text);
  // Runs once the delay is over and the colours are set, just before OnFocusLost.
  virtual void OnInputFocusDidLose() {}
  void OnWillDestroy() override;
  void SetPlaceholder(const std::string& key, const std::string& text);

 private:
  enum class State { Default, Focus, Error };
  void Highlight(State state);
  void CompleteFocusLoss();
  void ShowLabel();

  engine::Ref<engine::InputField> m_InputField;
  std::vector<engine::Ref<engine::Graphic>> m_TintGraphics;  // take the state's colour: a frame, a line
  engine::Color m_CaretColor, m_SelectionColor;
  engine::Color m_PlaceholderDefaultColor, m_PlaceholderErrorColor;
  engine::Color m_InputFieldDefaultColor, m_InputFieldErrorColor;
  engine::Color m_TintGraphicsDefaultColor, m_TintGraphicsFocusColor, m_TintGraphicsErrorColor;
  bool m_NavigateToNextItemOnEnter = true;
  engine::Ref<engine::Text> m_Label;  // says what the placeholder said, once there is something in its place
  engine::Ref<engine::SceneObject> m_FocusObject, m_ErrorObject;  // shown in that state
  // The field's focus at the last OnFrame. It starts as false, so a field that already has the
  // focus in the first frame counts as a gain.
  bool m_PreviousInputFocusValue = false;
};

enum class NamePlaceholder { Name };
// With m_UseDefaultInputValidation off, as it is by default, every text passes, even an empty one;
// switched on, the text must not be empty.
class FormInput : public AbstractFormInput {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Repaint() override;

 protected:
  bool ValidateInput(const std::string& text) const override {
    return !m_UseDefaultInputValidation || !text.empty();
  }

 private:
  NamePlaceholder m_PlaceHolderTextTranslation = NamePlaceholder::Name;
  bool m_UseDefaultInputValidation = false;
};

enum class EmailPlaceholder { ParentsEmail, Email };
class FormEmailInput : public AbstractFormInput {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Repaint() override;

 protected:
  bool ValidateInput(const std::string& text) const override;

 private:
  EmailPlaceholder m_PlaceHolderTextTranslation = EmailPlaceholder::ParentsEmail;
};

// Masks its text and can show it at the press of a button. The field's content type is the only
// record of what is visible, so there is no second flag to keep in step.
class FormPasswordInput : public AbstractFormInput {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void Repaint() override;
  void TogglePasswordVisibility();
  void ShowPasswordInput() { SetVisible(true); }
  void HidePasswordInput() { SetVisible(false); }

 protected:
  bool ValidateInput(const std::string& text) const override;
  void OnWillDestroy() override;

 private:
  void SetVisible(bool visible);
  // In characters, not bytes.
  int m_MinimumPasswordLength = 6;
  engine::Ref<engine::Selectable> m_ShowPasswordButton;
  engine::Ref<engine::Text> m_ShowPasswordButtonText;
  bool m_IsShowPasswordInitialState = false;
  // Filled by Repaint and put on the button by SetVisible, so Repaint has to come first.
  std::string m_ShowPasswordText, m_HidePasswordText;
  engine::Listening heard_;
};

// Several lines. It can grow with its text.
class FormTextAreaInput : public AbstractFormInput {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnFrame() override;
  void Repaint() override {}
  float GetInputHeight() const override;

 protected:
  bool ValidateInput(const std::string& text) const override {
    return !m_RequiresInputForValidation || !text.empty();
  }

 private:
  void Resize();
  // Growing needs m_LayoutElement as well as the flag, because the height is passed on as its
  // minimum.
  bool m_RequiresInputForValidation = false, m_GrowWithTextVertical = false;
  engine::Ref<engine::LayoutElement> m_LayoutElement;
  // Both are taken once in OnCreate, before any growth, and serve as the fixed base of each later
  // measurement.
  float m_InitialMinimumHeight = 0, m_TextPadding = 0;
  std::string m_PreviousText;
};

// A row around a drop-down.
class DropDownFormItem : public AbstractFormItem {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_Dropdown", m_Dropdown); }
  void OnCreate() override;
  void OnFrame() override;

  const std::vector<std::string>& OptionItems() const { return m_DropdownOptions; }
  void SetOptionItems(const std::vector<std::string>& items);
  std::string SelectedItemString();  // empty: none is chosen
  // The -1 for a missing control lies outside every list, so Validate rejects it.
  int SelectedItemInt() const { return m_Dropdown ? m_Dropdown->Value() : -1; }

  // No keyboard is needed here; FormInputNavigation answers focus on such a row by moving the
  // content down.
  bool RequiresKeyboardViewShift() const override { return false; }
  void ForceActivateItem() override;
  void ForceDeactivateItem() override;
  void Repaint() override {}
  bool Validate() override;

 protected:
  void OnWillDestroy() override;

 private:
  // A choice ends the focus at once, without the delay that text rows have.
  void OnDropdownValueChanged(int) { DispatchOnFocusLost(); }
  engine::Ref<engine::Dropdown> m_Dropdown;
  std::vector<std::string> m_DropdownOptions;
  engine::Listening heard_;
};

}  // namespace MirelStore
