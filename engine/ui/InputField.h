#pragma once
// A field to type into.
#include "engine/core/Text.h"
#include "engine/text/TextEdit.h"
#include "engine/ui/AuthoredEvent.h"
#include "engine/ui/Selectable.h"
#include "engine/ui/Text.h"

namespace engine {

struct KeyStroke;

enum class ContentType : uint8_t { kStandard, kPassword, kCustom };
enum class LineType : uint8_t { kSingleLine, kMultiLine };
// Which keys an on-screen keyboard offers.
enum class KeyboardType : uint8_t { kDefault, kNumberPad };

class InputField : public Selectable,
                   public IPointerClickHandler,
                   public IBeginDragHandler,
                   public IDragHandler {
 public:
  void Fields(FieldVisitor& f) override;
  void OnLoaded() override;
  void OnAnimated() override { Show(); }  // what was typed stays
  void OnEnable() override;
  void OnDisable() override;
  void OnFrame() override;
  void OnRectChanged() override { Show(); }

  std::string GetText() const { return Utf8(edit_.text); }
  void SetText(const std::string& text);                       // neither filtered nor limited
  Ref<Text> TextComponent() const { return m_TextComponent; }  // shows what was typed
  void SetTextComponent(Ref<Text> text);
  Ref<Graphic> Placeholder() const { return m_Placeholder; }  // shown while the field is empty
  void SetPlaceholder(Ref<Graphic> placeholder);

  void SetCharacterLimit(int limit) { m_CharacterLimit = edit_.limit = limit; }
  void SetCharacterFilter(TextEdit::Filter filter) { edit_.filter = std::move(filter); }
  ContentType Content() const { return m_ContentType; }
  void SetContent(ContentType type);
  LineType Lines() const { return m_LineType; }
  void SetLines(LineType type);
  void SetKeyboard(KeyboardType type) { m_KeyboardType = type; }
  void SetMaskCharacter(const std::string& character);  // one character, for passwords
  void SetCaretColor(const Color& color);
  void SetSelectionColor(const Color& color);

  // Takes typed text. Also when it is selected; it stops when something else is, and at the end of the
  // editing.
  bool IsFocused() const { return focused_; }
  void Activate();
  void Deactivate();
  int CaretPosition() const { return edit_.caret; }
  void SetCaretPosition(int index);
  void MoveCaretToEnd() { SetCaretPosition(edit_.Size()); }

  AuthoredEvent<const std::string&> OnValueChanged;
  AuthoredEvent<const std::string&> OnEndEdit;

  void OnPointerDown(PointerEvent& event) override;
  void OnPointerClick(PointerEvent& event) override;
  void OnBeginDrag(PointerEvent&) override {}
  void OnDrag(PointerEvent& event) override;
  void OnSelect() override;
  void OnDeselect() override;

 private:
  friend class CaretGraphic;
  void Press(const KeyStroke& stroke);
  void PressWithControl(const KeyStroke& stroke);
  void MoveLine(int lines, bool select);
  void Changed(const std::u32string& before);
  void Show();
  std::u32string ShownText() const;  // all of it, masked if need be
  std::shared_ptr<const TextLayout> WholeLayout() const;
  void KeepCaretInView();
  void KeepLineInView();
  void MakeCaret();
  int CharacterAt(const PointerEvent& event) const;
  void FillCaret(UiMesh& mesh) const;
  bool BlinksOn() const;

  Ref<Text> m_TextComponent;
  Ref<Graphic> m_Placeholder;
  std::string m_Text, m_MaskCharacter = "\u25CF";
  int m_CharacterLimit = 0;
  ContentType m_ContentType = ContentType::kStandard;
  LineType m_LineType = LineType::kSingleLine;
  KeyboardType m_KeyboardType = KeyboardType::kDefault;
  Color m_CaretColor{0.17f, 0.14f, 0.25f, 1}, m_SelectionColor{0.66f, 0.81f, 1, 0.75f};

  TextEdit edit_;
  bool focused_ = false;
  mutable bool blinkedOn_ = false;
  double touchedAt_ = 0;
  int viewStart_ = 0, viewEnd_ = 0;  // the characters that fit into the text component
  Ref<Graphic> caret_;
};

}  // namespace engine
