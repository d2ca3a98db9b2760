#pragma once
// Which of the buttons around the island are there: the machines, the colours, the way back, the photo.
#include <string>
#include <vector>

#include "engine/scene/Component.h"

namespace engine {
class Image;
}

namespace Pictures {
class PhotoFrame;
class Popup;
}  // namespace Pictures

namespace Gizmoro {

class Character;
class ToolController;
class TouchController;

class MainSceneMenu2 : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;

  void ShowMenus(bool characters, bool others);  // the level's start gives them one after the other
  void ShowCharacterMenu() { SetState(kChoosingCharacter); }
  void SelectCharacter(std::string name);
  void ShowColorWheel() { SetState(kChoosingColor); }
  void DidSelectColor() { SetState(kBuilding); }
  void TakePhoto();
  bool CanTakePhoto() const { return !isLeaving_ && (state_ == kBuilding || state_ == kChoosingCharacter); }
  void Leave() { isLeaving_ = true; }  // everything stays as it is now

 private:
  enum State { kBuilding, kChoosingCharacter, kChoosingColor, kPhoto };
  void SetState(State state);
  void Refresh();
  void DidTakeScreenShot() { SetState(kPhoto); }
  void DidCloseScreenShot();
  void DidChangeCharacter(Character* character);
  engine::Ref<Pictures::Popup> charactersToggleButton, colorWheelButton, backButton, photoButton, colorWheel;
  std::vector<engine::Ref<Pictures::Popup>> characterButtons;  // named as the machines
  engine::Ref<engine::SceneObject> indicator;                  // around the chosen one's button
  engine::Ref<engine::Image> colorShade;                       // over the island, behind the colours
  engine::Ref<Pictures::PhotoFrame> photoFrame;
  engine::Ref<ToolController> toolController;
  engine::Ref<TouchController> touchController;
  State state_ = kBuilding;
  bool hasCharacters_ = false, hasOthers_ = false, isLeaving_ = false;
};

}  // namespace Gizmoro
