/*
 * Shows an animation during a long load and nothing during a short one. ShowLoadingScreen() and
 * HideLoadingScreen() set flags and times, and OnFrame() waits, fades in, holds and fades out by
 * them. IsActive() stays true until the fade out has ended, and LevelManager lets the next scene
 * in only then. The animation for the following load is picked at that moment.
 */
#include "modules/Creakhall/game/LoadingScreen.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "modules/Creakhall/Toy.h"

using namespace engine;

namespace Creakhall {

void LoadingScreen::Fields(FieldVisitor& f) {
  f("animationLocation", animationLocation), f("loadingFade", loadingFade);
  f("loadingFadeTime", loadingFadeTime);
  f("loadingScreenDelay", loadingScreenDelay), f("loadingAnimationsData", loadingAnimationsData);
}

Ref<LoadingScreen> LoadingScreen::Instance(const Ref<SceneObject>& original) {
  if (instance_ || !original) return instance_;
  Ref<SceneObject> object = Instantiate(original);
  Toolkit::Visit::Keep(*object);
  return instance_ = object->Get<LoadingScreen>();
}

// --- Who is shown

void LoadingScreen::LoadNextAnimation() {
  // The type is drawn first and the animation second, so a type with many animations comes no more
  // often than one with few. A type without any leaves the present animation in place.
  const auto icon = static_cast<LoadingAnimationIconType>(Random::Range(0, 4));
  std::vector<const LoadingAnimationData*> suitable;
  for (const LoadingAnimationData& data : loadingAnimationsData)
    if (data.iconType == icon) suitable.push_back(&data);
  const LoadingAnimationData* next =
      suitable.empty() ? nullptr
                       : suitable[static_cast<size_t>(Random::Range(0, static_cast<int>(suitable.size())))];
  if (!next || next == currentData_) return;
  // Points into loadingAnimationsData, so that vector must not change while this is in use.
  currentData_ = next;
  if (loadingAnimationSprite_) Destroy(&loadingAnimationSprite_->Owner());
  loadingAnimationSprite_ = Instantiate(next->animation, animationLocation.Get())->Get<SpriteRenderer>();
  SetWhite();
}

// White screens have dark friends.
void LoadingScreen::SetWhite() {
  if (!loadingAnimationSprite_) return;
  Material& material = loadingAnimationSprite_->OwnMaterial();
  material.SetFloat("_Invert", isWhite_ ? 0 : 1);
  material.SetColor("_StartColor", isWhite_ ? Color::White() : Color(0, 0, 0, 1));
  material.SetFloat("_Progress", loadingFade(animationTime_));
}

// --- When

void LoadingScreen::ShowLoadingScreen(bool isWhite) {
  isWhite_ = isWhite;
  animationTime_ = 0;
  loadingScreenShowTimeStamp_ = Time::Now();
  loadingScreenActiveTarget_ = loadingScreenActive_ = true;
  fadeStarted_ = completedFade_ = false;
  SetWhite();
}

bool LoadingScreen::ShouldHide() const {
  // If nothing was seen yet, it goes at once. A fade in that has begun is finished, and 2 seconds
  // are counted from its start. With a delay of 0.5 and a fade of 0.2, a load of 0.3 seconds shows
  // nothing, and one of 0.6 keeps the screen until about 2.7.
  return !loadingScreenActiveTarget_ &&
         (!fadeStarted_ || (completedFade_ && Time::Now() - fadeStartedTimeStamp_ > LOADING_MIN_TIME));
}

void LoadingScreen::OnFrame() {
  if (!loadingScreenActive_) return;
  if (ShouldHide()) {
    Fade(true);
    if (animationTime_ == 0) {
      loadingScreenActive_ = false;
      LoadNextAnimation();
    }
  } else if (loadingAnimationSprite_ && Time::Now() - loadingScreenShowTimeStamp_ > loadingScreenDelay) {
    if (!std::exchange(fadeStarted_, true)) fadeStartedTimeStamp_ = Time::Now();
    Fade(false);
    completedFade_ = animationTime_ == 1;
  }
  const float progress = loadingFade(animationTime_);
  if (loadingAnimationSprite_) loadingAnimationSprite_->OwnMaterial().SetFloat("_Progress", progress);
  animationLocation->SetActive(loadingScreenActive_ && progress != 0);
}

void LoadingScreen::Fade(bool out) {
  // Clamp01() makes both ends exact, so OnFrame() can compare with 0 and 1.
  animationTime_ = Clamp01(animationTime_ + (out ? -1 : 1) * Time::DeltaTime() / loadingFadeTime);
}

}  // namespace Creakhall
