/*
 * Runs a victim in a room: he idles, strolls, follows lures, backs out of corners, comes in
 * through doors and answers a tap. OnEnable ties messages to handlers, and OnStart builds the
 * poses, movers and gaits that the rest relies on. Decisions go round in a loop: Resume picks a
 * walk or an idle pose, and the end of either leads back to it, often through TryIdle. state_
 * guards that loop, so that a sleeping or fleeing victim is not sent strolling. Walk lets one
 * mover at a time drive him.
 */
#include "modules/Hushwick/people/VictimContainer.h"

#include <algorithm>
#include <cmath>

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/render/Renderer.h"
#include "engine/scene/World.h"
#include "modules/Hushwick/house/BedContainer.h"
#include "modules/Hushwick/house/ClimbingVictimContainer.h"
#include "modules/Hushwick/house/DoorContainer.h"
#include "modules/Hushwick/house/LureContainer.h"
#include "modules/Hushwick/people/VictimLightAnimatorContainer.h"
#include "modules/Hushwick/people/VictimMetaData.h"
#include "modules/Hushwick/rooms/FadeQuadContainer.h"

using namespace engine;

namespace Hushwick {

// Hands members to the visitor under their own names. Several are only defaults: BuildMovers may
// replace the four plain speeds and enlarge enterRoomOffset, and SetupBasics takes defaultY from
// the spawn point if there is one.
void VictimContainer::Fields(FieldVisitor& f) {
  f("forbidWalkAnimations", forbidWalkAnimations), f("noWalkAnimSpeedMultiplier", noWalkAnimSpeedMultiplier);
  f("depthAreaTestName", depthAreaTestName), f("edgeLeftTag", edgeLeftTag), f("edgeRightTag", edgeRightTag);
  f("spawnPointTag", spawnPointTag), f("neverBehindTags", neverBehindTags),
      f("greetPositionLeft", greetPositionLeft);
  f("greetPositionRight", greetPositionRight),
      f("instructionAnimatorTransform", instructionAnimatorTransform);
  f("runOutTemplate", runOutTemplate), f("defaultY", defaultY), f("intentSounds", intentSounds),
      f("walkSpeedX", walkSpeedX);
  f("walkSpeedY", walkSpeedY), f("walkSpeedXMultiplier", walkSpeedXMultiplier);
  f("walkSpeedYMultiplier", walkSpeedYMultiplier), f("runSpeedX", runSpeedX), f("runSpeedY", runSpeedY);
  f("runSpeedXMultiplier", runSpeedXMultiplier), f("runSpeedYMultiplier", runSpeedYMultiplier);
  f("pantingChance", pantingChance), f("enterRoomOffset", enterRoomOffset),
      f("lureSpeedMultiplier", lureSpeedMultiplier);
  f("rockingHorseOffset", rockingHorseOffset), f("beforeRiseDelay", beforeRiseDelay),
      f("sitBedClip", sitBedClip);
  f("sitSofaClip", sitSofaClip), f("sitSideAudioDelay", sitSideAudioDelay), f("sitAudioDelay", sitAudioDelay);
  f("bigScareDelay", bigScareDelay), f("mediumScareDelay", mediumScareDelay),
      f("nervosityPoints", nervosityPoints);
  f("maxNumberOfChases", maxNumberOfChases), f("helperTimer", helperTimer);
  f("overrideSpeedMultiplier", overrideSpeedMultiplier), f("addSpeedMultiply", addSpeedMultiply);
  f("messagesForEnableTouch", messagesForEnableTouch), f("sweatParticles", sweatParticles);
  f("reactParticles", reactParticles), f("standAreaName", standAreaName),
      f("sitNormalAreaName", sitNormalAreaName);
  f("sitSideAreaName", sitSideAreaName), f("sleepAreaName", sleepAreaName);
}

void VictimContainer::OnEnable() {
  using V = VictimContainer;
  // Includes inactive objects, since the light may be switched off at this time and must still be
  // found.
  light_ = GetBelow<VictimLightAnimatorContainer>(Inactive::kInclude);
  // A message can come before OnStart has built the parts, which is why handlers such as
  // StoreTransformAndReact test poses_ first.
  Listen(Events::Lure, this, &V::StoreTransformAndReact);
  Listen(Events::SlowLure, this, &V::StoreTransformLowPrio);
  Listen(Events::StopLure, this, &V::RemoveTransform);
  Listen(Events::StartSimpleInteract, this, &V::AnimateSimpleInteract);
  Listen(Events::StartLoopingInteract, this, &V::StartLoopingInteract);
  Listen(Events::StartAdvancedAnimation, this, &V::StartAdvancedInteract);
  Listen(Events::DoTheDANCE, this, &V::CallbackDance);
  Listen(Events::StopDance, this, &V::StopDancing);
  Listen(Events::StartSitInteract, this, &V::AnimateSit);
  Listen(Events::StartSleepInteract, this, &V::TrySleep);
  Listen(Events::Rise, this, &V::DelayRise);
  Listen(Events::SitUp, this, &V::SitUpDelayed);
  Listen(Events::GetNervous, this, &V::GetNervous);
  Listen(Events::VisibleBigGaspo, this, &V::OnCloseVisibleGaspo);
  Listen(Events::HiddenBigGaspo, this, &V::OnHiddenGaspo);
  Listen(Events::SplashVictim, this, &V::OnHiddenGaspo);
  Listen(Events::GhostSpotted, this, &V::AnimateGreetGhost);
  Listen(Events::GhostSpotted, this, &V::DisableTouch);
  Listen(Events::StartRoomTransition, this, &V::OnStartRoomTransition);
  Listen(Events::PreSwitchRoom, this, &V::OnPreSwitchRoom);
  Listen(Events::SwitchedRoom, this, &V::OnSwitchedRoom);
  Listen(Events::FadeToBlack, this, &V::OnFadeToBlack);
  Listen(Events::DoneFading, this, &V::DoneFading);
  Listen(Events::StopVictim, this, &V::StopCompletely);
  Listen(Events::ZoomReset, this, &V::ResumeAfterStop);
  for (const std::string& message : messagesForEnableTouch) Listen(message, this, &V::EnableTouch);
  if (RoomsHandler::CurrentRoomName() == RoomsHandler::ATTIC)
    Listen(Events::GhostInTutorialHotspot, this, &V::GoToTutorialPoint);
  // Built in OnStart, so an enable before that has nothing to add; later ones undo the removal in
  // OnDisable.
  if (depth_) depth_->AddToList();
}

void VictimContainer::OnDisable() {
  Container::OnDisable();
  if (depth_) depth_->RemoveFromList();
  Bus::Broadcast(Events::StopHeartBeat);
  // The shared name is cleared only if it is still his, so that he does not wipe out a
  // successor's. An empty victimName_ means that OnStart has not yet read it.
  if (*VictimMetaData::currentVictim == victimName_ || victimName_.empty())
    VictimMetaData::currentVictim->clear();
}

// --- Set-up

void VictimContainer::OnStart() {
  // The shared name must be set before he starts: his speeds and his poses are looked up by it.
  victimName_ = VictimMetaData::currentVictim;
  Log::Info("victim start: " + victimName_);
  // Must come before SetupBasics, which writes the floor line into walk_ and run_.
  BuildParts();
  SetupBasics();
  spawnRoomName_ = RoomsHandler::CurrentRoomName();
  if (FadeQuadContainer::isBlack) Bus::Broadcast(Events::FadeToClear, 1.0f);
  Bus::Broadcast(Events::VictimCompletelySpawned);
  if (spawnRoomName_ == RoomsHandler::ATTIC) {
    if (Ref<ClimbingVictimContainer> climber = World::FindFirst<ClimbingVictimContainer>())
      climber->SetClimbingAnim(can_->First("RunningAway"));
    RoomsHandler::tutorialVictimName = victimName_;
    TryIdle();
  } else {
    StoreTurnedOnInteractiveObjects();
    // While he is walking in, WalkIn has charge of him. Otherwise he takes his place at an object
    // that is on; failing that, he goes to a stored lure, and with none he idles.
    if (state_ != WALKING_IN && !GoToTurnedOnInteractiveObjects()) {
      if (storeLureObjects_.GetTransformListSize() > 0)
        Resume();
      else
        TryIdle();
    }
  }
  StartRoutine(can_->LoadAssetBundleAsync());
  StartHelpTimers();
  if (displayedHelp_ && !gaspoedOnce_) Bus::Broadcast(Events::DisplayHint);
}

void VictimContainer::BuildParts() {
  SceneObject* me = &Owner();
  // The body is the first animator without a MatchingMeshAnimator beside it. IsOnScreen measures
  // him by its renderer.
  for (const Ref<MeshAnimator>& animator : GetAllBelow<MeshAnimator>(Inactive::kInclude))
    if (!animator->Get<MatchingMeshAnimator>()) {
      body_ = &animator->Renderer();
      break;
    }
  if (!body_) Log::Error("O_o");
  touch_ = Get<TouchInputParser>();
  if (touch_) touch_->OnRelease = {this, &VictimContainer::OnRelease};
  if (Ref<SceneObject> sound = me->FindChild("SitAudio")) sitAudio_ = sound->Get<AudioSource>();
  if (!sitAudio_) Log::Error("Victim is missing it's sit audio source!");
  standArea_ = GetCBArea(standAreaName);
  sitNormalArea_ = GetCBArea(sitNormalAreaName);
  sitSideArea_ = GetCBArea(sitSideAreaName);
  sleepArea_ = GetCBAreaOptional(sleepAreaName);
  scareArea_ = GetCBArea("ScareArea");
  lightLayer_ = me->FindChild("MatchingAnimatorLight");

  // The order matters: BuildWalks asks can_ for the gaits and hangs them on the movers that
  // BuildMovers makes. poses_ also serves as the sign that he has been built, which OnFrame and
  // WalkIn test.
  can_ = std::make_unique<VictimPoses>(victimName_, *me);
  poses_ = std::make_unique<PosePlayer>(*this);
  BuildMovers();
  BuildWalks();
  ghostSpottedAnimator_ = can_->GetDiscovery(greetPositionLeft.Get(), greetPositionRight.Get());
  ghostSpottedAnimator_->StartAnimation = {this, &VictimContainer::BroadcastSpotPosition};
  DepthHandler::Options depth;
  depth.NeverBehindTags = neverBehindTags;
  depth_ = std::make_unique<DepthHandler>(me, GetCBArea(depthAreaTestName), depth);
  // Each mover reports its steps to the depth handler, so his depth follows him whichever of them
  // drives.
  walk_->Moving = backTrack_->Moving = run_->Moving = {depth_.get(), &DepthHandler::SetDepth};
}

void VictimContainer::BuildMovers() {
  // Speeds listed for his name win over those from the fields; without an entry the fields stand.
  if (const VictimMetaData::Speeds* speeds = VictimMetaData::SpeedsOf(victimName_)) {
    walkSpeedX = speeds->walkX;
    walkSpeedY = speeds->walkY;
    runSpeedX = speeds->runX;
    runSpeedY = speeds->runY;
  }
  bool small = RoomsHandler::isLowMemoryDevice;
  if (small && victimName_ == "twins") enterRoomOffset *= 4.375f;
  // On a small device, a victim without walk animations gets run speeds for walk_ and backTrack_
  // too, scaled by noWalkAnimSpeedMultiplier: a run factor of 2 and a multiplier of 0.5 give 1.
  // BuildWalks picks the "Running" gait by the same test, so the two must change together.
  bool runs = small && forbidWalkAnimations;  // in place of walking
  float x = runs ? runSpeedX : walkSpeedX, y = runs ? runSpeedY : walkSpeedY;
  float moreX = runs ? runSpeedXMultiplier * noWalkAnimSpeedMultiplier : walkSpeedXMultiplier;
  float moreY = runs ? runSpeedYMultiplier * noWalkAnimSpeedMultiplier : walkSpeedYMultiplier;
  SceneObject* me = &Owner();
  walk_ = std::make_unique<Move>(me, x, y, moreX, moreY, true, pantingChance);
  // Only this mover sends "Reached". Its sub-goals are recorded as the way back, which backTrack_
  // then removes one by one.
  walk_->shouldSendReachedMessage = true;
  walk_->OnSubGoalReached = {this, &VictimContainer::StoreForBackTrack};
  // Made without the floor line, unlike the other two, because it retraces recorded places.
  backTrack_ = std::make_unique<Move>(me, x, y, moreX, moreY);
  backTrack_->OnSubGoalReached = {this, &VictimContainer::UnloadBackTrack};
  run_ = std::make_unique<Move>(me, runSpeedX, runSpeedY, runSpeedXMultiplier, runSpeedYMultiplier, true,
                                pantingChance);
  run_->PantingDelegate = {this, &VictimContainer::AnimateHallwayPanting};
  run_->ChangeSpeedMultiplierDelegate = [this](float speed) {
    // runAnimator_ is made later, in BuildWalks, so it is tested when the call comes.
    if (runAnimator_) runAnimator_->UpdateSpeedMultiplier(speed);
  };
}

void VictimContainer::BuildWalks() {
  std::string gait = RoomsHandler::isLowMemoryDevice && forbidWalkAnimations ? "Running" : "Walking";
  walkAnimator_ = can_->GetDirections(gait, false);
  // Left out on a small device; the strides then use the plain gait for a nervous victim as well.
  if (!RoomsHandler::isLowMemoryDevice) nervousWalkAnimator_ = can_->GetDirections(gait, true);
  runAnimator_ = can_->GetDirections("Running", false);
  // Up, down, right and left.
  auto stride = [this](int direction) {
    // The gait is chosen at each call and not when the delegate is bound, so a change of nervous_
    // takes effect at the next one.
    return [this, direction](float speed) {
      if (IsWalking())
        Stride(nervous_ && nervousWalkAnimator_ ? nervousWalkAnimator_.get() : walkAnimator_.get(), direction,
               speed);
    };
  };
  auto sprint = [this](int direction) {
    return [this, direction](float speed) {
      if (run_->IsMoving()) Stride(runAnimator_.get(), direction, speed);
    };
  };
  for (Move* mover : {walk_.get(), backTrack_.get()}) {
    mover->MovingUp = stride(0);
    mover->MovingDown = stride(1);
    mover->MovingRight = stride(2);
    mover->MovingLeft = stride(3);
  }
  run_->MovingUp = sprint(0);
  run_->MovingDown = sprint(1);
  run_->MovingRight = sprint(2);
  run_->MovingLeft = sprint(3);
}

void VictimContainer::SetupBasics() {
  // Path points mark the room as a corridor; OnFrame then does not treat leaving the picture as
  // having left the room.
  corridor_ = PathFinder::HasPoints();
  if (Ref<SceneObject> left = World::FindWithTag(edgeLeftTag)) edgeLeft_ = left;
  if (Ref<SceneObject> right = World::FindWithTag(edgeRightTag)) edgeRight_ = right;
  if (Ref<SceneObject> spawner = World::FindWithTag(spawnPointTag)) defaultY = spawner->Position().y;
  walk_->fixedYValue = run_->fixedYValue = defaultY;
}

static std::vector<Ref<InteractiveObjectContainer>> TurnedOnObjects() {
  std::vector<Ref<InteractiveObjectContainer>> objects = World::FindAll<InteractiveObjectContainer>();
  std::erase_if(objects, [](const auto& object) { return !object->Enabled() || !object->IsTurnedOn(); });
  return objects;
}

// What was on before he came: he will go there,
void VictimContainer::StoreTurnedOnInteractiveObjects() {
  for (const Ref<InteractiveObjectContainer>& object : TurnedOnObjects())
    if (object->IsLuring()) storeLureObjects_.StoreTransform(object->UpdateAndGetInteractSpots());
}

// or is in the middle of it.
bool VictimContainer::GoToTurnedOnInteractiveObjects() {
  bool taken = false;
  for (const Ref<InteractiveObjectContainer>& object : TurnedOnObjects()) {
    // Only one object can have him. A dance that TryDance refuses leaves taken false, so the next
    // object gets its chance.
    if (object->onStart != InteractiveObjectContainer::OnStartKind::INTERACT || taken) continue;
    auto* lure = dynamic_cast<LureContainer*>(object.Get());
    if (lure && lure->interaction == LureContainer::Interaction::DANCE) {
      taken = TryDance(lure);
      continue;
    }
    Ref<SceneObject> spot = object->GetFinalInteractSpot();
    if (!spot) continue;
    // He is put there without walking, so the way out is recorded by hand. With spots A, B and C
    // he stands at C and later backs out over C, B and A.
    if (object->GetInteractSpots().size() > 1)
      for (const Ref<SceneObject>& passed : object->GetInteractSpots())
        StoreForBackTrack(passed->Position().XY());
    Owner().SetPosition({spot->Position().x, spot->Position().y, Owner().Position().z});
    // Announces the arrival that walk_ would have sent. His depth is set by hand as well, since no
    // mover has taken a step.
    Bus::Broadcast(Events::Reached, spot->Position().XY());
    depth_->InitDepth();
    taken = true;
  }
  return taken;
}

// --- Each frame

static constexpr float kBedHintDepth = -2.3f;  // he lies behind the blanket, his hint must not

// By the view of the whole room, also during a close-up.
bool VictimContainer::IsOnScreen() const {
  // Without a body to measure he counts as seen, so taps are not refused and a walk in can end.
  // Otherwise only the sideways overlap counts; height plays no part.
  if (!body_) return true;
  Bounds bounds = body_->WorldBounds();
  return bounds.Max().x > screenBounds.x && bounds.Min().x < rightCameraEdge;
}

void VictimContainer::OnFrame() {
  if (!poses_) return;
  // testState_ holds the state from the end of the last frame, so this runs once, in the first
  // frame after sleep.
  if (testState_ == SLEEPING && state_ != SLEEPING) {
    depth_->StopForcingDepth();
    depth_->InitDepth();
  }
  // The hint follows the centre of the present touch area, which changes with his pose.
  if (CBArea* area = touch_ ? touch_->GetTouchArea() : nullptr; area && instructionAnimatorTransform) {
    Vector2 center = area->GetCenter();
    float depth = state_ == SLEEPING ? kBedHintDepth : Owner().Position().z - 0.1f;
    instructionAnimatorTransform->SetPosition({center.x, center.y, depth});
  }
  // A terrified victim counts as gone once he is out of the picture. One walking in becomes
  // DEFAULT as soon as he shows. In the remaining cases, including a terrified victim who is still
  // visible, UpdateRun has its turn.
  if (state_ == SUPER_SCARED && !corridor_ && !IsOnScreen())
    VictimWentOffScreen();
  else if (state_ == WALKING_IN)
    state_ = IsOnScreen() ? DEFAULT : WALKING_IN;
  else
    UpdateRun();
  testState_ = state_;
}

void VictimContainer::UseArea(const Ref<CBArea>& area) {
  if (touch_ && area) touch_->SetTouchArea(area.Get());
}

void VictimContainer::Later(float seconds, Action then) {
  // There is one slot: a new call drops the action that was still waiting.
  delay_.Stop();
  delayed_ = std::move(then);
  delay_ = StartRoutine(Delay(seconds));
}
Routine VictimContainer::Delay(float seconds) {
  co_await Seconds(seconds);
  // The action is taken out before it runs, because it may call Later again: Resume can end in
  // TryIdle, which stores a new one. Clearing the slot afterwards would lose that.
  std::exchange(delayed_, {})();
}

bool VictimContainer::Play(const std::string& animation, Action then, float seconds) {
  AnimateQueued* pose = can_->Get(animation);
  // False means that nothing was played and the follow-up was dropped, so the caller must go on by
  // other means, as TryIdle does.
  if (!pose) return false;
  poses_->PlayFor(pose, seconds, std::move(then));
  if (pose->AnimationToPlayName().find("ScaredLarge") != std::string::npos)
    Bus::Broadcast(Events::PlayingScaredLarge, pose->AnimationToPlayName());
  return true;
}

float VictimContainer::LengthOf(const std::string& animation) {
  AnimateQueued* pose = can_->Get(animation);
  // Three seconds when he has no such pose, so that a caller still gets a usable wait.
  return pose ? pose->LongestAnimationLength() : 3;
}

// --- On foot

void VictimContainer::Walk(Move& mover, std::vector<Vector2> places, float speed) {
  // All three movers are stopped first, since two at once would both set his position. The new
  // routine replaces the old one in moving_, which StopMoving can then end.
  moving_.Stop();
  walk_->StopMoving();
  backTrack_->StopMoving();
  run_->StopMoving();
  moving_ = StartRoutine(mover.DoMove(std::move(places), speed));
}

// Leaves him without a new pose; the caller has to pick one. StopMovingIfMoving plays "Idle" and
// RemoveTransform calls TryIdle.
void VictimContainer::StopMoving() {
  moving_.Stop();
  walk_->StopMoving();
  backTrack_->StopMoving();
  if (walkAnimator_) walkAnimator_->Stop();
}
void VictimContainer::StopMovingIfMoving() {
  if (!IsWalking()) return;
  StopMoving();
  // The empty follow-up keeps him from going on to Resume, as he would after TryIdle.
  Play("Idle", {});
}

void VictimContainer::Stride(AnimateDependingOnDirection* gait, int direction, float speed) {
  // Walking turns the torch to the front again, in case a pose at a wall had moved it behind him.
  ShiftLightDepth(false);
  if (gait) gait->AnimateForIndex(direction, speed);
}

// The torch shines in front of him, or behind him when he turns to a wall.
void VictimContainer::ShiftLightDepth(bool behind) {
  if (!lightLayer_) return;
  Vector3 at = lightLayer_->LocalPosition();
  // Taking the absolute value first makes repeated calls harmless: 0.2 and -0.2 both give -0.2 in
  // front and 0.2 behind.
  lightLayer_->SetLocalPosition({at.x, at.y, behind ? std::abs(at.z) : -std::abs(at.z)});
}
void VictimContainer::InactivateLight(bool inactivate) {
  // Works one way only: false does not switch the light on, which Resume does.
  if (light_ && inactivate) light_->Inactivate();
}

// Compares squared lengths, so places less than 0.00001 apart count as one.
static bool SamePlace(Vector2 a, Vector2 b) { return (a - b).SqrLength() < 1e-10f; }
static bool Holds(const std::vector<Vector2>& places, Vector2 place) {
  return std::any_of(places.begin(), places.end(), [&](Vector2 one) { return SamePlace(one, place); });
}

void VictimContainer::StoreForBackTrack(Vector2 place) {
  // Places are kept in the order in which he reached them, each once, so passing a spot again does
  // not lengthen the way back.
  if (!Holds(backTrackPositions_, place)) backTrackPositions_.push_back(place);
}
void VictimContainer::UnloadBackTrack(Vector2 place) {
  // Only the last place on the list can be removed, which matches the reversed order that
  // CheckLureObjects hands to backTrack_. When the list is empty he is out of the corner and
  // decides anew.
  if (backTrackPositions_.empty() || !SamePlace(backTrackPositions_.back(), place)) return;
  backTrackPositions_.pop_back();
  if (backTrackPositions_.empty()) Resume();
}

void VictimContainer::WalkToDestination(Vector2 place) {
  // Set anew each time, because MoveToTransform clears it.
  walk_->ReachedDestination = {this, &VictimContainer::TryIdle};
  Walk(*walk_, {place}, 1);
}

// --- What next

void VictimContainer::Resume() {
  // The place where he decides what comes next. A victim who is fleeing or greeting is left alone;
  // for others touch, light and the standing touch area are restored before he moves, since a pose
  // or an entrance may have changed them.
  if (IsRunningOutFromRoom() || state_ == GREETING) return;
  EnableTouch();
  if (light_) light_->Activate();
  UseArea(standArea_);
  if (nervous_ && sweatParticles && !sweatParticles->IsPlaying()) sweatParticles->Play();
  if (walkAnimator_)
    CheckLureObjects();
  else
    TryIdle();
}

void VictimContainer::CheckLureObjects() {
  if (state_ == WASHING_HANDS) return;
  // The way back comes before lures and before the test for walking, so leaving a corner can break
  // off a walk. Without one, a walk under way is left to finish.
  if (ShouldBackTrack()) {
    // Last reached, first walked: A, B, C becomes C, B, A.
    std::vector<Vector2> back(backTrackPositions_.rbegin(), backTrackPositions_.rend());
    return Walk(*backTrack_, back, 1);
  }
  if (IsWalking()) return;
  if (storeLureObjects_.HasActiveTransforms())
    MoveToTransform(storeLureObjects_.GetActiveTransforms());
  else
    WalkToRandomX();
}

// Out of a corner he goes the way that he came, unless his next goal lies on it.
bool VictimContainer::ShouldBackTrack() const {
  // Suppose he has passed A and B and the next lure has the spots A, B and C. He does not back
  // out, and MoveToTransform then drops A and B, so he goes straight on to C.
  for (const Ref<SceneObject>& spot : storeLureObjects_.GetActiveTransforms())
    if (spot && Holds(backTrackPositions_, spot->Position().XY())) return false;
  return !backTrackPositions_.empty();
}

void VictimContainer::MoveToTransform(const Spots& spots) {
  StopAnimation();
  if (!intentSounds.empty() && sitAudio_) {
    for (const Ref<AudioSource>& source : GetAllBelow<AudioSource>()) source->Stop();
    // The index relies on Range leaving out its upper bound. An empty entry in the list gives
    // silence, as the other sounds have been stopped by then.
    if (const Ref<AudioClip>& sound =
            intentSounds[static_cast<size_t>(Random::Range(0, static_cast<int>(intentSounds.size())))])
      sitAudio_->PlayOneShot(sound);
  }
  std::vector<Vector2> places;
  for (const Ref<SceneObject>& spot : spots)
    if (spot && !Holds(backTrackPositions_, spot->Position().XY())) places.push_back(spot->Position().XY());
  // Every spot already lies on his recorded way. His own position keeps the list from being empty,
  // so walk_ still has a destination.
  if (places.empty()) places.push_back(Owner().Position().XY());
  walk_->ReachedDestination = {};  // what waits there answers "Reached"
  // Where walking is already done at running speed, lures do not make him faster still.
  Walk(*walk_, places, RoomsHandler::isLowMemoryDevice && forbidWalkAnimations ? 1 : lureSpeedMultiplier);
}

void VictimContainer::WalkToRandomX() {
  StopAnimation();
  // Four tries to find a place more than one unit away, so that he does not shuffle on the spot.
  // From 0.5, a draw of 1.2 is refused and one of -2 is taken. Without both edges he idles.
  for (int i = 0; edgeLeft_ && edgeRight_ && i < 4; ++i) {
    float x = Random::Range(edgeLeft_->Position().x, edgeRight_->Position().x);
    if (std::abs(x - Owner().Position().x) > 1) return WalkToDestination({x, defaultY});
  }
  TryIdle();
}

void VictimContainer::TryIdle() {
  // These states are ended by their own handlers; resetting them to DEFAULT here would tear him
  // out of bed or stop his flight.
  if (state_ == SITTING || state_ == SUPER_SCARED || state_ == SLEEPING || state_ == WASHING_HANDS) return;
  ShiftLightDepth(false);
  state_ = DEFAULT;
  Action then{this, &VictimContainer::Resume};
  if (nervous_ && !RoomsHandler::isLowMemoryDevice && Play("IdleNervousLoop", then)) return;
  // Without an idle pose a one-second wait takes its place, or nothing would lead back to Resume.
  if (!Play("Idle", then)) Later(1, then);
}

// --- Lures

void VictimContainer::StoreTransformAndReact(InteractiveObjectContainer* object) {
  if (!poses_) return;
  QueueInteractAnimations(*object);
  // A lure that scares is stored even while he is running out, and Resume is not called here: the
  // fright comes first.
  if (object->scareOnLure) {
    GetNervous(&object->Owner(), object->scareLevel);
    storeLureObjects_.StoreTransform(object->GetInteractSpots());
    return;
  }
  if (IsRunningOutFromRoom()) return;
  storeLureObjects_.StoreTransform(object->GetInteractSpots());
  // Sleep and a medium scare are not interrupted. The lure stays stored and is found when he next
  // decides.
  if (state_ != SLEEPING && !poses_->IsShowing(can_->Get("ScaredMedium"))) Resume();
}
void VictimContainer::StoreTransformLowPrio(InteractiveObjectContainer* object) {
  if (poses_) QueueInteractAnimations(*object);
  // Stored without a call to Resume, so what he is doing goes on.
  storeLureObjects_.StoreTransformLowPrio(object->GetInteractSpots());
}
void VictimContainer::RemoveTransform(Spots spots) {
  // The removal stands first in the test so that it happens whatever his state. He halts only when
  // walk_ is moving him; a way back over backTrack_ goes on.
  if (!storeLureObjects_.RemoveTransform(spots) || state_ != DEFAULT || !walk_ || !walk_->IsMoving()) return;
  StopMoving();
  TryIdle();
}

// --- Through a door

Ref<DoorContainer> VictimContainer::GetValidVictimDoor(const std::string& ignoreThis,
                                                       const std::string& findThis) {
  std::vector<Ref<DoorContainer>> doors, other;
  for (const Ref<DoorContainer>& door : World::FindAll<DoorContainer>())
    if (door->Owner().HasTag("VictimDoor") && !door->LevelToLoad().empty()) doors.push_back(door);
  // With no wanted room, a random door is drawn from those that do not lead to ignoreThis. With a
  // wanted room this list stays empty and the search below decides. If the ignored door is the
  // only one, he still gets it; the result is null only when no usable door exists.
  for (const Ref<DoorContainer>& door : doors)
    if (findThis.empty() && door->LevelToLoad() != ignoreThis) other.push_back(door);
  if (!other.empty()) return other[static_cast<size_t>(Random::Range(0, static_cast<int>(other.size())))];
  for (const Ref<DoorContainer>& door : doors)
    if (door->LevelToLoad() == findThis) return door;
  return doors.empty() ? nullptr : doors[0];  // better than staying for good
}

void VictimContainer::WalkIn(const Vector3& spawner) {
  // Set before the wait for his parts, so that OnStart sees it and does not send him off to a lure
  // or into an idle pose.
  state_ = WALKING_IN;
  if (!poses_) {  // he has just been made: his parts come first
    CallAfter(0, [this, spawner] { WalkIn(spawner); });
    return;
  }
  float doorX = rightCameraEdge;
  if (Ref<DoorContainer> door = GetValidVictimDoor({}, fromRoomName_)) doorX = door->Owner().Position().x;
  Vector3 at = Owner().Position();
  // Puts him beyond the door, on the side away from where he stood: from 0 with an offset of 2, a
  // door at 5 puts him at 7 and one at -5 at -7.
  Owner().SetPosition({doorX + (doorX > at.x ? enterRoomOffset : -enterRoomOffset), at.y, at.z});
  if (light_) light_->Inactivate();
  DisableTouch();
  // Named so that AskForScare can stop it.
  StartRoutine(ActivateThingsAfterPassingDoor(doorX), "ActivateThingsAfterPassingDoor");
  WalkToDestination(spawner.XY());
}

// He comes from beside the picture. Where the door is far inside, it is enough that he is seen.
Routine VictimContainer::ActivateThingsAfterPassingDoor(float doorX) {
  constexpr float kInside = 0.5f;
  // With the right edge at 4, a door at 6 stays the mark, while one at 1 is replaced by 3.5, half
  // a unit inside the picture. The left side mirrors this, and a door at exactly 0 counts as left.
  doorX = doorX > 0 ? std::max(doorX, rightCameraEdge - kInside) : std::min(doorX, screenBounds.x + kInside);
  while (doorX > 0 ? Owner().Position().x > doorX : Owner().Position().x < doorX) co_await NextFrame();
  EnableTouch();
  if (light_) light_->Activate();
}

// --- The finger

void VictimContainer::SetTouchBusy(bool busy) {
  if (touch_) touch_->touchBusy = busy;
}
void VictimContainer::OnRelease(VTouch*, bool) { AskForScare(); }
bool VictimContainer::AskForScare() {
  // Refused while touch is busy or he is out of the picture; the result says whether the scare was
  // asked for.
  if (!touch_ || touch_->touchBusy || !IsOnScreen()) return false;
  // Touch goes off at once, so that a second tap cannot ask again. The door routine is stopped
  // too, since it would switch touch back on as he passes.
  DisableTouch();
  StopRoutine("ActivateThingsAfterPassingDoor");
  Bus::Broadcast(Events::GaspoButtonPressed, true);
  return true;
}

// --- Hints

void VictimContainer::StartHelpTimers() {
  // Stopping the old timer first keeps two from running side by side.
  StopRoutine("GiveHelp");
  if (RoomsHandler::CurrentRoomName() == RoomsHandler::ATTIC) return;
  if (!displayedHelp_ || !displayedSecondHelp_) StartRoutine(GiveHelp(displayedHelp_), "GiveHelp");
}
Routine VictimContainer::GiveHelp(bool second) {
  co_await Until([this] { return IsOnScreen(); });
  // The wait begins only once he has been seen. A helperTimer of 20 gives 20 seconds for the first
  // hint and 30 for the second. The flag is set after the message, so a timer stopped early leaves
  // its hint still due.
  co_await Seconds(static_cast<float>(helperTimer) * (second ? 1.5f : 1));
  Bus::Broadcast(Events::GiveHelp, second);
  (second ? displayedSecondHelp_ : displayedHelp_) = true;
}

// --- The first game

void VictimContainer::GoToTutorialPoint() {
  Ref<SceneObject> spot = World::FindWithTag("TutorialVictimSpot");
  if (!spot) return;
  // With both edges on one spot, WalkToRandomX keeps drawing the same x; once he is within a unit
  // of it, he idles.
  edgeLeft_ = edgeRight_ = spot;  // he stays about there
  StopAnimation();
  WalkToDestination(spot->Position().XY());
  DisableTouch();
  StartRoutine(ActivateTouchAfterPassingTutorialThreshold());
}
Routine VictimContainer::ActivateTouchAfterPassingTutorialThreshold() {
  // He comes from the left; without a threshold in the room, touch is back at once.
  Ref<SceneObject> threshold = World::FindWithTag("TutorialThreshold");
  while (threshold && Owner().Position().x < threshold->Position().x) co_await NextFrame();
  EnableTouch();
}
void VictimContainer::OnFadeToBlack(float) {
  // Only the attic's victim goes with the fade; in other rooms it leaves him in place.
  if (RoomsHandler::CurrentRoomName() == RoomsHandler::ATTIC) Destroy(&Owner());
}

}  // namespace Hushwick
