#pragma once
// Home, back, the photo button, and the others that aren't tools.
#include "engine/render/Renderer.h"
#include "modules/Wildmere/gui/Button.h"

namespace Wildmere {

class GuiElement;

// From the ground back to the overview. It exists only there.
class BackButton final : public Button {
 public:
  void Show();
  void Hide();

 protected:
  void OnReleased(STColliderButton* button, STTouch* finger) override;

 private:
  void OnBack();
};

class HomeButton final : public Button {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Show();
  void Hide();
  void TriggerOnRelease() { state = ButtonState::RELEASED; }

 private:
  engine::Routine ShowElement();
  engine::Ref<GuiElement> guiElem;
};

// Takes out the camera and puts it away.
class CameraButton final : public Button {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;
  void Show();
  void Hide();
  void TriggerOnClick() { Touched(ButtonState::DOWN, nullptr); }

 protected:
  void OnPressed(STColliderButton* button, STTouch* finger) override;

 private:
  struct Look {
    engine::Ref<engine::Sprite> sprite;
    engine::Color icon{1, 1, 1, 1}, background{1, 1, 1, 1};
    void Fields(engine::FieldVisitor& f) {
      f("sprite", sprite), f("icon", icon), f("background", background);
    }
  };
  void ShowLook(const Look& look) const;
  engine::Ref<engine::SpriteRenderer> Icon, Background;
  Look camera, exit;
  bool isHeld_ = false;  // the camera
};

// Begins to play as soon as it is there.
class PlayButton final : public Button {
 public:
  void OnStart() override { Start(); }
  void OnFrame() override {}
  void Start();

 private:
  bool started_ = false;
};

}  // namespace Wildmere
