/*
 * Keeps the plate on the turntable, lets it spin and exchanges it from a pile. Food hangs under
 * the current plate and has to move over before that plate goes. While a finger holds the
 * turntable, MoveTouch turns it and measures the speed; after release Tick carries on with that
 * speed and slows it. PlateSwitching watches for an empty turntable and brings the next plate by
 * itself, so releasing a plate needs no further call.
 */
#include "modules/RollmiraFlat/stations/PlatingStation.h"

#include <cmath>

#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "modules/RollmiraFlat/food/PlatingFoodAccessory.h"
#include "modules/RollmiraFlat/game/Game.h"
#include "modules/RollmiraFlat/stations/StationManager.h"
#include "modules/RollmiraFlat/tray/TrayManager.h"

using namespace engine;

namespace RollmiraFlat {

static constexpr Vector2 kPlate{2.1f, 1.45f};  // half axes

void PlatingStation::Fields(FieldVisitor& f) {
  Station::Fields(f);
  f("turntable", turntable), f("platePrefab", platePrefab), f("accessoryBoxes", accessoryBoxes);
}

static float ShareOfPlate(Vector2 away) { return Vector2(away.x / kPlate.x, away.y / kPlate.y).Length(); }

void PlatingStation::BringPlate(const Ref<Sprite>& picture) {
  Ref<SceneObject> plate = Instantiate(platePrefab, &*turntable);
  plate->Get<SpriteRenderer>()->SetSprite(picture);
  // The food moves to the new plate first, as destroying the old one would take along what still
  // hangs under it.
  for (const Ref<Food>& food : GetFoods()) {
    food->LieOn(*this, *plate, food->Owner().Position().XY());
    food->Hop(0.8f);
  }
  if (plate_) Destroy(plate_);
  plate_ = plate;
  jelly_.Push(6);
  Game::Play(Sound::Plate);
}

Ref<SceneObject> PlatingStation::ReleasePlate() {
  // There must be a plate. Afterwards plate_ is empty, so FoodRoot falls back to the turntable
  // until PlateSwitching brings another.
  plate_->SetParent(nullptr);
  return std::exchange(plate_, nullptr);
}

void PlatingStation::ReceiveFood(Food& food, Vector2 at) {
  Vector2 middle = turntable->Position().XY(), away = at - middle;
  float far = ShareOfPlate(away);
  // Keeps food off the rim: a drop 2.1 to the right of the middle lands at about 1.51.
  at = middle + away * (far > 0.72f ? 0.72f / far : 1);
  food.LieOn(*this, FoodRoot(), at);
  food.Hop(0.35f);
  jelly_.Push(1.5f);
  // Food set down off the middle gives a nudge: one unit to the right adds 25 degrees a second, to
  // the left it takes them away. A single food turns nothing.
  if (GetFoods().size() > 1) spinVelocity_ += away.x * 25;
  for (const Ref<PlatingFoodAccessoryBox>& box : accessoryBoxes) box->Open();
  LimitStack(at);
}

// What is too much goes back to the tray, from below.
void PlatingStation::LimitStack(Vector2 at) {
  std::vector<Ref<Food>> foods = GetFoods(), stack = foods;
  // Only food that covers the drop point counts as the stack. More than 5 there, or more than 50
  // on the plate, sends one piece back per drop; if nothing covers the point, the first on the
  // plate goes.
  std::erase_if(stack, [&](const auto& food) { return !food->Covers(at); });
  if (stack.size() > kMaxFoodInStack || foods.size() > kMaxFoodOnPlate)
    Game::Instance()->trayManager->ThrowFood(stack.empty() ? *foods.front() : *stack.front());
}

// --- The turntable

Ref<Touchable> PlatingStation::TakeTouch(Vector2 at) {
  if (!plate_ || !Game::Instance()->stationManager->IsAt(type) ||
      ShareOfPlate(at - turntable->Position().XY()) > 1.1f)
    return nullptr;
  held_ = true;
  jelly_.Push(-2);
  return this;
}

// Dividing by the half axes turns the oval back into a circle, so a finger that follows the rim
// gives even degrees.
static float AngleOf(Vector2 way) { return std::atan2(way.y / kPlate.y, way.x / kPlate.x) * kRadToDeg; }

void PlatingStation::MoveTouch(Vector2 from, Vector2 to) {
  Vector2 middle = turntable->Position().XY();
  // Close to the middle a tiny movement would be a huge angle.
  if (ShareOfPlate(to - middle) < 0.15f) return;
  // AngleOf jumps between 180 and -180 on the left side, where a plain difference would read as
  // almost a whole turn.
  float degrees = DeltaAngle(AngleOf(from - middle), AngleOf(to - middle));
  Spin(degrees);
  // Blended over several moves and limited, so one jerky frame doesn't decide how fast it spins
  // on.
  spinVelocity_ = Lerp(spinVelocity_, Clamp(degrees / Time::DeltaTime(), -500.f, 500.f), 0.4f);
}

void PlatingStation::EndTouch(Vector2) {
  held_ = false;
  jelly_.Push(2);
  for (const Ref<Food>& food : GetFoods()) food->Wobble(1.5f);
}

// The marks on the rim go round with it.
void PlatingStation::Spin(float degrees) {
  turned_ = Repeat(turned_ + degrees, 360);
  for (const Ref<Food>& food : GetFoods()) food->Orbit(degrees);
  if (!plate_) return;
  std::vector<SceneObject*> marks = plate_->FindChild("Marks")->Children();
  for (size_t i = 0; i < marks.size(); ++i) {
    // Spread evenly from the current turn: four marks at a turn of 90 stand at 90, 180, 270 and
    // 360 degrees. They are placed on an oval, as turning the plate itself would tilt its picture.
    float angle = (turned_ + 360 * static_cast<float>(i) / static_cast<float>(marks.size())) * kDegToRad;
    marks[i]->SetLocalPosition({1.87f * std::cos(angle), 1.28f * std::sin(angle) + 0.04f});
  }
}

void PlatingStation::Tick() {
  // A held turntable is turned by MoveTouch already; spinning here too would add to it.
  if (!held_) {
    Spin(spinVelocity_ * Time::DeltaTime());
    spinVelocity_ = Lerp(spinVelocity_, 0, Share(1.6f));
  }
  Squash(*turntable, 1, jelly_.Step() * 0.3f);
}

// --- The pile

void PlateSwitching::Fields(FieldVisitor& f) {
  f("platingStation", platingStation), f("pile", pile), f("thrown", thrown),
      f("presentationPlates", presentationPlates);
}

Ref<Touchable> PlateSwitching::TakeTouch(Vector2 at) {
  Vector2 away = at - Owner().Position().XY();
  if (std::abs(away.x) > 1.1f || std::abs(away.y) > 0.95f) return nullptr;
  drag_ = {};
  switched_ = false;
  jelly_.Push(3);
  Game::Play(Sound::Plate, 1.3f, 0.6f);
  return this;
}

void PlateSwitching::MoveTouch(Vector2 from, Vector2 to) {
  drag_ += to - from;
  // Far enough to the right, the plate changes before the finger lifts; switched_ allows this once
  // per touch.
  if (drag_.x > 1.2f && !switched_) SwitchPlate();
}

void PlateSwitching::EndTouch(Vector2) {
  // drag_ is the net way, so out and back again counts as a tap. Under 0.25 in length it can't
  // also pass the 0.4 below, so one release never does both.
  if (!switched_ && drag_.Length() < 0.25f) ThrowAway();
  if (!switched_ && drag_.x > 0.4f) SwitchPlate();
  drag_ = {};
}

void PlateSwitching::Next() { selected_ = (selected_ + 1) % presentationPlates.size(); }

void PlateSwitching::SwitchPlate() {
  switched_ = true;
  platingStation->BringPlate(presentationPlates[selected_]);
  Next();
}

void PlateSwitching::ThrowAway() {
  // Takes the picture before Next moves on, so the plate that flies is the one that was on top.
  thrown->SetSprite(presentationPlates[selected_]);
  throwTime_ = 0;
  Next();
  Game::Play(Sound::Slide, 1.2f);
}

void PlateSwitching::Tick() {
  if (!platingStation->HasPlate()) SwitchPlate();
  throwTime_ = std::min(1.f, throwTime_ + Time::DeltaTime() / 0.5f);
  // An arc of half a second: it rises to about 0.56 at 0.375 of the time and ends 1 below its
  // start. At 1 the scale is 0, which hides the plate between throws.
  thrown->Owner().SetLocalPosition({-3.5f * throwTime_, 3 * throwTime_ - 4 * throwTime_ * throwTime_});
  thrown->Owner().SetLocalEulerAngles({0, 0, 200 * throwTime_});
  thrown->Owner().SetLocalScale(0.42f * (1 - throwTime_));
  for (size_t i = 0; i < pile.size(); ++i) {
    // Shows the coming plates and wraps round: with four pictures and 3 selected, a pile of three
    // shows 3, 0, 1.
    pile[i]->SetSprite(presentationPlates[(selected_ + i) % presentationPlates.size()]);
    Vector2 dragged = i == 0 ? drag_ : Vector2();
    // The upper plate is first and stands highest: in a pile of three the heights are 0.42, 0.28
    // and 0.14. It alone follows the finger.
    Vector3 place(dragged + Vector2(0, 0.14f * static_cast<float>(pile.size() - i)));
    pile[i]->Owner().SetLocalPosition(Lerp(pile[i]->Owner().LocalPosition(), place, Share(18)));
  }
  Squash(Owner(), 1, jelly_.Step());
}

}  // namespace RollmiraFlat
