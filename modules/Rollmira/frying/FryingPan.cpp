/*
 * Turns touches, bumps and the fire level into the motion of the pan, and that motion into pushes
 * on the food. FryingTool shares out touches between knob and pan; the pan's touch handlers only
 * set targets and timers, which Tick feeds through springs and curves to place the graphics.
 * FixedTick reads the resulting tilt and speed to push the food, while OnStationUpdate cooks it
 * and sends what stays outside to the tray. The press, release and impact timers count up from 0
 * and are -1 when idle. The sound controller keeps its own levels and plays its loops from
 * OnLateFrame.
 */
#include "modules/Rollmira/frying/FryingPan.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "modules/Rollmira/food/Food.h"
#include "modules/Rollmira/food/FoodManager.h"
#include "modules/Rollmira/frying/FryingPanFireKnob.h"
#include "modules/Rollmira/frying/FryingTool.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Hubs.h"
#include "modules/Rollmira/game/Utils.h"
#include "modules/Rollmira/plating/PlatingStation.h"
#include "modules/Rollmira/sounds/AudioHub.h"
#include "modules/Rollmira/sounds/PlayAgain.h"
#include "modules/Rollmira/stations/StationManager.h"
#include "modules/Rollmira/tools/ToolManager.h"
#include "modules/Rollmira/tray/Condiment.h"
#include "toolkit/sound/AudioManager.h"

using namespace engine;
using Toolkit::AudioManager;
using Toolkit::STTouch;

namespace Rollmira {

// --- The tool

void FryingTool::Fields(FieldVisitor& f) {
  Tool::Fields(f);
  f("fryingPan", fryingPan), f("fireProperty", fireProperty);
}

// The knob gets the first choice, but only while no finger holds it. It remembers the touch by
// address, and the update and end handlers compare that address to route the same finger. A second
// finger goes to the pan while the knob is held.
void FryingTool::OnTouchStart(STTouch& touch) {
  FryingPanFireKnob& knob = *fryingPan->fireKnob;
  if (!knob.touch && knob.IsInterestedInTouch(touch)) {
    knob.touch = &touch;
    return knob.OnTouchStart(touch);
  }
  fryingPan->OnTouchStart(touch);
}

void FryingTool::OnTouchUpdate(STTouch& touch) {
  if (fryingPan->fireKnob->touch == &touch)
    fryingPan->fireKnob->OnTouchUpdate(touch);
  else
    fryingPan->OnTouchUpdate(touch);
}

void FryingTool::OnTouchEnd(STTouch& touch) {
  FryingPanFireKnob& knob = *fryingPan->fireKnob;
  if (knob.touch != &touch) return fryingPan->OnTouchEnd(touch);
  knob.OnTouchEnd(touch);
  // Until this is cleared, OnTouchStart gives each new finger to the pan.
  knob.touch = nullptr;
}

// The fire level scales only the warmth here; amount is passed on as it came. The Warm effect
// grows by 1 per second at level 0 and by 5 at level 1, and its last argument runs from 10 to 20.
// At level 0.5 that makes 3 per second and 15.
void FryingTool::Fry(FoodInstance& food, float amount) const {
  float level = Clamp01(fryingPan->fireKnob->Level());
  food.UpdateCookingState(FoodCookingState::Fried, amount);
  food.AddFoodEffect(FoodEffect::Warm, Time::DeltaTime() * (4 * level + 1), -20, 10 * level + 10);
}

// --- The pan

void FryingPan::Fields(FieldVisitor& f) {
  ToolGUI::Fields(f);
  f("fryingPanGraphics", fryingPanGraphics), f("flames", flames), f("rim", rim), f("heat", heat),
      f("panRadius", panRadius);
  f("panMaxMovementRadius", panMaxMovementRadius), f("audioController", audioController),
      f("fireKnob", fireKnob);
  f("oil", oil), f("butter", butter), f("particles", particles);
}

void FryingPan::Init() {
  // Where the pan is while nobody moves it: food slides there.
  worldPivot_ = SceneObject::Create("World Pivot", fryingPanGraphics->Parent());
  // The pivot shares the graphics' parent and copies their local transform, so both match exactly
  // until the pan first moves.
  worldPivot_->SetLocalPosition(fryingPanGraphics->LocalPosition());
  worldPivot_->SetLocalRotation(fryingPanGraphics->LocalRotation());
  worldPivot_->SetLocalScale(fryingPanGraphics->LocalScale());
  homeRotation_ = fryingPanGraphics->Rotation();
  homePosition_ = center_ = fryingPanGraphics->Position();
  // Both springs start at rest on the centre; otherwise the first Tick would pull the pan in from
  // elsewhere.
  pan_.RestAt(center_);
  touchFollower_.RestAt(center_);
  touchTarget_ = center_;
  panTarget_ = center_;
  // Flames are optional, so their resting size and place are stored only if they exist. TickFlames
  // makes the same check.
  if (flames) {
    flameScale_ = flames->LocalScale();
    flameHome_ = flames->Position();
  }
  InitSubComponent(oil);
  InitSubComponent(butter);
  InitSubComponent(particles);
}

void FryingPan::Setup() {
  ToolGUI::Setup();
  // The tool's touch handlers and Fry use this pointer without a check, so it must be set before
  // either runs.
  TheGame().toolManager->Get<FryingTool>(ToolType::FryingTool)->fryingPan = this;
}

// The level comes from the tool's property, not from the knob, so pan, oil, butter and bubbles all
// follow one value.
float FryingPan::FireLevel() const {
  return TheGame().toolManager->Get<FryingTool>(ToolType::FryingTool)->fireProperty.value;
}

// The knob goes back to the level it had at the last TurnOff, and the butter gets its full life
// again.
void FryingPan::TurnOn() {
  fireKnob->TurnOn();
  butter.Reset();
}
void FryingPan::TurnOff() { fireKnob->TurnOff(); }

// --- Fingers

Vector3 FryingPan::TouchToPos(const STTouch& touch) const {
  // The plane passes through the resting centre and faces along z, so finger positions have the
  // pan's depth and can be subtracted from one another.
  return Utils::OnPlane(touch.ToRay(), {0, 0, 1}, center_);
}

void FryingPan::OnTouchStart(STTouch& touch) {
  // The pan's and the finger's starting places are kept so that the pan later moves by the
  // finger's path and doesn't leap to the fingertip.
  panTarget_ = panAtStart_ = pan_.value;
  touchTarget_ = touchStart_ = TouchToPos(touch);
  // A press that is still playing isn't restarted, and food hops only when a new one begins.
  // Starting a press also cancels a release under way.
  if (pressTime_ < 0) {
    pressTime_ = 0;
    releaseTime_ = -1;
    JumpFoods(pan_.value);
  }
  audioController->FryingPanTouch(touch, true);
}

void FryingPan::OnTouchUpdate(STTouch& touch) {
  touchTarget_ = TouchToPos(touch);
  // This is how far from the centre the pan should be: its offset at the start plus the finger's
  // path. It is cut to 0.9 of the allowed radius. With the default 0.35 the limit is 0.315, so a
  // pull of 0.5 from the centre ends at 0.315 in the same direction.
  Vector2 away = (panAtStart_ + touchTarget_ - touchStart_ - center_).XY();
  float most = 0.9f * panMaxMovementRadius;
  if (away.Length() > most) away = away.Normalized() * most;
  panTarget_ = center_ + Vector3(away);
  audioController->OnFryingPanMove(fryingPanGraphics->Position());
}

void FryingPan::OnTouchEnd(STTouch& touch) {
  // This only marks the release; StepPress lets the press curve finish first. panTarget_ is left
  // alone, so the pan stays where the finger put it.
  releaseTime_ = 0;
  audioController->FryingPanTouch(touch, false);
}

// Food whose graphics are still gliding to their place is left out, so a hop doesn't disturb that
// movement.
void FryingPan::JumpFoods(const Vector3& center) {
  for (const Ref<Food>& food : TheGame().foodManager->sceneFoods)
    if (!food->IsLerpingGraphics()) food->Jump(center);
}

// --- Bumps

// It tips towards what fell into it; a push at its rim only shakes it.
void FryingPan::Impact(const Vector3& position, float strength, bool relativeToPan) {
  constexpr float kPushed = 0.2f;
  // One bump plays at a time; others are dropped until StepImpact sets the timer back to -1.
  if (impactTime_ >= 0) return;
  Vector3 away = position - (relativeToPan ? pan_.value : center_);
  // The axis lies in the pan's plane at right angles to the hit: a hit at (1, 0) from the middle
  // gives the axis (0, -1, 0).
  impactAxis_ = Vector3(away.y, -away.x, 0).Normalized();
  impactOffset_ = PanCurve("fryingPanImpactOffsetFromStrengthCurve").x(strength);
  impactRotation_ = PanCurve("fryingPanImpactRotationFromStrengthCurve").x(strength);
  // Only the turn is cut to a fifth for a push at the rim; the offset keeps its full size.
  if (!relativeToPan) impactRotation_ *= kPushed;
  impactTime_ = 0;
}

void FryingPan::OnFoodCollision(const Contact2D& contact) {
  // The count is checked first because points[0] is read next. The speed of the collision serves
  // as the strength.
  if (contact.count > 0 && TheGame().stationManager->IsAt(StationType::HotPlate))
    Impact(Vector3(contact.points[0].point), contact.relativeVelocity.Length(), false);
}

// Food landing at full strength has its graphics moved over from the still pivot to the pan's own
// transform; weaker landings only tip the pan. The strength grows with the food's area: 0.05 with
// a multiplier of 1 gives 0.5.
void FryingPan::OnFoodImpactOnFloor(SceneFood& sceneFood, float strengthMultiplier) {
  Ref<Food> food = Ref<SceneFood>(&sceneFood).As<Food>();
  // The cast gives null for scene food that isn't a Food, and such food causes no bump.
  if (!food) return;
  if (strengthMultiplier >= 1) food->RemapGraphicsFromTo(worldPivot_, fryingPanGraphics);
  Impact(food->Owner().Position(), food->polygonArea / 0.1f * strengthMultiplier, true);
}

void FryingPan::OnCondimentParticleEnter(const Condiment& condiment, const Vector3& position) {
  // Drops are measured against the resting centre, and those beyond the pan's radius leave no oil,
  // bubble or sound.
  if (Distance(position.XY(), center_.XY()) > panRadius) return;
  particles.EmitParticles(condiment, position);
  oil.IncreaseLiquidAmount(condiment);
  audioController->AddOil();
}

// --- How it moves

Quaternion FryingPan::StepPress(float& height) {
  const Toolkit::CurveTable& curves = *Curves().fryingPan;
  if (pressTime_ >= 0) {
    const Curve &press = curves["fryingPanPressCurve"],
                &lean = curves["fryingPanRotationBasedOnCenterOffsetCurve"];
    pressTime_ += Game::deltaTime;
    Vector3 away = (touchFollower_.value - center_) / panRadius, share = press.Evaluate(pressTime_);
    // An offset along y leans the pan about x, and one along x leans it about z. Offsets are
    // shares of the pan's radius, and the press curve weights each axis by itself.
    pressRotation_ = {lean.x(away.y) * share.x, share.y, lean.y(away.x) * share.z};
    pressOffset_ = curves["fryingPanPressOffsetCurve"].x(pressTime_);
    height += pressOffset_;
    // Smoothing the speed keeps the extra tilt from jerking when the finger changes direction.
    lerpedVelocity_ = Lerp(lerpedVelocity_, pan_.speed, Game::deltaTime * 5);
    // The press ends only when its curve has run out and the finger has left. A quick tap still
    // plays it in full, and a long hold keeps it going.
    if (pressTime_ > press.Duration() && releaseTime_ >= 0) pressTime_ = -1;
    return Quaternion::Euler(pressRotation_) *
           Quaternion::Euler(Utils::SignedLerp(0, 5, -lerpedVelocity_.y * 0.5f), 0,
                             Utils::SignedLerp(0, 5, lerpedVelocity_.x * 0.5f));
  }
  if (releaseTime_ < 0) return {};
  const Curve& release = curves["fryingPanReleaseCurve"];
  releaseTime_ += Game::deltaTime;
  Vector3 share = release.Evaluate(releaseTime_);
  // The release scales the last pressOffset_ and pressRotation_, so both must outlive the press.
  height += pressOffset_ * curves["fryingPanReleaseOffsetCurve"].x(releaseTime_);
  if (releaseTime_ > release.Duration()) releaseTime_ = -1;
  return Quaternion::Euler(Scale(pressRotation_, share));
}

Quaternion FryingPan::StepImpact(float& height) {
  if (impactTime_ < 0) return {};
  const Curve& impact = PanCurve("fryingPanImpactCurve");
  impactTime_ += Game::deltaTime;
  height += PanCurve("fryingPanImpactOffsetCurve").x(impactTime_) * impactOffset_;
  float angle = impact.z(impactTime_) * impactRotation_;
  if (impactTime_ > impact.Duration()) impactTime_ = -1;
  // A hit right in the middle has no direction and so no axis; the pan then moves up or down
  // without tipping.
  return impactAxis_.Length() > 0 ? Quaternion::AngleAxis(angle, impactAxis_) : Quaternion();
}

// The more, the nearer it is.
Quaternion FryingPan::ShakeByFire(Vector3& offset, float height) {
  float strength = PanCurve("fryingPanFireLevelToStrengthCurve").x(FireLevel());
  // The clock itself runs by strength, so a stronger fire shakes the pan faster as well as
  // further.
  fireTime_ += strength * Game::deltaTime;
  float near = PanCurve("fryingPanDistanceToFireStrengthCurve").x(Distance(pan_.value.XY(), center_.XY())) *
               PanCurve("fryingPanVerticalDistanceToFireStrengthCurve").x(std::abs(height));
  float time = PanCurve("fryingPanFireAnimationTimeCurve").x(fireTime_);
  offset = PanCurve("fryingPanFireLevelOffsetCurve").Evaluate(time) * (strength * near);
  return Quaternion::Euler(PanCurve("fryingPanFireLevelRotationCurve").Evaluate(time) * (strength * near));
}

// The order matters. StepPress still reads the pan's speed from the previous frame, StepImpact
// adds to the same height, and ShakeByFire comes last because it needs the new position and the
// whole height to judge the distance to the fire.
void FryingPan::Tick() {
  ToolGUI::Tick();
  touchFollower_.Tick(touchTarget_, Game::clampedSmoothDeltaTime,
                      {.stiffness = 1000, .damping = 50, .maxSpeed = 50});
  float height = 0;  // towards the child
  Quaternion turn = StepPress(height);
  pan_.Tick(panTarget_, Game::clampedSmoothDeltaTime, {.stiffness = 1000, .damping = 50, .maxSpeed = 50});
  Quaternion tipped = StepImpact(height);
  Vector3 shake;
  Quaternion shaken = ShakeByFire(shake, height);
  fryingPanGraphics->SetPosition(
      {pan_.value.x + shake.x, pan_.value.y + shake.y, homePosition_.z - height - shake.z});
  // The rightmost turn applies first. Shake and press are in the pan's own axes and stand right of
  // the home rotation; the bump's axis was computed in world space, so it must stand left of it.
  fryingPanGraphics->SetRotation(tipped * homeRotation_ * turn * shaken);
  TickFlames();
  TickHeat();
}

// They lick out at the side where the pan isn't.
void FryingPan::TickFlames() {
  // The strength trails the fire level, so flames grow and shrink gradually when the knob is
  // turned.
  flameStrength_ = Lerp(flameStrength_, FireLevel(), Game::deltaTime * 2);
  if (!flames) return;
  float wide = PanCurve("fryingPanFireStrengthToFlameWidthCurve").x(flameStrength_);
  float high = PanCurve("fryingPanFireStrengthToFlameLengthCurve").x(flameStrength_);
  // The width wavers by at most 6 percent when the wobble curve gives 1, between 0.94 and 1.06.
  float flicker = 1 + 0.06f * std::sin(Game::time * 23) *
                          PanCurve("fryingPanFireStrengthToFlameWobbleFactorCurve").x(flameStrength_);
  flameDeform_.Tick((center_ - pan_.value).XY(), Game::clampedSmoothDeltaTime,
                    {.stiffness = 100, .damping = 30, .maxSpeed = 5});
  flames->SetPosition(flameHome_ + Vector3(flameDeform_.value * 0.15f));
  flames->SetActive(flameStrength_ > 0.01f);
  flames->SetLocalScale(Scale(flameScale_, {wide * flicker, high, wide * flicker}));
  // The flames turn by 20 degrees a second, a full round in 18 seconds; fmod keeps the angle below
  // 360.
  flames->SetLocalEulerAngles({0, std::fmod(Game::time * 20, 360.f), 0});
}

// The pan itself warms up slowly, most where it is over the fire.
void FryingPan::TickHeat() {
  constexpr float kStrongest = 0.8f, kWithin = 0.4f;
  // This follows the fire at a quarter of the flames' rate.
  lerpedFireValue_ = Lerp(lerpedFireValue_, FireLevel(), Game::deltaTime * 0.5f);
  if (!heat) return;
  SceneObject& spot = heat->Owner();
  // The fixed fire is expressed in the pan's own space, so the glow shifts opposite to the pan's
  // movement. Dropping y keeps it flat on the pan, and the limit keeps it within 0.4 of the
  // middle.
  Vector3 fire = fryingPanGraphics->InverseTransformPoint(center_);
  fire.y = 0;
  if (fire.Length() > kWithin) fire = fire.Normalized() * kWithin;
  spot.SetLocalPosition({fire.x, spot.LocalPosition().y, fire.z});
  heat->SetColor(heat->GetColor().WithAlpha(lerpedFireValue_ * kStrongest));
}

// Food slides down a tilted pan, and is carried along.
void FryingPan::FixedTick() {
  if (!TheGame().stationManager->IsAt(StationType::HotPlate)) return;
  // Taking out the home rotation leaves only the current tilt. A level pan gives (0, 0, -1), so x
  // and y are 0 and nothing slides.
  Vector3 up = fryingPanGraphics->Rotation() * (homeRotation_.Inverse() * Vector3(0, 0, -1));
  auto slide = [](float lean) {
    return PanCurve("fryingPanRotationToSpeedFactorCurve").x(std::abs(lean)) * lean;
  };
  // The pan's speed counts six times. With a step of 0.02 seconds and a level pan, a speed of 0.5
  // adds 0.06 to the food's velocity.
  Vector2 push =
      (Vector2(pan_.speed.x, pan_.speed.y) * 6 + Vector2(slide(up.x), slide(up.y))) * Time::DeltaTime();
  // Food held by a finger or still gliding to its place gets no push, so the slide doesn't work
  // against that movement.
  for (const Ref<Food>& food : TheGame().foodManager->sceneFoods)
    if (!food->IsLerpingGraphics() && !food->dragger)
      food->foodRigidbody->SetVelocity(food->foodRigidbody->Velocity() + push);
  if (butter.butterPhysics->Simulated())
    butter.butterPhysics->SetVelocity(butter.butterPhysics->Velocity() + push);
}

// --- The station

void FryingPan::OnStationStart() {
  // Each food is treated as if it had just landed. All get their graphics remapped, but only one
  // can tip the pan, since Impact ignores the others while a bump plays.
  for (const Ref<Food>& food : TheGame().foodManager->sceneFoods) OnFoodImpactOnFloor(*food, 1);
}

// A few looks in a row must find it outside.
void FryingPan::CheckRim(Food& food) {
  // Food seen for the first time gets an entry with time and count 0.
  RimCheck& check = outOfBounds_[food.foodInstance->instanceID];
  if (food.IsLerping() || food.IsLerpingGraphics() || food.dragger || Game::time - check.time < 0.1f) return;
  check.time = Game::time;
  bool isOutside = Distance(food.polygonCollider->GetBounds().center.XY(), center_.XY()) > panRadius;
  // Looks are at least 0.1 seconds apart. One outside adds 1, one inside takes 1 away, never below
  // 0. The fourth in a row outside sends the food off, after 0.3 seconds at the earliest.
  check.count = std::max(check.count + (isOutside ? 1 : -1), 0);
  if (check.count <= 3) return;
  // Erasing makes the check reference invalid, so it mustn't be used below. It also lets the food
  // start from 0 if it comes back.
  outOfBounds_.erase(food.foodInstance->instanceID);
  TheGame().foodManager->PassFoodToTray(food, TrayPlateType::Temporal);
}

void FryingPan::OnStationUpdate() {
  ToolGUI::OnStationUpdate();
  Ref<FryingTool> tool = TheGame().toolManager->Get<FryingTool>(ToolType::FryingTool);
  // The loop runs over a copy, because CheckRim can hand food to the tray and the list may change
  // meanwhile.
  std::vector<Ref<Food>> foods = TheGame().foodManager->sceneFoods;
  for (const Ref<Food>& food : foods) {
    if (!food) continue;
    tool->Fry(*food->foodInstance, Time::DeltaTime() * 0.2f);
    if (food->dragger) audioController->MoveFood();
    // Held food may pass through the rim. This is set on each update, so the rim stops it again
    // once it is let go.
    Physics2D::IgnoreCollision(*rim, *food->polygonCollider, static_cast<bool>(food->dragger));
    CheckRim(*food);
  }
}

// --- Its sounds

static const FryingSounds& Sounds() { return TheGame().restaurantAudioHub->frying; }

void FryingPanAudioController::FryingPanTouch(const STTouch& touch, bool starts) const {
  AudioManager::PlayEffect(starts ? Sounds().liftPan : Sounds().dropPan, &touch);
}
void FryingPanAudioController::FirePanKnobTouch(const STTouch& touch, bool starts) const {
  AudioManager::PlayEffect(starts ? Sounds().knobTouchStart : Sounds().knobTouchEnd, &touch);
}

void FryingPanAudioController::AddFoodImpact(const Food& food) {
  // Areas above 0.05 count as heavy. An area of 0.03 gives a mass of 0.3, so the light sound is
  // played with 0.45. Each kind keeps its own id.
  float mass = food.polygonArea / 0.1f;
  bool isHeavy = mass > 0.5f;
  PlayAgain(isHeavy ? heavyId_ : lightId_,
            isHeavy ? Sounds().foodDroppedInPanHeavy : Sounds().foodDroppedInPanLight, 0,
            Clamp(1.5f * mass, 0.2f, 1.f));
}

void FryingPanAudioController::SetGasLevel(float level) {
  // Levels from 0 to 1 fall into four steps, 0 to 3, and a click sounds only when the step
  // changes. 0.35 times 3 is 1.05, which is step 1. Higher steps click at another pitch.
  int index = RoundToInt(level * 3);
  gasLevel_ = level;
  if (index == gasIndex_) return;
  gasIndex_ = index;
  AudioManager::PlayEffect(Sounds().knobIntensityLevelClick, -0.4f, 1,
                           Utils::ComputeNotePitch(2 * static_cast<float>(index)));
}

void FryingPanAudioController::OnLateFrame() {
  const StationManager& stations = *TheGame().stationManager;
  // Away from the stove or during a transition no loop is asked for, and the flag is cleared so
  // that the gas start sounds again on the next visit.
  if (!stations.IsAt(StationType::HotPlate) || stations.IsTransitioning()) {
    wasThere_ = false;
    return;
  }
  if (!std::exchange(wasThere_, true)) AudioManager::PlayEffect(Sounds().gasStart);
  float seconds = Time::DeltaTime();
  gas_.resize(Sounds().gasLoops.size());
  if (!gas_.empty()) {
    // The step is capped by the number of loops; the check for an empty list keeps the subtraction
    // from wrapping round.
    size_t index = std::min(static_cast<size_t>(gasIndex_), gas_.size() - 1);
    if (gasLevel_ > 0) gas_[index] = AudioManager::PlayLoop(Sounds().gasLoops[index], gas_[index]);
  }
  panVolume_ = Lerp(panVolume_, Clamp(gasLevel_, 0.2f, 1.f), seconds);
  pan_ = AudioManager::PlayLoop(Sounds().fryingPanLoop, pan_, 0.f, panVolume_);
  if (oilTime_ > 0) {
    // The oil timer falls from 1 to 0 in 12 seconds without fire and in 5 at full level.
    oilTime_ -= seconds / Lerp(12, 5, gasLevel_);
    oilVolume_ = Lerp(oilVolume_, Clamp(gasLevel_ * oilTime_, 0.05f, 1.f), 2 * seconds);
    oil_ = AudioManager::PlayLoop(Sounds().oilInPanLoop, oil_, 0.f, oilVolume_);
  }
  PlayFood();
  PlayMove();
}

// New food begins to sizzle half a second after it came.
void FryingPanAudioController::PlayFood() {
  float seconds = Time::DeltaTime();
  int count = static_cast<int>(TheGame().foodManager->sceneFoods.size());
  // More food restarts the wait, and an empty pan ends the sizzle at once.
  if (count > foods_) newFoodTime_ = 0.5f;
  if (count == 0) foodTime_ = 0;
  foods_ = count;
  // The countdown happens inside the condition, so the crossing to 0 is met once per wait and
  // starts the sizzle a single time.
  if (newFoodTime_ > 0 && (newFoodTime_ -= seconds) <= 0 && count > 0) foodTime_ = 1;
  if (foodTime_ <= 0) return;
  foodTime_ -= seconds / Lerp(20, 10, gasLevel_);
  // Each food adds 0.125 to the fire level. At level 0.5 with two foods and a fresh timer the
  // volume heads for 0.75.
  foodVolume_ =
      Lerp(foodVolume_, Clamp((gasLevel_ + static_cast<float>(foods_) * 0.125f) * foodTime_, 0.1f, 1.f),
           2 * seconds);
  food_ = AudioManager::PlayLoop(Sounds().foodInPanLoop, food_, 0.f, Clamp01(foodVolume_));
}

void FryingPanAudioController::PlayMove() {
  // The speed is the path since the last frame times 100, not per second: 0.01 gives 1, which is
  // already the full volume.
  float speed = Distance(panPosition_, panBefore_) * 100;
  panBefore_ = panPosition_;
  if (speed <= 0.1f) {
    moveVolume_ = std::max(moveVolume_ - 2 * Time::DeltaTime(), 0.f);
    return;
  }
  moveVolume_ = Lerp(moveVolume_, std::min(speed, 1.f), 10 * Time::DeltaTime());
  move_ = AudioManager::PlayLoop(Sounds().panMoveLoop, move_, 0.f, moveVolume_);
  // Moving the pan revives the sizzle, the more so with more food in it.
  if (foods_ > 0) foodTime_ = Clamp01(foodTime_ + speed * static_cast<float>(foods_) * Time::DeltaTime());
}

}  // namespace Rollmira
