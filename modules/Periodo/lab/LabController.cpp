/*
 * Lets the laboratory's tools open their scenes and moves the shelf. Each BlobCollider works out
 * every frame whether the blob touches it; when a tool's button is let go, LabController reads
 * that and the tool's note on whether the finger was already used, and fades to the tool's scene.
 * The shelf follows its own rule, from where the blob is.
 */
#include "modules/Periodo/lab/LabController.h"

#include "engine/core/Time.h"
#include "framework/app/ways/ProjectNavigator.h"
#include "modules/Periodo/Toy.h"
#include "modules/Periodo/blob/BlobController.h"
#include "modules/Periodo/blob/BlobDrag.h"
#include "modules/Periodo/game/SceneSwitch.h"
#include "modules/Periodo/gui/BackButton.h"
#include "modules/Periodo/sounds/AudioManager.h"
#include "modules/Periodo/sounds/Music.h"

using namespace engine;
using Toolkit::RoradeVoriz;

namespace Periodo {

void LabController::OnCreate() { Time::SetTargetFrameRate(60); }

void LabController::OnStart() {
  for (ToolButton* tool : ToolButton::Instances())
    tool->Get<STColliderButton>()->OnSTColliderButtonRelease.Add(this, &LabController::OnSTColliderButton);
  BackButton::Instance()->OnBackButton.Add(this, &LabController::OnBackButton);
  RoomAmbience::SetPlaying(true);
  RoomAmbience::SetVolumeLevel(false);
}

// A finger that carries the blob opens a tool only where the blob touches it.
void LabController::OnSTColliderButton(STColliderButton* button, STTouch*) {
  Ref<BlobCollider> sensor = button->Get<BlobCollider>();
  Ref<SceneSwitch> sceneSwitch = SceneSwitch::Instance();
  Ref<ToolButton> tool = button->Get<ToolButton>();
  if (!sensor || isLeaving_ || sceneSwitch->Faiding) return;
  if ((button->Rollover || tool->IsTakenByOther()) && !sensor->Hit) return;
  BackButton::Instance()->SetActive(false);
  sceneSwitch->StartFaidOut(tool->SceneName, button->Get<Collider3D>()->GetBounds().center);
  tool->Select();
}

void LabController::OnBackButton() {
  // Set first, so that a tool let go while the toy is being left starts no fade.
  isLeaving_ = true;
  if (Ref<VornaletApp::ProjectNavigator> navigator = VornaletApp::ProjectNavigator::Instance())
    navigator->TryNavigateToProject();
}

void BlobCollider::OnFrame() {
  Ref<BlobController> blob = BlobController::Instance();
  if (!blob) {
    Hit = false;
    return;
  }
  const Bounds area = Get<Collider3D>()->GetBounds();
  const Vector3 at = blob->Position();
  // Only x and y count, as the blob is put at the depth of the collider's middle. With a shadow 2
  // wide, 0.9 away is a hit and 1.1 isn't.
  Hit = std::sqrt(area.SqrDistance({at.x, at.y, area.center.z})) < blob->ShadowWidth / 2;
}

void ToolButton::OnCreate() { AudioManager::PreLoad("selectTool"); }
void ToolButton::OnStart() {
  RoradeVoriz::Instance()->AddTouchDelegate({this, &ToolButton::OnTouch}, TouchPriority::Tools + 1);
}
void ToolButton::OnTouch(const Toolkit::TouchList& touches) {
  // While the button is down the note stays as it is, so a second finger can't change what the
  // release will ask.
  if (Get<STColliderButton>()->IsDown()) return;
  for (const STTouch* touch : touches)
    if (touch->State == Toolkit::STTouchState::Press) isTakenByOther_ = touch->Used;
}
void ToolButton::Select() { AudioManager::Play("selectTool"); }
void ToolButton::OnFrame() {
  Ref<BlobController> blob = BlobController::Instance();
  Ref<BlobDrag> drag = BlobDrag::Instance();
  // It is only set to true here, so one near tool is enough, whatever the others find.
  if (blob && drag && Distance(blob->Position().XY(), Owner().Position().XY()) < 6)
    drag->DontExpandArea = true;
}

void LabShelfCollider::OnStart() {
  body_ = Get<Toolkit::B2DBody>();
  // The body may not have started yet, so it is started here before OnFrame works with it.
  if (!body_->Started()) body_->OnStart();
  home_ = Owner().Position().y;
}
// What lies on it, or leans on its edge, isn't thrown up.
bool LabShelfCollider::Touches(const BlobController& blob) const {
  const Bounds board = Get<Collider3D>()->GetBounds();
  const Vector3 at = blob.Position();
  return std::sqrt(board.SqrDistance({at.x, at.y, board.center.z})) < blob.ShadowWidth / 2 + 0.4f;
}
// Its skin has closed around the board, and nobody holds it: it slips off.
bool LabShelfCollider::HangsOnEnd(const BlobController& blob) const {
  const Bounds board = Get<Collider3D>()->GetBounds();
  const Vector3 at = blob.Position();
  return std::abs(at.x - board.center.x) > board.extents.x && at.y < board.Max().y + 0.5f &&
         !blob.Get<BlobDrag>()->Draging;
}
void LabShelfCollider::OnFrame() {
  Ref<BlobController> blob = BlobController::Instance();
  if (!blob || !Touches(*blob)) {
    // This changes only while the blob is clear of the board: with the blob below home_ the shelf
    // goes to 1 above it, otherwise to 1 below.
    isRaised_ = blob && blob->Position().y < home_;
    body_->SetBodyActive(true);
  } else if (HangsOnEnd(*blob)) {
    // The body stays off until the blob no longer touches the board, so the shelf can't catch it
    // again halfway.
    body_->SetBodyActive(false);
  }
  const float to = home_ + (isRaised_ ? 1 : -1);
  // The speed grows with the gap: 0.5 away gives 15 a second, which at 60 frames closes half the
  // gap in one frame.
  Toolkit::B2D::SetLinearVelocity(body_->body, {0, (to - Owner().Position().y) * 30});
}

}  // namespace Periodo
