#include "modules/Greenvat/evolution/EvolutionManager.h"

#include <utility>

#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "modules/Greenvat/chart/ChartOpener.h"
#include "modules/Greenvat/shell/ParticleSystemHub.h"
#include "modules/Greenvat/shell/SceneController.h"

using namespace engine;
using Hub = Greenvat::ParticleSystemHub;

namespace Greenvat {

void EvolutionManager::SeedFlyingSpline::Fields(FieldVisitor& f) {
  f("time", time), f("sizeCurve", sizeCurve), f("splineInterpolationCurve", splineInterpolationCurve),
      f("rotationSpeed", rotationSpeed), f("spline", spline);
}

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
  f("landingBounce", landingBounce), f("plantScaleUpCurve", plantScaleUpCurve), f("spitSpline", spitSpline),
      f("fartSpline", fartSpline), f("flyDownSpline", flyDownSpline);
}

void EvolutionManager::OnDestroy() {
  if (_touchReceiverRegistered) TouchSystem::RemoveTouchReceiver(*this);
}

void EvolutionManager::LockInput(bool locks) {
  _lockInput = locks;
  if (locks) Toolkit::RoradeVoriz::Instance()->ReleaseAll();
}

void EvolutionManager::Enter(FlowState state) {
  _curState = state;
  _stateTimer = 0;
}

// --- The beginning

void EvolutionManager::Evolve(CharacterPlant* parent, const EvolutionInfo& evolutionInfo) {
  if (_curState != FlowState::None) return;
  _currentEvolution = evolutionInfo;
  _curPlant = parent;
  _originalCameraPosition = SceneController::Instance()->GetCamera().Owner().Position();
  if (!std::exchange(_touchReceiverRegistered, true)) TouchSystem::AddTouchReceiver(*this);
  LockInput(true);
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
  if (_seed) return;
  Enter(FlowState::SeedFlyingIn);
  _curSpline = spawnType == EvoSeedSpawnType::Fart ? &fartSpline : &spitSpline;
  _seed = InstantiateAt(&*seedPrefab, spawnPosition, {}, &Owner())->Get<Seed>();
  _seed->SetGraphics(_currentEvolution.seed);
  _seed->clicked.Add(this, &EvolutionManager::SeedWasClicked);
  _seed->opened.Add(this, &EvolutionManager::SeedWasOpened);
  if (plant) {
    _curPlant = plant;
    plant->Voice().FadeOut(0.1f);
  }
  _curSpline->StartAt(spawnPosition, {plant ? plant->Movement().position.x : 0, 0, 0});
  Hub::Play(&Hub::spitParticles, spawnPosition);
  Sounds().PlayEffect(spawnType == EvoSeedSpawnType::Fart ? "plantFart" : "plantSpit", spawnPosition);
  LockInput(false);
}

// --- Each frame

void EvolutionManager::OnLateFrame() {
  if (_curState == FlowState::None || _curState == FlowState::Complete) return;
  _stateTimer += Time::DeltaTime();
  Step(Time::DeltaTime());
}

void EvolutionManager::Step(float seconds) {
  switch (_curState) {
    case FlowState::None:
    case FlowState::Complete:
      break;
    case FlowState::ZoomIn:
      return ZoomIn();
    case FlowState::SeedSpawning:
      if (_stateTimer > WAIT_AFTER_ZOOM_TIME)  // its clip has been cut short
        OnSeedShouldSpawn(_curPlant.Get(), _curPlant->MouthPosition(), EvoSeedSpawnType::Spit);
      break;
    case FlowState::SeedFlyingIn:
      _seed->Owner().Rotate({0, 0, _curSpline->rotationSpeed * seconds});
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
  MoveCamera(zoomCurve(_stateTimer / zoomInTime), cameraZoomInTarget, true);
  _curPlant->Figure().AnimateMouthReaction("MouthHappyLoop");
  if (_stateTimer <= zoomInTime) return;
  Enter(FlowState::SeedSpawning);
  _curPlant->Animator().Play(ReactionEnum::SpawnSeed);
}

void EvolutionManager::FlyIn() {
  const float t = Clamp01(_stateTimer / _curSpline->time);
  SceneObject& seed = _seed->Owner();
  seed.SetLocalScale(std::max(0.01f, Clamp01(_curSpline->sizeCurve(t))));
  _seedIdleBasePosition = _curSpline->PointAt(t);
  seed.SetPosition(_seedIdleBasePosition);
  Sounds().PlayLoop("evoSeedSoaring", _seedLooping, _seedIdleBasePosition);
  if (t < 1) return;
  Enter(FlowState::SeedIdle);
  if (_curPlant) _curPlant->Reactor().isEvolving = false;
  Sounds().PlayEffect("evoSeedAppears", _seedIdleBasePosition);
  _nextBeat = 0.25f;
}

// It beats like a heart until somebody taps it.
void EvolutionManager::Hover() {
  auto looped = [this](const Curve& curve) {
    return curve.Empty() ? 0.0f : curve(Repeat(_stateTimer, curve.Duration()));
  };
  const float back = zoomCurve(_stateTimer * 0.2f), soft = Clamp01(_stateTimer * 0.5f);
  MoveCamera(1 - back, cameraZoomInTarget, true);
  SceneObject& seed = _seed->Owner();
  seed.SetPosition(_seedIdleBasePosition + Vector3(looped(seedIdleX), looped(seedIdleY), 0) * soft);
  seed.SetLocalScale(1 + looped(seedIdleScale) * soft);
  seed.SetRotation(Lerp(seed.Rotation(), Quaternion::Euler(0, 0, 14 * std::sin(_stateTimer * 1.7f)),
                        Clamp01(5 * Time::DeltaTime())));
  Sounds().PlayLoop("evoSeedSoaring", _seedLooping, seed.Position());
  ParticleSystemHub::Emit(&ParticleSystemHub::seedParticles, seed.Position() + Vector3(0, 0, -1));
  if (_curPlant) _curPlant->Reactor().LookAt(seed.Position(), 0, 0.8f, 0.5f);
  if (_stateTimer < _nextBeat) return;
  _nextBeat += SEED_HEARTBEAT_RATE;
  Sounds().PlayEffect("evoSeedPulse", seed.Position());
}

// --- The tap

void EvolutionManager::SeedWasClicked() {
  if (_curState != FlowState::SeedFlyingIn && _curState != FlowState::SeedIdle) return;
  Enter(FlowState::SeedFlyingDown);
  SceneObject& seed = _seed->Owner();
  flyDownSpline.StartAt(seed.Position(), {});
  LockInput(true);
  _hasLanded = false;
  SceneController& scene = *SceneController::Instance();
  if (!Game().Data().IsPlantTypeUnlocked(_currentEvolution.evolvesTo)) scene.DisappearGUI();
  _cameraMask = CameraMask::Create(scene.GetCamera(), veil, 0.3f);
  _cameraMask->floor = Owner().Position().y;
  _cameraMask->AddObjectToMask(seed);
  if (dirtPatch) {
    dirtPatch->SetActive(true);
    _cameraMask->AddObjectToMask(*dirtPatch);
  }
  if (_curPlant) {
    _curPlant->Movement().ignoreMovementAndCollision = true;
    _curPlant->Reactor().isEvolving = true;
    _curPlant->Voice().FadeOut(0.3f);
    _curPlant->Voice().Disable();
  }
  if (returnPosition_) _originalCameraPosition = scene.GetCamera().Owner().Position();
  Sounds().PlayEffect("evoSeedClicked", seed.Position());
  Sounds().PlayEffect("evoAnticipation");
}

void EvolutionManager::FlyDown() {
  const float t = Clamp01(_stateTimer / flyDownSpline.time);
  if (dirtPatch) dirtPatch->SetLocalScale(std::max(0.01f, plantScaleUpCurve(t)));
  MoveCamera(zoomCurve(t), cameraZoomInTargetSeedFlyDown, false);
  SceneObject& seed = _seed->Owner();
  seed.SetRotation(Slerp(seed.Rotation(), {}, Clamp01(t * 3 * Time::DeltaTime() * 10)));
  const Vector3 place = flyDownSpline.PointAt(t);
  seed.SetPosition(place);
  if (t < 1) return;
  if (!std::exchange(_hasLanded, true)) {
    Sounds().PlayEffect("plantLandsSoft", place);
    Hub::Play(&Hub::floorParticleSystem, place, 2);
  }
  const float wait = (_stateTimer - flyDownSpline.time) / waitAfterFlyDown,
              flat = landingBounce.Empty() ? 0 : landingBounce(wait);
  seed.SetLocalScale({1 + flat, 1 - flat, 1 + flat});
  if (wait < 1) return;
  _seed->Open();
  FadeOutComplete();
}

void EvolutionManager::SeedWasOpened() {
  Enter(FlowState::PlantScaling);
  Game().savedNurtureEffect = NurtureEffectType::None;
  const int32_t id = Game().Data().GetOrCreatePlantIDForType(_currentEvolution.evolvesTo);
  const Vector3 place = flyDownSpline.PointAt(1);
  _curPlant = &SceneController::Instance()->ChangeCurrentPlantDueToEvolution(id);
  _curPlant->Movement().ignoreMovementAndCollision = true;
  _curPlant->Reactor().isEvolving = true;
  _curPlant->Voice().Disable();  // its call comes when it is there
  _curPlant->growth = 0.01f;
  _curPlant->Place(_curPlant->Movement().position);
  _hasPlayedJingle = false;
  _cameraMask->AddObjectToMask(_curPlant->Figure().Root());
  Sounds().PlayEffect("evoTransform");
  Hub::Play(&Hub::seedPoof, place + Vector3(0, 1, -3));
}

void EvolutionManager::ScalePlant() {
  const float t = std::max(_stateTimer - PAUSE_BEFORE_SCALING_UP_TIME, 0.0f) / plantScaleUpTime;
  _curPlant->growth = std::max(0.01f, plantScaleUpCurve(Clamp01((t - 0.1f) / 0.9f)));
  if (dirtPatch) dirtPatch->SetLocalScale(std::max(0.01f, 1 - Clamp01((t - 0.6f) / 0.3f)));
  const float away = 0.6f * t;  // the halves make room
  _seed->Owner().SetLocalScale(std::max(0.01f, 1 - Clamp01(away)));
  if (t > 0.4f && !std::exchange(_hasPlayedJingle, true)) {
    Sounds().PlayEffect("evoEvolveJingle");
    _curPlant->Voice().PlayVoice(VoiceEffect::UniqueCall, true);
    _curPlant->Animator().Play(ReactionEnum::Hello);
  }
  if (t > 1) FinishScaling();
}

// Who is new is shown on the chart, which comes down over the veil.
void EvolutionManager::FinishScaling() {
  const int32_t species = _curPlant->Data().baseType;
  const float since = _stateTimer - PAUSE_BEFORE_SCALING_UP_TIME - plantScaleUpTime;
  if (Game().Data().IsPlantTypeUnlocked(species)) {
    Enter(FlowState::FadeOut);
    _cameraMask->FadeOut(FADE_OUT_TIME);
    return;
  }
  if (since <= WAIT_FOR_JINGLE_TIME) return;
  Enter(FlowState::Complete);
  Game().Data().UnlockPlant(species);
  const Ref<SceneObject> chart =
      Instantiate(&*chartOpener, &SceneController::Instance()->GetCamera().Owner());
  chart->SetLocalScale(0.4f);  // it comes down before the plant, and looks as large
  _cameraMask->AddObjectToMask(*chart);
  chart->Get<ChartOpener>()->AnimateDownChart(true);
}

void EvolutionManager::FadeBack() {
  const float share = Clamp01(_stateTimer / FADE_OUT_TIME);
  FadeUpdate(share);
  MoveCamera(1 - zoomCurve(share), cameraZoomInTargetSeedFlyDown, false);
  if (share < 1) return;
  LockInput(false);
  FadeInComplete();
  _curPlant->Reactor().isEvolving = false;
  _curPlant->Voice().Enable();
  _curPlant->Movement().ignoreMovementAndCollision = false;
  if (dirtPatch) dirtPatch->SetActive(false);
  Reset();
}

void EvolutionManager::Reset() {
  if (_seed) Destroy(&_seed->Owner());
  _seed = nullptr;
  _curPlant = nullptr;
  Enter(FlowState::None);
}

void EvolutionManager::MoveCamera(float share, const Ref<SceneObject>& target, bool isCentredOnPlant) {
  if (SceneController::Instance()->IsPreparingSceneLoad() || !target || (isCentredOnPlant && !_curPlant))
    return;
  if (returnPosition_ && share >= 1) _originalCameraPosition = *std::exchange(returnPosition_, std::nullopt);
  Vector3 wanted = target->Position();
  if (isCentredOnPlant) wanted.x = _curPlant->Movement().position.x;
  SceneController::Instance()->GetCamera().Owner().SetPosition(Lerp(_originalCameraPosition, wanted, share));
}

}  // namespace Greenvat
