// What a character touches, and what that does to it.
#include <algorithm>

#include "modules/Jiggum/characters/JCharacterController.h"
#include "modules/Jiggum/view/JelliesParticleHub.h"
#include "modules/Jiggum/world/World.h"

using namespace engine;

namespace Jiggum {

using enum CharacterState;

static constexpr double kSpotlight = 0.5;  // then it shines anew

static float SignOf(float value) { return value < 0 ? -1.0f : 1.0f; }

// --- Around it

bool JCharacterController::HitTest(const Rect& local, Vector2 offset, Vector2 direction) {
  const Rect area = Moved(local, data_.Position + offset);
  hitBouncy_ = false;
  hitObject_ = std::any_of(
      realm_.collisions.obstacles.begin(), realm_.collisions.obstacles.end(),
      [&](const Obstacle& o) { return o.kind == Obstacle::Kind::Blocking && o.bounds.Overlaps(area); });
  bool hit = hitObject_;
  realm_.collisions.VisitJellies(area, [&](Cell cell, const Jelly& jelly) {
    if (jelly.IsPassthrough()) return;
    hit = true;
    const JellyBehaviour behaviour = jelly.GetFirstBehaviour();
    hitBouncy_ |= behaviour == JellyBehaviour::Bouncy || behaviour == JellyBehaviour::SuperBouncy;
    if (behaviour != JellyBehaviour::Transport || shouldTeleport_) return;
    const Vector2 way = MiddleOf(cell) - Moved(Box(), data_.Position).Center();
    teleportDirection_ = state_ == ClimbingCeiling && std::abs(way.y) > 1.4f ? Vector2(0, SignOf(way.y))
                         : std::abs(way.x) > 0.75f                           ? Vector2(SignOf(way.x), 0)
                                                                             : direction;
    teleportPosition_ = CornerOf(cell);
    shouldTeleport_ = true;
  });
  return hit;
}

const Obstacle* JCharacterController::ClimbableAt(const Rect& area) const {
  for (const Obstacle& o : realm_.collisions.obstacles)
    if (o.kind == Obstacle::Kind::Climbable && o.bounds.Overlaps(area)) return &o;
  return nullptr;
}
bool JCharacterController::IsClimbableAbove() const {
  return ClimbableAt({xCenterClimbableObject_, Bounds().YMax(), 0.01f, 0.01f}) != nullptr;
}

bool JCharacterController::IsTransportAbove() const {
  bool found = false;
  realm_.collisions.VisitJellies(
      Moved(kFullBounds, data_.Position + Vector2(0, 0.5f)),
      [&](Cell, const Jelly& jelly) { found |= jelly.GetFirstBehaviour() == JellyBehaviour::Transport; });
  return found;
}

bool JCharacterController::HasRoomAt(Vector2 offset) const {
  return IsFree(kFullBounds, offset) &&
         CollisionSystem::IsBoundsWithinWorldBounds(Moved(kFullBounds, data_.Position + offset));
}

// Two don't climb one ladder over each other.
bool JCharacterController::IsTouchingClimbingCharacter() const {
  Rect reach = Moved(kFullBounds, data_.Position);
  reach.height *= 1.2f;
  bool found = false;
  realm_.world.characters.VisitLoaded([&](const JCharacterController& other) {
    if (&other == this || other.Position().y <= data_.Position.y) return;
    found |= other.State() == ClimbingObject && !other.IsHidden() && other.Bounds().Overlaps(reach);
  });
  return found;
}

bool JCharacterController::HitTestMiniJump() const {
  const Vector2 above = data_.Position + kCrouchingBounds.Center() + Vector2(0, 2);
  return !realm_.collisions.HitTest(above) &&
         !realm_.collisions.HitTest(above + Vector2(static_cast<float>(facing_), 0));
}

bool JCharacterController::ClimbWallHitTest() const {
  const Vector2 beside =
      data_.Position + Vector2(static_cast<float>(facing_) * (kFullBounds.width / 2 + 0.01f), 1.4f);
  return realm_.collisions.HitTest({beside.x - 0.1f, beside.y - 0.1f, 0.2f, 0.2f});
}
bool JCharacterController::ShouldClimbWallFromGround() const {
  return Can(CharacterAbility::Climb) && Has(Foot | FootSide | HeadSide);
}
bool JCharacterController::ShouldClimbWallFromAir() const {
  return Can(CharacterAbility::Climb) && Has(HeadSide) && !Has(Head) && !Has(Foot) && ClimbWallHitTest();
}
bool JCharacterController::ShouldClimbRoof() const {
  return Can(CharacterAbility::Climb) &&
         realm_.collisions.HitTest(data_.Position + Vector2(0, kFullBounds.height + 0.01f)) &&
         IsFree(kHeadBounds, {0, -0.001f}) && !IsTransportAbove();
}

// --- Contacts

void JCharacterController::OnCollide(const Contact& contact) {
  const Vector2 way = contact.direction;
  bounceIsThing_ = contact.obstacle != nullptr;
  if (contact.obstacle) {
    if (contact.behaviour != JellyBehaviour::None) ProcessCollisionWithJellyBehaviour(contact);
    if (contact.obstacle->kind == Obstacle::Kind::Soft) return;
    if (contact.obstacle->kind == Obstacle::Kind::Platform) {
      data_.IsOnMovingPlatform = true;
      data_.MovingObjectPosition = contact.obstacle->thing;
      lastOnMovingPlatform_ = now_;
    }
  }
  if (way.y < 0 && !(didBounce_ && velocity_.y > 0)) {
    collisionState_ |= Foot;
    if (contact.jelly)
      steppedOn_ =
          contact.jelly.CompoundType.FilledCount() == 1 ? contact.jelly.CompoundType[0] : JellyType::None;
  } else if (way.y > 0)
    jumpingUp_ = false;
  // One that rises along a wall keeps its way.
  if ((way.x == 0 || velocity_.y < 0) && !didBounce_) velocity_ -= way * std::max(0.0f, Dot(way, velocity_));
  if (contact.jelly) ProcessCollisionWithJellyBehaviour(contact);
}

void JCharacterController::ProcessCollisionWithJellyBehaviour(const Contact& contact) {
  const bool fromAbove = contact.direction.y < 0;
  const Cell cell = CellOf(contact.bounds.Center());
  switch (contact.behaviour) {
    case JellyBehaviour::Magic:
      touchingMagic_ = true;
      magicJellyPosition_ = cell;
      break;
    case JellyBehaviour::Crumbling:
      if (fromAbove) realm_.crumbles.CrumbleAt(cell);
      break;
    case JellyBehaviour::Transport:
      if (fromAbove && frame_ - exitTeleportUpFrame_ <= 2) break;
      teleportPosition_ = CornerOf(cell);
      teleportDirection_ = contact.direction;
      shouldTeleport_ = true;
      break;
    case JellyBehaviour::Sticky:
      isStuck_ |=
          fromAbove && contact.bounds.x < data_.Position.x && data_.Position.x < contact.bounds.XMax();
      break;
    case JellyBehaviour::Bouncy:
    case JellyBehaviour::SuperBouncy:
      if (didBounce_) break;
      if (bounceIsThing_)
        realm_.objects.BounceTrigger(contact.obstacle->thing,
                                     contact.behaviour == JellyBehaviour::SuperBouncy);
      if (contact.direction.x != 0)
        BounceHorizontal(contact.behaviour == JellyBehaviour::SuperBouncy, contact.bounds.Center());
      else
        BounceVertical(contact.direction.y > 0, contact.behaviour == JellyBehaviour::SuperBouncy);
      if (state_ != Crouching) collisionState_ &= ~Foot;
      break;
    case JellyBehaviour::Dance:
      if (!fromAbove || wasStuck_) break;
      touchingDance_ = true;
      if (dancedOn_ == cell && now_ - lastSpotlight_ < kSpotlight) break;
      dancedOn_ = cell;
      lastSpotlight_ = now_;
      JelliesParticleHub::Fire("DanceSpotlight", CornerOf(cell) + Vector2(0.5f, 1), 1);
      JelliesParticleHub::Fire("DanceBlockHighlight", CornerOf(cell) + Vector2(0.5f, 1));
      break;
    case JellyBehaviour::ConveyorUL:
    case JellyBehaviour::ConveyorDR:
      if (fromAbove) conveyorVector_.x += contact.behaviour == JellyBehaviour::ConveyorUL ? -1.0f : 1.0f;
      break;
    default:
      break;
  }
}

void JCharacterController::BounceHorizontal(bool super, Vector2 thing) {
  FireBounce(super, thing);
  Face(-facing_);
  velocity_ =
      Vector2(static_cast<float>(facing_) * 6, (state_ == Crouching ? -0.1f : 12) * (super ? 1.75f : 1));
  disableAirControlUntil_ = now_ + 0.28;
  FinishBounce(super);
}

void JCharacterController::FireBounce(bool super, Vector2 at) {
  JelliesParticleHub::Fire(super ? "SuperBoomBounce" : "BoomBounce", at);
}

// The things that somebody jumps on have a sound of their own, but for a high jump.
void JCharacterController::FinishBounce(bool super) {
  lastBounceFrame_ = frame_;
  didBounce_ = true;
  if (super || !bounceIsThing_) OnEvent(*this, super ? CharacterEvent::SuperBounce : CharacterEvent::Bounce);
}

void JCharacterController::BounceVertical(bool up, bool super) {
  if (frame_ - lastBounceFrame_ > 5) FireBounce(super, data_.Position);
  const float strength = super ? 1.75f : 1, ahead = static_cast<float>(facing_) * 6;
  if (up)
    velocity_ = {0, strength * (state_ == Crouching ? -0.1f : -10)};
  else
    velocity_ = {ahead, state_ == Crouching ? -0.1f : strength * 12};
  FinishBounce(super);
}

// The jellies that it holds on to, at a wall or under a ceiling.
void JCharacterController::CheckClimbCollisions(Vector2 offset) {
  bounceIsThing_ = false;
  const bool wall = offset.x != 0;
  realm_.collisions.VisitJellies(
      Moved(kFullBounds, data_.Position + offset), [&](Cell cell, const Jelly& jelly) {
        if (jelly.IsPassthrough()) return;
        switch (jelly.GetFirstBehaviour()) {
          case JellyBehaviour::Magic:
            touchingMagic_ = true;
            magicJellyPosition_ = cell;
            break;
          case JellyBehaviour::Crumbling:
            realm_.crumbles.CrumbleAt(cell);
            break;
          case JellyBehaviour::Bouncy:
          case JellyBehaviour::SuperBouncy: {
            const bool super = jelly.GetFirstBehaviour() == JellyBehaviour::SuperBouncy;
            if (didBounce_) break;
            if (wall)
              BounceHorizontal(super, MiddleOf(cell));
            else
              BounceVertical(true, super);
            break;
          }
          case JellyBehaviour::ConveyorUL:
            conveyorVector_ += wall ? Vector2(0, 1) : Vector2(-1, 0);
            break;
          case JellyBehaviour::ConveyorDR:
            conveyorVector_ += wall ? Vector2(0, -1) : Vector2(1, 0);
            break;
          default:
            break;
        }
      });
}

void JCharacterController::UpdateWorldInteractions() {
  if (isStuck_ && !wasStuck_) velocity_ = {};
  if (touchingMagic_ && !wasTouchingMagic_) realm_.magic.StartMagic(magicJellyPosition_);
  if (state_ != Punching) return;
  // First the lower, then the upper jelly ahead of it.
  const float age = StateTime();
  if (age >= 0.2f)
    realm_.jellies.RemoveJellyAtPosition(
        CellOf(data_.Position + Vector2(static_cast<float>(facing_), age < 0.4f ? 0.5f : 1.5f)));
}

// What has grown where it stands breaks at once.
void JCharacterController::EmergencyBreakJellies() {
  std::vector<Cell> inside;
  realm_.collisions.VisitJellies(Grown(Moved(kCrouchingBounds, data_.Position), -0.1f),
                                 [&](Cell cell, const Jelly& jelly) {
                                   if (!jelly.IsPassthrough()) inside.push_back(cell);
                                 });
  for (const Cell& cell : inside) realm_.jellies.RemoveJellyAtPosition(cell);
}

// A step of one cell is taken without being asked.
void JCharacterController::UpdateMiniJump() {
  if ((collisionState_ & 15) == (Foot | FootSide) && IsMovingForward() && HitTestMiniJump())
    lastMiniJumpTime_ = now_;
}

// --- Platforms

const Obstacle* JCharacterController::MovingPlatform() const {
  if (!data_.IsOnMovingPlatform) return nullptr;
  for (const Obstacle& o : realm_.collisions.obstacles)
    if (o.kind == Obstacle::Kind::Platform && o.thing == data_.MovingObjectPosition) return &o;
  return nullptr;
}

// Pressed against something above, it falls through the platform.
void JCharacterController::HandleSquishedByMovingPlatform() {
  const Obstacle* platform = MovingPlatform();
  if (!platform || platform->velocity.y <= 0 || !Has(Head)) return;
  timedColliderIgnores_.push_back({platform->thing, now_ + 3});
  data_.IsOnMovingPlatform = false;
}

// --- Hiding in transport jellies

void JCharacterController::StartTransport() {
  StopJump();
  usesCrouchingCollider_ = isHidden_ = true;
  velocity_ = {};
  transporter_.StartTransport(teleportPosition_, teleportDirection_);
  OnEvent(*this, CharacterEvent::Transport);
}

void JCharacterController::TeleportTo(Vector2 position, Vector2 direction) {
  isHidden_ = false;
  wasTeleported_ = true;
  const float lower = direction.x != 0 ? 0.5f : direction.y < 0 ? Box().height : 0;
  data_.Position = {position.x + direction.x * Box().width / 2, std::nearbyint(position.y - lower)};
  velocity_ = {};
  if (direction.y > 0) {
    if (IsFree(kFullBounds, {0, 0.001f}))
      velocity_ = {static_cast<float>(facing_) * 4, 10};
    else
      exitTeleportUpFrame_ = frame_;
  }
  if (direction.x != 0) Face(static_cast<int>(direction.x));
  OnEvent(*this, CharacterEvent::TransportEnd);
}

}  // namespace Jiggum
