/*
 * Turns one plant into another through a chain of timed states, which OnLateFrame advances. Evolve
 * notes what is to come and locks input, and OnSeedShouldSpawn makes the seed. Two steps wait for
 * the seed's events: clicked starts the fall, opened swaps the plants. So curPlant_ is the old
 * plant until SeedWasOpened and the new one afterwards. The end is a fade back to the room with
 * Reset or, for a species not yet unlocked, the chart and the state Complete.
 */
#include "modules/Greenvat/evolution/EvolutionManager.h"

#include <utility>

#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "modules/Greenvat/chart/ChartOpener.h"
#include "modules/Greenvat/game/SceneController.h"

using namespace engine;
using Hub = Greenvat::ParticleSystemHub;

namespace Greenvat {

void EvolutionManager::SeedFlyingSpline::Fields(FieldVisitor& f) {
  f("time", time), f("sizeCurve", sizeCurve), f("splineInterpolationCurve", splineInterpolationCurve),
      f("rotationSpeed", rotationSpeed), f("spline", spline);
}

// Moves the whole spline by shift, then pins its first point to place, a world position. The shift
// has to come first, because InverseTransformPoint converts with the object's current position.
// The other points keep their local coordinates. The spline needs at least one point.
void EvolutionManager::SeedFlyingSpline::StartAt(const Vector3& place, const Vector3& shift) const {
  SceneObject& object = spline->Owner();
  object.SetLocalPosition(shift);
  std::vector<Vector3> points = spline->Points();
  points[0] = object.InverseTransformPoint(place);
  spline->SetPoints(points);
  spline->UpdateSpline();
}

void EvolutionManager::Fields(FieldVisitor& f) {
  f("zoomInTime", zoomInTime), f("waitAfterFlyDown", waitAfterFlyDown),
      f("plantScaleUpTime", plantScaleUpTime);
  f("cameraZoomInTarget", cameraZoomInTarget),
      f("cameraZoomInTargetSeedFlyDown", cameraZoomInTargetSeedFlyDown), f("dirtPatch", dirtPatch);
  f("seedPrefab", seedPrefab), f("veil", veil), f("chartOpener", chartOpener), f("zoomCurve", zoomCurve),
      f("seedIdleX", seedIdleX), f("seedIdleY", seedIdleY), f("seedIdleScale", seedIdleScale);
  f("landingBounce", landingBounce), f("plantScaleUpCurve", plantScaleUpCurve), f("leap", leap),
      f("approach", approach), f("seedGrowth", seedGrowth), f("spitSpline", spitSpline),
      f("fartSpline", fartSpline), f("flyDownSpline", flyDownSpline);
}

void EvolutionManager::OnDestroy() {
  // The receiver is added by the first accepted Evolve, so before that there is nothing to remove.
  if (touchReceiverRegistered_) TouchSystem::RemoveTouchReceiver(*this);
}

void EvolutionManager::LockInput(bool locks) {
  lockInput_ = locks;
  if (locks) Toolkit::RoradeVoriz::Instance()->ReleaseAll();
}

// Each state measures its time from zero, so a change of state has to go through here and not just
// set curState_.
void EvolutionManager::Enter(FlowState state) {
  curState_ = state;
  stateTimer_ = 0;
}

// --- The beginning

void EvolutionManager::Evolve(CharacterPlant* parent, const EvolutionInfo& evolutionInfo) {
  if (curState_ != FlowState::None) return;
  currentEvolution_ = evolutionInfo;
  curPlant_ = parent;
  originalCameraPosition_ = SceneController::Instance()->GetCamera().Owner().Position();
  if (!std::exchange(touchReceiverRegistered_, true)) TouchSystem::AddTouchReceiver(*this);
  LockInput(true);
  // Without a plant the state stays None: the evolution is noted, and input stays locked until
  // OnSeedShouldSpawn is called from elsewhere.
  if (!parent) return;
  Enter(FlowState::ZoomIn);
  parent->Voice().PlayVoice(VoiceEffect::Powerup);
  Sounds().PlayEffect("evoStartAnticipation");
  parent->Reactor().StopReaction();
  parent->Animator().Play(ReactionEnum::EvolutionBuildup);
  parent->Reactor().isEvolving = true;
}

void EvolutionManager::OnSeedShouldSpawn(CharacterPlant* plant, const Vector3& spawnPosition,
                                         EvoSeedSpawnType spawnType) {
  // The timeout in Step and a call from outside may both ask for a seed; whichever comes second
  // finds seed_ set and changes nothing.
  if (seed_) return;
  Enter(FlowState::SeedFlyingIn);
  curSpline_ = spawnType == EvoSeedSpawnType::Fart ? &fartSpline : &spitSpline;
  seed_ = InstantiateAt(&*seedPrefab, spawnPosition, {}, &Owner())->Get<Seed>();
  seed_->SetGraphics(currentEvolution_.seed);
  seed_->clicked.Add(this, &EvolutionManager::SeedWasClicked);
  seed_->opened.Add(this, &EvolutionManager::SeedWasOpened);
  if (plant) {
    curPlant_ = plant;
    plant->Voice().FadeOut(0.1f);
  }
  curSpline_->StartAt(spawnPosition, {plant ? plant->Movement().position.x : 0, 0, 0});
  Hub::Play(spawnType == EvoSeedSpawnType::Fart ? &Hub::fartParticles : &Hub::spitParticles, spawnPosition);
  Sounds().PlayEffect(spawnType == EvoSeedSpawnType::Fart ? "plantFart" : "plantSpit", spawnPosition);
  // Locked since Evolve. If it stayed so, this receiver would take the tap that is meant for the
  // seed.
  LockInput(false);
}

// --- Each frame

void EvolutionManager::OnLateFrame() {
  if (curState_ == FlowState::None || curState_ == FlowState::Complete) return;
  stateTimer_ += Time::DeltaTime();
  Step(Time::DeltaTime());
}

void EvolutionManager::Step(float seconds) {
  switch (curState_) {
    case FlowState::None:
    case FlowState::Complete:
      break;
    case FlowState::ZoomIn:
      return ZoomIn();
    case FlowState::SeedSpawning:
      // If no seed has come 10 seconds after the zoom ended, the plant spits one from its mouth.
      // The call enters SeedFlyingIn, so this happens once.
      if (stateTimer_ > WAIT_AFTER_ZOOM_TIME)  // its clip has been cut short
        OnSeedShouldSpawn(curPlant_.Get(), curPlant_->MouthPosition(), EvoSeedSpawnType::Spit);
      break;
    case FlowState::SeedFlyingIn:
      seed_->Owner().Rotate({0, 0, curSpline_->rotationSpeed * seconds});
      return FlyIn();
    case FlowState::SeedIdle:
      return Hover();
    case FlowState::SeedFlyingDown:
      return FlyDown();
    case FlowState::PlantScaling:
      return ScalePlant();
    case FlowState::FadeOut:
      return FadeBack();
  }
}

void EvolutionManager::ZoomIn() {
  MoveCamera(zoomCurve(stateTimer_ / zoomInTime), cameraZoomInTarget, true);
  curPlant_->Figure().AnimateMouthReaction("MouthHappyLoop");
  if (stateTimer_ <= zoomInTime) return;
  Enter(FlowState::SeedSpawning);
  curPlant_->Animator().Play(ReactionEnum::SpawnSeed);
}

void EvolutionManager::FlyIn() {
  const float t = Clamp01(stateTimer_ / curSpline_->time);
  SceneObject& seed = seed_->Owner();
  seed.SetLocalScale(std::max(0.01f, Clamp01(curSpline_->sizeCurve(t))));
  seedIdleBasePosition_ = curSpline_->PointAt(t);
  seed.SetPosition(seedIdleBasePosition_);
  Sounds().PlayLoop("evoSeedSoaring", seedLooping_, seedIdleBasePosition_);
  if (t < 1) return;
  Enter(FlowState::SeedIdle);
  if (curPlant_) curPlant_->Reactor().isEvolving = false;
  Sounds().PlayEffect("evoSeedAppears", seedIdleBasePosition_);
  // Enter has just set the timer to zero, so the beats fall at 0.25, 1.25, 2.25 seconds and so on.
  nextBeat_ = 0.25f;
}

// It beats like a heart until somebody taps it.
void EvolutionManager::Hover() {
  auto looped = [this](const Curve& curve) {
    return curve.Empty() ? 0.0f : curve(Repeat(stateTimer_, curve.Duration()));
  };
  // The camera's way back reads its curve over 5 seconds, while the swaying fades in over 2. It
  // starts from nothing so that the seed does not jump away from where FlyIn left it. After 1
  // second soft is 0.5, and the idle curves count half.
  const float back = zoomCurve(stateTimer_ * 0.2f), soft = Clamp01(stateTimer_ * 0.5f);
  MoveCamera(1 - back, cameraZoomInTarget, true);
  SceneObject& seed = seed_->Owner();
  seed.SetPosition(seedIdleBasePosition_ + Vector3(looped(seedIdleX), looped(seedIdleY), 0) * soft);
  seed.SetLocalScale(1 + looped(seedIdleScale) * soft);
  seed.SetRotation(Lerp(seed.Rotation(), Quaternion::Euler(0, 0, 14 * std::sin(stateTimer_ * 1.7f)),
                        Clamp01(5 * Time::DeltaTime())));
  Sounds().PlayLoop("evoSeedSoaring", seedLooping_, seed.Position());
  ParticleSystemHub::Emit(&ParticleSystemHub::seedParticles, seed.Position() + Vector3(0, 0, -1));
  if (curPlant_) curPlant_->Reactor().LookAt(seed.Position(), 0, 0.8f, 0.5f);
  if (stateTimer_ < nextBeat_) return;
  nextBeat_ += SEED_HEARTBEAT_RATE;
  Sounds().PlayEffect("evoSeedPulse", seed.Position());
}

// --- The tap

void EvolutionManager::SeedWasClicked() {
  if (curState_ != FlowState::SeedFlyingIn && curState_ != FlowState::SeedIdle) return;
  Enter(FlowState::SeedFlyingDown);
  SceneObject& seed = seed_->Owner();
  flyDownSpline.StartAt(seed.Position(), {});
  LockInput(true);
  hasLanded_ = false;
  SceneController& scene = *SceneController::Instance();
  if (!Game().Data().IsPlantTypeUnlocked(currentEvolution_.evolvesTo)) scene.DisappearGUI();
  // The mask has to exist before anything is added to it, below as well as in SeedWasOpened and
  // FinishScaling.
  cameraMask_ = CameraMask::Create(scene.GetCamera(), veil, 0.3f);
  cameraMask_->floor = Owner().Position().y;
  cameraMask_->AddObjectToMask(seed);
  if (dirtPatch) {
    dirtPatch->SetActive(true);
    cameraMask_->AddObjectToMask(*dirtPatch);
  }
  if (curPlant_) {
    curPlant_->Movement().ignoreMovementAndCollision = true;
    curPlant_->Reactor().isEvolving = true;
    curPlant_->Voice().FadeOut(0.3f);
    curPlant_->Voice().Disable();
  }
  for (auto effect : {&Hub::landParticles, &Hub::seedPoof}) ShowBeforeVeil(effect);
  // A return position still waiting here has not been taken over by MoveCamera. The way down then
  // starts from where the camera is now, and the waiting position takes its place at full share.
  if (returnPosition_) originalCameraPosition_ = scene.GetCamera().Owner().Position();
  Sounds().PlayEffect("evoSeedClicked", seed.Position());
  Sounds().PlayEffect("evoAnticipation");
}

void EvolutionManager::FlyDown() {
  const float t = Clamp01(stateTimer_ / flyDownSpline.time);
  if (dirtPatch) dirtPatch->SetLocalScale(std::max(0.01f, plantScaleUpCurve(t)));
  MoveCamera(zoomCurve(t), cameraZoomInTargetSeedFlyDown, false);
  SceneObject& seed = seed_->Owner();
  seed.SetRotation(Slerp(seed.Rotation(), {}, Clamp01(t * 3 * Time::DeltaTime() * 10)));
  const Vector3 place = flyDownSpline.PointAt(t);
  seed.SetPosition(place);
  const float grown = Lerp(1, seedGrowth, t);
  seed.SetLocalScale(grown);
  if (t < 1) return;
  // t stays at 1 after the fall, so this is reached again each frame; the flag lets the landing be
  // heard and seen once.
  if (!std::exchange(hasLanded_, true)) {
    Sounds().PlayEffect("plantLandsSoft", place);
    Hub::Play(&Hub::landParticles, {place.x, Owner().Position().y + 0.5f, place.z - 1});
  }
  // The timer runs on after the landing: with a waitAfterFlyDown of 1.3, wait is 0.5 after 0.65
  // seconds. A flat of 0.2 makes the seed 1.2 times as wide and 0.8 times as high.
  const float wait = (stateTimer_ - flyDownSpline.time) / waitAfterFlyDown,
              flat = landingBounce.Empty() ? 0 : landingBounce(wait);
  seed.SetLocalScale(Vector3(1 + flat, 1 - flat, 1 + flat) * grown);
  seed_->Tremble(Clamp01(wait));
  if (wait < 1) return;
  seed_->Open();
  FadeOutComplete();
}

void EvolutionManager::SeedWasOpened() {
  Enter(FlowState::PlantScaling);
  Game().savedNurtureEffect = NurtureEffectType::None;
  const int32_t id = Game().Data().GetOrCreatePlantIDForType(currentEvolution_.evolvesTo);
  const Vector3 place = flyDownSpline.PointAt(1);
  curPlant_ = &SceneController::Instance()->ChangeCurrentPlantDueToEvolution(id);
  // SeedWasClicked set these on the old plant, so the new one needs them again. FadeBack takes
  // them off.
  curPlant_->Movement().ignoreMovementAndCollision = true;
  curPlant_->Reactor().isEvolving = true;
  curPlant_->Voice().Disable();  // its call comes when it is there
  curPlant_->growth = 0.01f;
  curPlant_->Place(curPlant_->Movement().position);
  // The fixed place from which LeapOut and FadeBack measure. Measured from the plant's current
  // position, their offsets would add up frame by frame.
  stands_ = curPlant_->Movement().position;
  hasPlayedJingle_ = isUp_ = false;
  cameraMask_->AddObjectToMask(curPlant_->Figure().Root());
  Sounds().PlayEffect("evoTransform");
  Hub::Play(&Hub::seedPoof, place + Vector3(0, 1, -3));
}

void EvolutionManager::ScalePlant() {
  // One share drives overlapping parts. It starts after a pause of 0.5 seconds and has no upper
  // limit, since passing 1 ends the scaling. With a plantScaleUpTime of 1.7, t is 0.55 after 1.435
  // seconds: the plant is halfway along its curve (0.45 / 0.9), the seed has lost half its size
  // (0.2 / 0.4), and the patch is still whole, as it shrinks between 0.6 and 0.9.
  const float t = std::max(stateTimer_ - PAUSE_BEFORE_SCALING_UP_TIME, 0.0f) / plantScaleUpTime;
  curPlant_->growth = std::max(0.01f, plantScaleUpCurve(Clamp01((t - 0.1f) / 0.9f)));
  if (dirtPatch) dirtPatch->SetLocalScale(std::max(0.01f, 1 - Clamp01((t - 0.6f) / 0.3f)));
  const float away = Clamp01((t - 0.35f) / 0.4f);  // the halves make room
  seed_->Owner().SetLocalScale(std::max(0.01f, seedGrowth * (1 - away)));
  LeapOut(Clamp01(t));
  if (t > 0.4f && !std::exchange(hasPlayedJingle_, true)) {
    Sounds().PlayEffect("evoEvolveJingle");
    curPlant_->Voice().PlayVoice(VoiceEffect::UniqueCall, true);
    curPlant_->Animator().Play(ReactionEnum::Hello);
  }
  if (t > 1) FinishScaling();
}

// Out of the seed, towards the child.
void EvolutionManager::LeapOut(float share) {
  const float high = std::max(0.0f, leap(share));
  curPlant_->leapHeight = high;
  curPlant_->Place(stands_ - Vector3(0, 0, approach(share)));
  // Landing means falling from above 0.1 to 0.1 or less: heights of 0.3 and then 0.05 trigger it,
  // 0.05 and then 0 do not.
  const bool wasUp = std::exchange(isUp_, high > 0.1f);
  if (!wasUp || isUp_) return;
  Sounds().PlayEffect("plantLandsSoft", stands_);
  Hub::Play(&Hub::landParticles, curPlant_->Movement().position + Vector3(0, 0.3f, -0.5f));
}

// Otherwise only the room would have it.
void EvolutionManager::ShowBeforeVeil(Hub::Effect Hub::*effect) const {
  if (Hub::Instance()) cameraMask_->AddObjectToMask(Hub::Instance()->Ready(effect).transform());
}

// Who is new is shown on the chart, which comes down over the veil.
void EvolutionManager::FinishScaling() {
  const int32_t species = curPlant_->Data().baseType;
  const float since = stateTimer_ - PAUSE_BEFORE_SCALING_UP_TIME - plantScaleUpTime;
  // Reached each frame once t is past 1. A species already unlocked fades back at once; a new one
  // waits until the timer passes 0.5 + 1.7 + 1 = 3.2 seconds, with the default times.
  if (Game().Data().IsPlantTypeUnlocked(species)) {
    Enter(FlowState::FadeOut);
    cameraMask_->FadeOut(FADE_OUT_TIME);
    return;
  }
  if (since <= WAIT_FOR_JINGLE_TIME) return;
  // Complete ends the steps in OnLateFrame. If the state stayed, the next frame would find the
  // species unlocked and start the fade instead of leaving the chart up.
  Enter(FlowState::Complete);
  Game().Data().UnlockPlant(species);
  Game().SaveData();
  const Ref<SceneObject> chart =
      Instantiate(&*chartOpener, &SceneController::Instance()->GetCamera().Owner());
  chart->SetLocalScale(0.4f);  // it comes down before the plant, and looks as large
  cameraMask_->AddObjectToMask(*chart);
  chart->Get<ChartOpener>()->AnimateDownChart(true);
}

void EvolutionManager::FadeBack() {
  const float share = Clamp01(stateTimer_ / FADE_OUT_TIME);
  FadeUpdate(share);
  // LeapOut ended at approach(1), so the plant starts there and is back at stands_ when the curve
  // reaches 1. The camera returns by the same curve.
  curPlant_->Place(stands_ - Vector3(0, 0, approach(1) * (1 - zoomCurve(share))));
  curPlant_->Figure().Legs().OnScaleChange();  // its feet come along
  MoveCamera(1 - zoomCurve(share), cameraZoomInTargetSeedFlyDown, false);
  if (share < 1) return;
  LockInput(false);
  // Raised before Reset, while the state is still FadeOut and IsEvolving still holds.
  FadeInComplete();
  curPlant_->Reactor().isEvolving = false;
  curPlant_->Voice().Enable();
  curPlant_->Movement().ignoreMovementAndCollision = false;
  if (dirtPatch) dirtPatch->SetActive(false);
  Reset();
}

void EvolutionManager::Reset() {
  if (seed_) Destroy(&seed_->Owner());
  // OnSeedShouldSpawn makes no new seed while this is set.
  seed_ = nullptr;
  curPlant_ = nullptr;
  Enter(FlowState::None);
}

// A share of 0 is the original position, 1 the target; centring on the plant replaces only x. The
// camera stays put while a scene load is being prepared, without a target, or without the plant to
// centre on.
void EvolutionManager::MoveCamera(float share, const Ref<SceneObject>& target, bool isCentredOnPlant) {
  if (SceneController::Instance()->IsPreparingSceneLoad() || !target || (isCentredOnPlant && !curPlant_))
    return;
  // At full share the original position has no weight in the Lerp, so it can be exchanged without
  // a jump. The way back then leads to the new one.
  if (returnPosition_ && share >= 1) originalCameraPosition_ = *std::exchange(returnPosition_, std::nullopt);
  Vector3 wanted = target->Position();
  if (isCentredOnPlant) wanted.x = curPlant_->Movement().position.x;
  SceneController::Instance()->GetCamera().Owner().SetPosition(Lerp(originalCameraPosition_, wanted, share));
}

}  // namespace Greenvat
