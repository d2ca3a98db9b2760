/*
 * Runs things that burn down and blast as states with a clock: a tap, magic or another blast
 * lights the fuse through Explode, Tick moves the time on, and Proceed then decides whether a
 * state has ended. A bomb blasts at the end of its fuse. A firework flies, bursts, grows again and
 * is idle, ready for the next time.
 */
#include "modules/Jiggum/objects/ExplosiveObjects.h"

#include "engine/core/Random.h"
#include "modules/Jiggum/effects/JelliesParticleHub.h"
#include "modules/Jiggum/world/Realm.h"

using namespace engine;

namespace Jiggum {

using Hub = JelliesAudioHubGame;

static constexpr float kPulse = 0.3f, kMagicFuse = 0.75f, kRestore = 0.3f;

float ExplosiveObject::rand() { return Random::Range(-0.05f, 0.05f); }

void ExplosiveObject::OnTap() {
  if (root_->Blueprint->TriggerOnTap) Explode(fuse_);
}
void ExplosiveObject::MagicTrigger() {
  if (!root_->Blueprint->TriggerOnMagic) return;
  Explode(kMagicFuse);
  FireMagicEffect();
}

void ExplosiveObject::Explode(float fuseSeconds) {
  // Whatever has begun keeps its time; a second tap or blast doesn't restart it.
  if (state_ != State::Idle) return;
  PrepareDeleteAnimation(kPulse);
  Begin(State::Fuse, fuseSeconds);
}

void ExplosiveObject::Begin(State state, float duration) {
  state_ = state;
  elapsed_ = 0;
  duration_ = duration;
}

void ExplosiveObject::Tick(float seconds) {
  JObjectView::Tick(seconds);
  if (state_ == State::Idle || !realm_) return;
  elapsed_ += seconds;
  shake_ = {rand(), rand()};
  if (state_ != State::Restore) Hub::KeepPlaying(&Hub::FuseBurns, fuseSoundSource_);
  Proceed();
}

void ExplosiveObject::Blast(const Rect& area) {
  Hub::PlayObject(root_->Blueprint->TriggerSound);
  EachCellIn(area, [&](Cell cell) { realm_->jellies.RemoveJellyAtPosition(cell); });
  realm_->objects.VisitObjects([&](JellyObject& object) {
    if (object.GetGridBounds().Overlaps(area)) realm_->objects.Explode(object);
  });
}

void BombObject::Proceed() {
  if (!HasEnded()) return;
  JelliesParticleHub::Fire("BombExplotion", root_->Center(), -2);
  // The base version is called by name, since this class's own would only ask for another fuse.
  JObjectView::HandleExplosion();
  Blast(Grown(root_->GetGridBounds(), 1));
}

// Slow at first, and trembling less and less.
Vector2 FireworkObject::RocketPosition() const {
  if (GetState() != State::Flight) return {};
  const float share = 1 - Left();
  // Halfway through, share is 0.5: the rocket is 5 * 0.125 = 0.625 cells up and trembles half as
  // much.
  return Vector2(0, UpwardsMovement * share * share * share) + shake_ * (1 - share);
}

Vector2 FireworkObject::Tip() const { return root_->Center() + RocketPosition() + Vector2(0, 0.5f); }

void FireworkObject::Proceed() {
  if (GetState() == State::Flight) {
    if (HasEnded() || realm_->collisions.HitTest(Tip())) Burst();
  } else if (HasEnded() && GetState() == State::Fuse) {
    Begin(State::Flight, MOVE_DURATION);
    Hub::PlayObject("Rocket");
  } else if (HasEnded()) {
    Begin(State::Idle, 1);
  }
}

void FireworkObject::Burst() {
  // Taken before Begin, because RocketPosition is zero in other states than Flight and the blast
  // would stay at the firework's place.
  const Vector2 at = Tip();
  JelliesParticleHub::Fire("FireworkExplosion", at, -2);
  Begin(State::Restore, kRestore);
  const Vector2 size = root_->GetGridBounds().Size(), corner = CornerOf(CellOf(at));
  Blast(Grown({corner.x, corner.y, size.x, size.y}, 1));
}

}  // namespace Jiggum
