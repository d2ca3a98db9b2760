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
  if (_touch && !ignoreIfHasTouch) return false;
  return Toolkit::DistanceToRay(Owner().TransformPoint({0, 1.25f, 0}), touch.ToRay()) < kReach;
}

void LogoInteractiveObject::PlayAnimation(const Clip& clip, bool queued) {
  if (!clip) return;
  if (queued) {
    _animation->CrossFadeQueued(clip->Name(), kFade);
    return;
  }
  _animation->Rewind(clip->Name());
  _animation->CrossFade(clip->Name(), 0.05f);
}

// They don't sway together.
void LogoInteractiveObject::PlayIdle() {
  if (!idleClip) return;
  _animation->State(idleClip->Name())->speed = Random::Range(0.8f, 1.2f);
  _animation->CrossFade(idleClip->Name(), kFade);
}

void LogoInteractiveObject::OnTouchStart(Toolkit::STTouch& touch) {
  _touch.Take(touch);
  _isOn = true;
  PlayAnimation(onTouchDownClip);
}

void LogoInteractiveObject::OnTouchUpdate() {
  const bool isOn = IsInterestedInTouch(*_touch->Touch, true);
  if (std::exchange(_isOn, isOn) != isOn) PlayAnimation(isOn ? onTouchDownClip : onTouchOutClip);
}

void LogoInteractiveObject::OnTouchEnd() {
  _touch.Release();
  if (std::exchange(_isOn, false)) PlayAnimation(onTouchUpClip);
  PlayAnimation(idleClip, true);
}

void LogoInteractiveObject::Tick() {
  if (_touch) _touch->IsEnded() ? OnTouchEnd() : OnTouchUpdate();
}

// --- All of them

void Logo::OnStart() {
  animation = Owner().Get<Animation>();
  _interactiveObjects = Owner().GetAllBelow<LogoInteractiveObject>();
  for (const auto& letter : _interactiveObjects) letter->Owner().SetLocalScale(0.01f);
  TouchSystem::AddTouchReceiver(*this);
}

void Logo::Bump() {
  animation->Rewind("LogoBump");
  animation->Play("LogoBump");
}

LogoInteractiveObject* Logo::LetterAt(const Toolkit::STTouch& touch) const {
  const auto found = std::ranges::find_if(
      _interactiveObjects, [&](const auto& letter) { return letter->IsInterestedInTouch(touch, false); });
  return found == _interactiveObjects.end() ? nullptr : found->Get();
}

void Logo::ReceiveTouch(Toolkit::STTouch& touch) {
  LetterAt(touch)->OnTouchStart(touch);
  TitleController::Instance()->Sounds().PlayEffect("buttonDown", 0.0f, 0.8f, Random::Range(0.8f, 1.4f));
}

void Logo::OnFrame() {
  const bool isComing = animation->IsPlaying("LogoIntro");
  _hasBegun |= isComing;
  if (_hasBegun && !isComing && !std::exchange(_isIdling, true))
    for (const auto& letter : _interactiveObjects) letter->PlayIdle();
  for (const auto& letter : _interactiveObjects) letter->Tick();
}

}  // namespace Greenvat
