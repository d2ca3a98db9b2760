/*
 * Spreads the text of one input field over a row of cells, one for each character of a passcode.
 * Initialize must come first: it stores the format, builds the cells, sets up the field and draws
 * the empty state. From then on the field holds the text, a filter decides what may enter, and
 * each change runs through UpdateCharacters to the cells. OnFrame keeps the caret at the end and
 * redraws when the focus changes, as the cells mark the place of the next character.
 */
#include "framework/parents/forms/FormOneTimePasscodeInput.h"

#include "engine/core/Text.h"
#include "engine/scene/World.h"
#include "engine/ui/RectTransform.h"

using namespace engine;

namespace MirelStore {

// --- A cell

void OneTimePasscodeCharacter::Fields(FieldVisitor& f) {
  f("m_Text", m_Text);
  f("m_InactiveUnderline", m_InactiveUnderline), f("m_ActiveUnderline", m_ActiveUnderline);
}
void OneTimePasscodeCharacter::SetCharacter(const std::string& character, bool selected) {
  if (m_Text) m_Text->SetText(character);
  if (m_InactiveUnderline) m_InactiveUnderline->Owner().SetActive(!selected);
  if (m_ActiveUnderline) m_ActiveUnderline->Owner().SetActive(selected);
}
void OneTimePasscodeCharacter::SetInactiveUnderlineColor(const Color& color) {
  if (m_InactiveUnderline) m_InactiveUnderline->SetColor(color);
}
void OneTimePasscodeCharacter::SetActiveUnderlineColor(const Color& color) {
  if (m_ActiveUnderline) m_ActiveUnderline->SetColor(color);
}

// --- The row

void FormOneTimePasscodeInput::Fields(FieldVisitor& f) {
  AbstractFormInput::Fields(f);
  f("m_InactiveUnderlineColor", m_InactiveUnderlineColor);
  f("m_ActiveUnderlineColor", m_ActiveUnderlineColor);
  f("m_CharacterContainer", m_CharacterContainer);
  f("m_CharacterTemplate", m_CharacterTemplate);
}

void FormOneTimePasscodeInput::Initialize(const OneTimePasscodeResponseJson& response) {
  OneTimePasscodeResponse = response;
  // The set of allowed characters belongs to the previous format, so it has to be worked out
  // again.
  m_AreEligibleCharactersKnown = false;
  BuildCells();
  SetUpField();
  UpdateCharacters(InputText());
}

void FormOneTimePasscodeInput::BuildCells() {
  // Initialize may run again with another length, so the old cells go before new ones are made.
  for (const Ref<OneTimePasscodeCharacter>& cell : m_Characters)
    if (cell) DestroyNow(&cell->Owner());
  m_Characters.clear();
  if (!m_CharacterTemplate || !m_CharacterContainer) return;
  // The template is only a pattern and stays hidden; each copy is switched on once its blank and
  // colours are set.
  m_CharacterTemplate->Owner().SetActive(false);
  for (int i = 0; i < OneTimePasscodeResponse.format.length; ++i) {
    Ref<OneTimePasscodeCharacter> cell = Instantiate(m_CharacterTemplate, &m_CharacterContainer->Owner());
    cell->SetCharacter(" ", false);
    cell->SetInactiveUnderlineColor(m_InactiveUnderlineColor);
    cell->SetActiveUnderlineColor(m_ActiveUnderlineColor);
    cell->Owner().SetActive(true);
    m_Characters.push_back(cell);
  }
}

void FormOneTimePasscodeInput::SetUpField() {
  if (!InputField()) return;
  bool isNumeric = OneTimePasscodeResponse.IsNumericOnly() || FallbackToNumericKeyboard;
  InputField()->SetText("");
  InputField()->SetCharacterLimit(OneTimePasscodeResponse.format.length);
  InputField()->SetContent(ContentType::kCustom);
  InputField()->SetKeyboard(isNumeric ? KeyboardType::kNumberPad : KeyboardType::kDefault);
  // Characters come at the end or not at all.
  Ref<FormOneTimePasscodeInput> self(this);
  // With "12" in the field, a character at index 2 is tried and one at index 1 is refused. The
  // null character stands for a refusal. The filter holds a Ref instead of a bare this, and
  // refuses everything once that is empty.
  InputField()->SetCharacterFilter([self](const std::u32string& text, int index, char32_t character) {
    bool fits =
        self && index == static_cast<int>(text.size()) && self->EligibleCharacters().contains(character);
    return fits ? character : U'\0';
  });
  // Ends the subscriptions of an earlier Initialize; otherwise each change would be handled twice.
  heard_.End();
  heard_.To(InputField()->OnValueChanged, this, &FormOneTimePasscodeInput::UpdateCharacters);
  heard_.To(InputField()->OnEndEdit, this, &FormOneTimePasscodeInput::UpdateCharacters);
}

const std::set<char32_t>& FormOneTimePasscodeInput::EligibleCharacters() {
  // The exchange returns the old flag and sets it in the same step, so the set is built on the
  // first call after Initialize and reused after that.
  if (std::exchange(m_AreEligibleCharactersKnown, true)) return m_EligibleCharacters;
  const OneTimePasscodeResponseJson::FormatJson& format = OneTimePasscodeResponse.format;
  auto add = [this](const std::u32string& characters) {
    m_EligibleCharacters.insert(characters.begin(), characters.end());
  };
  m_EligibleCharacters.clear();
  add(Utf32(format.custom));
  if (format.lower) add(U"abcdefghijklmnopqrstuvwxyz");
  if (format.upper) add(U"ABCDEFGHIJKLMNOPQRSTUVWXYZ");
  if (format.special) add(U"~!@#$%^&()_+-={}[];',.");
  // Taken before the digits are added: a format of digits alone still counts as empty here, while
  // one with lower-case letters and digits does not.
  FallbackToNumericKeyboard = m_EligibleCharacters.empty();
  if (format.number) add(U"0123456789");
  return m_EligibleCharacters;
}

// With "12" in six cells, the first two show the digits, the third is marked while the field has
// the focus, and the rest are blank. When the code is complete, no index matches and no cell is
// marked.
void FormOneTimePasscodeInput::UpdateCharacters(const std::string& text) {
  std::u32string characters = Utf32(text);
  for (size_t i = 0; i < m_Characters.size(); ++i)
    if (m_Characters[i])
      m_Characters[i]->SetCharacter(i < characters.size() ? Utf8(characters.substr(i, 1)) : " ",
                                    i == characters.size() && IsFocused);
}

void FormOneTimePasscodeInput::OnFrame() {
  AbstractFormInput::OnFrame();
  if (!InputField()) return;
  // The filter accepts characters only at the end, so with the caret left further forward typing
  // would do nothing.
  if (InputField()->IsFocused() &&
      InputField()->CaretPosition() < static_cast<int>(Utf32(InputText()).size()))
    InputField()->MoveCaretToEnd();
  // Redraws only when the focus has changed; changes of text come through the events.
  if (IsFocused == InputField()->IsFocused()) return;
  IsFocused = InputField()->IsFocused();
  UpdateCharacters(InputText());
}

// Checks the number of characters, not which ones they are: for a length of 6, "12345" fails.
// Empty text fails even if the length is 0.
bool FormOneTimePasscodeInput::ValidateInput(const std::string& text) const {
  return !text.empty() && static_cast<int>(Utf32(text).size()) == OneTimePasscodeResponse.format.length;
}

void FormOneTimePasscodeInput::OnWillDestroy() {
  if (InputField()) {
    // The filter and the listeners sit on the field, a separate component, so they are taken off
    // before the row goes.
    InputField()->SetCharacterFilter({});
    InputField()->OnValueChanged.Clear();
  }
  AbstractFormInput::OnWillDestroy();
}

}  // namespace MirelStore
