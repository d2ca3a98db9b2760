/*
 * Runs a button with a word and a badge, of which Show picks at most one. Show switches on the
 * root object, repaints the word and asks CheckForCustomStateFunc, so that callback and CustomIcon
 * have to be set before it. Clicks are heard only while the component is enabled, and go out
 * through two actions, the second with the current state.
 */
#include "framework/parents/area/ParentsAreaButtonController.h"

#include "engine/core/Fields.h"
#include "engine/ui/Button.h"
#include "framework/parents/flows/model/StoreModel.h"
#include "framework/parents/flows/services/StoreServices.h"
#include "framework/parents/screens/texts/LocalizedTextComponent.h"
#include "framework/pictures/canvas/MeshGraphic.h"

using namespace engine;
using MirelStore::StoreServices;

namespace MirelParentsArea {

void ParentsAreaButtonController::Fields(FieldVisitor& f) {
  f("m_RootObject", m_RootObject);
  f("m_IconButton", m_IconButton);
  f("m_ShowParentsCopy", m_ShowParentsCopy);
  f("m_ParentsTextContainer", m_ParentsTextContainer);
  f("m_ParentsLocalizedTextComponent", m_ParentsLocalizedTextComponent);
  f("m_NotificationContainer", m_NotificationContainer);
  f("m_NotificationMeshGraphic", m_NotificationMeshGraphic);
}

void ParentsAreaButtonController::OnEnable() {
  // A button set in content wins; otherwise one is looked for below, inactive ones included, and
  // kept for the next time.
  if (!m_IconButton) m_IconButton = GetBelow<Button>(Inactive::kInclude);
  if (m_IconButton) heard_.To(m_IconButton->OnClick, this, &ParentsAreaButtonController::OnIconClicked);
}
void ParentsAreaButtonController::OnDisable() { heard_.End(); }
void ParentsAreaButtonController::OnIconClicked() {
  ClickedAction();
  ClickedWithNotificationStateAction(m_CurrentNotificationState);
}

void ParentsAreaButtonController::Show() {
  (m_RootObject ? *m_RootObject : Owner()).SetActive(true);
  if (m_ParentsLocalizedTextComponent) m_ParentsLocalizedTextComponent->Repaint();
  bool isCustom = CheckForCustomStateFunc && CheckForCustomStateFunc();
  SetNotification(isCustom ? NotificationState::Custom : NotificationState::None);
  // The custom state hides the word even when m_ShowParentsCopy is Always.
  ToggleParentsTextContainer(!isCustom && CanShowParentsCopy());
}
void ParentsAreaButtonController::Hide() { (m_RootObject ? *m_RootObject : Owner()).SetActive(false); }

// Who has been there knows the button without its word.
bool ParentsAreaButtonController::CanShowParentsCopy() const {
  // Always and Never are settled by this comparison. Only the third setting asks the model, and
  // without a model the answer is no.
  if (m_ShowParentsCopy != ShowParentsCopy::OnlyIfNeverEntered)
    return m_ShowParentsCopy == ShowParentsCopy::Always;
  MirelStore::IStoreModel* model = StoreServices::Find<MirelStore::IStoreModel>();
  return model && !model->DidDisplayParentsArea();
}

void ParentsAreaButtonController::SetNotification(NotificationState state) {
  m_CurrentNotificationState = state;
  // The state is kept even without an icon: the badge stays hidden, but a click still reports
  // Custom.
  bool hasIcon = state == NotificationState::Custom && CustomIcon;
  if (hasIcon && m_NotificationMeshGraphic) m_NotificationMeshGraphic->SetMesh(CustomIcon);
  if (m_NotificationContainer) m_NotificationContainer->SetActive(hasIcon);
}

void ParentsAreaButtonController::ToggleIconButtonEnabled(bool isEnabled) {
  if (m_IconButton) m_IconButton->SetEnabled(isEnabled);
}
void ParentsAreaButtonController::ToggleParentsTextContainer(bool isShown) {
  if (m_ParentsTextContainer) m_ParentsTextContainer->SetActive(isShown);
}

}  // namespace MirelParentsArea
