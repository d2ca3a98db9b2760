/*
 * Paints texts, buttons, toggles and dropdowns from their providers and hands the user's input
 * back to them. The three controls build on the text element: each sets up its own part and then
 * calls the text's Repaint, which reports completion. Providers are looked up anew at each
 * painting and each input, and a missing one leaves the control without effect.
 */
#include "framework/mirelparentsarea/ViewElements.h"

#include "engine/ui/Button.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Text.h"
#include "framework/mirelparentsarea/DataProviders.h"

using namespace engine;

namespace MirelParentsArea {

void TextViewElement::Fields(FieldVisitor& f) {
  AbstractViewElement::Fields(f);
  f("m_Text", m_Text);
}
void TextViewElement::ShowText() {
  Ref<ITextDataProvider> provider = Provider<ITextDataProvider>();
  // Without a provider the text keeps what its template says.
  if (m_Text && provider) m_Text->SetText(provider->PrimaryText());
}
void TextViewElement::Repaint(Action completeAction) {
  ShowText();
  // Called even if there was nothing to show, because the view waits for a report from each
  // element.
  completeAction();
}

// --- Button

void TextButtonViewElement::Fields(FieldVisitor& f) {
  TextViewElement::Fields(f);
  f("m_Button", m_Button);
}
void TextButtonViewElement::Repaint(Action completeAction) {
  if (m_Button) {
    // Keeps a second Repaint from binding the click twice.
    m_Button->OnClick.Clear();
    m_Button->OnClick.Add(this, &TextButtonViewElement::OnClick);
  }
  TextViewElement::Repaint(completeAction);
}
void TextButtonViewElement::OnClick() {
  if (Ref<IButtonDataProvider> provider = Provider<IButtonDataProvider>()) provider->OnClick();
}

// --- Toggle

void ToggleViewElement::Fields(FieldVisitor& f) {
  TextViewElement::Fields(f);
  f("m_Button", m_Button);
  f("m_CheckmarkObject", m_CheckmarkObject);
}
void ToggleViewElement::Repaint(Action completeAction) {
  if (m_Button) {
    m_Button->OnClick.Clear();
    m_Button->OnClick.Add(this, &ToggleViewElement::OnClick);
  }
  ShowState();
  TextViewElement::Repaint(completeAction);
}
void ToggleViewElement::OnClick() {
  if (Ref<IToggleDataProvider> provider = Provider<IToggleDataProvider>()) provider->OnClick();
  // Reads the state back instead of flipping the mark, so the mark stays right when the provider
  // changes nothing, as with an empty preference key.
  ShowState();
}
void ToggleViewElement::ShowState() {
  Ref<IToggleDataProvider> provider = Provider<IToggleDataProvider>();
  // Without a provider the mark is off.
  if (m_CheckmarkObject) m_CheckmarkObject->SetActive(provider && provider->IsOn());
}

// --- Dropdown

void StringDropdownViewElement::Fields(FieldVisitor& f) {
  TextViewElement::Fields(f);
  f("m_Dropdown", m_Dropdown);
}
void StringDropdownViewElement::Repaint(Action completeAction) {
  Ref<IDropdownDataProvider> provider = Provider<IDropdownDataProvider>();
  if (m_Dropdown && provider) {
    std::vector<DropdownOption> options;
    int selected = 0;
    for (const DropdownOptionData& option : provider->Options()) {
      // The option is not yet in the list, so the size is its index: 2 for the third option.
      // Without a match the first stays selected.
      if (option.m_Identifier == provider->SelectedIdentifier()) selected = static_cast<int>(options.size());
      options.push_back({option.m_Text, {}});
    }
    // The handler is off while options and value are set and is bound again last, so that painting
    // is not taken for a choice.
    m_Dropdown->OnValueChanged.Clear();
    m_Dropdown->SetOptions(std::move(options));
    m_Dropdown->SetValueSilently(selected);
    m_Dropdown->OnValueChanged.Add(this, &StringDropdownViewElement::OnSelected);
  }
  TextViewElement::Repaint(completeAction);
}
void StringDropdownViewElement::OnSelected(int index) {
  Ref<IDropdownDataProvider> provider = Provider<IDropdownDataProvider>();
  // An index outside the current options is ignored.
  if (provider && index >= 0 && index < static_cast<int>(provider->Options().size()))
    provider->Select(provider->Options()[index].m_Identifier);
}

}  // namespace MirelParentsArea
