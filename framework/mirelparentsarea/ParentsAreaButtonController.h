#pragma once
// The button that opens the parents' area.
#include "engine/core/Event.h"
#include "engine/scene/Component.h"

namespace engine {
class Button;
}

namespace MirelParentsArea {

class ParentsAreaButtonController : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  engine::Action ClickedAction;
  void Show();
  void Hide();
  void OnEnable() override;
  void OnDisable() override;

 private:
  void OnClick() { ClickedAction(); }
  engine::Ref<engine::SceneObject> m_Root;  // what is shown and hidden; none: its own object
  engine::Ref<engine::Button> m_Button;
  engine::Ref<engine::SceneObject> m_ParentsTextContainer;  // says what it is, until a parent has been there
};

}  // namespace MirelParentsArea
