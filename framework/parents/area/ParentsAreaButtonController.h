#pragma once
// The button that opens the parents' area. Its word says what it is; a badge tells parents that something
// waits.
#include "engine/core/Event.h"
#include "engine/render/Mesh.h"
#include "engine/scene/Component.h"

namespace engine {
class Button;
}
namespace MirelStore {
class LocalizedTextComponent;
}
namespace MirelUI {
class MeshGraphic;
}

namespace MirelParentsArea {

enum class ShowParentsCopy { Always, OnlyIfNeverEntered, Never };
enum class NotificationState { None, Custom };

class ParentsAreaButtonController : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  engine::Action ClickedAction;
  engine::Delegate<void(NotificationState)> ClickedWithNotificationStateAction;
  engine::Delegate<bool()> CheckForCustomStateFunc;  // asked whenever the button appears
  engine::Ref<engine::Mesh> CustomIcon;              // on the badge
  NotificationState CurrentNotificationState() const { return m_CurrentNotificationState; }
  void SetNotification(NotificationState state);
  bool CanShowParentsCopy() const;
  void ToggleIconButtonEnabled(bool isEnabled);
  void ToggleParentsTextContainer(bool isShown);
  void Show();
  void Hide();
  void OnEnable() override;
  void OnDisable() override;

 private:
  void OnIconClicked();
  engine::Ref<engine::SceneObject> m_RootObject;  // what is shown and hidden; none: its own object
  engine::Ref<engine::Button> m_IconButton;
  ShowParentsCopy m_ShowParentsCopy = ShowParentsCopy::Always;
  engine::Ref<engine::SceneObject> m_ParentsTextContainer, m_NotificationContainer;
  engine::Ref<MirelStore::LocalizedTextComponent> m_ParentsLocalizedTextComponent;
  engine::Ref<MirelUI::MeshGraphic> m_NotificationMeshGraphic;
  NotificationState m_CurrentNotificationState = NotificationState::None;
  engine::Listening heard_;
};

}  // namespace MirelParentsArea
