/*
 * Brings new layers to the roll mat in two ways: a sheet pulled off a pile, and rice from a hose
 * that dips down. The sheet waits on the pile, follows the finger, then flies by itself until Tick
 * lays it down and a new one grows in its place. The hose runs as a routine that writes dip_,
 * while its Tick turns that into a position. Both announce a layer with GoingToAddLayer before
 * they add it.
 */
#include "modules/RollmiraFlat/stations/RollingToolSheetDispenser.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "engine/render/Renderer.h"
#include "modules/RollmiraFlat/game/Game.h"
#include "modules/RollmiraFlat/game/ParticleEffectsManager.h"

using namespace engine;

namespace RollmiraFlat {

static constexpr float kShown = 0.48f;        // sheets are smaller on the pile
static constexpr float kPulldistance = 1.1f;  // from there on it flies by itself

void RollingToolSheetDispenser::Fields(FieldVisitor& f) {
  f("rollingArea", rollingArea), f("rollLayerBlueprints", rollLayerBlueprints), f("topSheet", topSheet),
      f("stacks", stacks);
}

Ref<Touchable> RollingToolSheetDispenser::TakeTouch(Vector2 at) {
  Vector2 away = at - Owner().Position().XY();
  if (state_ != State::Idle || std::abs(away.x) > 1.2f || std::abs(away.y) > 1.4f) return nullptr;
  state_ = State::Pulled;
  // The pull is measured from where the finger went down, so the sheet does not jump to it.
  taken_ = at;
  jelly_.Push(2);
  Game::Play(Sound::Take, 0.9f);
  return this;
}

void RollingToolSheetDispenser::MoveTouch(Vector2, Vector2 to) {
  if (state_ != State::Pulled) return;
  pulled_ = to - taken_;
  // Only a pull to the left counts: taken at x 5 and drawn to 3.8 gives -1.2, and the sheet flies.
  // From then on lifting the finger changes nothing.
  if (pulled_.x > -kPulldistance) return;
  state_ = State::AddingToWorkArea;
  rollingArea->GoingToAddLayer();
  Game::Play(Sound::Slide, 1.4f);
}

void RollingToolSheetDispenser::EndTouch(Vector2) {
  if (state_ != State::Pulled) return;
  state_ = State::Idle;
  // A touch that never moved has pulled_ zero and counts as a tap, which is why pulled_ is cleared
  // after each pull. The remainder needs at least one blueprint; with three, index 2 goes on to 0.
  if (pulled_.Length() < 0.25f) {
    topLayerBlueprintIndex_ = (topLayerBlueprintIndex_ + 1) % rollLayerBlueprints.size();
    size_ = 0;
    Game::Play(Sound::Plop, 1.2f);
  }
  pulled_ = {};
}

void RollingToolSheetDispenser::Tick() {
  idleTime_ = rollingArea->HaveLayers() || state_ != State::Idle ? 0 : idleTime_ + Time::DeltaTime();
  // Half of each wave is cut off: the sheet slips up to 0.35 to the left, then rests, about every
  // 3.9 seconds.
  float corner = std::max(0.f, static_cast<float>(std::sin(idleTime_ * 1.6))) * -0.35f;  // come, take me
  size_ = Lerp(size_, 1, Share(9));
  Vector2 target = state_ == State::Idle ? Vector2(corner, 0) : pulled_;
  float scale = kShown;
  if (state_ == State::AddingToWorkArea) {
    target = (rollingArea->FoodRoot().Position() - Owner().Position()).XY();
    scale = 1;
  }
  topSheet->SetLocalPosition(Lerp(topSheet->LocalPosition(), Vector3(target), Share(11)));
  topSheet->SetLocalScale(Lerp(topSheet->LocalScale().x, scale * size_, Share(11)));
  const Ref<RollLayerBlueprint>& top = rollLayerBlueprints[topLayerBlueprintIndex_];
  topSheet->Get<SpriteRenderer>()->SetSprite(top->foodBlueprint->picture);
  for (size_t i = 0; i < stacks.size(); ++i) {
    // The first of the stack shows the same kind as the top sheet, the others those after it. With
    // three kinds and index 2 they are 2, 0, 1.
    size_t kind = (topLayerBlueprintIndex_ + i) % rollLayerBlueprints.size();
    stacks[i]->Get<SpriteRenderer>()->SetSprite(rollLayerBlueprints[kind]->foodBlueprint->picture);
  }
  Squash(Owner(), 1, jelly_.Step());
  if (state_ != State::AddingToWorkArea || Distance(topSheet->LocalPosition().XY(), target) > 0.12f) return;
  rollingArea->AddRollLayer(top);
  state_ = State::Idle;
  pulled_ = {};
  size_ = 0;
  // The landed sheet is put back on the pile at size zero and grows there, instead of flying back.
  topSheet->SetLocalPosition({});
  topSheet->SetLocalScale(0);
}

// --- Rice

void ShapeMachineHose::Fields(FieldVisitor& f) {
  f("end", end), f("splash", splash), f("rollingArea", rollingArea), f("riceBlueprint", riceBlueprint),
      f("station", station), f("depth", depth);
  f.Operation("PressButton", this, &ShapeMachineHose::PressButton);
}

// Tick sets the position anew from this place, so the movement never adds up.
void ShapeMachineHose::Setup() { home_ = Owner().LocalPosition().XY(); }

Ref<Touchable> ShapeMachineHose::TakeTouch(Vector2 at) {
  Vector2 away = at - end->Position().XY();
  if (std::abs(away.x) > 0.8f || std::abs(away.y) > 0.8f) return nullptr;
  PressButton();
  return this;
}

void ShapeMachineHose::PressButton() {
  // busy_ holds until the hose is up again, so one dip leaves one portion.
  if (busy_) return;
  if (rollingArea) rollingArea->GoingToAddLayer();
  StartRoutine(SpawnRice());
}

Routine ShapeMachineHose::Dip(float from, float to, float seconds) {
  for (float time = 0; time < seconds; co_await NextFrame()) {
    // Cutting time at seconds makes the last step end exactly on the wanted value: with frames of
    // 0.1, a dip of 0.35 passes 0.1, 0.2, 0.3 and 0.35.
    time = std::min(time + Time::DeltaTime(), seconds);
    dip_ = Lerp(from, to, SmoothStep(0, 1, time / seconds));
  }
}

Routine ShapeMachineHose::SpawnRice() {
  busy_ = true;
  Game::Play(Sound::Snore, 1.6f);
  co_await Dip(0, 1, 0.35f);
  jelly_.Push(9);
  Vector2 mouth = end->Position().XY() - Vector2(0, 0.5f);
  ParticleEffectsManager::Emit(EffectType::ShapeMachineSpawnFood, mouth, 14);
  if (rollingArea) {
    for (float size = 0; size < 1; co_await NextFrame()) {
      size = std::min(1.f, size + Time::DeltaTime() / 0.3f);
      splash->SetLocalScale(size);
    }
    splash->SetLocalScale(0);
    rollingArea->AddRollLayer(riceBlueprint);
  } else if (Food::All().size() < Food::kMost) {
    // At Food::kMost foods this is skipped, and the hose comes up again without leaving a ball.
    Ref<Food> ball = Food::Make(riceBlueprint->foodBlueprint, mouth);
    station->ReceiveFood(*ball, mouth - Vector2(0, 1.6f));
    ball->Wobble(6);
    Game::Play(Sound::Plop);
  }
  co_await Dip(1, 0, 0.4f);
  busy_ = false;
}

void ShapeMachineHose::Tick() {
  float idle = 0.06f * static_cast<float>(std::sin(Time::Now() * 2));
  Owner().SetLocalPosition(home_ - Vector2(0, depth * dip_ + idle));
  Squash(*end, 1, jelly_.Step(200, 6) * 0.5f);
}

}  // namespace RollmiraFlat
