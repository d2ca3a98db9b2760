/*
 * Runs the start menu: it dresses the dolls, lets them idle, and moves on by itself when stayTime
 * has run out. ButtonPlay just sets that time anew and starts the pan, so both ways leave through
 * the same place in OnFrame. playPressed_ and leaves_ let each of them happen once. A hidden
 * button dresses the dolls anew from a bag of characters.
 */
#include "modules/Facelet/game/MenuScene.h"

#include <algorithm>
#include <chrono>

#include "engine/core/Fields.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "framework/mirelaudio/AudioManager.h"
#include "modules/Facelet/game/Entry.h"
#include "toolkit/visit/Visit.h"

using namespace engine;

namespace Facelet {

void MenuScene::Fields(FieldVisitor& f) {
  f("table", table), f("facePieces", facePieces), f("whitePlane", whitePlane), f("dolls", dolls),
      f("looks", looks), f("mainCamera", mainCamera);
  f("playButton", playButton), f("buttonClip", buttonClip), f("stayTime", stayTime),
      f("panOutTime", panOutTime);
  f.Operation("ButtonPlay", this, &MenuScene::ButtonPlay);
  f.Operation("HiddenButtonClicked", this, &MenuScene::HiddenButtonClicked);
}

void MenuScene::OnStart() {
  for (size_t i = 0; i < dolls.size(); ++i) {
    untilIdle_.push_back(Random::Range(0.2f, 1.2f));
    for (const StartCharacter& one : table->characters)
      if (one.id == looks.at(i)) Dress(dolls[i]->Owner(), one, *facePieces);
  }
}

void MenuScene::OnFrame() {
  LetDollsIdle();
  if (Input::KeyWentDown(Key::kEscape)) return Toolkit::Visit::GoHomeThrough(SceneNames::Intro);
  constexpr float kFade = 1.1f;
  // True in the one frame that crosses the mark: with 0.02 s a frame, 1.11 becomes 1.09.
  if (stayTime >= kFade && stayTime - Time::DeltaTime() < kFade) whitePlane->FadeToWhite();
  stayTime -= Time::DeltaTime();
  if (stayTime >= 0 || leaves_ || Toolkit::Visit::IsGoingHome()) return;
  leaves_ = true;
  Toolkit::Visit::Open(SceneNames::EmptyBeforeLoader);
}

void MenuScene::LetDollsIdle() {
  for (size_t i = 0; i < dolls.size(); ++i) {
    if (dolls[i]->Rig().IsPlaying()) continue;
    untilIdle_[i] -= Time::DeltaTime();
    if (untilIdle_[i] > 0) continue;
    // One bag serves all dolls: a clip that was drawn is erased, and comes again only after a
    // refill.
    if (idles_.empty()) idles_ = dolls[i]->Catalogue()->Set("StartMenu");
    auto next = idles_.begin() + Random::Range(0, std::max(1, static_cast<int>(idles_.size()) - 1));
    dolls[i]->Play3D(*next);
    idles_.erase(next);
    untilIdle_[i] = Random::Range(0.5f, 2.f);
  }
}

void MenuScene::ButtonPlay() {
  if (playPressed_ || leaves_) return;
  playPressed_ = true;
  stayTime = panOutTime;
  whitePlane->FadeToWhite();
  if (Ref<MirelAudio::AudioManager> audio = MirelAudio::AudioManager::Instance()) audio->Play(buttonClip);
  StartRoutine(PanOut());
}

// The button whirls away, and the friends are left behind.
Routine MenuScene::PanOut() {
  Vector3 from = mainCamera->LocalPosition();
  for (float t = 0; t < 1; co_await NextFrame()) {
    t = Clamp01(t + Time::DeltaTime() / panOutTime);
    // The button is gone at two thirds of the way, while the camera, with t cubed, starts slowly.
    float rest = Clamp01(1 - t * 1.5f);
    playButton->SetLocalScale({rest, rest, 1});
    playButton->SetLocalEulerAngles({0, 0, 540 * t});
    mainCamera->SetLocalPosition(from + Vector3(-1.8f * t * t * t, 0, 0));
  }
}

// --- Others

static bool IsChristmas() {
  using namespace std::chrono;
  // The date is the local one: 23:30 UTC on the 23rd is the 24th already at an offset of 60
  // minutes.
  int64_t now = Clock::UtcMilliseconds();
  year_month_day today{
      floor<days>(sys_time<milliseconds>(milliseconds(now) + minutes(Clock::UtcOffsetMinutes(now))))};
  return today.month() == December && today.day() >= day(24);
}

void MenuScene::HiddenButtonClicked() {
  for (const Ref<AnimControl>& doll : dolls) {
    // The bag is refilled in mid-loop when it holds fewer characters than there are dolls. They
    // are taken from the end, and the list chosen must not be empty.
    if (characters_.empty()) characters_ = IsChristmas() ? table->christmasCharacters : table->characters;
    Dress(doll->Owner(), characters_.back(), *facePieces);
    characters_.pop_back();
  }
}

}  // namespace Facelet
