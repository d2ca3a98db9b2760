/*
 * Lets a spider drop on its thread after some room changes. OnCreate gathers the components,
 * remembers the starting place and scale, and ends in the hidden state that Reset makes. After a
 * room switch a roll may show the spider and start Fall, which waits and then hands the body over
 * to physics. A release of the touch or the HiddenBigGaspo event cuts the thread, and the next
 * PreSwitchRoom puts the spider back.
 */
#include "modules/Hushwick/house/SpiderContainer.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/Fields.h"
#include "engine/core/Random.h"
#include "engine/physics2d/Joints2D.h"
#include "engine/physics2d/Rigidbody2D.h"
#include "engine/render/LineRenderer.h"
#include "modules/Hushwick/rooms/RoomsHandler.h"

using namespace engine;

namespace Hushwick {

void SpiderContainer::Fields(FieldVisitor& f) {
  f("entryChance", entryChance), f("entryTimeMin", entryTimeMin), f("entryTimeMax", entryTimeMax),
      f("webBase", webBase);
  f("touchScale", touchScale), f("holdScale", holdScale), f("scaleOnTouchSpeed", scaleOnTouchSpeed);
  f("scaleBounceTime", scaleBounceTime), f("idleAnimation", idleAnimation),
      f("pressAnimation", pressAnimation);
}

void SpiderContainer::OnEnable() {
  Listen(Events::SwitchedRoom, this, &SpiderContainer::DyanimcEntry);
  Listen(Events::PreSwitchRoom, this, &SpiderContainer::Reset);
  Listen(Events::EndAllThings, this, &SpiderContainer::Disable);
  Listen(Events::HiddenBigGaspo, this, &SpiderContainer::StopFall);
}

void SpiderContainer::OnCreate() {
  defaultScale_ = Owner().LocalScale();
  defaultPosition_ = Owner().Position();
  animator_ = GetBelow<MeshAnimator>(Inactive::kInclude);
  lineRenderer_ = GetBelow<LineRenderer>(Inactive::kInclude);
  springJoint_ = Get<SpringJoint2D>();
  body_ = Get<Rigidbody2D>();
  scaleOnTouch_ = std::make_unique<ScaleOnTouch>(&Owner(), scaleOnTouchSpeed);
  touchInputparser_ = Get<TouchInputParser>();
  if (touchInputparser_) {
    touchInputparser_->OnRelease = {this, &SpiderContainer::Release};
    touchInputparser_->OnPick = {this, &SpiderContainer::SetMaxScale};
  }
  Reset(nullptr);
}

void SpiderContainer::Show(bool shown) {
  for (const Ref<Renderer>& renderer : GetAllBelow<Renderer>(Inactive::kInclude)) renderer->SetEnabled(shown);
}

void SpiderContainer::Reset(CRoom*) {
  if (!body_) return;
  // A Fall that is still waiting would otherwise free the body again after it has been put back.
  StopAllRoutines();
  // Kinematic also means "not falling yet" to StopFall, so this has to be restored together with
  // the position.
  body_->SetIsKinematic(true);
  body_->SetVelocity({});
  Owner().SetPosition(defaultPosition_);
  Show(false);
  if (touchInputparser_) touchInputparser_->touchBusy = false;
  if (springJoint_) springJoint_->SetEnabled(true);
  updateScale_ = false;
}

// Rarely, and never where it would be in the way.
void SpiderContainer::DyanimcEntry() {
  std::string room = RoomsHandler::CurrentRoomName();
  // With the default chance of 0.1 a roll of 0.05 lets the spider come, while 0.1 or more keeps it
  // away.
  if (disabled_ || room == RoomsHandler::ATTIC || room == "StairsEast" || Random::Value() >= entryChance ||
      !body_)
    return;
  // It is shown before the wait in Fall, so it already hangs at its starting place for those
  // seconds.
  Show(true);
  // StopFall ends the routine by this name, so the two have to match.
  StartRoutine(Fall(), "Fall");
}

Routine SpiderContainer::Fall() {
  co_await Seconds(Random::Range(entryTimeMin, entryTimeMax));
  updateScale_ = true;
  body_->SetIsKinematic(false);
  if (animator_) {
    animator_->Animation = idleAnimation;
    animator_->SetLoop(-1);
    animator_->Play();
  }
  co_await Seconds(0.33f);
  if (Ref<AudioSource> sound = Get<AudioSource>()) sound->Play();
}

void SpiderContainer::OnFrame() {
  if (lineRenderer_ && webBase) lineRenderer_->SetPositions({Owner().Position(), webBase->Position()});
}
void SpiderContainer::OnStep() {
  if (updateScale_) scaleOnTouch_->ScaleLoop();
}

// --- Touched

void SpiderContainer::SetMaxScale(VTouch*, bool) {
  // Grows to touchScale first; scaleBounceTime later the routine settles it at holdScale, by
  // default from 1.4 to 1.2 after 0.2 seconds.
  scaleOnTouch_->SetScale(touchScale);
  StartRoutine(SetHoldScaleDelayed());
}
Routine SpiderContainer::SetHoldScaleDelayed() {
  co_await Seconds(scaleBounceTime);
  scaleOnTouch_->SetScale(holdScale);
}

void SpiderContainer::CutTheRope() {
  if (touchInputparser_) touchInputparser_->touchBusy = true;
  if (springJoint_) springJoint_->SetEnabled(false);
  if (lineRenderer_) lineRenderer_->SetEnabled(false);
  scaleOnTouch_->SetScale(defaultScale_);
  // The thread is already cut by now, so a spider without an animator still falls.
  if (!animator_) return;
  animator_->Animation = pressAnimation;
  animator_->SetLoop(0);
  animator_->Stop(0);
  animator_->Play();
}
void SpiderContainer::StopFall() {
  StopRoutine("Fall");
  // A body that is still kinematic hasn't begun to fall, and stopping the routine is enough.
  // Otherwise the thread is cut too, and a fall sound still waiting in the routine is dropped.
  if (body_ && !body_->IsKinematic()) CutTheRope();
}

}  // namespace Hushwick
