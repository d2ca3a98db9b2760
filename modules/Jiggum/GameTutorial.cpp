// A hand that shows a first visitor how to play.
#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "modules/Jiggum/Game.h"

using namespace engine;

namespace Jiggum {

static constexpr float kComes = 1, kDraws = 2.3f, kAgain = 4.5f;
static constexpr int kShownCharacter = QUIB;

void Game::OnTutorial(TutorialState state) {
  for (const LaterControl& later : m_LaterControls) later.control->SetActive(state >= later.from);
  if (state == TutorialState::JellyAuto || state == TutorialState::Jelly) arch_ = camera_.Position();
  if (state != TutorialState::CharacterStart) return;
  characterViews_[kShownCharacter].Greet();
  PlaySound(kGreet);
}

// Along an arch in the free sky, from the middle of the view on.
static Vector2 ArchAt(float share) { return {-1 + 5.5f * share, 2.2f + 1.2f * std::sin(kPi * share)}; }

void Game::TickTutorial(float seconds) {
  tutorial_.Tick(seconds);
  handShown_ = MoveTowards(handShown_, ShowsHand() ? 1.0f : 0.0f, seconds * 4);
  const float time = tutorial_.StateTime();
  if (tutorial_.State() == TutorialState::JellyAuto || tutorial_.State() == TutorialState::Jelly) {
    const float share = Clamp01((std::fmod(time, kAgain) - kComes) / kDraws);
    hand_ = arch_ + ArchAt(share);
    // The first time it really draws.
    if (tutorial_.State() == TutorialState::JellyAuto && ShowsHand() && share > 0 && share < 1 &&
        Here().jellies.DrawJelly(Jelly(type_), CellOf(hand_)))
      PlaySound(kPaint, 1 + 0.5f * share);
  } else if (const JCharacterController* character =
                 world_->characters.GetCharacterController(kShownCharacter)) {
    hand_ = character->Position() + Vector2(0.9f * SmoothStep(0, 1, std::fmod(time, 2.0f)), 1);
  }
}

bool Game::ShowsHand() const {
  if (hold_ != Hold::kNothing || mode_ == Mode::CharacterControl || mode_ == Mode::Photo) return false;
  const TutorialState state = tutorial_.State();
  return state == TutorialState::JellyAuto || state == TutorialState::Jelly ||
         state == TutorialState::CharacterStart;
}

void Game::PaintHand(Mesh& mesh) const {
  if (handShown_ <= 0) return;
  static constexpr Color kGlove{1, 1, 1, 1}, kSleeve{0.91f, 0.36f, 0.62f, 1};
  Pictures::FlatPainter painter(mesh);
  const float size = handShown_ * (1 + 0.04f * std::sin(static_cast<float>(Time::Now()) * 6));
  painter.SetPlace([=, this](Vector2 p) { return hand_ + p * size; });
  painter.Line({0.62f, -1.5f}, {0.5f, -1.15f}, 0.5f, 0.46f, kSleeve);
  for (float finger : {0.2f, 0.4f, 0.6f})
    painter.Line({finger + 0.08f, -0.5f}, {finger + 0.12f, -0.75f}, 0.24f, 0.26f, kGlove);
  painter.Disc({0.44f, -0.86f}, {0.38f, 0.36f}, kGlove, -15);
  painter.Line({0.06f, -0.1f}, {0.3f, -0.74f}, 0.2f, 0.26f, kGlove);
  painter.Line({0.06f, -0.78f}, {0.3f, -0.96f}, 0.2f, 0.26f, kGlove);
}

}  // namespace Jiggum
