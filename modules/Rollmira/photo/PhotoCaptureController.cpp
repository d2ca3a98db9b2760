/*
 * Takes a photo of the plate or the customer and slows the game to a standstill while it is looked
 * at. TakePhotoFromButton starts the PhotoFrame, whose callbacks then run the rest: WillCapture
 * sets up camera, backdrop and shadows, DidCapture undoes the camera and backdrop and starts the
 * slowdown, PutAway starts the way back. These callbacks set just a target for the time scale;
 * Tick moves towards it. PhotoButton is the way in from the screen and moves with the tray.
 */
#include "modules/Rollmira/photo/PhotoCaptureController.h"

#include "engine/core/Time.h"
#include "framework/play/sounds/AudioManager.h"
#include "modules/Rollmira/cameras/CameraManager.h"
#include "modules/Rollmira/food/FoodManager.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Tracking.h"
#include "modules/Rollmira/gui/GUIManager.h"
#include "modules/Rollmira/plating/PlatingFood.h"
#include "modules/Rollmira/plating/PlatingStation.h"
#include "modules/Rollmira/plating/PlatingTool.h"
#include "modules/Rollmira/plating/SpinningPlate.h"
#include "modules/Rollmira/stations/StationManager.h"
#include "modules/Rollmira/tools/ToolManager.h"
#include "modules/Rollmira/tray/TrayManager.h"
#include "toolkit/effects/ShadowManager.h"
#include "toolkit/sound/MusicPlayer.h"

using namespace engine;

namespace Rollmira {

void PhotoCaptureController::Fields(FieldVisitor& f) {
  f("photoFrame", photoFrame), f("platingCaptureCamera", platingCaptureCamera);
  f("servingCaptureCamera", servingCaptureCamera), f("backdropImage", backdropImage);
  f("audioMixer", audioMixer), f("polaroidBigAppearSound", polaroidBigAppearSound);
  f("polaroidBigRemoveSound", polaroidBigRemoveSound), f("timeScaleDurationToZero", timeScaleDurationToZero);
  f("timeScaleDurationToOne", timeScaleDurationToOne);
}

void PhotoCaptureController::Setup() {
  photoFrame->willCapture.Add([this] { WillCapture(); });
  photoFrame->didCapture.Add([this] { DidCapture(); });
  photoFrame->willClose.Add([this] { PutAway(); });
  // The flag stays set until the frame has closed, so no second photo starts while the first is on
  // its way out.
  photoFrame->didClose.Add([this] { IsTakingPhoto = false; });
}

void PhotoCaptureController::Unsetup() {
  // Time scale and mixer outlive this component; leaving in the middle of a photo would keep the
  // game slow and quiet.
  if (currentTimeScale_ != 1) SetTimeScale(1);
}

void PhotoCaptureController::TakePhotoFromButton() {
  StationManager& stations = *TheGame().stationManager;
  // Nothing has been changed yet at this point, so a refused press leaves no trace, neither in the
  // flag nor in the tracking.
  if (IsTakingPhoto || photoFrame->IsBusy() || stations.stationDragging.IsMovingTowardsTargetStation())
    return;
  IsTakingPhoto = true;
  Tracking::LogPhotoTaken();
  if (TheGame().trayManager->IsTrashModeActive()) TheGame().trayManager->SetTrashModeActive(false);
  bool isPlating = stations.IsAt(StationType::PlatePresentation);
  photoFrame->SetCamera(isPlating ? platingCaptureCamera->GetCamera() : servingCaptureCamera->GetCamera());
  photoFrame->Take();
}

// What lies on the plate fills the picture; an empty plate does, too.
void PhotoCaptureController::SetPlatingCameraFraming() {
  const PlatingTool& tool = *TheGame().toolManager->Get<PlatingTool>(ToolType::Plating);
  Ref<PlatingStation> station =
      TheGame().stationManager->GetStation<PlatingStation>(StationType::PlatePresentation);
  // Starts as a box without size at the middle of the plate, so there is something to frame even
  // without food, and the middle is in the box in any case.
  Bounds all(station->spinningPlate->plateTransform->Position(), {});
  for (const Ref<PlatingFood>& food : tool.platingFoodsOnPlate) all.Encapsulate(food->RendererBounds());
  platingCaptureCamera->SetCameraFraming(all);
  // Comes after the framing, because the backdrop takes its place from where the camera now
  // stands.
  backdropImage->UpdateTransform();
  backdropImage->Enable(true);
}

void PhotoCaptureController::WillCapture() {
  bool isPlating = TheGame().stationManager->IsAt(StationType::PlatePresentation);
  TheGame().cameraManager->SetPhotoCamera(isPlating ? platingCaptureCamera->GetCamera()
                                                    : servingCaptureCamera->GetCamera());
  if (isPlating) SetPlatingCameraFraming();
  Toolkit::ShadowManager::Instance()->SetForPhoto();
  // Comes last: the outline is rendered through the framed camera, and the shadow is sized for its
  // view. The customer's photo has no backdrop and so no such shadow.
  if (isPlating) backdropImage->CastShadow(*platingCaptureCamera->GetCamera());
}

void PhotoCaptureController::DidCapture() {
  TheGame().cameraManager->SetPhotoCamera(nullptr);
  // Moves on after a photo of the customer, too, though no backdrop was seen in it.
  backdropImage->NextBackdrop();
  backdropImage->Enable(false);
  DarkOverlayStart();
}

void PhotoCaptureController::Play(const Ref<AudioClip>& sound) {
  if (Ref<MirelAudio::AudioManager> audio = MirelAudio::AudioManager::Instance()) audio->Play(sound);
}

void PhotoCaptureController::DarkOverlayStart() {
  // Only the target; Tick brings time to a stop over timeScaleDurationToZero.
  timeScaleTarget_ = 0;
  Play(polaroidBigAppearSound);
  if (Ref<Toolkit::MusicPlayer> music = Toolkit::MusicPlayer::Instance())
    music->SetMasterVolume(Game::RestaurantMusicVolume / 2, 4);
}

void PhotoCaptureController::PutAway() {
  Play(polaroidBigRemoveSound);
  const StationManager& stations = *TheGame().stationManager;
  // The player may be at another station by now, where the photo button stays as it is.
  if (stations.IsAt(StationType::Serving) || stations.IsAt(StationType::PlatePresentation))
    TheGame().guiManager->SetPhotoButtonEnabled(true, 1);
  timeScaleTarget_ = 1;
  if (Ref<Toolkit::MusicPlayer> music = Toolkit::MusicPlayer::Instance())
    music->SetMasterVolume(Game::RestaurantMusicVolume, 10);
}

// The one place that changes the scale, so game time, pitch and volume stay in step. At 0.5 the
// pitch is 0.5 and the volume -40; at 0 it is -80, at 1 it is 0.
void PhotoCaptureController::SetTimeScale(float scale) {
  constexpr float kSilent = -80;
  currentTimeScale_ = scale;
  Time::SetTimeScale(scale);
  audioMixer->SetFloat("PhotoAffectedPitch", scale);
  audioMixer->SetFloat("PhotoAffectedVolume", kSilent * (1 - scale));
}

void PhotoCaptureController::Tick() {
  if (currentTimeScale_ == timeScaleTarget_) return;
  float duration = timeScaleTarget_ > currentTimeScale_ ? timeScaleDurationToOne : timeScaleDurationToZero;
  // Unscaled time is needed here: scaled time stands still at 0, and the scale could never rise
  // again. With a duration of 2, a tick of 0.02 seconds moves it by 0.01.
  SetTimeScale(MoveTowards(currentTimeScale_, timeScaleTarget_, Time::UnscaledDeltaTime() / duration));
}

// --- The button

void PhotoButton::Fields(FieldVisitor& f) {
  f("button", button), f("trayOpenOffset", trayOpenOffset), f("trayOpenOffsetCurve", trayOpenOffsetCurve);
}

// Tick adds its offset to this place, so it has to be read while the button is where it belongs
// with a closed tray.
void PhotoButton::Setup() { trayClosedPosition_ = Owner().LocalPosition(); }

void PhotoButton::Release() {
  // The press still has to be ended on the button itself, so it is released as if the finger had
  // left it, and no photo is taken.
  if (!button->IsEnabled() || TheGame().stationManager->stationDragging.IsMovingTowardsTargetStation()) {
    button->UpdateOnButton(false);
    return button->ReleaseOutside();
  }
  button->Release();
  TheGame().photoCaptureController->TakePhotoFromButton();
}

void PhotoButton::Tick() {
  // Clamped, so a curve that overshoots doesn't push the button past trayOpenOffset.
  float open = Clamp01(trayOpenOffsetCurve(TheGame().trayManager->GetTrayOpenAmount()));
  Owner().SetLocalPosition(trayClosedPosition_ + trayOpenOffset * open);
}

}  // namespace Rollmira
