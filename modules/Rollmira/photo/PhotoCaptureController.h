#pragma once
// A photo of the food on the plate, before a backdrop, or of the customer. While it is looked at, time comes
// to a stop, and the room is silent.
#include "engine/animation/Curve.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioMixer.h"
#include "modules/Rollmira/photo/PhotoCamera.h"
#include "toolkit/buttons/UiAnimationCurveButton.h"
#include "toolkit/pictures/PhotoFrame.h"

namespace Rollmira {

class PhotoCaptureController final : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void Unsetup() override;
  void TakePhotoFromButton();
  void DismissPhoto() { photoFrame->ClosePhoto(); }
  bool IsTakingPhoto = false;

 private:
  void WillCapture();
  void DidCapture();
  void DarkOverlayStart();
  void PutAway();
  void SetPlatingCameraFraming();
  void SetTimeScale(float scale);
  static void Play(const engine::Ref<engine::AudioClip>& sound);  // although the room is silent
  engine::Ref<Pictures::PhotoFrame> photoFrame;
  engine::Ref<DynamicPhotoCamera> platingCaptureCamera;
  engine::Ref<PhotoCamera> servingCaptureCamera;
  engine::Ref<BackdropImage> backdropImage;
  engine::Ref<engine::AudioClip> polaroidBigAppearSound, polaroidBigRemoveSound;
  engine::Ref<engine::AudioMixer> audioMixer;  // with PhotoAffectedPitch and PhotoAffectedVolume
  float timeScaleDurationToZero = 2, timeScaleDurationToOne = 1;
  float timeScaleTarget_ = 1, currentTimeScale_ = 1;
};

// Moves aside as the tray opens.
class PhotoButton final : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void Release();  // takes a photo, unless the view is on its way

 private:
  engine::Ref<Toolkit::UiAnimationCurveButton> button;
  engine::Vector3 trayOpenOffset, trayClosedPosition_;
  engine::Curve trayOpenOffsetCurve = engine::Curve::Ease(0, 1);
};

}  // namespace Rollmira
