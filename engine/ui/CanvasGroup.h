#pragma once
// Fades everything below an object together, and keeps fingers off it.
#include "engine/ui/UiComponent.h"

namespace engine {

class CanvasGroup final : public UiComponent {
 public:
  void Fields(FieldVisitor& f) override;
  void OnEnable() override;
  void OnDisable() override;
  void OnLoaded() override;

  float Alpha() const { return m_Alpha; }
  void SetAlpha(float alpha) { m_Alpha = Clamp01(alpha); }
  // Off: buttons and the like below show their disabled look and do nothing.
  bool Interactable() const { return m_Interactable; }
  void SetInteractable(bool interactable);
  // Off: fingers meet what lies behind.
  void SetBlocksRaycasts(bool blocks) { m_BlocksRaycasts = blocks; }
  bool IgnoreParentGroups() const { return m_IgnoreParentGroups; }
  void SetIgnoreParentGroups(bool ignore);

  // What all groups on and above an object make together.
  struct State {
    float alpha = 1;
    bool interactable = true, blocksRaycasts = true;
  };
  static State StateOf(const SceneObject* object);
  static CanvasGroup* Of(const SceneObject& object);  // the enabled one on it; null without one

 private:
  void TellBelow();
  bool told_ = true;  // whether those below last heard that they may be touched
  float m_Alpha = 1;
  bool m_Interactable = true, m_BlocksRaycasts = true, m_IgnoreParentGroups = false;
};

}  // namespace engine
