#pragma once
// A switch that a tap turns. Of those in one group at most one is on.
#include <vector>

#include "engine/ui/AuthoredEvent.h"
#include "engine/ui/Selectable.h"

namespace engine {

class ToggleGroup;

class Toggle : public Selectable, public IPointerClickHandler {
 public:
  void Fields(FieldVisitor& f) override;
  void OnEnable() override;
  void OnDisable() override;
  void OnLoaded() override;

  bool IsOn() const { return m_IsOn; }
  void SetIsOn(bool on) { Set(on, true); }
  AuthoredEvent<bool> OnValueChanged;
  void SetCheckGraphic(Ref<Graphic> graphic);  // shown while it is on
  Ref<ToggleGroup> Group() const { return m_Group; }
  void SetGroup(Ref<ToggleGroup> group);
  void OnPointerClick(PointerEvent& event) override;

 private:
  friend class ToggleGroup;
  void Set(bool on, bool tell);
  void ShowCheck(bool atOnce);

  bool m_IsOn = false;
  Ref<Graphic> m_Graphic;
  Ref<ToggleGroup> m_Group;
};

class ToggleGroup : public UiComponent {
 public:
  void Fields(FieldVisitor& f) override;
  bool AllowSwitchOff() const { return m_AllowSwitchOff; }  // whether all may be off
  void SetAllowSwitchOff(bool allow) { m_AllowSwitchOff = allow; }

 private:
  friend class Toggle;
  bool AnyOnBut(const Toggle& one) const;
  void SwitchOthersOff(const Toggle& on, bool tell);
  bool m_AllowSwitchOff = false;
  std::vector<Ref<Toggle>> toggles_;
};

}  // namespace engine
