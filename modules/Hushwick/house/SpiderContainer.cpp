#include "modules/Hushwick/house/SpiderContainer.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/Fields.h"
#include "engine/core/Random.h"
#include "engine/physics2d/Joints2D.h"
#include "engine/physics2d/Rigidbody2D.h"
#include "engine/render/LineRenderer.h"
#include "modules/Hushwick/system/RoomsHandler.h"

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
  defaultScale = Owner().LocalScale();
  defaultPosition = Owner().Position();
  animator = GetBelow<MeshAnimator>(Inactive::kInclude);
  lineRenderer = GetBelow<LineRenderer>(Inactive::kInclude);
  springJoint = Get<SpringJoint2D>();
  body_ = Get<Rigidbody2D>();
  scaleOnTouch = std::make_unique<ScaleOnTouch>(&Owner(), scaleOnTouchSpeed);
  touchInputparser = Get<TouchInputParser>();
  if (touchInputparser) {
    touchInputparser->OnRelease = {this, &SpiderContainer::Release};
    touchInputparser->OnPick = {this, &SpiderContainer::SetMaxScale};
  }
  Reset(nullptr);
}

void SpiderContainer::Show(bool shown) {
  for (const Ref<Renderer>& renderer : GetAllBelow<Renderer>(Inactive::kInclude)) renderer->SetEnabled(shown);
}

void SpiderContainer::Reset(CRoom*) {
  if (!body_) return;
  StopAllRoutines();
  body_->SetIsKinematic(true);
  body_->SetVelocity({});
  Owner().SetPosition(defaultPosition);
  Show(false);
  if (touchInputparser) touchInputparser->touchBusy = false;
  if (springJoint) springJoint->SetEnabled(true);
  updateScale = false;
}

// Rarely, and never where it would be in the way.
void SpiderContainer::DyanimcEntry() {
  std::string room = RoomsHandler::CurrentRoomName();
  if (disabled || room == RoomsHandler::ATTIC || room == "StairsEast" || Random::Value() >= entryChance ||
      !body_)
    return;
  Show(true);
  StartRoutine(Fall(), "Fall");
}

Routine SpiderContainer::Fall() {
  co_await Seconds(Random::Range(entryTimeMin, entryTimeMax));
  updateScale = true;
  body_->SetIsKinematic(false);
  if (animator) {
    animator->Animation = idleAnimation;
    animator->SetLoop(-1);
    animator->Play();
  }
  co_await Seconds(0.33f);
  if (Ref<AudioSource> sound = Get<AudioSource>()) sound->Play();
}

void SpiderContainer::OnFrame() {
  if (lineRenderer && webBase) lineRenderer->SetPositions({Owner().Position(), webBase->Position()});
}
void SpiderContainer::OnStep() {
  if (updateScale) scaleOnTouch->ScaleLoop();
}

// --- Touched

void SpiderContainer::SetMaxScale(VTouch*, bool) {
  scaleOnTouch->SetScale(touchScale);
  StartRoutine(SetHoldScaleDelayed());
}
Routine SpiderContainer::SetHoldScaleDelayed() {
  co_await Seconds(scaleBounceTime);
  scaleOnTouch->SetScale(holdScale);
}

void SpiderContainer::CutTheRope() {
  if (touchInputparser) touchInputparser->touchBusy = true;
  if (springJoint) springJoint->SetEnabled(false);
  if (lineRenderer) lineRenderer->SetEnabled(false);
  scaleOnTouch->SetScale(defaultScale);
  if (!animator) return;
  animator->Animation = pressAnimation;
  animator->SetLoop(0);
  animator->Stop(0);
  animator->Play();
}
void SpiderContainer::StopFall() {
  StopRoutine("Fall");
  if (body_ && !body_->IsKinematic()) CutTheRope();
}

}  // namespace Hushwick
