/*
 * Fades an image by its alpha, and switches it off once nothing of it shows.
 */
#include "modules/Simmerly/flow/FadeQuad.h"

#include "engine/core/Time.h"
#include "engine/ui/Image.h"

using namespace engine;

namespace Simmerly {

void FadeQuad::Cover(float share) {
  Ref<Image> image = Get<Image>();
  image->SetColor(image->GetColor().WithAlpha(share));
  image->SetEnabled(share > 0);
}

Routine FadeQuad::Fade(float from, float to, Event<> done) {
  fadeing_ = true;
  Cover(from);
  for (float t = 0; t < 1;) {
    // The floor keeps a LerpTime of 0 from dividing by zero; such a fade is through after one
    // ordinary frame.
    t += Time::DeltaTime() / std::max(LerpTime, 0.001f);
    Cover(Lerp(from, to, t));
    co_await NextFrame();
  }
  // Cleared before the event, so a listener already finds isFadeing() false and may go on.
  fadeing_ = false;
  done();
}

}  // namespace Simmerly
