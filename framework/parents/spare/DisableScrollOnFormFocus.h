#pragma once
// For a form inside a list.
#include "framework/parents/forms/FormInputNavigation.h"

namespace MirelStore {

// A list stands still while one of the form's rows is typed into.
class DisableScrollOnFormFocus : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;

 private:
  void SetScrolling(bool scrolls);
  engine::Ref<FormInputNavigation> m_FormInputNavigation;
  engine::Ref<engine::ScrollRect> m_ScrollRect;
};

}  // namespace MirelStore
