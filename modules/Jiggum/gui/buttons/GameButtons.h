#pragma once
// The buttons around the world: home, the zoom, photos.
#include "modules/Jiggum/gui/buttons/BaseButton.h"

namespace Jiggum {

// A button with two sides, which turns over.
class TurningFace {
 public:
  // How wide it is seen now, of 1.
  float Tick(bool over, float speed);
  bool ShowsBack() const { return turned_ > 0.5f; }

 private:
  float turned_ = 0;
};

// Slides away and back. Hidden things keep away when the screen changes.
class HidingButton : public BaseButton {
 public:
  void Init() override;
  void Setup() override;
  void OnAspectRatioChange() override;
  void SetHidden(bool hidden, bool animated) { hideLerp_.SetHidden(hidden, animated); }

 protected:
  explicit HidingButton(engine::Vector3 away) : away_(away) {}
  HideLerp hideLerp_;

 private:
  void TakePlaces();
  engine::Vector3 away_;
};

// Home from the world, out of a house, or out of what is going on just now.
class GameHomeButton : public HidingButton {
 public:
  GameHomeButton() : HidingButton({0, 4, 0}) {}
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void PerformAction() override;
  void SetCloseMode(bool closes) { closes_ = closes; }
  void ChangeHomeButtonForRealm(bool inside);

 private:
  void OnHardwareButton(int button);
  engine::Ref<engine::SceneObject> m_HomeFace, m_BackFace, m_CloseFace;
  bool closes_ = false, inside_ = false;
  TurningFace turning_;
};

// Shows the zoom that the next press gives.
class ZoomToggleButton : public HidingButton {
 public:
  ZoomToggleButton() : HidingButton({0, 4, 0}) {}
  void Fields(engine::FieldVisitor& f) override;
  void Tick() override;
  void PerformAction() override;
  void Shift(bool left) { target_.x = left ? ShiftOffsetX : 0; }  // makes way for the inventory
  void ShiftY(bool up) { target_.y = up ? ShiftOffsetY : 0; }     // into the place of the character bar

 private:
  engine::SceneObject& TouchedObject() override { return *m_Face; }
  engine::Ref<engine::SceneObject> m_InFace, m_OutFace, m_Face;
  float ShiftOffsetX = -1.2f, ShiftOffsetY = 1.2f;
  engine::Vector2 shift_, target_;
  TurningFace turning_;
};

// Opens the camera, and then takes the photo.
class GamePhotoButton : public HidingButton {
 public:
  GamePhotoButton() : HidingButton({0, 4, 0}) {}
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void PerformAction() override;
  void SetTakePhotoMode(bool takes);

 private:
  engine::Ref<engine::SceneObject> m_CameraFace, m_ShutterFace;
  bool takesPhoto_ = false;
};

// Opens the album. Another one of them puts what a photo holds into the world.
class GameAlbumButton : public HidingButton {
 public:
  GameAlbumButton() : HidingButton({0, 4, 0}) {}
  void Fields(engine::FieldVisitor& f) override;
  void PerformAction() override;
  void LateTick() override;
  void Shake() { shakeTimer_ = 1; }

 private:
  bool m_Places = false;
  float shakeTimer_ = 0;
};

}  // namespace Jiggum
