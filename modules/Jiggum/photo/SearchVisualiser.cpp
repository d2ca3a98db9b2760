/*
 * Plays a timed sequence over a photo. Search takes the outcome in advance and starts it; Tick
 * then leads from Search over Show to Found or NotFound and back to Hidden. Each change goes
 * through SetState, which sets time_ back to zero, so a limit counts from the start of its own
 * state.
 */
#include "modules/Jiggum/photo/SearchVisualiser.h"

#include <cmath>

#include "engine/core/Fields.h"
#include "engine/core/Time.h"

using namespace engine;

namespace Jiggum {

static constexpr float kComes = 0.35f, kLooks = 1.9f, kFound = 1, kPuzzled = 2.5f, kHeight = 5;

void SearchVisualiser::Fields(FieldVisitor& f) {
  f("m_Searcher", m_Searcher), f("m_BackgroundButton", m_BackgroundButton), f("m_Photo", m_Photo);
}

void SearchVisualiser::SetState(State state) {
  state_ = state;
  time_ = 0;
  Owner().SetActive(state != State::Hidden);
  m_BackgroundButton->SetActive(state == State::NotFound);
  if (state == State::Hidden) m_Photo->SetSprite(nullptr);
}

void SearchVisualiser::Search(const Ref<Texture>& photo, bool codeFound) {
  codeFound_ = codeFound;
  const float side = static_cast<float>(std::max(photo->Width(), photo->Height()));
  // Pixels to a unit by the longer side: 1000 by 500 pixels give 200, and the photo fits a square
  // of 5 units.
  m_Photo->SetSprite(MakeAsset<Sprite>(photo, Rect(), Vector2(0.5f, 0.5f), side / kHeight));
  SetState(State::Search);
}
void SearchVisualiser::Hide() { SetState(State::Hidden); }

void SearchVisualiser::Tick() {
  if (state_ == State::Hidden) return;
  time_ += Time::DeltaTime();
  if (state_ == State::Search) m_Photo->Owner().SetLocalScale(SmoothStep(0, 1, time_ / kComes));
  MoveSearcher();
  if (state_ == State::Search && time_ >= kComes)
    SetState(State::Show);
  else if (state_ == State::Show && time_ >= kLooks)
    SetState(codeFound_ ? State::Found : State::NotFound);
  else if ((state_ == State::Found && time_ >= kFound) || (state_ == State::NotFound && time_ >= kPuzzled))
    SetState(State::Hidden);
}

void SearchVisualiser::MoveSearcher() {
  Vector2 at{0, 1.6f};
  if (state_ == State::Show) at = {1.8f * std::sin(time_ * 4.3f), 1.6f * std::cos(time_ * 3.1f)};
  if (state_ == State::Found) at = {0, 0.5f * std::abs(std::sin(time_ * 9))};
  // The shaking dies out within the first second, though the state lasts longer.
  if (state_ == State::NotFound) at = {0.15f * std::sin(time_ * 30) * Clamp01(1 - time_), 0};
  const Vector3 from = m_Searcher->LocalPosition();
  // Goes a share of the way each frame, so a new state causes no jump. The clamp stops a frame of
  // more than 0.05 seconds from overshooting.
  m_Searcher->SetLocalPosition(Lerp(from, Vector3(at, from.z), Clamp01(Time::DeltaTime() * 20)));
}

}  // namespace Jiggum
