#pragma once
// A menu with fewer buttons: the machines and the colours, one at a time.
#include <vector>

#include "engine/scene/Component.h"

namespace Pictures {
class Popup;
}

namespace Gizmoro {

class MainSceneMenu : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void ShowHud(bool show);
  void ShowMenuButtons(bool show);
  void ShowColorWheel();
  void HideColorWheel();
  void ShowCharacterMenu();
  void HideCharacterMenu();
  bool isShowingCharacters = false, isShowingColorWheel = false;

 private:
  using Objects = std::vector<engine::Ref<engine::SceneObject>>;
  engine::Ref<engine::SceneObject> colorWheelAnchor;
  engine::Ref<Pictures::Popup> colorWheel, characterPanel, showCharactersButton;
  Objects HUDNodes, menuButtons;
};

}  // namespace Gizmoro
