/*
 * Runs a feeding bench: containers are picked up, shaken and let go, and the plant eats the pieces
 * that pass its mouth. The touch callbacks take, drag and release a container through held_, while
 * Work advances the rest each frame, from containers to falling pieces to the plant's character. A
 * held_ at or past the end of containers_ means an empty hand. OnStart has to run first, since it
 * makes the board, the containers and the character that the frame and the painting work with.
 */
#include "modules/Greenvat/stations/NutritionController.h"

#include <algorithm>

#include "engine/core/Random.h"

using namespace engine;

namespace Greenvat {

static constexpr float kShelf = 1.75f, kFloor = -3.3f, kGravity = 9.8f, kDecayTime = 4, kPivot = -3.75f;
static constexpr Color kWood{0.74f, 0.47f, 0.30f, 1}, kRope{0.93f, 0.80f, 0.56f, 1},
    kStone{0.47f, 0.62f, 0.53f, 1};

void NutritionController::OnStart() {
  WorkStationController::OnStart();
  // It stands on a board that gives way under its steps.
  LabShelf board;
  board.top = kFloor;
  board.halfWidth = 8;
  board.give = 0.45f;
  Room().shelves.push_back(board);
  Plant().position.y = kFloor + 0.2f;
  Plant().Jump({});
  character_.Setup(Plant(), *this);
  // The place follows from the number already made: sizes 0, 1 and 2 give an x of -3.1, 0 and 3.1.
  for (NutrientType type : {NutrientType::Manure, NutrientType::Chemical, NutrientType::Fertilizer})
    containers_.emplace_back(type, Vector2(-3.1f + 3.1f * static_cast<float>(containers_.size()), kShelf));
}

void NutritionController::OnPlantChanged() {
  Plant().position.y = kFloor + 0.1f;
  Plant().Jump({});
  // An empty controller first, so that no state of the former plant goes into Setup; containers
  // and falling pieces stay as they are.
  character_ = {};
  character_.Setup(Plant(), *this);
}

// --- What is shaken

bool NutritionController::TakeTouch(Vector2 at) {
  for (size_t i = 0; i < containers_.size(); ++i) {
    if (!containers_[i].Contains(at)) continue;
    held_ = i;
    containers_[i].Grab(at);
    Sounds().Play("PickUp", 1.2f - 0.2f * static_cast<float>(i));
    return true;
  }
  return false;
}

// Indexes without a check, so it needs a TakeTouch that returned true and no EndTouch since.
void NutritionController::HoldTouch(Vector2 at) { containers_[held_].Drag(at); }

void NutritionController::EndTouch(Vector2, bool) {
  containers_[held_].Release();
  held_ = containers_.size();
}

void NutritionController::MoveContainers(float seconds) {
  for (ShakeableContainer& container : containers_) {
    const ShakeableContainer::News news = container.Tick(seconds);
    if (news == ShakeableContainer::News::Landed) {
      shelfShake_ = 1;
      spider_.Surprise(1.2f);
      Sounds().Play("LandSoft", 1.3f);
    }
    if (news != ShakeableContainer::News::Shaken) continue;
    // TakePiece also zeroes the shake; without that the container could report Shaken again in the
    // next tick.
    pieces_.push_back(container.TakePiece());
    Sounds().Play(container.Type() == NutrientType::Chemical ? "Slosh" : "Shake",
                  container.Type() == NutrientType::Manure ? 0.7f : 1);
  }
  // Fades by a share of what is left: a frame of 0.1 s halves it. The clamp keeps a frame over 0.2
  // s from swinging it below zero.
  shelfShake_ -= shelfShake_ * Clamp01(seconds * 5);
}

Vector2 NutritionController::ShelfShake() const {
  return {0.07f * shelfShake_ * std::sin(Seconds() * 41), 0.05f * shelfShake_ * std::sin(Seconds() * 53)};
}

bool NutritionController::IsInMouth(Vector2 at) const {
  const Vector2 way = at - Plant().view.Mouth();
  return std::abs(way.x) < Plant().view.HalfWidth() * 1.15f && way.y < 0.25f && way.y > -0.5f;
}

void NutritionController::MovePieces(float seconds) {
  // Read once before the loop, so a bite doesn't shut the mouth to the other pieces of the same
  // frame.
  const bool isLocked = character_.AreMouthsLocked() || IsEvolving();
  for (NutrientPiece& piece : pieces_) {
    if (piece.decay > 0) {
      piece.decay += seconds;
      continue;
    }
    piece.speed.y -= kGravity * seconds;
    piece.at += piece.speed * seconds;
    if (!isLocked && IsInMouth(piece.at)) {
      AteNutrient(piece.type);
      piece.decay = kDecayTime;
    }
    if (piece.at.y < kFloor + 0.1f) {
      piece.at.y = kFloor + 0.08f;
      // A decay above zero marks the piece as lying: it no longer falls, can't be eaten, and goes
      // after about 4 s.
      piece.decay = 0.01f;
    }
  }
  std::erase_if(pieces_, [](const NutrientPiece& piece) { return piece.decay >= kDecayTime; });
}

// --- The plant

void NutritionController::AteNutrient(NutrientType type) {
  character_.AteNutrient(type);
  Plant().view.Push(1.5f);
  Plant().voice.PlayVoice(VoiceEffect::Eating);
  Effects().Splash(Plant().view.Mouth(), 3, 1.4f, {1, 1, 1, 0.7f});
}

void NutritionController::Work(float seconds) {
  MoveContainers(seconds);
  MovePieces(seconds);
  spider_.Tick(seconds, Plant().view.Middle());
  for (LabShelf& board : Room().shelves) board.Tick(seconds);
  const ShakeableContainer* container = GetHeldContainer();
  character_.SetHeldContainer(container ? std::optional(container->Opening()) : std::nullopt);
  if (!IsEvolving()) character_.Tick(seconds);
  Plant().effect = character_.GetState() == CharacterNutritionController::CharacterState::Energised
                       ? NurtureEffectType::Fast
                       : NurtureEffectType::None;
  Plant().view.gapes = character_.Gapes() && !IsEvolving();
  // The chance grows with the frame time, 0.2 at 1/60 s, so the rate stays near 12 splashes a
  // second.
  if (Plant().view.Reaction() == ReactionEnum::Puke && Random::Value() < seconds * 12)
    Effects().Splash(Plant().view.Mouth(), 1, 2.2f, {0.66f, 0.85f, 0.3f, 1});
}

// --- What is seen

void NutritionController::PaintBehind(PlantPainter& painter) {
  const Vector2 shake = ShelfShake();
  for (float side : {-4.4f, 4.4f})
    painter.Limb(Vector2(side, kShelf) + shake, Vector2(side, 4), {side * 0.97f, 7}, 0.1f, 0.1f, kRope);
  painter.Box(Vector2(0, kShelf - 0.2f) + shake, {4.9f, 0.2f}, 0.12f, Darker(kWood));
  painter.Box(Vector2(0, kShelf - 0.11f) + shake, {4.9f, 0.11f}, 0.1f, kWood);
  for (const ShakeableContainer& container : containers_)
    if (!container.IsHeld()) container.Paint(painter, shake);
  spider_.Paint(painter);
  // Takes the first shelf of the room, so there has to be one before the first paint.
  const LabShelf& board = Room().shelves[0];
  painter.Ball({0, kPivot}, {1.1f, 0.42f}, kStone);
  painter.Box({0, board.top - 0.13f}, {6.3f, 0.17f}, 0.14f, Darker(kWood), board.tilt);
  painter.Box({0, board.top - 0.06f}, {6.3f, 0.1f}, 0.09f, kWood, board.tilt);
}

void NutritionController::PaintInFront(PlantPainter& painter) {
  for (const NutrientPiece& piece : pieces_) ShakeableContainer::PaintPiece(painter, piece);
  // Painted after the pieces, so they come out from behind it; it gets no shelf shake, being off
  // the shelf.
  if (const ShakeableContainer* container = GetHeldContainer()) container->Paint(painter, {});
}

}  // namespace Greenvat
