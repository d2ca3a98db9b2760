/*
 * Shows an animation while a room loads, but only if the load takes long enough to need one. A
 * single instance is kept across scenes and destroyed when the visit ends. ShowLoadingScreen
 * resets the clock and the flags; OnFrame then waits out the delay, fades in, and fades out once
 * ShouldHide agrees. _animationTime runs between 0 and 1 and carries both fades. When it is back
 * at 0 the screen goes inactive and the next animation is drawn, ready for the next load.
 */
#include "modules/Creakhall/house/LoadingScreen.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "modules/Creakhall/house/Entry.h"

using namespace engine;

namespace Creakhall {

void LoadingScreen::Fields(FieldVisitor& f) {
  f("animationLocation", animationLocation), f("loadingFade", loadingFade);
  f("loadingFadeTime", loadingFadeTime);
  f("loadingScreenDelay", loadingScreenDelay), f("loadingAnimationsData", loadingAnimationsData);
}

Ref<LoadingScreen> LoadingScreen::Instance(const Ref<SceneObject>& original) {
  // The original matters only for the first call; with neither an instance nor an original the
  // result is empty.
  if (_instance || !original) return _instance;
  Ref<SceneObject> object = Instantiate(original);
  World::KeepForever(*object);
  return _instance = object->Get<LoadingScreen>();
}

void LoadingScreen::ClearRefs() {
  if (_instance) Destroy(&_instance->Owner());
  _instance = nullptr;
}

void LoadingScreen::OnStart() {
  GameController::CallOnExit(&LoadingScreen::ClearRefs);
  LoadNextAnimation();
}

// --- Who is shown

void LoadingScreen::LoadNextAnimation() {
  const auto icon = static_cast<LoadingAnimationIconType>(Random::Range(0, 4));
  // These point into loadingAnimationsData, and _currentData keeps one of them, so that list must
  // not change while the screen lives.
  std::vector<const LoadingAnimationData*> suitable;
  for (const LoadingAnimationData& data : loadingAnimationsData)
    if (data.iconType == icon) suitable.push_back(&data);
  const LoadingAnimationData* next =
      suitable.empty() ? nullptr
                       : suitable[static_cast<size_t>(Random::Range(0, static_cast<int>(suitable.size())))];
  // No match, or the same one again, keeps the sprite that is there.
  if (!next || next == _currentData) return;
  _currentData = next;
  if (_loadingAnimationSprite) Destroy(&_loadingAnimationSprite->Owner());
  _loadingAnimationSprite = Instantiate(next->animation, animationLocation.Get())->Get<SpriteRenderer>();
  // The new sprite has its own material, which needs the colours and progress set again.
  SetWhite();
}

// White screens have dark friends.
void LoadingScreen::SetWhite() {
  if (!_loadingAnimationSprite) return;
  Material& material = _loadingAnimationSprite->OwnMaterial();
  material.SetFloat("_Invert", _isWhite ? 0 : 1);
  material.SetColor("_StartColor", _isWhite ? Color::White() : Color(0, 0, 0, 1));
  material.SetFloat("_Progress", loadingFade(_animationTime));
}

// --- When

void LoadingScreen::ShowLoadingScreen(bool isWhite) {
  _isWhite = isWhite;
  _animationTime = 0;
  _loadingScreenShowTimeStamp = Time::Now();
  _loadingScreenActiveTarget = _loadingScreenActive = true;
  _fadeStarted = _completedFade = false;
  SetWhite();
}

// If the fade in never began, the screen may go at once, so a quick load shows nothing. Once
// begun, it must finish and _LOADING_MIN_TIME must have passed since its start, so the animation
// does not just flash up.
bool LoadingScreen::ShouldHide() const {
  return !_loadingScreenActiveTarget &&
         (!_fadeStarted || (_completedFade && Time::Now() - _fadeStartedTimeStamp > _LOADING_MIN_TIME));
}

void LoadingScreen::OnFrame() {
  if (!_loadingScreenActive) return;
  if (ShouldHide()) {
    // _completedFade is not touched on this path, so ShouldHide stays true until the fade out
    // reaches 0.
    Fade(true);
    if (_animationTime == 0) {
      _loadingScreenActive = false;
      LoadNextAnimation();
    }
  } else if (_loadingAnimationSprite && Time::Now() - _loadingScreenShowTimeStamp > loadingScreenDelay) {
    // The time is taken only on the first frame of the fade in.
    if (!std::exchange(_fadeStarted, true)) _fadeStartedTimeStamp = Time::Now();
    Fade(false);
    _completedFade = _animationTime == 1;
  }
  const float progress = loadingFade(_animationTime);
  if (_loadingAnimationSprite) _loadingAnimationSprite->OwnMaterial().SetFloat("_Progress", progress);
  animationLocation->SetActive(_loadingScreenActive && progress != 0);
}

void LoadingScreen::Fade(bool out) {
  // The clamp gives exactly 0 and 1, which OnFrame compares with. With a fade time of 0.5 and
  // frames of 1/60, each adds 1/30, so a fade takes about 30 frames.
  _animationTime = Clamp01(_animationTime + (out ? -1 : 1) * Time::DeltaTime() / loadingFadeTime);
}

}  // namespace Creakhall
