#include "modules/Greenvat/title/Logo.h"

#include <algorithm>
#include <utility>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Greenvat/title/TitleController.h"

using namespace engine;

namespace Greenvat {

static constexpr float kBetweenLetters = 0.09f, kReach = 1.25f, kIntroTime = 0.66f;

// --- A letter

LogoInteractiveObject::LogoInteractiveObject(SceneObject& letter)
    : letter_(&letter),
      place_(letter.LocalPosition()),
      scale_(letter.LocalScale().x),
      turn_(letter.LocalEulerAngles().z) {}

bool LogoInteractiveObject::IsUnder(const Toolkit::STTouch& touch) const {
  return Toolkit::DistanceToRay(letter_->Position(), touch.ToRay()) < kReach;
}

void LogoInteractiveObject::OnTouchStart(Toolkit::STTouch& touch) {
  touch_.Take(touch);
  isOn_ = true;
}

// Left by the finger, it wobbles back less than when it is let go.
void LogoInteractiveObject::OnTouchUpdate() {
  const bool wasOn = std::exchange(isOn_, IsUnder(*touch_->Touch));
  if (wasOn && !isOn_) squash_.Push(-2);
}

void LogoInteractiveObject::OnTouchEnd() {
  touch_.Release();
  if (std::exchange(isOn_, false)) squash_.Push(-5);
}

void LogoInteractiveObject::Tick(float seconds, float shown, float idleTime) {
  if (touch_) touch_->IsEnded() ? OnTouchEnd() : OnTouchUpdate();
  const float squash = squash_.Tick(isOn_ ? 0.32f : 0, seconds, {.stiffness = 240, .damping = 10});
  const float sways = std::sin(idleTime * 1.6f + place_.x);
  letter_->SetLocalPosition(place_ + Vector3(0, 0.1f * sways, 0));
  letter_->SetLocalEulerAngles({0, 0, turn_ + 2.5f * sways});
  letter_->SetLocalScale(Vector3(1 + squash * 0.6f, 1 - squash, 1) * std::max(0.01f, scale_ * shown));
}

// --- All of them

void Logo::OnStart() {
  for (SceneObject* letter : Owner().Children())
    letters_.push_back(std::make_unique<LogoInteractiveObject>(*letter));
  TouchSystem::AddTouchReceiver(*this);
  OnFrame();
}

bool Logo::IsIdling() const {
  return introTime_ > kIntroTime + kBetweenLetters * static_cast<float>(letters_.size());
}

LogoInteractiveObject* Logo::LetterAt(const Toolkit::STTouch& touch) const {
  const auto found =
      std::ranges::find_if(letters_, [&](const auto& letter) { return letter->IsInterestedIn(touch); });
  return found == letters_.end() ? nullptr : found->get();
}

void Logo::ReceiveTouch(Toolkit::STTouch& touch) {
  LetterAt(touch)->OnTouchStart(touch);
  TitleController::Instance()->Sounds().PlayEffect("buttonDown", 0.0f, 0.8f, Random::Range(0.8f, 1.4f));
}

void Logo::OnFrame() {
  static const Curve kIntro("0:0 0.22:1.25 0.38:0.88 0.52:1.06 0.66:1"),
      kBump("0:0 0.09:0.16 0.22:-0.08 0.36:0");
  const float seconds = Time::DeltaTime();
  if (introTime_ >= 0) introTime_ += seconds;
  bumpTime_ += seconds;
  for (size_t i = 0; i < letters_.size(); ++i) {
    const float late = static_cast<float>(i) * kBetweenLetters;
    letters_[i]->Tick(seconds, kIntro(introTime_ - late) + kBump(bumpTime_ - 0.4f * late), Time::Now());
  }
}

}  // namespace Greenvat
