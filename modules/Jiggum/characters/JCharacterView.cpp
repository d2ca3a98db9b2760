/*
 * Connects a controller with what is seen, heard and touched. In Tick it reads the finger, which
 * selects or drags the character, and then feeds sounds and animation; LateTick puts the scene
 * object where the controller is and turns the figure. Events from the controller come in between
 * and go to the camera, the eyes and the sounds, or wait in a flag for the next Tick. Both ticks
 * do nothing until SetController has been called.
 */
#include "modules/Jiggum/characters/JCharacterView.h"

#include <cmath>

#include "engine/core/Time.h"
#include "modules/Jiggum/game/Jellies.h"
#include "modules/Jiggum/sounds/MusicManager.h"

using namespace engine;

namespace Jiggum {

static constexpr float kTap = 0.4f, kAround = 0.25f;  // small fingers don't aim well

void JCharacterView::Fields(FieldVisitor& f) {
  f("AnimationPlayer", AnimationPlayer_), f("sounds", sounds_), f("m_Figure", m_Figure),
      f("m_Trail", m_Trail);
  f("FaceAngle", FaceAngle);
}

void JCharacterView::SetController(JCharacterController& controller) {
  // Kept as a plain pointer, so the controller must live as long as it is used here, and a rebuilt
  // one has to be set anew.
  controller_ = &controller;
  controller.OnEvent = {this, &JCharacterView::OnEvent};
  AnimationPlayer_.StartedPlayingNewClip = {this, &JCharacterView::OnNewClip};
  touchReceiver_ = std::make_shared<TouchReceiver>(
      CHARACTERS, TouchReceiver::TouchCondition(this, &JCharacterView::IsTouchedBy));
  panTap_ = std::make_shared<PanTapGesture>(touchReceiver_, kTap,
                                            PanGesture::PositionFunc(&JCharacterView::PointOf),
                                            PanGesture::OffsetFunc(this, &JCharacterView::Middle));
  // Starts facing us and turns to its side from there.
  turned_ = 180;
  Face();
}

// --- Led by a finger

Vector2 JCharacterView::PointOf(const TiTouch& touch) {
  return GameCamera::Instance()->ScreenToWorld(touch.Position);
}

bool JCharacterView::IsTouchedBy(const TiTouch& touch) {
  // A hidden character can't be grabbed, and with OnlyPan the touch is left to others.
  return Jellies::Input().Mode() != WorldInputMode::OnlyPan && !controller_->IsHidden() &&
         Grown(controller_->Bounds(), kAround).Contains(PointOf(touch));
}

void JCharacterView::MakeCameraFollowThis() {
  GameCamera& camera = *GameCamera::Instance();
  // Comes first because a drag calls this in each frame; the rest is for the moment when the
  // camera changes over.
  if (camera.GetFollowedObject() == controller_) return;
  const JCharacterController* selected = Jellies::Gui()->GetSelectedCharacter();
  // The selection moves here unless the selected one is being dragged itself, so a second finger
  // doesn't take it away from the first.
  if (Jellies::Input().Mode() == WorldInputMode::CharacterControl && selected && !selected->IsBeingDragged())
    Jellies::Gui()->OnCharacterSelected(controller_);
  camera.SetFollowedObject(controller_, {});
}

void JCharacterView::UpdateDragControls() {
  // A tap selects in every mode, while in CharacterControl the press is enough. Both leave before
  // the drag is looked at.
  if (panTap_->PullTapReleased() ||
      (panTap_->PullPressed() && Jellies::Input().Mode() == WorldInputMode::CharacterControl))
    return Jellies::Gui()->OnCharacterSelected(controller_);
  if (!panTap_->PullIsPanning()) return controller_->EndDrag();
  // Takes off the way from its feet to its middle: standing, that is 0.9, so a pan to (3, 2) leads
  // to (3, 1.1).
  const Vector2 to = panTap_->PullPanPositions() + controller_->Position() - Middle();
  MakeCameraFollowThis();
  if (Jellies::Tutorial()) Jellies::Tutorial()->SetInteractedWithCharacter();
  controller_->Drag(to, panTap_->TouchTime(),
                    controller_->Position().y < GameCamera::Instance()->Position().y);
}

// --- Seen and heard

void JCharacterView::SetSelected() {
  sounds_.shouldPlaySelect = true;
  shouldGreet_ = true;
}

void JCharacterView::OnEvent(const JCharacterController& character, CharacterEvent event) {
  GameCamera& camera = *GameCamera::Instance();
  const bool leaps = event == CharacterEvent::PulledUp || event == CharacterEvent::TransportEnd;
  if (leaps && camera.GetFollowedObject() == &character) camera.StartFollowAnimation();
  // Collected until the next Tick, as several events may come before it. A jump in water looks
  // like a stroke, too.
  startsStroke_ |=
      event == CharacterEvent::SwimStroke || (event == CharacterEvent::Jump && character.IsInWater());
  if (event == CharacterEvent::Land)
    if (const Cell below = CellOf(character.Position() - Vector2(0, 0.5f));
        Jellies::Here().jellies.JellyAtPosition(below))
      Jellies::Eyes().AddEyeAtPositionFollowingCharacter(below, character.Id());
  if (character.IsInView()) sounds_.OnEvent(character, event);
}

void JCharacterView::Tick() {
  if (!controller_) return;
  UpdateDragControls();
  sounds_.PlaySelected();
  if (controller_->IsInView()) sounds_.Tick(*controller_);
  if (controller_->WantsDanceMusic()) MusicManager::Instance()->ShouldPlayDanceMusic();
  // The wish to greet is passed on only while it is visible and cleared below under the same
  // condition, so a greeting asked for out of view or in a pipe waits.
  AnimationPlayer_.Update(*controller_, shouldGreet_ && controller_->IsVisible());
  if (std::exchange(startsStroke_, false)) AnimationPlayer_.ForcePlay();
  if (controller_->IsVisible()) shouldGreet_ = false;
}

// To the right, to the left, or away from us on a ladder. It looks at us while it turns round.
void JCharacterView::Face() {
  // 0 and 360 look away, 90 right, 180 at us, 270 left. With 52 as FaceAngle it stands at 142 or
  // 218, so a turn from side to side passes 180. On a ladder it goes on to 360 from the left and
  // back to 0 from the right, so it doesn't swing past us.
  const float wanted = controller_->State() == CharacterState::ClimbingObject
                           ? (turned_ > 180 ? 360.0f : 0.0f)
                       : controller_->Facing() < 0 ? 270 - FaceAngle
                                                   : 90 + FaceAngle;
  // Covers a share of the rest, about 0.23 at 60 frames per second. The clamp keeps frames longer
  // than 1/14 s from turning it too far.
  turned_ += (wanted - turned_) * Clamp01(Time::DeltaTime() * 14);
  m_Figure->SetLocalEulerAngles({0, turned_, 0});
}

void JCharacterView::LateTick() {
  if (!controller_) return;
  // Each one has its own depth, 0.1 apart, so that overlapping figures don't share a plane.
  const float z = Depth::CharacterStart + 0.1f * static_cast<float>(controller_->Id());
  Owner().SetPosition(Vector3(controller_->Position(), z));
  m_Figure->SetActive(!controller_->IsHidden());
  m_Trail->SetActive(controller_->IsHidden());
  Face();
}

void CharacterAnimationEvents::Fields(FieldVisitor& f) {
  using Self = CharacterAnimationEvents;
  // The clips call these names, so a renamed one loses its clip. Both feet share one handler.
  f.Operation("OnLeftFootStep", this, &Self::OnFootstep);
  f.Operation("OnRightFootStep", this, &Self::OnFootstep);
  f.Operation("OnClimbingHandGrab", this, &Self::OnHandGrab);
  f.Operation("OnClimbObjectFoot", this, &Self::OnClimbFoot);
  f.Operation("OnClimbObjectHand", this, &Self::OnClimbHand);
  f.Operation("Landed", this, &Self::OnLanded);
  f.Operation("OnArmFlapping", this, &Self::OnArmFlap);
  f.Operation("OnStartGreeting", this, &Self::OnGreet);
  f.Operation("OnOpenMouth", this, &Self::OnOpenMouth);
  f.Operation("OnSkipWalkJump", this, &Self::OnSkipWalkJump);
  f.Operation("OnSkipWalkLand", this, &Self::OnSkipWalkLand);
  f.Operation("OnStickySplash", this, &Self::OnStickySplash);
  f.Operation("OnSwimStrokeBubbles", this, &Self::OnSwimStrokeBubbles);
}

}  // namespace Jiggum
