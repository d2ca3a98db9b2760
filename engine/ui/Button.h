#pragma once
// Something to tap.
#include "engine/ui/AuthoredEvent.h"
#include "engine/ui/Selectable.h"

namespace engine {

class Button : public Selectable, public IPointerClickHandler {
 public:
  void Fields(FieldVisitor& f) override;
  AuthoredEvent<> OnClick;
  void OnPointerClick(PointerEvent& event) override;
  void Press();  // as if it was tapped
};

}  // namespace engine
