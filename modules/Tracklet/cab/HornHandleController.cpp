/*
 * Blows the whistle by one value from 0 to 1, which sets steam, particles, pitch and volume
 * together in updateHorn. A pull on the handle feeds it directly; a timed honk runs it up with a
 * tween, waits and lets it down again. Either way activateHorn comes first, as it starts the sound
 * and stops the tweens of an earlier blow, and hideHornSteam ends it. The horn outside borrows the
 * one in the cab.
 */
#include "modules/Tracklet/cab/HornHandleController.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/Random.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/scene/World.h"
#include "modules/Tracklet/cameras/CameraController.h"
#include "modules/Tracklet/game/Messenger.h"
#include "modules/Tracklet/game/Utils.h"
#include "toolkit/motion/Tweens.h"

using namespace engine;
using namespace Toolkit;

namespace Tracklet {

void HornHandleController::Fields(FieldVisitor& f) {
  f("m_Horn", horn), f("m_Steam", steam), f("m_SteamParticles", steamParticles), f("m_Lid", lid),
      f("m_HornSS", hornSS);
}

void HornHandleController::OnCreate() {
  Messenger<std::string>::addListener(MessageType::OnActiveCameraChanged,
                                      {this, &HornHandleController::OnActiveCameraChanged});
  steam->SetLocalScale(0);
}

void HornHandleController::OnActiveCameraChanged(std::string type) {
  if (type == CameraType::FirstPerson) return TouchManager::AddListener(TouchPriority::TrainControls, this);
  TouchManager::RemoveListener(this);
  // Without its touch listener the handle wouldn't hear the finger lift, and the whistle would go
  // on.
  if (activeFingerIndex_ >= 0) LetGo();
}

// --- The whistle

void HornHandleController::activateHorn() {
  Tweens& tweens = Tweens::Of(Owner());
  // Left over from an earlier blow, these would close the new one or fight over its value.
  for (const char* name : {"steamClose", "extHorn", "stopHorn"}) tweens.Stop(name);
  steamParticles->Play();
  hornSS->SetVolume(0);
  hornSS->SetPitch(minPitch_);
  hornSS->SetLoop(true);
  if (!hornSS->IsPlaying()) hornSS->Play();
  Messenger<>::postMessage(MessageType::HornWasHonked);
}

void HornHandleController::updateHorn(float p) {
  hornPercentage_ = p;
  steam->SetLocalScale({p, p, p});
  steamParticles->main.startSize = 0.3f + 0.9f * p;
  // Half open gives a pitch of 1.178 at volume 0.5.
  hornSS->SetPitch(minPitch_ + (maxPitch_ - minPitch_) * p);
  hornSS->SetVolume(p);
}

void HornHandleController::hideHornSteam() {
  Tween close{"steamClose", 0.35f, 0, Easing::kSine, EaseSide::kIn};
  close.completed = {this, [this] {
                       hornSS->Stop();
                       steamParticles->Stop();
                     }};
  // The start value is copied, because updateHorn overwrites hornPercentage_ at each step.
  Tweens::Of(Owner()).Run(std::move(close), {this, [this, from = hornPercentage_](float share) {
                                               updateHorn(from * (1 - share));
                                             }});
}

float HornHandleController::startHorn() {
  activateHorn();
  // The time shrinks with what is already open: 0.5 to 0.8 seconds from closed, half of that from
  // 0.5, none when fully open.
  float seconds = (1 - hornPercentage_) * (0.5f + Random::Range(0.0f, 0.3f));
  Tweens::Of(Owner()).Run(
      {"extHorn", seconds, 0, Easing::kSine, EaseSide::kIn},
      {this, [this, from = hornPercentage_](float share) { updateHorn(from + (1 - from) * share); }});
  return seconds;
}

void HornHandleController::honkHornForTime(float seconds) {
  float opening = startHorn();
  // A tween without steps serves as a timer. It must start after startHorn, which would stop it;
  // from closed, a honk of 1 second begins to close after 1.5 to 1.8.
  Tweens::Of(Owner()).Run({"stopHorn", opening + seconds, 0, Easing::kLinear, EaseSide::kIn,
                           Action(this, &HornHandleController::hideHornSteam)});
}

// --- The handle

void HornHandleController::Lid(float degrees, float delay) {
  Tweens& tweens = Tweens::Of(*lid);
  // A closing that still waits out its delay would otherwise shut the lid again after a new pull.
  tweens.Stop("lid");
  Tween turn{"lid", 0.5f, delay, Easing::kBounce};
  tweens.Turn(std::move(turn), {0, 0, degrees});
}

void HornHandleController::LetGo() {
  activeFingerIndex_ = -1;
  Tweens::Of(*horn).Move({"hornHandleAnim", 0.35f, 0, Easing::kBounce},
                         {horn->LocalPosition().x, 0, horn->LocalPosition().z});
  hideHornSteam();
  Lid(0, 0.25f);
}

bool HornHandleController::OnFingerDragBegin(int finger, Vector2, Vector2 start) {
  Ref<SceneObject> picked = Utils::PickObject(start);
  if (!picked || !(picked == horn)) return false;
  activeFingerIndex_ = finger;
  touchBegan_ = start;
  Tweens::Of(*horn).Stop("hornHandleAnim");
  // The handle may be caught on its way back, so the pull counts from where it is, not from 0.
  hornStartY_ = horn->LocalPosition().y;
  activateHorn();
  Lid(-35, 0);
  return true;
}
bool HornHandleController::OnFingerDragMove(int finger, Vector2 position, Vector2) {
  if (finger != activeFingerIndex_) return false;
  // Down is negative: at scale 1, 28 units down from rest give -0.14, half of endDrag_, so the
  // whistle is half open.
  float y = Clamp(hornStartY_ + (position.y - touchBegan_.y) / 200 / Utils::Scale(), endDrag_, 0.0f);
  horn->SetLocalPosition({horn->LocalPosition().x, y, horn->LocalPosition().z});
  updateHorn(Clamp01(y / endDrag_));
  return true;
}
bool HornHandleController::OnFingerDragEnd(int finger, Vector2) {
  if (finger != activeFingerIndex_) return false;
  LetGo();
  return true;
}

// --- From outside

void ThirdPersonHornBlower::OnCreate() {
  Messenger<std::string>::addListener(MessageType::OnActiveCameraChanged,
                                      {this, &ThirdPersonHornBlower::OnActiveCameraChanged});
}
void ThirdPersonHornBlower::OnActiveCameraChanged(std::string type) {
  // Listens in every view but the cab's, fixed cameras included.
  if (type == CameraType::FirstPerson)
    TouchManager::RemoveListener(this);
  else
    TouchManager::AddListener(TouchPriority::GUIControls, this);
}
bool ThirdPersonHornBlower::OnTap(Vector2 position) {
  if (!(Utils::PickObject(position) == &Owner())) return false;
  if (Ref<HornHandleController> horn = World::FindFirst<HornHandleController>()) horn->honkHornForTime(1);
  return true;
}

}  // namespace Tracklet
