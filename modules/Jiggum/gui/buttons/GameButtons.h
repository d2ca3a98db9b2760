#pragma once
// The buttons around the world: home, the zoom, photos.
#include "modules/Jiggum/gui/buttons/BaseButton.h"

namespace Jiggum {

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
  void Destroy() override;
  void Tick() override;
  void PerformAction() override;
  void SetCloseMode(bool closes) { closes_ = closes; }
  void ChangeHomeButtonForRealm(bool inside);

 private:
  void OnHardwareButton(int button);
  engine::Ref<engine::SceneObject> m_HomeFace, m_BackFace, m_CloseFace;
  bool closes_ = false, inside_ = false;
  float turned_ = 0;
};

// Shows the zoom that the next press gives.
class ZoomToggleButton : public HidingButton {
 public:
  ZoomToggleButton() : HidingButton({0, 4, 0}) {}
  void Fields(engine::FieldVisitor& f) override;
  void Tick() override;
  void PerformAction() override;
  void Shift(bool left) { shiftsLeft_ = left; }  // makes way for the inventory

 private:
  engine::SceneObject& TouchedObject() override { return *m_Face; }
  engine::Ref<engine::SceneObject> m_InFace, m_OutFace, m_Face;
  float ShiftOffsetX = -3.2f, shift_ = 0;
  bool shiftsLeft_ = false;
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
