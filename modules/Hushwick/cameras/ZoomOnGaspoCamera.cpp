/*
 * Runs the close-ups: the cameras glide toward a victim or the ghost, the room may darken, the
 * view may shake, and all of it is led back afterwards. An event chooses the settings and a
 * target; Zoom keeps the target within the walls and starts a routine for each effect, and Reset
 * stops them before it starts those that lead back. The routines meet in shared state: shot_ holds
 * the present settings, and lerpPosition_ the place without the shake, written by the glide and
 * read by the shake. A change of room stops all routines and looks up the cameras again.
 */
#include "modules/Hushwick/cameras/ZoomOnGaspoCamera.h"

#include <algorithm>
#include <cmath>

#include "engine/audio/AudioSource.h"
#include "engine/core/Fields.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/scene/World.h"
#include "modules/Hushwick/ghost/GhostContainer.h"
#include "modules/Hushwick/movement/Ease.h"
#include "modules/Hushwick/rooms/RoomsHandler.h"
#include "modules/Hushwick/touch/VirtualTouch.h"

using namespace engine;

namespace Hushwick {

// In the order of Shot: size, when and how long it shakes, how much higher, how fast, how hard it shakes, how
// fast it gets dark.
const std::map<std::string, ZoomOnGaspoCamera::Shot>& ZoomOnGaspoCamera::Shots() {
  // A shake of 99 seconds in effect lasts until Reset ends it. A duration of 0 means no shake, and
  // a darkness time of 0 leaves the room lit.
  static const std::map<std::string, Shot> shots = {
      {"boy_ScaredLarge_1", {0.7f, 1.5f, 99, 0, 1, 0.04f, 0.25f}},
      {"boy_ScaredLarge_2", {0.6f, 3, 99, 0, 6.5f, 0.02f, 1}},
      {"oldman_ScaredLarge_1", {1.15f, 0.333f, 2.2f, 0, 0.5f, 0.025f, 0.25f}},
      {"oldman_ScaredLarge_2", {1.5f, 0.6f, 0.2f, -0.333f, 0.5f, 0.09f, 0}},
      {"oldman_ScaredLarge_3", {0.225f, 0, 3.5f, 0.65f, 0.25f, 0.01f, 0.25f}},
      {"teenager_ScaredLarge_1", {1.3f, 1.3f, 0.175f, -0.25f, 0.25f, 0.1f, 0.25f}},
      {"teenager_ScaredLarge_2", {1.3f, 0, 0, -0.25f, 4, 0.05f, 0.5f}},
      {"teenager_ScaredLarge_3", {0.5f, 0.2f, 2.5f, 0.4f, 4, 0.0225f, 0.75f}},
      {"twins_ScaredLarge_1", {1.5f, 0.25f, 0.9f, 0, 0.25f, 0.025f, 0}},
      {"twins_ScaredLarge_2", {1.2f, 0.85f, 0.175f, 0.1f, 1.9f, 0.015f, 0.5f}},
      {"twins_ScaredLarge_3", {1.2f, 0.8f, 0.175f, 0.1f, 1.9f, 0.12f, 0.5f}},
      {"woman_ScaredLarge_1", {0.8f, 0.2f, 1, 0.3f, 0.25f, 0.045f, 0.25f}},
      {"woman_ScaredLarge_2", {1, 1.25f, 0.2f, 0, 0.25f, 0.1f, 0.25f}},
      {"woman_ScaredLarge_3", {1.5f, 1.5f, 1, -0.25f, 0.5f, 0.015f, 0}},
  };
  return shots;
}

void ZoomOnGaspoCamera::Fields(FieldVisitor& f) {
  f("zoom", shot_.zoom), f("greetZoom", greetZoom), f("shakeIntensity", shot_.shakeIntensity);
}

void ZoomOnGaspoCamera::OnEnable() {
  Listen(Events::PlayingScaredLarge, this, &ZoomOnGaspoCamera::OnBigGaspoZoom);
  Listen(Events::SpotPosition, this, &ZoomOnGaspoCamera::OnGreetZoom);
  Listen(Events::PostSpotPosition, this, &ZoomOnGaspoCamera::ResetDelayed);
  Listen(Events::SpeedUpGreet, this, &ZoomOnGaspoCamera::RemoveGreetListeners);
  Listen(Events::StartRunningOut, this, &ZoomOnGaspoCamera::Reset);
  Listen(Events::KillMusic, this, &ZoomOnGaspoCamera::KillMusic);
  Listen(Events::SwitchedRoom, this, &ZoomOnGaspoCamera::UpdateCamerasAndBounds);
  StartRoutine(FindCameras());
  StartRoutine(FindMusic());
}

void ZoomOnGaspoCamera::OnStart() {
  if (Ref<Camera> camera = Camera::Main()) originRotation_ = camera->Owner().Rotation();
}

// Once the greeting is hurried, its events no longer move the cameras; big scares still do.
void ZoomOnGaspoCamera::RemoveGreetListeners() {
  StopListening(Events::SpotPosition);
  StopListening(Events::PostSpotPosition);
}

Routine ZoomOnGaspoCamera::FindCameras() {
  for (;; co_await NextFrame()) {
    cameras_.clear();
    for (const Ref<SceneObject>& object : World::FindAllWithTag("Camera"))
      if (Ref<Camera> camera = object->Get<Camera>()) cameras_.push_back(camera);
    // The main camera alone doesn't end the search: it serves for now, and the list is rebuilt in
    // the next frame. If it has the tag too, it is listed twice and merely gets the same values
    // twice.
    bool found = !cameras_.empty();
    if (Ref<Camera> main = Camera::Main()) cameras_.push_back(main);
    if (found) co_return;
  }
}

Routine ZoomOnGaspoCamera::FindMusic() {
  while (!music_) {
    if (Ref<SceneObject> player = World::FindWithTag("MusicPlayer")) music_ = player->Get<AudioSource>();
    // Noted once, when the player is found, and before KillMusic can silence it from here. Reset
    // glides back to this volume.
    if (music_)
      defaultVolume_ = music_->Volume();
    else
      co_await NextFrame();
  }
}

void ZoomOnGaspoCamera::UpdateCamerasAndBounds() {
  // This ends glides toward places in the old room, but also searches that are still under way, so
  // those have to be started again.
  StopAllRoutines();
  StartRoutine(FindCameras());
  if (!music_) StartRoutine(FindMusic());
  UpdateScreenBounds();
}

void ZoomOnGaspoCamera::KillMusic() {
  if (music_) music_->SetVolume(0);
}

void ZoomOnGaspoCamera::SetValues(float shakeDelay, float shakeDuration, float zoom, float cameraOffsetY,
                                  float zoomInTime, float shakeIntensity, float darknessTime) {
  // The parameters come in another order than the fields of Shot, where the size is first.
  shot_ = {zoom, shakeDelay, shakeDuration, cameraOffsetY, zoomInTime, shakeIntensity, darknessTime};
  KillMusic();
}

// The orthographic size is half the height of the view, hence the doubling: size 2 at an aspect of
// 1.5 is 6 wide. Without a main camera the width is 0.
float ZoomOnGaspoCamera::GetCameraWidth() {
  Ref<Camera> camera = Camera::Main();
  return camera ? 2 * camera->orthographicSize * camera->Aspect() : 0;
}

// Each fade is waited out before the next one begins, except for the last, which runs on after the
// routine has ended.
Routine ZoomOnGaspoCamera::Flash() {
  FadeEffect(0, 0.05f);
  co_await Seconds(0.05f);
  FadeEffect(3, 0.05f);
  co_await Seconds(0.05f);
  FadeEffect(0, 0.15f);
}

// --- Who is looked at

bool ZoomOnGaspoCamera::GetVictimCenter(Vector2& center) const {
  Ref<SceneObject> victim = World::FindWithTag("Victim");
  CBArea* area = victim ? FindArea("ScareArea", *victim) : nullptr;
  if (area) center = area->GetCenter();
  return area != nullptr;
}

void ZoomOnGaspoCamera::OnBigGaspoZoom(std::string animation) {
  Vector2 center;
  if (!GetVictimCenter(center)) return;
  // Set only once the victim has been found: Reset gives the input back, and an early return
  // starts nothing that would need one.
  VirtualTouch::inputBusy = true;
  // The suffix has 7 characters. Without it, boy_ScaredLarge_1_LowMem finds the entry
  // boy_ScaredLarge_1.
  if (size_t low = animation.find("_LowMem"); low != std::string::npos) animation.erase(low, 7);
  // An animation without an entry uses what shot_ holds at the moment, and the music plays on.
  if (auto shot = Shots().find(animation); shot != Shots().end()) {
    shot_ = shot->second;
    KillMusic();
  }
  Zoom({center.x, center.y + shot_.cameraOffsetY, defaultPosition_.z}, shot_.zoom, true);
}

void ZoomOnGaspoCamera::OnGreetZoom(Ref<SceneObject> spot, float) {
  Vector2 center;
  if (!spot || !GetVictimCenter(center)) return;
  VirtualTouch::inputBusy = true;
  // The size in shot_ is kept for later scares, as the greeting passes its own to Zoom. With a
  // darkness time of 0 the room stays lit.
  shot_ = {shot_.zoom, 0, 0, 0, greetZoomInTime_, 0, 0};
  KillMusic();
  // Halfway between the two, so both can be in view: a victim at x 2 and a spot at 4 give 3.
  Vector2 middle = (center + spot->Position().XY()) / 2;
  Zoom({middle.x, middle.y, defaultPosition_.z}, greetZoom, false);
}

void ZoomOnGaspoCamera::ZoomOnGhost() {
  VirtualTouch::inputBusy = true;
  shot_ = {0.75f, 0, 0, 0, 0.3f, 0, 0.3f};
  KillMusic();
  // The target is the place of the object that this component sits on.
  Vector2 ghost = Owner().Position().XY();
  Zoom({ghost.x, ghost.y, defaultPosition_.z}, shot_.zoom, false);
}
void ZoomOnGaspoCamera::ZoomOnListen() { ZoomOnGhost(); }
void ZoomOnGaspoCamera::ZoomOnEat() {
  Bus::Broadcast(Events::StopVictim);
  ZoomOnGhost();
}

// --- Near and back

// The close-up shows nothing beyond the walls.
Vector3 ZoomOnGaspoCamera::KeepInRoom(Vector3 target, float size) const {
  Ref<Camera> camera = Camera::Main();
  // Half the width of the view, as size is half its height. With the left wall at -4, size 1 and
  // an aspect of 1.5, a target at x -3.5 moves to -2.5. Only one side of each axis is corrected,
  // so the view has to fit into the room.
  float width = size * (camera ? camera->Aspect() : 1.5f);
  if (target.x - width < screenBounds.x)
    target.x = screenBounds.x + width;
  else if (target.x + width > rightCameraEdge)
    target.x = rightCameraEdge - width;
  if (target.y - size < screenBottom)
    target.y = screenBottom + size;
  else if (target.y + size > screenBounds.y)
    target.y = screenBounds.y - size;
  return target;
}

void ZoomOnGaspoCamera::Zoom(Vector3 target, float size, bool shake) {
  target = KeepInRoom(target, size);
  if (shake) StartRoutine(Shake(target));
  // Both glides read this time in every frame, so it is set before they start, and a change during
  // a glide alters its pace.
  lerpTime_ = shot_.zoomInTime;
  StartRoutine(LerpPosition(target));
  StartRoutine(LerpZoom(size));
  if (shot_.darknessTime <= 0) return;
  FadeEffect(0, shot_.darknessTime);
  StartRoutine(ToggleHideObjects(true));
}

void ZoomOnGaspoCamera::Reset() {
  VirtualTouch::inputBusy = false;
  ResetShake();
  lerpTime_ = zoomOutTime_;
  // The way in and the way back write to the same cameras, so the first must end before the second
  // begins. A delayed reset that still waits is dropped as well.
  StopAllRoutines();
  StartRoutine(LerpPosition(defaultPosition_));
  // The great stairs are seen from farther away.
  StartRoutine(LerpZoom(RoomsHandler::CurrentRoomName() == "StairsEast" ? 4 : defaultOrthographicSize_));
  StartRoutine(LerpAudioVolume(defaultVolume_));
  Bus::Broadcast(Events::ZoomReset);
  // The light comes back in the last part of the way: if that takes 1 second and the darkness time
  // is 0.25, it waits 0.75 and both end together.
  if (shot_.darknessTime > 0) StartRoutine(ResetLighting(std::max(0.0f, zoomOutTime_ - shot_.darknessTime)));
}

void ZoomOnGaspoCamera::ResetDelayed(Ref<SceneObject>, float seconds) {
  // Of 2 seconds, 1.5 pass before the way back begins.
  StartRoutine(ResetAfter(0.75f * seconds));
}
Routine ZoomOnGaspoCamera::ResetAfter(float seconds) {
  co_await Seconds(seconds);
  Reset();
}

// --- Glides

Routine ZoomOnGaspoCamera::LerpPosition(Vector3 destination) {
  // Starts where the last glide got to, not at the camera's own place, which may hold the offset
  // of a shake.
  Vector3 start{lerpPosition_.x, lerpPosition_.y, defaultPosition_.z};
  double begun = Time::Now();
  for (float share = 0; share < 1;) {
    share = EaseOutSince(begun, lerpTime_);
    lerpPosition_ = start + (destination - start) * share;
    for (const Ref<Camera>& camera : cameras_)
      if (camera) camera->Owner().SetPosition(lerpPosition_);
    co_await NextFrame();
  }
}

Routine ZoomOnGaspoCamera::LerpZoom(float endValue) {
  std::vector<std::pair<Ref<Camera>, float>> starts;
  // Each camera keeps its own starting size, so sizes that differ at first meet at the end value.
  for (const Ref<Camera>& camera : cameras_)
    if (camera) starts.emplace_back(camera, camera->orthographicSize);
  double begun = Time::Now();
  for (float share = 0; share < 1;) {
    share = EaseOutSince(begun, lerpTime_);
    for (auto& [camera, start] : starts)
      if (camera) camera->orthographicSize = start + (endValue - start) * share;
    co_await NextFrame();
  }
  // Reset passes this very value for the usual way back, so an exact comparison of floats will do.
  // Glides to another size leave the flag alone.
  if (endValue == defaultOrthographicSize_) GhostContainer::listenReady = true;
}

Routine ZoomOnGaspoCamera::LerpAudioVolume(float endValue) {
  for (float share = 0; music_ && share < 1;) {
    share = std::min(1.0f, share + Time::DeltaTime() / lerpTime_);
    // Each step covers a share of what is left, not of the whole way: from 0 to 1, shares of 0.25
    // and 0.5 lead to 0.25 and then 0.625. Share 1 lands on the end value.
    music_->SetVolume(music_->Volume() + (endValue - music_->Volume()) * share);
    co_await NextFrame();
  }
}

Routine ZoomOnGaspoCamera::Shake(Vector3 endPosition) {
  // Noted before the wait, so that ResetShake has a place to return to even if the shake is cut
  // short.
  originPosition_ = endPosition;
  if (Ref<Camera> camera = Camera::Main()) originRotation_ = camera->Owner().Rotation();
  if (shot_.shakeDelay > 0) co_await Seconds(shot_.shakeDelay);
  if (shot_.shakeDuration <= 0) co_return;
  // The time left is counted down in shot_ itself, so a new shot also changes a shake that is
  // already running.
  while (shot_.shakeDuration > 0) {
    Vector3 offset = Random::InsideSphere() * shot_.shakeIntensity;
    Quaternion rotation = originRotation_;
    // An intensity of 0.1 changes this part by 0.02 at most, a slight roll.
    rotation.z += 0.2f * Random::Range(-shot_.shakeIntensity, shot_.shakeIntensity);
    for (const Ref<Camera>& camera : cameras_)
      if (camera) {
        // Added to the glide's place and not to the camera's, so the offsets don't pile up and the
        // approach goes on beneath them.
        camera->Owner().SetPosition(lerpPosition_ + offset);
        camera->Owner().SetRotation(rotation);
      }
    shot_.shakeDuration -= Time::DeltaTime();
    co_await NextFrame();
  }
  ResetShake();
}

void ZoomOnGaspoCamera::ResetShake() {
  shot_.shakeDuration = 99;
  shot_.shakeIntensity = 0;
  for (const Ref<Camera>& camera : cameras_)
    if (camera) {
      camera->Owner().SetPosition(originPosition_);
      camera->Owner().SetRotation(originRotation_);
    }
}

// --- Darkness

void ZoomOnGaspoCamera::FadeEffect(float level, float seconds) {
  if (RoomsHandler::activeRoom) RoomsHandler::activeRoom->LerpLightingEffect(level, seconds);
}

void ZoomOnGaspoCamera::HideScenery(bool hide) {
  // Only renderers that are enabled now are remembered, so what was hidden before stays hidden
  // afterwards. A second call to hide keeps the first list, since a new search would find nothing
  // enabled.
  if (hide && hiddenScenery_.empty()) {
    for (const Ref<SceneObject>& object : World::FindAllWithTag("HideOnScare"))
      for (const Ref<Renderer>& renderer : object->GetAllBelow<Renderer>(Inactive::kInclude))
        if (renderer->Enabled()) hiddenScenery_.push_back(renderer);
  }
  for (const Ref<Renderer>& renderer : hiddenScenery_)
    if (renderer) renderer->SetEnabled(!hide);
  if (!hide) hiddenScenery_.clear();
}

Routine ZoomOnGaspoCamera::ToggleHideObjects(bool hide) {
  co_await NextFrame();
  HideScenery(hide);
}

Routine ZoomOnGaspoCamera::ResetLighting(float waitTime) {
  co_await Seconds(waitTime);
  // Takes as long as the darkening did; the scenery returns one frame after it has begun.
  FadeEffect(1, shot_.darknessTime);
  StartRoutine(ToggleHideObjects(false));
}

}  // namespace Hushwick
