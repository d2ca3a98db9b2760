/*
 * Runs the title scene: dresses the dolls, keeps the camera and button moving, and leaves for the
 * next scene when stayTime runs out. The button doesn't open that scene itself; it shortens the
 * countdown, and OnFrame does the leaving. Going home takes another way out, and leaves_ is shared
 * by both so that only one of them happens.
 */
#include "modules/Facelet/title/MenuScene.h"

#include <algorithm>
#include <chrono>

#include "engine/animation/Easing.h"
#include "engine/core/Fields.h"
#include "engine/core/Time.h"
#include "engine/device/Quality.h"
#include "engine/input/Input.h"
#include "framework/play/sounds/AudioManager.h"
#include "modules/Facelet/Toy.h"
#include "toolkit/visit/Visit.h"

using namespace engine;

namespace Facelet {

void MenuScene::Fields(FieldVisitor& f) {
  f("table", table), f("facePieces", facePieces), f("whitePlane", whitePlane), f("dolls", dolls),
      f("looks", looks), f("mainCamera", mainCamera);
  f("cameraAnim", cameraAnim), f("playButtonAnim", playButtonAnim);
  f("playButton", playButton), f("buttonClip", buttonClip), f("stayTime", stayTime),
      f("panOutTime", panOutTime);
  f.Operation("ButtonPlay", this, &MenuScene::ButtonPlay);
  f.Operation("HiddenButtonClicked", this, &MenuScene::HiddenButtonClicked);
}

void MenuScene::OnStart() {
  for (size_t i = 0; i < dolls.size(); ++i) {
    // Dolls and looks go together by index, and at() throws if there are fewer looks than dolls.
    // An id that the table lacks leaves its doll as it was.
    for (const StartCharacter& one : table->characters)
      if (one.id == looks.at(i)) Dress(dolls[i]->Owner(), one, *facePieces);
  }
}

void MenuScene::OnFrame() {
  if (!playPressed_ && shouldPlayCameraIdleAnim_ && !cameraAnim->IsPlaying()) LetCameraIdle();
  if (Input::KeyWentDown(Key::kEscape)) GoHome();
  constexpr float kFade = 1.1f;
  // Holds in the frame in which the countdown crosses kFade: 1.11 less a frame of 0.02 is 1.09, so
  // the fade starts there.
  if (stayTime >= kFade && stayTime - Time::DeltaTime() < kFade) whitePlane->FadeToWhite();
  stayTime -= Time::DeltaTime();
  if (stayTime >= 0 || leaves_ || Toolkit::Visit::IsGoingHome()) return;
  leaves_ = true;
  Toolkit::Visit::Open(SceneNames::EmptyBeforeLoader);
}

void MenuScene::GoHome() {
  // Setting leaves_ at once also keeps OnFrame from opening the next scene and ButtonPlay from
  // starting during the short fade.
  if (std::exchange(leaves_, true)) return;
  whitePlane->FadeToWhite(FadeIn::kShort);
  CallAfter(FadeIn::kShort, [] { Toolkit::Visit::GoHomeThrough(SceneNames::Intro); });
}

// Rough edges would crawl while it moves: without smooth ones the button plays alone, and once.
void MenuScene::LetCameraIdle() {
  shouldPlayCameraIdleAnim_ = Quality::Current().antiAliasing > 0;
  if (shouldPlayCameraIdleAnim_) cameraAnim->Play();
  // The name lets ButtonPlay cancel this call while it is still waiting.
  CallAfter(
      1, [this] { playButtonAnim->Play(); }, "button");
}

void MenuScene::ButtonPlay() {
  if (playPressed_ || leaves_) return;
  playPressed_ = true;
  // A call still waiting would start the button's animation again in the middle of PanOut, which
  // sets the same button's scale and angle.
  CancelCalls("button");
  for (const Ref<Animation>& animation : {cameraAnim, playButtonAnim}) animation->Stop();
  stayTime = panOutTime;
  whitePlane->FadeToWhite();
  if (Ref<MirelAudio::AudioManager> audio = MirelAudio::AudioManager::Instance()) audio->Play(buttonClip);
  StartRoutine(PanOut());
}

// The button whirls away, and the friends are left behind.
Routine MenuScene::PanOut() {
  constexpr float kShrinks = 0.7f, kSpin = -850, kSpins = 0.8f, kAside = -1.8f;  // degrees a second
  const Vector3 from = mainCamera->LocalPosition(), to{kAside, from.y, from.z};
  for (float time = 0; time < panOutTime; co_await NextFrame()) {
    time += Time::DeltaTime();
    // At 0.35 s half of kShrinks is over, so the scale is 0.5 and the button stands at -297.5
    // degrees. It has shrunk to nothing before the spin stops at 0.8 s.
    const float rest = 1 - EaseInOut(Easing::kSine, Clamp01(time / kShrinks));
    playButton->SetLocalScale({rest, rest, 1});
    playButton->SetLocalEulerAngles({0, 0, kSpin * std::min(time, kSpins)});
    mainCamera->SetLocalPosition(Lerp(from, to, EaseIn(Easing::kCubic, Clamp01(time / panOutTime))));
  }
}

// --- Others

static bool IsChristmas() {
  using namespace std::chrono;
  // The offset is added before the cut to whole days, so the local date counts: 23:30 UTC on the
  // 23rd is already the 24th an hour further east.
  int64_t now = Clock::UtcMilliseconds();
  year_month_day today{
      floor<days>(sys_time<milliseconds>(milliseconds(now) + minutes(Clock::UtcOffsetMinutes(now))))};
  return today.month() == December && today.day() >= day(24);
}

void MenuScene::HiddenButtonClicked() {
  for (const Ref<AnimControl>& doll : dolls) {
    // Characters are taken from the back until none is left, which can happen in the middle of a
    // press. The date is looked at only when the list is filled again, and the table chosen then
    // must not be empty.
    if (characters_.empty()) characters_ = IsChristmas() ? table->christmasCharacters : table->characters;
    Dress(doll->Owner(), characters_.back(), *facePieces);
    characters_.pop_back();
  }
}

}  // namespace Facelet
