/*
 * Shows and hides the button and passes its clicks on through ClickedAction. The click handler is
 * bound only between OnEnable and OnDisable.
 */
#include "framework/mirelparentsarea/ParentsAreaButtonController.h"

#include "engine/core/Fields.h"
#include "engine/ui/Button.h"
#include "framework/mirelstore/model/StoreModel.h"
#include "framework/mirelstore/services/StoreServices.h"

using namespace engine;
using MirelStore::StoreServices;

namespace MirelParentsArea {

void ParentsAreaButtonController::Fields(FieldVisitor& f) {
  f("m_Root", m_Root);
  f("m_Button", m_Button);
  f("m_ParentsTextContainer", m_ParentsTextContainer);
}

void ParentsAreaButtonController::OnEnable() {
  // Inactive objects are searched too, as the button may be hidden at this moment.
  if (!m_Button) m_Button = GetBelow<Button>(Inactive::kInclude);
  if (m_Button) m_Button->OnClick.Add(this, &ParentsAreaButtonController::OnClick);
}
void ParentsAreaButtonController::OnDisable() {
  // Without this, each further OnEnable would add the handler once more.
  if (m_Button) m_Button->OnClick.Remove(this, &ParentsAreaButtonController::OnClick);
}

void ParentsAreaButtonController::Show() {
  (m_Root ? *m_Root : Owner()).SetActive(true);
  // Who has been there knows the button without its word.
  MirelStore::IStoreModel* model = StoreServices::Find<MirelStore::IStoreModel>();
  // Without a store model nobody counts as having been there, so the word is shown.
  if (m_ParentsTextContainer) m_ParentsTextContainer->SetActive(!model || !model->DidDisplayParentsArea());
}
void ParentsAreaButtonController::Hide() { (m_Root ? *m_Root : Owner()).SetActive(false); }

}  // namespace MirelParentsArea
