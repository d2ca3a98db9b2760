/*
 * Runs the toys on the floor: a ball with its own simple physics, mushrooms that burst and flowers
 * that are put on. Footsteps reported to OnCharacterFootstep use up a grown mushroom or flower at
 * once, and a flower then travels in attaching_ until Tick puts it on the plant. Tick also moves
 * the ball, lets new toys grow and places the one toy that wetness may have pending. The mushroom
 * and flower lists are static, so a new manager finds what an earlier one left. Painting is split
 * in two, so that the held ball and flying flowers can be drawn apart from the floor.
 */
#include "modules/Greenvat/flat/lab/ToyManager.h"

#include <algorithm>

#include "engine/core/Random.h"

using namespace engine;

namespace Greenvat::Flat {

static constexpr float kGravity = 15, kAttachmentTime = 1.4f, kApart = 1.5f, kMiddle = 2.2f, kMaxSpeed = 22;
static constexpr size_t kMostMushrooms = 20, kMostFlowers = 6;
static constexpr int kLooks = 5;
static constexpr Color kPotato{0.83f, 0.65f, 0.40f, 1}, kCap{0.91f, 0.28f, 0.26f, 1},
    kStem{0.99f, 0.94f, 0.84f, 1}, kWhite{1, 1, 1, 1}, kInk{0.17f, 0.14f, 0.25f, 1};

// --- The ball

void PotatoBall::Grab(Vector2 finger) {
  finger_ = finger;
  volley_ = 0;
  around_.sounds.Play("PickUp", 1.1f);
}

void PotatoBall::Tick(float seconds, const std::vector<CharacterPlant*>& plants) {
  sinceSound_ += seconds;
  sinceKick_ += seconds;
  // The springs are too stiff for a long frame in one go, so they advance in steps of at most
  // 0.01: a frame of 0.025 becomes 0.01, 0.01 and 0.005.
  for (float left = seconds; left > 0; left -= 0.01f) {
    const float step = std::min(left, 0.01f);
    if (finger_) {
      // A damped spring pulls the middle of the ball to the finger, which is why kRadius is taken
      // off for its lowest point. The speed it builds up is kept on release and becomes the throw.
      speed_ += ((*finger_ - Vector2(0, kRadius) - at_) * 190 - speed_ * 22) * step;
      at_ += speed_ * step;
    }
    squashSpeed_ += (-squash_ * 260 - squashSpeed_ * 10) * step;
    squash_ = Clamp(squash_ + squashSpeed_ * step, -0.4f, 0.4f);
  }
  // While held, the ball's floor line can come nearer with a low finger but does not move back
  // when it is lifted. This line is where it lands after release.
  if (finger_)
    floorY_ = Clamp(std::min(floorY_, at_.y), around_.room.floorNear, around_.room.floorFar);
  else
    Fly(seconds);
  // Distance over radius is the angle rolled, in radians. Moving 0.46 to the right turns it by
  // about -46 degrees after the factor of 0.8.
  turn_ -= speed_.x * seconds / kRadius * kRadToDeg * 0.8f;
  for (CharacterPlant* plant : plants) {
    if (finger_) plant->reactor.LookAt(at_, 0, 1, 1.5f);
    Meet(*plant);
  }
}

void PotatoBall::Fly(float seconds) {
  // The cap comes before the move, so a wild throw cannot carry the ball further than 22 per
  // second allows.
  if (speed_.Length() > kMaxSpeed) speed_ = speed_.Normalized() * kMaxSpeed;
  speed_.y -= kGravity * seconds;
  const Vector2 before = at_;
  at_ += speed_ * seconds;
  const float wall = Clamp(at_.x, around_.room.left, around_.room.right);
  if (wall != at_.x) {
    at_.x = wall;
    Bump(std::abs(speed_.x));
    speed_.x *= -0.7f;
  }
  // at_ is the lowest point, so the top of the ball touches the ceiling two radii earlier.
  if (at_.y > around_.room.ceiling - kRadius * 2) {
    at_.y = around_.room.ceiling - kRadius * 2;
    Bump(speed_.y);
    speed_.y *= -0.6f;
  }
  // Shelves are looked for only on the way down, so a rising ball passes them from below. The
  // point before the move is needed to notice a shelf crossed within one frame.
  LabShelf* shelf = speed_.y < 0 ? around_.room.ShelfBetween(before, at_) : nullptr;
  const float ground = shelf ? shelf->TopAt(at_.x) : floorY_;
  if (at_.y > ground) return;
  if (shelf)
    shelf->Shake(-speed_.y * 1.5f * (at_.x < shelf->x ? 1.0f : -1.0f));
  else
    volley_ = 0;
  at_.y = ground;
  // A fall at 6 bounces back at 3.96. Below 1.2 the ball comes to rest, or the little speed that
  // gravity adds in each frame would keep it hopping.
  if (speed_.y < -1.2f) {
    Bump(-speed_.y);
    speed_.y *= -0.66f;
  } else
    speed_.y = 0;
  // Reached only on the floor or a shelf, so the ball is not slowed sideways in the air.
  speed_.x -= speed_.x * Clamp01(seconds * 1.1f);
}

void PotatoBall::Bump(float speed) {
  squashSpeed_ += std::min(6.0f, speed * 0.5f);
  // Soft or quickly repeated bumps still squash the ball but stay silent. A bump at 6 plays with a
  // last argument of 0.5.
  if (sinceSound_ < 0.07f || speed < 1) return;
  sinceSound_ = 0;
  around_.sounds.Play("BumpSoft", 1.2f, Clamp01(speed / 12));
}

// Who runs into it kicks it. Who is hit by it is amazed, and by the second time delighted.
void PotatoBall::Meet(CharacterPlant& plant) {
  // One contact would otherwise count as a new kick in each frame, so hits are at least 0.35
  // seconds apart.
  if (finger_ || sinceKick_ < 0.35f) return;
  const Vector2 way = at_ - plant.position;
  const float near = kRadius + plant.view.HalfWidth() * 0.8f;
  if (std::abs(way.x) > near || way.y < -0.5f || way.y > plant.view.Height()) return;
  // Ball and plant may overlap on screen while standing at different depths of the floor. That is
  // a miss, unless the plant is in the air or the ball is at least 1 above its feet.
  if (std::abs(floorY_ - plant.GroundY()) > 0.45f && !plant.IsInAirState() && way.y < 1) return;
  const Vector2 towards = speed_ - plant.velocity;
  // The same sign means that the ball is already moving away from the plant; below a relative
  // speed of 6 it is let go.
  if (towards.x * way.x > 0 && towards.Length() < 6) return;
  if (towards.Length() < 0.8f) return;
  sinceKick_ = 0;
  ++volley_;
  // Only who moves gives it more than it had.
  const float run = plant.velocity.Length(), kick = 1.6f * run + 0.45f * speed_.Length();
  const bool atWall = at_.x < around_.room.left + 0.5f || at_.x > around_.room.right - 0.5f;
  // A plant running at 2 into a resting ball gives a kick of 3.2, so the ball leaves at 3.2
  // sideways and 4.92 up. Close to a wall it is thrown back into the room at a fixed speed, as a
  // kick towards the wall would leave it stuck there.
  speed_ = atWall ? Vector2(at_.x < 0 ? 6.0f : -6.0f, 7)
                  : Vector2(Sign(way.x) * kick, kick * 0.6f + std::min(3.0f, run * 2));
  Bump(kick);
  around_.particles.Splash(at_ + Vector2(0, kRadius), 5, 2, {1, 1, 1, 0.7f});
  plant.reactor.React(volley_ > 1 ? ReactionEnum::Jump : ReactionEnum::Surprised);
  plant.view.Push(2);
}

void PotatoBall::PaintShadow(PlantPainter& painter) const {
  // The shadow shrinks and fades with height: 4 above the floor it has half its size.
  const float away = std::max(0.0f, at_.y - floorY_), size = 0.5f / (1 + 0.25f * away);
  painter.Spot({at_.x, floorY_ + 0.03f}, {size, size * 0.25f},
               Color(0.11f, 0.07f, 0.22f, 0.3f / (1 + 0.4f * away)));
}

void PotatoBall::Paint(PlantPainter& painter) const {
  const Vector2 middle = at_ + Vector2(0, kRadius * (1 - squash_)),
                size = Vector2(1 + squash_ * 0.7f, 1 - squash_) * around_.room.ScaleAt(floorY_);
  painter.Ball(middle, size * kRadius * Vector2(1.06f, 0.98f), kPotato);
  const float turn = turn_ * kDegToRad;
  // The axes turn with the roll and are stretched afterwards, so the squash stays upright however
  // far the ball has rolled, while dots and face turn with it.
  const Vector2 x = Vector2(std::cos(turn), std::sin(turn)) * kRadius * size,
                y = Vector2(-std::sin(turn), std::cos(turn)) * kRadius * size;
  for (const Vector2 dot : {Vector2(0.5f, 0.5f), Vector2(-0.62f, 0.2f), Vector2(0.15f, -0.66f)})
    painter.Spot(middle + x * dot.x + y * dot.y, {0.045f, 0.045f}, Darker(kPotato, 0.35f));
  for (float side : {-0.28f, 0.28f}) {
    const Vector2 eye = middle + x * side + y * 0.18f;
    painter.Spot(eye, {0.11f, 0.11f}, kWhite);
    painter.Spot(eye + Vector2(0.02f, 0), {0.06f, 0.06f}, kInk);
  }
  painter.Limb(middle + x * -0.2f - y * 0.2f, middle - y * 0.42f, middle + x * 0.2f - y * 0.2f, 0.05f, 0.05f,
               kInk);
}

// --- All toys

ToyManager::ToyManager(const Surroundings& around)
    : around_(around), ball_(around, {Random::Value() < 0.5f ? -3.9f : 4.1f, -3.9f}) {
  // Only sizes that are not there yet are added, since the lists may still be filled from before.
  // These toys start fully grown.
  for (Size size : {Size::Small, Size::Medium, Size::Large})
    if (std::ranges::none_of(mushrooms_, [&](const MushroomInfo& mushroom) { return mushroom.size == size; }))
      mushrooms_.push_back({GetRandomPosition(), size});
  while (flowers_.size() < 2) flowers_.push_back({GetRandomPosition(), Random::Range(0, kLooks)});
}

bool ToyManager::CanSpawnAt(Vector2 at) const {
  // Works for both lists, as both kinds have a place named at. A distance of exactly kApart is
  // still too close.
  auto isFree = [&](const auto& toy) { return Distance(toy.at, at) > kApart; };
  return std::ranges::all_of(mushrooms_, isFree) && std::ranges::all_of(flowers_, isFree);
}

// The middle of the room stays clear.
Vector2 ToyManager::GetRandomPosition() const {
  Vector2 at;
  // After 20 failed tries the last place is taken even if it is crowded or in the middle, so a
  // full room cannot hold this up forever.
  for (int i = 0; i < 20; ++i) {
    at = {Random::Range(around_.room.left + 1, around_.room.right - 1),
          Random::Range(around_.room.floorNear + 0.1f, around_.room.floorFar - 0.2f)};
    if (std::abs(at.x) > kMiddle && CanSpawnAt(at)) break;
  }
  return at;
}

void ToyManager::AddToyFromWetness(Vector2 at) {
  // One toy can be pending at a time; further wet places are ignored until Tick has dealt with it,
  // a second later.
  if (!nextToy_) {
    nextToy_ = at;
    nextToyDelay_ = 1;
  }
}

std::optional<Vector2> ToyManager::GetClosestToy(Vector2 at, float within) const {
  std::optional<Vector2> closest;
  auto look = [&](Vector2 toy) {
    // The limit shrinks with each hit, so only a closer toy can replace the last one, and nothing
    // in reach leaves the result empty.
    if (Distance(toy, at) < within) {
      within = Distance(toy, at);
      closest = toy;
    }
  };
  for (const MushroomInfo& mushroom : mushrooms_) look(mushroom.at);
  for (const FlowerInfo& flower : flowers_) look(flower.at);
  // The ball counts at its floor line and not at its height in the air.
  look({ball_.Position().x, ball_.FloorY()});
  return closest;
}

void ToyManager::OnCharacterFootstep(Vector2 at, CharacterPlant& plant) {
  if (plant.IsOnShelf() || plant.HasTouch()) return;
  auto isUnder = [&](const auto& toy) {
    return std::abs(toy.at.x - at.x) < 0.55f && std::abs(toy.at.y - at.y) < 0.4f && toy.grown >= 1;
  };
  if (auto mushroom = std::ranges::find_if(mushrooms_, isUnder); mushroom != mushrooms_.end()) {
    // Copied first, because erasing makes the found entry invalid and the burst still needs its
    // place and size.
    const MushroomInfo burst = *mushroom;
    mushrooms_.erase(mushroom);
    return ExplosionBoost(burst, plant);
  }
  auto flower = std::ranges::find_if(flowers_, isUnder);
  if (flower == flowers_.end() || plant.view.IsSeedling()) return;
  // The plant is kept as a bare pointer, so it must outlive the flower's flight of
  // kAttachmentTime.
  attaching_.push_back({&plant, flower->at, flower->look});
  flowers_.erase(flower);
  around_.sounds.Play("Grow", 1.4f);
}

// A warm plant makes each as strong as the next larger one.
void ToyManager::ExplosionBoost(const MushroomInfo& mushroom, CharacterPlant& plant) {
  // The size serves as a number from 0 to 2: a small one under a warm plant gives 1 and a kick of
  // 13. The limit keeps a large one at 2, the last entry of both tables.
  const int strength =
      std::min(2, static_cast<int>(mushroom.size) + (plant.effect == NurtureEffectType::Warm));
  static constexpr float kKicks[] = {9, 13, 20};
  static constexpr VoiceEffect kVoices[] = {VoiceEffect::JumpGrunt, VoiceEffect::HurtGrunt,
                                            VoiceEffect::Surprised};
  around_.sounds.Play("Burst", 1.4f - 0.3f * static_cast<float>(strength));
  around_.particles.Splash(mushroom.at + Vector2(0, 0.3f), 14 + 10 * strength,
                           3 + 2 * static_cast<float>(strength), kCap);
  around_.particles.Splash(mushroom.at + Vector2(0, 0.3f), 8, 2, kStem);
  plant.voice.PlayVoice(kVoices[strength]);
  plant.Jump({plant.velocity.x * 1.6f, kKicks[strength]});
  plant.smashesCeiling = strength == 2;
}

void ToyManager::Tick(float seconds, const std::vector<CharacterPlant*>& plants) {
  time_ += seconds;
  ball_.Tick(seconds, plants);
  // Growing from 0 takes 0.625 seconds, and until it is done footsteps pass over the toy.
  for (MushroomInfo& mushroom : mushrooms_) mushroom.grown = MoveTowards(mushroom.grown, 1, seconds * 1.6f);
  for (FlowerInfo& flower : flowers_) flower.grown = MoveTowards(flower.grown, 1, seconds * 1.6f);
  for (AttachingFlower& flower : attaching_) {
    // Time runs from 0 to 1 over the whole flight. Who reaches 1 is erased right after this loop,
    // so a flower is put on once.
    flower.time += seconds / kAttachmentTime;
    if (flower.time < 1) continue;
    flower.plant->view.Wear(flower.look);
    flower.plant->reactor.React(ReactionEnum::StationLike);
    around_.sounds.Play("Happy");
    around_.particles.Confetti(flower.plant->view.Middle(), 10, 3, 0.8f);
  }
  std::erase_if(attaching_, [](const AttachingFlower& flower) { return flower.time >= 1; });
  // The countdown runs only while a toy is pending. If its place is taken by then, the toy is
  // dropped without another try.
  if (!nextToy_ || (nextToyDelay_ -= seconds) > 0) return;
  if (CanSpawnAt(*nextToy_)) {
    // Four in five become mushrooms while there are fewer than 20. Otherwise a flower is tried,
    // and those stop at 6.
    if (Random::Value() < 0.8f && mushrooms_.size() < kMostMushrooms)
      mushrooms_.push_back({*nextToy_, Size::Small, 0});
    else if (flowers_.size() < kMostFlowers)
      flowers_.push_back({*nextToy_, Random::Range(0, kLooks), 0});
    around_.sounds.Play("Pop");
  }
  nextToy_.reset();
}

// --- What is seen

void ToyManager::PaintMushroom(PlantPainter& painter, const MushroomInfo& mushroom) const {
  const float size = (0.55f + 0.3f * static_cast<float>(mushroom.size)) *
                     around_.room.ScaleAt(mushroom.at.y) * mushroom.grown;
  // The place shifts the phase, so mushrooms at different x do not breathe in step. Width is
  // divided by what height is multiplied with, which keeps the area the same.
  const float breath = 1 + 0.05f * std::sin(time_ * 4 + mushroom.at.x);
  const Vector2 at = mushroom.at;
  painter.SetPlace([=](Vector2 own) { return at + Vector2(own.x / breath, own.y * breath) * size; });
  painter.Spot({0, 0.02f}, {0.75f, 0.16f}, {0.11f, 0.07f, 0.22f, 0.25f});
  painter.Box({0, 0.3f}, {0.27f, 0.32f}, 0.2f, kStem);
  for (float side : {-0.11f, 0.11f}) painter.Spot({side, 0.34f}, {0.05f, 0.07f}, kInk);
  painter.Ball({0, 0.72f}, {0.72f, 0.4f}, kCap);
  for (const Vector2 dot : {Vector2(-0.36f, 0.72f), Vector2(0.02f, 0.9f), Vector2(0.38f, 0.68f)})
    painter.Spot(dot, {0.12f, 0.085f}, kWhite);
  // Without this, whatever is painted next would still be moved and scaled like this mushroom.
  painter.SetPlace({});
}

void ToyManager::Paint(PlantPainter& painter, float far, float near) const {
  painter.SetPlace({});
  // The far edge belongs to the strip and the near one does not, so strips that share an edge do
  // not paint a toy twice.
  auto isThere = [&](float y) { return y <= far && y > near; };
  for (const MushroomInfo& mushroom : mushrooms_)
    if (isThere(mushroom.at.y)) PaintMushroom(painter, mushroom);
  for (const FlowerInfo& flower : flowers_) {
    if (!isThere(flower.at.y)) continue;
    const float size = 0.34f * flower.grown, sway = 6 * std::sin(time_ * 2 + flower.at.x);
    const Vector2 head = flower.at + Vector2(0.01f * sway, 0.62f * flower.grown);
    painter.Limb(flower.at, flower.at + Vector2(0, 0.3f), head, 0.08f, 0.07f, {0.35f, 0.70f, 0.41f, 1});
    painter.Blade(flower.at + Vector2(0, 0.1f), 40 + sway, 0.34f * flower.grown, 0.16f,
                  {0.35f, 0.70f, 0.41f, 1});
    PlantView::PaintFlower(painter, head, size, flower.look, sway);
  }
  if (!ball_.IsHeld() && isThere(ball_.FloorY())) {
    ball_.PaintShadow(painter);
    ball_.Paint(painter);
  }
}

void ToyManager::PaintInAir(PlantPainter& painter) const {
  painter.SetPlace({});
  if (ball_.IsHeld()) {
    ball_.PaintShadow(painter);
    ball_.Paint(painter);
  }
  for (const AttachingFlower& flower : attaching_) {
    // The flight ends at where the plant is now, so the flower follows one that walks on. Half way
    // the bow adds its full 1.8, and the flower turns once in all.
    const float way = SmoothStep(0, 1, flower.time);
    const Vector2 at =
        Lerp(flower.from + Vector2(0, 0.6f), flower.plant->view.Middle() + Vector2(0, 0.5f), way) +
        Vector2(0, 1.8f * std::sin(way * kPi));
    PlantView::PaintFlower(painter, at, 0.4f, flower.look, 360 * way);
  }
}

}  // namespace Greenvat::Flat
