/*
 * Turns a stroke across the mat into one number, rate_, from 0 for flat to 1 for rolled up. The
 * touch calls only set the status and target_; Tick moves rate_ after it and redraws front, sheets
 * and fillings to match. A stroke that ends far enough along completes, while another thread
 * builds the finished mesh. At 1 the mat is emptied and a single roll laid on it; a rollback that
 * reaches 0 shows everything flat again.
 */
#include "modules/RollmiraFlat/stations/RollingTool.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "modules/RollmiraFlat/game/Game.h"
#include "modules/RollmiraFlat/game/ParticleEffectsManager.h"
#include "modules/RollmiraFlat/stations/StationManager.h"

using namespace engine;

namespace RollmiraFlat {

static constexpr float kHalf = RollingArea::kHalf;
static constexpr float kEnough = 0.7f;  // from here on it rolls on by itself

void RollingTool::Fields(FieldVisitor& f) { f("rollingArea", rollingArea), f("bands", bands); }

// --- A finger

Ref<Touchable> RollingTool::TakeTouch(Vector2 at) {
  Vector2 local = Owner().InverseTransformPoint(at).XY();
  if (!rollingArea->HaveLayers() || IsRolling() ||
      std::max(std::abs(local.x), std::abs(local.y)) > kHalf + 0.6f ||
      !Game::Instance()->stationManager->IsAt(StationType::RollMat))
    return nullptr;
  start_ = local;
  currentRollShape_ = RollShape::None;
  rollStatus_ = RollStatus::Rolling;
  rate_ = target_ = 0;
  return this;
}

// Which way it goes shows after a little while.
void RollingTool::Choose(Vector2 way) {
  constexpr float kCorner = kHalf * 0.62f;
  bool upright = std::abs(way.y) > std::abs(way.x);
  way_ = upright ? Vector2(0, Sign(way.y)) : Vector2(Sign(way.x), 0);
  // A cone needs a start beyond 0.62 of the half width on both axes and a stroke that leads
  // inward. In half widths, a start at (-0.8, -0.8) going (1, 0) gives a dot product of -0.8, so a
  // cone; from (-0.8, 0.1) it is a cylinder.
  bool inCorner = std::abs(start_.x) > kCorner && std::abs(start_.y) > kCorner && Dot(start_, way_) < 0;
  currentRollShape_ = inCorner ? RollShape::Cone : RollShape::Cylinder;
  corner_ = {Sign(start_.x) * kHalf, Sign(start_.y) * kHalf};
  Game::Play(Sound::Roll);
}

void RollingTool::MoveTouch(Vector2, Vector2 to) {
  if (rollStatus_ != RollStatus::Rolling) return;
  finger_ = Owner().InverseTransformPoint(to).XY();
  // The first 0.2 units fix shape and direction for the whole touch, since the shape is None only
  // until then. Drawing back later just lowers target_.
  if (currentRollShape_ == RollShape::None && Distance(finger_, start_) > 0.2f) Choose(finger_ - start_);
  if (currentRollShape_ != RollShape::None) target_ = Clamp01(CompletionRate(finger_));
}

void RollingTool::EndTouch(Vector2) {
  if (rollStatus_ != RollStatus::Rolling) return;
  // The finger's place decides, not rate_, which may still lag behind it. A touch too short to
  // choose a shape has target_ 0 and so rolls back.
  if (target_ >= kEnough)
    Complete();
  else
    TriggerRollback();
}

void RollingTool::TriggerRollback() {
  if (!IsRolling()) return;
  rollStatus_ = RollStatus::Rollback;
  target_ = 0;
}

void RollingTool::RollBy(Vector2 from, Vector2 to) {
  // Going through TakeTouch keeps the same conditions as for a finger; when it refuses, nothing
  // happens.
  if (!TakeTouch(from)) return;
  Choose(to - from);
  Complete();
}

void RollingTool::Complete() {
  rollStatus_ = RollStatus::Completing;
  target_ = 1;
  // Describe() runs here, before the thread starts, so the worker holds its own text and does not
  // walk the mat's lists. Bake collects the result.
  model_ = std::async(std::launch::async, [text = Describe()] { return Toolkit::MakeFood(text.Describe()); });
}

// --- Geometry, in the mat's own space. A cone turns about the corner beside the one where it began.

Vector2 RollingTool::Apex() const {
  // Mirrors the starting corner across the stroke. In half widths, corner (-1, -1) with way (1, 0)
  // gives (-1, 1), so the front swings from the left side over to the top one.
  return way_.x == 0 ? Vector2(-corner_.x, corner_.y) : Vector2(corner_.x, -corner_.y);
}

float RollingTool::CompletionRate(Vector2 at) const {
  // A stroke of 1.7 half widths, 85 percent of the sheet, already counts as complete.
  if (currentRollShape_ == RollShape::Cylinder) return Dot(at - start_, way_) / (1.7f * kHalf);
  // 78 degrees of finger count as the full quarter turn, so the front runs a little ahead of the
  // finger.
  return Angle(Vector3(corner_ - Apex()), Vector3(at - Apex())) / 78;
}

RollingTool::Front RollingTool::FrontAt(float rate) const {
  if (currentRollShape_ == RollShape::Cylinder) {
    // The middle runs from one edge to the other: rate 0 gives -kHalf, 0.5 the centre, 1 gives
    // +kHalf. For way (1, 0), along is (0, -1), which leaves the flat part on the left of the
    // front.
    Vector2 middle = way_ * (kHalf * (2 * rate - 1)), along(way_.y, -way_.x);
    return {middle - along * kHalf, middle + along * kHalf};
  }
  float angle = rate * kPi / 2;
  Vector2 arm = (corner_ - Apex()).Normalized();
  Vector2 reach = arm * std::cos(angle) + way_ * std::sin(angle),
          ahead = way_ * std::cos(angle) - arm * std::sin(angle);
  // Dividing by the larger of cosine and sine stretches the arm to the edge of the square: 2 *
  // kHalf along a side, about 1.41 times that at 45 degrees.
  Vector2 end = Apex() + reach * (2 * kHalf / std::max(std::cos(angle), std::sin(angle)));
  // The ends swap when needed to keep the flat part on the left; SwallowFood reads its sign from
  // that.
  return Dot(Vector2(ahead.y, -ahead.x), reach) > 0 ? Front{Apex(), end} : Front{end, Apex()};
}

// Thick where much is wound up. It gives way where the finger presses.
void RollingTool::ShowRoll(const Front& front) {
  constexpr int kPoints = 12;
  bool cone = currentRollShape_ == RollShape::Cone;
  Vector2 along = front.to - front.from, ahead = Vector2(-along.y, along.x).Normalized();
  float thick = 0.28f + 0.6f * rate_, tip = cone ? 0.12f : thick, wide = cone ? thick * 1.5f : thick;
  // An exact comparison works because FrontAt passes on Apex() unchanged for a cone. For a
  // cylinder both widths are equal and the answer does not matter.
  bool apexFirst = front.from == Apex();
  float finger = Clamp01(Dot(finger_ - front.from, along) / std::max(along.SqrLength(), 0.01f));
  const Color& color = rollingArea->Bottom()->color;
  const Color colors[] = {{0.1f, 0.07f, 0.22f, 0.25f}, color, Lerp(color, Color::White(), 0.28f)};
  const Vector2 offsets[] = {{0.1f, -0.16f}, {0, 0}, {0, 0.2f * thick}};
  const float widths[] = {1, 1, 0.24f};
  // The three arrays above are read by band, so there may be no more than three bands.
  for (size_t band = 0; band < bands.size(); ++band) {
    std::vector<Vector3> points;
    for (int i = 0; i <= kPoints; ++i) {
      float at = static_cast<float>(i) / kPoints, far = (at - finger) * 2.6f;
      // At full pressure the roll stands 0.121 ahead at the finger (0.22 * 0.55) and almost 0.099
      // behind far away from it.
      float dent = 0.22f * pressure_ * (std::exp(-far * far) - 0.45f);
      points.push_back(front.from + along * at + ahead * dent + offsets[band]);
    }
    bands[band]->SetPositions(std::move(points));
    bands[band]->Style().width = widths[band];
    bands[band]->Style().SetWidths(apexFirst || !cone ? tip : wide, apexFirst || !cone ? wide : tip);
    bands[band]->Style().SetColors(colors[band], colors[band]);
  }
}

void RollingTool::SwallowFood(const Front& front) {
  for (const Ref<Food>& food : rollingArea->GetFoods()) {
    Vector2 way = front.to - front.from, at = food->Target() - front.from;
    // Signed distance from the front, positive on the flat side. Food at 0.05 or less is only
    // hidden, so a rollback can show it again.
    float ahead = (way.x * at.y - way.y * at.x) / way.Length();
    food->Owner().SetActive(ahead > 0.05f);
    if (ahead > 0 && ahead < 0.5f) food->Wobble(0.4f);
  }
}

// --- Its end

static std::vector<Ref<Food>> LargestFirst(std::vector<Ref<Food>> foods) {
  std::sort(foods.begin(), foods.end(), [](const auto& a, const auto& b) { return a->Area() > b->Area(); });
  return foods;
}

RollText RollingTool::Describe() const {
  RollText text;
  text.cone = currentRollShape_ == RollShape::Cone;
  for (const Ref<RollLayerBlueprint>& layer : rollingArea->GetRollLayers())
    text.layers.push_back(Color32(layer->color));
  for (const Ref<Food>& food : LargestFirst(rollingArea->GetFoods())) text.fillings.push_back(food->Look());
  return text;
}

Ref<FoodBlueprint> RollingTool::MakeBlueprint() {
  const Ref<RollLayerBlueprint>& outer = rollingArea->Bottom();
  Ref<FoodBlueprint> blueprint = MakeAsset<FoodBlueprint>();
  blueprint->type = outer->foodBlueprint->type;
  blueprint->foodAffectances = outer->foodBlueprint->foodAffectances;
  blueprint->particleColor = outer->color;
  blueprint->isRoll = true;
  // get() waits if the worker is not done, and empties the future, so this may run once for each
  // Complete().
  blueprint->displayMesh = MakeAsset<Toolkit::FoodMesh>(model_.get());
  return blueprint;
}

void RollingTool::Bake() {
  std::vector<Ref<RollLayerBlueprint>> layers = rollingArea->GetRollLayers();
  std::vector<Ref<Food>> fillings = LargestFirst(rollingArea->GetFoods());
  Vector2 middle = Owner().Position().XY();
  Ref<Food> roll = Food::Make(MakeBlueprint(), middle);
  // A stroke along x ends with its front standing along y, hence the quarter turn.
  if (way_.x != 0) roll->Turn(90, 0);
  for (size_t i = 1; i < layers.size(); ++i) roll->RememberFood(layers[i]->foodBlueprint);
  for (const Ref<Food>& filling : fillings) {
    // The roll has to remember a filling before that filling is destroyed.
    roll->RememberFood(*filling);
    Destroy(&filling->Owner());
  }
  rollingArea->ClearLayers();
  Reset();
  rollingArea->ReceiveFood(*roll, middle);
  roll->Hop(1.3f);
  ParticleEffectsManager::Emit(EffectType::FinishRollSmoke, middle, 12);
  Game::Play(Sound::Rolled);
}

void RollingTool::Reset() {
  rollStatus_ = RollStatus::None;
  rate_ = target_ = 0;
  rollingArea->ShowAll();
  for (const Ref<Food>& food : rollingArea->GetFoods()) food->Owner().SetActive(true);
  for (const Ref<LineRenderer>& band : bands) band->SetPositions({});
}

void RollingTool::Tick() {
  if (!IsRolling()) return;
  float speed = rollStatus_ == RollStatus::Rolling ? 5.f : 2.2f;
  // The clamp bounds the step but lets the last one land on target_, which the end tests below
  // rely on. From 0 to 1 takes 0.2 seconds under the finger, about 0.45 by itself.
  rate_ += Clamp(target_ - rate_, -speed * Time::DeltaTime(), speed * Time::DeltaTime());
  pressure_ = Lerp(pressure_, rollStatus_ == RollStatus::Rolling ? 1 : 0, Share(9));
  // Both endings return before the drawing below, which would fill the bands again that Reset has
  // just emptied.
  if (rollStatus_ == RollStatus::Rollback && rate_ <= 0) return Reset();
  if (rollStatus_ == RollStatus::Completing && rate_ >= 1) return Bake();
  if (currentRollShape_ == RollShape::None) return;
  Front front = FrontAt(rate_);
  rollingArea->ShowBeside(front.from, front.to);
  SwallowFood(front);
  ShowRoll(front);
}

}  // namespace RollmiraFlat
