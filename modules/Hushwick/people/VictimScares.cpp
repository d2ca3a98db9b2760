// How the people grow nervous, are scared, run, and are chased from room to room.
#include <algorithm>

#include "engine/core/Log.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/render/Renderer.h"
#include "engine/scene/World.h"
#include "modules/Hushwick/debug/DeveloperAids.h"
#include "modules/Hushwick/ghost/GhostContainer.h"
#include "modules/Hushwick/house/DoorContainer.h"
#include "modules/Hushwick/house/RunOutOfDoorAnimatorContainer.h"
#include "modules/Hushwick/people/VictimContainer.h"
#include "modules/Hushwick/people/VictimLightAnimatorContainer.h"
#include "modules/Hushwick/people/VictimMetaData.h"
#include "modules/Hushwick/rooms/FadeQuadContainer.h"
#include "modules/Hushwick/rooms/Spawner.h"

using namespace engine;
using Level = Hushwick::InteractiveObjectContainer::ScareLevel;

namespace Hushwick {

// --- Nervous

void VictimContainer::GetNervous(Ref<SceneObject> source, Level level) {
  // During a medium scare the call has no effect: no wake-up is sent and the source isn't counted.
  if (!poses_ || poses_->IsShowing(can_->Get("ScaredMedium"))) return;
  Bus::Broadcast(Events::WakeUp);
  ShiftLightDepth(false);
  // Only a medium scare brings a sleeper past the next line. Other states, such as greeting or
  // panting, aren't interrupted by nervousness.
  bool wakes = level == Level::MEDIUM && state_ == SLEEPING;
  if (!wakes && state_ != DEFAULT && state_ != SITTING && state_ != WASHING_HANDS) return;
  state_ = DEFAULT;
  if (reactParticles) reactParticles->Play();
  if (!wakes) {
    delay_.Stop();
    StopMoving();
  }
  Action then{this, &VictimContainer::Resume};
  // A sleeper who wakes shows Reaction even for a medium scare. If the animation can't be played,
  // Resume still comes after half a second, so he doesn't stand still for good.
  if (!Play(level == Level::MEDIUM && !wakes ? "ScaredMedium" : "Reaction", then)) Later(0.5f, then);
  UseArea(standArea_);

  // The same object counts once, however often it frightens him.
  if (std::find(nervousObjects_.begin(), nervousObjects_.end(), source) == nervousObjects_.end())
    nervousObjects_.push_back(source);
  // With nervosityPoints at 3, the third different object makes him nervous. The flag keeps the
  // sweat, the delegate and the heartbeat from being started again until ResetNervousity.
  if (nervous_ || static_cast<int>(nervousObjects_.size()) < nervosityPoints) return;
  nervous_ = true;
  if (sweatParticles) sweatParticles->Play();
  OnNervousDelegate();
  Bus::Broadcast(Events::StartHeartBeat);
}

void VictimContainer::ResetNervousity() {
  nervousObjects_.clear();
  // The calm signals go out only if he was nervous, so each one answers a start in GetNervous.
  if (!std::exchange(nervous_, false)) return;
  if (sweatParticles) sweatParticles->Stop();
  OnCalmDelegate();
  Bus::Broadcast(Events::StopHeartBeat);
}

// --- "Oh, a ghost!"

void VictimContainer::AnimateGreetGhost() {
  if (!poses_ || IsRunningOutFromRoom()) return;
  // A pending delayed action would otherwise break into the greeting.
  delay_.Stop();
  state_ = GREETING;
  ResetNervousity();
  StopMoving();
  // Play returns the length, which keeps the light off for as long as he greets. The state goes
  // back to DEFAULT before Resume, which goes on from there.
  float seconds = poses_->Play(ghostSpottedAnimator_.get(), [this] {
    state_ = DEFAULT;
    Resume();
  });
  if (light_) light_->InactivateForSeconds(seconds);
}
void VictimContainer::BroadcastSpotPosition(Ref<SceneObject> spot, float seconds) {
  if (!spot) return;
  Bus::Broadcast(Events::SpotPosition, spot, seconds);
  // Listeners to the second event get the first child of the spot if it has one, otherwise the
  // spot itself.
  Bus::Broadcast(Events::PostSpotPosition, spot->ChildCount() ? Ref<SceneObject>(&spot->Child(0)) : spot,
                 seconds);
}

// --- The shout of a ghost that he sees

void VictimContainer::OnCloseVisibleGaspo() {
  if (!poses_) return;
  if (IsRunningOutFromRoom()) {  // he runs faster
    run_->OverrideSpeedMultiplier(curSpeedMultiply_);
    curSpeedMultiply_ += addSpeedMultiply;
    // No scare is played on the run, so a timer sends AfterScare instead of the end of an
    // animation.
    StartRoutine(BroadcastDelayed(Events::AfterScare, 1));
    return;
  }
  // The state stays PANTING, because AfterScare uses it to tell whether he runs on or resumes.
  if (state_ == PANTING) {
    DisableTouch();
  } else {
    state_ = DEFAULT;
    delay_.Stop();
  }
  StartRoutine(MediumScareDelayed());
}
Routine VictimContainer::BroadcastDelayed(Message<> event, float seconds) {
  co_await Seconds(seconds);
  Bus::Broadcast(event);
}

Routine VictimContainer::MediumScareDelayed() {
  if (light_) light_->Inactivate();
  co_await Seconds(mediumScareDelay);
  // He may have begun to run out during the wait. Then this scare is dropped before it sends
  // Scared or replaces his animation.
  if (IsRunningOutFromRoom()) co_return;
  StartHelpTimers();
  gaspoedOnce_ = true;
  ShiftLightDepth(false);
  Bus::Broadcast(Events::Scared);
  StopMovingIfMoving();
  // AfterScare follows in both cases, at the end of the animation or at once. The light comes back
  // after the length of the scare, except when he pants; then it stays off.
  if (!Play("ScaredMedium", {this, &VictimContainer::AfterScare}))
    AfterScare();
  else if (state_ != PANTING && light_)
    light_->InactivateForSeconds(LengthOf("ScaredMedium"));
}

void VictimContainer::AfterScare() {
  Bus::Broadcast(Events::AfterScare);
  // Outside panting he takes up his usual doings. After panting he is on the run, so he goes on
  // with that instead.
  if (state_ != PANTING) return Resume();
  state_ = OFF_SCREEN;
  run_->SetPanting(false);
}

// --- The shout of a hidden one

void VictimContainer::OnHiddenGaspo() {
  if (!poses_ || IsRunningOutFromRoom()) return;
  if (GhostContainer::instance) GhostContainer::instance->AddScaredVictim(victimName_);
  // What could still move or animate him is stopped before the wait in BigScareDelayed, and the
  // state is set first so that later calls see it.
  delay_.Stop();
  state_ = SUPER_SCARED;
  StopMovingIfMoving();
  ResetNervousity();
  StopAnimation();
  StartRoutine(BigScareDelayed());
}

Routine VictimContainer::BigScareDelayed() {
  if (light_) light_->Inactivate();
  co_await Seconds(bigScareDelay);
  ShiftLightDepth(false);
  Bus::Broadcast(Events::Scared);
  StopRoutine("GiveHelp");
  gaspoedOnce_ = true;
  curSpeedMultiply_ = overrideSpeedMultiplier;
  UseArea(standArea_);
  // RunOut comes after the scare or, if there is none to play, immediately: the flight doesn't
  // depend on the pictures.
  if (!Play("ScaredLarge", {this, &VictimContainer::RunOut})) RunOut();
}

void VictimContainer::RunOut() {
  Bus::Broadcast(Events::StartRunningOut);
  StopAnimation();
  // Noted before he leaves, because the choice of door and path in the corridor and the next
  // dealing out of rooms depend on where he came from.
  fromRoomName_ = RoomsHandler::CurrentRoomName();
  Ref<DoorContainer> door = GetValidVictimDoor({}, {});
  // Without a door the goal is empty. It then matches no named room, and OnPreSwitchRoom takes him
  // out of the house.
  goingToRoomName_ = door ? door->LevelToLoad() : std::string();
  Log::Info(victimName_ + " runs to " + goingToRoomName_);
  // Through the wall, if there is no door: he must get out.
  float x = Owner().Position().x, doorX = door ? door->Owner().Position().x : x + 1;
  // The target lies 100 beyond the door on its side: from x 2 with a door at 5 he runs to 105,
  // with a door at -4 to -104. Without a door, doorX is 3 and he runs to 103.
  Walk(*run_, {{doorX + (doorX > x ? 100 : -100), defaultY}}, 1);
}

// The nearer the ghost, the faster.
void VictimContainer::UpdateRun() {
  if (!IsRunningOutFromRoom() || !run_->IsMoving()) return;
  DisableTouch();
  // If the ghost or the area is gone, the last distance stays in use.
  if (GhostContainer::instance && scareArea_)
    distanceToGhost_ = (scareArea_->GetCenter() - GhostContainer::instance->Owner().Position().XY()).Length();
  // Beyond 2 the factor is 1. At 2 it is 1.3, at 1 it is 1.95 and at 0 it is 2.6; for somebody
  // super scared the last becomes 1.82.
  float speed = distanceToGhost_ > 2 ? 1 : (2 - 0.5f * distanceToGhost_) * 1.3f;
  if (state_ == SUPER_SCARED && speed != 1) speed *= 0.7f;
  run_->OverrideSpeedMultiplier(speed);
}

void VictimContainer::VictimWentOffScreen() {
  leftRoomFirst_ = true;
  // Only one timer may run. If no change of room stops it within five seconds, he leaves the house
  // by himself.
  StopRoutine("AutoSetVictims");
  StartRoutine(AutoSetVictims(5), "AutoSetVictims");
  state_ = OFF_SCREEN;
  Bus::Broadcast(Events::AfterScare);
  Bus::Broadcast(Events::VictimLeftScreen, victimName_);
  StepAside();
}

Routine VictimContainer::AutoSetVictims(float seconds) {
  co_await Seconds(seconds);
  LeaveTheHouse(spawnRoomName_);
}
// He will be found in another room.
void VictimContainer::LeaveTheHouse(const std::string& notThisRoom, const std::string& whoComesThere) {
  // Deals out all rooms anew, with him in one other than notThisRoom and, if given, whoComesThere
  // in that one.
  RoomsHandler::SetVictimsInRooms({}, victimName_, notThisRoom, whoComesThere);
  // The owner goes with this call, so callers have to return right after it.
  Destroy(&Owner());
}

// --- From room to room

void VictimContainer::OnPreSwitchRoom(CRoom* room) {
  if (!poses_) return;
  // Done while the old room is still the active one; the pictures of the new room are requested in
  // ResetVictim.
  can_->UnloadRoomSpecificAnims();
  StopRoutine("AutoSetVictims");
  if (room->RoomName() != goingToRoomName_) {
    VictimMetaData::currentVictim->clear();  // the room has somebody of its own
    return LeaveTheHouse(fromRoomName_);
  }
  // Chased into a corridor, he runs on; into a room, he is there. The third time he has had enough.
  if (room->Owner().GetAllBelow<PathPoint>().empty() && ++chasedToNewRoomCount_ >= maxNumberOfChases)
    ChaseOut();
}

void VictimContainer::ChaseOut() {
  Log::Info(victimName_ + " has had enough");
  std::string before = fromRoomName_;
  if (Ref<DoorContainer> door = GetValidVictimDoor(before, {});
      door && runOutTemplate && !RoomsHandler::isLowMemoryDevice) {
    // He himself is destroyed below, so a separate object shows the flight. Without a door or a
    // template, and on small devices, he leaves without it.
    Ref<SceneObject> runner = InstantiateAt(&*runOutTemplate, Vector3(), Quaternion());
    if (Ref<RunOutOfDoorAnimatorContainer> out = runner->Get<RunOutOfDoorAnimatorContainer>())
      out->Initialize(*door, runSpeedX, door->Owner().Position().x > 0 ? "RunningRight" : "RunningLeft",
                      victimName_);
  }
  LeaveTheHouse(before, ForceVictimDebug::nextForceVictim);
}

void VictimContainer::OnSwitchedRoom() {
  if (!poses_) return;
  corridor_ = PathFinder::HasPoints();
  run_->ReachedFinalPathPoint = {this, &VictimContainer::OnLeaveRoom};
  // Keeps a second copy of him from being spawned while he is on the run; lifted only when he
  // arrives in a room.
  RoomsHandler::dontSpawnThisVictim = victimName_;
  if (state_ == SUPER_SCARED) state_ = OFF_SCREEN;
  if (RoomsHandler::CurrentRoomName() != goingToRoomName_) return;
  if (corridor_) return StartRunningInCorridor();
  RoomsHandler::dontSpawnThisVictim->clear();
  ResetVictim();
}

void VictimContainer::StartRunningInCorridor() {
  // The door is chosen with the room he came from in mind. If there is none, the goal remains this
  // corridor.
  if (Ref<DoorContainer> door = GetValidVictimDoor(fromRoomName_, {})) goingToRoomName_ = door->LevelToLoad();
  Log::Info(victimName_ + " runs to " + goingToRoomName_);
  Path path = PathFinder::GetPathAndSetDistance(fromRoomName_, goingToRoomName_);
  // Tells whether he was out of sight before the ghost followed. The flag is cleared here, so it
  // counts for one change of room only.
  bool ahead = std::exchange(leftRoomFirst_, false);
  SetupBasics();
  moving_.Stop();
  run_->StopMoving();
  // Only now, since the door and the path above need the room before this one.
  fromRoomName_ = RoomsHandler::CurrentRoomName();
  moving_ = StartRoutine(run_->DoPathMove(ahead ? 1 : -1.5f, path, 1));
}

void VictimContainer::OnLeaveRoom() {
  leftRoomFirst_ = true;
  StepAside();
}
// Through a door in the wall, too, and when a camera wanders after him, he must be out of sight until the
// ghost follows.
void VictimContainer::StepAside() { Owner().Translate({100, 0, 0}, true); }

void VictimContainer::AnimateHallwayPanting() {
  // With the ghost nearer than 2 there is no time to rest, and he runs on.
  if (distanceToGhost_ < 2) return run_->SetPanting(false);
  state_ = PANTING;
  EnableTouch();
  ShiftLightDepth(false);
  auto goOn = [this] {
    state_ = OFF_SCREEN;
    run_->SetPanting(false);
  };
  if (!Play("Breathing", goOn)) return goOn();
  // Touch ends early, because a medium scare starts only mediumScareDelay after the shout. With 4
  // seconds of breathing and a delay of 0.4 it ends after 3.4; a short animation gives 0, never
  // less.
  Later(std::max(0.0f, LengthOf("Breathing") - 1.5f * mediumScareDelay),
        {this, &VictimContainer::DisableTouch});
}

// He has come into a room with the ghost behind him, and thinks that it's over.
void VictimContainer::ResetVictim() {
  Ref<Spawner> spawner = Spawner::OfVictims();
  storeLureObjects_.ClearTransforms();
  // Without a place to stand, or after too many chases, he isn't put into this room.
  if (!spawner || chasedToNewRoomCount_ >= maxNumberOfChases) return LeaveTheHouse(spawnRoomName_);
  RoomsHandler::DoNotTurnOnObjects();
  // Enters him as the person of this room before he settles, so the others are dealt to the
  // remaining rooms.
  RoomsHandler::SetVictimsInRooms(RoomsHandler::CurrentRoomName(), victimName_, {}, {});
  state_ = DEFAULT;
  goingToRoomName_.clear();
  SetupBasics();
  ResetNervousity();
  // Movements left over from the flight would pull him away from the spawner.
  moving_.Stop();
  run_->StopMoving();
  walk_->StopMoving();
  backTrack_->StopMoving();
  backTrackPositions_.clear();
  Owner().SetPosition(spawner->Owner().Position());
  depth_->InitDepth();
  if (FadeQuadContainer::isBlack) Bus::Broadcast(Events::FadeToClear, 1.0f);
  // If he was here before the ghost, he is found panting with his light on; otherwise he walks in
  // from the spawner.
  if (std::exchange(leftRoomFirst_, false)) {
    if (light_) light_->Activate();
    AnimateNormalRoomPanting();
  } else {
    WalkIn(spawner->Owner().Position());
  }
  fromRoomName_.clear();
  // The room has to be the current one by now, since the loader reads its name at the start.
  StartRoutine(can_->LoadAssetBundleAsync());  // of this room
  StartHelpTimers();
}

// --- Close-ups of others

void VictimContainer::StopCompletely() {
  if (std::exchange(stoppedByZoom_, true)) return;
  for (const Ref<Renderer>& renderer : GetAllBelow<Renderer>(Inactive::kInclude))
    if (renderer->Enabled()) {
      // Only what was visible is noted, so that ResumeAfterStop doesn't show things that were
      // hidden before.
      hiddenByZoom_.push_back(renderer);
      renderer->SetEnabled(false);
    }
  if (light_) light_->Inactivate();
}
void VictimContainer::ResumeAfterStop() {
  if (!std::exchange(stoppedByZoom_, false)) return;
  // A renderer may have been destroyed in the meantime, hence the test. The exchange leaves the
  // list empty for the next close-up.
  for (const Ref<Renderer>& renderer : std::exchange(hiddenByZoom_, {}))
    if (renderer) renderer->SetEnabled(true);
  if (light_ && !corridor_) light_->InactivateForSeconds(1.5f);
}

void VictimContainer::DoneFading(bool black) {
  // In the dark, the end of his path must no longer call OnLeaveRoom. OnSwitchedRoom sets the
  // callback again.
  if (black && run_) run_->ReachedFinalPathPoint = {};
}

}  // namespace Hushwick
