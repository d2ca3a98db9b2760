/*
 * Drives the star corridor from the player's place on a rail and gives its toys their answer to
 * touch. Each frame the corridor reads that place, then derives from it the colours, the boards'
 * goals and the groups shown, so walking back undoes the effects. The moon case, constellations
 * and scope work alike: Setup adds a touch delegate, and a touch changes a small state, stops the
 * routine still running and starts a new one. The falling star loops in a routine by itself.
 */
#include "modules/Creakhall/corridors/StarCorridor.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Creakhall/doors/Door.h"
#include "modules/Creakhall/game/Utils.h"
#include "modules/Creakhall/player/MovementControllerRail.h"
#include "modules/Creakhall/sounds/AudioHub.h"
#include "modules/Creakhall/touch/STTouchPriority.h"
#include "toolkit/touch/RoradeVoriz.h"

using namespace engine;
using Toolkit::STTouch;
using Toolkit::STTouchState;

namespace Creakhall {

// --- The corridor

void TopFloorCorridor::Fields(FieldVisitor& f) {
  Corridor::Fields(f);
  f("lerpStartTime", lerpStartTime), f("lerpEndTime", lerpEndTime), f("lerpStepOffset", lerpStepOffset);
  f("crackOpenAtTime", crackOpenAtTime);
  f("startGradientOffset", startGradientOffset), f("EndGradientOffset", EndGradientOffset);
  f("hidePlanksAtTime", hidePlanksAtTime);
  f("hideWindowWallAtTime", hideWindowWallAtTime), f("colorLerpStartTime", colorLerpStartTime);
  f("colorLerpEndTime", colorLerpEndTime);
  f("windowRimLerpStartTime", windowRimLerpStartTime), f("windowRimLerpEndTime", windowRimLerpEndTime);
  f("outsideDownPlanksGroup", outsideDownPlanksGroup), f("outsideUpPlanksGroup", outsideUpPlanksGroup);
  f("insidePlanksGroup", insidePlanksGroup);
  f("planksHideGroup", planksHideGroup), f("windowWallHideGroup", windowWallHideGroup);
  f("crackParticlesGroup", crackParticlesGroup);
  f("crackParticles", crackParticles), f("planksMaterial", planksMaterial);
  f("stairsMaterial", stairsMaterial);
  f("planksMatEndColor", planksMatEndColor), f("stairsEndColor", stairsEndColor), f("windowRim", windowRim);
}

void TopFloorCorridor::Init() {
  Corridor::Init();
  movement_ = playerCharacter->movement.As<MovementControllerRail>();
  // The lists are built once, so a plank added to a group later would not move. The signs match
  // those given to Move in Tick, so a positive gradient offset lengthens a board's way instead of
  // cutting it.
  outsideDownPlanks_ = PlanksOf(outsideDownPlanksGroup, -20);
  outsideUpPlanks_ = PlanksOf(outsideUpPlanksGroup, 20);
  insidePlanks_ = PlanksOf(insidePlanksGroup, -10);
}

TopFloorCorridor::Planks TopFloorCorridor::PlanksOf(const Object& group, float way) {
  Planks planks;
  for (SceneObject* plank : group->Children()) {
    const Quaternion rotation = plank->LocalRotation();
    const Quaternion turned = Quaternion::AngleAxis(Random::Range(-20.0f, 20.0f), {0, 1, 0}) * rotation;
    planks.push_back({plank, plank->Position(), plank->Position() + Vector3(0, way, 0), rotation, turned,
                      Random::Range(5.0f, 10.0f)});
  }
  return planks;
}

void TopFloorCorridor::Tick() {
  if (!movement_) return;
  playerSplineTime_ = movement_->GetPlayerSplineTime();
  const float night = InverseLerp(colorLerpStartTime, colorLerpEndTime, playerSplineTime_);
  const Color dark{0, 0, 0, 1};
  planksMaterial->SetMainColor(Lerp(dark, planksMatEndColor, night));
  stairsMaterial->SetMainColor(Lerp(dark, stairsEndColor, night));
  if (windowRim)
    windowRim->OwnMaterial().SetFloat(
        "_Tint", 1 - InverseLerp(windowRimLerpStartTime, windowRimLerpEndTime, playerSplineTime_));
  // PlankProgress reads playerSplineTime_, so that has to be set before these calls. The inside
  // boards keep their rotation.
  Move(outsideDownPlanks_, -1, true, false);
  Move(outsideUpPlanks_, 1, true, true);
  Move(insidePlanks_, -1, false, false);
  planksHideGroup->SetActive(playerSplineTime_ <= hidePlanksAtTime);
  windowWallHideGroup->SetActive(playerSplineTime_ <= hideWindowWallAtTime);
}

// Tells how far a plank has come along its own stretch of the rail, which starts lerpStepOffset
// later for each index. With 0.3 to 0.5 and an offset of 0.05, plank 2 runs from 0.4 to 0.6 and
// gives 0.5 when the player is at 0.5. The result may be below 0 or above 1.
float TopFloorCorridor::PlankProgress(const Planks& planks, size_t index) const {
  const float delay = lerpStepOffset * static_cast<float>(index), start = Clamp01(lerpStartTime + delay),
              end = Clamp01(lerpEndTime + delay);
  // A large delay can clamp start and end both to 1. Then there is no span to divide by, and the
  // progress jumps at start.
  return end > start                                   ? (playerSplineTime_ - start) / (end - start)
         : planks.empty() || playerSplineTime_ < start ? 0
                                                       : 1;
}

// Boards follow the player's way to and fro.
void TopFloorCorridor::Move(Planks& planks, float gradientDirection, bool turns, bool showsCracks) {
  const float seconds = Time::DeltaTime();
  for (size_t i = 0; i < planks.size(); ++i) {
    PlankData& plank = planks[i];
    float progress = PlankProgress(planks, i);
    // crackOpenAtTime is compared with the plank's own progress, not with the rail: at 0.1 and a
    // span from 0.3 to 0.5 the plank comes loose at 0.32. Until then it is held at its first
    // place.
    const bool cracked = progress >= crackOpenAtTime;
    if (!cracked) progress = 0;
    if (cracked && !plank.particlesSpawned && showsCracks) Crack(*plank.plankTransform);
    // Cleared when the player goes back, so the same plank can burst again. Set after the check
    // above, or nothing would burst at all.
    plank.particlesSpawned = cracked;
    // Spreads the extra way along the row: four planks get the shares 0, 0.25, 0.5 and 0.75, so
    // the last stays short of EndGradientOffset.
    const float further = gradientDirection * Lerp(startGradientOffset, EndGradientOffset,
                                                   static_cast<float>(i) / static_cast<float>(planks.size()));
    const Vector3 goal = Lerp(plank.initPos, plank.targetPos + Vector3(0, further, 0), progress),
                  now = plank.plankTransform->Position();
    // Covers a part of what is left: at 0.02 seconds and a speed of 5, a tenth. So planks slow
    // down near their goal.
    plank.plankTransform->SetPosition(Lerp(now, goal, seconds * plank.lerpSpeed));
    // The turn is done after a third of the way: at a progress of 0.2 its goal is already 0.6 of
    // the full turn.
    if (turns)
      plank.plankTransform->SetLocalRotation(Slerp(
          plank.plankTransform->LocalRotation(), Slerp(plank.initRot, plank.targetRot, Clamp01(3 * progress)),
          Clamp01(seconds * plank.lerpSpeed)));
  }
}

void TopFloorCorridor::Crack(const SceneObject& plank) {
  crackParticlesGroup->SetPosition(plank.Position());
  crackParticlesGroup->SetRotation(plank.Rotation());
  for (const Ref<ParticleSystem>& particles : crackParticles) particles->Play();
}

// --- The star

void TopFloorCorridorFallingStar::Fields(FieldVisitor& f) {
  f("starObject", starObject), f("starTrail", starTrail), f("fallDuration", fallDuration);
  f("fallInterval", fallInterval);
  f("fallDistanceRangeY", fallDistanceRangeY), f("fallDistanceRangeX", fallDistanceRangeX);
  f("trailWidth", trailWidth), f("scaleCurve", scaleCurve);
  f("characterTransform", characterTransform), f("characterRotRange", characterRotRange);
}

void TopFloorCorridorFallingStar::OnStart() {
  starObject->SetActive(false);
  StartRoutine(Fall());
}

Routine TopFloorCorridorFallingStar::Fall() {
  for (;;) {
    co_await Seconds(Utils::Range(fallInterval));
    const float way = Utils::Range(fallDistanceRangeX), duration = Utils::Range(fallDuration);
    // The path is centred sideways: a way of 40 runs from -20 to 20, while y starts at 0 and ends
    // at the drawn value.
    const Vector3 from{-way / 2, 0, 0}, to{way / 2, Utils::Range(fallDistanceRangeY), 0};
    starObject->SetLocalPosition(from);
    starObject->SetActive(true);
    for (float share = 0; share <= 1;) {
      share += Time::DeltaTime() / duration;
      starObject->SetLocalPosition(Lerp(from, to, share));
      starObject->SetLocalScale(scaleCurve(share));
      starTrail->Style().width = scaleCurve(share) * trailWidth;
      co_await NextFrame();
    }
    co_await Seconds(starTrail->Seconds());
    // Half a turn from where the character looks now, give or take characterRotRange. Set after
    // the fall and the trail's lifetime, so it holds for the next star.
    Owner().SetEulerAngles(
        {0, characterTransform->EulerAngles().y + 180 + Utils::Range(characterRotRange), 0});
    starObject->SetActive(false);
  }
}

// --- Moons

void TopFloorCorridorMoonCaseMoon::Fields(FieldVisitor& f) {
  f("moonTransform", moonTransform), f("moonRotY", moonRotY), f("touchPS", touchPS);
  f("initOrbitDots1Speed", orbitDots1.initSpeed);
  f("orbitDots1", orbitDots1.renderer), f("initOrbitDots2Speed", orbitDots2.initSpeed);
  f("orbitDots2", orbitDots2.renderer), f("bobAmount", bobAmount);
  f("bobSpeed", bobSpeed), f("turnAmount", turnAmount), f("touchScaleCurve", touchScaleCurve);
}

// Fills col, which the moon case needs to test touches. The random starts keep several moons from
// bobbing in step.
void TopFloorCorridorMoonCaseMoon::Setup() {
  col = Get<Collider3D>();
  initPos_ = Owner().LocalPosition();
  bobStartOffset_ = Random::Range(0.0f, 10.0f);
  moonTransform->SetLocalEulerAngles({0, moonRotY, 0});
  for (const Dots& dots : {orbitDots1, orbitDots2})
    dots.renderer->Owner().Rotate({0, Random::Range(0.0f, 360.0f), 0});
}

// The height is worked out from initPos_ anew, so it cannot drift. With 0.08 and 1.5 one bob takes
// about 4.2 seconds.
void TopFloorCorridorMoonCaseMoon::Tick() {
  Owner().SetLocalPosition(
      initPos_ +
      Vector3(0, bobAmount * std::sin((static_cast<float>(Time::Now()) + bobStartOffset_) * bobSpeed), 0));
  orbitDots1.Turn();
  orbitDots2.Turn();
}

// Slows the dots after a touch: from 200 degrees a second to 10, at 40 less each second, takes
// 4.75 seconds. The second set takes as long by default, from 300 to 15 at 60.
void TopFloorCorridorMoonCaseMoon::Dots::Turn() {
  speed = std::max(initSpeed, speed - slowing * Time::DeltaTime());
  // Goes from 0 right after a touch to 1 at rest; at a speed of 105 and an initSpeed of 10 it is
  // 0.5. initSpeed must not be 0, or the span is 0.
  renderer->OwnMaterial().SetFloat("_Progress",
                                   1 - Clamp01((speed - initSpeed) / (initSpeed * 20 - initSpeed)));
  renderer->Owner().Rotate({0, -speed * Time::DeltaTime(), 0});
}

void TopFloorCorridorMoonCaseMoon::TouchFeedback() {
  for (Dots* dots : {&orbitDots1, &orbitDots2}) dots->speed = 20 * dots->initSpeed;
  touchPS->Owner().SetPosition(Owner().Position());
  touchPS->Emit(1);
  bounce_.Stop();
  bounce_ = StartRoutine(Bounce());
}

Routine TopFloorCorridorMoonCaseMoon::Bounce() {
  for (float t = 0; t <= 1; t += Time::DeltaTime()) {
    moonTransform->SetLocalScale(touchScaleCurve(t));
    co_await NextFrame();
  }
  // The loop may stop at a t just short of 1, so the end value is set by itself.
  moonTransform->SetLocalScale(touchScaleCurve(1));
}

void TopFloorCorridorMoonCaseMoon::TurnToPhase(const Curve& curve) {
  turn_.Stop();
  turn_ = StartRoutine(Turn(curve));
}

// The curve is taken by value, since the routine outlives the call that starts it. Starting from
// the present rotation lets a turn that was cut short go on without a jump.
Routine TopFloorCorridorMoonCaseMoon::Turn(Curve curve) {
  const Quaternion from = moonTransform->LocalRotation(), to = Quaternion::Euler(0, moonRotY, 0);
  for (float t = 0; t < 1;) {
    t = Clamp01(t + Time::DeltaTime() / 0.3f);
    moonTransform->SetLocalRotation(Slerp(from, to, curve(t)));
    co_await NextFrame();
  }
}

void TopFloorCorridorMoonCase::Fields(FieldVisitor& f) {
  f("playerTransform", playerTransform), f("moonRotCurve", moonRotCurve), f("moons", moons);
  f("skyMoonGroup", skyMoonGroup), f("skyMoonTurnObject", skyMoonTurnObject);
}

void TopFloorCorridorMoonCase::Setup() {
  Toolkit::RoradeVoriz::Instance()->AddTouchDelegate({this, &TopFloorCorridorMoonCase::OnTouch},
                                                     STTouchPriority::CORRIDOR_OBJECT);
}

// They look at the player from the side on which their face is.
void TopFloorCorridorMoonCase::Tick() {
  const Vector3 player = playerTransform->Position();
  for (const Ref<TopFloorCorridorMoonCaseMoon>& moon : moons) {
    const Vector3 place = moon->Owner().Position();
    // Height is left out, so the moons turn but do not tilt. Their phase is kept elsewhere, in the
    // local rotation of moonTransform.
    moon->Owner().SetRotation(Quaternion::LookRotation({player.x - place.x, 0, player.z - place.z}) *
                              Quaternion::Euler(0, -90, 0));
  }
  skyMoonGroup->LookAt(player);
}

void TopFloorCorridorMoonCase::OnTouch(const Toolkit::TouchList& touches) {
  for (STTouch* touch : touches) {
    if (touch->State != STTouchState::Press || touch->Used) continue;
    auto touched = std::ranges::find_if(
        moons, [&](const Ref<TopFloorCorridorMoonCaseMoon>& moon) { return IsTouched(*moon->col, *touch); });
    if (touched == moons.end()) continue;
    OnMoonTouch(**touched);
    AudioManager::PlayEffect(Sound(&TopFloorCorridorAudioHub::moonCaseTouch), touch);
  }
}

void TopFloorCorridorMoonCase::OnMoonTouch(TopFloorCorridorMoonCaseMoon& touched) {
  touched.TouchFeedback();
  // All goals change at once, before the moons start one by one. After two quick touches, a moon
  // that had not started yet turns 90 degrees in one go with the default turnAmount.
  for (const Ref<TopFloorCorridorMoonCaseMoon>& moon : moons) moon->moonRotY -= moon->turnAmount;
  turning_.Stop();
  turning_ = StartRoutine(TurnMoons());
  // Fixed at 45 degrees and not eased, so it keeps pace with the moons while their turnAmount is
  // 45 too.
  skyMoonTurnObject->Rotate({0, -45, 0});
}

// A turn takes 0.3 seconds but the next starts after 0.2, so neighbours overlap: three moons are
// done after about 0.7 seconds.
Routine TopFloorCorridorMoonCase::TurnMoons() {
  for (size_t i = 0; i < moons.size(); ++i) {
    moons[i]->TurnToPhase(moonRotCurve);
    co_await Seconds(0.2f);
  }
}

// --- Constellations

void TopFloorCorridorStarConstellation::Fields(FieldVisitor& f) {
  f("touchPS", touchPS), f("constellations", constellations), f("lineWidth", lineWidth);
  f("starsRotSpeedRange", starsRotSpeedRange), f("isVisible", isVisible);
}

void TopFloorCorridorStarConstellation::Setup() {
  SetupStars();
  Toolkit::RoradeVoriz::Instance()->AddTouchDelegate({this, &TopFloorCorridorStarConstellation::OnTouch},
                                                     STTouchPriority::CORRIDOR_DOOR + 1);
}

// Meant to run once, as it appends to starsRotSpeed, and Tick relies on speed i belonging to star
// i. The order of stars is the order in which the line joins them.
void TopFloorCorridorStarConstellation::SetupStars() {
  for (Constellation& constellation : constellations) {
    std::vector<Vector3> line;
    for (const Ref<SceneObject>& star : constellation.stars) {
      line.push_back(star->Position());
      star->Rotate({0, 0, Random::Range(0.0f, 360.0f)});
      constellation.starsRotSpeed.push_back(Utils::Range(starsRotSpeedRange));
    }
    constellation.lineRenderer->SetPositions(std::move(line));
    constellation.lineRenderer->Style().width = isVisible ? lineWidth : 0;
  }
  starColliders_ = Owner().GetAllBelow<Collider3D>();
}

void TopFloorCorridorStarConstellation::Tick() {
  for (const Constellation& constellation : constellations)
    for (size_t i = 0; i < constellation.stars.size(); ++i)
      constellation.stars[i]->Rotate({0, 0, constellation.starsRotSpeed[i] * Time::DeltaTime()});
}

void TopFloorCorridorStarConstellation::OnTouch(const Toolkit::TouchList& touches) {
  for (const STTouch* touch : touches) {
    if (touch->State != STTouchState::Press || touch->Used) continue;
    auto star = std::ranges::find_if(
        starColliders_, [&](const Ref<Collider3D>& collider) { return IsTouched(*collider, *touch); });
    if (star == starColliders_.end()) continue;
    touchPS->Owner().SetPosition((*star)->GetBounds().center - Vector3(0, 0, 0.2f));
    touchPS->Play();
    isVisible = !isVisible;
    fade_.Stop();
    fade_ = StartRoutine(FadeLines(isVisible ? lineWidth : 0));
    AudioManager::PlayEffect(Sound(&TopFloorCorridorAudioHub::starSignTouch), touch);
    // One star per call is enough: a second finger would flip isVisible straight back.
    return;
  }
}

// Starts from the widths of this moment, so a touch in mid-fade turns it round without a jump:
// from 0.5 back to 1, again in 0.3 seconds.
Routine TopFloorCorridorStarConstellation::FadeLines(float width) {
  std::vector<float> from;
  for (Constellation& constellation : constellations)
    from.push_back(constellation.lineRenderer->Style().width);
  for (float t = 0; t < 1;) {
    t = Clamp01(t + Time::DeltaTime() / 0.3f);
    for (size_t i = 0; i < from.size(); ++i)
      constellations[i].lineRenderer->Style().width = Lerp(from[i], width, t);
    co_await NextFrame();
  }
}

// --- The star scope

void TopFloorCorridorStarScope::Fields(FieldVisitor& f) {
  f("tiltTransform", tiltTransform), f("tiltCurve", tiltCurve), f("tiltAxis", tiltAxis);
  f("tiltRotX", tiltRotX);
}

void TopFloorCorridorStarScope::Setup() {
  col_ = Get<Collider3D>();
  Toolkit::RoradeVoriz::Instance()->AddTouchDelegate({this, &TopFloorCorridorStarScope::OnTouch},
                                                     STTouchPriority::CORRIDOR_DOOR + 1);
}

void TopFloorCorridorStarScope::OnTouch(const Toolkit::TouchList& touches) {
  const STTouch* touch = Toolkit::RoradeVoriz::FilterTouch(
      touches, STTouchState::Press, [this](const STTouch& t) { return IsTouched(*col_, t); });
  if (!touch || tiltRotX.empty()) return;
  // The empty list was turned away above, or this would divide by zero. The count starts at 0, so
  // three angles come in the order 1, 2, 0.
  currentTiltIndex_ = (currentTiltIndex_ + 1) % tiltRotX.size();
  AudioManager::PlayEffect(currentTiltIndex_ % 2 ? Sound(&TopFloorCorridorAudioHub::starScopeUp)
                                                 : Sound(&TopFloorCorridorAudioHub::starScopeDown),
                           touch);
  tilt_.Stop();
  tilt_ = StartRoutine(Tilt(tiltRotX[currentTiltIndex_]));
}

// Takes about a second. The goal is built from tiltAxis alone, so it replaces any other local
// rotation tiltTransform had.
Routine TopFloorCorridorStarScope::Tilt(float degrees) {
  const Quaternion from = tiltTransform->LocalRotation(), to = Quaternion::AngleAxis(degrees, tiltAxis);
  for (float t = 0; t <= 1;) {
    t += Time::DeltaTime();
    tiltTransform->SetLocalRotation(Slerp(from, to, tiltCurve(t)));
    co_await NextFrame();
  }
}

}  // namespace Creakhall
