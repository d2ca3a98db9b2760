/*
 * Turns sheets and foods into the cross section of a roll, a list of closed lines that know the
 * matter on either side and their depth, and sweeps it along x into a mesh. The constructors do
 * the deciding: which foods go in, where they lie and with what outline. AddSheets has to run
 * before AddFilling, since it leaves behind the free radius and the innermost matter that the
 * fillings are fitted into. Make changes nothing, so one body can be written in several shapes.
 */
#include "modules/Rollmira/rolling/RollBody.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "modules/Rollmira/game/Utils.h"
#include "toolkit/food/FoodMap.h"

using namespace engine;

namespace Rollmira {

static constexpr float kRadius = 0.135f, kThick = 0.019f;  // how thick a sheet is in the roll

static std::vector<Vector2> Circle(float radius) {
  constexpr int kSides = 24;
  std::vector<Vector2> points;
  for (int i = 0; i < kSides; ++i) {
    float angle = 2 * kPi * static_cast<float>(i) / kSides;
    points.emplace_back(radius * std::cos(angle), radius * std::sin(angle));
  }
  return points;
}

// The largest first; of neighbours of one kind, the second comes later.
static std::vector<Ref<FoodInstance>> InOrder(const std::vector<RollIngredient>& ingredients) {
  std::vector<Ref<FoodInstance>> foods, front, back;
  for (const RollIngredient& one : ingredients)
    if (one.food && !one.food->Destroyed()) foods.push_back(one.food->foodInstance);
  auto volume = [](const Ref<FoodInstance>& food) {
    Vector3 size = food->displayMesh->GetBounds().Size();
    return size.x * size.y * size.z;
  };
  std::sort(foods.begin(), foods.end(), [&](const auto& a, const auto& b) { return volume(a) > volume(b); });
  for (const Ref<FoodInstance>& food : foods) {
    // Looks at the last one in front alone. Sorted as A A B C, the second A goes to the back and
    // the result is A B C A, so a cut to three foods keeps three kinds.
    bool repeats = !front.empty() && front.back()->blueprint->type == food->blueprint->type;
    (repeats ? back : front).push_back(food);
  }
  front.insert(front.end(), back.begin(), back.end());
  return front;
}

// The one that most of them have; of several, the one that had so many first.
static FoodExtrusionFoodShapeType MostFrequentShape(const std::vector<RollIngredient>& ingredients) {
  std::map<FoodExtrusionFoodShapeType, int> counts;
  FoodExtrusionFoodShapeType best = FoodExtrusionFoodShapeType::None;
  int most = 0;
  for (const RollIngredient& one : ingredients) {
    if (!one.food || one.food->Destroyed()) continue;
    FoodExtrusionFoodShapeType type = one.food->foodInstance->shapeType;
    // A tie does not replace the leader. With A B B A, B is the first to reach two and stays the
    // best when A gets there too.
    if (++counts[type] <= most) continue;
    most = counts[type];
    best = type;
  }
  return best;
}

RollBody::RollBody(const std::vector<RollLayerObject>& sheets, const std::vector<RollIngredient>& ingredients,
                   const FoodExtrusionShapeInfoHub& shapes, FoodExtrusionFoodShapeType outline)
    : RollBody(sheets, InOrder(ingredients), shapes,
               outline == FoodExtrusionFoodShapeType::None ? MostFrequentShape(ingredients) : outline) {}

RollBody::RollBody(const std::vector<RollLayerObject>& sheets, std::vector<Ref<FoodInstance>> foods,
                   const FoodExtrusionShapeInfoHub& shapes, FoodExtrusionFoodShapeType outline) {
  constexpr size_t kMaxFoodsInRoll = 3;
  // Cut before the shuffle, so that chance decides where the foods lie but not which are kept.
  // AddFilling has shares for no more than three.
  foods.resize(std::min(foods.size(), kMaxFoodsInRoll));
  Utils::ShuffleArray(foods);
  AddSheets(sheets, foods.empty());
  bool isRound =
      outline == FoodExtrusionFoodShapeType::None || outline == FoodExtrusionFoodShapeType::Default;
  Shape shape =
      isRound ? ShapeCreator::CreateShape(Circle(0.5f), false) : shapes.GetShape(outline).GetShape();
  for (size_t i = 0; i < foods.size(); ++i) AddFilling(*foods[i], shape, i, foods.size());
  fillings_ = std::move(foods);
}

// Matters of one colour share an index. Once there are kFirstSkin of them, a new colour is not
// added and gets the index of the last one.
int RollBody::Find(const FoodSection::Matter& matter) {
  constexpr size_t kMost = Toolkit::FoodMap::kFirstSkin;
  auto alike = [&](const FoodSection::Matter& one) { return one.color == matter.color; };
  auto known = std::find_if(matters_.begin(), matters_.end(), alike);
  if (known != matters_.end()) return static_cast<int>(known - matters_.begin());
  if (matters_.size() < kMost) matters_.push_back(matter);
  return static_cast<int>(matters_.size()) - 1;
}

int RollBody::AddLine(Outline points, float depth, int outside, const FoodSection::Matter& matter) {
  int inside = Find(matter);
  lines_.push_back({std::move(points), inside, outside, depth});
  return inside;
}

// One alone is wound around itself.
void RollBody::AddSheets(const std::vector<RollLayerObject>& sheets, bool isEmpty) {
  constexpr float kPaler = 0.45f;
  std::vector<Color32> colors;
  for (const RollLayerObject& sheet : sheets)
    for (int i = 0; i < sheet.numberOfLayers; ++i) colors.emplace_back(sheet.rollLayerBlueprint->color);
  Color32 paler(Lerp(Color(colors[0]), Color::White(), kPaler));
  radius_ = kRadius + 0.012f * static_cast<float>(colors.size() - 1);
  if (colors.size() == 1) colors.push_back(paler);
  // Repeating the last but one makes the colour and the paler one alternate: a single layer
  // becomes six lines, the innermost at 0.135 - 5 * 0.019 = 0.04.
  if (isEmpty && sheets.size() == 1)
    while (colors.size() < 6) colors.push_back(colors[colors.size() - 2]);
  room_ = radius_;
  core_ = -1;
  // Each line has the matter of the one before it on its outside; the first has -1, for nothing.
  // Two layers lie at 0.147 and 0.128, and room_ ends as the innermost radius.
  for (size_t i = 0; i < colors.size(); ++i) {
    if (i > 0) room_ -= kThick;
    core_ = AddLine(Circle(room_), radius_ - room_, core_, {colors[i], Color32(0, 0, 0, 0)});
  }
}

// What lies to the left of a line through the middle, a little away from it.
static std::vector<Vector2> LeftOf(const std::vector<Vector2>& points, float angle) {
  constexpr float kApart = 0.02f;
  // For angle 0 this is (0, 1), and what has a y of at least 0.02 stays. The gap is in the units
  // of the shape, before AddFilling scales it.
  Vector2 left(-std::sin(angle), std::cos(angle));
  std::vector<Vector2> kept;
  for (size_t i = 0; i < points.size(); ++i) {
    Vector2 point = points[i], next = points[(i + 1) % points.size()];
    float here = Dot(left, point) - kApart, there = Dot(left, next) - kApart;
    if (here >= 0) kept.push_back(point);
    // The signs differ here, so the divisor is not 0. From 0.03 to -0.01 the edge is cut at 0.75
    // of its way.
    if ((here >= 0) != (there >= 0)) kept.push_back(point + (next - point) * (here / (here - there)));
  }
  return kept;
}

static bool IsSeenFromMiddle(const std::vector<Vector2>& points) {
  for (size_t i = 0; i < points.size(); ++i) {
    Vector2 a = points[i], b = points[(i + 1) % points.size()];
    if (Cross(a, b) <= 0) return false;
  }
  return true;
}

// Several fillings share a figure, each has a part of it; round ones lie side by side. The more there are,
// the more room they take.
void RollBody::AddFilling(const FoodInstance& food, const Shape& shape, size_t index, size_t count) {
  constexpr float kApart = 0.008f, kWidest = 0.94f;
  static constexpr float kShares[] = {1, 0.5f, 0.464f};  // of circles that lie in one
  float part = 2 * kPi / static_cast<float>(count), angle = part * static_cast<float>(index) + kPi / 2;
  // One filling takes 0.73 of the room, two take 0.92, and three would take 1.1 but are held at
  // 0.94.
  float taken = std::min(1.1f * (0.5f + 0.5f * static_cast<float>(count) / 3), kWidest);
  float room = (room_ - kApart) * taken, reach = 0;
  for (Vector2 point : shape.points) reach = std::max(reach, point.Length());
  Shape own = shape;
  Vector2 middle;
  if (count > 1 && shape.shapeType != FoodExtrusionFoodShapeType::None && IsSeenFromMiddle(shape.points)) {
    // Cuts the wedge from angle to angle + part. The second line is turned by half a turn, so that
    // its left faces back into the wedge. Of three fillings, the first spans 90 to 210 degrees.
    own = ShapeCreator::CreateShape(LeftOf(LeftOf(shape.points, angle), angle + part + kPi), false, false);
  } else {
    float thick = room * kShares[count - 1];
    middle = Vector2(std::cos(angle), std::sin(angle)) * (room - thick);
    room = thick;
  }
  float scale = (room - kApart) / std::max(reach, 0.001f);
  std::vector<Vector2> outline = own.points;
  // Negating both axes is half a turn and not a mirror image, so the points still go round the
  // same way.
  for (Vector2& point : outline) point = middle - point * scale;  // upright on a plate
  FoodSection section(food);
  std::vector<int> matters;
  for (const FoodSection::Matter& matter : section.matters) matters.push_back(Find(matter));
  for (FoodSection::Line& line : section.DrawInto(outline)) {
    line.outside = line.outside < 0 ? core_ : matters[static_cast<size_t>(line.outside)];
    line.inside = matters[static_cast<size_t>(line.inside)];
    line.depth = radius_ - room_ + line.depth * room;
    // Foods of one colour share a matter through Find, and such a line would part nothing.
    if (line.inside != line.outside) lines_.push_back(std::move(line));
  }
}

Ref<Toolkit::FoodMesh> RollBody::Make(RollShape shape, const FoodInstance& roll) const {
  constexpr int kRings = 9;
  constexpr float kTip = 0.3f;  // of a cone
  std::vector<ExtrudedBody::Ring> rings;
  for (int i = 0; i < kRings; ++i) {
    // x runs from -0.42 to 0.42. A ring has one width for both axes, so sheets and fillings narrow
    // together; the middle ring of a cone has 0.65.
    float share = static_cast<float>(i) / (kRings - 1),
          wide = shape == RollShape::Cone ? Lerp(kTip, 1, share) : 1;
    rings.push_back({{(share - 0.5f) * kLength, 0, 0}, {0, wide, 0}, {0, 0, wide}});
  }
  return ExtrudedBody(lines_, matters_, roll).Write(rings);
}

}  // namespace Rollmira
