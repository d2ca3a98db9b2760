/*
 * Runs the title logo: the letters start almost invisible, an intro animation plays, and from then
 * on they idle and answer fingers. TouchSystem asks Logo whether a finger is near a free letter
 * and then hands it over. The letter holds that finger and is ticked by Logo each frame until it
 * ends. Letters idle only after the intro has been seen playing and then seen stopped.
 */
#include "modules/Greenvat/title/Logo.h"

#include <algorithm>
#include <utility>

#include "engine/core/Random.h"
#include "modules/Greenvat/title/TitleController.h"

using namespace engine;

namespace Greenvat {

static constexpr float kReach = 1.25f, kFade = 0.3f;

// --- A letter

void LogoInteractiveObject::Fields(FieldVisitor& f) {
  f("onTouchDownClip", onTouchDownClip), f("onTouchUpClip", onTouchUpClip),
      f("onTouchOutClip", onTouchOutClip), f("idleClip", idleClip);
}

bool LogoInteractiveObject::IsInterestedInTouch(const Toolkit::STTouch& touch, bool ignoreIfHasTouch) const {
  // A letter that holds a finger refuses others; it passes true itself to test its own finger
  // again.
  if (touch_ && !ignoreIfHasTouch) return false;
  return Toolkit::DistanceToRay(Owner().TransformPoint({0, 1.25f, 0}), touch.ToRay()) < kReach;
}

void LogoInteractiveObject::PlayAnimation(const Clip& clip, bool queued) {
  if (!clip) return;
  if (queued) {
    animation_->CrossFadeQueued(clip->Name(), kFade);
    return;
  }
  // Rewinding lets the same clip start over when the finger presses again before it has ended.
  animation_->Rewind(clip->Name());
  animation_->CrossFade(clip->Name(), 0.05f);
}

// They don't sway together.
void LogoInteractiveObject::PlayIdle() {
  if (!idleClip) return;
  animation_->State(idleClip->Name())->speed = Random::Range(0.8f, 1.2f);
  animation_->CrossFade(idleClip->Name(), kFade);
}

void LogoInteractiveObject::OnTouchStart(Toolkit::STTouch& touch) {
  touch_.Take(touch);
  isOn_ = true;
  PlayAnimation(onTouchDownClip);
}

void LogoInteractiveObject::OnTouchUpdate() {
  const bool isOn = IsInterestedInTouch(*touch_->Touch, true);
  if (std::exchange(isOn_, isOn) != isOn) PlayAnimation(isOn ? onTouchDownClip : onTouchOutClip);
}

void LogoInteractiveObject::OnTouchEnd() {
  touch_.Release();
  // No up clip if the finger had already slid off, since the out clip was played then; either way
  // the idle is queued behind.
  if (std::exchange(isOn_, false)) PlayAnimation(onTouchUpClip);
  PlayAnimation(idleClip, true);
}

void LogoInteractiveObject::Tick() {
  if (touch_) touch_->IsEnded() ? OnTouchEnd() : OnTouchUpdate();
}

// --- All of them

void Logo::OnStart() {
  animation_ = Owner().Get<Animation>();
  interactiveObjects_ = Owner().GetAllBelow<LogoInteractiveObject>();
  for (const auto& letter : interactiveObjects_) letter->Owner().SetLocalScale(0.01f);
  TouchSystem::AddTouchReceiver(*this);
}

void Logo::Bump() {
  animation_->Rewind("LogoBump");
  animation_->Play("LogoBump");
}

LogoInteractiveObject* Logo::LetterAt(const Toolkit::STTouch& touch) const {
  const auto found = std::ranges::find_if(
      interactiveObjects_, [&](const auto& letter) { return letter->IsInterestedInTouch(touch, false); });
  return found == interactiveObjects_.end() ? nullptr : found->Get();
}

void Logo::ReceiveTouch(Toolkit::STTouch& touch) {
  LetterAt(touch)->OnTouchStart(touch);
  TitleController::Instance()->Sounds().PlayEffect("buttonDown", 0.0f, 0.8f, Random::Range(0.8f, 1.4f));
}

void Logo::OnFrame() {
  const bool isComing = animation_->IsPlaying("LogoIntro");
  hasBegun_ |= isComing;
  // Both flags are needed: before Show() the intro isn't playing either, and without hasBegun_ the
  // letters would idle too early.
  if (hasBegun_ && !isComing && !std::exchange(isIdling_, true))
    for (const auto& letter : interactiveObjects_) letter->PlayIdle();
  for (const auto& letter : interactiveObjects_) letter->Tick();
}

}  // namespace Greenvat
