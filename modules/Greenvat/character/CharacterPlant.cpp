/*
 * Joins the parts of a plant (figure, movement, animator, reactor, voice, effects) and drives them
 * each frame. Make creates it and calls SetUp, which builds the parts the other methods rely on.
 * Tick lets the scene controller lead first, then moves, reacts and poses the figure from
 * movement_, which holds the true position; LateTick finishes the animation and turns the steps
 * taken into sounds, dust and shaking. The timers for touches, idling, leaps and footsteps all
 * compare against now_, the plant's own sum of frame times.
 */
#include "modules/Greenvat/character/CharacterPlant.h"

#include <algorithm>
#include <utility>

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "modules/Greenvat/character/CharacterSceneController.h"
#include "modules/Greenvat/effects/ParticleSystemHub.h"
#include "modules/Greenvat/figure/CrossBreedManager.h"
#include "modules/Greenvat/game/SceneController.h"

using namespace engine;

namespace Greenvat {

static constexpr float kSeedlingVolume = 0.2f;

// A bred plant may speak as its partner did.
static const PlantBlueprint& VoiceOf(const PlantHub& hub, const PlantSaveData& data) {
  // A donor of 0 means the plant speaks with the voice of its own base type.
  const int32_t donor = data.isCrossBred ? data.breedAttributes.plantIdVoiceHub : 0;
  return hub.BlueprintOf(donor ? donor : data.baseType);
}

Ref<CharacterPlant> CharacterPlant::Make(const PlantSaveData& plant, const Vector3& at,
                                         CharacterPlant* parent) {
  const Ref<CharacterPlant> made =
      SceneObject::Create("Plant", &SceneController::Instance()->Root())->Add<CharacterPlant>();
  // Must be set before SetUp, since IsSeedling reads it there to choose figure, size, weight and
  // pitch.
  made->parentPlant = parent;
  made->SetUp(plant, at);
  return made;
}

CharacterPlant::CharacterPlant() = default;
CharacterPlant::~CharacterPlant() = default;

// The order matters: the personality needs record and blueprint, the voice needs the mouth of the
// figure, the reactor needs the voice, and WeighBred needs the bounds from SetupCollider.
void CharacterPlant::SetUp(const PlantSaveData& plant, const Vector3& at) {
  const PlantHub& hub = Game().Plants();
  saveData_ = std::make_unique<PlantSaveData>(plant);
  blueprint_ = &hub.BlueprintOf(plant.baseType);
  curves_ = hub.CurvesOf(*blueprint_);
  figure_ = std::make_unique<CharacterFigure>(hub, plant, IsSeedling(), &Owner());
  if (blueprint_->type != plant.baseType) {
    Log::Error("[PROBLEM] Missing blueprint for plant " + std::to_string(plant.baseType));
    figure_->SetColor({1, 0, 1, 1});  // nobody overlooks that
  }
  if (IsSeedling()) size *= 0.85f;
  // Seedlings weigh 0.5 whatever their species; a bred plant takes its recorded weight only if
  // that is above 0, and otherwise the species' weight counts.
  weight = IsSeedling() ? 0.5f : plant.isCrossBred && plant.weight > 0 ? plant.weight : blueprint_->weight;
  const float pitch = plant.PitchOf(*blueprint_) * (IsSeedling() ? 1.75f : 1);
  voice_ = std::make_unique<CharacterVoice>(
      hub, CharacterVoice::Settings{VoiceOf(hub, plant), plant.baseType, GetPersonality(), pitch,
                                    IsSeedling(), figure_->AttachmentPoints().GetMouth()});
  reactor_ = std::make_unique<CharacterReactor>(animator_, lookAt_, *voice_);
  // Only bred plants are livelier: an animationSpeed of 0.5 plays clips at 1.1, and the clamp ends
  // the gain at 1.2.
  const float lively = plant.isCrossBred ? Clamp01(plant.breedAttributes.animationSpeed) : 0;
  animator_.Setup(*figure_, hub, GetPersonality(), 1 + 0.2f * lively);
  events_ = figure_->Body().Object().Add<CharacterEventReceiver>();
  events_->figure = figure_.get();
  events_->character = this;
  animator_.onRest = {&*events_, &CharacterEventReceiver::RestFace};
  events_->RestFace();
  nurtureEffects_ = std::make_unique<CharacterNurtureEffects>(*this);
  movement_.speedBoostModifier = CrossBreedManager::SpeedBoost(plant);
  if (!IsSeedling()) SaveAccessoriesInfo();
  Place(at);
  SetupCollider();
  if (plant.isCrossBred && !IsSeedling()) WeighBred();
}

// What grows on it now is kept with its record.
void CharacterPlant::SaveAccessoriesInfo() const {
  std::vector<PlantSaveData::AccessoryInfo> grown;
  int32_t places = 0;
  for (const auto& point : figure_->AttachmentPoints().GetAttachmentPoints()) {
    if (point->type != AttachmentPointType::Branch && point->type != AttachmentPointType::Blob) continue;
    // Empty places count too: three points carrying the ids 7, 7 and 0 are saved as one entry with
    // a count of 2, and 3 places.
    ++places;
    const int32_t id = point->AccessoryID();
    if (!id) continue;
    const auto known = std::ranges::find(grown, id, &PlantSaveData::AccessoryInfo::accessoryId);
    known == grown.end() ? grown.push_back({id, 1}) : void(++known->count);
  }
  Game().Data().SetAccessoriesInfo(saveData_->id, std::move(grown), places);
}

void CharacterPlant::Place(const Vector3& place) {
  movement_.Place(place);
  Owner().SetPosition(place);
  // Poses the figure in the same call, with no time passing, so it isn't seen at its old place
  // until the next Tick.
  MoveFigure(0);
}

void CharacterPlant::KeepAboveFloor() const {
  if (blueprint_->FigureName().starts_with("Moss"))
    figure_->Body().minBodyY = Room().sceneBounds.Min().y - 0.1f;
}

void CharacterPlant::OnDestroy() {
  UpdateManagedBehaviour::OnDestroy();
  movement_.Locomotion().Destroy();
}

void CharacterPlant::SetCharacterSceneController(std::unique_ptr<CharacterSceneController> controller) {
  // The former controller is destroyed here, so one that replaces itself from its own Tick must
  // not touch its members afterwards. Null leaves the plant without a leader.
  characterSceneController_ = std::move(controller);
  if (characterSceneController_) characterSceneController_->SetCharacter(*this);
}

// --- What it is

CollisionManager& CharacterPlant::Room() const { return *CollisionManager::Instance(); }

bool CharacterPlant::IsMainPlant() const { return SceneController::CurrentPlantOfScene() == this; }

int CharacterPlant::GetPersonality() const {
  // A seedling follows its parent. For a bred plant, a recorded 5 falls back on the personality of
  // the species.
  if (parentPlant) return parentPlant->GetPersonality();
  return saveData_->isCrossBred && saveData_->personality != 5 ? saveData_->personality
                                                               : blueprint_->personality;
}

float CharacterPlant::Scale() const {
  return size * bodyScale * growth * (1 + 0.1f * saveData_->breedAttributes.size);
}

// What is squashed by s is 1 + 0.6 s wide.
void CharacterPlant::Stretch(const Vector2& scale) {
  // Solves high = (1 - s) / (1 + 0.6 s) for the squash s, then finds the growth that gives the
  // wanted width. For 0.5 across and 1 up, high is 2, s about -0.45 and growth about 0.69, which
  // is 0.5 wide and 1 high again. The lower limit of 0.01 prevents a division by zero.
  const float high = std::max(0.01f, scale.y) / std::max(0.01f, scale.x);
  stretch_ = (1 - high) / (1 + 0.6f * high);
  growth = std::max(0.01f, scale.x) / (1 + 0.6f * stretch_);
}

Vector3 CharacterPlant::Extents() const { return localBounds_ * Scale(); }

// A capsule round all that is drawn of it: it stands, or lies when it is wider than high.
void CharacterPlant::SetupCollider() {
  static constexpr float kMost = 4;
  const Vector3 drawn = figure_->DrawnSize();
  // The limit of 4 holds for the scaled size, so it is divided by the scale here; localBounds_
  // stays unscaled and Extents multiplies it later. Height has no limit. Drawn 1 wide, 0.5 deep
  // and 2 high, the plant stands with half sizes of 0.5, 1 and 0.5.
  const float scale = Scale(), wide = std::min(drawn.x, kMost / scale),
              deep = std::min(drawn.z, kMost / scale), high = drawn.y, round = std::max(wide, deep);
  if (wide > high)
    localBounds_ = Vector3(wide, std::max(high, deep), std::max(high, deep)) / 2;
  else
    localBounds_ = Vector3(round, high, round) / 2;
}

// Who has grown higher than its species is heavier.
void CharacterPlant::WeighBred() {
  const float height = 2 * localBounds_.y / figure_->Height();
  // Comes to twice the relative height less 1: at 1.25 the weight grows by half, and at 0.5 the
  // factor would be 0 but stops at 0.3.
  weight *= Clamp(1 - (1 - height) * 2, 0.3f, 3.0f);
}

Bounds CharacterPlant::GetBounds() const {
  const Vector3 half = Extents();
  // The position is at the feet, so the centre lies half the height above it.
  return {movement_.position + Vector3(0, half.y, 0), half};
}

// --- Fingers and toys

void CharacterPlant::OnTouchStart() {
  lastTouchTime_ = now_;
  // Drops the wait for the next idle call, so Idle may call again one second after the last touch.
  nextIdleCallTime_ = -1;
  squash_.Push(2.5f);
  figure_->AttachmentPoints().AnimateHappyReaction();
  figure_->Body().OnTouchStart();
  if (standsByChart_) {
    figure_->Legs().ForceStep();
    voice_->InterruptPlay(VoiceEffect::UniqueCall);
  } else if (!voice_->IsPlaying()) {
    voice_->PlayVoice(VoiceEffect::Surprised);
  }
}

void CharacterPlant::OnTouchUpdate(const PanState& panState) {
  lastTouchTime_ = now_;
  figure_->Body().OnTouchUpdate(panState.CurrentTransformedPosition.y - panState.StartTransformedPosition.y);
}

// A finger that slides off pushes it on; downwards, it hops off its shelf.
void CharacterPlant::OnTouchEnd(const PanState* panState) {
  figure_->Body().OnTouchEnd();
  const Toolkit::STTouch* touch = panState ? panState->Touch : nullptr;
  const bool slid = touch && (touch->HorizontallySlided() || touch->VerticallySlided());
  // No push while a jump is about to start or the plant is in the air. Past this line panState and
  // touch are not null, because slid can't be true without them.
  if (!slid || movement_.jumpState.shouldStart || movement_.IsInAirState()) return movement_.Release({});
  if (touch->VerticallySlided() && movement_.floorInfo.shelf && touch->DeltaPosition.y < 0)
    movement_.HopOff();
  movement_.Release(panState->CurrentTransformedPosition - movement_.position);
}

void CharacterPlant::OnObjectImpact(int airImpactsCount) {
  squash_.Push(4);
  // These clips go straight to the animator and not through the requests of the reactor. Moss
  // showing only its body alternates: odd impacts play Idle, even ones Hello.
  if (blueprint_->FigureName().starts_with("Moss") && animator_.GetMaskType() == CharacterMaskType::BodyOnly)
    return animator_.Play(airImpactsCount % 2 ? ReactionEnum::Idle : ReactionEnum::Hello);
  animator_.Play(airImpactsCount > 1 ? ReactionEnum::Jump : ReactionEnum::Surprised);
}

void CharacterPlant::OnCollision(SceneObject& other, const Vector3& relativeVelocity) {
  // While it follows an order, a collision neither turns its head nor pushes it off its way.
  if (movement_.IsFollowing()) return;
  lookAt_.LookAtCollider(&other, 1, 2);
  movement_.CollisionPush(relativeVelocity);
}

// --- At rest

void CharacterPlant::StandByChart() {
  standsByChart_ = true;
  animator_.SetTransitionDuration(0.1f);
}

void CharacterPlant::Idle() {
  // After a touch before the chart, the body-only mask holds for half a second; it is then lifted
  // only once no footstep is under way.
  if (standsByChart_ && now_ - lastTouchTime_ < 0.5f)
    animator_.SetMaskType(CharacterMaskType::BodyOnly);
  else if (!figure_->Legs().IsDoingFootstep())
    animator_.SetMaskType(CharacterMaskType::None);
  if (now_ - lastTouchTime_ <= 1 || now_ <= nextIdleCallTime_ || movement_.IdleTime() <= 0 ||
      !reactor_->CanIdle() || figure_->Legs().IsDoingFootstep())
    return;
  nextIdleCallTime_ = now_ + Random::Range(10.0f, 20.0f);
  // The first call starts the loop. Once that runs, Idle is asked for, which the reactor answers
  // with an idle breaker inside the loop.
  reactor_->React(animator_.IsLoopingIdle() ? ReactionEnum::Idle : ReactionEnum::IdleLoop);
}

void CharacterPlant::StopIdling() {
  if (!animator_.IsIdling()) return;
  reactor_->StopReaction();
  nextIdleCallTime_ = -1;
}

// --- Each frame

void CharacterPlant::Tick() {
  const float seconds = Time::DeltaTime();
  now_ += seconds;
  const float own = blueprint_->weight;
  // Being heavier than the species adds up to 1: for a species of 2, a weight of 11 gives 9 / 18 =
  // 0.5. Being lighter adds nothing.
  movement_.weightModifier =
      wetnessWeightModifier + surfaceWeightModifier + Clamp01((weight - own) / (20 - own));
  movement_.legLengthModifier = Clamp01((figure_->Legs().legLengthMultiplier - 1) / 3);
  // Before the movement, so what the controller orders is already followed in this frame; its
  // LateTick sees the result.
  if (characterSceneController_) characterSceneController_->Tick(seconds);
  if (!movement_.ignoreMovementAndCollision && !reactor_->IsLockingMovement()) movement_.Tick();
  if (Destroyed()) return;  // it has got to where it ends
  reactor_->Tick(seconds);
  MoveFigure(seconds);
  nurtureEffects_->Tick(seconds);
  voice_->Tick(seconds,
               Toolkit::VezaraVeved::GetPan(figure_->Mouth(), SceneController::Instance()->GetCamera()));
  sounds_.Tick(seconds);
  movement_.Locomotion().UpdateShouldStartJump(movement_.jumpState);
  movement_.Locomotion().UpdateShouldStartFlying(movement_.flyingState);
  if (characterSceneController_) characterSceneController_->LateTick(seconds);
}

void CharacterPlant::LateTick() {
  animator_.LateTick(Time::DeltaTime());
  figure_->LateTick();
  // Several steps may have gathered in one frame, and each gets its own effects.
  for (int steps = figure_->Legs().TakeFootsteps(); steps > 0; --steps) OnFootstep();
}

void CharacterPlant::MoveFigure(float seconds) {
  Owner().SetPosition(movement_.position);
  // The spring pulls back to 0 after the pushes from touches and impacts. It must be advanced
  // before StanceNow reads its value, and the limits keep a run of quick pushes from flattening
  // the figure.
  squash_.Tick(0, seconds, {.stiffness = 230, .damping = 11});
  squash_.KeepWithin(-0.45f, 0.45f);
  TurnHead(seconds);
  figure_->SetTint(tint);
  // Also runs while the plant is hidden, so the pose is up to date when it is shown again; only
  // drawing and shadow are left out.
  figure_->Tick(StanceNow(), MotionNow(seconds));
  if (!isHidden) figure_->Show(movement_.position.z);
  const float floor = movement_.floorInfo.isValid ? movement_.floorInfo.point.y : 0;
  const Vector3 half = Extents();
  if (isHidden)
    shadow_.Drop();
  else
    shadow_.Tick(Owner(), {half.x * 2, 1, half.x * 1.3f}, floor);
}

// Its eyes look where it walks, and some seconds longer, unless there is something to look at.
void CharacterPlant::TurnHead(float seconds) {
  static constexpr float kLooksAhead = 3;
  lookAt_.Tick(seconds);
  const Vector3 head = figure_->Head(), &way = movement_.velocity;
  const Vector3 ahead = head + Vector3(way.x * 0.6f, 0, -10);
  Vector3 seen = Lerp(ahead, lookAt_.LastLookAtPosition(), lookAt_.Weight());
  // The farther aside the target, the farther in front it is put: 5 to the side means at least 4
  // before the head.
  seen.z =
      std::min(seen.z, head.z - 0.6f * std::abs(seen.x - head.x) - 1);  // never with its back to the child
  figure_->LookAt(seen);
  // Starts at 666, so a plant that has never walked doesn't look ahead with its eyes unless it
  // watches something.
  sinceMoving_ = movement_.speed > 0.01f ? 0 : sinceMoving_ + seconds;
  const std::optional<Vector3> watched = lookAt_.GetLookAtPosition();
  const Vector3 front = head + Quaternion::Euler(0, movement_.turn, 0) * Vector3(0, 0, -4);
  figure_->LookWithEyes(watched || sinceMoving_ < kLooksAhead,
                        watched.value_or(front + (way.SqrLength() > 4 ? way.Normalized() * 2 : way)));
}

CharacterMotion CharacterPlant::MotionNow(float seconds) {
  using State = CharacterMotion::State;
  const CharacterMovement& movement = movement_;
  // The cast relies on both State enums having the same values; a change to one must be made in
  // the other.
  motion_.state = static_cast<State>(movement.state);
  // On tiptoe the feet stay on the ground.
  const bool leaps = (animator_.Lift() > 0.15f || leapHeight > 0.02f) && !movement.IsInAirState();
  if (leaps) motion_.state = State::Jumping;
  motion_.velocity = movement.velocity;
  motion_.smoothVelocity = movement.smoothVelocity;
  motion_.maxSpeed = movement.maxSpeed;
  motion_.flyingMaxSpeed = movement.flyingMaxSpeed;
  motion_.speedBoostModifier = movement.speedBoostModifier;
  motion_.now = now_;
  motion_.seconds = seconds;
  motion_.floorY = movement.IsInAirState() ? movement.position.y : movement.floorInfo.point.y;
  motion_.depth = movement.position.z;
  const bool isFlying = movement.state == CharacterMovement::State::Flying;
  motion_.airStartTime = isFlying ? movement.flyingState.startedTime : movement.jumpState.startedTime;
  // The time is noted only in the first frame of a leap, when leaps_ changes from false to true;
  // otherwise the leap would seem to begin anew each frame.
  if (!std::exchange(leaps_, leaps) && leaps) leapTime_ = now_;
  if (leaps) motion_.airStartTime = leapTime_;
  motion_.startedInMidAir =
      isFlying ? movement.flyingState.startedInMidAir : movement.jumpState.startedInMidAir;
  motion_.isFalling = movement.IsFalling();
  motion_.fallStartTime = movement.jumpState.fallTime;
  motion_.airDirection = movement.velocity.x >= 0 ? 1.0f : -1.0f;
  motion_.underWater = movement.flyingState.underWater;
  motion_.isResting = standsByChart_;
  motion_.legLengthModifier = movement.legLengthModifier;
  // motion_ is kept between frames, so the last distance remains when the plant no longer follows.
  if (movement.IsFollowing())
    motion_.targetDistance = Distance(movement.position, movement.Locomotion().GetOrder().position);
  return motion_;
}

CharacterFigure::Stance CharacterPlant::StanceNow() const {
  CharacterFigure::Stance stance;
  // Lift is measured in the figure's own units and grows with the scale; leapHeight is added as it
  // is. A lift of 0.5 at scale 2 raises it by 1.
  stance.at = movement_.position + Vector3(0, animator_.Lift() * Scale() + leapHeight, 0);
  stance.scale = Scale();
  stance.turn = movement_.turn;
  stance.lean = movement_.lean + leansTo.value_or(0);
  stance.squash = squash_.value + stretch_;
  stance.gapes = gapes ? 1 : 0;
  return stance;
}

// --- Steps

void CharacterPlant::OnFootstep() {
  const float fast = movement_.NormalizedSpeed();
  if (isOutside || movement_.IsInAirState() || !SceneController::Instance()) return;
  movement_.OnFootstep();
  Shake({0, -movement_.speed, 0});
  const Vector3 foot = movement_.position;
  using Hub = ParticleSystemHub;
  const bool isInWater = foot.y < movement_.waterLevel;
  // Dust starts above a fifth of full speed and grows with weight: a weight of 4 at full speed
  // gives 1, or 4 in water. Steps that follow each other within 0.3 seconds are quieter.
  const float strength = weight * 0.25f * (fast - 0.2f) / 0.8f, pause = now_ - lastFootstepTime_,
              volume = Clamp01(pause / 0.3f) * fast;
  if (strength > 0)
    Hub::Play(isInWater ? &Hub::footstepsInWaterParticleSystem : &Hub::floorParticleSystem, foot,
              isInWater ? strength * 4 : strength);
  if (movement_.floorInfo.shelf) movement_.floorInfo.shelf->OnPlantFootstep(*this);
  OnStep(foot, *this);
  if (volume > 0 && isInWater)
    Sounds().PlayEffect("plantFootstepWet", foot, volume);
  else if (volume > 0 && IsWet() && IsMainPlant())
    Sounds().PlayEffect("plantFootstepMoist", foot, volume);
  // Must come before lastFootstepTime_ is renewed, because its volume depends on the time since
  // then.
  PlayFootStepSound(foot);
  // Quick steps don't renew the time, so they grow louder instead of staying muted: at one step
  // each 0.1 seconds, the pauses read 0.1, 0.2 and 0.3, and only the third is noted.
  if (pause > 0.25f) lastFootstepTime_ = now_;
}

void CharacterPlant::PlayFootStepSound(const Vector3& foot) {
  const char* effect = weight <= 0.5f ? "plantFootstepTiny"
                       : weight <= 2  ? "plantFootstepLight"
                       : weight <= 3  ? "plantFootstepsMedium"
                                      : "plantFootstepsHeavy";
  // Even slow steps keep 0.15 of the volume, which then rises over a quarter of a second since the
  // noted step. Seedlings get a fifth of it.
  const float volume = Clamp(movement_.NormalizedSpeed(), 0.15f, 1.0f) *
                       Clamp01((now_ - lastFootstepTime_) * 4) * (IsSeedling() ? kSeedlingVolume : 1);
  if (volume > 0) Sounds().PlayEffect(effect, foot, volume);
}

void CharacterPlant::Shake(const Vector3& velocity) {
  if (weight < 4) return;
  // The shaking sets in at a weight of 4 with half strength and is full from 6 on, each times the
  // speed. Without a velocity of its own, the call shakes along the movement.
  const float amount = (0.5f + 0.5f * Clamp01((weight - 4) * 0.5f)) * movement_.NormalizedSpeed();
  SceneController::Instance()->ShakeCamera(amount, velocity.SqrLength() > 0 ? velocity : movement_.velocity);
}

void CharacterPlant::SmashCeiling() { onCeilingSmashed(); }

}  // namespace Greenvat
