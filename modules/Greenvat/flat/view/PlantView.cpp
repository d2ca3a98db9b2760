/*
 * Turns what a plant does into the pose and motion of its figure and paints it with its shadow and
 * flowers. Others set its place, speed and flags; Tick then runs Live for reaction, squash and
 * colour, builds a stance and a motion from the results, and gives both to the figure. Portraits
 * share Live but take a shorter way without walking. Reactions last for their duration and then
 * fall back to None.
 */
#include "modules/Greenvat/flat/view/PlantView.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "modules/Greenvat/figure/CrossBreedManager.h"

using namespace engine;

namespace Greenvat::Flat {

static constexpr float kFigure = 1.4f, kSeedling = 1.1f;  // as large as a species of middle size
static constexpr float kMostTurned = 42, kThickness = 1.5f, kFloorSlope = 0.8f;

PlantView::PlantView(const PlantHub& hub, const PlantSaveData& plant, bool isSeedling)
    : plant_(plant),
      species_(hub.BlueprintOf(plant.baseType)),
      colors_(hub.ColorsOf(plant.colorSetIndex)),
      isSeedling_(isSeedling),
      figure_(hub, plant, isSeedling),
      time_(Random::Value() * 5) {
  // Fills gaps with the species' own eyes and mouth. This writes to the view's copy; the saved
  // plant came in as const and stays as it was.
  if (!plant_.eyeID) plant_.eyeID = species_.eyeAccessory;
  if (!plant_.mouthID) plant_.mouthID = species_.mouthAccessory;
}

float PlantView::Pitch() const {
  const float pitch = plant_.isCrossBred ? plant_.breedAttributes.combinedPitchValue : species_.pitch;
  return isSeedling_ ? pitch * 1.75f : pitch;
}

float PlantView::Size() const { return scale * (isSeedling_ ? kSeedling : kFigure); }
float PlantView::Height() const { return figure_.Height() * Size(); }
float PlantView::HalfWidth() const { return 0.55f * Size(); }

bool PlantView::Contains(Vector2 point) const {
  const Vector2 way = point - at;
  // Seedlings are smaller but get a wider margin, so they are as easy to touch: at scale 1 they
  // reach 0.605 + 0.35 = 0.955 to each side, grown plants 0.77 + 0.15 = 0.92.
  const float around = isSeedling_ ? 0.35f : 0.15f;
  return std::abs(way.x) < HalfWidth() + around && way.y > -0.15f && way.y < Height() + around;
}

// --- Movement

void PlantView::Animate(ReactionEnum reaction) {
  reaction_ = reaction;
  reactionTime_ = 0;
}

// Into rest, not at once.
void PlantView::FadeOut() {
  // Jumps to the last 0.15 s of the reaction. The maximum keeps one that is already further along
  // from being set back.
  if (IsAnimating()) reactionTime_ = std::max(reactionTime_, DurationOf(reaction_) - 0.15f);
}

void PlantView::Wear(int flower) {
  static constexpr size_t kMostWorn = 3;
  // A fourth flower pushes out the oldest, and the others move down one place in Paint.
  if (worn_.size() == kMostWorn) worn_.erase(worn_.begin());
  worn_.push_back(flower);
}

void PlantView::Touch() {
  figure_.Body().OnTouchStart();
  figure_.Legs().ForceStep();
}

void PlantView::Shove(Vector2 way) { figure_.Body().ApplyPushForce({-way.x, way.y, 0}); }

void PlantView::Live(float seconds) {
  time_ += seconds;
  reactionTime_ += seconds;
  // Checked before the pose is taken, so a finished reaction no longer shapes this frame.
  if (reactionTime_ > DurationOf(reaction_)) reaction_ = ReactionEnum::None;
  pose_ = PoseOf(reaction_, reactionTime_);
  // Short steps keep the spring calm in slow frames.
  for (float left = seconds; left > 0; left -= 0.01f) {
    const float step = std::min(left, 0.01f);
    // Pulls the squash back to zero with a few swings, as the damping is weak against the
    // stiffness.
    squashSpeed_ += (-230 * squash_ - 11 * squashSpeed_) * step;
    squash_ = Clamp(squash_ + squashSpeed_ * step, -0.45f, 0.45f);
  }
  figure_.LookAt(lookAt);
  figure_.Shut(isSilhouette);
  const Color white(1, 1, 1, 1);
  // A silhouette takes the tint in full. Otherwise its alpha says how much: 0.5 goes 70% of the
  // way from white, and from about 0.72 on the tint covers all.
  figure_.SetColor(isSilhouette ? tint.WithAlpha(1)
                                : Lerp(white, tint.WithAlpha(1), std::min(1.0f, tint.a * 1.4f)));
}

CharacterMotion PlantView::MotionNow(float seconds) {
  using State = CharacterMotion::State;
  // Read before the state is overwritten, as the end of this method must know whether the state
  // has changed.
  const State before = motion_.state;
  motion_.seconds = seconds;
  motion_.speedBoostModifier = CrossBreedManager::SpeedBoost(plant_);
  motion_.now += seconds;
  const bool isFloating = isInAir || pose_.lift > 0.02f;
  // velocity.y means height in the air but depth on the floor, so it goes to y or to z, with the
  // other one zero.
  motion_.velocity = {velocity.x, isFloating ? velocity.y : 0, isFloating ? 0 : velocity.y};
  motion_.smoothVelocity = Lerp(motion_.smoothVelocity, motion_.velocity, Clamp01(seconds * 10));
  // The order decides: being held or under water comes before floating, and floating before
  // walking.
  motion_.state = isHeld || underWater > 0    ? State::Flying
                  : isFloating                ? State::Jumping
                  : velocity.Length() > 0.05f ? State::Walking
                                              : State::Idle;
  const bool isFalling = isFloating && velocity.y < 0;
  // Set only in the first frame of a fall, so the time of falling can be measured from it.
  if (isFalling && !motion_.isFalling) motion_.fallStartTime = motion_.now;
  motion_.isFalling = isFalling;
  motion_.underWater = underWater;
  motion_.floorY = at.y;
  motion_.floorSlope = isFloating ? 0 : kFloorSlope;
  motion_.depth = depth;
  // The start of a flight is noted only when the state has just changed to one in the air. Going
  // from Jumping to Flying counts as a new start, marked as begun in mid-air.
  if (motion_.state == before || !motion_.IsInAir()) return motion_;
  motion_.startedInMidAir = before == State::Jumping || before == State::Flying;
  motion_.airStartTime = motion_.now;
  motion_.airDirection = velocity.x >= 0 ? 1.0f : -1.0f;
  return motion_;
}

CharacterFigure::Stance PlantView::StanceNow() const {
  CharacterFigure::Stance stance;
  stance.at = {at.x, at.y + pose_.lift * scale, depth};
  stance.scale = Size();
  stance.turn = spin + turn_;
  stance.lean = lean + pose_.tilt;
  // The spring and the reaction may add up, so their sum is limited again.
  stance.squash = Clamp(squash_ + pose_.squash, -0.45f, 0.5f);
  stance.wave = pose_.wave;
  // Gaping holds the mouth fully open and wins over speaking, which opens and shuts it about 3.7
  // times a second.
  stance.talk = gapes ? 1 : speaks ? 0.5f + 0.5f * std::sin(time_ * 23) : 0;
  stance.mood = pose_.mood;
  return stance;
}

int PlantView::Tick(float seconds) {
  // Comes first, because both the stance and the motion read the pose that it sets.
  Live(seconds);
  // It faces where it goes.
  const float wanted = isInAir ? 0 : -kMostTurned * Clamp(velocity.x / 1.5f, -1.0f, 1.0f);
  turn_ = Lerp(turn_, wanted, Clamp01(seconds * 8));
  figure_.Tick(StanceNow(), MotionNow(seconds));
  return figure_.Legs().TakeFootsteps();
}

void PlantView::TickPortrait(float seconds, Vector2 middle, float size, float degrees) {
  at = middle;
  scale = size;
  Live(seconds);
  CharacterFigure::Stance stance = StanceNow();
  // Set again so that a reaction's lift and the depth in the room don't move the portrait out of
  // its place.
  stance.at = {middle.x, middle.y, 0};
  stance.lean = degrees + pose_.tilt;
  figure_.TickPotted(stance, seconds);
}

// --- What is seen

void PlantView::PaintShadow(PlantPainter& painter, float groundY) const {
  painter.SetPlace({});
  // The higher the plant, the smaller and fainter its shadow: 2 above the ground, it is a third
  // narrower and its alpha falls from 0.3 to about 0.17. Below the ground it counts as standing on
  // it.
  const float away = std::max(0.0f, at.y + pose_.lift * scale - groundY),
              size = HalfWidth() * 1.3f / (1 + 0.25f * away);
  painter.Spot({at.x, groundY + 0.03f}, {size, size * 0.24f},
               Color(0.11f, 0.07f, 0.22f, 0.3f / (1 + 0.4f * away)));
}

void PlantView::Paint(PlantPainter& painter) const {
  if (scale < 0.02f) return;
  // The slab for the figure is reserved before the flowers are painted, which puts them in front
  // of it.
  figure_.Show(painter.MakeRoom(kThickness * Size()));
  painter.SetPlace({});
  for (size_t i = 0; i < worn_.size(); ++i) {
    // The flowers sit around the middle at 42, 94 and 146 degrees, by their place in worn_.
    const float degrees = 42 + 52 * static_cast<float>(i);
    PaintFlower(painter, Middle() + Way(degrees) * (0.5f * Size()), 0.3f * scale, worn_[i],
                degrees - 90 + 5 * std::sin(time_ * 2));
  }
}

void PlantView::PaintFlower(PlantPainter& painter, Vector2 middle, float radius, int look, float degrees) {
  static constexpr Color kPetals[] = {{1, 1, 1, 1},
                                      {0.56f, 0.78f, 1, 1},
                                      {1, 0.78f, 0.27f, 1},
                                      {0.78f, 0.52f, 0.95f, 1},
                                      {1, 0.49f, 0.42f, 1}};
  // The remainder keeps a number beyond the table inside it: 6 takes the petals of 1.
  const Color& color = kPetals[static_cast<size_t>(look) % std::size(kPetals)];
  for (int i = 0; i < 6; ++i)
    painter.Blade(middle, degrees + 60 * static_cast<float>(i), radius, radius * 0.66f, color);
  painter.Ball(middle, {radius * 0.34f, radius * 0.34f},
               look == 2 ? Color(0.6f, 0.42f, 0.26f, 1) : Color(1, 0.78f, 0.27f, 1));
}

}  // namespace Greenvat::Flat
