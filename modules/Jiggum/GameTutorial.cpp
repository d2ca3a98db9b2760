// A hand that shows a first visitor how to play.
#include <algorithm>
#include <cmath>

#include "modules/Jiggum/Game.h"

using namespace engine;

namespace Jiggum {

// Every kAgain seconds the round starts anew: the hand waits 1 s at the foot of the arch, takes
// 2.3 s to its end and rests there until 4.5 s. At 2.15 s the share is (2.15 - 1) / 2.3 = 0.5, the
// top of the arch.
static constexpr float kComes = 1, kDraws = 2.3f, kAgain = 4.5f;
static constexpr int kShownCharacter = QUIB;

void Game::OnTutorial(TutorialState state) {
  for (const LaterControl& later : m_LaterControls) later.control->SetActive(state >= later.from);
  // The arch hangs where the view stands now, so it keeps its place in the world when the camera
  // moves on.
  if (state == TutorialState::JellyAuto || state == TutorialState::Jelly) arch_ = camera_.Position();
  if (state != TutorialState::CharacterStart) return;
  characterViews_[kShownCharacter].Greet();
  PlaySound(kGreet);
}

// Along an arch in the free sky, from the middle of the view on.
static Vector2 ArchAt(float share) { return {-1 + 5.5f * share, 2.2f + 1.2f * std::sin(kPi * share)}; }

void Game::TickTutorial(float seconds) {
  tutorial_.Tick(seconds);
  hand_.Tick(seconds, ShowsHand());
  const float time = tutorial_.StateTime();
  if (tutorial_.State() == TutorialState::JellyAuto || tutorial_.State() == TutorialState::Jelly) {
    const float share = Clamp01((std::fmod(time, kAgain) - kComes) / kDraws);
    const Vector2 at = arch_ + ArchAt(share);
    hand_.Point(at);
    // The first time it really draws.
    if (tutorial_.State() == TutorialState::JellyAuto && ShowsHand() && share > 0 && share < 1 &&
        !IsOccupied(CellOf(at)) && Here().jellies.DrawJelly(Jelly(type_), CellOf(at)))
      PlaySound(kPaint, 1 + 0.5f * share);
  } else if (const JCharacterController* character =
                 world_->characters.GetCharacterController(kShownCharacter)) {
    // Read again each tick, so the hand goes along with a character that walks; its sideways
    // stroke starts over every two seconds.
    hand_.Point(character->Position() + Vector2(0.9f * SmoothStep(0, 1, std::fmod(time, 2.0f)), 1));
  }
}

// It also holds back the drawing in TickTutorial(), so nothing is drawn by itself while the player
// holds something.
bool Game::ShowsHand() const {
  if (hold_ != Hold::kNothing || mode_ == Mode::CharacterControl || mode_ == Mode::Photo) return false;
  const TutorialState state = tutorial_.State();
  return state == TutorialState::JellyAuto || state == TutorialState::Jelly ||
         state == TutorialState::CharacterStart;
}

}  // namespace Jiggum
