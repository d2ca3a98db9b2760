#include "modules/Creakhall/topfloor/TopFloorMonster.h"

#include "engine/core/Random.h"
#include "modules/Creakhall/topfloor/MagicObjectSelector.h"
#include "modules/Creakhall/topfloor/TopFloorAudioHub.h"

using namespace engine;

namespace Creakhall {

// --- Motion

void TopFloorMonsterAnimator::Setup() {
  animator_ = trans->GetBelow<Animator>();
  _idleBreakerTime = Random::Range(40.0f, 80.0f);
}

void TopFloorMonsterAnimator::Trigger(const char* name) {
  animator_->ResetTrigger(name);
  animator_->SetTrigger(name);
}

void TopFloorMonsterAnimator::ReactionPoke() {
  if (!IsEating() && (IsIdling() || Is("Poking"))) Trigger("ReactionPoke");
}

void TopFloorMonsterAnimator::ReactionPattern(TopFloorMonsterPatternReactionOption option) {
  animator_->SetInteger("ReactionPatternOption", static_cast<int>(option));
  Trigger("ReactionPattern");
}

void TopFloorMonsterAnimator::ReactionOrbit(bool reverseDirection) {
  if (!Is("IdlingHigh")) return;
  animator_->SetBool("ReactionOrbitReverseDirection", reverseDirection);
  Trigger("ReactionOrbit");
}

void TopFloorMonsterAnimator::StartEating(TopFloorMonsterEatingOption option) {
  _isEating = true;
  animator_->SetInteger("EatOption", option == TopFloorMonsterEatingOption::SendOutHat);
  Trigger("StartEating");
}

void TopFloorMonsterAnimator::StopEating() {
  Trigger("StopEating");
  _isEating = false;
}

void TopFloorMonsterAnimator::Reset() {
  for (const char* name : {"StartEating", "StopEating", "IdleBreaker", "ReactionPoke", "ReactionObject",
                           "ReactionPattern", "ReactionOrbit", "OpeningSequence"})
    animator_->ResetTrigger(name);
  animator_->SetInteger("EatOption", 0);
  animator_->SetInteger("IdleBreakerOption", 0);
  animator_->SetBool("ReactionOrbitReverseDirection", false);
}

void TopFloorMonsterAnimator::Tick() {
  if (!IsIdling() || (_idleBreakerTime -= Time::DeltaTime()) > 0) return;
  _idleBreakerTime = Random::Range(40.0f, 80.0f);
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
  _lookAtTarget = Game::Instance()->mainCamera->Owner().Position();  // first at who comes in
}

// On top of what its clips do, and only while it has nothing else to do.
void TopFloorMonsterHead::LateTick() {
  const float seconds = Time::DeltaTime();
  _proceduralWeight = Lerp(_proceduralWeight, monster->animator.IsIdling() ? 1 : 0, Clamp01(10 * seconds));
  if (targetLookAt && Time::SinceSceneLoad() > 3)
    _lookAtTarget = Lerp(_lookAtTarget, targetLookAt->Position(), Clamp01(seconds * lookAtTargetSpeed));
  Turn(_lookAtTarget, _proceduralWeight);
  const float bob = idleBobbingCurve(static_cast<float>(Time::Now())) * _proceduralWeight;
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
  const Toolkit::STTouch* touch = Toolkit::RoradeVoriz::FilterTouch(
      touches, Toolkit::STTouchState::Press,
      [&](const Toolkit::STTouch& t) { return bounds.Raycast(t.ToRay(), distance); });
  if (!touch || monster->animator.IsEating()) return;
  monster->animator.ReactionPoke();
  AudioManager::PlayEffect(Sound(&TopFloorAudioHub::traveler_pokeEffect), touch);
}

// --- Its cloth

void TopFloorMonsterRenderer::Tick() {
  _time += 0.25f * Time::DeltaTime();
  SetClothFloat("_UVOffset", std::fmod(_time, 1.0f));
}

// --- Signs

void TopFloorMonsterPatterns::LateSetup() {
  for (const Pattern& pattern : patterns)
    pattern.sign->SetActive(TopFloorSaveDataController::IsObjectCompleted(pattern.magicObjectType));
}

// One that is there already blinks.
void TopFloorMonsterPatterns::ShowPattern(MagicObjectType type) {
  const auto found = std::ranges::find(patterns, type, &Pattern::magicObjectType);
  if (found == patterns.end()) return;
  shown_ = &*found;
  blinks_ = found->sign->ActiveSelf();
  time_ = -startAnimatingDelay;
  monster->animator.ReactionPattern(found->patternReactionOption);
}

void TopFloorMonsterPatterns::Tick() {
  if (!shown_) return;
  const float before = std::exchange(time_, time_ + Time::DeltaTime());
  if (time_ < 0) return;
  const Ref<SceneObject>& sign = shown_->sign;
  if (before < 0) {
    sign->SetActive(true);
    TopFloorParticlesHub::PlayAt(TopFloor::Here().particlesHub->patternAppearParticles, sign->Position());
  }
  const Curve& curve = blinks_ ? patternBlinkCurve : patternAppearCurve;
  sign->SetLocalScale(std::max(0.001f, curve(time_)));
  if (time_ >= curve.Duration()) shown_ = nullptr;
}

// --- A traveller

void TopFloorMonster::Fields(FieldVisitor& f) {
  f("head", head), f("eyes", eyes), f("patterns", patterns), f("monsterRenderer", monsterRenderer);
  f("plate", plate), f("orbitTransform", orbitTransform), f("orbitRadius", orbitRadius);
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

void TopFloorMonster::Setup() { monsterCollider = Get<Collider3D>(); }

void TopFloorMonster::OnOrbitStart(TopFloorOrbitObject& object) {
  static constexpr float kOrbitLookMinTime = 20;
  if (--_orbitCounter > 0 || Time::SinceSceneLoad() < kOrbitLookMinTime) return;
  animator.ReactionOrbit(RoundToInt(object.GetCurrentDir()) != 1);
  _orbitCounter = Random::Range(3, 7);
}

void TopFloorMonster::StartEating(TopFloorMonsterEatingOption eatingOption) {
  ITopFloorPlateObject* food = plate->GetPlateObject();
  if (!food) return;
  SceneObject& pivot = food->GetAnimatedTransform();
  foodTargetAnimatedTransform->SetPosition(pivot.Position());
  animator.StartEating(eatingOption);
  _eyesOut = eatingOption == TopFloorMonsterEatingOption::SendOutEyes;
  if (_eyesOut) eyes.StartEating(pivot, food->GetEyesPivotTransform());
  head.targetLookAt = &pivot;
}

void TopFloorMonster::StopEating() {
  head.targetLookAt = TopFloor::Here().magicObjectSelector->graphicsPivot;
  std::exchange(_eyesOut, false) ? eyes.StopEating() : animator.StopEating();
}

void TopFloorMonster::ShowPattern() {
  if (Ref<TopFloorMagicObject> solved = TopFloor::Here().magicObjectSelector->GetSelectedObject())
    patterns.ShowPattern(solved->magicObjectType);
}

}  // namespace Creakhall
