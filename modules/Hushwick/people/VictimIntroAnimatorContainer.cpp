/*
 * Plays the opening scene as one timed routine and answers the press on play. Direct uncovers the
 * ghost, waits for its entrance, starts the music and at the end has the start button load the
 * level. StopEverything can come in between; it sets hasPressedPlay_, which Direct reads once, and
 * moves and scales the ghost in a routine of its own.
 */
#include "modules/Hushwick/people/VictimIntroAnimatorContainer.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Fields.h"
#include "engine/core/Time.h"
#include "engine/render/Renderer.h"
#include "modules/Hushwick/ghost/GhostIntroAnimatorContainer.h"
#include "modules/Hushwick/gui/ButtonContainer.h"
#include "modules/Hushwick/movement/Ease.h"

using namespace engine;

namespace Hushwick {

void VictimIntroAnimatorContainer::Fields(FieldVisitor& f) {
  f("startButtonContainer", startButtonContainer), f("introGhostTransform", introGhostTransform);
  f("ghostGoalSpot", ghostGoalSpot), f("ghostFadeRenderer", ghostFadeRenderer),
      f("introFadeColor", introFadeColor);
  f("loaderAsset", loaderAsset), f("loaderAnimator", loaderAnimator);
}

Routine VictimIntroAnimatorContainer::Direct() {
  Ref<GhostIntroAnimatorContainer> ghost = introGhostTransform->Get<GhostIntroAnimatorContainer>();
  if (loaderAnimator) {
    loaderAnimator->Animation = loaderAsset;
    loaderAnimator->Jump(0);
  }
  // Not awaited, so the fade runs beside the steps below. Its delay equals the wait before the
  // ghost's entrance, so both begin at nearly the same time.
  StartRoutine(FadeGhostColor(0.15f));  // dark until then
  co_await NextFrame();
  if (loaderAnimator) loaderAnimator->Renderer().SetEnabled(false);
  co_await Seconds(0.15f);
  co_await ghost->AnimateIntroRoutine();
  Bus::Broadcast(Events::ShowCrossPromo);
  Bus::Broadcast(Events::MusicStart, 0.25f);
  co_await Seconds(0.85f);
  // Left out after a press, because StopEverything has already made the ghost gasp.
  if (!hasPressedPlay_) ghost->AnimateGaspo2();
  co_await Seconds(0.5f);
  startButtonContainer->LoadLevel();
}

Routine VictimIntroAnimatorContainer::FadeGhostColor(float delay) {
  Ref<Renderer> cover = ghostFadeRenderer ? ghostFadeRenderer->Get<Renderer>() : nullptr;
  if (!cover || !cover->SharedMaterial()) co_return;
  cover->OwnMaterial().SetMainColor(introFadeColor);
  co_await Seconds(delay);
  float share = 0;
  for (double begun = Time::Now(); share < 1; co_await NextFrame()) {
    share = EaseOutSince(begun, 1.25f);
    // Opacity is what is left of the share: 0.25 gives 0.75. The loop tests after writing, so the
    // last value written is the one for a full share.
    cover->OwnMaterial().SetMainColor({introFadeColor.r, introFadeColor.g, introFadeColor.b, 1 - share});
  }
}

void VictimIntroAnimatorContainer::StopEverything() {
  hasPressedPlay_ = true;
  StartRoutine(MoveObjToSpotAndScale(1.5f, 0.4f));
  introGhostTransform->Get<GhostIntroAnimatorContainer>()->AnimateGaspo();
  Bus::Broadcast(Events::HideCrossPromo);
}

Routine VictimIntroAnimatorContainer::MoveObjToSpotAndScale(float goalScale, float time) {
  SceneObject& ghost = *introGhostTransform;
  // Start values are kept, and each frame is reckoned from them: from size 1 to 1.5, a share of
  // 0.5 gives 1.25. Without a goal spot only the size changes.
  Vector3 from = ghost.Position(), size = ghost.LocalScale();
  float share = 0;
  for (double begun = Time::Now(); share < 1; co_await NextFrame()) {
    share = EaseOutSince(begun, time);
    if (ghostGoalSpot) ghost.SetPosition(from + (ghostGoalSpot->Position() - from) * share);
    ghost.SetLocalScale(size + (Vector3(goalScale, goalScale, goalScale) - size) * share);
  }
}

}  // namespace Hushwick
