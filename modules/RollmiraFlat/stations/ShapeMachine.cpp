/*
 * Turns food from the box into shaped pieces, driven by control values that are stored when set
 * and read in Tick. A slider squeezes out a long bar, which hangs at the nozzle until it is cut; a
 * held button gives a whole slice instead, but not while a bar hangs. Each frame the work comes
 * first, then the bar is placed, and the mood follows from what was done. The face only reads mood
 * and girth from the machine and draws them.
 */
#include "modules/RollmiraFlat/stations/ShapeMachine.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "modules/RollmiraFlat/game/Game.h"
#include "modules/RollmiraFlat/game/ParticleEffectsManager.h"

using namespace engine;
using State = RollmiraFlat::ShapeMachineState;

namespace RollmiraFlat {

static constexpr size_t kManyFoods = 6;
static constexpr float kMostTwist = 110;  // degrees a unit

std::span<const EnumName> EnumNames(ShapeProperty) {
  // The numbers have to match the order of the enumerators. The table is static because the
  // returned span only points to it.
  static constexpr EnumName names[] = {{"None", 0},           {"Girth", 1},         {"Twist", 2},
                                       {"SpawnFullShape", 3}, {"ShapingMode", 4},   {"SpawnRice", 5},
                                       {"ExtrudeShape", 6},   {"ExtrusionSpeed", 7}};
  return names;
}

void ShapeMachine::Fields(FieldVisitor& f) {
  Station::Fields(f);
  f("box", box), f("body", body), f("nozzle", nozzle);
  f.Operation("CutShape", this, &ShapeMachine::CutShape);
}

void ShapeMachine::OnStationStart() { bar_ = nullptr; }  // went to the tray

void ShapeMachine::ReceiveFood(Food& food, Vector2 at) {
  Vector2 away = at - box->Position().XY();
  // Too far to the side or below the box means the table. Otherwise x is drawn in to at most 0.9
  // from the middle: food let go at 1.5 lands at 0.9.
  if (std::abs(away.x) > 2.1f || away.y < -1) {
    food.LieOn(*this, Owner(), Fit(at));
  } else {
    food.LieOn(*this, *box,
               box->Position().XY() + Vector2(Clamp(away.x, -0.9f, 0.9f), Random::Range(-0.1f, 0.25f)));
    jelly_.Push(3);
    SetState(BoxFoods().size() >= kManyFoods ? State::Wink : State::Happy);
  }
}

void ShapeMachine::SetShapeProperty(ShapeProperty property, float value) {
  // Girth and twist count when a piece is made, so a bar already hanging keeps its own.
  if (property == ShapeProperty::Girth) girth_ = value;
  if (property == ShapeProperty::Twist) twist_ = value;
  if (property == ShapeProperty::ExtrudeShape) extruding_ = value;
  if (property == ShapeProperty::SpawnFullShape) pressed_ = value;
}

void ShapeMachine::SetSelectedShape(const FoodExtrusionShapeInfo& shape) {
  // This has to come before shape_ changes. Any rest of the bar still inside goes on in the old
  // shape; the new one starts with the next piece.
  if (bar_) CutShape();  // what hangs there keeps its shape
  shape_ = shape;
  jelly_.Push(2);
}

// --- Squeezing

Ref<Food> ShapeMachine::TakeFromBox() {
  std::vector<Ref<Food>> foods = BoxFoods();
  if (foods.empty()) return nullptr;
  // The last of the list goes first. It is not destroyed here: the caller makes it into the new
  // piece with Remade.
  Ref<Food> food = foods.back();
  ParticleEffectsManager::Emit(EffectType::ShapeMachineShredFood, box->Position().XY(), 9,
                               food->Blueprint()->particleColor);
  food->FlyTo(box->Position().XY() - Vector2(0, 0.9f));
  Game::Play(Sound::Munch, 0.8f);
  return food;
}

// Only the body is new. Type, effects and particle colour are carried over, so a shaped piece
// still counts as the food it came from.
static Ref<FoodBlueprint> Like(const Food& food, Ref<Toolkit::FoodMesh> body) {
  Ref<FoodBlueprint> blueprint = MakeAsset<FoodBlueprint>();
  blueprint->type = food.Blueprint()->type;
  blueprint->foodAffectances = food.Blueprint()->foodAffectances;
  blueprint->particleColor = food.Blueprint()->particleColor;
  blueprint->displayMesh = std::move(body);
  return blueprint;
}

bool ShapeMachine::LoadBar() {
  Ref<Food> food = TakeFromBox();
  if (!food) return false;
  float girth = Lerp(0.62f, 1.25f, girth_);
  // A thicker bar comes out shorter. With area 2 and girth_ at 0.5, girth is 0.935 and the length
  // about 2.57; very small or large food is held between 1.3 and 3.4.
  length_ = Clamp(food->Area() / girth * 1.2f, 1.3f, 3.4f);
  Extrusion bar{length_, girth * 0.85f, twist_ * kMostTwist};
  Ref<FoodBlueprint> blueprint = Like(*food, bar.Make(*shape_.body, food->Look()));
  bar_ = food->Remade(blueprint, nozzle->Owner().Position().XY() + Vector2(length_, 0));
  nozzle->ReceiveFood(*bar_, bar_->Owner().Position().XY());
  extruded_ = hanging_ = 0;
  return true;
}

void ShapeMachine::Extrude(float speed) {
  worked_ = true;
  // A new bar is loaded only when none hangs, and hungry_ is set when the box has nothing for it.
  hungry_ = !bar_ && !LoadBar();
  if (hungry_) return;
  extruded_ = std::min(extruded_ + speed * 1.5f * Time::DeltaTime(), length_);
  // Time counts only once the bar is fully out. After half a second it falls by itself, even if
  // nobody cuts.
  hanging_ = extruded_ < length_ ? 0 : hanging_ + Time::DeltaTime();
  if (hanging_ > 0.5f) CutShape();
}

void ShapeMachine::Release(Food& food) {
  // Read before the food gets its new place, so the particles rise where it was cut off.
  Vector2 at = food.Owner().Position().XY();
  food.LieOn(*this, Owner(), Fit(at + Random::InsideCircle() * 0.7f - Vector2(0.9f, 0.8f)));
  food.Hop(0.7f);
  food.Wobble(5);
  jelly_.Push(-4);
  ParticleEffectsManager::Emit(EffectType::ShapeMachineSpawnFood, at, 6);
  Game::Play(Sound::Plop, Random::Range(0.9f, 1.1f));
}

void ShapeMachine::CutShape() {
  if (!bar_) return;
  Vector2 at = nozzle->Owner().Position().XY();
  // With 0.15 or less still inside, the whole bar goes, which avoids a sliver. bar_ is emptied
  // before the piece is released.
  if (extruded_ >= length_ - 0.15f) return Release(*std::exchange(bar_, nullptr));
  Ref<Food> front = bar_->CutInTwo(at + Vector2(0, 2), at - Vector2(0, 2));
  if (!front) return;
  // The rest now begins at the nozzle. Length 3 with 1 out had its centre at 0.5; length 2 with 0
  // out has it at 1, so the part inside does not move.
  length_ -= extruded_;
  extruded_ = hanging_ = 0;
  Release(*front);
}

// Held for half a second, it gives the whole piece at once.
void ShapeMachine::PressShape() {
  worked_ = true;
  hungry_ = BoxFoods().empty();
  pressedTime_ = hungry_ ? 0 : pressedTime_ + Time::DeltaTime();
  if (pressedTime_ < 0.5f) return;
  // Starting again from zero gives another piece for each further half second of holding.
  pressedTime_ = 0;
  // There is food here: an empty box would have set pressedTime_ to 0 and returned above.
  Ref<Food> food = TakeFromBox();
  // The root turns an area into a side, so the slice stays about as large as its food. Area 4 with
  // girth_ at 0.5 gives a side of 2 and a thickness of 1.
  float size = std::sqrt(food->Area() * Lerp(0.75f, 1.25f, girth_));
  Extrusion slice{size * 0.5f, size, 0};
  Ref<FoodBlueprint> blueprint = Like(*food, slice.Make(*shape_.body, food->Look()));
  blueprint->displayTurn = {0, 90, 0};  // its shape is seen from above
  Ref<Food> shaped = food->Remade(blueprint, nozzle->Owner().Position().XY());
  // A slice is made without twist; that control turns it as a whole instead.
  shaped->Turn(twist_ * 90, 1);
  Release(*shaped);
}

// --- Moods

void ShapeMachine::SetState(ShapeMachineState state) {
  // ChooseState asks again each frame. Without this, stateTime_ would start over and a short mood
  // would never end.
  if (state == state_) return;
  state_ = state;
  stateTime_ = 0;
}

void ShapeMachine::ChooseState() {
  // The order is the priority: work first, then a happy moment after it, then moods that last 0.9
  // seconds, and last whatever the box and the controls call for.
  if (worked_ && !hungry_) return SetState(extruded_ >= length_ && bar_ ? State::Extruded : State::Extruding);
  if (state_ == State::Extruding || state_ == State::Extruded) return SetState(State::Happy);
  if ((state_ == State::Happy || state_ == State::Wink) && stateTime_ < 0.9f) return;
  SetState(!BoxFoods().empty() || bar_ ? State::Idle : worked_ ? State::NoFood : State::Sleeping);
}

void ShapeMachine::Tick() {
  // Cleared each frame; Extrude and PressShape set it again, even when they find no food.
  worked_ = false;
  // A slider barely off its zero does nothing.
  if (extruding_ > 0.12f) Extrude(extruding_);
  if (pressed_ > 0 && !bar_) PressShape();
  if (pressed_ == 0) pressedTime_ = 0;
  // Measured from the nozzle to the bar's centre, and done after Extrude so that it shows this
  // frame's progress.
  if (bar_) bar_->RestAt({length_ / 2 - extruded_, 0}, 0, 1);
  stateTime_ += Time::DeltaTime();
  ChooseState();
  float shake = worked_ ? 0.03f * static_cast<float>(std::sin(Time::Now() * 60)) : 0;
  // Comparing with 6 times the frame time gives about six puffs a second at any usual frame rate.
  if (worked_ && hungry_ && Random::Value() < 6 * Time::DeltaTime())
    ParticleEffectsManager::Emit(EffectType::ShapeMachineNoFoodSmoke, box->Position().XY());
  Squash(*body, 1, jelly_.Step() * 0.25f + shake);
}

// --- The face

void ShapeMachineExtruder::Fields(FieldVisitor& f) {
  f("shapeMachine", shapeMachine), f("eyes", eyes), f("lights", lights), f("pupils", pupils),
      f("mouth", mouth), f("openEye", openEye), f("happyEye", happyEye), f("shutEye", shutEye);
}

void ShapeMachineExtruder::ShowEyes(State state) {
  untilBlink_ -= Time::DeltaTime();
  // The eyes are shut while the timer is below zero, for about 0.12 seconds, then it gets a new
  // wait.
  if (untilBlink_ < -0.12f) untilBlink_ = Random::Range(1.5f, 4.f);
  for (size_t i = 0; i < eyes.size(); ++i) {
    bool shut = state == State::Sleeping || untilBlink_ < 0 || (state == State::Wink && i == 0);
    bool happy = state == State::Happy || state == State::Extruded;
    // Shut wins over happy, so it blinks in a happy mood too. A wink shuts only the first eye.
    eyes[i]->SetSprite(shut ? shutEye : happy ? happyEye : openEye);
    pupils[i]->SetActive(!shut && !happy);
    Vector2 way = Game::Instance()->Finger() - eyes[i]->Owner().Position().XY();
    if (state == State::NoFood) way = {0, 1};  // where is it?
    pupils[i]->SetLocalPosition(
        Lerp(pupils[i]->LocalPosition(), Vector3(way.Normalized() * 0.15f), Share(10)));
    pupils[i]->SetLocalScale(Lerp(pupils[i]->LocalScale().x, 0.7f + 0.6f * shapeMachine->Girth(), Share(10)));
  }
}

void ShapeMachineExtruder::Tick() {
  State state = shapeMachine->State();
  ShowEyes(state);
  for (size_t i = 0; i < lights.size(); ++i) {
    // Each light lags 1.4 radians behind the one before it, so the glow runs along the row.
    float wave = 0.5f + 0.5f * static_cast<float>(std::sin(Time::Now() * 6 - static_cast<double>(i) * 1.4));
    Color awake = state == State::NoFood ? Color(1, 0.35f, 0.3f) : Color(1, 0.85f, 0.3f);
    lights[i]->SetColor(state == State::Sleeping ? Color(0.45f, 0.38f, 0.65f)
                                                 : Lerp(Color(0.6f, 0.45f, 0.5f), awake, wave));
  }
  float open = 0.8f + 0.45f * shapeMachine->Girth();
  float chew = state == State::Extruding ? 0.08f * static_cast<float>(std::sin(Time::Now() * 25)) : 0;
  // Chewing makes the mouth narrower as it gets taller, and the other way round.
  mouth->SetLocalScale(Lerp(mouth->LocalScale(), Vector3(open - chew, open + chew, 1), Share(12)));
  untilBubble_ -= Time::DeltaTime();
  // The timer also falls while awake, so after 1.6 seconds or more without a bubble the first one
  // comes as soon as it sleeps.
  if (state != State::Sleeping || untilBubble_ > 0) return;
  untilBubble_ = 1.6f;
  ParticleEffectsManager::Emit(EffectType::FoodHeat, eyes[1]->Owner().Position().XY() + Vector2(0.6f, 0.3f),
                               1, Color(0.8f, 0.9f, 1));
}

}  // namespace RollmiraFlat
