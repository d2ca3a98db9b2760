/*
 * Runs a traveller at the table: its clips, gaze, pokes, moving cloth, signs and meals. The parts
 * reach one another through the monster, so a press goes from the touch part to the animator,
 * whose answer decides whether a sound plays. The animator's state tags are the shared gate that
 * the head, the pokes and the orbit reactions consult. A meal needs food on the traveller's plate;
 * it starts the clip, prepares the eyes if they are to fly, and turns the gaze to the food.
 */
#include "modules/Creakhall/topfloor/TopFloorMonster.h"

#include "engine/core/Random.h"
#include "engine/scene/World.h"
#include "modules/Creakhall/topfloor/MagicObjectSelector.h"
#include "modules/Creakhall/topfloor/TopFloorAudioHub.h"

using namespace engine;

namespace Creakhall {

// --- Motion

void TopFloorMonsterAnimator::Setup() {
  animator_ = trans->GetBelow<Animator>();
  idleBreakerTime_ = NextIdleBreak();
}

float TopFloorMonsterAnimator::NextIdleBreak() { return IDLE_BREAKER_WAIT_TIME * (1 + Random::Value()); }

void TopFloorMonsterAnimator::Trigger(const char* name) {
  animator_->ResetTrigger(name);
  animator_->SetTrigger(name);
}

bool TopFloorMonsterAnimator::ReactionPoke() {
  // A state tagged Poking counts too, so a traveller can be poked again while it still reacts to
  // the last poke.
  if (IsEating() || !(IsIdling() || Is("Poking"))) return false;
  Trigger("ReactionPoke");
  return true;
}

void TopFloorMonsterAnimator::ReactionPattern(TopFloorMonsterPatternReactionOption option) {
  animator_->SetInteger("ReactionPatternOption", static_cast<int>(option));
  Trigger("ReactionPattern");
}

void TopFloorMonsterAnimator::ReactionOrbit(TopFloorMonsterOrbitLookDirection lookDirection) {
  if (!IsIdlingHigh()) return;
  animator_->SetBool("ReactionOrbitReverseDirection",
                     lookDirection == TopFloorMonsterOrbitLookDirection::LeftFirst);
  Trigger("ReactionOrbit");
}

void TopFloorMonsterAnimator::StartEating(TopFloorMonsterEatingOption option) {
  // Set at once, since the controller's Eating tag comes only when its clip is reached; otherwise
  // IsEating could be false in between.
  isEating_ = true;
  animator_->SetInteger("EatOption", option == TopFloorMonsterEatingOption::SendOutHat);
  Trigger("StartEating");
}

void TopFloorMonsterAnimator::StopEating() {
  Trigger("StopEating");
  isEating_ = false;
}

void TopFloorMonsterAnimator::Reset() {
  // Drops triggers that were set but not yet used, which could otherwise fire later. isEating_ and
  // IdleLow keep their values.
  for (const char* name : {"StartEating", "StopEating", "IdleBreaker", "ReactionPoke", "ReactionObject",
                           "ReactionPattern", "ReactionOrbit", "OpeningSequence"})
    animator_->ResetTrigger(name);
  animator_->SetInteger("EatOption", 0);
  animator_->SetInteger("IdleBreakerOption", 0);
  animator_->SetBool("ReactionOrbitReverseDirection", false);
}

void TopFloorMonsterAnimator::Tick() {
  // The test short-circuits, so the countdown stands still while the traveller is busy and goes on
  // from there when it idles again.
  if (!IsIdling() || (idleBreakerTime_ -= Time::DeltaTime()) > 0) return;
  idleBreakerTime_ = NextIdleBreak();
  animator_->SetInteger("IdleBreakerOption", Random::Range(0, NUMB_IDLE_BREAK));
  Trigger("IdleBreaker");
}

// --- The head

void TopFloorMonsterHead::Fields(FieldVisitor& f) {
  HeadTurner::Fields(f);
  f("idleBobbingCurve", idleBobbingCurve), f("lookAtTargetSpeed", lookAtTargetSpeed);
}

void TopFloorMonsterHead::Setup() {
  SetupTurner();
  targetLookAt = TopFloor::Here().magicObjectSelector->graphicsPivot;
  lookAtTarget_ = Game::Instance()->mainCamera->Owner().Position();
  // LateTick overwrites maxAngleRotation, so the configured value is kept here to return to after
  // the greeting.
  maxAngle_ = maxAngleRotation;
}

// On top of what its clips do, and only while it has nothing else to do. First it looks at who comes in.
void TopFloorMonsterHead::LateTick() {
  static constexpr float kGreets = 3;  // seconds
  const float seconds = Time::DeltaTime();
  // Eases towards 1 while idling and towards 0 otherwise: at 60 frames a second a sixth of the gap
  // closes per frame. Clamp01 keeps a long frame from overshooting.
  proceduralWeight_ = Lerp(proceduralWeight_, monster->animator.IsIdling() ? 1 : 0, Clamp01(10 * seconds));
  Vector3 place = lookAtTarget_;
  if (Time::SinceSceneLoad() < kGreets) {
    place = Game::Instance()->mainCamera->Owner().Position();
    maxAngleRotation = 30;
  } else {
    if (targetLookAt) place = targetLookAt->Position();
    maxAngleRotation = Lerp(maxAngleRotation, maxAngle_, Clamp01(5 * seconds));
  }
  lookAtTarget_ = Lerp(lookAtTarget_, place, Clamp01(seconds * lookAtTargetSpeed));
  Turn(lookAtTarget_, proceduralWeight_);
  const float bob = idleBobbingCurve(static_cast<float>(Time::Now())) * proceduralWeight_;
  // Multiplied onto the neck's present rotation, so it counts on the neck being posed anew before
  // each call; otherwise the bob would add up.
  neckTransform->SetLocalRotation(neckTransform->LocalRotation() * Quaternion::AngleAxis(bob, {1, 0, 0}));
}

// --- Fingers

void TopFloorMonsterTouch::Setup() {
  Toolkit::RoradeVoriz::Instance()->AddTouchDelegate({this, &TopFloorMonsterTouch::OnTouch},
                                                     STTouchPriority::TOP_FLOOR_MONSTER);
}

void TopFloorMonsterTouch::OnTouch(const Toolkit::TouchList& touches) {
  float distance;
  const Bounds bounds = monster->monsterCollider->GetBounds();
  // The press is tested against the collider's bounds, not its exact shape. Raycast wants a place
  // for the distance, which is not needed here.
  const Toolkit::STTouch* touch = Toolkit::RoradeVoriz::FilterTouch(
      touches, Toolkit::STTouchState::Press,
      [&](const Toolkit::STTouch& t) { return bounds.Raycast(t.ToRay(), distance); });
  if (touch && monster->animator.ReactionPoke())
    AudioManager::PlayEffect(Sound(&TopFloorAudioHub::traveler_pokeEffect), touch);
}

// --- Its cloth

void TopFloorMonsterRenderer::Tick() {
  time_ += 0.25f * Time::DeltaTime();
  // The offset wraps at 1, so one round takes four seconds and the value stays small.
  SetClothFloat("_UVOffset", std::fmod(time_, 1.0f));
}

// --- Signs

void TopFloorMonsterPatterns::Pattern::SetPatternFade(float fade) {
  // An active sign thus means a visible one, which ShowPattern uses to choose between appearing
  // and blinking.
  sign->SetActive(fade > 0.01f);
  look.SetAlpha(fade);
}

void TopFloorMonsterPatterns::Setup() {
  appearPatternParticles_ =
      Instantiate(&TopFloor::Here().particlesHub->patternAppearParticlesTemplate->Owner())
          ->Get<ParticleSystem>();
  for (Pattern& pattern : patterns) pattern.look.SetUp(*pattern.sign);
}

void TopFloorMonsterPatterns::LateSetup() {
  for (Pattern& pattern : patterns)
    pattern.SetPatternFade(TopFloorSaveDataController::IsObjectCompleted(pattern.magicObjectType) ? 1 : 0);
}

// One that is there already blinks.
void TopFloorMonsterPatterns::ShowPattern(MagicObjectType type) {
  const auto found = std::ranges::find(patterns, type, &Pattern::magicObjectType);
  if (found == patterns.end()) return;
  shown_ = &*found;
  blinks_ = found->sign->ActiveSelf();
  // Below zero the clock counts off the delay: with 1 second it runs from -1 up to the curve's
  // start at 0.
  time_ = -startAnimatingDelay;
  TopFloorParticlesHub::PlayAt(appearPatternParticles_, found->sign->Position());
  monster->animator.ReactionPattern(found->patternReactionOption);
}

void TopFloorMonsterPatterns::Tick() {
  if (!shown_) return;
  time_ += Time::DeltaTime();
  const Curve& curve = blinks_ ? patternBlinkCurve : patternAppearCurve;
  shown_->SetPatternFade(curve(time_));
  if (time_ >= curve.Duration()) shown_ = nullptr;
}

// --- A traveller

void TopFloorMonster::Fields(FieldVisitor& f) {
  f("head", head), f("eyes", eyes), f("patterns", patterns), f("monsterRenderer", monsterRenderer);
  f("plateTarget", plateTarget), f("orbitTransform", orbitTransform), f("orbitRadius", orbitRadius);
  f("foodTargetAnimatedTransform", foodTargetAnimatedTransform);
  f.Operation("PopEyesOut", this, &TopFloorMonster::PopEyesOut);
}

void TopFloorMonster::Init() {
  InitSubComponent(head);
  InitSubComponent(eyes);
  InitSubComponent(touch);
  InitSubComponent(monsterRenderer);
  InitSubComponent(animator);
  InitSubComponent(patterns);
}

void TopFloorMonster::Setup() {
  monsterCollider = Get<Collider3D>();
  plate_ = TopFloor::Here().plateManager->GetPlate(plateTarget);
}

void TopFloorMonster::OnOrbitStart(TopFloorOrbitObject& object) {
  static constexpr float kOrbitLookMinTime = 20;
  // The counter starts at 3, so the third orbiter is the first that can get a look. During the
  // first 20 seconds it may fall to 0 or below, and then the next orbiter after that time gets it.
  if (--orbitCounter_ > 0 || Time::SinceSceneLoad() < kOrbitLookMinTime) return;
  animator.ReactionOrbit(RoundToInt(object.GetCurrentDir()) == 1
                             ? TopFloorMonsterOrbitLookDirection::RightFirst
                             : TopFloorMonsterOrbitLookDirection::LeftFirst);
  // Drawn anew even if the animator ignored the reaction because the traveller was not idling
  // high.
  orbitCounter_ = Random::Range(3, 7);
}

void TopFloorMonster::StartEating(TopFloorMonsterEatingOption eatingOption) {
  ITopFloorPlateObject* food = plate_->GetPlateObject();
  // An empty plate means no meal: the clip, the eyes and the gaze stay as they are.
  if (!food) return;
  SceneObject& pivot = food->GetAnimatedTransform();
  foodTargetAnimatedTransform->SetPosition(pivot.Position());
  animator.StartEating(eatingOption);
  eyesOut_ = eatingOption == TopFloorMonsterEatingOption::SendOutEyes;
  if (eyesOut_) eyes.StartEating(pivot, food->GetEyesPivotTransform());
  head.targetLookAt = &pivot;
}

void TopFloorMonster::StopEating() {
  head.targetLookAt = TopFloor::Here().magicObjectSelector->graphicsPivot;
  // After a meal with flying eyes they are called back first, and their LateTick stops the
  // animator once they are home. The exchange clears the flag for the next meal.
  std::exchange(eyesOut_, false) ? eyes.StopEating() : animator.StopEating();
}

void TopFloorMonster::ShowPattern() {
  if (Ref<TopFloorMagicObject> solved = TopFloor::Here().magicObjectSelector->GetSelectedObject())
    patterns.ShowPattern(solved->magicObjectType);
}

}  // namespace Creakhall
