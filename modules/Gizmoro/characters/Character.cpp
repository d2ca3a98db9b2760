/*
 * Gives the machines their common ground: activation, grid arithmetic, collision, rolling and
 * clips. Collision compares boxes of all machines through All(), and tests blocks by the ground
 * area that they share with the machine. Roll joins these tests for free movement, while WalkTo
 * tests nothing and relies on its caller to have checked the cell. Subclasses call OnStart here
 * before they use clips, since it fetches the Animation from the model.
 */
#include "modules/Gizmoro/characters/Character.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/animation/Animator.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Fields.h"
#include "engine/core/Time.h"
#include "engine/render/Camera.h"
#include "modules/Gizmoro/map/World.h"
#include "modules/Gizmoro/sounds/Sounds.h"

using namespace engine;

namespace Gizmoro {

static constexpr float kRadians = std::numbers::pi_v<float> / 180;

// Drops references to machines that are gone on each call, so the loops below use the entries
// unchecked. For the same reason, calling it again inside such a loop may shift the entries under
// it.
std::vector<Ref<Character>>& Character::All() {
  static std::vector<Ref<Character>> all;
  std::erase_if(all, [](const Ref<Character>& one) { return !one; });
  return all;
}

void Character::Fields(FieldVisitor& f) {
  f("toolSet", toolSet), f("musicTrack", musicTrack), f("characterModel", characterModel);
  f("characterIndicator", characterIndicator), f("bounds", bounds), f("headHeight", headHeight_),
      f("radius", radius_);
}

void Character::OnStart() {
  if (characterModel) clips_ = characterModel->Get<Animation>();
  if (characterIndicator) characterIndicator->SetActive(active_);
}

void Character::willBecomeActive() {
  active_ = true;
  MusicSync::ChangeTrack(musicTrack);
  if (characterIndicator) characterIndicator->SetActive(true);
}
void Character::willDeactivateCharacter() {
  // Clears what the controls wrote last, so that the machine doesn't go on turning or rolling
  // without them.
  wheelAngle = 0;
  wheelDirection = 0;
  ballRotationSpeed = {};
  active_ = false;
  if (characterIndicator) characterIndicator->SetActive(false);
}

// --- On the grid

float Character::Snap(float value) { return std::nearbyint(value); }
float Character::AngleForDirection(CharacterDirection d) {
  return d == right ? 90 : d == back ? 180 : d == left ? -90 : 0;
}
Vector3 Character::DirectionVector(CharacterDirection d) const {
  // The model's heading counts if there is one, as it may differ from the owner's. Heading 0 looks
  // along z, and 90 along x.
  float angle =
      ((characterModel ? characterModel->EulerAngles().y : Owner().EulerAngles().y) + AngleForDirection(d)) *
      kRadians;
  return {std::sin(angle), 0, std::cos(angle)};
}
Vector3 Character::CellInFront() const {
  Vector3 at = Place(), ahead = DirectionVector(forward);
  return {Snap(at.x + ahead.x), at.y, Snap(at.z + ahead.z)};
}

// How far two boxes stand in each other. Those that touch are in each other's way, too; below 0 they don't.
static float Overlap(const Bounds& one, const Bounds& other) {
  const Vector3 reach = one.extents + other.extents, way = other.center - one.center;
  // Boxes apart in height never collide. Otherwise the smaller of the two depths counts: half
  // sizes of 0.975 with centres 1.5 apart in x give 1.95 - 1.5 = 0.45.
  if (std::abs(way.y) > reach.y) return -1;
  return std::min(reach.x - std::abs(way.x), reach.z - std::abs(way.z));
}
// Half sizes of 0.475 on neighbouring cells give 0.95 - 1 = -0.05, so machines can stand side by
// side. With othersOnGround a lifted machine blocks the cell beneath it as well.
bool Character::IsFree(const Vector3& center, bool othersOnGround) const {
  for (const Ref<Character>& other : All()) {
    if (other.Get() == this) continue;
    Vector3 at = other->Place();
    if (othersOnGround) at.y = 0;
    if (Overlap({center, bounds}, {at, other->bounds}) >= 0) return false;
  }
  return true;
}

// Takes the first hit in the order of the list, not the nearest.
Character* Character::AnyAbove(const Vector3& point) const {
  float distance;
  for (const Ref<Character>& other : All())
    if (other.Get() != this && Bounds{other->Place(), other->bounds}.Raycast({point, {0, 1, 0}}, distance))
      return other.Get();
  return nullptr;
}

bool Character::IsOccupied(const Vector3& point) const {
  return std::ranges::any_of(All(), [&](const Ref<Character>& other) {
    return other.Get() != this && Bounds{other->Place(), other->bounds}.Contains(point);
  });
}

// Types begin one above the colours: colour 0 gives type 1.
int Character::CurrentType() const { return World::Instance()->CurrentColor() + 1; }

VoxelChunks& Character::Blocks() { return World::Instance()->Blocks(); }
bool Character::IsNearBlocks(const Vector3& place) const {
  for (float x : {-1.f, 0.f, 1.f})
    for (float z : {-1.f, 0.f, 1.f})
      if (Blocks().blockHeightForPosition(place + Vector3(x, 0, z)) > 0) return true;
  return false;
}
// Searches downwards, so gaps are skipped: with blocks at 1 and 4, level 3 gives 1.
int Character::TopUpTo(const Vector3& place, int level) const {
  while (level > 0 && !Blocks().hasBlockAtPosition(place, level)) --level;
  return level;
}
void Character::SnapToCell() {
  Vector3 at = Place();
  PutAt({Snap(at.x), Snap(at.y), Snap(at.z)});
}
void Character::TurnQuarter(bool toRight) {
  // Rounds to a quarter before adding one, so small errors don't pile up: 88 degrees to the right
  // become 180.
  Owner().SetEulerAngles({0, Snap(Owner().EulerAngles().y / 90) * 90 + (toRight ? 90.f : -90.f), 0});
}

// The place is worked out back from the target, so the last step lands exactly on it. The target
// is taken by value because the routine outlives the call. Each footstep sounds in the one frame
// in which its distance is passed, and a walk of length 0 does nothing.
Routine Character::WalkTo(Vector3 target, float speed, float firstStep, float secondStep) {
  Vector3 way = (target - Place()).Normalized();
  for (float left = (target - Place()).Length(), before; left > 0; co_await NextFrame()) {
    before = left;
    left = std::max(0.f, left - speed * Time::DeltaTime());
    PutAt(target - way * left);
    if (before > firstStep && left <= firstStep) AudioManager::Play("footstep1");
    if (before > secondStep && left <= secondStep) AudioManager::Play("footstep2");
  }
}

// --- Rolling

Vector3 Character::CameraRelative(Vector2 drive) const {
  Ref<Camera> camera = Camera::Main();
  // Only the camera's yaw counts, so looking down steeply neither tilts nor shortens the drive.
  // Without a camera the world's axes apply.
  return Quaternion::Euler({0, camera ? camera->Owner().EulerAngles().y : 0, 0}) *
         Vector3(drive.x, 0, drive.y);
}

void Character::EaseDrive(bool always) {
  // Takes 4/60, about 7 percent, each frame at 60 frames a second; the clamp keeps a long frame
  // from reversing the drive.
  if (isIdling || always) ballRotationSpeed = ballRotationSpeed * (1 - Clamp01(4 * Time::DeltaTime()));
}

float Character::Buried(const Vector3& place, const Vector3& cell) const {
  const int lowest = Blocks().lowestBlockHeight(cell);
  // The lowest block's underside is at its level minus 1. With half a height of 0.975, level 2
  // blocks (1 < 1.95) and level 3 lets the machine pass below (2 >= 1.95).
  if (lowest <= 0 || static_cast<float>(lowest - 1) >= 2 * bounds.y) return 0;  // its head bumps, too
  const auto shared = [this](float way) {
    // The stretch shared along one axis by the cell and a square of half width radius_. With 0.45
    // and centres 0.7 apart it is 0.25; with equal centres it is capped at 0.9.
    return std::clamp(radius_ + 0.5f - std::abs(way), 0.f, std::min(1.f, 2 * radius_));
  };
  return shared(cell.x - place.x) * shared(cell.z - place.z);
}

bool Character::Digs(const Vector3& from, const Vector3& to) const {
  // Only growth counts as digging, cell by cell, so a machine that is already inside a block can
  // back out. The tolerance keeps rounding from stopping a slide along a wall. The nine cells
  // around the goal are enough for a radius_ up to 1.
  constexpr float kRounding = 0.0001f;
  for (float x : {-1.f, 0.f, 1.f})
    for (float z : {-1.f, 0.f, 1.f}) {
      const Vector3 cell{Snap(to.x) + x, 0, Snap(to.z) + z};
      if (Buried(to, cell) > Buried(from, cell) + kRounding) return true;
    }
  return false;
}

bool Character::IsBeyondEdge(const Vector3& place) const {
  constexpr float kEdge = 0.5f;
  // Cells run from -29 to 30 and reach half a unit further. With a radius of 0.45 the centre may
  // lie between -29.05 and 30.05.
  return place.x < -29 - kEdge + radius_ || place.x > 30 + kEdge - radius_ ||
         place.z < -29 - kEdge + radius_ || place.z > 30 + kEdge - radius_;
}

bool Character::Pushes(const Vector3& from, const Vector3& to) const {
  return std::ranges::any_of(All(), [&](const Ref<Character>& other) {
    const Bounds its{other->Place(), other->bounds};
    // As with blocks, a deeper overlap is refused, while one that stays equal or shrinks is
    // allowed.
    const float overlap = Overlap({to, bounds}, its);
    return other.Get() != this && overlap >= 0 && overlap > Overlap({from, bounds}, its);
  });
}

Vector3 Character::Roll(Vector3 step) {
  // At most 10 units a second, which is a sixth of a unit a frame at 60 frames a second.
  float length = step.Length(), most = 10 * Time::DeltaTime();
  if (length > most && length > 0) step = step * (most / length);
  Vector3 before = Place(), now = before;
  now.y = 0;
  // A block may have come down on it, or a machine beside it: it can leave them, but goes no deeper.
  auto fits = [&](const Vector3& next) {
    return (!IsBeyondEdge(next) || IsBeyondEdge(now)) && !Digs(now, next) && !Pushes(now, next);
  };
  // The axes are tried one after the other, so when x is blocked the z part still goes through and
  // the machine slides. The second test starts from the result of the first, which keeps it from
  // cutting a corner.
  if (Vector3 next = now + Vector3(step.x, 0, 0); fits(next)) now = next;
  if (Vector3 next = now + Vector3(0, 0, step.z); fits(next)) now = next;
  PutAt(now);
  return now - before;
}

void Character::RollingSound(AudioSource& source, float speed, float lowest, float loudness) {
  // With a lowest speed of 1 and a loudness of 0.1, speed 6 gives pitch 0.96 and volume 0.5. Play
  // is called only when silent, so the sound isn't restarted each frame.
  if (speed <= lowest) return source.Stop();
  source.SetPitch(0.9f + std::min(0.01f * speed, 0.1f));
  source.SetVolume(Clamp01((speed - lowest) * loudness));
  if (!source.IsPlaying()) source.Play();
}

// --- Clips

int Character::currentAnimationIndex() const { return characterModel->Get<Animator>()->Current().pathHash; }
// Looks once a frame and keeps waiting until the state is reached. The name is a copy, as the
// caller's string may be gone by then.
Routine Character::SetBooleanWhenReachedState(int animationStateIndex, std::string name, bool value) {
  while (currentAnimationIndex() != animationStateIndex) co_await EndOfFrame();
  characterModel->Get<Animator>()->SetBool(name, value);
}

bool Character::Play(const std::string& clip, float speed) {
  if (!clips_ || !clips_->State(clip)) return false;
  // Rewinding makes a clip that is already running begin again; GoOnPlaying avoids this by asking
  // first. A missing clip gives false and leaves the current one alone.
  clips_->Rewind(clip);
  clips_->State(clip)->speed = speed;
  return clips_->Play(clip);
}
void Character::GoOnPlaying(const std::string& clip, float speed) {
  if (!IsPlaying(clip)) Play(clip, speed);
}
Routine Character::PlayOut(std::string clip, float speed) {
  // Without this a caller would have no clip to wait for; a missing one simply counts as ended.
  if (!Play(clip, speed)) co_return;
  while (IsPlaying(clip)) co_await NextFrame();
}

}  // namespace Gizmoro
