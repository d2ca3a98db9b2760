/*
 * Moves one plant through its states: standing, walking, jumping, hanging from a finger and
 * swimming. Calls from outside such as SetTarget, Jump or the touch methods set a target, finger,
 * velocity or state; the moving itself is done in Tick, by the update for the current state, and
 * the outcome is then handed to the view. The states share floorY_, the plant's depth on the
 * floor, which outlasts a jump or a stay on a shelf so that a landing knows where the floor is.
 */
#include "modules/Greenvat/flat/character/CharacterPlant.h"

#include <utility>

#include "engine/core/Random.h"
#include "modules/Greenvat/figure/CrossBreedManager.h"

using namespace engine;

namespace Greenvat::Flat {

static constexpr float kGravity = 20, kFlyingMaxSpeed = 24, kHurtSpeed = 12, kHardImpact = 20;
static constexpr Color kWarmTint{1, 0.55f, 0.2f, 0.28f}, kWetTint{0.3f, 0.62f, 1, 0.3f},
    kDrop{0.56f, 0.82f, 1, 0.9f}, kDust{1, 1, 1, 0.55f};

// A bred plant may speak as its partner did.
static const PlantBlueprint& VoiceOf(const PlantHub& hub, const PlantSaveData& data) {
  // A donor of 0 stands for none, and the base type speaks.
  const int32_t donor = data.isCrossBred ? data.breedAttributes.plantIdVoiceHub : 0;
  return hub.BlueprintOf(donor ? donor : data.baseType);
}

CharacterPlant::CharacterPlant(const Surroundings& around, const PlantSaveData& data, Vector2 at,
                               bool isSeedling)
    : view(around.species, data, isSeedling),
      voice(around.sounds, VoiceOf(around.species, data), view.Pitch(), isSeedling),
      reactor(view, voice),
      position(at),
      around_(around),
      floorY_(at.y),
      nextIdleCall_(Random::Range(2.0f, 9.0f)) {
  if (isSeedling) size *= 0.75f;
  view.lookAt = at + Vector2(0, 2);
  // A tick of no time sets the view's place and its full scale at once, where a later one would
  // blend from the view's defaults.
  Tick(0);
}

float CharacterPlant::NormalizedWeight() const {
  const PlantSaveData& data = view.Data();
  // A weight of 1 gives 0, 2.5 gives 0.5, and 4 or more gives 1. A bred plant without a weight of
  // its own takes that of its species.
  return Clamp01(((data.isCrossBred && data.weight > 0 ? data.weight : view.Species().weight) - 1) / 3);
}

float CharacterPlant::MaxSpeed() const {
  return 2.3f * CrossBreedManager::SpeedBoost(view.Data()) * (hurries_ ? 1.9f : 1) *
         (effect == NurtureEffectType::Fast ? 1.9f : 1);
}

float CharacterPlant::GroundY() const {
  if (shelf_) return shelf_->TopAt(position.x);
  // The slack of 0.05 still counts a shelf whose top is a hair above the feet.
  for (const LabShelf& shelf : around_.room.shelves)
    if (IsInAirState() && shelf.IsBelow(position.x) && position.y >= shelf.TopAt(position.x) - 0.05f)
      return shelf.TopAt(position.x);
  return floorY_;
}

// --- What others ask of it

void CharacterPlant::SetTarget(Vector2 target, bool hurries) {
  target_ = around_.room.ClampToFloor(target, view.HalfWidth());
  hurries_ = hurries;
}

// The target and floorY_ stay as they are: after landing the plant walks on to where it was sent,
// and it comes down at its old depth unless the caller has changed that, as WalkOffLedge does.
void CharacterPlant::Jump(Vector2 start) {
  velocity = start;
  state_ = State::Jumping;
  shelf_ = nullptr;
  fallTime_ = 0;
}

void CharacterPlant::OnObjectImpact(Vector2 push) {
  const float strength = push.Length();
  around_.sounds.Play(strength > 9 ? "BumpHard" : "BumpSoft", Random::Range(0.9f, 1.1f),
                      Clamp01(0.3f + strength / 12));
  view.Push(4);
  view.Shove(push * 0.15f);
  reactor.React(ReactionEnum::Surprised);
  voice.PlayVoice(VoiceEffect::Surprised);
  // A push of (10, 0) starts a jump of (5, 5.5). A held plant is left in the finger's hands.
  if (!HasTouch()) Jump({Clamp(push.x * 0.5f, -7.0f, 7.0f), 3 + std::min(4.0f, strength * 0.25f)});
}

// --- The finger

void CharacterPlant::OnTouchStart(Vector2 finger) {
  finger_ = finger;
  // Keeping the offset stops the plant from leaping to the finger when it is touched off its feet.
  grip_ = finger - position;
  reactor.StopReaction();
  view.Push(2.5f);
  view.Touch();
  voice.PlayVoice(VoiceEffect::Surprised);
}

// Who is tickled again and again laughs. Not everybody likes it.
void CharacterPlant::OnTouchEnd(bool tapped) {
  finger_.reset();
  if (tapped && !IsInAirState()) {
    // Taps less than 2 seconds apart add up: the first says hello, the second jumps, the third and
    // later ones tickle. sinceTap_ starts at 10, so that the very first tap counts as 1.
    taps_ = sinceTap_ < 2 ? taps_ + 1 : 1;
    sinceTap_ = 0;
    if (taps_ < 3) return reactor.React(taps_ == 1 ? ReactionEnum::Hello : ReactionEnum::Jump);
    const bool isGrumpy = view.Species().personality == 0;
    voice.PlayVoice(isGrumpy ? VoiceEffect::AnnoyedGrunt : VoiceEffect::TickledLaugh);
    return reactor.React(isGrumpy ? ReactionEnum::Hate : ReactionEnum::Yummy);
  }
  if (state_ != State::Flying) return StandStill();
  const float speed = velocity.Length();
  if (speed > kFlyingMaxSpeed) velocity = velocity * (kFlyingMaxSpeed / speed);
  if (speed > 7) {
    around_.sounds.Play("Thrown", 1.2f - 0.4f * NormalizedWeight());
    voice.PlayVoice(VoiceEffect::JumpGrunt, 0.06f);
  }
  // UpdateFlying reads finger_, which is empty by now, so the state has to change here. The speed
  // gained on the spring becomes the throw.
  Jump(velocity);
}

// Along the floor it runs after the finger. Pulled up, it hangs from it.
void CharacterPlant::UpdateTouch() {
  const Vector2 wanted = *finger_ - grip_;
  if (state_ == State::Flying) return;
  const bool leavesShelf = shelf_ && !shelf_->IsBelow(wanted.x);
  // On the floor, a pull towards the back isn't a lift yet. With floorFar at -2 and the plant at
  // -4, it is picked up once its feet are wanted above -2.4 + 0.35 = -2.05.
  const float lift = wanted.y - (shelf_ ? position.y : std::max(position.y, around_.room.floorFar - 0.4f));
  if (lift > 0.35f || leavesShelf || state_ == State::Jumping || IsSwimming()) {
    state_ = State::Flying;
    shelf_ = nullptr;
    target_.reset();
    view.Animate(ReactionEnum::None);
    around_.sounds.Play("PickUp", 1.15f - 0.3f * NormalizedWeight());
  } else if (Distance(wanted, position) > 0.25f) {
    SetTarget(wanted, true);
  }
}

// --- Its own life

void CharacterPlant::Tick(float seconds) {
  sinceImpact_ += seconds;
  sinceTap_ += seconds;
  sinceLanding_ += seconds;
  voice.Tick(seconds);
  reactor.Tick(seconds);
  // Comes before the switch, so that a plant picked up now already follows the finger in this
  // tick.
  if (finger_) UpdateTouch();
  switch (state_) {
    case State::Idle:
      UpdateIdle(seconds);
      // A standing plant needs the walking step too: there a target sets it going and rising water
      // sets it afloat.
      [[fallthrough]];
    case State::Walking:
      UpdateWalking(seconds);
      break;
    case State::Jumping:
      UpdateJump(seconds);
      break;
    case State::Flying:
      UpdateFlying(seconds);
      break;
    case State::Swimming:
      UpdateIdle(seconds);
      UpdateSwimming(seconds);
      break;
  }
  if (shelf_) {
    // Added, not set, so that plants on the same shelf weigh on it together. One plant adds 0.4 to
    // 1 per tick, and nothing in this class takes it off again.
    shelf_->weight += 0.4f + 0.6f * NormalizedWeight();
    shelf_->weightAt = (position.x - shelf_->x) / shelf_->halfWidth;
  }
  ShowEffect(seconds);
  // Perspective goes by floorY_, not by the height of the feet, or a jump would shrink the plant
  // as a walk to the back does.
  const float wanted = size * (1 + swollen) * (shelf_ ? 0.82f : around_.room.ScaleAt(floorY_)) *
                       (1 + 0.1f * view.Data().breedAttributes.size);
  view.scale = seconds > 0 ? Lerp(view.scale, wanted, seconds * 6) : wanted;
  view.at = position;
  view.velocity = velocity;
  view.isInAir = IsInAirState() || IsSwimming();
  view.isHeld = state_ == State::Flying;
  view.underWater = Lerp(view.underWater, IsSwimming() ? 1 : 0, Clamp01(seconds * 6));
  view.depth = 1.25f * floorY_;
  view.speaks = voice.IsPlaying();
  const float lean = IsInAirState() ? Clamp(-velocity.x * 3.2f, -55.0f, 55.0f)
                                    : leansTo + Clamp(-velocity.x * 1.6f, -9.0f, 9.0f);
  // Used up by this tick: whoever wants the plant to go on leaning has to set it again before the
  // next one.
  leansTo = 0;
  view.lean = Lerp(view.lean, lean, seconds * 9);
  const int steps = view.Tick(seconds);
  if (steps && !IsInAirState() && velocity.Length() > 0.3f) {
    around_.sounds.Play("Step", 1.7f - NormalizedWeight() + Random::Range(-0.1f, 0.1f),
                        0.25f * Clamp01(velocity.Length() / 3));
    if (onFootstep) onFootstep(position);
  }
}

void CharacterPlant::UpdateIdle(float seconds) {
  // The countdown stands last, so it runs only while the plant is neither held nor busy with a
  // reaction.
  if (HasTouch() || !reactor.CanIdle() || (nextIdleCall_ -= seconds) > 0) return;
  nextIdleCall_ = Random::Range(8.0f, 18.0f);
  static constexpr ReactionEnum kBreakers[] = {ReactionEnum::Idle, ReactionEnum::Yawn, ReactionEnum::Sing,
                                               ReactionEnum::Jump};
  reactor.React(kBreakers[static_cast<size_t>(Random::Range(0, 4))]);
}

void CharacterPlant::UpdateWalking(float seconds) {
  Vector2 wanted;
  if (target_) {
    Vector2 way = *target_ - position;
    if (shelf_) way.y = 0;
    const float distance = way.Length();
    // It slows down near the target: at 0.35 away it wants 0.35 / 0.7 + 0.12 = 0.62 of its top
    // speed, and the 0.12 keeps the last bit from taking forever. On a shelf, a target well below
    // isn't dropped, as being right above it is not being there.
    if (distance < 0.08f && !(shelf_ && target_->y < position.y - 0.5f))
      target_.reset();
    else if (distance > 0)
      wanted = way * (MaxSpeed() * std::min(1.0f, distance / 0.7f + 0.12f) / distance);
    // Nothing is below the target but its own shelf: any ledge will do.
    if (shelf_ && target_ && distance < 0.1f) wanted.x = MaxSpeed() * (position.x < shelf_->x ? -1.0f : 1.0f);
  }
  velocity = Lerp(velocity, wanted, seconds * 7);
  position += velocity * seconds;
  if (shelf_) {
    // The return is needed: a jump off the ledge clears shelf_ and sets Jumping, and the lines
    // below would read the one and overwrite the other.
    if (!shelf_->IsBelow(position.x)) return WalkOffLedge();
    position.y = shelf_->TopAt(position.x);
  } else {
    position = around_.room.ClampToFloor(position, view.HalfWidth());
    floorY_ = position.y;
  }
  state_ = target_ || velocity.Length() > 0.15f ? State::Walking : State::Idle;
  // Swimming starts with 0.1 to spare, while UpdateSwimming ends it at the floor itself. The gap
  // keeps the plant from flickering between both states at the water's edge.
  if (FloatingHeight() > position.y + 0.1f) state_ = State::Swimming;
}

void CharacterPlant::WalkOffLedge() {
  // With nowhere to go it stops just inside the edge, at 98% of the half width, so that the next
  // step finds the shelf below it.
  if (!target_) {
    position.x =
        Clamp(position.x, shelf_->x - shelf_->halfWidth * 0.98f, shelf_->x + shelf_->halfWidth * 0.98f);
    velocity.x = 0;
    return;
  }
  // The jump shall end at the target's depth, not at the one from before the shelf.
  floorY_ = target_->y;
  around_.sounds.Play("Jump", 1.2f - 0.4f * NormalizedWeight());
  voice.PlayVoice(VoiceEffect::JumpGrunt, 0.06f);
  Jump({velocity.x < 0 ? -2.6f : 2.6f, 5});
}

void CharacterPlant::UpdateJump(float seconds) {
  const bool isFalling = velocity.y < 0;
  fallTime_ = isFalling ? fallTime_ + seconds : 0;
  // The lightest falls at 14, the heaviest at 20, and both pulls grow to double within half a
  // second of falling.
  velocity.y -= kGravity * (0.7f + 0.3f * NormalizedWeight()) * (1 + Clamp01(fallTime_ * 2)) * seconds;
  const Vector2 wanted = position + velocity * seconds;
  // Landing is looked for on the way down alone, so a jump passes through shelves from beneath.
  // Water comes first, then shelves, then the floor.
  if (velocity.y < 0) {
    if (wanted.y < FloatingHeight() && wanted.y > floorY_) return Dive();
    if (LabShelf* shelf = around_.room.ShelfBetween(position, wanted)) return position = wanted, Land(shelf);
    if (wanted.y <= floorY_) return position = {wanted.x, floorY_}, Land(nullptr);
  }
  Bounce(wanted);
}

void CharacterPlant::Bounce(Vector2 wanted) {
  position = wanted;
  if (!around_.room.ClampPositionToWalls(position, view.HalfWidth(), view.Height())) return;
  // The lightest plant gets 0.55 of its speed back from a wall, the heaviest 0.25. It is read
  // before the velocity turns, as the sound depends on the impact.
  const float speed = velocity.Length(), back = -(0.55f - 0.3f * NormalizedWeight()),
              keep = 0.9f - 0.3f * NormalizedWeight();
  if (position.x != wanted.x) velocity = {velocity.x * back, velocity.y * keep};
  if (position.y != wanted.y) velocity = {velocity.x * keep, std::min(0.0f, velocity.y * back)};
  // The flag is cleared before the call, so one jump breaks through once.
  if (position.y != wanted.y && std::exchange(smashesCeiling, false)) onCeilingSmashed();
  if (speed < 3 || sinceImpact_ < 0.2f) return;
  sinceImpact_ = 0;
  around_.sounds.Play(speed > kHurtSpeed ? "BumpHard" : "BumpSoft", 1.2f - 0.4f * NormalizedWeight(),
                      Clamp01(speed / kHardImpact + 0.2f));
  view.Push(-3);
  if (speed > kHurtSpeed) voice.PlayVoice(VoiceEffect::HurtGrunt);
}

void CharacterPlant::Land(LabShelf* shelf) {
  const float speed = -velocity.y;
  shelf_ = shelf;
  around_.room.ClampPositionToWalls(position, view.HalfWidth(), view.Height());
  if (shelf) {
    position.y = shelf->TopAt(position.x);
    shelf->Shake((position.x < shelf->x ? 1.0f : -1.0f) * speed * 4);
  }
  view.Push(Clamp(speed * 0.5f, 1.0f, 7.0f));
  if (sinceLanding_ > 0.24f)
    around_.sounds.Play(speed > 9 ? "LandHard" : "LandSoft", 1.25f - 0.5f * NormalizedWeight(),
                        Clamp01(0.25f + speed / 14));
  sinceLanding_ = 0;
  around_.particles.Splash(position, static_cast<int>(speed), 0.12f * speed + 0.6f,
                           effect == NurtureEffectType::Wet ? kDrop : kDust, 3);
  if (speed > kHurtSpeed) {
    voice.PlayVoice(VoiceEffect::HurtGrunt);
    reactor.React(ReactionEnum::Woozy);
  }
  velocity = {velocity.x * 0.45f, 0};
  smashesCeiling = false;
  // Walking and not Idle, as UpdateWalking lets the remaining slide run out and then picks the
  // state.
  state_ = State::Walking;
}

// On a soft spring, so that it swings and can be flung.
void CharacterPlant::UpdateFlying(float seconds) {
  const Vector2 wanted = *finger_ - Vector2(grip_.x * 0.3f, view.Height() * 0.62f);
  // The spring is stiff and would overshoot more and more in long steps, so a frame of 0.025 is
  // split into 0.01, 0.01 and 0.005.
  for (float left = seconds; left > 0; left -= 0.01f) {
    const float step = std::min(left, 0.01f);
    velocity += ((wanted - position) * 170 - velocity * 17) * step;
    position += velocity * step;
  }
  const Vector2 free = position;
  if (around_.room.ClampPositionToWalls(position, view.HalfWidth(), view.Height()))
    velocity = {position.x == free.x ? velocity.x : 0, position.y == free.y ? velocity.y : 0};
  // Pulled down, the plant comes nearer; lifted, it keeps its depth and will land there.
  floorY_ = Clamp(std::min(floorY_, position.y), around_.room.floorNear, around_.room.floorFar);
  position.y = std::max(position.y, around_.room.floorNear);
  view.lookAt = *finger_ + Vector2(0, 1);
  if (velocity.Length() > 10 && voice.Available(3)) voice.PlayVoice(VoiceEffect::Anticipation);
}

float CharacterPlant::FloatingHeight() const {
  // Feet hang half a height below the surface, or 0.6 for the heaviest. With water at 3 and a
  // height of 2 that is 2 or 1.8.
  return around_.room.waterLevel - view.Height() * (0.5f + 0.1f * NormalizedWeight());
}

void CharacterPlant::Dive() {
  const float speed = -velocity.y;
  around_.sounds.Play("Splash", 1.3f - 0.5f * NormalizedWeight(), Clamp01(0.3f + speed / 12));
  around_.particles.Splash({position.x, around_.room.waterLevel}, 8 + static_cast<int>(speed * 2),
                           1.5f + speed * 0.35f, kDrop);
  velocity = velocity * 0.6f;
  state_ = State::Swimming;
}

// The water carries it, and it paddles to where it wants to be.
void CharacterPlant::UpdateSwimming(float seconds) {
  const float floating = FloatingHeight();
  float wanted = 0;
  if (target_) {
    const float way = target_->x - position.x;
    if (std::abs(way) < 0.15f)
      target_.reset();
    else
      wanted = Clamp(way * 2, -1.7f, 1.7f);
  }
  velocity.x = Lerp(velocity.x, wanted, seconds * 2);
  for (float left = seconds; left > 0; left -= 0.01f) {
    const float step = std::min(left, 0.01f);
    velocity.y += ((floating - position.y) * 26 - velocity.y * 3.2f) * step;
    position.y += velocity.y * step;
  }
  position.x += velocity.x * seconds;
  around_.room.ClampPositionToWalls(position, view.HalfWidth(), view.Height());
  // Touching the floor doesn't end the swim while the water can still carry the plant: it is
  // stopped there and the spring lifts it again.
  if (position.y > floorY_) return;
  position.y = floorY_;
  velocity.y = std::max(0.0f, velocity.y);
  if (floating < floorY_) state_ = State::Walking;
}

void CharacterPlant::ShowEffect(float seconds) {
  // Without an effect the tint is left alone, so that a controller can set its own.
  if (effect == NurtureEffectType::None) return;
  view.tint = effect == NurtureEffectType::Warm  ? kWarmTint
              : effect == NurtureEffectType::Wet ? kWetTint
                                                 : Color(1, 1, 1, 0);
  const float often = effect == NurtureEffectType::Fast   ? velocity.Length() * 5
                      : effect == NurtureEffectType::Warm ? 7
                                                          : 3 + velocity.Length() * 2;
  // drip_ counts down from 1 at the given rate, so Warm gives about 7 sparks a second, and Fast
  // none while standing still.
  if ((drip_ -= seconds * often) > 0) return;
  drip_ = 1;
  const Vector2 at = position + Vector2(Random::Range(-1.0f, 1.0f) * view.HalfWidth(),
                                        Random::Value() * view.Height() * 0.8f);
  if (effect == NurtureEffectType::Wet) around_.particles.Add({at, {}, kDrop, 0.08f, 0.6f, 14});
  if (effect == NurtureEffectType::Warm)
    around_.particles.Add({at, {0, 1.2f}, {1, 0.75f, 0.3f, 0.7f}, 0.09f, 0.9f});
  if (effect == NurtureEffectType::Fast)
    around_.particles.Add({at, velocity * -0.2f, {1, 1, 1, 0.6f}, 0.08f, 0.4f});
}

void CharacterPlant::Paint(PlantPainter& painter) const { view.Paint(painter); }

}  // namespace Greenvat::Flat
