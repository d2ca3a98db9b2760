/*
 * Turns raw fingers into starts, updates and ends for a tool, and draws a trail and particles
 * after the newest held finger. OnTouch works through the fingers the tool already has, then takes
 * new ones. UpdateToolActionInfo refreshes Action() before the tool's own OnTouchStart and before
 * the newest finger's OnTouchUpdate, so overrides can read world positions there. Select and
 * Deselect switch the tool, and Deselect ends a touch that is still going on.
 */
#include "modules/Rollmira/tools/Tool.h"

#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "modules/Rollmira/effects/ParticleEffectsManager.h"
#include "modules/Rollmira/food/FoodManager.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Hubs.h"
#include "modules/Rollmira/plating/PlatingStation.h"
#include "modules/Rollmira/plating/PlatingTool.h"
#include "modules/Rollmira/room/Goldfish.h"
#include "modules/Rollmira/room/Radio.h"
#include "modules/Rollmira/room/Room.h"
#include "modules/Rollmira/shaping/ShapeMachine.h"
#include "toolkit/sound/AudioManager.h"

using namespace engine;
using Toolkit::STTouch;
using Toolkit::STTouchState;

namespace Rollmira {

void Tool::Fields(FieldVisitor& f) {
  f("type", type), f("multiTouchTool", multiTouchTool), f("interactionPlane", interactionPlane);
  f("toolSelectSound", toolSelectSound), f("toolTrailPrefab", toolTrailPrefab),
      f("loopParticles", loopParticles);
}

void Tool::Setup() {
  // Without a plane of its own the tool works on that of its owner. ToolManager::SelectTool puts
  // the station's plane in its place later.
  SetInteractionPlane(interactionPlane ? *interactionPlane : Owner());
  if (toolTrailPrefab) {
    toolTrail_ = Instantiate(toolTrailPrefab, &TheGame().Owner());
    toolTrail_->SetEnabled(false);
  }
  if (loopParticles)
    actionLoopParticleSystem_ = &TheGame().particleEffectsManager->InstantiateToolParticles(loopParticles);
  Init();
}

void Tool::Unsetup() {
  // Fingers are dropped without an OnTouchEnd, so a tool that has something to finish must do it
  // in its own Unsetup.
  toolTouches_.clear();
  toolAction_ = {};
}

// --- Fingers

bool Tool::IsInterestedInMultiTouch(const STTouch& touch) {
  return !touch.Used && touch.State == STTouchState::Press;
}

STTouch* Tool::GetTouch(size_t index) const {
  return index < toolTouches_.size() ? toolTouches_[index].Get() : nullptr;
}

void Tool::OnTouch(const Toolkit::TouchList& touches, float deltaTime) {
  bool isNewest = true;
  // Backwards, so the newest finger comes first and an erase doesn't shift those still to be
  // visited.
  for (size_t i = toolTouches_.size(); i-- > 0;) {
    if (i >= toolTouches_.size()) continue;  // somebody let go of them
    Ref<STTouch> touch = toolTouches_[i];
    if (touch->Ended()) {
      toolTouches_.erase(toolTouches_.begin() + static_cast<long>(i));
      // A tool for one touch sees its fingers as one: with A down and then B, lifting A says
      // nothing, B carries on, and only lifting B brings the end.
      if (toolTouches_.empty() || multiTouchTool) _OnTouchEnd(*touch);
    } else if (touch->State == STTouchState::Hold) {
      if (isNewest) UpdateToolActionInfo(*touch, deltaTime);
      OnTouchUpdate(*touch);
      if (isNewest) {
        MoveTrail();
        MoveParticles();
      }
      isNewest = false;
    }
  }
  // New fingers come after the loop above, so one gets its start in this frame and its first
  // update in a later one.
  for (STTouch* touch : touches)
    if (IsInterestedInMultiTouch(*touch)) {
      touch->Used = true;
      toolTouches_.emplace_back(touch);
      if (toolTouches_.size() == 1 || multiTouchTool) _OnTouchStart(*touch, deltaTime);
    }
}

void Tool::OnTouchPassedFromElsewhere(STTouch& touch, float deltaTime) {
  if (HasTouch() && !multiTouchTool) return;
  touch.Used = true;
  toolTouches_.emplace_back(&touch);
  _OnTouchStart(touch, deltaTime);
}

void Tool::_OnTouchStart(STTouch& touch, float deltaTime) {
  UpdateToolActionInfo(touch, deltaTime);
  trailPositionInitialSet_ = false;
  if (actionLoopParticleSystem_) actionLoopParticleSystem_->Play();
  OnTouchStart(touch);
}

void Tool::_OnTouchEnd(STTouch& touch) {
  trailPositionInitialSet_ = false;
  if (actionLoopParticleSystem_) actionLoopParticleSystem_->Stop();
  OnTouchEnd(touch);
}

void Tool::UpdateToolActionInfo(STTouch& touch, float deltaTime) {
  // Another finger than last time: the trail has to start afresh instead of drawing a line from
  // the old finger to this one.
  if (toolAction_.touch != &touch) {
    changedUsedTouch_ = true;
    lastTouchStartTime_ = Game::unscaledTime;
  }
  toolAction_ = {&touch, deltaTime, static_cast<float>(Time::Now()), ScreenToWorldPos(touch.Position),
                 ScreenToWorldPos(touch.PrevPosition)};
}

void Tool::SetInteractionPlane(const SceneObject& place) {
  plane_ = Plane(place.Forward(), place.Position());
}

Vector3 Tool::ScreenToWorldPos(Vector2 screenPosition) const {
  return Toolkit::WhereRayMeets(Toolkit::RoradeVoriz::Instance()->MainCamera->ScreenRay(screenPosition),
                                plane_);
}

// --- What follows the finger

void Tool::ShowTrail(bool show) {
  if (toolTrail_) toolTrail_->SetEnabled(show);
}

// Hidden in a finger's first frame: it comes from elsewhere.
void Tool::MoveTrail() {
  if (!toolTrail_) return;
  Vector3 target = TheGame().particleEffectsManager->WorldPositionToParticlePlane(toolAction_.touchWorldPos);
  SceneObject& trail = toolTrail_->Owner();
  if (!trailPositionInitialSet_ || changedUsedTouch_) {
    trail.SetPosition(target);
    toolTrail_->Clear();
    ignoredFirstTrailFrame_ = false;
  }
  ShowTrail(ignoredFirstTrailFrame_);
  float share = Game::unscaledDeltaTime *
                (*Curves().tools)["touchLerpCurve"].x(Game::unscaledTime - lastTouchStartTime_);
  trail.SetPosition(Lerp(trail.Position(), target, share));
  ignoredFirstTrailFrame_ = true;
}

void Tool::MoveParticles() {
  if (actionLoopParticleSystem_) {
    Vector3 target =
        TheGame().particleEffectsManager->WorldPositionToParticlePlane(toolAction_.touchWorldPos);
    if (!trailPositionInitialSet_) actionLoopParticleSystem_->SetPosition(target);
    actionLoopParticleSystem_->SetPosition(
        Lerp(actionLoopParticleSystem_->GetPosition(), target, Time::DeltaTime() * 40));
  }
  // Set even when there are no particles, because MoveTrail reads both flags earlier in the frame
  // and would otherwise start afresh each time.
  trailPositionInitialSet_ = true;
  changedUsedTouch_ = false;
}

// --- Selected or not

void Tool::Select() {
  if (isSelected_) return;
  float now = static_cast<float>(Time::Now());
  // Quick changes stay quiet: after a sound at 10.0 seconds, a selection at 10.5 is silent and one
  // at 10.9 is heard.
  if (toolSelectSound && now - lastSelectSoundTime_ > 0.8f) {
    lastSelectSoundTime_ = now;
    Toolkit::AudioManager::PlayEffect(toolSelectSound);
  }
  isSelected_ = true;
}

void Tool::Deselect() {
  ShowTrail(false);
  if (HasTouch()) {
    // The list is emptied first, so HasTouch() is already false in the tool's OnTouchEnd, while
    // IsSelected() hasn't changed yet.
    Ref<STTouch> first = toolTouches_.front();
    toolTouches_.clear();
    _OnTouchEnd(*first);
  }
  if (actionLoopParticleSystem_) actionLoopParticleSystem_->Stop();
  isSelected_ = false;
}

}  // namespace Rollmira
