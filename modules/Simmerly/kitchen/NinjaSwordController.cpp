/*
 * Turns finger strokes over the board into cuts. OnTouch picks one touch as the blade, either a
 * fresh one on the board or one that strikes down quickly while holding food, and Swing passes
 * each of its moves to the food on the table. A piece is cut once the finger is outside it, from
 * the remembered entry point to the present one, so entries_ carries a stroke over several frames.
 */
#include "modules/Simmerly/kitchen/NinjaSwordController.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "toolkit/physics2d/B2DWorld.h"

using namespace engine;
using namespace Toolkit;

namespace Simmerly {

static constexpr float kThickness = 0.22f;     // of the board
static constexpr float kLiftingDelay = 0.25f;  // seconds: food that is held longer is meant to be carried
static constexpr float kStrokeSpeed = 7;       // downwards

void NinjaSwordController::Fields(FieldVisitor& f) {
  f("size", size), f("SwishEffect", SwishEffect), f("splash", splash), f("cut", cut);
}

void NinjaSwordController::OnStart() {
  BodyDef def;
  def.position = Owner().Position().XY();
  ShapeDef shape;
  shape.friction = 0.9f;
  shape.catogoryBits = FoodGameObject::kTable;
  // The box is centred half its thickness up, so the board reaches from the owner's height to 0.22
  // above it.
  B2D::AddBoxShape(B2D::CreateBody(B2DModule::Simmerly().Instance->World(), def), size.x / 2, kThickness / 2,
                   {0, kThickness / 2}, 0, shape);
  SwishEffect->SetEmitting(false);
  RoradeVoriz::Instance()->AddTouchDelegate({this, &NinjaSwordController::OnTouch}, TouchPriority::LAST);
}

bool NinjaSwordController::IsOverBoard(Vector2 at) const {
  Vector2 away = at - Owner().Position().XY();
  return std::abs(away.x) < size.x / 2 && away.y > -1 && away.y < size.y;
}

// Tells a stroke from carrying: the touch must have begun over the board less than 0.25 seconds
// ago and now move down faster than 7 units a second, which is about 0.117 in a frame at 60 frames
// a second.
bool NinjaSwordController::TakesFrom(const STTouch& touch, Vector2 from, Vector2 to) const {
  return touch.UserData.As<FoodGameObject>() &&
         IsOverBoard(STTouch::ScreenPositionAtZ(touch.StartPosition, 0).XY()) &&
         Time::Now() - touch.StartTime < kLiftingDelay && from.y - to.y > kStrokeSpeed * Time::DeltaTime();
}

void NinjaSwordController::Begin(STTouch& touch) {
  // The food must let go first, since the next lines overwrite the touch's link to it.
  if (Ref<FoodGameObject> food = touch.UserData.As<FoodGameObject>()) food->ReleaseTouch();
  touch.Used = true;
  touch.UserData = this;
  touch_ = &touch;
  entries_.clear();
  SwishEffect->Clear();
}

void NinjaSwordController::OnTouch(const TouchList& touches) {
  if (std::find(touches.begin(), touches.end(), touch_.Target()) == touches.end()) touch_ = nullptr;
  for (STTouch* touch : touches) {
    Vector2 from = STTouch::ScreenPositionAtZ(touch->PrevPosition, 0).XY(),
            to = FoodController::FingerOf(*touch);
    if (!touch_ && ((FoodController::IsFresh(*touch) && IsOverBoard(to)) || TakesFrom(*touch, from, to)))
      Begin(*touch);
    if (touch_.Target() != touch) continue;
    SwishEffect->Owner().SetPosition(to);
    if (touch->State != STTouchState::Press) Swing(from, to);
    if (touch->Ended()) touch_ = nullptr;
  }
  SwishEffect->SetEmitting(static_cast<bool>(touch_));
}

void NinjaSwordController::Swing(Vector2 from, Vector2 to) {
  // Works on a copy of the list, because cutting adds pieces while the loop runs.
  std::vector<FoodGameObject*> foods = FoodGameObject::Instances();  // cuts add to them
  for (FoodGameObject* food : foods) {
    if (!food->IsOnTable() || !IsOverBoard(food->GetCenterInWorld())) continue;
    Vector2 entry = TakeEntry(*food, from);
    // While the finger is still inside, the entry is stored again unchanged. A finger that enters
    // at x 0 and leaves at x 1 three frames later thus makes one cut from 0 to 1.
    if (food->Covers(to))
      entries_.push_back({food, entry});
    else
      Slice(*food, entry, to);
  }
}

// Removes the entry it returns, so a piece has one at most. Without an entry, the stroke starts at
// the finger's previous place.
Vector2 NinjaSwordController::TakeEntry(const FoodGameObject& food, Vector2 otherwise) {
  auto found = std::find_if(entries_.begin(), entries_.end(),
                            [&](const Entry& entry) { return entry.food.Target() == &food; });
  if (found == entries_.end()) return otherwise;
  Vector2 at = found->at;
  entries_.erase(found);
  return at;
}

void NinjaSwordController::Slice(FoodGameObject& food, Vector2 from, Vector2 to) {
  Ref<FoodGameObject> half = food.Cut(from, to);
  // No new half means nothing was cut, so there is no splash and no sound.
  if (!half) return;
  EmitParams drops;
  drops.position = (from + to) / 2;
  drops.startColor = food.Instance.OriginBlueprint->SliceColor;
  drops.applyShapeToPosition = true;
  splash->Emit(drops, 10);
  PlayEffect(cut);
  // A cut adds a piece, so the limit on food is checked after it.
  FoodController::Instance()->CheckMaxFood();
}

}  // namespace Simmerly
