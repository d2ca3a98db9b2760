#include "framework/mirelstore/View.h"

#include "engine/core/Fields.h"
#include "engine/ui/CanvasGroup.h"

using namespace engine;

namespace MirelStore {

void View::Fields(FieldVisitor& f) {
  f("m_Group", m_Group);
  f("m_IsFullscreen", m_IsFullscreen);
}

Ref<CanvasGroup> View::Group() {
  if (!m_Group) m_Group = Owner().GetOrAdd<CanvasGroup>();
  return m_Group;
}

void View::OnEscapeButtonPressed() {
  if (EscapeButtonCallsBackAction) DispatchBackAction();
}

Routine View::Appear(bool) { co_return; }
Routine View::Disappear(bool) { co_return; }

}  // namespace MirelStore
