/*
 * Draws a plant from what it inherited, its current reaction and a few springs and timers. Tick
 * advances all the movement from the public fields, such as position, velocity and the point
 * looked at; painting is const and shows the state that Tick left. Measure works out the sizes in
 * the plant's own units, and PlaceNow turns such units into the world, with squash, lean and spin
 * applied. Legs are painted straight in world units, since their feet stay put while the body
 * moves, and the rest is painted through the place handed to the painter.
 */
#include "modules/Greenvat/view/PlantView.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Random.h"

using namespace engine;

namespace Greenvat {

static constexpr Color kInk{0.17f, 0.14f, 0.25f, 1}, kWhite{1, 1, 1, 1}, kCoral{1, 0.49f, 0.42f, 1};
static constexpr float kSeedlingBody = 0.36f;

// The plant data is copied, but the hub, species and colours are held by reference and must
// outlive the view. The legs read species_ and isSeedling_, so those must stay declared before
// legs_. A size of 0.5 makes the legs a tenth longer. The random start of the clock keeps plants
// made together from breathing in step.
PlantView::PlantView(const PlantHub& hub, const PlantSaveData& plant, bool isSeedling)
    : hub_(hub),
      plant_(plant),
      species_(hub.BlueprintOf(plant.baseType)),
      colors_(hub.ColorsOf(plant.colorSetIndex)),
      isSeedling_(isSeedling),
      legs_(isSeedling ? 2 : species_.legs,
            isSeedling ? 0.3f : species_.legLength * (1 + 0.2f * plant.breedAttributes.size)),
      time_(Random::Value() * 5) {
  // An ID of 0 means that none was chosen, so the species' own is filled in. This changes the
  // view's copy, which Data() returns.
  if (!plant_.eyeID) plant_.eyeID = species_.eyeAccessory;
  if (!plant_.mouthID) plant_.mouthID = species_.mouthAccessory;
}

// A crossbreed carries its own pitch, others take that of their species. A seedling sounds higher:
// 1 becomes 1.75.
float PlantView::Pitch() const {
  const float pitch = plant_.isCrossBred ? plant_.breedAttributes.combinedPitchValue : species_.pitch;
  return isSeedling_ ? pitch * 1.75f : pitch;
}

// --- Movement

void PlantView::Animate(ReactionEnum reaction) {
  // The same reaction may be started again and then runs from its beginning. The pose itself
  // changes at the next Tick.
  reaction_ = reaction;
  reactionTime_ = 0;
}

void PlantView::Wear(int flower) {
  static constexpr size_t kMostWorn = 3;
  // The oldest flower goes first and the others move up a place, because Paint derives a flower's
  // position from its index.
  if (worn_.size() == kMostWorn) worn_.erase(worn_.begin());
  worn_.push_back(flower);
}

int PlantView::Tick(float seconds) {
  // Only the idle clock runs faster for lively plants, by half at an animationSpeed of 1. Blinks,
  // reactions and springs keep to real seconds.
  time_ += seconds * (1 + 0.5f * plant_.breedAttributes.animationSpeed);
  // Counts down to the next blink. The lids close during the last 0.12 seconds, then a new wait of
  // 1 to 4 seconds opens them again.
  if ((blink_ -= seconds) < 0) blink_ = Random::Range(1.0f, 4.0f);
  open_ = Lerp(open_, blink_ < 0.12f ? 0.05f : 1.0f, seconds * 25);
  const Vector2 way = lookAt - Middle();
  // Dividing by at least 1.5 avoids a division by zero and softens the look at near points: 0.75
  // away gives half a look, 3 away a full one. Middle() still uses the pose and springs of the
  // previous tick here.
  look_ = Lerp(look_, way / std::max(1.5f, way.Length()), seconds * 7);

  reactionTime_ += seconds;
  if (reactionTime_ > DurationOf(reaction_)) reaction_ = ReactionEnum::None;
  // Taken after the check above, so a reaction that has run out is not posed once more.
  pose_ = PoseOf(reaction_, reactionTime_);

  // Springs. Steps are short, so that they stay calm in slow frames.
  const Vector2 kick = (velocity - velocityBefore_) * 0.05f;
  // Stored only once the kick is known, or there would be no difference left to measure.
  velocityBefore_ = velocity;
  // The head is thrown against the change of velocity. Starting from rest at 2 units a second
  // gives a kick of 0.1 and a sway speed of -0.9.
  swaySpeed_ += kick * -9;
  // A tick of 0.025 seconds is split into steps of 0.01, 0.01 and 0.005. In each step the speed
  // changes before the position does, which keeps the springs stable.
  for (float left = seconds; left > 0; left -= 0.01f) {
    const float step = std::min(left, 0.01f);
    squashSpeed_ += (-230 * squash_ - 11 * squashSpeed_) * step;
    squash_ = Clamp(squash_ + squashSpeed_ * step, -0.45f, 0.45f);
    swaySpeed_ += (sway_ * -120 - swaySpeed_ * 8) * step;
    sway_ += swaySpeed_ * step;
  }
  // Limits the length rather than x and y apart, so the direction of the sway is kept.
  if (sway_.Length() > 0.35f) sway_ = sway_.Normalized() * 0.35f;
  // A plant without legs moves its chain of joints instead, which Measure reads for its width and
  // head.
  if (IsMoss()) return moss_.Tick(seconds, velocity.Length(), isInAir);
  return legs_.Tick(seconds, {at, velocity, scale, Measure().width * 0.8f, isInAir});
}

// --- Measures. All in its own units, with the ground at 0.

PlantView::Body PlantView::Measure() const {
  const BreedAttributes& a = plant_.breedAttributes;
  // The width is multiplied by the breath and the height divided by it, so the body keeps about
  // the same area: 1.03 times as wide is 0.97 times as tall.
  const float breath = 1 + 0.03f * std::sin(time_ * 2.6f);
  Body body;
  body.hip = legs_.Length() * 0.86f;
  if (isSeedling_) {
    body.width = kSeedlingBody * breath;
    body.height = kSeedlingBody / breath;
    body.head = kSeedlingBody;
    // A seedling is all head: belly, neck and crown share one point, and no sway is added.
    body.middle = body.neck = body.crown = {0, body.hip + body.height * 0.8f};
    return body;
  }
  body.head = 0.52f + 0.16f * a.headSize;
  if (IsMoss()) {
    const Vector2 top = moss_.Joint(CharacterMoss::kMiddle);
    // The joints lie around 0, so the x of the last one serves as half the width.
    body.width = moss_.Joint(CharacterMoss::kJoints - 1).x;
    body.height = 0.4f * breath;
    body.middle = body.neck = top;
    body.crown = top + Vector2(0, 0.25f + body.head * 0.6f * breath) + sway_;
    return body;
  }
  body.width = (0.49f + 0.13f * a.bodySize + 0.09f * a.blobbiness) * breath;
  body.height = (0.5f + 0.14f * a.bodySize) / breath;
  body.stem = 0.24f + 0.2f * a.size;
  body.middle = {0, body.hip + body.height * 0.8f};
  // Three quarters of the way up, so the stem starts inside the body and shows no gap.
  body.neck = body.middle + Vector2(0, body.height * 0.75f);
  // The sway is added to the crown alone; the body stays and the stem bends between them.
  body.crown = body.neck +
               Vector2(a.crookedness * 0.3f + 0.05f * std::sin(time_ * 1.7f), body.stem + body.head * 0.8f) +
               sway_;
  return body;
}

// It is squashed towards its hip, which gives way a little, and turns about its belly.
PlantView::Place PlantView::PlaceNow() const {
  // The spring and the pose add up. With the limits the height stays between 0.5 and 1.45 times
  // its usual one.
  const float squash = Clamp(squash_ + pose_.squash, -0.45f, 0.5f), tall = 1 - squash;
  // The share of 0.86 must match the one in Measure, or the squash would no longer be centred on
  // the hip.
  const float hip = legs_.Length() * 0.86f, belly = hip + 0.4f, degrees = lean + pose_.tilt;
  const Vector2 up = Way(degrees + 90) * scale;
  // At rest this is just -belly, which cancels the belly added below and puts the ground at `at`.
  // With a squash of 0.5 the hip sinks to 0.6 of its height; a stretch leaves it where it is.
  const float lowered = hip * (1 - std::max(0.0f, squash) * 0.8f) - hip * tall - belly;
  // The cosine narrows the sideways axis to fake a turn: at 90 degrees the plant is a line, at 180
  // it is mirrored. A squash of 0.4 makes it 1.28 times as wide and 0.6 times as tall.
  return {at + Vector2(0, belly + pose_.lift) * scale + up * lowered,
          Way(degrees) * (scale * (1 + 0.7f * squash) * std::cos(spin * kDegToRad)), up * tall};
}

// Measured from the ground up, without lift, lean or squash, so it doesn't jump with a reaction.
float PlantView::Height() const {
  const Body body = Measure();
  return (body.crown.y + body.head * 1.2f) * scale;
}
float PlantView::HalfWidth() const {
  const Body body = Measure();
  return std::max(body.width, body.head * 0.95f) * scale;
}
// The middle of the head, not of the body. Tick measures the look from here.
Vector2 PlantView::Middle() const { return PlaceNow()(Measure().crown); }
Vector2 PlantView::Mouth() const {
  const Body body = Measure();
  return PlaceNow()(body.crown - Vector2(0, body.head * 0.26f));
}

bool PlantView::Contains(Vector2 point) const {
  const Body body = Measure();
  // Brings the point into the plant's own units by undoing position, scale and lift. Lean, spin
  // and squash are left out, so the area is a plain upright box. The lower limit avoids a division
  // by zero while a plant is scaled to nothing.
  const Vector2 own = (point - at) / std::max(0.01f, scale) - Vector2(0, pose_.lift);
  // A seedling is small, so it gets a wider margin.
  const float around = isSeedling_ ? 0.35f : 0.15f;
  return std::abs(own.x) < std::max(body.width, body.head) + around && own.y > -0.15f &&
         own.y < body.crown.y + body.head + around;
}

// --- What is seen

Color PlantView::Tinted(const Color& color) const { return Lerp(color, tint.WithAlpha(color.a), tint.a); }
// The tint's alpha is its strength: 0 leaves a colour as it is, 1 replaces it. Each colour keeps
// its own alpha.
ColorSet PlantView::TintedColors(const ColorSet& colors) const {
  return {Tinted(colors.body), Tinted(colors.head), Tinted(colors.leaf), Tinted(colors.accent)};
}

void PlantView::PaintShadow(PlantPainter& painter, float groundY) const {
  painter.SetPlace({});
  // The higher the plant, the smaller and paler its shadow: 4 units up it has half its size and an
  // alpha of about 0.12. Below the ground counts as on it.
  const float away = std::max(0.0f, at.y + pose_.lift * scale - groundY),
              size = Measure().width * scale * 1.5f / (1 + 0.25f * away);
  painter.Spot({at.x, groundY + 0.03f}, {size, size * 0.24f},
               Color(0.11f, 0.07f, 0.22f, 0.3f / (1 + 0.4f * away)));
}

void PlantView::Paint(PlantPainter& painter) const {
  if (scale < 0.02f) return;
  const Body body = Measure();
  const ColorSet colors = TintedColors(colors_);
  // The legs come first, to lie behind the body, and set the painter to world units; the place for
  // the rest must follow them.
  if (!IsMoss()) PaintLegs(painter, body, colors);
  painter.SetPlace(PlaceNow());
  if (IsMoss()) {
    PaintMoss(painter, colors);
    PaintBlobs(painter, body);
  } else if (!isSeedling_) {
    PaintBranches(painter, body, colors);
    painter.Limb(body.neck - Vector2(0, 0.1f), {body.neck.x, (body.neck.y + body.crown.y) / 2}, body.crown,
                 0.26f, 0.18f, colors.leaf);
    PaintBody(painter, body, colors);
  }
  PaintHead(painter, colors, body.crown, body.head);
  PaintFace(painter, body.crown, body.head * (isSeedling_ ? 0.8f : 0.64f));
  for (size_t i = 0; i < worn_.size(); ++i) {
    // Up to three flowers sit at 42, 94 and 146 degrees, from right to left over the top of the
    // head.
    const float degrees = 42 + 52 * static_cast<float>(i);
    PaintFlower(painter, body.crown + Way(degrees) * (body.head * 0.98f), 0.3f, worn_[i],
                degrees - 90 + 5 * std::sin(time_ * 2));
  }
  painter.SetPlace({});
}

void PlantView::PaintFlower(PlantPainter& painter, Vector2 middle, float radius, int look, float degrees) {
  static constexpr Color kPetals[] = {{1, 1, 1, 1},
                                      {0.56f, 0.78f, 1, 1},
                                      {1, 0.78f, 0.27f, 1},
                                      {0.78f, 0.52f, 0.95f, 1},
                                      {1, 0.49f, 0.42f, 1}};
  // The look wraps around the five colours, so 7 has the petals of 2.
  const Color& color = kPetals[static_cast<size_t>(look) % std::size(kPetals)];
  for (int i = 0; i < 6; ++i)
    painter.Blade(middle, degrees + 60 * static_cast<float>(i), radius, radius * 0.66f, color);
  // Painted last, to cover the point where the petals meet. Look 2 has petals as yellow as the
  // usual heart, so it gets a brown one.
  painter.Ball(middle, {radius * 0.34f, radius * 0.34f},
               look == 2 ? Color(0.6f, 0.42f, 0.26f, 1) : Color(1, 0.78f, 0.27f, 1));
}

void PlantView::PaintPortrait(PlantPainter& painter, Vector2 middle, float size, float degrees) const {
  const Body body = Measure();
  // Tilt and squash are kept, so a portrait still reacts, but position, scale, lean, spin and lift
  // have no part in it.
  const Vector2 x = Way(degrees + pose_.tilt) * (size * (1 + 0.7f * (squash_ + pose_.squash))),
                y = Way(degrees + pose_.tilt + 90) * (size * (1 - squash_ - pose_.squash));
  painter.SetPlace(Place{middle, x, y});
  PaintHead(painter, TintedColors(colors_), {}, body.head);
  PaintFace(painter, {}, body.head * (isSeedling_ ? 0.8f : 0.64f));
  painter.SetPlace({});
}

// In the world: feet stand where they stand, whatever the body does. Knees bend outwards.
void PlantView::PaintLegs(PlantPainter& painter, const Body& body, const ColorSet& colors) const {
  painter.SetPlace({});
  const Place place = PlaceNow();
  const float length = legs_.Length() * scale, thick = (isSeedling_ ? 0.11f : 0.17f) * scale;
  for (const CharacterLegs::Leg& leg : legs_.Legs()) {
    const Color color = leg.depth > 0 ? Darker(colors.leaf, 0.22f) : colors.leaf;
    // The hip follows the squashed and leaning body, while the foot comes from the legs in world
    // units.
    const Vector2 hip = place({leg.place * body.width * 0.55f, body.middle.y - body.height * 0.6f});
    Vector2 way = leg.foot - hip;
    // It stretches, but not for ever.
    if (way.Length() > length * 2.6f) way = way.Normalized() * (length * 2.6f);
    const Vector2 foot = hip + way;
    // A leg with its foot nearer than 1.25 lengths has slack, which pushes the knee out. At a
    // scale and length of 1, a distance of 0.85 leaves 0.4, so the knee goes 0.37 sideways and
    // 0.08 up. A leg in the centre bends against a movement to the right.
    const float slack = std::max(0.0f, length * 1.25f - way.Length()),
                side = leg.place < 0 || (leg.place == 0 && velocity.x > 0) ? -1.0f : 1.0f;
    const Vector2 knee = hip + way * 0.5f + Vector2(side * (0.05f * scale + slack * 0.8f), slack * 0.2f);
    painter.Limb(hip, knee, foot + Vector2(0, thick * 0.4f), thick, thick * 0.8f, color);
    const float toes = Clamp(velocity.x * 0.04f, -0.07f, 0.07f) * scale + side * 0.04f * scale;
    painter.Ball(foot + Vector2(toes, thick * 0.45f), Vector2(thick * 1.15f, thick * 0.62f), color,
                 leg.step >= 0 ? -side * 18.0f : 0);
  }
}

// Leaves at its sides; a bred plant has some of its ancestors'.
void PlantView::PaintBranches(PlantPainter& painter, const Body& body, const ColorSet& colors) const {
  // A branchiness of 0 gives one pair, 0.5 two and 1 three; the clamp keeps other values within
  // that.
  const int pairs = 1 + RoundToInt(Clamp01(plant_.breedAttributes.branchiness) * 2);
  for (int i = 0; i < pairs; ++i)
    for (float side : {-1.0f, 1.0f}) {
      Color color = colors.leaf;
      float length = 0.66f - 0.1f * static_cast<float>(i), width = 0.28f;
      // Accessories go left, right, pair by pair: the second pair takes 2 and 3. Leaves beyond the
      // list, or without a known owner, stay as the plant's own.
      const size_t own = static_cast<size_t>(i * 2 + (side > 0));
      if (own < plant_.branchAccessories.size())
        if (const PlantBlueprint* owner = hub_.OwnerOfAccessory(plant_.branchAccessories[own])) {
          // These colours come from the hub untinted, unlike those passed in, so they are tinted
          // here.
          color = Tinted(hub_.ColorsOf(owner->colorSetIndex).leaf);
          width = owner->head == HeadShape::Fern || owner->head == HeadShape::Palm ? 0.16f
                  : owner->head == HeadShape::Ball                                 ? 0.4f
                                                                                   : 0.28f;
          length += owner->head == HeadShape::Palm ? 0.25f : 0;
        }
      const float flap = isInAir ? 24 * std::sin(time_ * 15) : 0;
      const float wave =
          7 * std::sin(time_ * 2.2f + static_cast<float>(i)) + 48 * pose_.wave + flap - sway_.y * 120;
      const float up = 12 + 26 * static_cast<float>(i) + wave;
      const Vector2 shoulder = body.middle + Vector2(side * body.width * 0.72f,
                                                     body.height * (0.12f + 0.3f * static_cast<float>(i)));
      // The left leaf mirrors the right: 20 degrees becomes 160. A full wave turns the bend from
      // -30 to 30.
      painter.Blade(shoulder, side > 0 ? up : 180 - up, length, width, color, side * (-30 + 60 * pose_.wave));
    }
}

// Cushions in a row, each with tufts that waver.
void PlantView::PaintMoss(PlantPainter& painter, const ColorSet& colors) const {
  // From the ends inwards, so the larger middle cushion lies on top of its neighbours.
  for (int i : {0, 4, 1, 3, 2}) {
    const Vector2 joint = moss_.Joint(i);
    const float size = 0.31f + 0.05f * static_cast<float>(i == 2) + 0.03f * plant_.breedAttributes.bodySize;
    const Color& color = i % 2 ? colors.body : colors.head;
    for (int tuft = 0; tuft < 6; ++tuft) {
      // Six tufts from 8 to 173 degrees cover the upper half. The joint's x shifts the phase, so
      // cushions apart don't waver together.
      const float degrees = 8 + 33 * static_cast<float>(tuft) + 6 * std::sin(time_ * 2.3f + joint.x * 4);
      painter.Ball(joint + Way(degrees) * (size * 0.82f), {size * 0.36f, size * 0.36f},
                   tuft % 2 ? color : Darker(color, 0.1f));
    }
    painter.Ball(joint, {size, size * 0.94f}, color);
  }
}

void PlantView::PaintBody(PlantPainter& painter, const Body& body, const ColorSet& colors) const {
  painter.Ball(body.middle, {body.width, body.height}, colors.body);
  // A paler belly. On a silhouette it takes the body's colour, so it doesn't stand out.
  painter.Spot(body.middle - Vector2(body.width * 0.14f, body.height * 0.22f),
               {body.width * 0.5f, body.height * 0.56f}, Lerp(colors.body, kWhite, isSilhouette ? 0 : 0.28f));
  PaintBlobs(painter, body);
}

void PlantView::PaintFace(PlantPainter& painter, Vector2 middle, float radius) const {
  if (isSilhouette) return;
  const float eye = radius * (0.44f + 0.13f * plant_.breedAttributes.eyeSize),
              apart = plant_.eyeID == 6 ? 0.64f : 0.5f;
  for (float side : {-1.0f, 1.0f})
    painter.Spot(middle + Vector2(side * radius * 1.02f, -radius * 0.2f), {radius * 0.22f, radius * 0.15f},
                 kCoral.WithAlpha(0.4f));
  // Some have a single eye, some three.
  const int eyes = isSeedling_ ? 2 : plant_.eyeID == 5 ? 1 : plant_.eyeID == 71 ? 3 : 2;
  for (int i = 0; i < eyes; ++i) {
    // A single eye is handled apart, since the spacing divides by the number of eyes less one. Two
    // sit at -1 and 1 times the spacing, three at -1, 0 and 1 with the middle one raised.
    const float x = eyes == 1 ? 0
                              : (static_cast<float>(i) / static_cast<float>(eyes - 1) * 2 - 1) * radius *
                                    apart * (eyes == 3 ? 1.35f : 1);
    PaintEye(painter, middle + Vector2(x, radius * 0.28f + (eyes == 3 && i == 1 ? radius * 0.3f : 0)),
             eyes == 1   ? eye * 1.4f
             : eyes == 3 ? eye * 0.8f
                         : eye);
  }
  PaintMouth(painter, middle + Vector2(look_.x * radius * 0.08f, -radius * 0.42f),
             radius * (0.32f + 0.16f * plant_.breedAttributes.mouthSize));
}

void PlantView::PaintEye(PlantPainter& painter, Vector2 place, float size) const {
  const Mood mood = pose_.mood;
  // These moods close the eyes to a curved line, arched upwards when happy and downwards
  // otherwise. No pupil is painted then.
  if (mood == Mood::Singing || mood == Mood::Yawning || (mood == Mood::Happy && pose_.wave > 0.5f)) {
    const float up = mood == Mood::Happy ? 1.0f : -1.0f;
    return painter.Limb(place - Vector2(size * 0.75f, up * size * 0.2f), place + Vector2(0, up * size * 1.1f),
                        place + Vector2(size * 0.75f, -up * size * 0.2f), size * 0.3f, size * 0.3f, kInk);
  }
  const float open = std::min(open_, mood == Mood::Disgusted ? 0.5f : 1.0f),
              white = size * (mood == Mood::Surprised ? 1.2f : 1);
  painter.Spot(place, {white, white * open}, kWhite);
  Vector2 look = look_;
  // Dizzy pupils ignore the look and circle, once in about 0.64 seconds.
  if (mood == Mood::Dizzy) look = Way(reactionTime_ * 560) * 0.9f;
  const float black = size * (mood == Mood::Surprised ? 0.42f : 0.58f);
  // The travel of 0.38 and the pupil's 0.58 add up to 0.96, so a full look stays within the white.
  // Both shrink with the lids.
  const Vector2 pupil = place + look * Vector2(size * 0.38f, size * 0.38f * open);
  painter.Spot(pupil, {black, black * open}, kInk);
  painter.Spot(pupil + Vector2(black * 0.32f, black * 0.36f * open), {black * 0.3f, black * 0.3f * open},
               kWhite);
}

void PlantView::PaintMouth(PlantPainter& painter, Vector2 place, float size) const {
  const float talk = speaks ? 0.5f + 0.5f * std::sin(time_ * 23) : 0;
  auto open = [&](float wide, float high) {
    painter.Spot(place, {size * wide, size * high}, kInk);
    painter.Spot(place - Vector2(0, size * high * 0.5f), {size * wide * 0.55f, size * high * 0.36f}, kCoral);
  };
  // Gaping gives way to a reaction with a mood of its own.
  if (gapes && pose_.mood == Mood::Calm) return open(1.25f, 1.2f + 0.12f * std::sin(time_ * 8));
  switch (pose_.mood) {
    case Mood::Surprised:
      return open(0.55f, 0.7f + 0.2f * talk);
    case Mood::Singing:
      return open(0.5f + 0.15f * std::sin(time_ * 9), 0.6f + 0.25f * std::sin(time_ * 9 + 1));
    case Mood::Yawning:
      // Half a sine over 1.8 seconds: the mouth opens from 0.15 to 1.1 at 0.9 seconds and closes
      // again.
      return open(0.7f, 0.15f + 0.95f * std::sin(Clamp01(reactionTime_ / 1.8f) * kPi));
    case Mood::Disgusted:
      painter.Limb(place - Vector2(size * 0.9f, size * 0.25f), place + Vector2(0, size * 0.7f),
                   place + Vector2(size * 0.9f, -size * 0.25f), size * 0.2f, size * 0.2f, kInk);
      return painter.Bowl(place + Vector2(size * 0.1f, 0), {size * 0.36f, size * 0.8f}, kCoral);
    case Mood::Chewing: {
      const float side = std::sin(time_ * 19) * size * 0.25f;
      for (float cheek : {-1.0f, 1.0f})
        painter.Spot(place + Vector2(cheek * size * 1.1f, size * 0.1f), {size * 0.4f, size * 0.34f},
                     kCoral.WithAlpha(0.35f));
      return painter.Limb(place - Vector2(size * 0.6f, -side * 0.3f), place + Vector2(side, -size * 0.5f),
                          place + Vector2(size * 0.6f, side * 0.3f), size * 0.22f, size * 0.22f, kInk);
    }
    default:
      break;
  }
  const bool happy = pose_.mood == Mood::Happy;
  // This mouth is a flat line at rest only; happy or speaking, it opens like the others.
  if (!happy && !speaks && plant_.mouthID == 86)
    return painter.Limb(place - Vector2(size * 0.7f, 0), place - Vector2(0, size * 0.15f),
                        place + Vector2(size * 0.7f, 0), 0.05f, 0.05f, kInk);
  // Calm and silent gives 0.75, happy and speaking up to 1.8. The tongue below is placed by this
  // depth, so it moves down as the mouth opens.
  const float high = (happy ? 1.3f : 0.75f) + 0.5f * talk;
  painter.Bowl(place + Vector2(0, size * 0.2f), {size, size * high}, kInk);
  painter.Spot(place + Vector2(0, size * (0.2f - high * 0.7f)), {size * 0.45f, size * 0.22f}, kCoral);
  if (plant_.mouthID == 87)
    painter.Spot(place + Vector2(0, size * 0.08f), {size * 0.22f, size * 0.2f}, kWhite);
}

}  // namespace Greenvat
