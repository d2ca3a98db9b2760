/*
 * Passes fading, disabling and touch blocking down to whole subtrees. StateOf folds the groups
 * from an object upward into one state for those who ask, while TellBelow calls OnGroupChanged on
 * the enabled components below when a group is switched or its flags change.
 */
#include "engine/ui/CanvasGroup.h"

#include "engine/core/Fields.h"
#include "engine/ui/Canvas.h"

namespace engine {

void CanvasGroup::Fields(FieldVisitor& f) {
  f("m_Alpha", m_Alpha);
  f("m_Interactable", m_Interactable);
  f("m_BlocksRaycasts", m_BlocksRaycasts);
  f("m_IgnoreParentGroups", m_IgnoreParentGroups);
}

CanvasGroup* CanvasGroup::Of(const SceneObject& object) {
  const Type* type = &TypeOf<CanvasGroup>();
  for (Component* component : object.Components())
    if (&component->GetType() == type && component->Enabled()) return static_cast<CanvasGroup*>(component);
  return nullptr;
}

CanvasGroup::State CanvasGroup::StateOf(const SceneObject* object) {
  State state;
  for (; object; object = object->Parent()) {
    const CanvasGroup* group = Of(*object);
    if (!group) continue;
    // Alphas multiply: 0.5 here and 0.5 above make 0.25. For the flags, one group that says no is
    // enough.
    state.alpha *= group->m_Alpha;
    state.interactable &= group->m_Interactable;
    state.blocksRaycasts &= group->m_BlocksRaycasts;
    // Such a group still counts itself; only those above it are left out.
    if (group->m_IgnoreParentGroups) break;
  }
  return state;
}

void CanvasGroup::OnEnable() {
  Canvas::MarkTreeChanged(Owner());
  TellBelow();
}

void CanvasGroup::OnDisable() {
  Canvas::MarkTreeChanged(Owner());
  TellBelow();
}

void CanvasGroup::SetInteractable(bool interactable) {
  if (m_Interactable == interactable) return;
  m_Interactable = interactable;
  TellBelow();
}

void CanvasGroup::SetIgnoreParentGroups(bool ignore) {
  if (m_IgnoreParentGroups == ignore) return;
  m_IgnoreParentGroups = ignore;
  TellBelow();
}

// Fields can write m_Interactable past its setter; told_ shows whether those below still go by the
// older value.
void CanvasGroup::OnLoaded() {
  if (told_ != m_Interactable && IsActiveAndEnabled()) TellBelow();
}

void CanvasGroup::TellBelow() {
  told_ = m_Interactable;
  for (const Ref<UiComponent>& component : GetAllBelow<UiComponent>())
    if (component && component->Enabled()) component->OnGroupChanged();
}

}  // namespace engine
