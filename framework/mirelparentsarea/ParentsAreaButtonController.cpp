#include "framework/mirelparentsarea/ParentsAreaButtonController.h"

#include "engine/core/Fields.h"
#include "engine/ui/Button.h"
#include "framework/mirelparentsarea/ParentsAreaCoordinator.h"

using namespace engine;

namespace MirelParentsArea {

void ParentsAreaButtonController::Fields(FieldVisitor& f) {
  f("m_Root", m_Root);
  f("m_Button", m_Button);
  f("m_ParentsTextContainer", m_ParentsTextContainer);
}

void ParentsAreaButtonController::OnEnable() {
  if (!m_Button) m_Button = GetBelow<Button>(Inactive::kInclude);
  if (m_Button) m_Button->OnClick.Add(this, &ParentsAreaButtonController::OnClick);
}
void ParentsAreaButtonController::OnDisable() {
  if (m_Button) m_Button->OnClick.Remove(this, &ParentsAreaButtonController::OnClick);
}

void ParentsAreaButtonController::Show() {
  (m_Root ? *m_Root : Owner()).SetActive(true);
  if (m_ParentsTextContainer)
    m_ParentsTextContainer->SetActive(!ParentsAreaCoordinator::DidDisplayParentsArea());
}
void ParentsAreaButtonController::Hide() { (m_Root ? *m_Root : Owner()).SetActive(false); }

}  // namespace MirelParentsArea
