/*
 * Claims a fresh press near the blob, holds that touch and moves the body's target along with it
 * until it ends. The touch delegate takes the blob and lets it go, the frame step carries it, and
 * either of them may notice the end first. Both test touch_, which Release clears before anything
 * else, so one drag is let go once.
 */
#include "modules/Periodo/blob/BlobDrag.h"

#include "engine/core/Random.h"
#include "engine/render/Renderer.h"
#include "modules/Periodo/Toy.h"
#include "modules/Periodo/blob/BlobController.h"
#include "modules/Periodo/cameras/LabCamera.h"
#include "modules/Periodo/sounds/AudioManager.h"

using namespace engine;
using Toolkit::RoradeVoriz;
using Toolkit::STTouch;
using Toolkit::STTouchState;

namespace Periodo {

void BlobDrag::OnStart() {
  AudioManager::PreLoad("elementThrown");
  RoradeVoriz::Instance()->AddTouchDelegate({this, &BlobDrag::OnTouch}, TouchPriority::Blob);
  started_ = true;
}
void BlobDrag::OnEnable() {
  SingleBehaviour::OnEnable();
  // Skipped until OnStart has registered, so that the first start does not add the delegate twice.
  if (started_) RoradeVoriz::Instance()->AddTouchDelegate({this, &BlobDrag::OnTouch}, TouchPriority::Blob);
}
void BlobDrag::OnDisable() {
  SingleBehaviour::OnDisable();
  touch_ = {};
  Draging = false;
  if (RoradeVoriz::Instance()) RoradeVoriz::Instance()->RemoveTouchDelegate({this, &BlobDrag::OnTouch});
}

Bounds BlobDrag::GrabArea() const {
  Bounds area = Get<MeshRenderer>()->WorldBounds();
  if (area.extents.x <= 0) {  // a gas shows no mesh
    const float radius = BlobController::Instance()->MainDescription->Radius();
    area = {Owner().Position(), {radius, radius, 0}};
  }
  // A half width of 1 becomes 1.75, so a near miss still takes the blob.
  if (!lastDontExpandArea_) area.extents += {0.75f, 0.75f, 0};
  area.extents.z = 1;
  return area;
}

void BlobDrag::Take(const Toolkit::TouchList& touches) {
  const Bounds area = GrabArea();
  for (STTouch* touch : touches) {
    // A touch that is already claimed, or one that slides in while held down, does not take the
    // blob.
    if (touch->State != STTouchState::Press || touch->Used) continue;
    const Vector3 at = touch->ScreenPositionAtDepthOnPlane(0);
    if (!area.Contains({at.x, at.y, area.center.z})) continue;
    touch_ = touch;
    touch->Used = true;
    blob_->StartDrag(BlobController::Instance()->ToBodies(at));
    Draging = true;
    OnBlobTouch({at.x, at.y, area.center.z});
    if (LabCamera::Instance()) LabCamera::Instance()->SetTarget(&Owner());
    return;
  }
}

void BlobDrag::Release() {
  touch_ = {};
  if (!blob_) return;
  blob_->StopDrag();
  // A blob that is put down almost at rest makes no sound.
  if (blob_->Velocity.Length() > 0.2f) AudioManager::Play("elementThrown", Random::Range(0.8f, 1.2f), 1.5f);
}

void BlobDrag::OnTouch(const Toolkit::TouchList& touches) {
  if (!blob_) return;
  if (!touch_) return Take(touches);
  if (touch_->Ended()) return Release();
  touch_->Used = true;
}

void BlobDrag::OnFrame() {
  if (touch_ && touch_->Ended()) Release();
  if (touch_ && blob_) {
    touch_->Used = true;
    Ref<BlobController> blob = BlobController::Instance();
    blob_->MouseTarget = blob->Inside(blob->ToBodies(touch_->ScreenPositionAtDepthOnPlane(0)));
  } else {
    Draging = false;
  }
  // The wish lasts one frame: whoever wants the small area has to set it again before the next
  // OnFrame.
  lastDontExpandArea_ = std::exchange(DontExpandArea, false);
}

}  // namespace Periodo
