#pragma once
// Shows one of several options; a tap opens the list of them.
#include "engine/render/Sprite.h"
#include "engine/ui/AuthoredEvent.h"
#include "engine/ui/Selectable.h"
#include "engine/ui/Text.h"

namespace engine {

class Dropdown;
class Image;

// A row of the list. The template has one, which is copied for each option.
class DropdownItem : public Selectable, public IPointerClickHandler {
 public:
  void Fields(FieldVisitor& f) override;
  void Setup(Dropdown& dropdown, int index);
  void OnPointerClick(PointerEvent& event) override;

  Ref<Text> m_Text;
  Ref<Image> m_Image;
  Ref<Graphic> m_Checkmark;  // shown on the chosen row

 private:
  Ref<Dropdown> dropdown_;
  int index_ = 0;
};

struct DropdownOption {
  std::string m_Text;
  Ref<Sprite> m_Image;
  void Fields(FieldVisitor& f) { f("m_Text", m_Text), f("m_Image", m_Image); }
};

class Dropdown : public Selectable, public IPointerClickHandler {
 public:
  void Fields(FieldVisitor& f) override;
  void OnLoaded() override;
  void OnEnable() override;
  void OnDisable() override;

  const std::vector<DropdownOption>& Options() const { return m_Options; }
  void SetOptions(std::vector<DropdownOption> options);
  void AddOption(const std::string& text);
  void ClearOptions() { SetOptions({}); }
  int Value() const { return m_Value; }  // the chosen option; -1: none
  void SetValue(int value) { Set(value, true); }
  void SetValueSilently(int value) { Set(value, false); }
  AuthoredEvent<int> OnValueChanged;

  // The list: an inactive object below this one, with a DropdownItem in it. The item's parent grows with the
  // options.
  Ref<RectTransform> Template() const { return m_Template; }
  void SetTemplate(Ref<RectTransform> list) { m_Template = std::move(list); }
  Ref<Text> CaptionText() const { return m_CaptionText; }
  void SetCaptionText(Ref<Text> text);

  void Open();
  void Close();
  bool IsOpen() const { return static_cast<bool>(blocker_); }
  // Covers the screen behind the open list and closes it when touched. None while the list is closed.
  Ref<SceneObject> Blocker() const { return blocker_; }
  void OnPointerClick(PointerEvent&) override { Open(); }

 private:
  void Set(int value, bool tell);
  void ShowCaption();
  void FillList(RectTransform& list);
  void MakeBlocker(SceneObject& root);

  Ref<RectTransform> m_Template;
  Ref<Text> m_CaptionText;
  Ref<Image> m_CaptionImage;
  std::vector<DropdownOption> m_Options;
  int m_Value = 0;
  Ref<SceneObject> list_, blocker_;
};

}  // namespace engine
