/*
 * Runs a drum of shelves whose boxes hand out food and take fresh food back. Setup builds the
 * rows, and Turn places them each frame from the selected row and the pull of the finger. A touch
 * on a box stays there until its movement decides: upward it goes on to the Fridge, which turns
 * the drum, otherwise to a newly made Food. Boxes count what is left in them, and empty ones are
 * filled when the station ends.
 */
#include "modules/RollmiraFlat/food/Fridge.h"

#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/render/Renderer.h"
#include "modules/RollmiraFlat/game/Game.h"
#include "modules/RollmiraFlat/stations/StationManager.h"
#include "modules/RollmiraFlat/tray/TrayManager.h"

using namespace engine;

namespace RollmiraFlat {

static constexpr float kShown = 0.62f;  // food is smaller in the fridge
// Ten rows of 36 degrees fill the drum; an eleventh would lie on the first.
static constexpr float kRadius = 2.45f, kRowAngle = 36, kBoxWidth = 1.8f;
static constexpr Vector2 kPieces[] = {{0.2f, 0.16f}, {-0.22f, 0.12f}, {0.16f, -0.12f}, {-0.14f, -0.16f}};

// --- A box

void FoodBox::Fill(const Ref<FoodBlueprint>& blueprint, Fridge& fridge) {
  blueprint_ = blueprint;
  fridge_ = &fridge;
  Vector3 size = blueprint->displayMesh->GetBounds().Size() * blueprint->displaySize;
  // Keeps wide or high food inside its box. A size of 3 by 1 is shown at 1.2 / 3 = 0.4, while 1 by
  // 1 would allow 0.92 and so stays at 0.62.
  float scale = std::min(kShown, 1.2f / std::max(size.x, size.y * 1.3f));
  for (Vector2 place : kPieces) {
    Piece piece{SceneObject::Create("Piece", &Owner()), blueprint->MakeBody()};
    piece.object->SetLocalPosition(place);
    piece.object->SetLocalScale(scale);
    piece.object->SetLocalEulerAngles({0, 0, place.x * 50});
    // Comes before Fix, which hangs the trash on the body made here.
    piece.body.ShowOn(*piece.object, false);
    for (const Ref<FoodBlueprint>& trash : blueprint->trashBlueprints)
      piece.body.Fix(*trash->displayMesh, trash->trashOriginOffset);
    pieces_.push_back(piece);
  }
  Refill();
}

// The shown pieces are those with an index below ingredientCount_. A box that still has some is
// left as it is.
void FoodBox::Refill() {
  if (ingredientCount_ > 0) return;
  ingredientCount_ = pieces_.size();
  for (const Piece& piece : pieces_) piece.object->SetActive(true);
}

void FoodBox::SetOrder(int order) {
  for (Piece& piece : pieces_) piece.body.SetOrder(order++);
}

void FoodBox::PutBack(Food& food) {
  food.FlyTo(Owner().Position().XY());
  // A box that is full, perhaps refilled in the meantime, lets the food fly in without counting
  // it, so the index stays in range.
  if (ingredientCount_ < pieces_.size()) pieces_[ingredientCount_++].object->SetActive(true);
  React(3);
  Game::Play(Sound::Plop);
}

void FoodBox::Tick() {
  heldTime_ += Time::DeltaTime();
  float lean = jelly_.Step(180, 5);
  Squash(Owner(), 1, lean * 0.5f);
  Owner().SetLocalEulerAngles({0, 0, lean * 20});
  for (Piece& piece : pieces_) piece.body.Follow({});
}

Ref<Touchable> FoodBox::TakeTouch(Vector2 at) {
  Vector2 away = at - Owner().Position().XY();
  // The row is squeezed as it turns away, and the area that can be touched shrinks with it, until
  // below 0.4 the box no longer answers.
  float height = Owner().LossyScale().y;
  if (std::abs(away.x) > kBoxWidth / 2 || std::abs(away.y) > 0.7f * height || height < 0.4f ||
      !Game::Instance()->stationManager->IsAt(StationType::Fridge))
    return nullptr;
  taken_ = at;
  heldTime_ = 0;
  React(2);
  return this;
}

Ref<Food> FoodBox::TakeFood(Vector2 at) {
  // Nothing comes out of an empty box, nor when there is as much food as Food::kMost allows.
  // Callers must be ready for null.
  if (ingredientCount_ == 0 || Food::All().size() >= Food::kMost) return nullptr;
  Ref<SceneObject> piece = pieces_[--ingredientCount_].object;
  piece->SetActive(false);
  Ref<Food> food = Food::Make(blueprint_, piece->Position().XY());
  food->SetPlace(*fridge_);
  food->isFreshFromBox = true;
  food->Owner().SetPosition(at);
  React(-3);
  return food;
}

void FoodBox::MoveTouch(Vector2, Vector2 to) {
  Vector2 way = to - taken_;
  // Waits for 0.2 of way or 0.15 seconds before choosing. A way of (0.1, 0.3) turns the drum,
  // (0.3, 0.1) takes food, and so does a slow (0, 0.1). When no food can be had, the box keeps the
  // touch and tries again at the next move.
  if (way.Length() < 0.2f && heldTime_ < 0.15f) return;
  if (way.y > 0.2f && way.y > std::abs(way.x)) return Game::Instance()->PassTouch(*this, *fridge_, to);
  if (Ref<Food> food = TakeFood(to)) Game::Instance()->PassTouch(*this, *food, to);
}

// The touch was not passed on, so it was a tap: a piece hops out to the tray.
void FoodBox::EndTouch(Vector2) {
  Ref<Food> food = TakeFood(Owner().Position().XY());
  if (!food) return;
  food->Hop(1);
  Game::Play(Sound::Take);
  Game::Instance()->trayManager->ThrowFood(*food);
}

// --- The drum

void Fridge::Fields(FieldVisitor& f) {
  Station::Fields(f);
  f("drum", drum), f("door", door), f("shelf", shelf), f("rows", rows);
}

void Fridge::Setup() {
  for (const FridgeRow& row : rows) MakeRow(row);
}

void Fridge::MakeRow(const FridgeRow& row) {
  Ref<SceneObject> object = SceneObject::Create("Row", &*drum);
  object->Add<SpriteRenderer>()->SetSprite(shelf);
  rows_.push_back({object, {}});
  // Centres the row: three foods stand at -1.8, 0 and 1.8.
  float x = -kBoxWidth * static_cast<float>(row.foods.size() - 1) / 2;
  for (const Ref<FoodBlueprint>& food : row.foods) {
    Ref<SceneObject> box = SceneObject::Create("Box" + NameOf(food->type), &*object);
    box->SetLocalPosition({x, 0});
    x += kBoxWidth;
    rows_.back().boxes.push_back(box->Add<FoodBox>());
    rows_.back().boxes.back()->Fill(food, *this);
  }
}

void Fridge::IncreaseRow(int delta) {
  if (delta == 0) return;
  // Not wrapped at the number of rows: it may grow past a whole turn or go below 0, as Turn only
  // uses the sine and cosine of the angle.
  selectedRow_ += delta;
  for (const Row& row : rows_)
    for (const Ref<FoodBox>& box : row.boxes) box->React(Random::Range(1.f, 2.f) * static_cast<float>(delta));
  Game::Play(Sound::Roll);
}

// A whole turn shows every row once; the ones behind are flat.
void Fridge::Turn() {
  // Row i is in front at -36 * i degrees, so row 2 belongs to selectedRow_ -2. While held, the
  // drum follows more closely.
  float target = static_cast<float>(selectedRow_) * kRowAngle + pulled_;
  angle_ = Lerp(angle_, target, Share(held_ ? 25 : 9));
  for (size_t i = 0; i < rows_.size(); ++i) {
    float angle = DeltaAngle(angle_, -static_cast<float>(i) * kRowAngle) * kDegToRad;
    float front = std::cos(angle);
    SceneObject& row = *rows_[i].object;
    // The cosine is 1 in front and 0 at the edge; a row vanishes from about 83 degrees on, before
    // it would be quite flat.
    row.SetActive(front > 0.12f);
    row.SetLocalPosition({0, kRadius * std::sin(angle)});
    row.SetLocalScale({0.9f + 0.1f * front, std::max(front, 0.05f), 1});
    // Nearer rows get higher orders. At front 0.5 the shelf has 24 + 2 * 5 = 34 and the four
    // pieces of a box 36 to 39, since FoodBody adds one more.
    int order = 24 + static_cast<int>(front * 5) * 5;
    row.Get<SpriteRenderer>()->SetSortingOrder(order);
    for (const Ref<FoodBox>& box : rows_[i].boxes) box->SetOrder(order + 1);
  }
}

void Fridge::Tick() {
  Ref<StationManager> stations = Game::Instance()->stationManager;
  bool open = stations->IsAt(StationType::Fridge);
  Turn();
  doorOpen_ = Lerp(doorOpen_, open ? 1 : 0, Share(7));
  // Goes from 1 to -0.2, so the door narrows, passes its edge and ends mirrored as a thin strip.
  door->SetLocalScale({1 - 1.2f * doorOpen_, 1, 1});
  // Closing the tray also leaves the fridge.
  if (open && !Game::Instance()->trayManager->IsOpen()) stations->Select(StationType::Door);
}

void Fridge::OnStationEnd() {
  for (const Row& row : rows_)
    for (const Ref<FoodBox>& box : row.boxes) box->Refill();
}

void Fridge::HighlightFoods() {
  for (const Row& row : rows_)
    for (const Ref<FoodBox>& box : row.boxes) box->React(3);
}

void Fridge::ReceiveFood(Food& food, Vector2) {
  if (!food.isFreshFromBox) return Game::Instance()->trayManager->ThrowFood(food);
  for (size_t i = 0; i < rows_.size(); ++i)
    for (const Ref<FoodBox>& box : rows_[i].boxes) {
      if (box->Blueprint() != food.Blueprint()) continue;
      // The drum turns only if the row is out of sight; row 3 is brought to the front by -3.
      if (!rows_[i].object->IsActive()) selectedRow_ = -static_cast<int>(i);
      return box->PutBack(food);
    }
}

// --- A finger beside the food

Ref<Touchable> Fridge::TakeTouch(Vector2 at) {
  Vector2 away = at - Owner().Position().XY();
  if (std::abs(away.x) > size.x / 2 || std::abs(away.y) > size.y / 2) return nullptr;
  pulled_ = 0;
  held_ = true;
  return this;
}

void Fridge::MoveTouch(Vector2 from, Vector2 to) {
  // Counted in degrees: 1.5 units of way make 36, one row. Drawing up lowers the value and brings
  // the row with the next higher index.
  if (Game::Instance()->stationManager->IsAt(StationType::Fridge)) pulled_ -= (to.y - from.y) * 24;
}

void Fridge::EndTouch(Vector2) {
  held_ = false;
  if (!Game::Instance()->stationManager->IsAt(StationType::Fridge))
    return Game::Instance()->stationManager->Select(StationType::Fridge);
  int delta = static_cast<int>(std::round(pulled_ / kRowAngle));
  // More than 9 degrees is enough for one row, though rounding alone would ask for 18. A pull of
  // 10 still turns by one.
  if (delta == 0 && std::abs(pulled_) > 9) delta = pulled_ > 0 ? 1 : -1;
  // Cleared as whole rows go into selectedRow_; angle_ stays where it is, so the drum glides to
  // rest and does not jump.
  pulled_ = 0;
  IncreaseRow(delta);
}

}  // namespace RollmiraFlat
