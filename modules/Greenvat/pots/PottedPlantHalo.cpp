/*
 * Runs the glow as a small state machine: Show starts it, Change ends it in one of two ways, and
 * Tick draws it and turns it off when its time is up.
 */
#include "modules/Greenvat/pots/PottedPlantHalo.h"

#include "engine/animation/Curve.h"
#include "engine/render/Renderer.h"

using namespace engine;

namespace Greenvat {

static constexpr float kFade = 2;

void PottedPlantHalo::Show() {
  // Showing it again while it is on must not restart its appearance.
  if (state_ == State::Idle) return;
  state_ = State::Idle;
  time_ = 0;
}

void PottedPlantHalo::Change(State state) {
  // The first ending wins: a Fade after a Hide changes nothing.
  if (state_ != State::Idle) return;
  state_ = state;
  time_ = 0;
}

void PottedPlantHalo::Tick(float seconds) {
  static const Curve kAppears("0:0.01 0.2:1.15 0.4:1"), kEnds("0:1 0.15:1.3 0.5:0.01");
  time_ += seconds;
  if (state_ == State::Fades && time_ > kFade) state_ = State::Off;
  if (state_ == State::Ends && time_ > kEnds.Duration()) state_ = State::Off;
  halo->SetActive(state_ != State::Off);
  if (state_ == State::Off) return;
  // Once it has appeared it still swells and shrinks by 0.04, once a second.
  const float size =
      state_ == State::Ends ? kEnds(time_) : kAppears(time_) + 0.04f * std::sin(time_ * 2 * kPi);
  halo->SetLocalScale(state_ == State::Fades ? 1 : size);
  for (const Ref<Renderer>& renderer : halo->GetAllBelow<Renderer>()) {
    PropertyBlock block = renderer->GetPropertyBlock();
    block.SetColor("_Color", {1, 1, 1, state_ == State::Fades ? 1 - time_ / kFade : 1});
    renderer->SetPropertyBlock(block);
  }
}

}  // namespace Greenvat
