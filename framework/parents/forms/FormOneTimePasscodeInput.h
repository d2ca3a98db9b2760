/*
 * Declares a passcode row whose text lives in the inherited input field, while the cells only
 * mirror it. Initialize has to supply the format before there are cells to draw or a length to
 * validate against.
 */
#pragma once
// A code that came by e-mail: a cell a character over one field that is typed into.
#include <set>

#include "framework/parents/account/OneTimePasscodeResponseJson.h"
#include "framework/parents/forms/FormItem.h"

namespace engine {
class RectTransform;
}

namespace MirelStore {

// One cell. It keeps no state of its own: the row passes in both the character and whether the
// cell is marked.
class OneTimePasscodeCharacter : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void SetCharacter(const std::string& character, bool selected);
  void SetInactiveUnderlineColor(const engine::Color& color);
  void SetActiveUnderlineColor(const engine::Color& color);

 private:
  engine::Ref<engine::Text> m_Text;
  engine::Ref<engine::Graphic> m_InactiveUnderline, m_ActiveUnderline;
};

class FormOneTimePasscodeInput : public AbstractFormInput {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;
  void Repaint() override { UpdateCharacters(InputText()); }
  // Can be called again for a new code; the typed text is emptied and the cells are rebuilt.
  void Initialize(const OneTimePasscodeResponseJson& response);
  std::string Password() const { return InputText(); }

 protected:
  bool ValidateInput(const std::string& text) const override;
  void OnWillDestroy() override;

 private:
  void BuildCells();
  void SetUpField();
  void UpdateCharacters(const std::string& text);
  const std::set<char32_t>& EligibleCharacters();

  engine::Color m_InactiveUnderlineColor, m_ActiveUnderlineColor;
  engine::Ref<engine::RectTransform> m_CharacterContainer;
  engine::Ref<OneTimePasscodeCharacter> m_CharacterTemplate;
  std::vector<engine::Ref<OneTimePasscodeCharacter>> m_Characters;
  std::set<char32_t> m_EligibleCharacters;
  // IsFocused is the focus as the cells last showed it, and it lets OnFrame notice a change.
  bool m_AreEligibleCharactersKnown = false, FallbackToNumericKeyboard = false, IsFocused = false;
  OneTimePasscodeResponseJson OneTimePasscodeResponse;
  engine::Listening heard_;
};

}  // namespace MirelStore
