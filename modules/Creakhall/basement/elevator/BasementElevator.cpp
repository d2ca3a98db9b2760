/*
 * Runs the elevator room around its shaft, whose height and velocity the other parts read. Setup
 * puts the cab at the end the player came from. On each tick the sound controller makes the song's
 * volume and filters out of depth, door opening and transition, while the camera turns drags and
 * the speed of the ride into an offset and a tilt. The visuals take the depth from the cab's own
 * position instead. Both they and the sleeping monster write into materials, and each has a
 * closing step that sets the value back.
 */
#include "modules/Creakhall/basement/elevator/BasementElevator.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Creakhall/basement/elevator/BasementElevatorAudioHub.h"
#include "modules/Creakhall/game/LevelManager.h"
#include "modules/Creakhall/game/Utils.h"
#include "modules/Creakhall/sounds/MusicPlayer.h"
#include "modules/Creakhall/touch/STTouchPriority.h"
#include "toolkit/touch/RoradeVoriz.h"

using namespace engine;
using Toolkit::RoradeVoriz;
using Toolkit::STTouch;
using Toolkit::STTouchState;

namespace Creakhall {

void BasementElevator::Fields(FieldVisitor& f) {
  Room::Fields(f);
  f("topElevatorDoor", topElevatorDoor), f("bottomElevatorDoor", bottomElevatorDoor), f("elevator", elevator);
  f("controllBox", controllBox), f("shaft", shaft), f("startPos", startPos);
}

// The door that somebody came through falls shut behind him.
void BasementElevator::Setup() {
  Room::Setup();
  using Status = ElevatorShaft::ElevatorStatus;
  const LevelType from = LevelManager::GetPreviousLevelType();
  const bool fromBasement = from == LevelType::MonsterRoom, fromLobby = from == LevelType::Hub;
  // From the basement the cab waits at the bottom, from the lobby at the top, and from elsewhere
  // at startPos, in which case neither door is made to fall shut.
  shaft->SetStartPos(fromBasement ? Status::atBottom : fromLobby ? Status::atTop : startPos);
  if (fromBasement) bottomElevatorDoor->SetAsOpenAndClose(0.5f, 0);
  if (fromLobby) topElevatorDoor->SetAsOpenAndClose(0.5f, 0);
}

// --- Sounds

void BasementElevatorAudioController::Fields(FieldVisitor& f) {
  f("basementMusicVolume", basementMusicVolume), f("basementMusicLowpass", basementMusicLowpass);
}

void BasementElevatorAudioController::Tick() {
  static constexpr float MUSIC_VOLUME = 0.3f, LOWPAS_FREQUENCY = 0.01f;
  const Ref<BasementElevator> room = BasementElevator::Instance();
  const Ref<LevelManager>& levels = LevelManager::Instance();
  const Ref<LevelData>& current = LevelManager::GetCurrentLevel();
  // Depth is 0 at the top and 1 at the bottom, the reverse of the shaft's height.
  const float depth = 1 - room->shaft->GetCurrentNormalizedHeight(),
              open = room->bottomElevatorDoor->GetOpenAmount(), dark = levels->GetTransitionAmount();
  // Remembered beyond the preparation, so that the branches below still know the destination while
  // the picture darkens.
  if (levels->IsPreparingToLoadLevel()) loadingLevelData_ = levels->GetLoadingLevelData();
  if (!levels->IsTransitioning())
    elevatorAmbienceLoopSource_ = AudioManager::PlayLoop(
        Sound(&BasementElevatorAudioHub::elevatorAmbienceLoop), elevatorAmbienceLoopSource_);
  Ref<MusicPlayer> music = MusicPlayer::Instance();
  // Without a player or a current level the music keeps whatever was set last.
  if (!music || !current) return;
  // Door and depth add up. With the door half open and both curves giving 0.5, the lowpass is 0.01
  // * (0.5 + 0.5) = 0.01 and the volume 0.03 * 0.5 + 0.3 * 0.5 = 0.165.
  float lowpass = LOWPAS_FREQUENCY * (open + basementMusicLowpass(depth)), highpass = 0,
        volume = 0.03f * open + MUSIC_VOLUME * basementMusicVolume(depth);
  if (!loadingLevelData_) {
    highpass = Lerp(current->musicHighpassFrequency, current->musicHighpassFrequencyOnTransition, dark);
  } else if (loadingLevelData_->levelType == LevelType::MonsterRoom) {
    // On the way to the monster the song goes on, so its volume and lowpass glide to the values of
    // that level and arrive there when the transition amount is 1.
    lowpass = Lerp(lowpass, loadingLevelData_->musicLowpassFrequency, dark);
    volume = Lerp(volume, loadingLevelData_->musicVolume, dark);
    highpass = dark * loadingLevelData_->musicHighpassFrequencyOnTransition;
  } else {
    volume = Lerp(volume, 0, dark);
    // Elsewhere the song ends, but only once the volume has been blended down to 0, so that no cut
    // is heard.
    if (dark == 1) music->StopCurrentSong(true);
  }
  music->SetMasterVolume(volume, 10);
  music->SetLowpassCutoff(lowpass);
  music->SetHighpassCutoff(highpass);
}

// --- The view

void BasementCameraController::Fields(FieldVisitor& f) {
  CameraController::Fields(f);
  f("cameraPosition", cameraPosition), f("velocity", velocity);
  f("velocityVerticleOffset", velocityVerticleOffset);
}

void BasementCameraController::Setup() {
  RoradeVoriz::Instance()->AddTouchDelegate({this, &BasementCameraController::OnTouch},
                                            STTouchPriority::PLAYER - 1);
}

void BasementCameraController::OnTouch(const Toolkit::TouchList& touches) {
  if (STTouch* touch = RoradeVoriz::FilterTouch(touches, STTouchState::Press))
    activeTouches_.push_back(touch);
  // A touch joins the list on its press and stays until it has ended, so Tick can follow it
  // without further events.
  std::erase_if(activeTouches_, [](const Ref<STTouch>& touch) { return touch->Ended(); });
}

// Drags of several fingers add up in the vertical target, while the angle is that of the last
// finger in the list. Without fingers both go back to 0.
float BasementCameraController::FollowTouches() {
  float angle = 0;
  if (activeTouches_.empty()) verticalPositionOffsetTarget_ = 0;
  for (const Ref<STTouch>& touch : activeTouches_) {
    if (!touch->Tapped()) touch->Used = true;
    // The vertical way is what the finger moved since its previous position, doubled: a quarter of
    // the screen shifts the target by 0.5.
    const float way = Utils::ScreenShare(touch->Position - touch->PrevPosition).y * 2;
    verticalPositionOffsetTarget_ = Clamp(verticalPositionOffsetTarget_ + way, VERTICAL_MIN, VERTICAL_MAX);
    // The angle is measured from where the finger went down, and a tenth of the screen already
    // gives the full 5 degrees.
    angle = Clamp(Utils::ScreenShare(touch->Position - touch->StartPosition).x * 50, -MAX_HORIZONTAL_ANGLE,
                  MAX_HORIZONTAL_ANGLE);
  }
  return angle;
}

void BasementCameraController::Tick() {
  const float seconds = Time::DeltaTime(), angle = FollowTouches();
  // Without a finger the target has just been reset, so it becomes exactly what the curve gives
  // for this velocity. With one it is added to the dragged target, which the next tick clamps
  // again.
  verticalPositionOffsetTarget_ +=
      velocityVerticleOffset(BasementElevator::Instance()->shaft->GetCurrentVelocityNormalized());
  // Let go, the view returns at a steady speed: from 1.7 to 0 at 5 a second takes about a third of
  // a second. Held, it closes a share of the gap, about 23 percent in a frame of 1/60 second.
  if (activeTouches_.empty())
    verticalPositionOffset_ = MoveTowards(verticalPositionOffset_, verticalPositionOffsetTarget_,
                                          (verticalPositionOffset_ < 0 ? 4 : 5) * seconds);
  else
    verticalPositionOffset_ = Lerp(verticalPositionOffset_, verticalPositionOffsetTarget_, 14 * seconds);
  horizontalLookRotationAngle_ = Lerp(horizontalLookRotationAngle_, angle, 10 * seconds);
  // A positive offset lowers the camera.
  activeCameraTarget_.targetPosition = cameraPosition->Position() - Vector3(0, verticalPositionOffset_, 0);
  SceneObject& view = *activeCameraTarget_.transform;
  // A shaking screen moves the view itself, so the position is left alone meanwhile; the rotation
  // is still followed.
  if (!IsScreenShaking()) view.SetPosition(activeCameraTarget_.targetPosition);
  view.SetRotation(
      Slerp(view.Rotation(),
            cameraPosition->Rotation() * Quaternion::AngleAxis(-horizontalLookRotationAngle_, {0, 1, 0}) *
                Quaternion::AngleAxis(-2 * verticalPositionOffset_, {1, 0, 0}),
            Clamp01(seconds * velocity)));
}

// --- What the ride changes

void BasementElevatorVisuals::Fields(FieldVisitor& f) {
  f("elevatorPivot", elevatorPivot), f("topPosPivot", topPosPivot), f("endPosPivot", endPosPivot);
  f("elevatorMaterial", elevatorMaterial), f("topOverlayOpacity", topOverlayOpacity);
  f("endOverlayOpacity", endOverlayOpacity), f("mapCab", mapCab), f("mapHeight", mapHeight);
}

// Must run before the first OnFrame, which overwrites both the opacity and the map cab's place
// that are kept here. The two pivots must lie apart, as their distance is divided by.
void BasementElevatorVisuals::OnStart() {
  elevatorTravelDistance_ = Distance(topPosPivot->Position(), endPosPivot->Position());
  elevatorMaterialStartOverlayOpacity = elevatorMaterial->GetFloat("_OverlayOpacity");
  mapTop_ = mapCab->LocalPosition();
}

void BasementElevatorVisuals::OnFrame() {
  // Only the height counts and the result is clamped, so a cab beyond either pivot changes nothing
  // more. Halfway down, the default opacities give 0.43 and the map cab stands half of mapHeight
  // below its top.
  const float depth =
      Clamp01((topPosPivot->Position().y - elevatorPivot->Position().y) / elevatorTravelDistance_);
  elevatorMaterial->SetFloat("_OverlayOpacity", Lerp(topOverlayOpacity, endOverlayOpacity, depth));
  mapCab->SetLocalPosition(mapTop_ - Vector3(0, depth * mapHeight, 0));
}

void BasementElevatorVisuals::OnDestroy() {
  // OnFrame wrote into the material itself, which would otherwise keep the darkness of the last
  // ride.
  elevatorMaterial->SetFloat("_OverlayOpacity", elevatorMaterialStartOverlayOpacity);
}

void BasementMonsterElevator::BasementMonsterElevatorRenderer::SetTint(float amount) {
  for (const Ref<Material>& skin : skinMaterials) skin->SetFloat("_Progress", amount);
}

void BasementMonsterElevator::Setup() {
  // Without a pivot the monster stays where it was placed. With one it takes over the position
  // first and then hangs below the pivot, so it moves along with it.
  if (!monsterPivot) return;
  Owner().SetPosition(monsterPivot->Position());
  Owner().SetParent(&*monsterPivot);
}

}  // namespace Creakhall
