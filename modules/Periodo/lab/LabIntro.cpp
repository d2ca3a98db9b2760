/*
 * Runs the guided first visit and, after it, the occasional hint. On a first start one long
 * routine locks the tools, suspends the blob, sweeps the camera to both sides, shakes the tools
 * there and then hands control back. The same routine goes on to wait until the camera has moved
 * aside, and sets the flag that lets the per-frame part shake a tool now and then. On later starts
 * the object switches itself off at once.
 */
#include "modules/Periodo/lab/LabIntro.h"

#include "engine/animation/Easing.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Periodo/blob/BlobController.h"
#include "modules/Periodo/gui/BackButton.h"
#include "modules/Periodo/saves/EvolutionTracker.h"
#include "modules/Periodo/sounds/AudioManager.h"

using namespace engine;

namespace Periodo {

void LabIntro::Fields(FieldVisitor& f) {
  f("DisableButtons", DisableButtons), f("DisableObjects", DisableObjects);
  f("ShakeObjects", ShakeObjects), f("shakePitches", shakePitches);
}

void LabIntro::OnStart() {
  if (!EvolutionTracker::Instance()->IsFirstStart()) return Owner().SetActive(false);
  AudioManager::PreLoad("selectElement");
  camera_ = LabCamera::Instance();
  drag_ = LabDrag::Instance();
  StartRoutine(Tour());
}

void LabIntro::ShakeTool(size_t tool, float volume) {
  for (const Ref<BlobShake>& shake : ShakeObjects[tool]->GetAllBelow<BlobShake>()) shake->GenericShake();
  AudioManager::Play("selectElement", shakePitches[tool], volume);
}

Routine LabIntro::Shake(size_t first) {
  // Without six objects and six pitches nothing is indexed, yet the wait is as long as three
  // shakes of 0.4 s and the closing 0.1 s.
  if (ShakeObjects.size() < 6 || shakePitches.size() < 6) {
    co_await Seconds(1.3f);
    co_return;
  }
  for (size_t i = first; i < first + 3; ++i) {
    ShakeTool(i, 1);
    co_await Seconds(0.4f);
  }
  co_await Seconds(0.1f);
}

// Two calls make one sweep: the leaving half speeds up, the arriving half slows down, so they meet
// at speed. Over 11.5 units in 0.9 s each, cubic easing has about 38 units a second on either side
// of the join.
Routine LabIntro::MoveCamera(float x, float y, float seconds, bool isLeaving) {
  SceneObject& camera = camera_->Owner();
  const Vector3 from = camera.Position();
  for (float t = 0; t < seconds;) {
    t += Time::DeltaTime();
    const float share = Clamp01(t / seconds);
    const float way = isLeaving ? EaseIn(Easing::kCubic, share) : EaseOut(Easing::kCubic, share);
    camera.SetPosition({Lerp(from.x, x, way), Lerp(from.y, y, way), from.z});
    co_await NextFrame();
  }
}

void LabIntro::SetToolsEnabled(bool enabled) {
  for (const Ref<Toolkit::STColliderButton>& button : DisableButtons)
    enabled ? button->Enable() : button->Disable();
  camera_->SetEnabled(enabled);
  drag_->SetEnabled(enabled);
}

Routine LabIntro::Tour() {
  co_await NextFrame();
  Ref<BlobController> blob = BlobController::Instance();
  // Read before the blob is suspended, because Resume gets this place at the end.
  const Vector3 home = blob->Position();
  SetToolsEnabled(false);
  blob->Supend();
  for (const Ref<SceneObject>& object : DisableObjects) object->SetActive(false);
  co_await Seconds(1.8f);
  const Vector3 at = camera_->Owner().Position();
  co_await MoveCamera(at.x - 5.5f, at.y, 0.5f, true);
  co_await MoveCamera(at.x - 11.5f, at.y + 1, 0.5f, false);
  co_await Seconds(0.6f);
  co_await Shake(0);
  co_await Seconds(0.6f);
  co_await MoveCamera(at.x, at.y, 0.9f, true);
  co_await MoveCamera(at.x + 11.5f, at.y + 1, 0.9f, false);
  co_await Seconds(0.3f);
  co_await Shake(3);
  co_await Seconds(0.6f);
  co_await MoveCamera(at.x + 5.5f, at.y, 0.5f, true);
  co_await MoveCamera(at.x - 1, at.y, 0.5f, false);
  co_await Seconds(1);
  for (const Ref<SceneObject>& object : DisableObjects) {
    object->SetActive(true);
    if (Ref<BackButton> button = object->Get<BackButton>()) button->SetActive(true);
  }
  SetToolsEnabled(true);
  blob->Resume(home, false);
  // Saved only here, so a tour that is cut short is not marked as seen.
  EvolutionTracker::Instance()->SaveFirstStart();
  co_await StartHints();
}

// --- Hints, once the child has looked aside

Routine LabIntro::StartHints() {
  while (!LabCamera::Instance() || std::abs(LabCamera::Instance()->Owner().Position().x) <= 5)
    co_await NextFrame();
  co_await Seconds(16);
  hintTools_ = true;
}

void LabIntro::OnFrame() {
  if (!hintTools_ || ShakeObjects.size() < 6 || !LabCamera::Instance()) return;
  const float x = LabCamera::Instance()->Owner().Position().x;
  // A tool is drawn once for each look aside and kept until the camera is back within 7.
  if (std::abs(x) < 7)
    toolToHint_ = -1;
  else if (toolToHint_ < 0)
    toolToHint_ = x < 0 ? Random::Range(0, 3) : Random::Range(4, 6);
  // The timer also runs while the camera is in the middle, so the first shake can come as soon as
  // it passes 7. After a shake, more than 4 s have to go by.
  hintingTimer_ += Time::DeltaTime();
  if (hintingTimer_ <= 4 || toolToHint_ < 0) return;
  ShakeTool(static_cast<size_t>(toolToHint_), 0.5f);
  hintingTimer_ = 0;
}

}  // namespace Periodo
