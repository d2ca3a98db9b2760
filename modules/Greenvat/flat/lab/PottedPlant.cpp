/*
 * Grows, bends and paints one pot and what stands in it. The saved progress says how high the
 * plant should be, and Tick lets grown_ climb towards it. Joints turns that height, with the
 * leaning, poking and swaying, into a chain of points from the rim to the top. Poke, Tick and
 * Paint all work from this chain, so touch, head and picture agree. Joints reads head_, so they
 * test HasPlant first.
 */
#include "modules/Greenvat/flat/lab/PottedPlant.h"

#include <algorithm>
#include <utility>

using namespace engine;

namespace Greenvat::Flat {

static constexpr float kPiece = 0.52f, kGrowSpeed = 1.5f, kHead = 0.62f, kCheckInterval = 1, kNotice = 2.6f,
                       kLean = 3.5f, kBrush = 4;
static constexpr Color kPots[] = {
    {0.89f, 0.40f, 0.28f, 1}, {0.27f, 0.55f, 0.82f, 1}, {0.95f, 0.68f, 0.25f, 1}};
static constexpr Color kEarth{0.38f, 0.25f, 0.2f, 1}, kHalo{1, 0.93f, 0.55f, 1}, kInk{0.17f, 0.14f, 0.25f, 1},
    kWhite{1, 1, 1, 1}, kDrop{0.42f, 0.74f, 0.98f, 0.9f};

// time_ starts at three times potID, so the pots don't sway in step.
PottedPlant::PottedPlant(const PlantHub& species, const AudioHub& sounds, PotSaveData& save, Vector2 at)
    : species_(species),
      sounds_(sounds),
      save_(save),
      at_(at),
      lookAt_(at + Vector2(0, 3)),
      time_(static_cast<float>(save.potID) * 3) {}

void PottedPlant::Setup(const PlantSaveData* plant) {
  if (!plant) return;
  head_ = std::make_unique<PlantView>(species_, *plant);
  save_.UpdateGrowthProgressBasedOnTime(Timestamp::Now(), kMaxGrowHeight);
  // A plant from an earlier visit stands at its full height at once. PotPlant starts at 0 instead,
  // so a new one is seen growing.
  grown_ = static_cast<float>(save_.growthProgress);
}

void PottedPlant::PotPlant(const PlantSaveData& plant, int32_t count) {
  save_.PlantNew(plant.id, std::min(count, kMaxGrowHeight), Timestamp::Now());
  head_ = std::make_unique<PlantView>(species_, plant);
  grown_ = 0;
  water_ = 0;
  Bounce();
}

void PottedPlant::Water(float value) {
  // Water adds up until it makes 1, and what is over is lost: 0.7 and then 0.6 give one Grow and
  // leave 0. Without a plant nothing is added.
  if (!HasPlant() || (water_ += value) < 1) return;
  water_ = 0;
  if (save_.growthProgress >= kMaxGrowHeight) return;
  save_.Grow(Timestamp::Now(), kMaxGrowHeight);
}

bool PottedPlant::IsPot(Vector2 at) const {
  return std::abs(at.x - at_.x) < 0.95f && at.y > at_.y - 0.2f && at.y < Rim().y + 0.15f;
}

bool PottedPlant::Poke(Vector2 at) {
  if (!HasPlant()) return false;
  const std::vector<Joint> joints = Joints();
  for (size_t i = 0; i < joints.size(); ++i) {
    // The last joint carries the head and is easier to hit. The search goes from the rim up, so
    // the lower of two joints in reach wins.
    if (Distance(joints[i].at, at) > (i + 1 == joints.size() ? 0.75f : 0.42f)) continue;
    poked_ = i;
    pokeTime_ = 0;
    head_->Animate(ReactionEnum::Yummy);
    sounds_.Play("Grow", 1.6f - 0.08f * static_cast<float>(i));
    return true;
  }
  return false;
}

void PottedPlant::Notice(Vector2 creature, float speed) {
  const float away = (creature.x - at_.x) / kNotice;
  if (!HasPlant() || std::abs(away) > 1) return;
  // Leans towards the creature, most at half of kNotice: 0.5 to the right gives -3.5 * 0.5 * 0.5 *
  // 4 = -3.5 degrees, and right above the pot or at the limit it is 0. Several creatures add up
  // until Tick takes the sum.
  wantedLean_ -= kLean * away * (1 - std::abs(away)) * 4;
  lookAt_ = creature;
  // The wait of 1.5 s lets a poke die down before a passing creature can start another.
  if (speed > kBrush && std::abs(away) < 0.3f && pokeTime_ > 1.5f) {
    poked_ = 2;
    pokeTime_ = 0;
  }
}

void PottedPlant::Tick(float seconds, Particles& particles) {
  time_ += seconds;
  pokeTime_ += seconds;
  // The spring is stiff and would overshoot in one long step, so a frame of 0.025 s is cut into
  // 0.01, 0.01 and 0.005.
  for (float left = seconds; left > 0; left -= 0.01f) {
    const float step = std::min(left, 0.01f);
    squashSpeed_ += (-squash_ * 230 - squashSpeed_ * 9) * step;
    squash_ += squashSpeed_ * step;
  }
  if (!HasPlant()) return;
  if ((sinceCheck_ += seconds) > kCheckInterval) {
    sinceCheck_ = 0;
    save_.UpdateGrowthProgressBasedOnTime(Timestamp::Now(), kMaxGrowHeight);
  }
  const float wanted = static_cast<float>(save_.growthProgress), before = grown_;
  grown_ = MoveTowards(grown_, wanted, seconds * kGrowSpeed);
  // True in the frame when grown_ passes a whole number, as from 2.98 to 3, so each new piece is
  // celebrated once.
  if (std::floor(before) != std::floor(grown_)) {
    const Vector2 top = Joints().back().at;
    sounds_.Play("Grow", 0.8f + 0.08f * grown_);
    particles.Confetti(top, 8, 2.4f, 0.7f);
    head_->Push(-4);
  }
  // wantedLean_ goes back to 0 here. Unless Notice fills it again, the stem straightens.
  lean_ = Lerp(lean_, std::exchange(wantedLean_, 0), seconds * 4);
  head_->lookAt = lookAt_;
  // Asked for again, since lean_ has changed and the head has to sit on the stem as it will be
  // painted.
  const Joint top = Joints().back();
  head_->TickPortrait(seconds, top.at + Vector2(0, 0.25f), kHead * (0.75f + 0.25f * Clamp01(grown_ / 4)),
                      top.degrees);
}

// Each piece leans on the one below. A poke runs up and down the stem.
std::vector<PottedPlant::Joint> PottedPlant::Joints() const {
  std::vector<Joint> joints{{Rim() + Vector2(0, 0.02f), 0}};
  const float crooked = head_->Data().breedAttributes.crookedness * 5 + 3;
  // The topmost piece is only partly there: at 2.4 there are four pieces, three whole and one of
  // 2.4 + 1 - 3 = 0.4. At 0 there is already one whole piece.
  for (int i = 0; static_cast<float>(i) < grown_ + 0.999f && i < kMaxGrowHeight + 1; ++i) {
    const float piece = static_cast<float>(i), share = Clamp01(grown_ + 1 - piece);
    // The wave reaches each further piece 0.07 s later, so two pieces away it starts after 0.14 s.
    // Until then wave isn't above 0 and the piece keeps still.
    const float away = std::abs(piece - static_cast<float>(poked_)), wave = pokeTime_ - away * 0.07f;
    const float poke = wave > 0 ? 13 * std::exp(-wave * 3.2f) * std::sin(wave * 19) : 0;
    // The first part depends only on the piece and the ids, so a plant keeps its own crooked
    // shape. The second sways with time.
    const float bend = crooked * std::sin(piece * 2.1f + static_cast<float>(save_.plantID + save_.potID)) +
                       1.6f * std::sin(time_ * 1.3f + piece * 0.5f);
    // Only 0.82 of the lean below is passed on, which keeps the bends from piling up into a curl.
    Joint next{joints.back().at, joints.back().degrees * 0.82f + bend + poke + lean_};
    const float angle = (next.degrees + 90) * kDegToRad;
    next.at += Vector2(std::cos(angle), std::sin(angle)) * (kPiece * share);
    joints.push_back(next);
  }
  return joints;
}

// --- What is seen

void PottedPlant::Paint(PlantPainter& painter, bool isOffered) const {
  painter.SetPlace({});
  if (isOffered)
    for (int i = 0; i < 3; ++i) {
      const float size =
          1.15f + 0.25f * static_cast<float>(i) + 0.08f * std::sin(time_ * 5 - static_cast<float>(i));
      painter.Spot(at_ + Vector2(0, 0.55f), {size, size * 0.85f}, kHalo.WithAlpha(0.2f));
    }
  painter.Spot(at_ + Vector2(0, 0.02f), {0.85f, 0.16f}, {0.11f, 0.07f, 0.22f, 0.28f});
  if (HasPlant()) {
    const std::vector<Joint> joints = Joints();
    for (size_t i = 0; i + 1 < joints.size(); ++i) PaintPiece(painter, joints[i], joints[i + 1], i);
    // After the stem, so that the pot hides its foot, and before the head, which is in front of
    // both.
    PaintPot(painter);
    return head_->Paint(painter);
  }
  PaintPot(painter);
}

void PottedPlant::PaintPot(PlantPainter& painter) const {
  const Color color = kPots[static_cast<size_t>(save_.potID) % std::size(kPots)];
  const Vector2 at = at_;
  // Wider as it gets lower: a squash_ of 0.2 gives 1.12 by 0.8. Both scale from at_, so the pot
  // stays on its board.
  const float wide = 1 + 0.6f * squash_, tall = 1 - squash_;
  painter.SetPlace([=](Vector2 own) { return at + Vector2(own.x * wide, own.y * tall); });
  painter.Spot({0, 1.02f}, {0.68f, 0.13f}, kEarth);
  painter.Triangle({-0.68f, 0.95f}, {-0.48f, 0}, {0.48f, 0}, color);
  painter.Triangle({-0.68f, 0.95f}, {0.48f, 0}, {0.68f, 0.95f}, color);
  painter.Triangle({0.28f, 0.95f}, {0.2f, 0}, {0.48f, 0}, Darker(color));
  painter.Triangle({0.28f, 0.95f}, {0.48f, 0}, {0.68f, 0.95f}, Darker(color));
  painter.Box({0, 0.9f}, {0.78f, 0.13f}, 0.1f, Lerp(color, kWhite, 0.18f));
  painter.SetPlace({});
}

namespace {
struct Growth {
  float stem = 0.26f, leaf = 0.72f, leafWidth = 0.3f, bend = 26;
  bool isWood = false, isCushion = false, isSpiky = false;
};
}  // namespace

static Growth GrowthOf(HeadShape head) {
  switch (head) {
    case HeadShape::Cactus:
      // What isn't named keeps the value from Growth, here stem 0.26 for the willow and the fern,
      // or bend 26 for the palm.
      return {.stem = 0.56f, .leaf = 0.24f, .leafWidth = 0.09f, .bend = 0, .isSpiky = true};
    case HeadShape::Bamboo:
      return {.stem = 0.3f, .leaf = 0.95f, .leafWidth = 0.18f, .bend = 40};
    case HeadShape::Palm:
      return {.stem = 0.36f, .leaf = 0.3f, .leafWidth = 0.2f, .isWood = true};
    case HeadShape::Tree:
    case HeadShape::Pine:
      return {.stem = 0.36f, .leaf = 0.6f, .leafWidth = 0.4f, .isWood = true};
    case HeadShape::Willow:
    case HeadShape::Fern:
      return {.leaf = 1.05f, .leafWidth = 0.2f, .bend = 70};
    case HeadShape::Moss:
      return {.stem = 0.3f, .isCushion = true};
    case HeadShape::Trap:
      return {.leaf = 0.6f, .leafWidth = 0.42f, .bend = 10};
    default:
      return {};
  }
}

// A piece of stem, what grows at its sides, and now and then a bud that looks about.
void PottedPlant::PaintPiece(PlantPainter& painter, const Joint& foot, const Joint& top, size_t index) const {
  const ColorSet& colors = head_->Colors();
  const Growth growth = GrowthOf(head_->Species().head);
  // grown is the share of a whole piece, so leaves and buds get bigger together with the piece
  // they sit on.
  const float thick = growth.stem - 0.014f * static_cast<float>(index), side = index % 2 ? 1.0f : -1.0f,
              grown = Distance(foot.at, top.at) / kPiece,
              lift = 10 * std::sin(time_ * 1.9f + static_cast<float>(index));
  const Color& stem = growth.isWood ? colors.body : colors.leaf;
  if (growth.isCushion)
    for (int i = 0; i < 5; ++i) {
      const float degrees = 72 * static_cast<float>(i) + lift, size = (i % 2 ? 0.24f : 0.2f) * grown;
      painter.Ball(top.at + Vector2(std::cos(degrees * kDegToRad), std::sin(degrees * kDegToRad)) * 0.26f,
                   {size, size}, i % 2 ? colors.head : colors.body);
    }
  painter.Limb(foot.at, (foot.at + top.at) * 0.5f, top.at, thick, thick * 0.92f,
               index % 2 ? stem : Darker(stem, 0.08f));
  if (growth.isSpiky)
    for (float spine : {-1.0f, -0.5f, 0.5f, 1.0f})
      painter.Blade(top.at + Vector2(spine * thick * 0.4f, 0), top.degrees + 90 - spine * 80,
                    growth.leaf * grown, growth.leafWidth, colors.accent);
  else if (!growth.isCushion)
    painter.Blade(top.at, top.degrees + 90 - side * (62 + lift), growth.leaf * grown, growth.leafWidth,
                  colors.leaf, -side * growth.bend);
  // Pieces 1, 4, 7 and so on get a bud; the others get a second, smaller leaf, or nothing on spiky
  // and cushion plants.
  if (index % 3 != 1) {
    if (growth.isSpiky || growth.isCushion) return;
    return painter.Blade(top.at, top.degrees + 90 + side * (70 - lift), growth.leaf * 0.7f * grown,
                         growth.leafWidth * 0.8f, colors.leaf, side * growth.bend);
  }
  const Vector2 bud = top.at + Vector2(-side * (0.18f + thick * 0.5f), 0.06f);
  painter.Ball(bud, Vector2(0.21f, 0.21f) * grown, colors.head);
  painter.Spot(bud, Vector2(0.13f, 0.13f) * grown, kWhite);
  painter.Spot(bud + (lookAt_ - bud).Normalized() * (0.045f * grown), Vector2(0.075f, 0.075f) * grown, kInk);
}

}  // namespace Greenvat::Flat
