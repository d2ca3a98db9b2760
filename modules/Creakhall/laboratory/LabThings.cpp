/*
 * Moves the things a finger takes from the table, until they are mixed or broken. A container
 * draws them from its pool, sets them at its positions and gives a pressed one to the touch. From
 * then on the thing runs itself through _state: dragged, falling, and into the flask once it is
 * over the opening. Ingredients sink and vials pour, each by its own GoingInsideFlaskTick; mixed
 * or broken, the thing goes back to its container's pool. A container takes no touches until
 * PlayIntro.
 */
#include "modules/Creakhall/laboratory/LabThings.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "modules/Creakhall/laboratory/LabAudioHub.h"
#include "modules/Creakhall/laboratory/Laboratory.h"
#include "modules/Creakhall/utils/Utils.h"
#include "toolkit/touch/RoradeVoriz.h"

using namespace engine;

namespace Creakhall {

static constexpr float kGravity = 16, kTableHalf = 6.9f;

// --- Anything that is taken

void LabThing::Fields(FieldVisitor& f) {
  f("mixItem", mixItem), f("takeEffect", takeEffect), f("throwEffect", throwEffect);
  f("breakEffect", breakEffect);
}

Flask& LabThing::TheFlask() { return *Laboratory::Here().mainFlask; }

void LabThing::WaitAt(SceneObject& place) {
  _state = State::Waiting;
  Owner().SetParent(&place);
  Owner().SetLocalPosition({});
  Owner().SetLocalRotation({});
  Owner().SetActive(true);
}

void LabThing::PrepareForRecycle() {
  touch_ = nullptr;
  _retainCount = 0;
  shadow_.Drop();
  Owner().SetActive(false);
}

void LabThing::StartDragging(STTouch& touch) {
  touch_ = &touch;
  _state = State::Dragging;
  velocity_ = {};
  Owner().SetParent(nullptr);
  Owner().SetLocalScale(1);
  Laboratory::Here().draggedThing = this;
  AudioManager::PlayEffect(takeEffect, &touch);
}

void LabThing::Tick() {
  const float seconds = Time::DeltaTime();
  // Drag divides by the seconds, so a frame without time must not get there.
  if (_state == State::Waiting || seconds <= 0) return;
  shadow_.Tick(Owner(), {0.8f, 0.01f, 0.8f}, Laboratory::Here().tableTransform->Position().y + 0.02f);
  if (_state == State::Dragging) Drag(seconds);
  if (_state == State::Falling) Fall(seconds);
  if (_state == State::GoingInsideFlask) return GoingInsideFlaskTick(seconds);
  // Fall may just have broken it and sent it back to the pool; then the flask must not take it.
  if (_state == State::Waiting || !WantsIntoFlask()) return;
  // The push upwards also keeps it from being caught again at once: WantsIntoFlask refuses what
  // rises at 0.5 or more, and from 6, with a gravity of 16, that lasts about 0.34 s.
  if (!TheFlask().CanBeFilled()) {  // it is blown away
    touch_ = nullptr;
    _state = State::Falling;
    velocity_ = {Random::Range(-3.0f, 3.0f), Random::Range(6.0f, 8.0f), -1};
    return;
  }
  touch_ = nullptr;
  _state = State::GoingInsideFlask;
  GoingInsideFlaskStart();
}

bool LabThing::WantsIntoFlask() const {
  return velocity_.y < 0.5f && TheFlask().IsOverOpening(Owner().Position(), 1.15f);
}

// In a plane before the flask, and above the finger.
void LabThing::Drag(float seconds) {
  const Vector3 flask = TheFlask().GetOpening(), before = Owner().Position();
  Vector3 goal = touch_->ScreenPositionAtDepthOnPlane(flask.z - 1.4f) + Vector3(0, 0.35f, 0);
  goal.y = std::max(goal.y, Laboratory::Here().tableTransform->Position().y + 0.4f);
  // Above the opening it moves back from its plane to the depth of the flask, so that it can drop
  // in.
  if (std::abs(goal.x - flask.x) < 1 && goal.y > flask.y) goal.z = flask.z;
  const Vector3 place = Lerp(before, goal, 18 * seconds);
  velocity_ = Lerp(velocity_, (place - before) / seconds, 15 * seconds);
  Owner().SetPosition(place);
  if (touch_->Ended()) Release();
}

void LabThing::Release() {
  // A tenth of a second ahead counts too: at 2.5 beside the flask and 12 per second towards it, it
  // will be at 1.3, which is near.
  const Vector3 flask = TheFlask().GetOpening(), place = Owner().Position(), soon = place + velocity_ * 0.1f;
  const bool isNear = (std::abs(place.x - flask.x) < 1.5f || std::abs(soon.x - flask.x) < 1.5f) &&
                      place.y < flask.y + 1 && velocity_.Length() < 20;
  _state = State::Falling;
  spin_ = Vector3(0, 0, Random::Range(200.0f, 400.0f) * (place.x < flask.x ? -1.0f : 1.0f));
  if (touch_->Tapped() || isNear)
    JumpTo(flask + Vector3(0, 0.1f, 0), isNear ? 0.6f : 0.85f);
  else if (velocity_.Length() > 4)
    AudioManager::PlayEffect(throwEffect, place);
  touch_ = nullptr;
}

void LabThing::JumpTo(const Vector3& goal, float seconds) {
  // The second term makes up for what gravity takes in Fall. To go 1 up in 0.6 s it starts with
  // 1.67 + 4.8 = 6.47; 6.47 * 0.6 less 16 * 0.36 / 2 is 1 again.
  velocity_ = (goal - Owner().Position()) / seconds + Vector3(0, kGravity * seconds / 2, 0);
}

void LabThing::Fall(float seconds) {
  velocity_.y -= kGravity * seconds;
  Owner().SetPosition(Owner().Position() + velocity_ * seconds);
  Owner().Rotate(spin_ * seconds);
  const Laboratory& lab = Laboratory::Here();
  const bool isOverTable = std::abs(Owner().Position().x) < kTableHalf;
  if (Owner().Position().y < (isOverTable ? lab.tableTransform : lab.floorTransform)->Position().y + 0.2f)
    Break();
}

void LabThing::Break() {
  AudioManager::PlayEffect(breakEffect, Owner().Position());
  Laboratory::Here().flaskReactionController->Splash(Owner().Position(), mixItem.color);
  _state = State::Waiting;
  container->RecycleThing(*this);
}

void LabThing::MixIntoFlask() {
  TheFlask().MixItem(mixItem);
  TheFlask().AnimatedFill(Flask::kShareOfItem, mixItem.color);
}

// --- Ingredients

// Down through the neck, until the liquid closes over it.
void LabIngredient::GoingInsideFlaskTick(float seconds) {
  time_ += seconds;
  const Vector3 level = TheFlask().GetLiquidLevelPosition(), place = Owner().Position();
  // The pull goes sideways only; the height falls by its own speed, which grows from 2 to 8 per
  // second in the first half second.
  Vector3 next = Lerp(place, {level.x, place.y, level.z}, 14 * seconds);
  next.y -= (2 + 12 * time_) * seconds;
  Owner().SetPosition(next);
  Owner().Rotate(Vector3(0, 0, 500 * seconds));
  Owner().SetLocalScale(0.75f);
  if (next.y > level.y) return;
  MixIntoFlask();
  _state = State::Waiting;
  container->RecycleThing(*this);
}

// --- Vials

void Vial::Fields(FieldVisitor& f) {
  LabThing::Fields(f);
  f("liquid", liquid), f("stream", stream);
}

void Vial::GoingInsideFlaskStart() {
  time_ = 0;
  from_ = Owner().Position();
  hasMixed_ = false;
}

void Vial::GoingInsideFlaskTick(float seconds) {
  static constexpr float kTurns = 0.35f, kPours = 0.9f, kGoes = 0.3f;
  // It tips until 0.35 s, pours until 1.25 s and shrinks away until 1.55 s. Each share stays at 0
  // before its part and at 1 after it: at 0.8 s it is fully turned, half poured and not gone at
  // all.
  time_ += seconds;
  const float turned = SmoothStep(0, 1, time_ / kTurns), poured = Clamp01((time_ - kTurns) / kPours),
              gone = Clamp01((time_ - kTurns - kPours) / kGoes);
  const float side = from_.x < TheFlask().GetOpening().x ? -1 : 1;
  Owner().SetPosition(
      Lerp(from_, TheFlask().GetOpening() + Vector3(0.55f * side, 1.05f + 2 * gone, 0), turned));
  Owner().SetEulerAngles({0, 0, 135 * side * turned});
  Owner().SetLocalScale(1 - gone);
  liquid->SetLocalScale({1, std::max(0.01f, 1 - poured), 1});
  // The flask gets it once, in the first frame that pours; GoingInsideFlaskStart clears the mark,
  // as vials are used again.
  if (poured > 0 && !std::exchange(hasMixed_, true)) {
    MixIntoFlask();
    stream->main.startColor = GetMixItem().color;
    stream->Play();
  }
  if (poured == 1) stream->Stop();
  if (gone < 1) return;
  liquid->SetLocalScale(1);  // for the next time
  _state = State::Waiting;
  container->RecycleThing(*this);
}

// --- Where they come from

void LabBaseIngredientContainer::Fields(FieldVisitor& f) {
  f("ingredientTemplates", ingredientTemplates), f("startingPositions", startingPositions);
  f("interactionCollider", interactionCollider), f("introEffect", introEffect);
  f("introductionCurve", introductionCurve), f("touchedCurve", touchedCurve);
  f("appearScaleCurve", appearScaleCurve);
}

void LabBaseIngredientContainer::Setup() {
  // Taken before the container is shrunk, as Tick scales the intro from it.
  scale_ = Owner().LocalScale();
  Owner().SetLocalScale(0.001f);
  // The kind is drawn when a thing is made, so it keeps it, like its container, each time the pool
  // hands it out again.
  things_ = std::make_unique<Toolkit::ReusePool<LabThing>>(0, [this] {
    const size_t kind = static_cast<size_t>(Random::Range(0, static_cast<int>(ingredientTemplates.size())));
    Ref<LabThing> thing = Instantiate(ingredientTemplates[kind])->Get<LabThing>();
    thing->container = this;
    return &*thing;
  });
  for (const Ref<SceneObject>& place : startingPositions) positions_.push_back({place, nullptr});
  for (size_t i = 0; i < positions_.size(); ++i) SpawnNew(i);
  Toolkit::RoradeVoriz::Instance()->AddTouchDelegate({this, &LabBaseIngredientContainer::OnTouch},
                                                     STTouchPriority::LAB_CONTAINERS);
}

void LabBaseIngredientContainer::SpawnNew(size_t startingPosition) {
  StartingPosition& position = positions_[startingPosition];
  position.current = &things_->GetRetainedReusable();
  position.appearTime = 0;
  position.current->WaitAt(*position.place);
  position.current->Owner().SetLocalScale(0.001f);
}

void LabBaseIngredientContainer::PlayIntro() {
  introTime_ = 0;
  AudioManager::PlayEffect(introEffect, Owner().Position());
}

void LabBaseIngredientContainer::OnTouch(const Toolkit::TouchList& touches) {
  for (STTouch* touch : touches) {
    if (touch->Used || touch->State != Toolkit::STTouchState::Press || introTime_ < 0) continue;
    StartingPosition* found = FindTouched(*touch);
    if (!found) continue;
    touch->Used = true;
    touchedTime_ = 0;
    found->current->StartDragging(*touch);
    // Cleared before OnPulled, which may put a new thing here at once; the other way round that
    // one would be lost.
    found->current = nullptr;
    OnPulled(static_cast<size_t>(found - positions_.data()));
  }
}

// The one under the finger; of a touched container, any.
LabBaseIngredientContainer::StartingPosition* LabBaseIngredientContainer::FindTouched(const STTouch& touch) {
  // A thing within 0.45 of the ray wins, the first in order. Otherwise a hit on the collider's box
  // gives a random one of those present, and nothing when all places are empty.
  const Ray ray = touch.ToRay();
  std::vector<StartingPosition*> there;
  for (StartingPosition& position : positions_) {
    if (!position.current) continue;
    there.push_back(&position);
    if (Utils::DistanceToRay(position.current->Owner().Position(), ray) < 0.45f) return &position;
  }
  float distance;
  const bool isHit = interactionCollider && interactionCollider->GetBounds().Raycast(ray, distance);
  return isHit && !there.empty()
             ? there[static_cast<size_t>(Random::Range(0, static_cast<int>(there.size())))]
             : nullptr;
}

void LabBaseIngredientContainer::Tick() {
  const float seconds = Time::DeltaTime();
  touchedTime_ += seconds;
  if (introTime_ >= 0) {
    introTime_ += seconds;
    // A squash of -0.12 makes it 0.88 high and 1.06 wide and deep, so it about keeps its volume.
    const float size = std::max(0.001f, introductionCurve(introTime_)), squash = touchedCurve(touchedTime_);
    Owner().SetLocalScale(engine::Scale(scale_, Vector3(1 - squash / 2, 1 + squash, 1 - squash / 2)) * size);
  }
  for (StartingPosition& position : positions_) {
    position.appearTime += seconds;
    if (position.current)
      position.current->Owner().SetLocalScale(std::max(0.001f, appearScaleCurve(position.appearTime)));
  }
}

// --- Arms

void VialSpawner::Fields(FieldVisitor& f) {
  LabBaseIngredientContainer::Fields(f);
  f("arm", arm), f("inOutCurve", inOutCurve);
}

void VialSpawner::Setup() {
  LabBaseIngredientContainer::Setup();
  outPosition_ = arm->LocalPosition();
}

void VialSpawner::OnPulled(size_t) {
  stateTime_ = 0;
  hasNew_ = false;
}

void VialSpawner::Explode(float strength) {
  if (stateTime_ < 0)
    swingSpeed_ += strength * Random::Range(100.0f, 300.0f) * (Random::Value() > 0.5f ? 1 : -1);
}

void VialSpawner::Tick() {
  LabBaseIngredientContainer::Tick();
  // A spring with some drag, which brings the arm back to hanging straight. Long steps would make
  // it overshoot, so a slow frame counts as 1/30 s at most.
  const float seconds = std::min(Time::DeltaTime(), 1 / 30.0f);
  swingSpeed_ += (-swing_ * 60 - swingSpeed_ * 2) * seconds;
  swing_ += swingSpeed_ * seconds;
  arm->SetLocalEulerAngles({0, 0, swing_});
  if (stateTime_ < 0) return;
  const float length = inOutCurve.Duration();
  stateTime_ += Time::DeltaTime();
  // At the turn the arm is fully in, and the new vial is put on there, once. On the way back the
  // curve is read from its start again and taken from 1: at 1.5 lengths that is 1 minus its
  // middle.
  if (stateTime_ > length && !std::exchange(hasNew_, true)) SpawnNew(0);
  const float in = stateTime_ < length ? inOutCurve(stateTime_) : 1 - inOutCurve(stateTime_ - length);
  arm->SetLocalPosition(outPosition_ + way_ * in);
  if (stateTime_ > 2 * length) {
    // Below 0 the arm rests, and Explode may push it again; the speed makes it swing as it stops.
    stateTime_ = -1;
    swingSpeed_ = 60;
  }
}

}  // namespace Creakhall
