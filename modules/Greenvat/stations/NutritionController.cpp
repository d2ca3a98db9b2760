#include "modules/Greenvat/stations/NutritionController.h"

#include <algorithm>

using namespace engine;

namespace Greenvat {

static constexpr int kForNurture = 8, kForEvolve = 12, kAtOnce = 14;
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
  for (NutrientType type : {NutrientType::Manure, NutrientType::Chemical, NutrientType::Fertilizer})
    containers_.emplace_back(type, Vector2(-3.1f + 3.1f * static_cast<float>(containers_.size()), kShelf));
}

void NutritionController::OnPlantChanged() {
  Plant().position.y = kFloor + 0.1f;
  Plant().Jump({});
  eaten_ = likedEaten_ = 0;
  SwitchState(CharacterState::Idle);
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
    pieces_.push_back(container.TakePiece());
    Sounds().Play(container.Type() == NutrientType::Chemical ? "Slosh" : "Shake",
                  container.Type() == NutrientType::Manure ? 0.7f : 1);
  }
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
  const bool isLocked =
      state_ == CharacterState::Tasting || state_ == CharacterState::Reacting || IsEvolving();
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
      piece.decay = 0.01f;
    }
  }
  std::erase_if(pieces_, [](const NutrientPiece& piece) { return piece.decay >= kDecayTime; });
}

// --- The plant

void NutritionController::AteNutrient(NutrientType type) {
  likedEaten_ += Plant().view.Species().LikesNutrient(type);
  ++eaten_;
  ++inMouth_;
  timer_ = 0;
  tasted_ = type;
  Plant().view.Push(1.5f);
  Plant().reactor.React(ReactionEnum::Eat);
  Plant().voice.PlayVoice(VoiceEffect::Eating);
  Effects().Splash(Plant().view.Mouth(), 3, 1.4f, {1, 1, 1, 0.7f});
}

void NutritionController::SwitchState(CharacterState state) {
  if (state == CharacterState::Looking && state_ == CharacterState::Idle)
    Plant().voice.PlayVoice(VoiceEffect::Anticipation);
  state_ = state;
  timer_ = 0;
  if (state == CharacterState::Idle) inMouth_ = 0;
  if (state == CharacterState::Tasting) {
    inMouth_ = 0;
    Plant().reactor.React(ReactionEnum::Taste);
  }
  if (state == CharacterState::EvolutionBuildup) Plant().reactor.React(ReactionEnum::EvolutionBuildup);
}

// In steps, so that it isn't always under way.
void NutritionController::FollowTarget(float x) {
  if (std::abs(x - Plant().position.x) > 0.3f) Plant().SetTarget({Clamp(x, -5.0f, 5.0f), kFloor}, true);
}

void NutritionController::Work(float seconds) {
  MoveContainers(seconds);
  MovePieces(seconds);
  spider_.Tick(seconds, Plant().view.Middle());
  for (LabShelf& board : Room().shelves) board.Tick(seconds);
  if (!IsEvolving() && !Plant().HasTouch()) Feed(seconds);
  const ShakeableContainer* container = GetHeldContainer();
  Plant().view.gapes = container && !IsEvolving() &&
                       (state_ == CharacterState::Looking || state_ == CharacterState::Eating ||
                        state_ == CharacterState::EvolutionBuildup);
  if (container) Plant().reactor.LookAt(container->Opening() + Vector2(0, 1), 0, 1, 0.5f);
}

void NutritionController::Feed(float seconds) {
  timer_ += seconds;
  const ShakeableContainer* container = GetHeldContainer();
  const float away = container ? std::abs(container->Opening().x - Plant().position.x) : 100;
  switch (state_) {
    case CharacterState::Idle:
      if (container || inMouth_)
        SwitchState(CharacterState::Looking);
      else if (savedNurtureEffect == NurtureEffectType::Fast && timer_ > 1)
        SwitchState(CharacterState::Energised);
      break;
    case CharacterState::Looking:
      if (inMouth_ || (away < 1 && timer_ > 0.2f)) return SwitchState(CharacterState::Eating);
      if (!container) return SwitchState(CharacterState::Idle);
      if (timer_ > 0.3f) FollowTarget(container->Opening().x);
      break;
    case CharacterState::Eating:
      if (container && inMouth_ >= 3 && WillEvolve(NurtureEffectType::Fast))
        return SwitchState(CharacterState::EvolutionBuildup);
      if (inMouth_ && (!container || timer_ > 1.5f || inMouth_ > kAtOnce))
        return SwitchState(CharacterState::Tasting);
      if (!inMouth_ && (!container || (away > 1.6f && timer_ > 0.3f)))
        SwitchState(CharacterState::Looking);
      else if (container)
        FollowTarget(container->Opening().x);
      break;
    case CharacterState::Tasting:
      if (timer_ > 1) {
        ReactToNutrient(tasted_);
        SwitchState(CharacterState::Reacting);
      }
      break;
    case CharacterState::EvolutionBuildup:
      if (container && inMouth_ < kAtOnce && timer_ < 2) return FollowTarget(container->Opening().x);
      if (eaten_ < kForEvolve) return SwitchState(CharacterState::Tasting);
      SwitchState(CharacterState::Idle);
      CheckForEvolution(NurtureEffectType::Fast);
      break;
    case CharacterState::Reacting:
      if (timer_ > 2.2f) SwitchState(CharacterState::Idle);
      break;
    case CharacterState::Energised:
      if (inMouth_ || container) return SwitchState(CharacterState::Looking);
      Plant().effect = NurtureEffectType::Fast;
      Plant().SetTarget({std::fmod(timer_, 2.2f) > 1.1f ? 4.2f : -4.2f, kFloor}, true);
      break;
  }
}

void NutritionController::ReactToNutrient(NutrientType type) {
  const PlantBlueprint& species = Plant().view.Species();
  if (species.LikesNutrient(type)) {
    Plant().voice.PlayVoice(VoiceEffect::Yummy);
    Plant().reactor.React(ReactionEnum::Yummy);
    if (likedEaten_ >= kForNurture && !WillEvolve(NurtureEffectType::Fast)) Grant(NurtureEffectType::Fast);
  } else if (species.DislikesNutrient(type)) {
    Plant().voice.PlayVoice(VoiceEffect::Puke);
    Plant().reactor.React(ReactionEnum::Puke);
    Effects().Splash(Plant().view.Mouth(), 16, 2.2f, {0.66f, 0.85f, 0.3f, 1});
  } else {
    Plant().reactor.StopReaction();
  }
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
  const LabShelf& board = Room().shelves[0];
  painter.Ball({0, kPivot}, {1.1f, 0.42f}, kStone);
  painter.Box({0, board.top - 0.13f}, {6.3f, 0.17f}, 0.14f, Darker(kWood), board.tilt);
  painter.Box({0, board.top - 0.06f}, {6.3f, 0.1f}, 0.09f, kWood, board.tilt);
}

void NutritionController::PaintInFront(PlantPainter& painter) {
  for (const NutrientPiece& piece : pieces_) ShakeableContainer::PaintPiece(painter, piece);
  if (const ShakeableContainer* container = GetHeldContainer()) container->Paint(painter, {});
}

}  // namespace Greenvat
