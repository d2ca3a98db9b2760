/*
 * Fades a quad to black or clear on request and reports the end with DoneFading. A new fade
 * replaces the running one and its timer, so the report comes only for the last request.
 */
#include "modules/Hushwick/rooms/FadeQuadContainer.h"

using namespace engine;

namespace Hushwick {

void FadeQuadContainer::OnEnable() {
  isBlack = true;
  fadeToBlack_ = std::make_unique<LerpMaterialColor>(&Owner(), false, black, clear);
  Listen(Events::FadeToBlack, this, &FadeQuadContainer::FadeToBlack);
  Listen(Events::FadeToClear, this, &FadeQuadContainer::FadeToClear);
}

void FadeQuadContainer::Fade(float seconds, bool toBlack) {
  Get<Renderer>()->SetEnabled(true);
  fading_.Stop();
  fading_ = StartRoutine(fadeToBlack_->DoTheFading(seconds, toBlack));
  isBlack = toBlack;
  StopRoutine("Finish");
  StartRoutine(Finish(seconds), "Finish");
}

Routine FadeQuadContainer::Finish(float seconds) {
  co_await Seconds(seconds);
  // A clear quad needs no drawing; Fade enables it again.
  if (!isBlack) Get<Renderer>()->SetEnabled(false);
  Bus::Broadcast(Events::DoneFading, isBlack);
}

}  // namespace Hushwick
