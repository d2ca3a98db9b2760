/*
 * Turns fingers in the world into pushing the view, tapping, lifting and placing. The camera's
 * receiver takes touches that come down on empty space, or anywhere in view in OnlyPan mode; the
 * other one has no such condition, and each feeds a pan gesture of its own. Tick follows the view
 * in all modes but handles the things in the world only in Normal mode. Once a drag has given its
 * gesture away, RenewPan makes a fresh one for the next finger. Taps on things are remembered, and
 * both paths compare a new tap with that memory.
 */
#include "modules/Jiggum/game/WorldInputManager.h"

#include "engine/core/Time.h"
#include "engine/device/Screen.h"
#include "modules/Jiggum/game/Jellies.h"

using namespace engine;

namespace Jiggum {

using Hub = JelliesAudioHubGame;

static constexpr double kLongPress = 1, kDoubleTap = 0.52;

// Pixels of a screen of 720.
static float Pixels(float count) { return count * static_cast<float>(Screen::Height()) / 720; }
// On a screen 1440 pixels high this is 50, so a finger may stray by the same share of any screen
// and still tap.
static float TapWay() { return Pixels(25); }
static float DoubleTapWay() { return Pixels(40); }

Vector2 WorldInputManager::WorldAt(Vector2 screen) { return GameCamera::Instance()->ScreenToWorld(screen); }

void WorldInputManager::Setup() {
  // The receivers come first, as each gesture is built on one.
  receiver_ = std::make_shared<TouchReceiver>(ZERO);
  cameraReceiver_ = std::make_shared<TouchReceiver>(
      WORLD, TouchReceiver::TouchCondition(this, &WorldInputManager::IsCameraTouch));
  RenewPan();
  cameraPan_ = std::make_shared<PanGesture>(cameraReceiver_);
}
void WorldInputManager::Unsetup() {
  pan_ = cameraPan_ = nullptr;
  receiver_ = cameraReceiver_ = nullptr;
}

// The old one belongs to what the finger carries now.
void WorldInputManager::RenewPan() { pan_ = std::make_shared<PanGesture>(receiver_); }

bool WorldInputManager::ShouldReceiveCameraPanTouch(Vector2 screen) const {
  const Vector2 at = WorldAt(screen);
  if (!GameCamera::Instance()->GetFrustum().Contains(at)) return false;
  const Realm& here = Jellies::Here();
  return mode_ == WorldInputMode::OnlyPan || (!here.jellies.JellyAtPosition(CellOf(at)) &&
                                              !here.objects.ObjectAt(at) && !here.objects.PlatformAt(at));
}

void WorldInputManager::SetMode(WorldInputMode mode) {
  const WorldInputMode before = std::exchange(mode_, mode);
  // Setting the same mode again must not let go of the fingers that are down.
  if (mode == before) return;
  if (before == WorldInputMode::CharacterControl && mode == WorldInputMode::Normal) {
    // A finger that has left somebody goes on pushing the view.
    if (pan_->HasTouch() && ShouldReceiveCameraPanTouch(pan_->PullRawPanPositions()))
      cameraPan_->TakeTouch(pan_->ReleaseTouch(true));
    else
      cameraPan_->Release();
    // Returns before the releases below, so a finger that isn't handed over stays with pan_.
    return cameraReceiver_->Enable();
  }
  // A finger that takes the other tool carries it on into the world.
  if (before == WorldInputMode::Draw) Jellies::Gui()->ReleaseDrawTool();
  if (before == WorldInputMode::Delete) Jellies::Gui()->ReleaseDeleteTool();
  // A finger that went down in the old mode must not act in the new one.
  pan_->Release();
  cameraPan_->Release();
  GuiScrollBall::Instance()->SetWorldInputSteered(false);
  if (mode == WorldInputMode::Normal || mode == WorldInputMode::OnlyPan) return cameraReceiver_->Enable();
  // The view may go on gliding when a character is taken over, but not under the Draw and Delete
  // tools.
  if (mode != WorldInputMode::CharacterControl) GameCamera::Instance()->StopPan();
  cameraReceiver_->Disable();
}

void WorldInputManager::Tick() {
  TickCameraPan();
  if (mode_ == WorldInputMode::CharacterControl && (pan_->PullPressed() || cameraPan_->PullPressed())) {
    // Set after TickCameraPan, which may have overwritten it for this same press. The finger then
    // doesn't count as a tap when it lifts.
    stoppedCameraPan_ = true;
    Jellies::Gui()->OnCameraPanStopped();
  } else if (mode_ == WorldInputMode::Normal) {
    TickNormal();
  }
}

// --- The view

void WorldInputManager::TickCameraPan() {
  GameCamera& camera = *GameCamera::Instance();
  if (cameraPan_->PullPressed()) {
    // A finger that catches a moving view only stops it and puts nothing down.
    stoppedCameraPan_ = camera.IsMovingSignificantly();
    GuiScrollBall::Instance()->SetWorldInputSteered(true);
  } else if (cameraPan_->HasEnded()) {
    const bool isTap = cameraPan_->PullReleased() && cameraPan_->RawWay() <= TapWay() && !stoppedCameraPan_ &&
                       Time::Now() - cameraPan_->TouchTime() < kLongPress;
    if (isTap && mode_ != WorldInputMode::OnlyPan) OnCameraTap();
    GuiScrollBall::Instance()->SetWorldInputSteered(false);
  }
  if (!cameraPan_->HasTouch()) return;
  if (Jellies::Tutorial()) Jellies::Tutorial()->SetInteractedWithScroll();
  // Previous minus current, so the world sticks to the finger: from x 5 to x 7 the view moves by
  // -2. Within the way of a tap it stays still.
  if (cameraPan_->RawWay() > TapWay() && camera.AllowsPan())
    camera.PanByAmount(
        WorldAt(cameraPan_->PullRawPreviousPanPosition()) - WorldAt(cameraPan_->PullRawPanPositions()), 1);
}

// Puts down what is chosen in the toolbar.
void WorldInputManager::OnCameraTap() {
  // Placing isn't remembered as a tap, so quick taps on empty cells each put something down. This
  // is a double tap only shortly after a tap on a thing, for example one that has just been taken
  // away.
  if (IsDoubleTap(*cameraPan_)) return OnDoubleTap();
  const Cell cell = CellOf(WorldAt(cameraPan_->PullRawPanStartPositions()));
  Realm& here = Jellies::Here();
  if (const CompoundType type = Jellies::Gui()->Toolbar().GetSelectedCompoundType(); type != CompoundType()) {
    // A refused jelly makes no sound.
    if (here.jellies.DropJellyAtPosition(Jelly(type), cell, JellyAnimationFlag::APPEAR_AS_POPUP, true)
            .wasRefused)
      return;
    Hub::Play(&Hub::JellyPlace);
  } else if (const JObjectBlueprint* blueprint =
                 BlueprintForType(Jellies::Gui()->Toolbar().GetSelectedObjectType())) {
    here.AddObject(std::make_unique<JellyObject>(*blueprint, cell),
                   {.asTapCreated = true, .userCreated = true});
  }
}

// --- What is there

void WorldInputManager::TickNormal() {
  GameCamera& camera = *GameCamera::Instance();
  if (cameraPan_->PullPressed()) camera.StopFollowing();
  if (pan_->PullPressed()) {
    camera.StopFollowing();
    camera.StopPan();
    const JellyObject* platform =
        Jellies::Here().objects.PlatformAt(WorldAt(pan_->PullRawPanStartPositions()));
    // The cell is kept and not the pointer, since the platform can move or vanish before the
    // finger turns out to tap or drag.
    pendingPanMovingPlatform_ = platform ? std::optional(platform->GridPosition) : std::nullopt;
  }
  // More than a second or more than the way of a tap makes it a drag. OnDrag is tried again each
  // frame until something takes the gesture.
  if (pan_->HasTouch() && (Time::Now() - pan_->TouchTime() > kLongPress || pan_->RawWay() > TapWay()))
    OnDrag();
  else if (pan_->PullReleased() && pan_->RawWay() <= TapWay())
    OnTap();
}

// It may have moved on since, or be gone.
JellyObject* WorldInputManager::PendingPlatform() const {
  JellyObject* thing = pendingPanMovingPlatform_
                           ? Jellies::Here().objects.ObjectAt(MiddleOf(*pendingPanMovingPlatform_))
                           : nullptr;
  // Something else may stand in that cell by now, so the type is checked too.
  return thing && thing->Is(JObjectType::MovingObject) ? thing : nullptr;
}

void WorldInputManager::OnDrag() {
  const Vector2 at = WorldAt(pan_->PullRawPanStartPositions());
  Realm& here = Jellies::Here();
  // This copy is what the taker shares, so the gesture lives on there when RenewPan replaces pan_.
  const std::shared_ptr<PanGesture> pan = pan_;
  if (JellyObject* platform = PendingPlatform();
      platform && Jellies::Things().TakePlatformPan(*platform, pan))
    return RenewPan();
  if (JellyObject* object = here.objects.ObjectAt(at)) {
    if (Jellies::Things().Lift(*object, pan)) RenewPan();
    // Ends here even if the object can't be lifted, so that the jellies in its place aren't lifted
    // instead.
    return;
  }
  // Read before Lift, which may empty the cell.
  const CompoundType type = here.jellies.JellyAtPosition(CellOf(at)).CompoundType;
  if (!GameCamera::Instance()->GetFrustum().Contains(at) || !Jellies::Groups().Lift(CellOf(at), pan)) return;
  Jellies::Gui()->SetDrawCompoundType(type);
  RenewPan();
}

bool WorldInputManager::IsDoubleTap(const PanGesture& pan) const {
  // Counted from the last remembered tap to the new touch: after one at 10.0, a finger down at
  // 10.4 is a double tap and one at 10.6 isn't.
  return Distance(lastPanUpPosition_, pan.PullRawPanStartPositions()) < DoubleTapWay() &&
         pan.TouchTime() - lastPanUpTime_ < kDoubleTap;
}

void WorldInputManager::RememberTap(Vector2 screen) {
  lastPanUpTime_ = Time::Now();
  lastPanUpPosition_ = screen;
}

void WorldInputManager::OnTap() {
  if (IsDoubleTap(*pan_)) return OnDoubleTap();
  const Vector2 at = WorldAt(pan_->PullRawPanPositions());
  Realm& here = Jellies::Here();
  if (JellyObject* object = here.objects.ObjectAt(at)) {
    here.objects.OnTap(*object);
  } else if (JellyObject* platform = PendingPlatform()) {
    platform->Platform.Delay(Jellies::CurrentWorld()->PlayTime);
    here.MarkChanged(*platform);
    Hub::Play(&Hub::BrakeMovingPlatform);
  } else if (const Jelly jelly = here.jellies.JellyAtPosition(CellOf(at))) {
    Hub::Play(&Hub::JellyWakeUp);
    // One tap only prepares the removal, and OnDoubleTap carries it out. The jelly was copied
    // beforehand, so its type still holds here.
    here.jellies.PrepareRemoveJellyAtPosition(CellOf(at));
    if (jelly.IsMagic()) here.magic.StartMagic(CellOf(at));
    Jellies::Gui()->SetDrawCompoundType(jelly.CompoundType);
  }
  RememberTap(pan_->PullRawPanPositions());
}

// The second tap takes it away; a third one what is below it.
void WorldInputManager::OnDoubleTap() {
  // The first tap decides the place, even if the second landed some pixels off.
  const Vector2 at = WorldAt(lastPanUpPosition_);
  Realm& here = Jellies::Here();
  if (JellyObject* object = here.objects.ObjectAt(at)) {
    here.DeleteObject(*object);
  } else if (!here.jellies.RemoveJellyAtPosition(CellOf(at))) {
    return;
  }
  // Renews the time, so a third tap within the limit is again a double tap at the same place.
  RememberTap(lastPanUpPosition_);
}

}  // namespace Jiggum
