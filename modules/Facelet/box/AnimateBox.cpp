/*
 * Swings the box's doors in time with the doll's greetings and farewells. OnStart builds a door
 * clip for each of those animations, named Box_ and the doll's own name for it. SlideIn and
 * SlideOut let the doll begin and play the door clip that goes with the name it returns. OnFrame
 * waits for the clip to end and moves animState_ on: from sliding in to on screen, from sliding
 * out to off screen or straight in again.
 */
#include "modules/Facelet/box/AnimateBox.h"

#include <algorithm>
#include <numbers>

#include "engine/core/Fields.h"
#include "engine/core/Log.h"
#include "engine/device/Preferences.h"
#include "engine/render/Renderer.h"
#include "modules/Facelet/doll/CharacterAnimation.h"
#include "modules/Facelet/doll/RotationManager3D.h"
#include "modules/Facelet/sounds/Sounds.h"
#include "modules/Facelet/touch/InputManager.h"

using namespace engine;

namespace Facelet {

void AnimateBox::Fields(FieldVisitor& f) {
  f("charAnim", charAnim), f("inputManager", inputManager), f("doors", doors), f("sound", sound);
}

// A greeting opens the doors at its beginning, a farewell closes them at its end.
static Ref<AnimationClip> DoorClip(const std::string& name, float length, bool opens,
                                   const std::vector<Ref<SceneObject>>& doors) {
  constexpr float kWay = 0.7f, kOpen = 115;
  std::vector<ClipTrack> tracks;
  // A greeting opens from 0.5 to 1.2 seconds; a farewell of 3 seconds closes from 2.3 to 3. One
  // shorter than 0.7 begins at 0 and the doors run on past its end.
  float from = opens ? 0.5f : std::max(0.f, length - kWay), side = 1;
  for (const Ref<SceneObject>& door : doors) {
    float shut = 0, open = kOpen * side;
    Curve curve({{0, opens ? shut : open},
                 {from, opens ? shut : open},
                 {from + kWay, opens ? open : shut},
                 {std::max(length, from + kWay), opens ? open : shut}});
    tracks.push_back({door->Name(), "rotation.y", {curve}, {}, 0});
    // Doors turn in opposite directions by turns: 115, then -115.
    side = -side;
  }
  return MakeAsset<AnimationClip>(name, std::move(tracks), std::vector<ClipEvent>{}, ClipWrap::kOnce);
}

void AnimateBox::OnCreate() {
  constexpr const char* kLaunches = "facelet_launchCount";
  constexpr int kFirst = 2;
  int launchCount = Preferences::GetInt(kLaunches);
  Preferences::SetInt(kLaunches, launchCount + 1);
  // Stored counts 0, 1 and 2 go on, so this holds for three launches. With buttonsAreHidden_
  // false, OnFrame doesn't bring the buttons in during the greeting.
  if (launchCount > kFirst) return;
  // At first there is nothing to press but the doll, which points at itself; and the way home.
  buttonsAreHidden_ = false;
  CallAfter(2.5f, [this] {
    inputManager->EnableInput();
    ShowWayHome();
  });
}

void AnimateBox::OnStart() {
  clips_ = Get<Animation>();
  Ref<AnimControl> doll = charAnim->Get<AnimControl>();
  // Both sets need their clips before the first SlideIn, because Play finds them by name. The
  // set's first letter tells opening from closing.
  for (const char* set : {"Greeting", "Farewell"})
    for (Animation3D::Entry entry : doll->Catalogue()->Set(set))
      clips_->AddClip(DoorClip("Box_" + entry->anim3D, doll->LengthOf(entry), set[0] == 'G', doors));
  inputManager->DisableInput();
  CallAfter(0.1f, [this] { SlideIn(); });
}

void AnimateBox::ShowOutsideOfBox(bool show) {
  for (const Ref<SceneObject>& door : doors) door->SetActive(show);
}
void AnimateBox::SetBoxOutsideColor(const Color& color) {
  for (const Ref<SceneObject>& door : doors) door->Get<Renderer>()->OwnMaterial().SetMainColor(color);
}

float AnimateBox::AnimationLength() const {
  Ref<AnimationState> state = clips_->State(currAnim_);
  // A name without a clip gives 0.
  return state ? state->Length() : 0;
}

void AnimateBox::Play() {
  PlaySound(sound);
  clips_->Rewind(currAnim_);
  if (!clips_->Play(currAnim_)) Log::Error(currAnim_ + " doesn't exist", this);
}

void AnimateBox::SlideIn() {
  animState_ = BoxAnimationState::SlidingIn;
  ShowOutsideOfBox(true);
  currAnim_ = "Box_" + charAnim->PlayIntroAnimation();
  Play();
}

void AnimateBox::SlideOut(bool shouldSlideInAgain) {
  // Kept until OnFrame sees the farewell end, and read there.
  shouldSlideIn_ = shouldSlideInAgain;
  ShowOutsideOfBox(true);
  inputManager->Get<RotationManager3D>()->Stop();
  currAnim_ = "Box_" + charAnim->PlayOutroAnimation();
  Play();
  animState_ = BoxAnimationState::SlidingOut;
  buttonsAreHidden_ = true;
  HideAllButtons(true);
}

void AnimateBox::OnFrame() {
  constexpr float kBefore = 2.5f;
  bool playing = clips_->IsPlaying();
  if (animState_ == BoxAnimationState::SlidingIn) {
    // The buttons come back 2.5 seconds before the end: at 3.5 in a clip of 6, at once in one
    // shorter than 2.5. playing is tested before the state is used.
    if (buttonsAreHidden_ && playing && clips_->State(currAnim_)->Time() > AnimationLength() - kBefore) {
      HideAllButtons(false);
      buttonsAreHidden_ = false;
    } else if (!playing) {
      ShowOutsideOfBox(false);
      animState_ = BoxAnimationState::OnScreen;
      charAnim->isFrozen = false;
      IsOut();
      inputManager->EnableInput();
    }
  } else if (animState_ == BoxAnimationState::SlidingOut && !playing) {
    if (shouldSlideIn_) {
      // Runs once the farewell's door clip is over and before the next greeting starts.
      Clear();
      SlideIn();
    } else {
      animState_ = BoxAnimationState::OffScreen;
      inputManager->DisableInput();
    }
  }
}

}  // namespace Facelet
