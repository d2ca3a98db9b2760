// What a character touches, and what that does to it.
#include <algorithm>

#include "modules/Jiggum/characters/JCharacterController.h"
#include "modules/Jiggum/effects/JelliesParticleHub.h"
#include "modules/Jiggum/world/World.h"

using namespace engine;

namespace Jiggum {

using enum CharacterState;

static constexpr double kSpotlight = 0.5;  // then it shines anew

// Zero counts as positive, so the result is a direction in every case.
static float SignOf(float value) { return value < 0 ? -1.0f : 1.0f; }

// --- Around it

bool JCharacterController::HitTest(const Rect& local, Vector2 offset, Vector2 direction) {
  // The two flags describe the latest test only, so they have to be read before the next one.
  bool hit = hitBouncy_ = hitObject_ = false;
  const auto visit = [&](const Collider& other) {
    hit = true;
    hitObject_ |= other.Blueprint != nullptr;
    const JellyBehaviour behaviour = other.ItsJelly.GetFirstBehaviour();
    hitBouncy_ |= behaviour == JellyBehaviour::Bouncy || behaviour == JellyBehaviour::SuperBouncy;
    // The first transport jelly found is kept. Once a teleport is pending, later ones don't change
    // its place or direction.
    if (behaviour != JellyBehaviour::Transport || shouldTeleport_) return;
    const Vector2 way = other.Bounds.Center() - Moved(Box(), data_.Position).Center();
    // The jelly's centre, seen from the middle of the body, decides the way in. With a centre 0.9
    // to the right the way is (1, 0), even if the test was made downwards; at 0.5 the tested
    // direction stands. Under a ceiling a large height difference goes first.
    teleportDirection_ = state_ == ClimbingCeiling && std::abs(way.y) > 1.4f ? Vector2(0, SignOf(way.y))
                         : std::abs(way.x) > 0.75f                           ? Vector2(SignOf(way.x), 0)
                                                                             : direction;
    teleportPosition_ = CornerOf(other.Position);
    shouldTeleport_ = true;
  };
  realm_.collisions.VisitCollidersWithinRect(Moved(local, data_.Position + offset),
                                             CollisionLayerMask::CharacterLayerMask, visit);
  return hit;
}

std::optional<float> JCharacterController::ClimbableAt(const Rect& area) const {
  // Where several climbable things overlap the area, the last one visited gives the middle.
  // Nothing there leaves it empty.
  std::optional<float> middle;
  realm_.collisions.VisitCollidersWithinRect(
      area, CollisionLayer::ClimbableObjects,
      [&](const Collider& thing) { middle = thing.Bounds.Center().x; });
  return middle;
}
bool JCharacterController::IsClimbableAbove() const {
  // A tiny area at the top of the body, on the middle line of the ladder and not of the character,
  // tells whether the ladder goes on.
  return ClimbableAt({xCenterClimbableObject_, Bounds().YMax(), 0.01f, 0.01f}).has_value();
}

bool JCharacterController::IsTransportAbove() const {
  bool found = false;
  realm_.collisions.VisitCollidersWithinRect(Moved(kFullBounds, data_.Position + Vector2(0, 0.5f)),
                                             CollisionLayer::Jellies, [&](const Collider& other) {
                                               found |= other.ItsJelly.GetFirstBehaviour() ==
                                                        JellyBehaviour::Transport;
                                             });
  return found;
}

bool JCharacterController::HasRoomAt(Vector2 offset) const {
  return IsFree(kFullBounds, offset) &&
         CollisionSystem::IsBoundsWithinWorldBounds(Moved(kFullBounds, data_.Position + offset));
}

// Two don't climb one ladder over each other.
bool JCharacterController::IsTouchingClimbingCharacter() const {
  // The reach grows by a fifth, upwards only, as the lower edge stays put. With the test for
  // height below, only the lower of two gives way; at equal heights neither does, so they can't
  // block each other.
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
  // True means that the way is clear. Two points are probed, both 2 above the middle of the
  // crouching body: one overhead and one a cell ahead, where the hop goes.
  const Vector2 above = data_.Position + kCrouchingBounds.Center() + Vector2(0, 2);
  return !realm_.collisions.HitTest(above) &&
         !realm_.collisions.HitTest(above + Vector2(static_cast<float>(facing_), 0));
}

bool JCharacterController::ClimbWallHitTest() const {
  // The probe is a square of 0.2 just beyond the side it faces, at a height of 1.4. So a wall too
  // low to reach that height can't be grabbed from the air.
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
  // There must be something right above the full height while the head itself is free. A transport
  // jelly overhead rules out hanging.
  return Can(CharacterAbility::Climb) &&
         realm_.collisions.HitTest(data_.Position + Vector2(0, kFullBounds.height + 0.01f)) &&
         IsFree(kHeadBounds, {0, -0.001f}) && !IsTransportAbove();
}

// --- Contacts

// The side of a thing that it met, if the thing reaches beyond it there.
JellyBehaviour JCharacterController::SideOf(const Collider& thing, Vector2 direction) const {
  // The direction points from the character to the thing, so a fall meets the top. With the body's
  // lower edge at 3, a thing that begins at 2 gives its top behaviour, and one that begins at 2.97
  // gives none, as it doesn't reach 0.05 beyond. The thing must have a blueprint.
  static constexpr float kBeyond = 0.05f;
  const Rect &o = thing.Bounds, c = Moved(Box(), data_.Position);
  const JObjectBlueprint& blueprint = *thing.Blueprint;
  if (direction.y < 0 && o.y < c.y - kBeyond) return blueprint.TopBehaviour;
  if (direction.y > 0 && o.YMax() > c.YMax() + kBeyond) return blueprint.BottomBehaviour;
  if (direction.x > 0 && o.XMax() > c.XMax() + kBeyond) return blueprint.LeftBehaviour;
  if (direction.x < 0 && o.x < c.x - kBeyond) return blueprint.RightBehaviour;
  return JellyBehaviour::None;
}

void JCharacterController::OnCollide(const Collider& other, Vector2 direction) {
  if (other.Layer == CollisionLayer::MovingPlatforms) {
    // Only a platform whose lower edge is under the feet carries it; one brushed from the side
    // doesn't. Its position is kept, not a pointer, and MovingPlatform looks it up again.
    if (direction.y < 0 && other.Bounds.y < data_.Position.y - 0.05f) {
      data_.IsOnMovingPlatform = true;
      data_.MovingObjectPosition = other.Position;
      lastOnMovingPlatform_ = now_;
    }
  } else if (other.Blueprint) {
    ProcessCollisionWithJellyBehaviour(other, SideOf(other, direction), direction);
    // A thing still has its effect when it isn't blocking, but it neither gives footing nor stops
    // the character.
    if (other.Layer != CollisionLayer::BlockingObjects) return;
  }
  // A bounce that already sends it upwards mustn't be undone by a neighbouring collider that
  // reports ground.
  if (direction.y < 0 && !(didBounce_ && velocity_.y > 0)) {
    collisionState_ |= Foot;
    const CompoundType& ground = other.ItsJelly.CompoundType;
    // Grass counts only where it is the sole filling of the compound.
    steppedOnGrass_ |= ground.FilledCount() == 1 && ground[0] == JellyType::Grass;
  } else if (direction.y > 0) {
    // Hitting something overhead ends the upward part of the jump.
    jumpingUp_ = false;
  }
  // One that rises along a wall keeps its way.
  if ((direction.x == 0 || velocity_.y < 0) && !didBounce_)
    velocity_ -= direction * std::max(0.0f, Dot(direction, velocity_));
  // This comes after the velocity has been cut, so that the speed a bounce gives survives. A
  // thing's side behaviour went first, and there didBounce_ protects it.
  if (other.ItsJelly)
    ProcessCollisionWithJellyBehaviour(other, other.ItsJelly.GetFirstBehaviour(), direction);
}

void JCharacterController::ProcessCollisionWithJellyBehaviour(const Collider& other, JellyBehaviour behaviour,
                                                              Vector2 direction) {
  const bool fromAbove = direction.y < 0;
  const Cell cell = other.Position;
  switch (behaviour) {
    case JellyBehaviour::Magic:
      touchingMagic_ = true;
      magicJellyPosition_ = cell;
      break;
    case JellyBehaviour::Crumbling:
      if (fromAbove) realm_.crumbles.CrumbleAt(cell);
      break;
    case JellyBehaviour::Transport:
      // For two frames after an upward exit without room, the jelly under its feet doesn't take it
      // in again. TeleportTo sets that frame.
      if (fromAbove && frame_ - exitTeleportUpFrame_ <= 2) break;
      teleportPosition_ = CornerOf(cell);
      teleportDirection_ = direction;
      shouldTeleport_ = true;
      break;
    case JellyBehaviour::Sticky:
      // Of two jellies underfoot only the one below the character's own x holds it. Exactly on the
      // border neither does.
      isStuck_ |= fromAbove && other.Bounds.x < data_.Position.x && data_.Position.x < other.Bounds.x + 1;
      break;
    case JellyBehaviour::Bouncy:
    case JellyBehaviour::SuperBouncy:
      // One bounce is enough: a second jelly met along with the first would turn it round again.
      if (didBounce_) break;
      // FinishBounce reads this to choose the sound, so it must be set before the bounce.
      bounceIsThing_ = other.Blueprint != nullptr;
      if (bounceIsThing_)
        realm_.objects.BounceTrigger(other.Position, behaviour == JellyBehaviour::SuperBouncy);
      if (direction.x != 0)
        BounceHorizontal(behaviour == JellyBehaviour::SuperBouncy, other.Bounds.Center());
      else
        BounceVertical(direction.y > 0, behaviour == JellyBehaviour::SuperBouncy);
      // After a bounce it no longer stands, or ground drag would eat the jump. A crouching one is
      // hardly lifted and keeps its footing.
      if (state_ != Crouching) collisionState_ &= ~Foot;
      break;
    case JellyBehaviour::Dance:
      if (!fromAbove || wasStuck_) break;
      touchingDance_ = true;
      ShineOn(cell);
      break;
    case JellyBehaviour::ConveyorUL:
    case JellyBehaviour::ConveyorDR:
      // Belts add up, so opposite ones cancel. UpdateExternalVelocity limits the sum to 1, so two
      // belts carry no faster than one.
      if (fromAbove) conveyorVector_.x += behaviour == JellyBehaviour::ConveyorUL ? -1.0f : 1.0f;
      break;
    default:
      break;
  }
}

// A light that is on goes out before it shines anew.
void JCharacterController::ShineOn(Cell cell) {
  // Two cells can be remembered. A third takes the slot of the older light, whose cell may then
  // shine again before its half second is over.
  auto& [one, other] = spotlights_;
  for (const Spotlight& light : spotlights_)
    if (light.at == cell && now_ - light.since < kSpotlight) return;
  (one.since < other.since ? one : other) = {cell, now_};
  JelliesParticleHub::Fire("DanceSpotlight", CornerOf(cell) + Vector2(0.5f, 1), 1);
  JelliesParticleHub::Fire("DanceBlockHighlight", CornerOf(cell) + Vector2(0.5f, 1));
}

void JCharacterController::BounceHorizontal(bool super, Vector2 thing) {
  FireBounce(super, thing);
  // It turns first, so the new facing already points away from the jelly. Someone facing right
  // leaves with (-6, 12), or (-6, 21) from a super bounce.
  Face(-facing_);
  velocity_ =
      Vector2(static_cast<float>(facing_) * 6, (state_ == Crouching ? -0.1f : 12) * (super ? 1.75f : 1));
  // Without this pause a key still held towards the jelly would replace the sideways speed at once
  // in MoveHorizontalDirection.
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
  // Quick bounces in a row show the effect only after more than 5 frames. FinishBounce renews the
  // frame, so it has to come after this test.
  if (frame_ - lastBounceFrame_ > 5) FireBounce(super, data_.Position);
  // Up means that the jelly is overhead: it throws the character straight down at 10, or 17.5 when
  // super. From below it goes up at 12 or 21 and 6 ahead.
  const float strength = super ? 1.75f : 1, ahead = static_cast<float>(facing_) * 6;
  if (up)
    velocity_ = {0, strength * (state_ == Crouching ? -0.1f : -10)};
  else
    velocity_ = {ahead, state_ == Crouching ? -0.1f : strength * 12};
  FinishBounce(super);
}

// The jellies that it holds on to, at a wall or under a ceiling.
void JCharacterController::CheckClimbCollisions(Vector2 offset) {
  // Only jellies are visited here, so a bounce has to make the plain sound, whatever an earlier
  // collision left behind.
  bounceIsThing_ = false;
  // A sideways offset means a wall, any other a ceiling. The same belt then carries up or down on
  // the wall, and left or right under the ceiling.
  const bool wall = offset.x != 0;
  realm_.collisions.VisitCollidersWithinRect(
      Moved(kFullBounds, data_.Position + offset), CollisionLayer::Jellies, [&](const Collider& other) {
        const Jelly& jelly = other.ItsJelly;
        const Cell cell = other.Position;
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
  // Both lines act on the change only: getting stuck stops it once, and magic starts once for a
  // touch that lasts.
  if (isStuck_ && !wasStuck_) velocity_ = {};
  if (touchingMagic_ && !wasTouchingMagic_) realm_.magic.StartMagic(magicJellyPosition_);
  if (state_ != Punching) return;
  // First the lower, then the upper jelly ahead of it.
  const float age = StateTime();
  // Nothing breaks in the first 0.2 seconds. With the character at (3.5, 2) and facing right, the
  // point is (4.5, 2.5) until 0.4 and (4.5, 3.5) from then on.
  if (age >= 0.2f)
    realm_.jellies.RemoveJellyAtPosition(
        CellOf(data_.Position + Vector2(static_cast<float>(facing_), age < 0.4f ? 0.5f : 1.5f)));
}

// What has grown where it stands breaks at once.
void JCharacterController::EmergencyBreakJellies() {
  // The cells are gathered first, so that nothing is removed while the colliders are being
  // visited. The area is shrunk by 0.1, which spares jellies that it merely touches.
  std::vector<Cell> inside;
  realm_.collisions.VisitCollidersWithinRect(
      Grown(Moved(kCrouchingBounds, data_.Position), -0.1f), CollisionLayer::Jellies,
      [&](const Collider& jelly) { inside.push_back(jelly.Position); });
  for (const Cell& cell : inside) realm_.jellies.RemoveJellyAtPosition(cell);
}

// A step of one cell is taken without being asked.
void JCharacterController::UpdateMiniJump() {
  // The comparison is exact: a further contact among the lowest four flags rules out the hop, so a
  // higher obstacle isn't taken for a step.
  if ((collisionState_ & 15) == (Foot | FootSide) && IsMovingForward() && HitTestMiniJump())
    lastMiniJumpTime_ = now_;
}

// --- Platforms

const Collider* JCharacterController::MovingPlatform() const {
  // The result may be null even for a carried character, if the lookup finds no platform; callers
  // test for it.
  return data_.IsOnMovingPlatform ? realm_.collisions.MovingPlatformOf(data_.MovingObjectPosition) : nullptr;
}

// Pressed against something above, it falls through the platform.
void JCharacterController::HandleSquishedByMovingPlatform() {
  const Collider* platform = MovingPlatform();
  if (!platform || platform->Velocity.y <= 0 || !Has(Head)) return;
  // Move hands the timed entries to the solver, so the platform doesn't stop it for 3 seconds and
  // it can drop clear.
  timedColliderIgnores_.push_back({platform->Position, now_ + 3});
  data_.IsOnMovingPlatform = false;
}

// --- Hiding in transport jellies

void JCharacterController::StartTransport() {
  StopJump();
  // Being hidden makes Move return early, so the character stays where it is until TeleportTo
  // shows it again.
  usesCrouchingCollider_ = isHidden_ = true;
  velocity_ = {};
  transporter_.StartTransport(teleportPosition_, teleportDirection_);
  OnEvent(*this, CharacterEvent::Transport);
}

void JCharacterController::TeleportTo(Vector2 position, Vector2 direction) {
  isHidden_ = false;
  wasTeleported_ = true;
  // How far its feet lie below the exit depends on the way out: half a unit sideways, the whole
  // body downwards, nothing upwards. Leaving sideways at a height of 3.5 puts them at 3. The
  // rounding then sets them on a whole cell.
  const float lower = direction.x != 0 ? 0.5f : direction.y < 0 ? Box().height : 0;
  data_.Position = {position.x + direction.x * Box().width / 2, std::nearbyint(position.y - lower)};
  velocity_ = {};
  if (direction.y > 0) {
    // With room to stand it hops off the jelly. Without, it stays on it, and the frame is noted so
    // that the contact doesn't send it straight back.
    if (IsFree(kFullBounds, {0, 0.001f}))
      velocity_ = {static_cast<float>(facing_) * 4, 10};
    else
      exitTeleportUpFrame_ = frame_;
  }
  if (direction.x != 0) Face(static_cast<int>(direction.x));
  OnEvent(*this, CharacterEvent::TransportEnd);
}

}  // namespace Jiggum
