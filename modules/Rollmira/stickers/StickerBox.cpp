/*
 * Keeps one sticker of its own per prefab and shows them one at a time, in a ring. Opening is only
 * asked for at first; OnFrame does it once the delay is over, and until then presses are ignored.
 * The pressing finger is kept in currentTouch_: lifted over the box it brings the next sticker,
 * pulled far enough it hands a fresh copy to the manager, and the box lets go of it.
 */
#include "modules/Rollmira/stickers/StickerBox.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/device/Screen.h"
#include "engine/scene/World.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Tracking.h"
#include "modules/Rollmira/sounds/AudioHub.h"
#include "modules/Rollmira/stickers/StickerManager.h"
#include "toolkit/sound/AudioManager.h"

using namespace engine;
using Toolkit::AudioManager;

namespace Rollmira {

static const PresentationSounds& Sounds() { return TheGame().restaurantAudioHub->presentation; }
static float Now() { return static_cast<float>(Time::Now()); }
static constexpr float kLidSeconds = 0.5f;

void PlatingFoodAccessoryBox::Fields(FieldVisitor& f) {
  f("boxCollider", boxCollider), f("stickerRootTransform", stickerRootTransform), f("lid", lid);
  f("accessoryPrefabs", accessoryPrefabs), f("randomStartingIndexes", randomStartingIndexes);
  f("openDelayTime", openDelayTime), f("openBoxAudioPitch", openBoxAudioPitch);
}

// isInstance also goes in as setActive, so the box's own stickers start with false and wait for
// Appear, while copies start with true.
PlatingFoodAccessoryBox::Sticker PlatingFoodAccessoryBox::Make(int index, bool isInstance) {
  Sticker sticker = Instantiate(accessoryPrefabs[static_cast<size_t>(index)])->Get<PlatingFoodAccessory>();
  sticker->isInstance = isInstance;
  sticker->Owner().SetPosition(stickerRootTransform->Position());
  sticker->InitSticker(*this, isInstance);
  return sticker;
}

void PlatingFoodAccessoryBox::OnStart() {
  int count = static_cast<int>(accessoryPrefabs.size());
  for (int i = 0; i < count; ++i) {
    accessories_.push_back(Make(i, false));
    accessories_.back()->Owner().SetParent(&Owner());
  }
  if (randomStartingIndexes.empty()) return;
  int choice = Random::Range(0, static_cast<int>(randomStartingIndexes.size()));
  // One less than the chosen index, because OpenBox steps on before it shows anything: 3 is kept
  // as 2 and becomes 3 again, 0 is kept as -1 and becomes 0.
  currentAccessoryIndex_ = Clamp(randomStartingIndexes[static_cast<size_t>(choice)] - 1, -1, count);
}

// --- The lid

void PlatingFoodAccessoryBox::OpenBoxWithDelay() { timeCalledToOpen_ = Now(); }

void PlatingFoodAccessoryBox::OpenBox() {
  isBoxOpen_ = true;
  AudioManager::PlayEffect(Sounds().stickerBoxLidOpen, Owner().Position(), 1, openBoxAudioPitch);
  CycleToNextAccessory();
  AppearCurrentAccessoryStart(kLidSeconds / 2);
}

void PlatingFoodAccessoryBox::OnFrame() {
  if (!isBoxOpen_ && timeCalledToOpen_ >= 0 && Now() > timeCalledToOpen_ + openDelayTime) OpenBox();
  if (isBoxOpen_ && opened_ < 1) {
    // A frame of 0.02 seconds adds 0.04, so the lid takes about 25 of them; the cap at 1 then ends
    // this block for good.
    opened_ = std::min(opened_ + Time::DeltaTime() / kLidSeconds, 1.f);
    lid->SetLocalEulerAngles({110 * SmoothStep(0, 1, opened_), 0, 0});
  }
  pressed_ = Lerp(pressed_, currentTouch_ ? 1 : 0, 14 * Time::DeltaTime());
  Owner().SetLocalScale({1 + 0.06f * pressed_, 1 - 0.12f * pressed_, 1 + 0.06f * pressed_});
}

// --- Its stickers

void PlatingFoodAccessoryBox::CycleToNextAccessory() {
  currentAccessoryIndex_ = (currentAccessoryIndex_ + 1) % static_cast<int>(accessoryPrefabs.size());
}

void PlatingFoodAccessoryBox::AppearCurrentAccessoryStart(float waitTime) {
  accessories_[static_cast<size_t>(currentAccessoryIndex_)]->Appear(waitTime);
}

PlatingFoodAccessoryBox::Sticker PlatingFoodAccessoryBox::GetCurrentAccessoryInstance() {
  if (currentAccessoryIndex_ < 0) return nullptr;
  PlatingFoodAccessory& own = *accessories_[static_cast<size_t>(currentAccessoryIndex_)];
  Sticker copy = Make(currentAccessoryIndex_, true);
  copy->Owner().SetPosition(own.Owner().Position());
  copy->Owner().SetRotation(own.Owner().Rotation());
  own.DisappearImmediate();
  // Passing false frees the finger without moving on, so its later lift no longer counts as a tap
  // on this box.
  if (currentTouch_) OnTouchBoxEnd(*currentTouch_, false);
  return copy;
}

// --- A finger

bool PlatingFoodAccessoryBox::IsTouchingBox(const STTouch& touch) const {
  RaycastHit3D hit;
  return boxCollider->Raycast(touch.ToRay(), 100, hit);
}

void PlatingFoodAccessoryBox::OnTouchBoxStart(STTouch& touch) {
  if (!isBoxOpen_) return;
  currentTouch_ = &touch;
  touch.Used = true;
  AudioManager::PlayEffect(Sounds().stickerBoxTouchDown, &touch);
}

void PlatingFoodAccessoryBox::OnTouchBoxUpdate(STTouch& touch) {
  constexpr float kPull = 0.05f;  // of the screen
  // The finger is compared first: one is kept only once the box is open, so the index is no longer
  // -1 when it is used.
  if (currentTouch_ != &touch || !accessories_[static_cast<size_t>(currentAccessoryIndex_)]->IsIdlingInBox())
    return;
  Vector2 way = touch.Position - touch.StartPosition;
  // Each axis counts by its own screen size: on a screen of 1000 by 2000, 60 across is 0.06 and
  // pulls the sticker out, 60 upwards is 0.03 and doesn't.
  way = {way.x / static_cast<float>(Screen::Width()), way.y / static_cast<float>(Screen::Height())};
  if (way.Length() > kPull)
    PlatingFoodAccessoryManager::Get().StartDragAccessoryFromBox(touch, GetCurrentAccessoryInstance());
}

void PlatingFoodAccessoryBox::OnTouchBoxEnd(STTouch& touch, bool cycleStickers) {
  if (currentTouch_ != &touch) return;
  currentTouch_ = nullptr;
  AudioManager::PlayEffect(Sounds().stickerBoxTouchDownRelease, &touch);
  if (!cycleStickers || !IsTouchingBox(touch)) return;
  // The old one must go before the index moves on, or the next one would be sent away.
  accessories_[static_cast<size_t>(currentAccessoryIndex_)]->Disappear(false);
  CycleToNextAccessory();
  Tracking::RegisterSticker();
  AppearCurrentAccessoryStart(0);
}

}  // namespace Rollmira
