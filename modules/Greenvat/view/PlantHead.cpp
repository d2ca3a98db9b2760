// The heads of the species.
#include <algorithm>
#include <cmath>

#include "modules/Greenvat/view/PlantView.h"

using namespace engine;

namespace Greenvat {

static constexpr Color kWhite{1, 1, 1, 1};
// PaintHead paints accessories up to this number and PaintBlobs goes on from it. Both must share
// it, or one would be painted twice or left out.
static constexpr size_t kOnHead = 2;  // of what grows on it

// Factors for the radius, across and upwards: a Pumpkin of radius 0.5 gets 0.485 by 0.4. Shapes
// not named here share one nearly round size.
static Vector2 SizeOf(HeadShape head) {
  switch (head) {
    case HeadShape::Cactus:
      return {0.84f, 1.08f};
    case HeadShape::Pumpkin:
      return {0.97f, 0.8f};
    case HeadShape::Bamboo:
      return {0.86f, 1.02f};
    case HeadShape::Trap:
      return {0.8f, 0.92f};
    default:
      return {0.97f, 0.97f};
  }
}

// Two leaves with teeth. They close a little when it chews.
void PlantView::PaintTrap(PlantPainter& painter, const ColorSet& colors, Vector2 middle, float radius) const {
  // Swings between 21 and 27 degrees, and between 5 and 11 while chewing, so the leaves never
  // quite meet upright.
  const float open = 24 + 3 * std::sin(time_ * 2.1f) - (pose_.mood == Mood::Chewing ? 16 : 0);
  for (float side : {-1.0f, 1.0f}) {
    const Vector2 leaf = middle + Vector2(side * 0.56f, 0.1f) * radius;
    for (int i = 0; i < 7; ++i) {
      // Seven teeth, 22 degrees apart, from 5 to 137 degrees off the upright. The sign of side
      // mirrors them, so each leaf has them along its outer edge.
      const float degrees = 90 - side * (5 + 22 * static_cast<float>(i));
      // The teeth come before their leaf, which then covers their roots. They lean with 0.4 of the
      // opening. A silhouette mixes in no white, which would show up inside its flat shape.
      painter.Blade(leaf + Way(degrees) * Vector2(0.72f, 1.05f) * radius, degrees - side * open * 0.4f,
                    radius * 0.52f, radius * 0.17f, Lerp(colors.leaf, kWhite, isSilhouette ? 0 : 0.55f));
    }
    painter.Ball(leaf, Vector2(0.86f, 1.2f) * radius, colors.head, -side * open);
  }
}

// A cane with its joints and a leaf at its top.
void PlantView::PaintCane(PlantPainter& painter, const ColorSet& colors, Vector2 middle, float radius,
                          float side, float sway) const {
  // The middle cane stands upright with joints of 0.62 radius, 1.86 in all. The outer two are
  // tilted by 10 degrees and reach 1.44.
  const Vector2 foot = middle + Vector2(side * 0.46f, 0.3f) * radius,
                step = Way(90 - 10 * side + sway) * (radius * (side == 0 ? 0.62f : 0.48f));
  const float thick = radius * 0.42f;
  // Three steps from the foot is the upper end of the last joint. The leaves are painted first so
  // that the cane covers where they start.
  for (float leaf : {-1.0f, 1.0f})
    painter.Blade(foot + step * 3, 90 + leaf * 52 + sway * 2, radius * 0.95f, radius * 0.3f, colors.leaf,
                  leaf * 30);
  for (int i = 0; i < 3; ++i) {
    // Each joint starts where the one before ended. The midpoint as the limb's middle keeps it
    // straight, and the spot at its end marks the seam.
    const Vector2 from = foot + step * static_cast<float>(i), to = from + step;
    painter.Limb(from, (from + to) * 0.5f, to, thick, thick, i % 2 ? colors.head : Darker(colors.head, 0.1f));
    painter.Spot(to, {thick * 0.6f, thick * 0.16f}, colors.accent);
  }
}

// What surrounds the head lies behind it.
void PlantView::PaintCrown(PlantPainter& painter, const ColorSet& colors, Vector2 middle,
                           float radius) const {
  // One angle in degrees moves the whole crown: a slow swing of 3 either way, and the plant's own
  // sway on top. The shapes below scale it to seem stiffer or looser.
  const float sway = 3 * std::sin(time_ * 1.9f) - sway_.x * 60;
  // Spreads the blades evenly over the full circle, so 15 of them stand 24 degrees apart. They
  // start at a share of the radius from the middle, and offset turns the whole ring.
  auto ring = [&](int count, float from, float length, float width, const Color& color, float offset = 0) {
    for (int i = 0; i < count; ++i) {
      const float degrees = 90 + offset + sway + 360.0f * static_cast<float>(i) / static_cast<float>(count);
      painter.Blade(middle + Way(degrees) * (radius * from), degrees, length, width, color);
    }
  };
  switch (species_.head) {
    case HeadShape::Petals: {
      // The width is shared out among the petals: six are 0.9 radius wide each, twelve only 0.45,
      // so the ring stays about equally full.
      const float count = static_cast<float>(species_.petals),
                  length = radius * (0.75f + species_.petalLength), width = radius * 5.4f / count;
      // The darker ring goes first and is turned by half a gap, 22.5 degrees for eight petals, so
      // that it shows between the petals in front.
      ring(species_.petals, 0.5f, length * 1.02f, width, Darker(colors.head, 0.14f), 180 / count);
      ring(species_.petals, 0.5f, length, width, colors.head);
      break;
    }
    case HeadShape::Fern:
      // Seven fronds fan out to 63 degrees on either side. The outermost are shorter, 1.94 radius
      // against 2.3 in the middle.
      for (int i = -3; i <= 3; ++i) {
        const float side = static_cast<float>(i);
        painter.Blade(middle, 90 + sway - 21 * side, radius * (2.3f - 0.12f * std::abs(side)), radius * 0.42f,
                      i % 2 ? Darker(colors.head, 0.12f) : colors.head, -16 * side);
      }
      break;
    case HeadShape::Palm:
      // Starts above the middle of the head and fans out to 72 degrees either way. The last angle
      // grows with the distance from the centre, so the middle leaf has none.
      for (int i = -3; i <= 3; ++i) {
        const float side = static_cast<float>(i);
        painter.Blade(middle + Vector2(0, radius * 0.6f), 90 + sway * 2 - 24 * side, radius * 1.9f,
                      radius * 0.5f, i % 2 ? Darker(colors.leaf, 0.12f) : colors.leaf, -24 * side);
      }
      break;
    case HeadShape::Cactus:
      // The spines start at 0.8 radius, inside the ball that PaintHead lays over them, so only
      // their outer part is seen.
      ring(15, 0.8f, radius * 0.42f, radius * 0.13f, colors.accent);
      break;
    case HeadShape::Moss:
      // The index shifts the phase of each tuft, so they swell one after another instead of all
      // together.
      for (int i = 0; i < 13; ++i) {
        const float degrees = 360.0f * static_cast<float>(i) / 13 + sway,
                    size = radius * (0.36f + 0.05f * std::sin(time_ * 3 + static_cast<float>(i) * 2));
        painter.Ball(middle + Way(degrees) * (radius * 0.8f), {size, size},
                     i % 2 ? colors.head : Darker(colors.head, 0.1f));
      }
      break;
    case HeadShape::Ball:
      // Three stalks, 26 degrees apart, begin at the middle, where the head later hides their
      // lower ends.
      for (int i = -1; i <= 1; ++i) {
        const float side = static_cast<float>(i);
        const Vector2 tip = middle + Way(90 - 26 * side + sway * 2) * (radius * 1.42f);
        painter.Limb(middle, middle + Vector2(side * radius * 0.2f, radius), tip, radius * 0.14f,
                     radius * 0.1f, colors.leaf);
        painter.Ball(tip, {radius * 0.17f, radius * 0.17f}, colors.accent);
      }
      break;
    case HeadShape::Pumpkin:
      // The stem starts at the middle too, so the head covers its lower half and no gap can open
      // between them.
      painter.Limb(middle, middle + Vector2(0, radius), middle + Vector2(radius * 0.25f, radius * 1.2f),
                   radius * 0.3f, radius * 0.2f, colors.leaf);
      painter.Blade(middle + Vector2(0, radius * 0.8f), 160 + sway * 2, radius * 0.9f, radius * 0.4f,
                    colors.leaf, 40);
      break;
    case HeadShape::Trap:
      PaintTrap(painter, colors, middle, radius);
      break;
    case HeadShape::Pine:
      // Three tiers, each narrower than the one below: 1.5, 1.1 and 0.7 radius to each side. The
      // first reaches up to 1.3 radius and the second starts at 0.71, so they overlap and the
      // upper one lies in front. The shift by tier bends the tree more towards its top.
      for (int i = 0; i < 3; ++i) {
        const float tier = static_cast<float>(i), wide = radius * (1.5f - 0.4f * tier);
        const Vector2 foot = middle + Vector2(-sway * 0.006f * tier, radius * (0.05f + 0.66f * tier)),
                      top = foot + Vector2(-sway * 0.01f, radius * 1.25f), end(wide, 0);
        // The two halves share the edge from top to foot, and the darker one gives the tier its
        // shaded side.
        painter.Triangle(top, foot - end, foot, colors.leaf);
        painter.Triangle(top, foot, foot + end, Darker(colors.leaf));
        for (float side : {-0.8f, 0.8f})
          painter.Ball(foot + end * side, {radius * 0.12f, radius * 0.12f}, colors.accent);
      }
      break;
    case HeadShape::Bamboo:
      // The middle cane comes last so that it stands in front of the other two.
      for (int i : {-1, 1, 0}) PaintCane(painter, colors, middle, radius, static_cast<float>(i), sway);
      break;
    case HeadShape::Puff:
      // Short and long stalks take turns, and as 22 is even this holds all the way round. The
      // angle inside the sine only gives each stalk a phase of its own.
      for (int i = 0; i < 22; ++i) {
        const float degrees = 90 + sway + 360.0f * static_cast<float>(i) / 22,
                    far = radius * (i % 2 ? 1.42f : 1.68f) * (1 + 0.03f * std::sin(time_ * 4 + degrees));
        const Vector2 tip = middle + Way(degrees) * far;
        painter.Limb(middle, (middle + tip) * 0.5f, tip, radius * 0.05f, radius * 0.05f, colors.leaf);
        painter.Spot(tip, {radius * 0.2f, radius * 0.2f}, colors.accent);
      }
      break;
    case HeadShape::Tree:
      // In each entry x and y are the place and z is the size, all as shares of the radius. The
      // order puts the low bushes at the sides behind the higher ones. Sway is multiplied by the
      // height, so the top moves furthest.
      for (const Vector3 bush :
           {Vector3(-0.95f, 0.5f, 0.62f), Vector3(0.95f, 0.5f, 0.62f), Vector3(0, 1.35f, 0.7f),
            Vector3(-0.6f, 1.05f, 0.68f), Vector3(0.6f, 1.05f, 0.68f)}) {
        const float size = radius * bush.z * (1 + 0.03f * std::sin(time_ * 2.4f + bush.x * 3));
        const Vector2 place = middle + Vector2(bush.x - sway * 0.01f * bush.y, bush.y) * radius;
        painter.Ball(place, {size, size}, colors.leaf);
        painter.Ball(place + Vector2(-0.1f, 0.22f) * radius, {radius * 0.1f, radius * 0.1f}, colors.accent);
      }
      break;
    case HeadShape::Willow:
      // Counts down, so the outer blades come first and the inner ones lie over them. The
      // outermost leave at 62 degrees from the upright with 2.1 radius, the innermost at 8 degrees
      // with 2.7, and the inner ones get the larger last angle.
      for (int i = 4; i > 0; --i)
        for (float side : {-1.0f, 1.0f}) {
          const float lift = 18 * static_cast<float>(i);
          painter.Blade(middle + Vector2(0, radius * 0.7f), 90 - side * (lift - 10) + sway,
                        radius * (2.9f - 0.2f * static_cast<float>(i)), radius * 0.46f,
                        i % 2 ? Darker(colors.leaf, 0.12f) : colors.leaf, side * (lift - 185));
        }
      break;
  }
}

// Paints from back to front: the crown, the ball of the head, its markings, then the accessories.
// A change of this order would hide one behind another. A seedling returns early with two leaves
// and a plain ball, so neither its species' shape nor accessories on the head show yet.
void PlantView::PaintHead(PlantPainter& painter, const ColorSet& colors, Vector2 middle, float radius) const {
  if (isSeedling_) {
    const float sway = 4 * std::sin(time_ * 3) - sway_.x * 80;
    // The leaves stand 38 degrees from the upright at rest, and 18 when wave reaches 1.
    for (float side : {-1.0f, 1.0f})
      painter.Blade(middle + Vector2(0, radius * 0.85f), 90 - side * (38 - 20 * pose_.wave) + sway,
                    radius * 1.3f, radius * 0.6f, colors.leaf, -side * 30);
    return painter.Ball(middle, {radius, radius}, colors.head);
  }
  PaintCrown(painter, colors, middle, radius);
  // For these two the crown already uses the head colour, in petals or leaves, so the ball takes
  // the accent to stand out from it.
  const bool isInner = species_.head == HeadShape::Petals || species_.head == HeadShape::Trap;
  painter.Ball(middle, SizeOf(species_.head) * radius, isInner ? colors.accent : colors.head);
  if (species_.head == HeadShape::Pumpkin)
    for (float x : {-0.52f, 0.0f, 0.52f})
      painter.Spot(middle + Vector2(x * radius, 0), {radius * 0.3f, radius * 0.76f},
                   Lerp(colors.head, kWhite, 0.13f));
  if (species_.head == HeadShape::Cactus) {
    // The two lines bow outwards, from 0.45 radius at their ends to 0.675 at the middle, to follow
    // the roundness. Their thickness is fixed and does not grow with the radius.
    for (float x : {-0.45f, 0.45f})
      painter.Limb(middle + Vector2(x * radius, radius * 0.7f), middle + Vector2(x * 1.5f * radius, 0),
                   middle + Vector2(x * radius, -radius * 0.7f), 0.04f, 0.04f, Darker(colors.head, 0.15f));
    // Five blades from 18 to 162 degrees, a fan over the upper half that starts just inside the
    // ball's top edge.
    for (int i = 0; i < 5; ++i)
      painter.Blade(middle + Vector2(0, radius * 1.02f), 90 + 36 * static_cast<float>(i - 2), radius * 0.48f,
                    radius * 0.26f, colors.accent);
  }
  if (species_.head == HeadShape::Palm)
    for (float x : {-0.2f, 0.2f})
      painter.Spot(middle + Vector2(x * radius, radius * 0.78f), {radius * 0.07f, radius * 0.07f},
                   Darker(colors.head, 0.5f));
  if (species_.head == HeadShape::Ball)
    for (const Vector2 dot : {Vector2(-0.62f, 0.5f), Vector2(-0.2f, 0.76f), Vector2(0.55f, 0.58f)})
      painter.Spot(middle + dot * radius, {radius * 0.08f, radius * 0.08f}, Lerp(colors.head, kWhite, 0.45f));
  // The smaller of the two counts keeps a plant with one accessory, or none, within its list.
  for (size_t i = 0; i < std::min(kOnHead, plant_.blobAccessories.size()); ++i) {
    // One on each side of the top, close to the rim, and turned to point away from the middle.
    const float degrees = i == 0 ? 52 : 131;
    PaintBlob(painter, plant_.blobAccessories[i], middle + Way(degrees) * (radius * 0.96f), radius * 0.42f,
              degrees);
  }
}

// What it has from others: two on its head, the rest on its body.
void PlantView::PaintBlobs(PlantPainter& painter, const Body& body) const {
  // Starts where the head left off. The first one here, index 2, sits at 222 degrees and each next
  // one 52 further. Seven steps make 364 degrees, so index 9 lands almost on top of index 2.
  for (size_t i = kOnHead; i < plant_.blobAccessories.size(); ++i) {
    const float degrees = 118 + 52 * static_cast<float>(i);
    // Width and height scale the direction separately, so the places follow the outline of the
    // body at 78 percent, whether it is slim or broad.
    PaintBlob(painter, plant_.blobAccessories[i],
              body.middle + Way(degrees) * Vector2(body.width, body.height) * 0.78f, 0.19f, degrees);
  }
}

// A small likeness of the species that it comes from.
void PlantView::PaintBlob(PlantPainter& painter, int32_t accessory, Vector2 at, float size,
                          float degrees) const {
  const PlantBlueprint* owner = hub_.OwnerOfAccessory(accessory);
  // An accessory without a known owner is left out, and its place stays empty.
  if (!owner) return;
  // The colours are looked up for the species that it came from, not for the plant that wears it.
  const ColorSet colors = TintedColors(hub_.ColorsOf(owner->colorSetIndex));
  // Unlike the ring of the crown, these blades start at the very centre. The first one points
  // along degrees, so the blossom turns with its place on the plant.
  auto ring = [&](int count, float length, float width, const Color& color) {
    for (int i = 0; i < count; ++i)
      painter.Blade(at, degrees + 360 * static_cast<float>(i) / static_cast<float>(count), size * length,
                    size * width, color);
  };
  switch (owner->head) {
    case HeadShape::Petals:
      // At this size more than eight petals are not drawn: a species with twelve still gets eight.
      ring(std::min(owner->petals, 8), 1.25f, 0.9f, colors.head);
      return painter.Ball(at, Vector2(0.46f, 0.46f) * size, colors.accent);
    case HeadShape::Cactus:
      ring(10, 1.25f, 0.3f, colors.accent);
      return painter.Ball(at, Vector2(0.82f, 0.82f) * size, colors.head);
    case HeadShape::Trap:
      ring(9, 1.35f, 0.4f, Lerp(colors.leaf, kWhite, 0.5f));
      painter.Ball(at, Vector2(0.95f, 0.95f) * size, colors.head);
      return painter.Spot(at, Vector2(0.62f, 0.34f) * size, colors.accent);
    case HeadShape::Puff:
      // Nine steps of 40 degrees close the circle; the ball painted afterwards covers the middle.
      for (int i = 0; i < 9; ++i)
        painter.Spot(at + Way(degrees + 40 * static_cast<float>(i)) * (size * 0.95f),
                     Vector2(0.27f, 0.27f) * size, colors.accent);
      return painter.Ball(at, Vector2(0.6f, 0.6f) * size, colors.head);
    // Both are a cluster of six balls and differ in colour alone.
    case HeadShape::Moss:
    case HeadShape::Tree:
      for (int i = 0; i < 6; ++i)
        painter.Ball(at + Way(degrees + 60 * static_cast<float>(i)) * (size * 0.55f),
                     Vector2(0.5f, 0.5f) * size, owner->head == HeadShape::Tree ? colors.leaf : colors.head);
      return;
    case HeadShape::Ball:
      // Grows outwards from the anchor: the ball sits 1.6 sizes away, just past the end of its
      // stalk.
      painter.Limb(at, at + Way(degrees) * (size * 0.7f), at + Way(degrees) * (size * 1.5f), size * 0.24f,
                   size * 0.2f, colors.leaf);
      return painter.Ball(at + Way(degrees) * (size * 1.6f), Vector2(0.5f, 0.5f) * size, colors.head);
    case HeadShape::Pumpkin:
      painter.Limb(at, at + Way(degrees) * size, at + Way(degrees) * (size * 1.3f), size * 0.3f, size * 0.24f,
                   colors.leaf);
      // Less high than wide, it is turned with its place. At 90 degrees the turn is 0 and it sits
      // upright.
      return painter.Ball(at, Vector2(1, 0.82f) * size, colors.head, degrees - 90);
    // The other shapes, Fern, Palm, Pine, Bamboo and Willow among them, share a fan of three
    // leaves, 34 degrees apart.
    default:
      for (int i = -1; i <= 1; ++i)
        painter.Blade(at, degrees + 34 * static_cast<float>(i), size * 2.1f, size * 0.6f, colors.leaf);
  }
}

}  // namespace Greenvat
