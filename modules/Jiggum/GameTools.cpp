// The pen and the eraser, and what the hand holds.
#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "modules/Jiggum/Game.h"

using namespace engine;

namespace Jiggum {

static constexpr double kDrawDelay = 0.05, kPickTime = 0.95, kBetweenSparkles = 0.12;

// Nothing is put where somebody is.
bool Game::IsOccupied(Cell cell) const { return world_->characters.IsAnybodyIn(RectOf(cell)); }

// Nor is a pipe taken from around somebody.
bool Game::CanRemove(Cell cell) const {
  bool free = true;
  world_->characters.VisitLoaded([&](const JCharacterController& who) {
    free &= !who.IsHidden() || CellOf(who.Transporter().Position()) != cell;
  });
  return free;
}

void Game::Press(Cell cell) {
  const Jelly there = Here().jellies.JellyAt(cell);
  mayPick_ = mode_ == Mode::Draw && there && there.CompoundType != type_;
  underPen_ = there.CompoundType;
  lastStep_ = Time::Now();
  if (mode_ == Mode::Delete) return Eat(cell);
  if (!IsOccupied(cell) && Here().jellies.DrawJelly(Jelly(type_), cell))
    PlaySound(kPaint, 1 + static_cast<float>(((cell.x + cell.y * 2) % 5 + 5) % 5) * 0.12f);
}

void Game::Eat(Cell cell) {
  bool eaten = Here().objects.ObjectAt(MiddleOf(cell)) != nullptr;
  Here().objects.DeleteObjectsAt(RectOf(cell));
  if (CanRemove(cell)) eaten |= Here().jellies.RemoveJelly(cell);
  if (!eaten) return;
  if (!tool_.IsBiting()) PlaySound(kMunch, 1.2f);
  tool_.Bite();
}

// From cell to cell along the longer way, one new jelly at a time.
void Game::Walk(Cell to) {
  if (to == pressed_ || Time::Now() - lastStep_ < kDrawDelay) return;
  while (pressed_ != to) {
    const Cell way = to - pressed_;
    walked_ = std::abs(way.x) > std::abs(way.y) ? Cell{way.x > 0 ? 1 : -1, 0} : Cell{0, way.y > 0 ? 1 : -1};
    pressed_ = pressed_ + walked_;
    const Jelly there = Here().jellies.JellyAt(pressed_);
    const bool nothingToDo = mode_ == Mode::Delete ? !there && !Here().objects.ObjectAt(MiddleOf(pressed_))
                                                   : there.CompoundType == type_ || IsOccupied(pressed_);
    if (nothingToDo) continue;
    Press(pressed_);
    break;
  }
  mayPick_ = false;
  walked_ = {};
}

// A pen that rests on another jelly takes its colour, and gives the jelly back.
void Game::PickColor() {
  if (!mayPick_ || Time::Now() - startTime_ < kPickTime) return;
  mayPick_ = false;
  ChooseType(underPen_);
  Here().jellies.DrawJelly(Jelly(type_), pressed_);
  particles_.Splash(MiddleOf(pressed_), JellyPainter::ColorOf(type_[0]), 8, 4);
  particles_.Ring(MiddleOf(pressed_), {1, 1, 1, 1}, 1.3f);
  PlaySound(kMerge);
}

void Game::TickTools(float seconds) {
  if (hold_ == Hold::kTool) tool_.Follow(MiddleOf(pressed_));
  tool_.Tick(seconds);
  ChooseFrame();
  frame_.Tick(seconds);
  if (Time::Now() - lastSparkle_ < kBetweenSparkles) return;
  lastSparkle_ = Time::Now();
  if (hold_ == Hold::kTool && mode_ == Mode::Draw) particles_.Stars(tool_.Position(), {1, 1, 0.8f, 1}, 1, 2);
  if (held_) ShowWhetherItMixes();
}

// What lies below the held jelly is eager already.
void Game::ShowWhetherItMixes() {
  const Cell cell = CellAt(last_);
  const Jelly below = Here().jellies.JellyAt(cell);
  if (!below || held_.Get().TypeAfterMergeWithJelly(below) == held_.Get().CompoundType) return;
  view_.wobble.Push(cell, 2);
  particles_.Splash(MiddleOf(cell), JellyPainter::ColorOf(below.CompoundType[0]), 2, 4);
  particles_.Stars(MiddleOf(cell), {1, 1, 1, 1}, 1, 3);
}

// Something that is carried to the edge moves the view, once it has been away from there.
void Game::PushView(Vector2 finger) {
  canPush_ |= !camera_.IsWithinAutoPanArea(finger, true);
  if (canPush_) camera_.PushFor(finger);
}

void Game::PaintTool(Mesh& mesh) const {
  const float size = camera_.GetFrustum().height / 10;
  if (mode_ == Mode::Delete) return tool_.PaintMonster(mesh, size);
  const float wait = static_cast<float>(Time::Now() - startTime_);
  tool_.PaintPen(
      mesh, type_, size,
      mayPick_ && hold_ == Hold::kTool ? 15 * Clamp01((wait - 0.15f) / 0.8f) * std::sin(wait * 50) : 0);
}

}  // namespace Jiggum
